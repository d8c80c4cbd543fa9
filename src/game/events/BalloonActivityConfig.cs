/*
 * Keeps the rows of the balloon tables in memory: Init reads them through ConfigTable and puts a
 * new object in Current, whose Rows are looked up by table name.
 */
using WqKit;

namespace Brisklume;

[Unbuilt("the balloon race")]
public sealed class BalloonActivityConfig
{
    static readonly string[] Tables = ["BalloonActivityCommonConf", "BalloonActivityPlayerGroup", "BalloonActivityNPCGroup", "BalloonActivityRankAwards",
        "BalloonActivityBaseAwardsA", "BalloonActivityBaseAwardsB"];

    public static BalloonActivityConfig Current { get; private set; } = new();

    /// <summary>The rows of each table by its name.</summary>
    public IReadOnlyDictionary<string, WqJSONObject?> Rows { get; private set; } = new Dictionary<string, WqJSONObject?>();

    /// <summary>
    /// Rows is filled before Current changes, so a read that throws leaves the former object in
    /// place.
    /// </summary>
    public static void Init() => Current = new() { Rows = Tables.ToDictionary(t => t, t => ConfigTable.Read(t, "BalloonActivityConfig::Init")) };
}

[Unbuilt("the balloon race")]
public sealed class BalloonActivityController
{
    /// <summary>Names and faces of rivals, from the game server.</summary>
    public void OnGetEventCRobotsInfoResult(WqJSONObject? users) { }
}
