namespace WqKit;

/// <summary>Puts the object somewhere, as soon as it is started.</summary>
public class WqPlace(Vector3 pos, bool isWorld) : WqActionInstant
{
    public Vector3 Position { get; set; } = pos;

    /// <summary>In the parent's space.</summary>
    public WqPlace(int posX, int posY, int posZ) : this(new(posX, posY, posZ), false) { }

    protected internal override void Begin(SceneObject? target)
    {
        if (target == null) return;
        if (isWorld) target.Position = Position;
        else target.LocalPosition = Position;
    }
}
