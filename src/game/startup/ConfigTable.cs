using WqKit;

namespace Brisklume;

/// <summary>Reads the items of a configuration table: one JSON object whose only member holds them all.</summary>
public static class ConfigTable
{
    /// <summary>
    /// The value of the table's single member, or none. <paramref name="reader"/> begins the log lines, as in "PropConfig::Init".
    /// </summary>
    public static WqJSONObject? Read(string table, string reader)
    {
        var members = GameConfig.Instance?.GetConfig(table)?.dict;
        if (members == null)
        {
            WqDebug.LogError(reader + ": Config is null.");
            return null;
        }
        if (members.Count != 1) WqDebug.LogError(reader + ": Config should has only one object.");
        foreach (var items in members.Values) return items;
        WqDebug.LogError(reader + ": Config has no items.");
        return null;
    }
}
