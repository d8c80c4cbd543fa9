/*
 * Bends progress with the caller's function; as no mirror curve is known, Reverse wraps the whole
 * ease in WqReverseTime.
 */
namespace WqKit;

/// <summary>An ease with any curve.</summary>
public class WqEaseCustom(WqFiniteTimeAction action, Func<float, float> easeFunc) : WqActionEase(action)
{
    public Func<float, float> EaseFunc { get; set; } = easeFunc;

    protected override Func<float, float> Curve => EaseFunc;
    public override WqFiniteTimeAction Reverse() => new WqReverseTime(this);
}
