namespace WqKit;

/// <summary>Switches the object's renderer on, as soon as it is started. What <see cref="WqHide"/> made clear stays clear.</summary>
public class WqShow : WqActionInstant
{
    public override WqFiniteTimeActionState StartAction(SceneObject? target)
    {
        target.setVisible(true);
        return base.StartAction(target);
    }

    public override WqFiniteTimeAction Reverse() => new WqHide();
}

/// <summary>Makes the object's renderer clear, as soon as it is started, and leaves it switched on.</summary>
public class WqHide : WqActionInstant
{
    public override WqFiniteTimeActionState StartAction(SceneObject? target)
    {
        target.setColor(target.getColor().WithAlpha(0));
        return base.StartAction(target);
    }

    public override WqFiniteTimeAction Reverse() => new WqShow();
}

/// <summary>Switches the object's renderer on or off, as soon as it is started.</summary>
public class WqToggleVisibility : WqActionInstant
{
    public override WqFiniteTimeActionState StartAction(SceneObject? target)
    {
        target.setVisible(!target.getVisible());
        return base.StartAction(target);
    }
}
