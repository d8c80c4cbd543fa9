using WqKit;

namespace Brisklume;

/// <summary>What is mended beside the board while the player collects.</summary>
public enum LevelProgressIconType { Bear = 1, Compote, Cup, MusicBox, Sofa, Vase, Compote2, Cup2, Sofa2, Vase2 }

/// <summary>Which of these things a level shows.</summary>
public sealed class LevelSupplyConfig
{
    public static LevelSupplyConfig Current { get; private set; } = new();

    /// <summary>Things for single levels; all others take those of the list in turn.</summary>
    readonly Dictionary<int, int> items = [];
    readonly List<int> loopOrder = [];

    public static void Init()
    {
        Current = new();
        ConfigTable.ForEach(ConfigTable.Read("LevelSupply", "LevelSupplyConfig::Init"), "LevelSupplyConfig::Init", static (_, row) =>
        {
            if (row.GetInt("LevelId", 0) is not 0 and var level) Current.items[level] = row.GetInt("ProgressIconId", 1);
            else Current.loopOrder.AddRange((row.Get("ProgressIconId")?.list ?? []).Select(static id => id!.i));
        });
    }

    public LevelProgressIconType GetProgressID(int level)
    {
        if (!items.TryGetValue(level, out var id) && loopOrder.Count > 0) id = loopOrder[(Math.Max(level, 1) - 1) % loopOrder.Count];
        if (id is >= (int)LevelProgressIconType.Compote and <= (int)LevelProgressIconType.Vase2) return (LevelProgressIconType)id;
        WqDebug.LogError("LevelSupplyConfig::GetOrderProgerssID: Index is out of range.");
        return LevelProgressIconType.Vase;
    }
}
