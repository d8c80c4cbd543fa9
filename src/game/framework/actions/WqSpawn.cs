/*
 * Runs two finite actions side by side over one shared duration, that of the longer. The
 * constructor pads both to equal length, so the state can pass one and the same time to both
 * children. Reverse turns each child around and pairs them anew.
 */
namespace WqKit;

/// <summary>Two actions at the same time, the shorter one followed by a delay. A longer list is a pair of pairs.</summary>
public class WqSpawn : WqFiniteTimeAction
{
    public WqFiniteTimeAction ActionOne { get; }
    public WqFiniteTimeAction ActionTwo { get; }

    public WqSpawn(WqFiniteTimeAction one, WqFiniteTimeAction two) : base(MathF.Max(one.Duration, two.Duration))
    {
        // With 2 s and 5 s the first is padded to 5 s; time 0.4 then means second 2 in both.
        ActionOne = one.PaddedTo(two.Duration);
        ActionTwo = two.PaddedTo(one.Duration);
    }

    /// <summary>
    /// Three actions a, b, c become ((a, b), c); a single one is paired with a WqExtraAction. An
    /// empty list throws at actions[0].
    /// </summary>
    public WqSpawn(params ReadOnlySpan<WqFiniteTimeAction> actions) : this(
        actions.Length > 2 ? new WqSpawn(actions[..^1]) : actions[0],
        actions.Length > 1 ? actions[^1] : new WqExtraAction()) { }

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqSpawnState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqSpawn(ActionOne.Reverse()!, ActionTwo.Reverse()!);
}

public class WqSpawnState(WqSpawn action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    public WqFiniteTimeActionState ActionStateOne { get; private set; }
    public WqFiniteTimeActionState ActionStateTwo { get; private set; }

    protected internal override void Begin()
    {
        base.Begin();
        ActionStateOne = action.ActionOne.StartAgain(ActionStateOne, Target);
        ActionStateTwo = action.ActionTwo.StartAgain(ActionStateTwo, Target);
    }

    public override void Update(float time)
    {
        ActionStateOne.Update(time);
        ActionStateTwo.Update(time);
    }

    public override void Stop()
    {
        ActionStateOne.Stop();
        ActionStateTwo.Stop();
        base.Stop();
    }
}
