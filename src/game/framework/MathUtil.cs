namespace WqKit;

public static class MathUtil
{
    public static double Clamp(double value, double min, double max) => Math.Min(max, Math.Max(min, value));

    /// <summary>The value held between two bounds, given in either order.</summary>
    public static double Between(double a, double b, double value) => Clamp(value, Math.Min(a, b), Math.Max(a, b));

    /// <summary>Beyond one bound it goes on at the other.</summary>
    public static double BetweenLoop(int a, int b, int value)
    {
        var (low, high) = (Math.Min(a, b), Math.Max(a, b));
        return value > high ? low : value < low ? high : value;
    }

    /// <summary>An index, the likelier the heavier its weight. The last one when there is no weight at all; -1 for an empty list.</summary>
    public static int RandomByWeight(IReadOnlyList<int> weights)
    {
        var sum = 0;
        for (var i = 0; i < weights.Count; i++) sum += weights[i];
        var drawn = WqRandom.Next(sum);
        var total = 0;
        for (var i = 0; i < weights.Count; i++)
        {
            if (drawn < total) return i - 1;
            total += weights[i];
        }
        return weights.Count - 1;
    }

    /// <summary>Goes on along the line beyond both ends; further out than twice its length the way folds back.</summary>
    public static Vector3 Lerp(Vector3 a, Vector3 b, float t)
    {
        if (t < 0) (b, t) = (a - (b - a), -t);
        if (t > 2)
        {
            t %= 2;
            if (t == 0) return b;
        }
        if (t > 1) (a, b, t) = (b, 2 * b - a, t - 1);
        return a + (b - a) * MathF.Max(t, 0);
    }

    /// <summary>Degrees, with a sign for the side on the ground.</summary>
    public static float AngleBetweenVectors(Vector3 one, Vector3 two)
    {
        var lengths = one.Length() * two.Length();
        if (lengths == 0) return 0;
        var angle = MathF.Acos(Math.Clamp(Vector3.Dot(one, two) / lengths, -1, 1)) * 180 / 3.1415927f;
        return one.Z * two.X - one.X * two.Z < 0 ? -angle : angle;
    }

    /// <summary>Fills the result with entries of the source, which stays mixed.</summary>
    public static void RandomGetMFromN(int[] data, int[] result)
    {
        if (result.Length == 0 || result.Length > data.Length) return;
        for (var i = 0; i < result.Length; i++)
        {
            var j = Rng.Range(0, data.Length);
            (data[i], data[j]) = (data[j], data[i]);
        }
        Array.Copy(data, result, result.Length);
    }
}
