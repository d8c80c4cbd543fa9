namespace Brisklume;

/// <summary>Little scenes that follow other scenes or levels, and the tasks during whose building they wait.</summary>
public sealed class FeedbackConfig
{
    Dictionary<ulong, IReadOnlyList<string>> enterMapCutsceneIds = [], levelWinCutsceneIds = [], levelFailedCutsceneIds = [];
    readonly Dictionary<string, IReadOnlyList<string>> cutsceneFinishCutsceneIds = [];
    readonly HashSet<string> buildTaskLimit = [];

    public static FeedbackConfig Current { get; private set; } = new();

    public static void Init()
    {
        var config = Current = new();
        ConfigTable.ForEach(ConfigTable.Read("FeedbackLimit", "FeedbackConfig::ReadLimitData"), "FeedbackConfig::ReadLimitData", (key, row) =>
        {
            if (key == "TaskBuild") config.buildTaskLimit.UnionWith(row.Texts("stringKeys"));
        });
        config.levelWinCutsceneIds = ReadUlongData("LevelWinFeedbackConfig");
        config.levelFailedCutsceneIds = ReadUlongData("LevelFailedFeedbackConfig");
        config.enterMapCutsceneIds = ReadUlongData("EnterMapFeedbackConfig");
        const string reader = "FeedbackConfig::ReadStringData";
        ConfigTable.ForEach(ConfigTable.Read("CutsceneFinishFeedbackConfig", reader), reader, (name, row) => config.cutsceneFinishCutsceneIds[name] = row.Texts("cutscene"));
    }

    /// <summary>By a count; 0 stands for all that have no row of their own.</summary>
    static Dictionary<ulong, IReadOnlyList<string>> ReadUlongData(string table)
    {
        const string reader = "FeedbackConfig::ReadUlongData";
        var rows = new Dictionary<ulong, IReadOnlyList<string>>();
        ConfigTable.ForEach(ConfigTable.Read(table, reader, " confName = " + table), reader, (count, row) =>
            rows[ulong.Parse(count, System.Globalization.CultureInfo.InvariantCulture)] = row.Texts("cutscene"));
        return rows;
    }

    /// <summary>Whether no task is being built that people must not be distracted from.</summary>
    public bool CanPlayFeedback() => GameManager.Instance?.User is not { } user || !buildTaskLimit.Any(task => user.GetTaskInfo(task).Status == TaskStatus.Build);

    /// <summary>The scene that follows another one, or an empty text.</summary>
    public string GetCutsceneFinishMapCutsceneId(string finished) => GetCutsceneId(cutsceneFinishCutsceneIds.GetValueOrDefault(finished));

    /// <summary>What suits how the last level went, or else how often the player has come.</summary>
    public string GetEnterMapCutsceneId()
    {
        var game = GameManager.Instance!;
        var (rows, count) = game.GameResult switch
        {
            GameResult.Pass => (levelWinCutsceneIds, game.GameResultCount),
            GameResult.Fail => (levelFailedCutsceneIds, game.GameResultCount),
            _ => (enterMapCutsceneIds, game.intoMapCount),
        };
        return GetCutsceneId(rows.GetValueOrDefault(count) ?? rows.GetValueOrDefault(0UL));
    }

    static string GetCutsceneId(IReadOnlyList<string>? ids) => ids is { Count: > 0 } ? ids[Rng.Range(0, ids.Count)] : "";
}
