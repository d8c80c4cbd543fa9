/*
 * Pure functions that turn a linear progress into an eased one, without shared state. An In curve
 * starts slowly, an Out curve is its mirror, and an InOut curve squeezes the two into one half
 * each by doubling the progress. The ease classes hand these functions on as their curves; the
 * elastic ones take a period besides.
 */
namespace WqKit;

/// <summary>Robert Penner's easing equations. They don't clamp: some leave the range from 0 to 1 on purpose.</summary>
public static class WqEaseMath
{
    const float Pi = 3.1415927f, HalfPi = 1.5707964f, TwoPi = 6.2831855f;
    /// <summary>
    /// The second is about 1.525 times the first, used where each half has only half the height to
    /// swing in.
    /// </summary>
    const float Overshoot = 1.70158f, InOutOvershoot = 2.5949094f;

    static float Pow2(float exponent) => (float)Math.Pow(2, exponent);
    static float Sin(float x) => (float)Math.Sin(x);
    static float Cos(float x) => (float)Math.Cos(x);

    public static float QuadIn(float t) => t * t;
    public static float QuadOut(float t) => -t * (t - 2);

    public static float QuadInOut(float t)
    {
        t *= 2;
        if (t < 1) return 0.5f * t * t;
        t--;
        // At 0.75 the doubled progress is 1.5, less one 0.5, and the result 0.875.
        return -0.5f * (t * (t - 2) - 1);
    }

    public static float CubicIn(float t) => t * t * t;
    public static float CubicOut(float t) => CubicIn(t - 1) + 1;
    public static float CubicInOut(float t) => t * 2 < 1 ? 0.5f * CubicIn(t * 2) : 0.5f * (CubicIn(t * 2 - 2) + 2);

    public static float QuartIn(float t) => t * t * t * t;
    /// <summary>
    /// An even power loses the sign of t - 1, so it is subtracted from 1, where the cubic and
    /// quintic curves simply add 1.
    /// </summary>
    public static float QuartOut(float t) => -(QuartIn(t - 1) - 1);
    public static float QuartInOut(float t) => t * 2 < 1 ? 0.5f * QuartIn(t * 2) : -0.5f * (QuartIn(t * 2 - 2) - 2);

    public static float QuintIn(float t) => t * t * t * t * t;
    public static float QuintOut(float t) => QuintIn(t - 1) + 1;
    public static float QuintInOut(float t) => t * 2 < 1 ? 0.5f * QuintIn(t * 2) : 0.5f * (QuintIn(t * 2 - 2) + 2);

    public static float SineIn(float t) => 1 - Cos(t * HalfPi);
    public static float SineOut(float t) => Sin(t * HalfPi);
    public static float SineInOut(float t) => -0.5f * (Cos(t * Pi) - 1);

    /// <summary>Ends at 0.999.</summary>
    public static float ExpoIn(float t) => t == 0 ? 0 : Pow2(10 * (t - 1)) - 0.001f;
    /// <summary>
    /// Without the special case the end would be about 0.99902.
    /// </summary>
    public static float ExpoOut(float t) => t == 1 ? 1 : 1 - Pow2(-10 * t);

    public static float ExpoInOut(float t)
    {
        t = t * 2 - 1;
        // Has no special cases for the ends: 0 gives about 0.0005 and 1 about 0.9995, while both
        // halves meet at 0.5.
        return t < 0 ? 0.5f * Pow2(10 * t) : 0.5f * (2 - Pow2(-10 * t));
    }

    /// <summary>
    /// Beyond -1 to 1 the root is of a negative number and gives NaN.
    /// </summary>
    static float Arc(float x) => MathF.Sqrt(1 - x * x);

    public static float CircIn(float t) => -(Arc(t) - 1);
    public static float CircOut(float t) => Arc(t - 1);
    public static float CircInOut(float t) => t * 2 < 1 ? -0.5f * (Arc(t * 2) - 1) : 0.5f * (Arc(t * 2 - 2) + 1);

    public static float ElasticIn(float t, float period)
    {
        if (t is 0 or 1) return t;
        t--;
        return -Pow2(10 * t) * Sin((t - period / 4) * Pi * 2 / period);
    }

    /// <summary>
    /// At 0.5 with period 0.3 this gives about 1.016, a little past the end.
    /// </summary>
    public static float ElasticOut(float t, float period) =>
        t is 0 or 1 ? t : Pow2(-10 * t) * Sin((t - period / 4) * Pi * 2 / period) + 1;

    public static float ElasticInOut(float t, float period)
    {
        if (t is 0 or 1) return t;
        // A period of 0 would divide by zero below, so 0.45 takes its place.
        if (period == 0) period = 0.3f * 1.5f;
        t = t * 2 - 1;
        var wave = Sin((t - period / 4) * TwoPi / period);
        return t < 0 ? -0.5f * Pow2(10 * t) * wave : 0.5f * Pow2(-10 * t) * wave + 1;
    }

    public static float BackIn(float t) => t * t * ((Overshoot + 1) * t - Overshoot);

    public static float BackOut(float t)
    {
        t--;
        return t * t * ((Overshoot + 1) * t + Overshoot) + 1;
    }

    public static float BackInOut(float t)
    {
        t *= 2;
        if (t < 1) return 0.5f * (t * t * ((InOutOvershoot + 1) * t - InOutOvershoot));
        // The second half runs from -1 to 0; at 0.75 it is -0.5 and the result about 1.1.
        t -= 2;
        return 0.5f * (t * t * ((InOutOvershoot + 1) * t + InOutOvershoot)) + 1;
    }

    /// <summary>A ball that falls and bounces three times, each time lower.</summary>
    public static float BounceTime(float t)
    {
        // The cases are tried in order, each with its parabola moved to the middle of its bounce:
        // 0.5 falls in the second and gives 0.765625. As 7.5625 is 2.75 squared, the first reaches
        // 1 just at its bound.
        switch ((double)t)
        {
            case < 1 / 2.75: return 7.5625f * t * t;
            case < 2 / 2.75: t -= 1.5f / 2.75f; return 7.5625f * t * t + 0.75f;
            case < 2.5 / 2.75: t -= 2.25f / 2.75f; return 7.5625f * t * t + 0.9375f;
            default: t -= 2.625f / 2.75f; return 7.5625f * t * t + 0.984375f;
        }
    }

    public static float BounceIn(float t) => 1 - BounceTime(1 - t);
    public static float BounceOut(float t) => BounceTime(t);
    public static float BounceInOut(float t) => t < 0.5f ? 0.5f * (1 - BounceTime(1 - t * 2)) : 0.5f * BounceTime(t * 2 - 1) + 0.5f;
}
