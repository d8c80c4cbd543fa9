namespace WqKit;

/// <summary>An action that takes a certain time: all of them but <see cref="WqSpeed"/>.</summary>
public abstract class WqFiniteTimeAction : WqAction
{
    /// <summary>The length of what happens at once: progress can be worked out from it without a division by 0.</summary>
    public const float Instant = float.Epsilon;

    float _duration;

    protected WqFiniteTimeAction(float duration = 0) => Duration = duration;

    /// <summary>Seconds of game time. 0 is kept as <see cref="Instant"/>.</summary>
    public virtual float Duration
    {
        get => _duration;
        set => _duration = value == 0 ? Instant : value;
    }

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new(this, target);

    /// <summary>Starts it with the state that it had before, if any.</summary>
    internal WqFiniteTimeActionState StartAgain(WqFiniteTimeActionState? state, SceneObject? target)
    {
        if (state == null) return StartAction(target);
        state.Begin();
        return state;
    }

    /// <summary>The action that plays this one backwards; some have none.</summary>
    public abstract WqFiniteTimeAction? Reverse();

    /// <summary>This action, followed by a delay when it is shorter than that.</summary>
    internal WqFiniteTimeAction PaddedTo(float duration) =>
        Duration < duration ? new WqSequence(this, new WqDelayTime(duration - Duration)) : this;
}

/// <summary>Runs for the length of its action. By itself it only lets that time pass.</summary>
public class WqFiniteTimeActionState(WqFiniteTimeAction action, SceneObject? target) : WqActionState(action, target)
{
    bool _firstTick;

    public virtual float Duration { get; set; }

    /// <summary>Seconds run so far.</summary>
    public float Elapsed { get; private set; }

    public override bool IsDone => Elapsed >= Duration;

    protected internal override void Begin()
    {
        base.Begin();
        (Duration, Elapsed, _firstTick) = (action.Duration, 0, true);
    }

    /// <summary>The first step shows progress 0 and takes no time, however long the frame was.</summary>
    public override void Step(float dt)
    {
        if (_firstTick) _firstTick = false;
        else Elapsed += dt;
        Update(MathF.Max(0, MathF.Min(1, Elapsed / MathF.Max(Duration, WqFiniteTimeAction.Instant))));
    }
}
