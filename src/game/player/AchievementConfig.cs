/*
 * Keeps a table from achievement id to the tasks it needs, and grants achievements by it. Init
 * fills the table; TryGotAchievementIds then compares it with the user's task states and hands
 * newly earned ids to VexaSocial, which is also asked what is already earned. Before Init the
 * table is empty and grants nothing.
 */
namespace Brisklume;

public static class AchievementEnums
{
    public static readonly string[] fileNames = ["GooglePlay"];
}

/// <summary>The achievements that finished tasks bring.</summary>
public sealed class AchievementConfig
{
    public static AchievementConfig Current { get; private set; } = new();

    /// <summary>The tasks that each needs.</summary>
    public Dictionary<string, List<string>> taskConditionAchievementIds { get; } = [];

    /// <summary>
    /// The new instance starts with an empty table, so Init must run again after a reset.
    /// </summary>
    static AchievementConfig() => Runner.Resetting += static () => Current = new();

    public void Init(string table)
    {
        taskConditionAchievementIds.Clear();
        const string reader = "AchievementConfig::LoadConfig";
        ConfigTable.ForEach(ConfigTable.Read(table, reader, " confName = " + table), reader, (id, item) =>
            taskConditionAchievementIds[id] = [.. (item.Get("taskId")?.list ?? throw new FormatException("a list is needed")).Select(task => task!.s)]);
    }

    /// <summary>Earns those whose tasks are all finished.</summary>
    public void TryGotAchievementIds()
    {
        if (GameManager.Instance?.User is not { } user || VexaSocial.Instance is not { } social) return;
        social.CheckVisitedSkin(user);
        // TrueForAll holds for an empty list, so an id without tasks is earned at the first check.
        foreach (var (id, tasks) in taskConditionAchievementIds)
            if (!social.HasCompletedAchievementId(id) && tasks.TrueForAll(task => user.GetTaskInfo(task).Status == TaskStatus.Finish))
                social.AddCompletedAchievementId(id);
    }
}
