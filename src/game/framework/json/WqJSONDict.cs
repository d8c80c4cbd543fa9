using System.Collections;

namespace WqKit;

/// <summary>
/// The members of a JSON object in the order in which they were added. One that is removed leaves its place to the next that
/// comes; one that is replaced keeps it.
/// </summary>
public sealed class WqJSONDict : IDictionary<string, WqJSONObject?>, IReadOnlyDictionary<string, WqJSONObject?>
{
    /// <summary>So many names are found faster by looking at each than by hashing, and without the memory for it.</summary>
    const int Few = 16;

    internal struct Member(string name, WqJSONValue value)
    {
        /// <summary>None for a free place; its value is then the number of the next free one.</summary>
        public string? Name = name;
        public WqJSONValue Value = value;
    }

    Member[] _members = [];
    Dictionary<string, int>? _index;
    int _used, _free = -1;

    public WqJSONDict() { }

    internal WqJSONDict(ReadOnlySpan<Member> members)
    {
        _members = new Member[members.Length];
        foreach (ref readonly var member in members) Put(member.Name!, member.Value);
    }

    public int Count { get; private set; }

    /// <summary>The places in use and, among them, the free ones.</summary>
    internal ReadOnlySpan<Member> Places => _members.AsSpan(0, _used);

    int Find(string name)
    {
        ArgumentNullException.ThrowIfNull(name);
        if (_index != null) return _index.GetValueOrDefault(name, -1);
        for (var i = 0; i < _used; i++)
            if (name.Equals(_members[i].Name)) return i;
        return -1;
    }

    /// <summary>The value of a member without making a wrapper for it; nothing when there is none.</summary>
    internal WqJSONValue Peek(string name)
    {
        var at = Find(name);
        if (at < 0) return default;
        return _members[at].Value.Ref is WqJSONObject wrapper ? wrapper.Value : _members[at].Value;
    }

    internal void Put(string name, WqJSONValue value)
    {
        var at = Find(name);
        if (at < 0) at = NewPlace(name);
        _members[at].Value = value;
    }

    int NewPlace(string name)
    {
        var at = _free;
        if (at >= 0) _free = _members[at].Value.i;
        else
        {
            if (_used == _members.Length) Array.Resize(ref _members, Math.Max(4, _used * 2));
            at = _used++;
        }
        _members[at].Name = name;
        Count++;
        if (_index != null) _index[name] = at;
        else if (Count > Few) MakeIndex();
        return at;
    }

    void MakeIndex()
    {
        _index = new(_members.Length);
        for (var i = 0; i < _used; i++)
            if (_members[i].Name is { } name) _index[name] = i;
    }

    public bool Remove(string name)
    {
        var at = Find(name);
        if (at < 0) return false;
        _members[at] = new() { Value = new(_free) };
        _free = at;
        _index?.Remove(name);
        Count--;
        return true;
    }

    /// <summary>Whoever asks for a member gets the same wrapper each time.</summary>
    WqJSONObject? At(int place)
    {
        ref var value = ref _members[place].Value;
        if (value.Ref is null) return null;
        if (value.Ref is WqJSONObject known) return known;
        var wrapper = new WqJSONObject(value);
        value = value.In(wrapper);
        return wrapper;
    }

    public bool TryGetValue(string name, out WqJSONObject? value)
    {
        var at = Find(name);
        value = at < 0 ? null : At(at);
        return at >= 0;
    }

    public WqJSONObject? this[string name]
    {
        get => TryGetValue(name, out var value) ? value : throw new KeyNotFoundException($"There is no '{name}'.");
        set => Put(name, new(value));
    }

    public bool ContainsKey(string name) => Find(name) >= 0;

    public void Add(string name, WqJSONObject? value)
    {
        if (ContainsKey(name)) throw new ArgumentException($"There already is a '{name}'.");
        this[name] = value;
    }

    public void Clear() => (_members, _index, _used, _free, Count) = ([], null, 0, -1, 0);

    public IEnumerator<KeyValuePair<string, WqJSONObject?>> GetEnumerator()
    {
        for (var i = 0; i < _used; i++)
            if (_members[i].Name is { } name) yield return new(name, At(i));
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public ICollection<string> Keys => [.. this.Select(m => m.Key)];
    public ICollection<WqJSONObject?> Values => [.. this.Select(m => m.Value)];
    IEnumerable<string> IReadOnlyDictionary<string, WqJSONObject?>.Keys => Keys;
    IEnumerable<WqJSONObject?> IReadOnlyDictionary<string, WqJSONObject?>.Values => Values;

    bool ICollection<KeyValuePair<string, WqJSONObject?>>.IsReadOnly => false;
    void ICollection<KeyValuePair<string, WqJSONObject?>>.Add(KeyValuePair<string, WqJSONObject?> member) => Add(member.Key, member.Value);
    bool ICollection<KeyValuePair<string, WqJSONObject?>>.Contains(KeyValuePair<string, WqJSONObject?> member) =>
        TryGetValue(member.Key, out var value) && ReferenceEquals(value, member.Value);
    bool ICollection<KeyValuePair<string, WqJSONObject?>>.Remove(KeyValuePair<string, WqJSONObject?> member) =>
        ((ICollection<KeyValuePair<string, WqJSONObject?>>)this).Contains(member) && Remove(member.Key);
    void ICollection<KeyValuePair<string, WqJSONObject?>>.CopyTo(KeyValuePair<string, WqJSONObject?>[] array, int index)
    {
        foreach (var member in this) array[index++] = member;
    }
}
