namespace WqKit;

/// <summary>Switches the object's renderer on, as soon as it is started. What <see cref="WqHide"/> made clear stays clear.</summary>
public class WqShow : WqActionInstant
{
    protected internal override void Begin(SceneObject? target) => target.setVisible(true);
    public override WqFiniteTimeAction Reverse() => new WqHide();
}

/// <summary>Makes the object's renderer clear, as soon as it is started, and leaves it switched on.</summary>
public class WqHide : WqActionInstant
{
    protected internal override void Begin(SceneObject? target) => target.setColor(target.getColor().WithAlpha(0));
    public override WqFiniteTimeAction Reverse() => new WqShow();
}

/// <summary>Switches the object's renderer on or off, as soon as it is started.</summary>
public class WqToggleVisibility : WqActionInstant
{
    protected internal override void Begin(SceneObject? target) => target.setVisible(!target.getVisible());
}
