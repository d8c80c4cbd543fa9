using System.Globalization;
using WqKit;

namespace Brisklume;

[Unbuilt("which looks belong together, and who may have them")]
public sealed class SkinConfig
{
    public static SkinConfig Current { get; private set; } = new();

    public WqJSONObject? Skins { get; private set; }
    public WqJSONObject? Groups { get; private set; }

    public static void Init() => Current = new()
    {
        Skins = ConfigTable.Read("SkinConfig", "SkinConfig::Init"),
        Groups = ConfigTable.Read("SkinGroupConfig", "SkinConfig::Init"),
    };

    /// <summary>The look with this key: what it dresses, "_" and its number.</summary>
    public SkinItem? GetItem(string key)
    {
        foreach (var row in Skins?.dict?.Values ?? Enumerable.Empty<WqJSONObject?>())
            if (row != null && string.Create(CultureInfo.InvariantCulture, $"{row.GetString("id", "")}_{row.GetInt("index", 0)}") == key)
                return new($"{row.GetString("areaId", "")}/{row.GetString("icon", "")}");
        return null;
    }
}

/// <summary>One look of a map object.</summary>
[Unbuilt("everything of a look but its icon")]
public sealed record SkinItem(string icon);
