using WqKit;

namespace Brisklume;

public sealed partial class GameConfig
{
    public const int FirstBonusLevel = 100001;
    const int LastBonusLevel = 110000;

    readonly Dictionary<int, LevelConfig> _levelsMap = [], _sideLevelsMap = [];
    readonly List<int> _levelIdList = [];
    LevelConfig[] bonusLevel = [];

    /// <summary>Ids of the main levels, ascending.</summary>
    public IReadOnlyList<int> levelIdList => _levelIdList;

    public LevelConfig[] GetBonusLevelList() => bonusLevel;

    /// <summary>Main levels, then bonus levels, then those of events.</summary>
    public IEnumerable<int> AllLevelIds => [.. _levelIdList, .. bonusLevel.Select(static level => level.id), .. _sideLevelsMap.Keys.Order()];

    void ParseLevels(WqJSONObject? table)
    {
        _levelsMap.Clear();
        _levelIdList.Clear();
        var bonus = new List<LevelConfig>();
        foreach (var json in table?.Get("levels")?.list ?? [])
        {
            if (json == null) continue;
            LevelConfig level;
            try { level = new(json); }
            catch (Exception e) when (ConfigTable.IsOfWrongKind(e))
            {
                Log.Error("GameConfig::ParseLevels: a level is left out", e);
                continue;
            }
            switch (level.id)
            {
                case > LastBonusLevel: _sideLevelsMap[level.id] = level; break;
                case >= FirstBonusLevel: bonus.Add(level); break;
                case var id when id <= LevelSetConfig.MaxOpenedLevel:
                    if (_levelsMap.TryAdd(id, level)) _levelIdList.Add(id);
                    break;
            }
        }
        bonusLevel = [.. bonus];
        _levelIdList.Sort();
    }

    /// <summary>What a maker tries out in place of the level with the same id.</summary>
    public LevelConfig? testedLevel;

    /// <summary>A main, side or bonus level by its id, or none.</summary>
    public LevelConfig? GetLevel(int id) => testedLevel?.id == id ? testedLevel :
        _levelsMap.GetValueOrDefault(id) ?? _sideLevelsMap.GetValueOrDefault(id) ?? Array.FindLast(bonusLevel, l => l.id == id);
}
