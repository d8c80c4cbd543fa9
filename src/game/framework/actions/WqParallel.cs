namespace WqKit;

/// <summary>
/// Any number of actions at the same time. It keeps the given array and rewrites it: whatever is shorter than the longest
/// is followed by a delay.
/// </summary>
public class WqParallel : WqFiniteTimeAction
{
    public WqFiniteTimeAction[] Actions { get; }

    public WqParallel(params WqFiniteTimeAction[] actions)
    {
        Actions = actions;
        var longest = 0f;
        foreach (var action in actions) longest = MathF.Max(longest, action.Duration);
        Duration = longest;
        for (var i = 0; i < actions.Length; i++) actions[i] = actions[i].PaddedTo(Duration);
    }

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqParallelState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqParallel(Array.ConvertAll(Actions, a => a.Reverse()!));
}

public class WqParallelState(WqParallel action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    public WqFiniteTimeActionState[] ActionStates { get; } = new WqFiniteTimeActionState[action.Actions.Length];

    protected internal override void Begin()
    {
        base.Begin();
        for (var i = 0; i < ActionStates.Length; i++) ActionStates[i] = action.Actions[i].StartAgain(ActionStates[i], Target);
    }

    public override void Update(float time)
    {
        foreach (var state in ActionStates) state.Update(time);
    }

    public override void Stop()
    {
        foreach (var state in ActionStates) state.Stop();
        base.Stop();
    }
}
