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
    public override WqFiniteTimeAction Reverse() => new WqRepeat(InnerAction.Reverse()!, Times);
}

public class WqRepeatState : WqFiniteTimeActionState
{
    public WqFiniteTimeActionState InnerActionState { get; private set; }

    /// <summary>How many repetitions are over.</summary>
    public uint Total { get; private set; }

    readonly WqRepeat _action;

    /// <summary>The share of the whole that one repetition takes, and the progress at which the present one ends.</summary>
    readonly float _part;
    float _nextDt;

    public WqRepeatState(WqRepeat action, SceneObject? target) : base(action, target)
    {
        _action = action;
        _part = action.InnerAction.Duration / Duration;
        _nextDt = EndOfRepetition;
        InnerActionState = action.InnerAction.StartAction(target);
    }

    // The last end is exactly 1: a sum that rounds below it would run once more, one above it would never end.
    float EndOfRepetition => Total + 1 == _action.Times && !_action.ActionInstant ? 1 : _part * (Total + 1);

    public override bool IsDone => Total == _action.Times;

    public override void Update(float time)
    {
        if (time < _nextDt)
        {
            InnerActionState.Update(_action.Times * time % 1);
            return;
        }
        while (time > _nextDt && Total < _action.Times)
        {
            InnerActionState.Update(1);
            Total++;
            InnerActionState.Stop();
            InnerActionState = _action.InnerAction.StartAction(Target);
            _nextDt = EndOfRepetition;
        }
        if (time >= 1 && Total < _action.Times) Total++;
        if (_action.ActionInstant) return;
        if (Total == _action.Times)
        {
            InnerActionState.Update(1);
            InnerActionState.Stop();
        }
        else InnerActionState.Update(time - (_nextDt - _part));
    }

    public override void Stop()
    {
        InnerActionState.Stop();
        base.Stop();
    }
}
