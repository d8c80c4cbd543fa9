namespace WqKit;

/// <summary>
/// Runs an action faster or slower. It has no duration of its own, since its speed may change while it runs, and so cannot
/// be part of a sequence.
/// </summary>
public class WqSpeed(WqFiniteTimeAction action, float speed) : WqAction
{
    public float Speed { get; } = speed;
    public WqFiniteTimeAction InnerAction { get; private set; } = action;

    public override WqSpeedState StartAction(SceneObject? target) => new(this, target);

    /// <summary>Turns this action itself around, and returns a plain action that plays it as it was.</summary>
    public WqFiniteTimeAction? Reverse()
    {
        WqDebug.Log("Warning===WqSpeed.Reverse");
        InnerAction = InnerAction.Reverse()!;
        return InnerAction.Reverse();
    }
}

public class WqSpeedState(WqSpeed action, SceneObject? target) : WqActionState(action, target)
{
    public float Speed { get; set; } = action.Speed;
    public WqFiniteTimeActionState InnerActionState { get; } = action.InnerAction.StartAction(target);

    public override bool IsDone => InnerActionState.IsDone;
    public override void Step(float dt) => InnerActionState.Step(Speed * dt);

    public override void Stop()
    {
        InnerActionState.Stop();
        base.Stop();
    }
}
