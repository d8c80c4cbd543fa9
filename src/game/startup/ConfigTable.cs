using WqKit;

namespace Brisklume;

/// <summary>Reads the items of a configuration table: one JSON object whose only member holds them all.</summary>
public static class ConfigTable
{
    /// <summary>
    /// The value of the table's single member, or none. <paramref name="reader"/> begins the log lines, as in "PropConfig::Init",
    /// and <paramref name="note"/> ends them.
    /// </summary>
    public static WqJSONObject? Read(string table, string reader, string note = "")
    {
        var members = GameConfig.Instance?.GetConfig(table)?.dict;
        if (members == null)
        {
            WqDebug.LogError(reader + ": Config is null." + note);
            return null;
        }
        if (members.Count != 1) WqDebug.LogError(reader + ": Config should has only one object." + note);
        foreach (var (_, items) in members) return items;
        WqDebug.LogError(reader + ": Config has no items." + note);
        return null;
    }

    /// <summary>Hands over the items one by one. What can't be read costs only its own item.</summary>
    public static void ForEach(WqJSONObject? items, string reader, Action<string, WqJSONObject> read)
    {
        foreach (var (key, item) in items?.dict ?? [])
        {
            if (item is not { isDict: true }) continue;
            try { read(key, item); }
            catch (Exception e) when (IsOfWrongKind(e)) { Log.Error($"{reader}: {key} is left out", e); }
        }
    }

    /// <summary>A list of texts; none where there is no list, or nothing in its place.</summary>
    public static string[] Texts(this WqJSONObject row, string key) =>
        row.Get(key)?.list is { Count: > 0 } all ? [.. all.Where(static text => text is not null).Select(static text => text!.s)] : [];

    /// <summary>A list of whole numbers.</summary>
    public static int[] Numbers(this WqJSONObject row, string key) => row.Get(key)?.list is { Count: > 0 } all ? [.. all.Select(static number => number!.i)] : [];

    /// <summary>Whether this is how a value complains that it can't be read as another kind, or that it isn't there.</summary>
    public static bool IsOfWrongKind(Exception e) => e is FormatException or InvalidCastException or OverflowException or NullReferenceException;
}
