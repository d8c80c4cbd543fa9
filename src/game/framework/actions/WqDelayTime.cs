namespace WqKit;

/// <summary>Only waits: the gap between the steps of a sequence.</summary>
public class WqDelayTime(float duration) : WqFiniteTimeAction(duration)
{
    public override WqFiniteTimeAction Reverse() => new WqDelayTime(Duration);
}
