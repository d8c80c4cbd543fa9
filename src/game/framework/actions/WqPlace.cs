namespace WqKit;

/// <summary>Puts the object somewhere, as soon as it is started.</summary>
public class WqPlace(Vector3 pos, bool isWorld) : WqActionInstant
{
    public Vector3 Position { get; set; } = pos;
    internal bool IsWorld => isWorld;

    /// <summary>In the parent's space.</summary>
    public WqPlace(int posX, int posY, int posZ) : this(new(posX, posY, posZ), false) { }

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqPlaceState(this, target);
}

public class WqPlaceState : WqActionInstantState
{
    public WqPlaceState(WqPlace action, SceneObject? target) : base(action, target)
    {
        if (target == null) return;
        if (action.IsWorld) target.Position = action.Position;
        else target.LocalPosition = action.Position;
    }
}
