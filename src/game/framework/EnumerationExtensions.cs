/*
 * Treats enumeration values as 32-bit integers, whatever their declared types. The two questions
 * answer false when a value can't be converted, while the two changes raise an ArgumentException.
 */
using System.Globalization;

namespace WqKit;

/// <summary>Enumerations as sets of bits.</summary>
public static class EnumerationExtensions
{
    /// <summary>Whether all bits of a value are set.</summary>
    public static bool Has<T>(this Enum flags, T value) where T : notnull => Numbers(flags, value) is var (a, b) && (a & b) == b;

    /// <summary>
    /// Compares numbers only, so members of different enumerations are equal when their numbers
    /// are.
    /// </summary>
    public static bool Is<T>(this Enum flags, T value) where T : notnull => Numbers(flags, value) is var (a, b) && a == b;

    public static T Add<T>(this Enum flags, T value) where T : notnull => Change(flags, value, static (a, b) => a | b, "Could not append value from enumerated type '{0}'.");

    /// <summary>
    /// Bits that were not set do no harm: 5 without 6 gives 1.
    /// </summary>
    public static T Remove<T>(this Enum flags, T value) where T : notnull => Change(flags, value, static (a, b) => a & ~b, "Could not remove value from enumerated type '{0}'.");

    /// <summary>
    /// Raises an OverflowException for values outside of int, such as the top bit of a uint
    /// enumeration.
    /// </summary>
    static int Number(object value) => Convert.ToInt32(value, CultureInfo.InvariantCulture);

    /// <summary>
    /// Null fails the pattern in Has and Is, which makes their answer false.
    /// </summary>
    static (int, int)? Numbers(Enum flags, object value)
    {
        try { return (Number(flags), Number(value)); }
        catch (Exception e) when (e is OverflowException or InvalidCastException or FormatException) { return null; }
    }

    static T Change<T>(Enum flags, T value, Func<int, int, int> change, string failure) where T : notnull
    {
        // The result has the type of the value, not of the flags; a T that is no enumeration ends
        // in the catch below.
        try { return (T)Enum.ToObject(typeof(T), change(Number(flags), Number(value))); }
        catch (Exception e) when (e is OverflowException or InvalidCastException or FormatException or ArgumentException)
        {
            throw new ArgumentException(string.Format(CultureInfo.InvariantCulture, failure, typeof(T).Name), e);
        }
    }
}
