using WqKit;

namespace Brisklume;

/// <summary>A level as configured: what to reach, and the boards on which it can be played.</summary>
[Unbuilt("targets, moves and everything else of a level")]
public sealed class LevelConfig
{
    public LevelConfig(WqJSONObject json)
    {
        id = json.GetInt("id", 0);
        targets = json.Get("targets")?.list ?? [];
        SetSeeds(json.Get("seeds")?.list);
    }

    public int id { get; }

    public IReadOnlyList<WqJSONObject?> targets { get; }

    /// <summary>None until they are loaded from a table of their own.</summary>
    public IReadOnlyList<SeedConfig>? seeds { get; private set; }

    /// <summary>A seed that can't be read is left out.</summary>
    public void SetSeeds(IReadOnlyList<WqJSONObject?>? list)
    {
        var read = new List<SeedConfig>();
        foreach (var json in list ?? [])
            try { read.Add(new(json!)); }
            catch (Exception e) { Log.Error($"LevelConfig::SetSeeds: a seed of level {id} is left out", e); }
        seeds = read.Count > 0 ? read : null;
    }

    public SeedConfig? GetSeedConfigById(int id) => seeds?.FirstOrDefault(seed => seed.seedId == id);
}
