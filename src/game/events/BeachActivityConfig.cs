/*
 * Loads the beach tables into one dictionary by table name; until Init has run, Rows is empty and
 * indexing it throws.
 */
using WqKit;

namespace Brisklume;

[Unbuilt("the beach party")]
public sealed class BeachActivityConfig
{
    /// <summary>
    /// Each name also becomes a key in Rows, so a duplicate makes Init throw.
    /// </summary>
    static readonly string[] Tables = ["BeachActivityCommonConf", "BeachActivityLevels", "BeachActivityAwards", "BeachVelittaStandPoint"];

    public static BeachActivityConfig Current { get; private set; } = new();

    /// <summary>The rows of each table by its name.</summary>
    public IReadOnlyDictionary<string, WqJSONObject?> Rows { get; private set; } = new Dictionary<string, WqJSONObject?>();

    public static void Init() => Current = new() { Rows = Tables.ToDictionary(t => t, t => ConfigTable.Read(t, "BeachActivityConfig::Init")) };
}
