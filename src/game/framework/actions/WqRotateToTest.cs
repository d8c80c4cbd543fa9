/*
 * Blends the three local angles separately from those at Begin to the goal. The share comes from
 * an OwnClock and not from the progress passed to Update, so an ease that alters the progress does
 * not change the motion.
 */
namespace WqKit;

/// <summary>Turns each angle by itself, and so also more than half way round. It runs by its own clock.</summary>
public class WqRotateToTest(float duration, Vector3 toAngle) : WqFiniteTimeAction(duration)
{
    public Vector3 TargetAngle { get; set; } = toAngle;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqRotateToStateTest(this, target);
    public override WqFiniteTimeAction Reverse() => throw new NotImplementedException();
}

public class WqRotateToStateTest(WqRotateToTest action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    readonly Vector3 _toAngle = action.TargetAngle;
    Vector3 _fromAngle;
    OwnClock _clock;

    /// <summary>
    /// The base Begin must come first: it sets the Duration that the new clock takes.
    /// </summary>
    protected internal override void Begin()
    {
        base.Begin();
        (_fromAngle, _clock) = (Target.Alive()?.LocalAngles ?? default, new(Duration));
    }

    public override void Update(float time)
    {
        // From 10 to 350 the angle passes 180 half way and sweeps 340 degrees, where the shorter
        // way would be 20.
        if (Target != null) Target.LocalAngles = Vector3.Lerp(_fromAngle, _toAngle, Math.Clamp(_clock.Share, 0, 1));
        _clock.Advance();
    }
}
