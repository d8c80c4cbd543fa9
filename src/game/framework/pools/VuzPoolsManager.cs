using Brisklume;

namespace WqKit;

/// <summary>The game's pools. In a level they keep as many instances as its board needs.</summary>
public sealed class VuzPoolsManager : GameObjectPoolManager
{
    /// <summary>Keeps what its author said, whatever stands on the board.</summary>
    const int AsAuthored = -1;

    static readonly Dictionary<ElementType, PoolGroup> ElementGroups = new()
    {
        [ElementType.CupCake] = PoolGroup.Cake, [ElementType.Waffle] = PoolGroup.Book, [ElementType.CottonCandy] = PoolGroup.CottonCandy,
        [ElementType.AntiqueBox] = PoolGroup.AntiqueBox, [ElementType.Stone] = PoolGroup.Stone, [ElementType.ColorCopier] = PoolGroup.ColorCopier,
        [ElementType.MiceBox] = PoolGroup.MiceBox, [ElementType.Table] = PoolGroup.Table, [ElementType.Lamp] = PoolGroup.Lamp,
        [ElementType.CuckooClock] = PoolGroup.CuckooClock, [ElementType.Statue] = PoolGroup.Statue, [ElementType.FireWork] = PoolGroup.FireWork,
    };

    LevelConfig? _levelConf;
    WqJSONObject? _gridConf;

    /// <summary>The robot plays one level after another, each with another board.</summary>
    protected override bool ForceRefreshReloadCurScene() => LevelRobot.IsSimulating && LevelRobot.simNextLevel;

    protected override void DynamicConfigPool()
    {
        foreach (var config in GetConfig(CurPlace)) config.countReal = config.countConfig;
        if (CurPlace == PoolPlace.Level) DynamicConfigLevelPool();
    }

    /// <summary>A level that is not there, or has no board, keeps what was authored.</summary>
    public void DynamicConfigLevelPool()
    {
        InitCurLevelData();
        if (_levelConf == null || _gridConf == null) return;
        var counts = CountLevel(_levelConf, _gridConf);
        foreach (var (group, configs) in GroupedPool())
            if (counts.GetValueOrDefault(group) is var count and not AsAuthored)
                foreach (var config in configs) config.countReal = count;
    }

    /// <summary>Finds the level about to be played and the board that it begins with.</summary>
    public void InitCurLevelData()
    {
        var id = GameManager.Instance?.currLevel ?? -1;
        LoadingScene.LoadLevelSeeds(id);
        _levelConf = GameConfig.Instance?.GetLevel(id);
        _gridConf = _levelConf?.seeds?.FirstOrDefault()?.Get("grids")?.Get(0);
    }

    /// <summary>How many instances a board needs for each family.</summary>
    internal static Dictionary<PoolGroup, int> CountLevel(LevelConfig level, WqJSONObject grid)
    {
        var counts = new Dictionary<PoolGroup, int> { [PoolGroup.Default] = AsAuthored };
        foreach (var cell in grid.Get("cells")?.list ?? []) CountCell(cell, counts);
        foreach (var collection in grid.Get("collections")?.list ?? []) CountCollection(collection, counts);
        if (HasTarget(level, ItemType.Addition, (int)AdditionType.RedCarpet)) counts[PoolGroup.RedCarpet] = AsAuthored;
        if (HasTarget(level, ItemType.Element, (int)ElementType.MarkedJelly)) counts[PoolGroup.MarkedJelly] = AsAuthored;
        return counts;
    }

    static void CountCell(WqJSONObject? cell, Dictionary<PoolGroup, int> counts)
    {
        if (cell?.Get("addition") is { } addition)
            switch ((AdditionType)addition.GetInt("type", 0))
            {
                case AdditionType.IceLayer: Add(counts, PoolGroup.Ice); break;
                case AdditionType.Tiles: Add(counts, PoolGroup.Tile); break;
            }
        if (cell?.Get("element") is { } element)
            switch ((ElementType)element.GetInt("type", 0))
            {
                case ElementType.Jelly when element.GetInt("color", 0) == (int)ElementColor.MagicMirror: Add(counts, PoolGroup.MagicMirror); break;
                case ElementType.Door or ElementType.TrainCarriage: counts[PoolGroup.Door] = AsAuthored; break;
                case ElementType.Telephone: counts[PoolGroup.Telephone] = AsAuthored; break;
                case var type when ElementGroups.TryGetValue(type, out var group): Add(counts, group); break;
            }
        if (cell?.Get("obstacle")?.GetInt("type", 0) == (int)ObstacleType.Pretzel) Add(counts, PoolGroup.Pretzel);
        CountCollection(cell?.Get("collection"), counts);
    }

    static void CountCollection(WqJSONObject? collection, Dictionary<PoolGroup, int> counts)
    {
        if (collection?.GetInt("type", 0) == (int)CollectionType.ToyUnicorn) Add(counts, PoolGroup.Invelop);
    }

    static void Add(Dictionary<PoolGroup, int> counts, PoolGroup group) => counts[group] = counts.GetValueOrDefault(group) + 1;

    /// <summary>Targets are written flat or, in older levels, as a member named after the kind.</summary>
    static bool HasTarget(LevelConfig level, ItemType type, int subType)
    {
        foreach (var target in level.targets)
        {
            if (target?.Get("type") is { } flat ? flat.i == (int)type && target.GetInt("subType", 0) == subType
                : target?.Get(type == ItemType.Addition ? "addition" : "element")?.GetInt("type", 0) == subType) return true;
        }
        return false;
    }
}
