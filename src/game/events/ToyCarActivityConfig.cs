/*
 * Loads the tables of the toy-car race and keeps their rows by table name; before Init has run,
 * Rows is empty.
 */
using WqKit;

namespace Brisklume;

[Unbuilt("the toy-car race")]
public sealed class ToyCarActivityConfig
{
    static readonly string[] Tables = ["ToyCarActivityCommonConf", "ToyCarActivityPlayerGroup", "ToyCarActivityNPCGroup", "ToyCarActivityPersonalAwards",
        "ToyCarActivityTeamAwards"];

    public static ToyCarActivityConfig Current { get; private set; } = new();

    /// <summary>The rows of each table by its name.</summary>
    public IReadOnlyDictionary<string, WqJSONObject?> Rows { get; private set; } = new Dictionary<string, WqJSONObject?>();

    /// <summary>
    /// Current changes only after all tables are read, so an exception leaves the earlier object in
    /// place.
    /// </summary>
    public static void Init() => Current = new() { Rows = Tables.ToDictionary(t => t, t => ConfigTable.Read(t, "ToyCarActivityConfig::Init")) };
}
