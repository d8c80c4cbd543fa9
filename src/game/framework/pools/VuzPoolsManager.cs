/*
 * Sets how many instances each pool config asks for. DynamicConfigPool first puts back the
 * authored counts for the current place, and in a level DynamicConfigLevelPool then replaces them
 * group by group. For that, InitCurLevelData stores the level and its first board in two fields,
 * and CountLevel goes through the board's cells and collections and the level's targets to build a
 * count per group. A group missing from that result gets 0, while one marked AsAuthored keeps its
 * authored count.
 */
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
    GridConfig? _gridConf;

    /// <summary>The robot plays one level after another, each with another board.</summary>
    protected override bool ForceRefreshReloadCurScene() => LevelRobot.IsSimulating && LevelRobot.Instance!.simNextLevel;

    protected override void DynamicConfigPool()
    {
        // The level pass skips groups marked AsAuthored, so without this reset they could keep the
        // count of an earlier level.
        foreach (var config in GetConfig(CurPlace)) config.countReal = config.countConfig;
        if (CurPlace == PoolPlace.Level) DynamicConfigLevelPool();
    }

    /// <summary>A level that is not there, or has no board, keeps what was authored.</summary>
    public void DynamicConfigLevelPool()
    {
        InitCurLevelData();
        if (_levelConf == null || _gridConf == null) return;
        var counts = CountLevel(_levelConf, _gridConf);
        // Each config of a group gets the full count; it is not divided among them.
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
        _gridConf = _levelConf?.seeds?.FirstOrDefault()?.grids.FirstOrDefault();
    }

    /// <summary>How many instances a board needs for each family.</summary>
    internal static Dictionary<PoolGroup, int> CountLevel(LevelConfig level, GridConfig grid)
    {
        var counts = new Dictionary<PoolGroup, int> { [PoolGroup.Default] = AsAuthored };
        foreach (var cell in grid.cells.SelectMany(static row => row))
            if (cell != null) CountCell(cell, counts);
        foreach (var collection in grid.collections)
            if (collection.type == CollectionType.ToyUnicorn) Add(counts, PoolGroup.Invelop);
        // A level with such a target keeps the authored count even if its board begins without
        // any; without the target the group drops to 0.
        if (HasTarget(level, ItemType.Addition, (int)AdditionType.RedCarpet)) counts[PoolGroup.RedCarpet] = AsAuthored;
        if (HasTarget(level, ItemType.Element, (int)ElementType.MarkedJelly)) counts[PoolGroup.MarkedJelly] = AsAuthored;
        return counts;
    }

    /// <summary>
    /// One cell can count for several groups: ice, a statue and a pretzel together add 1 to Ice,
    /// Statue and Pretzel.
    /// </summary>
    static void CountCell(CellConfig cell, Dictionary<PoolGroup, int> counts)
    {
        switch (cell.addition?.type)
        {
            case AdditionType.IceLayer: Add(counts, PoolGroup.Ice); break;
            case AdditionType.Tiles: Add(counts, PoolGroup.Tile); break;
        }
        switch (cell.element?.type)
        {
            // A jelly of any other color goes on to the lookup below, has no group there and is
            // not counted.
            case ElementType.Jelly when cell.element.color == ElementColor.MagicMirror: Add(counts, PoolGroup.MagicMirror); break;
            case ElementType.Door or ElementType.TrainCarriage: counts[PoolGroup.Door] = AsAuthored; break;
            case ElementType.Telephone: counts[PoolGroup.Telephone] = AsAuthored; break;
            case { } type when ElementGroups.TryGetValue(type, out var group): Add(counts, group); break;
        }
        if (cell.obstacle?.type == ObstacleType.Pretzel) Add(counts, PoolGroup.Pretzel);
    }

    /// <summary>
    /// An absent group starts at 0, so its first call stores 1. A group marked AsAuthored must not
    /// come here: -1 + 1 gives 0, which would leave its configs with no instances.
    /// </summary>
    static void Add(Dictionary<PoolGroup, int> counts, PoolGroup group) => counts[group] = counts.GetValueOrDefault(group) + 1;

    static bool HasTarget(LevelConfig level, ItemType type, int subType) => level.targets.Any(t => t.type == type && t.subType == subType);
}
