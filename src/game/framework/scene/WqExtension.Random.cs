/*
 * Shuffles lists in place and draws random numbers from a range that grows with each call until
 * the runner resets.
 */
namespace WqKit;

public static partial class WqExtension
{
    static int _flag;

    static WqExtension() => Runner.Resetting += static () => _flag = 0;

    public static void RandomShuffle<T>(this IList<T> list)
    {
        for (var n = list.Count; n > 1;)
        {
            // With n = 5, k is drawn below 5 and swapped with index 4.
            var k = WqRandom.Next(n--);
            (list[k], list[n]) = (list[n], list[k]);
        }
    }

    /// <summary>From 0 up to how often it was asked before.</summary>
    public static int GetRandomInt()
    {
        if (_flag < int.MaxValue) _flag++;
        return WqRandom.Next(_flag);
    }
}
