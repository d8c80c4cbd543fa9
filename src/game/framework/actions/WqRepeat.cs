namespace WqKit;

/// <summary>An action a number of times. What takes no time runs once less: its first and last repetition fall together.</summary>
public class WqRepeat : WqFiniteTimeAction
{
    public WqFiniteTimeAction InnerAction { get; }
    public bool ActionInstant { get; }
    public uint Times { get; }

    public WqRepeat(WqFiniteTimeAction action, uint times) : base(action.Duration * times)
    {
        InnerAction = action;
        ActionInstant = action is WqActionInstant;
        Times = ActionInstant ? times - 1 : times;
    }

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqRepeatState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqRepeat(InnerAction.Reverse()!, ActionInstant ? Times + 1 : Times);
}

public class WqRepeatState(WqRepeat action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    public WqFiniteTimeActionState InnerActionState { get; private set; }

    /// <summary>How many repetitions are over.</summary>
    public uint Total { get; private set; }

    /// <summary>The share of the whole that one repetition takes, and the progress at which the present one ends.</summary>
    float _part, _nextDt;

    protected internal override void Begin()
    {
        base.Begin();
        (Total, _part) = (0, action.InnerAction.Duration / Duration);
        BeginRepetition();
    }

    void BeginRepetition()
    {
        _nextDt = EndOfRepetition;
        InnerActionState = action.InnerAction.StartAgain(InnerActionState, Target);
    }

    // The last end is exactly 1: a sum that rounds below it would run once more, one above it would never end.
    float EndOfRepetition => Total + 1 == action.Times && !action.ActionInstant ? 1 : _part * (Total + 1);

    public override bool IsDone => Total == action.Times;

    public override void Update(float time)
    {
        // An ease may go beyond the end, and come back to it.
        time = MathF.Min(time, 1);
        var newRound = time > _nextDt;
        while (time > _nextDt && Total < action.Times)
        {
            InnerActionState.Update(1);
            Total++;
            InnerActionState.Stop();
            BeginRepetition();
        }
        if (action.ActionInstant ? newRound : IsDone) return;
        InnerActionState.Update(MathF.Min(time / _part - Total, 1));
        if (time < 1 || action.ActionInstant) return;
        Total++;
        InnerActionState.Stop();
    }

    public override void Stop()
    {
        InnerActionState.Stop();
        base.Stop();
    }
}
