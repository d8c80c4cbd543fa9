/*
 * Plays another action backwards by giving its state 1 minus the progress, so 0.25 here is 0.75
 * there. Only the Update of the inner state is called, not its Step, so its own Elapsed stays 0
 * and the timing comes from this state.
 */
namespace WqKit;

/// <summary>Shows an action from its end to its beginning.</summary>
public class WqReverseTime(WqFiniteTimeAction action) : WqFiniteTimeAction(action.Duration)
{
    public WqFiniteTimeAction Other { get; } = action;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqReverseTimeState(this, target);
    public override WqFiniteTimeAction Reverse() => Other;
}

public class WqReverseTimeState(WqReverseTime action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    public WqFiniteTimeActionState OtherState { get; private set; }

    protected internal override void Begin()
    {
        base.Begin();
        // The inner action begins at the object's present state, and the first step then shows its
        // end: a WqMoveBy jumps to the far end of its offset and travels back.
        OtherState = action.Other.StartAgain(OtherState, Target);
    }

    public override void Update(float time) => OtherState.Update(1 - time);
    public override void Stop() => OtherState.Stop();
}
