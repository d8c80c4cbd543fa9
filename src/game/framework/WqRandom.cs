namespace WqKit;

/// <summary>The random numbers that the framework and much of the game share.</summary>
public static class WqRandom
{
    static Random _random = new(unchecked((int)DateTime.UtcNow.Ticks));

    public static void Randomize(int seed) => _random = new(seed);

    /// <summary>From <paramref name="min"/> to <paramref name="max"/>, both included.</summary>
    public static int GetRandomInt(int min, int max) => _random.Next(min, max + 1);

    public static int Next() => _random.Next();
    public static int Next(int max) => _random.Next(max);
    public static int Next(int min, int max) => _random.Next(min, max);
    public static double NextDouble() => _random.NextDouble();
    public static float GetRandomFloat(float min, float max) => min + (max - min) * (float)NextDouble();
    public static float Float_0_1() => (float)(Next() * (1.0 / 2147483648));
    public static float Float_Minus1_1() => (float)(NextDouble() * 2 - 1);
}
