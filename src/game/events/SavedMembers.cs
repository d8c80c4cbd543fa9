using WqKit;

namespace Brisklume;

/// <summary>
/// One list of members for reading, writing and clearing them. A member that can't be read costs only itself; members of the object that nobody
/// lists stay in it.
/// </summary>
public sealed class SavedMembers
{
    readonly WqJSONObject _json;
    readonly bool _writes;

    SavedMembers(WqJSONObject json, bool writes) => (_json, _writes) = (json, writes);

    /// <summary>Those that the object lacks get their defaults; of an empty one all.</summary>
    public static SavedMembers Read(WqJSONObject json) => new(json, false);
    public static SavedMembers Write(WqJSONObject json) => new(json, true);

    public void Is(string key, ref bool value, bool fallback = false) => Is(key, ref value, fallback, _json.GetBool);
    public void Is(string key, ref int value, int fallback = 0) => Is(key, ref value, fallback, _json.GetInt);
    public void Is(string key, ref long value, long fallback = 0) => Is(key, ref value, fallback, _json.GetLong);
    public void Is(string key, ref double value, double fallback = 0) => Is(key, ref value, fallback, _json.GetDouble);
    public void Is(string key, ref string value, string fallback = "") => Is(key, ref value, fallback, _json.GetString);

    /// <summary>Anything else, as it is.</summary>
    public void Is(string key, ref WqJSONObject? value)
    {
        if (!_writes) value = _json.Get(key);
        else if (value != null) _json.Set(key, value);
        else _json.Remove(key);
    }

    /// <summary>Texts that are joined by commas.</summary>
    public void Is(string key, ref string[] value)
    {
        var text = string.Join(',', value);
        Is(key, ref text);
        if (!_writes) value = text == "" ? [] : text.Split(',');
    }

    /// <summary>A list of things with members of their own.</summary>
    public void Are<T>(string key, List<T> values, Action<T, SavedMembers> members) where T : new()
    {
        if (_writes)
        {
            _json.Set(key, SaveWriter.List(values.Select(value =>
            {
                var json = WqJSONObject.CreateDict();
                members(value, Write(json));
                return json;
            })));
            return;
        }
        values.Clear();
        if (_json.Get(key) is not { isList: true } saved) return;
        foreach (var json in saved.list!)
        {
            var value = new T();
            members(value, Read(json is { isDict: true } ? json : WqJSONObject.CreateDict()));
            values.Add(value);
        }
    }

    void Is<T>(string key, ref T value, T fallback, Func<string, T, T> read) where T : notnull
    {
        if (_writes)
        {
            _json.Set(key, value);
            return;
        }
        value = fallback;
        try { value = read(key, fallback); }
        catch (Exception e) when (ConfigTable.IsOfWrongKind(e)) { Log.Error($"'{key}' of a live event can't be read", e); }
    }
}
