using WqKit;

namespace Brisklume;

/// <summary>Writes a save member by member. What can't be written stays as it was <paramref name="before"/>.</summary>
sealed class SaveWriter(WqJSONObject? before)
{
    readonly HashSet<string> _known = [];

    public WqJSONObject Json { get; } = WqJSONObject.CreateDict();

    public void Value(string key, object value)
    {
        _known.Add(key);
        Json.Add(key, value);
    }

    /// <summary>Numbers with a fraction are saved as texts.</summary>
    public void Number(string key, double value) => Value(key, value.ToString("R", System.Globalization.CultureInfo.InvariantCulture));

    /// <summary>Asks for a section; none leaves it out.</summary>
    public void Section(string key, Func<WqJSONObject?> write)
    {
        _known.Add(key);
        try
        {
            if (write() is { isNull: false } section) Json.Add(key, section);
        }
        catch (Exception e)
        {
            Log.Error($"'{key}' can't be written to the save, and stays as it was", e);
            Keep(key);
        }
    }

    public void Members<T>(string key, IEnumerable<KeyValuePair<string, T>> members, Func<T, object?> write) => Section(key, () =>
    {
        var section = WqJSONObject.CreateDict();
        foreach (var (name, value) in members) section.Add(name, write(value));
        return section;
    });

    /// <summary>Writes back what this build has no use for.</summary>
    public void Keep(string key)
    {
        _known.Add(key);
        if (before != null && before.TryGet(key, out var section)) Json.Add(key, section);
    }

    /// <summary>The same for all that nobody has written: a newer build may have put it there.</summary>
    public void KeepUnknown()
    {
        foreach (var key in before?.dict?.Keys ?? [])
            if (!_known.Contains(key)) Keep(key);
    }

    public static WqJSONObject Dict(params ReadOnlySpan<(string Key, object? Value)> members)
    {
        var dict = WqJSONObject.CreateDict();
        foreach (var (key, value) in members) dict.Add(key, value);
        return dict;
    }

    public static WqJSONObject List<T>(IEnumerable<T> values)
    {
        var list = WqJSONObject.CreateList();
        foreach (var value in values) list.Add(value);
        return list;
    }
}
