/*
 * Wraps an action so that it plays on a fixed object, with the duration of the wrapped one. The
 * state starts the inner action in Begin and passes Update and Stop on to it, so Begin must come
 * first. Reverse wraps the reversed action and keeps the object.
 */
namespace WqKit;

/// <summary>Runs an action on another object than the sequence that it is part of.</summary>
public class WqTargetedAction(SceneObject target, WqFiniteTimeAction action) : WqFiniteTimeAction(action.Duration)
{
    public SceneObject ForcedTarget { get; } = target;
    public WqFiniteTimeAction TargetedAction { get; } = action;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqTargetedActionState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqTargetedAction(ForcedTarget, TargetedAction.Reverse()!);
}

public class WqTargetedActionState(WqTargetedAction action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    public WqFiniteTimeActionState ActionState { get; private set; }

    protected internal override void Begin()
    {
        base.Begin();
        // The target given to StartAction reaches only the base state; the inner action gets
        // ForcedTarget.
        ActionState = action.TargetedAction.StartAgain(ActionState, action.ForcedTarget);
    }

    public override void Update(float time) => ActionState.Update(time);
    public override void Stop() => ActionState.Stop();
}
