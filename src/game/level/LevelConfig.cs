using WqKit;

namespace Brisklume;

/// <summary>A level as configured: what to reach, with how many moves, and the boards on which it can be played.</summary>
public sealed class LevelConfig(WqJSONObject json)
{
    static readonly int[] DefaultStarScores = [1000, 3000, 7000];

    public int id { get; } = json.GetInt("id", 0);

    /// <summary>What is written here is not yet what the player gets.</summary>
    public int moves { get; } = json.GetInt("moves", 0);

    /// <summary>Shows where pieces fall to.</summary>
    public bool isShowDirection { get; } = json.GetBool("isShowDirection", false);

    /// <summary>Special pieces come along when the camera goes on.</summary>
    public bool keepBombsToNextBoard { get; } = json.GetBool("keepBombsToNextBoard", true);

    /// <summary>Which seed is played at which attempt.</summary>
    public string DiffConf { get; } = json.GetString("diff", "");
    public IReadOnlyList<int> starScores { get; } = json.Get("starScores")?.list is { } scores ? [.. scores.Select(static s => s?.i ?? 0)] : DefaultStarScores;

    /// <summary>Those that name nothing are left out.</summary>
    public IReadOnlyList<TargetConfig> targets { get; } =
        [.. (json.Get("targets")?.list ?? []).OfType<WqJSONObject>().Select(TargetConfig.Parse).Where(static t => t.type != ItemType.None)];

    /// <summary>Boosters that are offered on this level, before it and in it.</summary>
    public IReadOnlyList<StartPropType> startPropList { get; } = ReadNames<StartPropType>(json.Get("startProps"));
    public IReadOnlyList<PropsType> propInLvList { get; } = ReadNames<PropsType>(json.Get("props"));

    /// <summary>None until they are loaded from a table of their own.</summary>
    public IReadOnlyList<SeedConfig>? seeds { get; private set; } = ReadSeeds(json.Get("seeds")?.list, json.GetInt("id", 0));

    public void SetSeeds(IReadOnlyList<WqJSONObject?>? list) => seeds = ReadSeeds(list, id);

    /// <summary>A seed that can't be read is left out.</summary>
    static List<SeedConfig>? ReadSeeds(IReadOnlyList<WqJSONObject?>? list, int level)
    {
        var read = new List<SeedConfig>();
        foreach (var json in list ?? [])
            try { read.Add(new(json!)); }
            catch (Exception e) { Log.Error($"LevelConfig::SetSeeds: a seed of level {level} is left out", e); }
        return read.Count > 0 ? read : null;
    }

    /// <summary>Names in any case; unknown ones are left out.</summary>
    static List<T> ReadNames<T>(WqJSONObject? names) where T : struct, Enum
    {
        var read = new List<T>();
        foreach (var name in names?.list ?? [])
            if (Enum.TryParse<T>(name?.s, true, out var value)) read.Add(value);
        return read;
    }
}
