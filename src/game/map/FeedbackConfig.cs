/*
 * Reads the feedback tables into one dictionary keyed by table name; until Init has run, Current
 * holds an empty one, in which no table name is found.
 */
using WqKit;

namespace Brisklume;

[Unbuilt("short scenes that answer what the player did")]
public sealed class FeedbackConfig
{
    static readonly string[] Tables =
        ["FeedbackLimit", "EnterMapFeedbackConfig", "LevelWinFeedbackConfig", "LevelFailedFeedbackConfig", "CutsceneFinishFeedbackConfig"];

    public static FeedbackConfig Current { get; private set; } = new();

    /// <summary>The rows of each table by its name.</summary>
    public IReadOnlyDictionary<string, WqJSONObject?> Rows { get; private set; } = new Dictionary<string, WqJSONObject?>();

    /// <summary>
    /// Builds a new object each time, so whoever kept the earlier Current still sees its rows.
    /// </summary>
    public static void Init() => Current = new() { Rows = Tables.ToDictionary(t => t, t => ConfigTable.Read(t, "FeedbackConfig::Init")) };
}
