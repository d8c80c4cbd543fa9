namespace WqKit;

/// <summary>
/// Bends the timing of another action: it takes as long as that one, but shows it at f(t) in place of t. By itself it
/// changes nothing.
/// </summary>
public class WqActionEase(WqFiniteTimeAction action) : WqFiniteTimeAction(action.Duration)
{
    public WqFiniteTimeAction InnerAction { get; } = action;

    /// <summary>What this ease makes of the progress. Asked once for each start, so that a running state keeps its curve.</summary>
    protected virtual Func<float, float> Curve => static t => t;

    public override WqActionEaseState StartAction(SceneObject? target) => new(this, target, Curve);
    public override WqFiniteTimeAction? Reverse() => new WqActionEase(Reversed);

    protected WqFiniteTimeAction Reversed => InnerAction.Reverse()!;
}

public class WqActionEaseState(WqActionEase action, SceneObject? target, Func<float, float> curve) : WqFiniteTimeActionState(action, target)
{
    public WqFiniteTimeActionState InnerActionState { get; private set; }

    protected internal override void Begin()
    {
        base.Begin();
        InnerActionState = action.InnerAction.StartAgain(InnerActionState, Target);
    }

    /// <summary>Around another ease, a curve may be asked beyond 0 to 1, where a root or a power has no value: it then bends nothing.</summary>
    public override void Update(float time)
    {
        var bent = curve(time);
        InnerActionState.Update(float.IsNaN(bent) ? time : bent);
    }

    public override void Stop()
    {
        InnerActionState.Stop();
        base.Stop();
    }
}
