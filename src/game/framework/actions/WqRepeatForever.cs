namespace WqKit;

/// <summary>An action again and again, until it is stopped. In a sequence it must come last: nothing ever follows it.</summary>
public class WqRepeatForever(WqFiniteTimeAction action) : WqFiniteTimeAction
{
    public WqFiniteTimeAction InnerAction { get; } = action;

    public WqRepeatForever(params ReadOnlySpan<WqFiniteTimeAction> actions) : this(new WqSequence(actions)) { }

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqRepeatForeverState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqRepeatForever(InnerAction.Reverse()!);
}

public class WqRepeatForeverState(WqRepeatForever action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    public WqFiniteTimeActionState InnerActionState { get; private set; }

    public override bool IsDone => false;

    protected internal override void Begin()
    {
        base.Begin();
        InnerActionState = action.InnerAction.StartAgain(InnerActionState, Target);
    }

    /// <summary>The time by which a round ends too late belongs to the next one.</summary>
    public override void Step(float dt)
    {
        InnerActionState.Step(dt);
        if (!InnerActionState.IsDone) return;
        var overflow = InnerActionState.Elapsed - InnerActionState.Duration;
        InnerActionState.Begin();
        InnerActionState.Step(0);
        InnerActionState.Step(overflow);
    }
}
