namespace WqKit;

/// <summary>Base of the eases that are a power of the progress. By itself it slows down exponentially, whatever its rate.</summary>
public class WqEaseRateAction(WqFiniteTimeAction action, float rate) : WqActionEase(action)
{
    public float Rate { get; set; } = rate;

    protected override Func<float, float> Curve => WqEaseMath.ExpoOut;
    public override WqFiniteTimeAction Reverse() => new WqEaseRateAction(Reversed, 1 / Rate);

    private protected static Func<float, float> Power(float exponent) => t => Pow(t, exponent);
    private protected static float Pow(float t, float exponent) => (float)Math.Pow(t, exponent);
}

/// <summary>Begins slowly, the more so the higher the rate; 1 changes nothing.</summary>
public class WqEaseIn(WqFiniteTimeAction action, float rate) : WqEaseRateAction(action, rate)
{
    protected override Func<float, float> Curve => Power(Rate);
    public override WqFiniteTimeAction Reverse() => new WqEaseIn(Reversed, 1 / Rate);
}

/// <summary>Ends slowly, the more so the higher the rate.</summary>
public class WqEaseOut(WqFiniteTimeAction action, float rate) : WqEaseRateAction(action, rate)
{
    protected override Func<float, float> Curve => Power(1 / Rate);
    public override WqFiniteTimeAction Reverse() => new WqEaseOut(Reversed, 1 / Rate);
}

/// <summary>Begins and ends slowly.</summary>
public class WqEaseInOut(WqFiniteTimeAction action, float rate) : WqEaseRateAction(action, rate)
{
    protected override Func<float, float> Curve
    {
        get
        {
            var rate = Rate;
            return t => t * 2 < 1 ? 0.5f * Pow(t * 2, rate) : 1 - 0.5f * Pow(2 - t * 2, rate);
        }
    }

    public override WqFiniteTimeAction Reverse() => new WqEaseInOut(Reversed, Rate);
}
