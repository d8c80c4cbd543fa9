/*
 * Keeps small settings by reading and writing one JSON text per type. Read parses that text anew
 * on every call, Get picks one key out of it, and Set changes one key and stores the whole
 * dictionary again. A text that can't be parsed is logged and counts as none, so Get then returns
 * the fallback.
 */
using WqKit;

namespace Brisklume;

/// <summary>Named values of a type, kept together as one JSON dictionary under the type's name among the preferences.</summary>
public static class PlayerPrefsUtils<T>
{
    public static WqJSONObject? Get(string key) =>
        Read() is { isDict: true } values && values.TryGet(key, out var value) ? value : null;

    public static string Get(string key, string fallback) => Get(key)?.s ?? fallback;

    public static int Get(string key, int fallback) => Get(key)?.i ?? fallback;

    public static void Set(string key, object? value)
    {
        // After damage this begins with an empty dictionary, so the first Set replaces the
        // unreadable text.
        var values = Read() is { isDict: true } known ? known : WqJSONObject.CreateDict();
        values.Add(key, value);
        Prefs.Set(typeof(T).Name, WqJSON.Serialize(values, true));
        Prefs.Save();
    }

    public static void Clear(bool save)
    {
        Prefs.Delete(typeof(T).Name);
        if (save) Prefs.Save();
    }

    static WqJSONObject? Read()
    {
        try { return WqJSON.Deserialize(Prefs.Get(typeof(T).Name, ""), true); }
        catch (FormatException e)
        {
            Log.Error($"The preferences of {typeof(T).Name} are damaged and start anew", e);
            return null;
        }
    }
}
