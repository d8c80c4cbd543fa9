namespace WqKit;

/// <summary>Moves by an offset. Whatever else moves the object meanwhile is kept and adds up.</summary>
public class WqMoveBy(float duration, Vector3 position) : WqFiniteTimeAction(duration)
{
    public Vector3 PositionDelta { get; set; } = position;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqMoveByState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqMoveBy(Duration, -PositionDelta);
}

public class WqMoveByState(WqMoveBy action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    protected Vector3 PositionDelta, StartPosition;

    /// <summary>Where the last step left the object.</summary>
    public Vector3 PreviousPosition { get; set; }

    protected internal override void Begin()
    {
        base.Begin();
        PositionDelta = action.PositionDelta;
        StartPosition = PreviousPosition = Target.Alive()?.LocalPosition ?? default;
    }

    public override void Update(float time)
    {
        if (Target == null) return;
        StartPosition += Target.LocalPosition - PreviousPosition;
        Target.LocalPosition = PreviousPosition = StartPosition + PositionDelta * time;
    }
}
