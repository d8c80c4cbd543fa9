using WqKit;

namespace Brisklume;

[Unbuilt("chains of tasks, their pictures, cutscenes and what they unlock")]
public sealed class TaskConfig
{
    public static TaskConfig Current { get; private set; } = new();

    /// <summary>All tasks by their ids, in the order of the table.</summary>
    public IReadOnlyDictionary<string, TaskItem> items { get; private init; } = new Dictionary<string, TaskItem>();

    public TaskItem? GetItem(string id) => items.GetValueOrDefault(id);

    public static void Init()
    {
        var items = new Dictionary<string, TaskItem>();
        ConfigTable.ForEach(ConfigTable.Read("TaskConfig", "TaskConfig::Init"), "TaskConfig::Init", (id, row) =>
        {
            string[] active = [.. (row.Get("active")?.list ?? []).Select(task => task!.s)];
            if (active is ["PendingEditing" or "Obsolete", ..]) return;
            items[id] = new(id, active, row.GetInt("star", 0), row.GetInt("buildTime", 0));
        });
        Current = new() { items = items };
    }
}

/// <summary>A thing to do about the house.</summary>
/// <param name="activeTaskArr">The tasks that must all be finished before it opens.</param>
/// <param name="buildTime">Seconds; without any, it is finished once it is paid.</param>
public sealed record TaskItem(string id, IReadOnlyList<string> activeTaskArr, int starCost, int buildTime);
