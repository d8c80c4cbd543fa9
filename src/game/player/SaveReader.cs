using WqKit;

namespace Brisklume;

/// <summary>Reads a save member by member: what can't be read costs only itself, and is told by <see cref="HasDamage"/>.</summary>
sealed class SaveReader(WqJSONObject json)
{
    public bool HasDamage { get; private set; }

    public int Int(string key, int fallback) => Plain(key, fallback, json.GetInt);
    public bool Bool(string key, bool fallback) => Plain(key, fallback, json.GetBool);
    public string Text(string key, string fallback) => Plain(key, fallback, json.GetString);

    /// <summary>Numbers with a fraction are saved as texts.</summary>
    public double Number(string key, double fallback) => Plain(key, fallback, json.GetDouble);

    T Plain<T>(string key, T fallback, Func<string, T, T> read)
    {
        var value = fallback;
        Guard(key, () => value = read(key, fallback));
        return value;
    }

    /// <summary>Hands a section to whom it belongs. False when the save has none.</summary>
    public bool Section(string key, Action<WqJSONObject> read)
    {
        if (!json.TryGet(key, out var section)) return false;
        Guard(key, () => read(section));
        return true;
    }

    /// <summary>The same for one that has to be an object: anything else would read as a new player's.</summary>
    public bool Object(string key, Action<WqJSONObject> read) =>
        Section(key, section => read(section.isDict ? section : throw new FormatException("an object is needed")));

    /// <summary>Hands over the members of an object, after <paramref name="clear"/>; a save without it has no members.</summary>
    public void Members(string key, Action clear, Action<string, WqJSONObject> read)
    {
        var section = json.Get(key);
        if (section != null && section.dict == null)
        {
            Guard(key, () => throw new FormatException("an object is needed"));
            return;
        }
        clear();
        foreach (var (name, value) in section?.dict ?? [])
            if (value != null) Guard($"{key}.{name}", () => read(name, value));
    }

    /// <summary>The same for a list.</summary>
    public void Elements(string key, Action clear, Action<WqJSONObject> read)
    {
        var section = json.Get(key);
        if (section != null && section.list == null)
        {
            Guard(key, () => throw new FormatException("a list is needed"));
            return;
        }
        clear();
        foreach (var value in section?.list ?? [])
            if (value != null) Guard(key, () => read(value));
    }

    void Guard(string what, Action read)
    {
        var outer = WqJSONObject.Misread;
        WqJSONObject.Misread = (key, e) => Tell(key == what ? what : $"{what}.{key}", e);
        try { read(); }
        catch (Exception e) { Tell(what, e); }
        finally { WqJSONObject.Misread = outer; }
    }

    void Tell(string what, Exception e)
    {
        HasDamage = true;
        Log.Error($"'{what}' in the save can't be read", e);
    }

    public static IEnumerable<int> Integers(WqJSONObject json, string key) => (json.Get(key)?.list ?? []).Where(v => v != null).Select(v => v!.i);
}
