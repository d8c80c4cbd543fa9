using System.Globalization;

namespace WqKit;

/// <summary>
/// What a <see cref="WqJSONObject"/> holds. Numbers and bools lie in the bits, so that a tree that has been read takes little
/// memory: wrappers are made only for those members that somebody asks for.
/// </summary>
readonly struct WqJSONValue
{
    public enum Kind : byte { Nothing, Dict, List, Text, Integer, Floating, Bool, Other }

    /// <summary>Stands in the place of a reference and says what the bits are.</summary>
    sealed class Bits(Kind kind)
    {
        public readonly Kind Kind = kind;
    }

    static readonly Bits Integers = new(Kind.Integer), Floatings = new(Kind.Floating), Bools = new(Kind.Bool);

    readonly long _bits;
    public readonly object? Ref;

    WqJSONValue(long bits, object? value) => (_bits, Ref) = (bits, value);
    WqJSONValue(Kind kind, object value) : this((long)kind, value) { }
    public WqJSONValue(long number) => (_bits, Ref) = (number, Integers);
    public WqJSONValue(double number) => (_bits, Ref) = (BitConverter.DoubleToInt64Bits(number), Floatings);
    public WqJSONValue(bool yes) => (_bits, Ref) = (yes ? 1 : 0, Bools);
    public WqJSONValue(string text) : this(Kind.Text, text) { }
    public WqJSONValue(WqJSONDict members) : this(Kind.Dict, members) { }
    public WqJSONValue(List<WqJSONObject?> elements) : this(Kind.List, elements) { }

    public WqJSONValue(WqJSONObject? wrapper) : this(0L, wrapper) { }

    /// <summary>The same member, now that it has a wrapper. The bits stay, so that whoever reads meanwhile on another thread finds no other value.</summary>
    public WqJSONValue In(WqJSONObject wrapper) => new(_bits, wrapper);

    public static WqJSONValue Of(object? value) => value switch
    {
        null => default,
        string text => new(text),
        long number => new(number),
        double number => new(number),
        bool yes => new(yes),
        WqJSONDict members => new(members),
        List<WqJSONObject?> elements => new(elements),
        // Only a copy of it could be held, and what is added later on would be lost.
        Dictionary<string, WqJSONObject?> => throw new ArgumentException($"Members belong in a {nameof(WqJSONDict)}.", nameof(value)),
        _ => new(Kind.Other, value),
    };

    public Kind Holds => Ref is Bits bits ? bits.Kind : Ref is WqJSONObject ? Kind.Other : (Kind)_bits;

    public long Integer => _bits;
    public double Floating => BitConverter.Int64BitsToDouble(_bits);

    public object? o => Holds switch
    {
        Kind.Integer => _bits,
        Kind.Floating => Floating,
        Kind.Bool => _bits != 0,
        _ => Ref,
    };

    // ---- the value as another kind; what can't be read so raises a FormatException, InvalidCastException or OverflowException

    public long l => Holds switch
    {
        Kind.Nothing => 0,
        Kind.Integer or Kind.Bool => _bits,
        Kind.Floating => Convert.ToInt64(Floating),
        Kind.Text => long.Parse((string)Ref!, NumberStyles.Integer, CultureInfo.InvariantCulture),
        _ => Convert.ToInt64(Ref, CultureInfo.InvariantCulture),
    };

    public int i => checked((int)l);
    public int si => checked((short)l);

    public double d => Holds switch
    {
        Kind.Nothing => 0,
        Kind.Integer or Kind.Bool => _bits,
        Kind.Floating => Floating,
        _ => Convert.ToDouble(Ref, CultureInfo.InvariantCulture),
    };

    public float f => (float)d;

    public bool b => Holds switch
    {
        Kind.Nothing => false,
        Kind.Integer or Kind.Bool => _bits != 0,
        Kind.Floating => Floating != 0,
        _ => Convert.ToBoolean(Ref, CultureInfo.InvariantCulture),
    };

    public string s => Holds switch
    {
        Kind.Nothing => throw new InvalidCastException("A JSON value that holds nothing has no text."),
        Kind.Text => (string)Ref!,
        Kind.Integer => _bits.ToString(CultureInfo.InvariantCulture),
        Kind.Bool => _bits != 0 ? "True" : "False",
        Kind.Floating => WqJSON.Text(Floating),
        Kind.Other when Ref is float single => WqJSON.Text(single),
        Kind.Other when Ref is not (System.Collections.IDictionary or System.Collections.IList) => Convert.ToString(Ref, CultureInfo.InvariantCulture) ?? "",
        _ => WqJSON.Serialize(Ref, true),
    };
}
