namespace Stage;

/// <summary>The stage's random numbers. Seed them to play the same game again.</summary>
public static class Rng
{
    static Random _source = new();

    /// <summary>For what is only looked at: it takes none of the game's chance.</summary>
    public static Random OfLooks { get; private set; } = new();

    public static void Seed(int seed) => (_source, OfLooks) = (new(seed), new(seed));

    /// <summary>From <paramref name="min"/> up to but not including <paramref name="max"/>; <paramref name="min"/> itself when nothing lies between.</summary>
    public static int Range(int min, int max) => max <= min ? min : _source.Next(min, max);

    public static float Range(float min, float max) => min + (max - min) * Value;

    /// <summary>From 0 to 1.</summary>
    public static float Value => _source.NextSingle();
}
