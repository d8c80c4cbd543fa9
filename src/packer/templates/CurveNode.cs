namespace Packer;

/// <summary>
/// Reads a curve: <c>[[0, 0], [0.5, 1.1], [1, 1]]</c> is a smooth way through these times and values, which lies flat at its
/// ends and turning points. A third number is the slope at that key, a fourth the slope behind it.
/// With more to say: <c>{ keys: [...], linear: true, before: Loop, after: PingPong }</c>.
/// </summary>
static class CurveNode
{
    public static Curve Read(Node node)
    {
        if (!node.IsMap) return new() { Keys = ReadKeys(node, false) };
        node.Allow("keys", "linear", "before", "after");
        return new()
        {
            Keys = ReadKeys(node["keys"] ?? throw node.Error("'keys' are missing."), node.Get("linear", n => n.Bool(), false)),
            Before = node.Get("before", ReadWrap, CurveWrap.Clamp),
            After = node.Get("after", ReadWrap, CurveWrap.Clamp),
        };
    }

    static CurveWrap ReadWrap(Node node) =>
        Enum.TryParse<CurveWrap>(node.String(), true, out var wrap) ? wrap : throw node.Error($"'{node.Text}' is none of {string.Join(", ", Enum.GetNames<CurveWrap>())}.");

    static List<CurveKey> ReadKeys(Node node, bool linear)
    {
        if (!node.IsList) throw node.Error("A curve is a list of [time, value].");
        var points = node.Items.Select(n => n.Items.Count is >= 2 and <= 4 ? n.Floats(n.Items.Count) : throw n.Error("A key is [time, value].")).ToList();
        var keys = new List<CurveKey>();
        for (var i = 0; i < points.Count; i++)
        {
            if (i > 0 && points[i][0] <= points[i - 1][0]) throw node.Items[i].Error("The time of a key must be later than the one before.");
            var (before, after) = (i > 0 ? Slope(i - 1) : 0, i + 1 < points.Count ? Slope(i) : 0);
            var smooth = before * after > 0 ? 2 * before * after / (before + after) : 0;
            var (into, outOf) = points[i].Length switch
            {
                2 when linear => (before, after),
                2 => (smooth, smooth),
                3 => (points[i][2], points[i][2]),
                _ => (points[i][2], points[i][3]),
            };
            keys.Add(new(points[i][0], points[i][1], into, outOf));
        }
        return keys;

        float Slope(int i) => (points[i + 1][1] - points[i][1]) / (points[i + 1][0] - points[i][0]);
    }
}
