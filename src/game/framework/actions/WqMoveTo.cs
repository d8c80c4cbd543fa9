namespace WqKit;

/// <summary>Moves to a place, in the parent's space or in the world. It holds the object on its path, whoever else moves it.</summary>
public class WqMoveTo(float duration, Vector3 position, bool isWorld = false) : WqMoveBy(duration, position)
{
    public Vector3 PositionEnd { get; } = position;
    internal bool IsWorld => isWorld;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqMoveToState(this, target);
}

public class WqMoveToState(WqMoveTo action, SceneObject? target) : WqMoveByState(action, target)
{
    public bool IsWorld { get; set; }

    protected internal override void Begin()
    {
        base.Begin();
        if (Target == null) return;
        IsWorld = action.IsWorld;
        StartPosition = IsWorld ? Target.Position : Target.LocalPosition;
        PositionDelta = action.PositionEnd - StartPosition;
    }

    public override void Update(float time)
    {
        if (Target == null) return;
        PreviousPosition = StartPosition + PositionDelta * time;
        if (IsWorld) Target.Position = PreviousPosition;
        else Target.LocalPosition = PreviousPosition;
    }
}
