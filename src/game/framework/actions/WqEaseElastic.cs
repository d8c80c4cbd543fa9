/*
 * Eases an action with a decaying wave of adjustable period. The derived classes bind their Period
 * to a curve of WqEaseMath through Swing, since Curve must take the progress alone. In and Out
 * reverse into each other, and InOut into itself.
 */
namespace WqKit;

/// <summary>Swings like a spring, each time within this share of the duration. The base alone bends nothing and has no reverse.</summary>
public class WqEaseElastic(WqFiniteTimeAction action, float period = 0.3f) : WqActionEase(action)
{
    public float Period { get; set; } = period;

    public override WqFiniteTimeAction? Reverse() => null;

    /// <summary>
    /// The period is fixed in the function when Curve is read; a later change of Period reaches
    /// only functions made after it.
    /// </summary>
    private protected static Func<float, float> Swing(float period, Func<float, float, float> curve) => t => curve(t, period);
}

public class WqEaseElasticIn(WqFiniteTimeAction action, float period = 0.3f) : WqEaseElastic(action, period)
{
    protected override Func<float, float> Curve => Swing(Period, WqEaseMath.ElasticIn);
    /// <summary>
    /// The same period is passed on, for the two curves mirror each other only when their waves are
    /// equally long.
    /// </summary>
    public override WqFiniteTimeAction Reverse() => new WqEaseElasticOut(Reversed, Period);
}

public class WqEaseElasticOut(WqFiniteTimeAction action, float period = 0.3f) : WqEaseElastic(action, period)
{
    protected override Func<float, float> Curve => Swing(Period, WqEaseMath.ElasticOut);
    public override WqFiniteTimeAction Reverse() => new WqEaseElasticIn(Reversed, Period);
}

public class WqEaseElasticInOut(WqFiniteTimeAction action, float period = 0.3f) : WqEaseElastic(action, period)
{
    protected override Func<float, float> Curve => Swing(Period, WqEaseMath.ElasticInOut);
    public override WqFiniteTimeAction Reverse() => new WqEaseElasticInOut(Reversed, Period);
}
