/*
 * Supplies ready-made animations for showing, hiding, pressing and releasing a view. Apart from
 * the one that is complete at once, they are sequences: Begin may read the view's present pose and
 * set a first one, and returns the steps, which the base class runs before it reports the end.
 * Sizes and turns are relative to what Begin finds, so the view must be back at rest by then;
 * UIElementEffect sees to that by stopping the former effect first.
 */
namespace WqKit;

/// <summary>Nothing to be seen: it is complete at once.</summary>
public class UIElementEffectNoneAction : UIElementEffectBaseAction
{
    public override float StartAction(SceneObject target, Action? finishCallback)
    {
        // The callback runs before this method returns, so the caller must have noted the action
        // as its present one beforehand.
        finishCallback?.Invoke();
        StopAction();
        return 0;
    }
}

/// <summary>Stays as it is for a while.</summary>
public class UIElementEffectStableAction : UIElementEffectSequenceAction
{
    public float delayTime;

    protected override WqFiniteTimeAction Begin(SceneObject target) => new WqDelayTime(delayTime);
}

/// <summary>Shrinks under the pointer.</summary>
public class UIElementEffectClickDownAction : UIElementEffectSequenceAction
{
    /// <summary>
    /// StopEffect has put the size back before this, so a second press doesn't shrink the view
    /// further: 1 goes to 0.85 each time.
    /// </summary>
    protected override WqFiniteTimeAction Begin(SceneObject target) => new WqScaleTo(0.16666667f, target.LocalScale * 0.85f);
}

/// <summary>Grows back when released.</summary>
public class UIElementEffectClickUpAction : UIElementEffectSequenceAction
{
    protected override WqFiniteTimeAction Begin(SceneObject target)
    {
        var scale = target.LocalScale;
        // Stopping the press effect has put the view back to full size, so it is set to the
        // pressed size again to grow from there.
        target.LocalScale = scale * 0.85f;
        return new WqScaleTo(0.1f, scale);
    }
}

public class UIElementEffectFadeInAction : UIElementEffectSequenceAction
{
    public float delayTime;

    SceneObject? _target;

    protected override WqFiniteTimeAction Begin(SceneObject target)
    {
        _target = target;
        var scale = target.LocalScale;
        target.LocalScale = scale * 0.9f;
        target.setOpacity(0);
        return new WqSequence(new WqDelayTime(delayTime), new WqSpawn(new WqScaleTo(0.1f, scale), new WqFadeIn(0.1f)));
    }

    /// <summary>Whenever it ends, it leaves the view visible.</summary>
    public override void StopAction()
    {
        // Starting comes through here too, by way of the base class, but before Begin makes the
        // view transparent, so the fade isn't spoilt.
        _target.setOpacity(1);
        base.StopAction();
    }
}

public class UIElementEffectFadeOutAction : UIElementEffectSequenceAction
{
    public float delayTime;

    protected override WqFiniteTimeAction Begin(SceneObject target) =>
        new WqSequence(new WqDelayTime(delayTime), new WqSpawn(new WqScaleTo(0.1f, target.LocalScale * 0.9f), new WqFadeOut(0.1f)));
}

/// <summary>Pops in from nothing like a jelly.</summary>
public class UIElementEffectPendantJellyPopAction : UIElementEffectSequenceAction
{
    public float delayTime;

    protected override WqFiniteTimeAction Begin(SceneObject target) => EffectUtil.CreateJellyPopAction(target, delayTime);
}

/// <summary>Swings in like a sign on a nail, less each time.</summary>
public class UIElementEffectPendantSwayShowAction : UIElementEffectSequenceAction
{
    public float delayTime;

    protected override WqFiniteTimeAction Begin(SceneObject target)
    {
        var angles = target.LocalAngles;
        // The first turn takes no time, so the view hangs still during the delay and then jumps.
        // From 10 degrees it goes to 32.2, 3.5, 15.55 and 6.3, and ends at the rotation read here.
        return new WqSequence(new WqDelayTime(delayTime), To(0, 22.2f), To(0.2f, -6.5f), To(0.26666668f, 5.55f), To(0.23333333f, -3.7f),
            new WqRotateTo(0.26666668f, target.LocalRotation));

        WqRotateTo To(float duration, float turn) => new(duration, angles with { Z = angles.Z + turn });
    }
}

/// <summary>Swings away.</summary>
public class UIElementEffectPendantSwayHideAction : UIElementEffectSequenceAction
{
    public float act1Time;

    protected override WqFiniteTimeAction Begin(SceneObject target)
    {
        var angles = target.LocalAngles;
        // From 10 degrees it draws back to 2.5, swings to 26.9 and returns to 10.
        return new WqSequence(new WqRotateTo(act1Time, angles with { Z = angles.Z - 7.5f }), new WqRotateTo(0.2f, angles with { Z = angles.Z + 16.9f }),
            new WqRotateTo(0.26666668f, target.LocalRotation));
    }
}

/// <summary>Falls onto the screen like a stamp.</summary>
public class UIElementEffectTagAction : UIElementEffectSequenceAction
{
    public float delayTime;

    protected override WqFiniteTimeAction Begin(SceneObject target)
    {
        var scale = target.LocalScale;
        target.LocalScale = scale * 3;
        target.setOpacity(0);
        // A view of size 1 starts at 3 and goes to 0.8, 1.05 and 1. The fade of 0.1 seconds is
        // over before the first of these steps ends.
        var stamp = new WqSequence(new WqScaleTo(0.13333334f, scale * 0.8f), new WqScaleTo(0.16666667f, scale * 1.05f), new WqScaleTo(0.16666667f, scale));
        return new WqSequence(new WqDelayTime(delayTime), new WqSpawn(stamp, new WqFadeIn(0.1f)));
    }
}
