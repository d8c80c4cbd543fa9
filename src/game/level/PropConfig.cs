using WqKit;

namespace Brisklume;

[Unbuilt("prices and texts of boosters")]
public sealed class PropConfig
{
    public static PropConfig Current { get; private set; } = new();

    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Current = new() { Rows = ConfigTable.Read("PropConf", "PropConfig::Init") };

    /// <summary>Whether a booster may be used by a player on this level.</summary>
    public bool IsPropUnlock(Enum type, int level)
    {
        if (Rows is not { isDict: true } || !Rows.TryGet(type.GetType().Name + "." + type, out var row)) return false;
        var unlock = row.GetInt("unlockLevel", 0);
        return unlock > 0 && level + 1 >= unlock;
    }
}
