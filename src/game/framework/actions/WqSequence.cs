namespace WqKit;

/// <summary>One action after another. It is a pair; a longer list is a pair of pairs, nested to the left.</summary>
public class WqSequence : WqFiniteTimeAction
{
    public WqFiniteTimeAction[] Actions { get; }

    public WqSequence(WqFiniteTimeAction first, WqFiniteTimeAction second) : base(first.Duration + second.Duration) => Actions = [first, second];

    public WqSequence(params ReadOnlySpan<WqFiniteTimeAction> actions) : this(
        actions.Length > 2 ? new WqSequence(actions[..^1]) : actions[0],
        actions.Length > 1 ? actions[^1] : new WqExtraAction()) { }

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqSequenceState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqSequence(Actions[1].Reverse()!, Actions[0].Reverse()!);
}

/// <summary>Starts each of the two when it is reached, so that it goes on from where the other left the target.</summary>
public class WqSequenceState(WqSequence action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    readonly WqFiniteTimeAction[] _actions = action.Actions;
    readonly WqFiniteTimeActionState?[] _states = new WqFiniteTimeActionState?[2];

    /// <summary>The progress at which the second one begins.</summary>
    readonly float _split = action.Actions[0].Duration / action.Duration;

    /// <summary>Which of them ran last; -1 before the first.</summary>
    int _last;

    protected internal override void Begin()
    {
        base.Begin();
        _last = -1;
    }

    public WqFiniteTimeAction? Actions(int index) => index is 0 or 1 ? _actions[index] : null;
    public WqFiniteTimeActionState? ActionStates(int index) => index is 0 or 1 ? _states[index] : null;

    /// <summary>What repeats forever never ends, and needs the time itself in place of the progress.</summary>
    bool InfiniteActionRuns => _last >= 0 && _actions[_last] is WqRepeatForever;

    public override bool IsDone => !InfiniteActionRuns && base.IsDone;

    public override void Step(float dt)
    {
        if (InfiniteActionRuns) _states[_last]!.Step(dt);
        else base.Step(dt);
    }

    public override void Update(float time)
    {
        int reached;
        float progress;
        if (time < _split)
        {
            (reached, progress) = (0, _split == 0 ? 1 : time / _split);
            if (_last == 1) Leave(1, 0);
        }
        else
        {
            (reached, progress) = (1, _split == 1 ? 1 : (time - _split) / (1 - _split));
            if (_last == -1) Start(0);
            if (_last != 1) Leave(0, 1);
        }
        if (reached != _last) Start(reached);
        else if (_states[reached]!.IsDone) return;
        _states[reached]!.Update(progress);
        _last = reached;
    }

    void Start(int index) => _states[index] = _actions[index].StartAgain(_states[index], Target);

    void Leave(int index, float progress)
    {
        _states[index]!.Update(progress);
        _states[index]!.Stop();
    }

    public override void Stop()
    {
        if (_last >= 0) _states[_last]!.Stop();
    }
}
