/*
 * Turns a time into a value by cubic Hermite interpolation. Evaluate folds a time outside the keys
 * back between them through Wrap, then blends the two keys around it.
 */
namespace Stage;

public enum CurveWrap { Clamp, Loop, PingPong }

public readonly record struct CurveKey(float Time, float Value, float InTangent = 0, float OutTangent = 0);

/// <summary>A value over time, smooth between its keys. Without keys it is 0.</summary>
[Authored]
public sealed class Curve
{
    /// <summary>
    /// Must ascend in time: Evaluate scans forward and nothing here sorts.
    /// </summary>
    public List<CurveKey> Keys = [];
    public CurveWrap Before, After;

    public Curve() { }
    public Curve(params ReadOnlySpan<CurveKey> keys) => Keys.AddRange(keys);

    /// <summary>A straight line from one point to another.</summary>
    public static Curve Linear(float t0, float v0, float t1, float v1)
    {
        var slope = t1 == t0 ? 0 : (v1 - v0) / (t1 - t0);
        return new(new CurveKey(t0, v0, slope, slope), new CurveKey(t1, v1, slope, slope));
    }

    /// <summary>Whether there are keys at all.</summary>
    public bool Any => Keys.Count > 0;

    /// <summary>The time of the last key, 0 without any.</summary>
    public float End => Keys.Count > 0 ? Keys[^1].Time : 0;

    public float Evaluate(float time)
    {
        if (Keys.Count == 0) return 0;
        var (first, last) = (Keys[0], Keys[^1]);
        if (time < first.Time || time > last.Time) time = Wrap(time, first.Time, last.Time, time < first.Time ? Before : After);
        if (time <= first.Time) return first.Value;
        if (time >= last.Time) return last.Value;
        // Ends at the first key not earlier than the time, so the width stays above zero even
        // where keys share a time.
        var i = 1;
        while (Keys[i].Time < time) i++;
        var (a, b) = (Keys[i - 1], Keys[i]);
        var width = b.Time - a.Time;
        var t = (time - a.Time) / width;
        // An infinite tangent on either side makes a step, held until the next key.
        if (float.IsInfinity(a.OutTangent) || float.IsInfinity(b.InTangent)) return a.Value;
        // Tangents are slopes per unit of time, hence the factor width.
        var (t2, t3) = (t * t, t * t * t);
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * width * a.OutTangent
             + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * width * b.InTangent;
    }

    static float Wrap(float time, float start, float end, CurveWrap wrap)
    {
        var length = end - start;
        if (wrap == CurveWrap.Clamp || length <= 0) return Math.Clamp(time, start, end);
        var rounds = (time - start) / length;
        // Floor keeps this from 0 to 1 before the start too: with keys from 0 to 2, -0.5 gives
        // 0.75, so Loop reads 1.5 and PingPong, in odd round -1, 0.5.
        var part = rounds - MathF.Floor(rounds);
        return start + length * (wrap == CurveWrap.PingPong && ((long)MathF.Floor(rounds) & 1) != 0 ? 1 - part : part);
    }
}
