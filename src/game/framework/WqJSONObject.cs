using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace WqKit;

/// <summary>
/// The one dynamic value for structured data: nothing, a dictionary, a list, a text, a number or a bool. It never
/// changes what it holds, only what stands in its own dictionary or list. A member that is null in JSON is a null reference;
/// comparing any member with null by <c>==</c> tells whether it is absent or holds nothing.
/// </summary>
public sealed class WqJSONObject
{
    internal enum Kind : byte { Nothing, Dict, List, Text, Integer, Floating, Bool, Other }

    // Numbers and bools lie in the bits, so that a large table doesn't box every one of them.
    internal readonly Kind Holds;
    readonly long _bits;
    internal readonly object? Ref;

    public WqJSONObject(object? value)
    {
        (Holds, _bits, Ref) = value switch
        {
            null => (Kind.Nothing, 0L, (object?)null),
            Dictionary<string, WqJSONObject?> => (Kind.Dict, 0, value),
            List<WqJSONObject?> => (Kind.List, 0, value),
            string => (Kind.Text, 0, value),
            long number => (Kind.Integer, number, null),
            double number => (Kind.Floating, BitConverter.DoubleToInt64Bits(number), null),
            bool yes => (Kind.Bool, yes ? 1 : 0, null),
            _ => (Kind.Other, 0, value),
        };
    }

    internal WqJSONObject(long number) => (Holds, _bits) = (Kind.Integer, number);
    internal WqJSONObject(double number) => (Holds, _bits) = (Kind.Floating, BitConverter.DoubleToInt64Bits(number));
    internal WqJSONObject(bool yes) => (Holds, _bits) = (Kind.Bool, yes ? 1 : 0);

    public static WqJSONObject CreateDict() => new(new Dictionary<string, WqJSONObject?>());
    public static WqJSONObject CreateList() => new(new List<WqJSONObject?>());

    internal long Integer => _bits;
    internal double Floating => BitConverter.Int64BitsToDouble(_bits);

    /// <summary>The held value.</summary>
    public object? o => Holds switch
    {
        Kind.Integer => _bits,
        Kind.Floating => Floating,
        Kind.Bool => _bits != 0,
        _ => Ref,
    };

    public bool isNull => Holds == Kind.Nothing;
    public bool isDict => Holds == Kind.Dict || Ref is IDictionary;
    public bool isList => Holds == Kind.List || Ref is IList;

    /// <summary>The members in the order in which they were added; none for anything but a dictionary.</summary>
    public Dictionary<string, WqJSONObject?>? dict => Ref as Dictionary<string, WqJSONObject?>;

    /// <summary>The elements; none for anything but a list.</summary>
    public List<WqJSONObject?>? list => Ref as List<WqJSONObject?>;

    /// <summary>Members or elements; -1 for everything else.</summary>
    public int count => isDict || isList ? ((ICollection)Ref!).Count : -1;

    // ---- readings: the value as another kind; what can't be read so raises a FormatException, InvalidCastException or OverflowException

    public int i => Holds == Kind.Integer ? checked((int)_bits) : checked((int)AsInteger());
    public long l => Holds == Kind.Integer ? _bits : AsInteger();
    public int si => checked((short)AsInteger());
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
        Kind.Text => bool.Parse((string)Ref!),
        _ => Convert.ToBoolean(Ref, CultureInfo.InvariantCulture),
    };

    public string s => Holds switch
    {
        Kind.Text => (string)Ref!,
        Kind.Integer => _bits.ToString(CultureInfo.InvariantCulture),
        Kind.Bool => _bits != 0 ? "True" : "False",
        Kind.Floating => WqJSON.Text(Floating),
        Kind.Other when Ref is float single => WqJSON.Text(single),
        Kind.Other => Convert.ToString(Ref, CultureInfo.InvariantCulture) ?? "",
        _ => throw new InvalidCastException($"A JSON value that holds {(isNull ? "nothing" : "members")} has no text."),
    };

    long AsInteger() => Holds switch
    {
        Kind.Nothing => 0,
        Kind.Integer or Kind.Bool => _bits,
        Kind.Floating => Convert.ToInt64(Floating),
        Kind.Text => long.Parse((string)Ref!, NumberStyles.Integer, CultureInfo.InvariantCulture),
        _ => Convert.ToInt64(Ref, CultureInfo.InvariantCulture),
    };

    // ---- members

    public WqJSONObject? Get(string key) => dict?.GetValueOrDefault(key);

    public WqJSONObject? Get(int index) => list is { } all && (uint)index < (uint)all.Count ? all[index] : null;

    public WqJSONObject? this[string key]
    {
        get => Get(key);
        set => Set(key, value);
    }

    public WqJSONObject? this[int index]
    {
        get => Get(index);
        set => Set(index, value);
    }

    /// <summary>True when there is such a member and it holds something.</summary>
    public bool TryGet(string key, [NotNullWhen(true)] out WqJSONObject? value) => (value = Get(key)) is { isNull: false };

    public int GetInt(string key, int fallback) => TryGet(key, out var v) ? v.i : fallback;
    public long GetLong(string key, long fallback) => TryGet(key, out var v) ? v.l : fallback;
    public float GetFloat(string key, float fallback) => TryGet(key, out var v) ? v.f : fallback;
    public double GetDouble(string key, double fallback) => TryGet(key, out var v) ? v.d : fallback;
    public bool GetBool(string key, bool fallback) => TryGet(key, out var v) ? v.b : fallback;
    public string GetString(string key, string fallback) => TryGet(key, out var v) ? v.s : fallback;

    static WqJSONObject? Wrap(object? value) => value as WqJSONObject ?? (value is null ? null : new WqJSONObject(value));

    /// <summary>Stores a value under a key: a wrapper as it is, anything else in a new one.</summary>
    public void Add(string key, object? value) => dict![key] = Wrap(value);

    public void Set(string key, object? value) => Add(key, value);

    public void Remove(string key) => dict?.Remove(key);

    /// <summary>Moves a member that holds something to another name; it keeps its place among the members.</summary>
    public void ChangeKeyName(string beforeName, string newName)
    {
        if (!TryGet(beforeName, out var value)) return;
        Remove(beforeName);
        Add(newName, value);
    }

    /// <summary>Replaces an element; beyond the end, the list first grows by nulls.</summary>
    public void Set(int index, object? item)
    {
        if (index < 0) return;
        var all = list!;
        while (all.Count <= index) all.Add(null);
        all[index] = Wrap(item);
    }

    public void Add(object? item) => list!.Add(Wrap(item));

    public void RemoveAt(int index)
    {
        if (list is { } all && (uint)index < (uint)all.Count) all.RemoveAt(index);
    }

    /// <summary>An independent copy, as if written and read again.</summary>
    public WqJSONObject? Clone() => isDict || isList ? WqJSON.Deserialize(WqJSON.Serialize(this, true), true) : new(o);

    public override string ToString() => isNull ? "" : isDict || isList ? WqJSON.Serialize(this, true) : s;

    // ---- equality

    /// <summary>Whether both are the very same thing; with null on one side, whether the other holds nothing.</summary>
    public static bool operator ==(WqJSONObject? a, WqJSONObject? b)
    {
        if (ReferenceEquals(a, b)) return true;
        if (a is null) return b!.isNull;
        if (b is null) return a.isNull;
        return a.Ref is not null && ReferenceEquals(a.Ref, b.Ref);
    }

    public static bool operator !=(WqJSONObject? a, WqJSONObject? b) => !(a == b);

    /// <summary>Whether both hold equal values of the same kind; dictionaries and lists only equal themselves.</summary>
    public bool Equals(WqJSONObject? other) =>
        other is null ? isNull : isNull ? other.isNull : Holds == other.Holds && Equals(o, other.o);

    public override bool Equals(object? other) => other is WqJSONObject json && Equals(json);

    public override int GetHashCode() => o?.GetHashCode() ?? 0;
}
