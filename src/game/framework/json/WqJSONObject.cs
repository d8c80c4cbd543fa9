using System.Collections;
using System.Diagnostics.CodeAnalysis;
using static WqKit.WqJSONValue;

namespace WqKit;

/// <summary>
/// The one dynamic value for structured data: nothing, a dictionary, a list, a text, a number or a bool. It never
/// changes what it holds, only what stands in its own dictionary or list. A member that is null in JSON is a null reference;
/// comparing any member with null by <c>==</c> tells whether it is absent or holds nothing.
/// </summary>
public sealed class WqJSONObject
{
    /// <summary>Told of each value that somebody takes, on any thread: so tools find out what nobody reads.</summary>
    public static event Action<WqJSONObject>? Taking;

    internal readonly WqJSONValue Value;

    WqJSONValue Taken
    {
        get
        {
            Taking?.Invoke(this);
            return Value;
        }
    }

    public WqJSONObject(object? value) => Value = WqJSONValue.Of(value);
    internal WqJSONObject(WqJSONValue value) => Value = value;

    public static WqJSONObject CreateDict() => new(new WqJSONDict());
    public static WqJSONObject CreateList() => new(new List<WqJSONObject?>());

    /// <summary>The held value.</summary>
    public object? o => Taken.o;

    public bool isNull => Value.Ref is null;
    public bool isDict => Value.Ref is WqJSONDict or IDictionary;
    public bool isList => Value.Ref is IList;

    /// <summary>The members in the order in which they were added; none for anything but a dictionary.</summary>
    public WqJSONDict? dict => Value.Ref as WqJSONDict;

    /// <summary>The elements; none for anything but a list.</summary>
    public List<WqJSONObject?>? list => Value.Ref as List<WqJSONObject?>;

    /// <summary>Members or elements; -1 for everything else.</summary>
    public int count => Value.Ref switch
    {
        WqJSONDict members => members.Count,
        IDictionary or IList => ((ICollection)Value.Ref).Count,
        _ => -1,
    };

    // ---- readings: the value as another kind; what can't be read so raises a FormatException, InvalidCastException or OverflowException

    public int i => Taken.i;
    public long l => Taken.l;
    public int si => Taken.si;
    public double d => Taken.d;
    public float f => Taken.f;
    public bool b => Taken.b;
    public string s => Taken.s;

    // ---- members

    public WqJSONObject? Get(string key) => dict is { } members && members.TryGetValue(key, out var member) ? member : null;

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

    public int GetInt(string key, int fallback) => Read(key, fallback, static v => v.i);
    public long GetLong(string key, long fallback) => Read(key, fallback, static v => v.l);
    public float GetFloat(string key, float fallback) => Read(key, fallback, static v => v.f);
    public double GetDouble(string key, double fallback) => Read(key, fallback, static v => v.d);
    public bool GetBool(string key, bool fallback) => Read(key, fallback, static v => v.b);
    public string GetString(string key, string fallback) => Read(key, fallback, static v => v.s);

    /// <summary>
    /// Set on a thread that reads what may be damaged: told of each member that is of another kind than it is asked for, which then counts as missing.
    /// </summary>
    [ThreadStatic] internal static Action<string, Exception>? Misread;

    T Read<T>(string key, T fallback, Func<WqJSONValue, T> read)
    {
        if (Peek(key) is not { Ref: not null } value) return fallback;
        try { return read(value); }
        catch (Exception e) when (Misread != null && e is (FormatException or InvalidCastException or OverflowException))
        {
            Misread(key, e);
            return fallback;
        }
    }

    WqJSONValue Peek(string key) => Taking == null ? dict?.Peek(key) ?? default : Get(key)?.Taken ?? default;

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
    public WqJSONObject Clone() => isDict || isList ? WqJSON.Deserialize(WqJSON.Serialize(this, true), true)! : new(Value);

    public override string ToString() => isNull ? "" : s;

    // ---- equality

    /// <summary>Whether both are the very same thing; with null on one side, whether the other holds nothing.</summary>
    public static bool operator ==(WqJSONObject? a, WqJSONObject? b)
    {
        if (ReferenceEquals(a, b)) return true;
        if (a is null) return b!.isNull;
        if (b is null) return a.isNull;
        return a.Value.Holds is not (Kind.Integer or Kind.Floating or Kind.Bool) && ReferenceEquals(a.Value.Ref, b.Value.Ref);
    }

    public static bool operator !=(WqJSONObject? a, WqJSONObject? b) => !(a == b);

    /// <summary>Whether both hold equal values of the same kind; dictionaries and lists only equal themselves.</summary>
    public bool Equals(WqJSONObject? other) => Equals(o, other?.o);

    public override bool Equals(object? other) => other is WqJSONObject json && Equals(json);

    public override int GetHashCode() => o?.GetHashCode() ?? 0;
}
