using WqKit;

namespace Brisklume;

/// <summary>A level as configured: what to reach, and the boards on which it can be played.</summary>
[Unbuilt("boards, targets, moves and everything else of a level")]
public sealed class LevelConfig(WqJSONObject json)
{
    public int id { get; } = json.GetInt("id", 0);

    public IReadOnlyList<WqJSONObject?> targets { get; } = json.Get("targets")?.list ?? [];

    /// <summary>None until they are loaded from a table of their own.</summary>
    public IReadOnlyList<WqJSONObject?>? seeds { get; private set; } = json.TryGet("seeds", out var seeds) ? seeds.list : null;

    public void SetSeeds(IReadOnlyList<WqJSONObject?>? value) => seeds = value;
}
