/*
 * Flashes an object's visibility in step with the progress. Begin remembers whether it was
 * visible, Update derives hidden or shown from the progress alone, and Stop puts the remembered
 * value back.
 */
namespace WqKit;

/// <summary>Switches the object's renderer off and on, this many times; at the end it is as it was before.</summary>
public class WqBlink(float duration, uint numOfBlinks) : WqFiniteTimeAction(duration)
{
    public uint Times { get; set; } = numOfBlinks;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqBlinkState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqBlink(Duration, Times);
}

public class WqBlinkState(WqBlink action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    public uint Times { get; set; } = action.Times;
    public bool OriginalState { get; set; }

    protected internal override void Begin()
    {
        base.Begin();
        OriginalState = Target.getVisible();
    }

    public override void Update(float time)
    {
        if (IsDone) return;
        var slice = 1f / Times;
        // Each slice is hidden first, then shown: with 4 blinks a slice is 0.25, so 0.1 hides and
        // 0.2 shows.
        Target.setVisible(time % slice > slice * 0.5f);
    }

    public override void Stop()
    {
        Target.setVisible(OriginalState);
        base.Stop();
    }
}
