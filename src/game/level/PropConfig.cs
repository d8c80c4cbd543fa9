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
        var unlock = RowOf(type)?.GetInt("unlockLv", 0) ?? 0;
        return unlock > 0 && level + 1 >= unlock;
    }

    /// <summary>How many a new player has.</summary>
    public int GetPropInitNum(Enum type) => RowOf(type)?.GetInt("initNum", 0) ?? 0;

    WqJSONObject? RowOf(Enum type)
    {
        var (kind, id) = (type is StartPropType ? 1 : 2, Convert.ToInt32(type));
        return Rows?.dict?.Values.FirstOrDefault(row => row?.GetInt("type", 0) == kind && row.GetInt("id", 0) == id);
    }
}
