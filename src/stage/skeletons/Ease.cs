using System.Globalization;

namespace Stage;

/// <summary>
/// How a value gets from one key to the next. Written as a name or as the two handles of a Bezier curve, "0.2/0.8/0.3/1";
/// either may go beyond the end and come back.
/// </summary>
public sealed class Ease
{
    const int Steps = 64;

    static readonly Dictionary<string, Ease> Known = new()
    {
        ["linear"] = new("linear", static t => t),
        ["hold"] = new("hold", static _ => 0),
        ["in"] = new("in", static t => t * t),
        ["out"] = new("out", static t => t * (2 - t)),
        ["inout"] = new("inout", InOut),
        ["sine"] = new("sine", static t => (1 - MathF.Cos(t * MathF.PI)) / 2),
        ["pull"] = new("pull", static t => t * t * (2.7f * t - 1.7f)),
        ["over"] = new("over", static t => 1 + (t - 1) * (t - 1) * (2.7f * (t - 1) + 1.7f)),
        ["spring"] = new("spring", static t => 1 - MathF.Exp(-6 * t) * MathF.Cos(t * 4.5f * MathF.PI) * (1 - t)),
        ["bounce"] = new("bounce", Bounce),
    };

    /// <summary>The names that an author can use.</summary>
    public static IEnumerable<string> Names => Known.Keys;

    readonly float[] _way = new float[Steps + 2];

    /// <summary>As an author writes it.</summary>
    public string Text { get; }

    Ease(string text, Func<float, float> way)
    {
        Text = text;
        for (var i = 0; i < _way.Length; i++) _way[i] = way(MathF.Min(i / (float)Steps, 1));
    }

    /// <summary>Starts and ends softly: the part of the way at a part of the time, both from 0 to 1.</summary>
    public static float InOut(float t) => t * t * (3 - 2 * t);

    /// <summary>The part of the way at a part of the time, both from 0 to 1.</summary>
    public float At(float t)
    {
        var at = t * Steps;
        var i = (int)at;
        return _way[i] + (_way[i + 1] - _way[i]) * (at - i);
    }

    public static Ease? Find(string text)
    {
        lock (Known)
        {
            if (Known.TryGetValue(text, out var known)) return known;
            Span<float> handles = stackalloc float[4];
            var count = 0;
            foreach (var part in text.AsSpan().Split('/'))
                if (count == 4 || !float.TryParse(text.AsSpan(part), NumberStyles.Float, CultureInfo.InvariantCulture, out handles[count++])) return null;
            if (count != 4 || handles[0] is < 0 or > 1 || handles[2] is < 0 or > 1) return null;
            var (x1, y1, x2, y2) = (handles[0], handles[1], handles[2], handles[3]);
            return Known[text] = new(text, t => Bezier(t, x1, y1, x2, y2));
        }
    }

    static float Bezier(float x, float x1, float y1, float x2, float y2)
    {
        var (low, high) = (0f, 1f);
        for (var i = 0; i < 24; i++)
        {
            var middle = (low + high) / 2;
            if (Along(middle, x1, x2) < x) low = middle;
            else high = middle;
        }
        return Along(high, y1, y2);

        static float Along(float s, float a, float b) => 3 * (1 - s) * (1 - s) * s * a + 3 * (1 - s) * s * s * b + s * s * s;
    }

    static float Bounce(float t)
    {
        const float n = 7.5625f, d = 2.75f;
        return t switch
        {
            < 1 / d => n * t * t,
            < 2 / d => n * (t -= 1.5f / d) * t + 0.75f,
            < 2.5f / d => n * (t -= 2.25f / d) * t + 0.9375f,
            _ => n * (t -= 2.625f / d) * t + 0.984375f,
        };
    }
}
