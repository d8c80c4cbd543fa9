namespace Brisklume;

/// <summary>What a player owns is counted up to the largest number, never round to the smallest.</summary>
static class Amounts
{
    public static int Add(int owned, int change) => (int)Math.Clamp((long)owned + change, int.MinValue, int.MaxValue);
}
