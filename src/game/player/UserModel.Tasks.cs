namespace Brisklume;

public sealed partial class UserModel
{
    readonly Dictionary<string, TaskInfo> _tasks = [];

    public TaskLastAndNewState taskLastAndNewState { get; }

    void ResetTasks()
    {
        _tasks.Clear();
        foreach (var id in TaskConfig.Current.items.Keys) _tasks[id] = new(this, id);
    }

    /// <summary>Opens what can be begun.</summary>
    void OpenTasks()
    {
        foreach (var task in _tasks.Values) task.AmendmentActiveStatus(true);
    }

    /// <summary>For an unknown id one that is kept nowhere.</summary>
    public TaskInfo GetTaskInfo(string id) => _tasks.TryGetValue(id, out var task) ? task : new(this, id);

    /// <summary>The ids of all tasks with one of these statuses, or of all, in the order of the table.</summary>
    public List<string> GetTasks(params TaskStatus[] statuses) =>
        [.. TaskConfig.Current.items.Keys.Where(id => statuses.Length == 0 || statuses.Contains(GetTaskInfo(id).Status))];

    /// <summary>Whether what needs this task is open: the task is finished, or none is needed.</summary>
    public bool IsActive(string taskId) => taskId == "" || GetTaskInfo(taskId).Status == TaskStatus.Finish;

    /// <summary>Whether an end has come: none ever does without a task.</summary>
    bool IsOver(string taskId) => taskId != "" && IsActive(taskId);

    /// <summary>All that is required is finished, and nothing that excludes it.</summary>
    public bool IsAllActive(IEnumerable<string> required, IEnumerable<string> excluded) => required.All(IsActive) && !excluded.Any(IsOver);

    /// <summary>One pair of the two lists will do; so do empty lists.</summary>
    public bool IsActive(IReadOnlyList<string> required, IReadOnlyList<string> excluded) =>
        required.Count == 0 || GetActiveIndex(required, excluded) >= 0;

    public bool IsActive(IReadOnlyList<IReadOnlyList<string>> required, IReadOnlyList<IReadOnlyList<string>> excluded) =>
        required.Count == 0 || required.Zip(excluded).Any(pair => IsAllActive(pair.First, pair.Second));

    /// <summary>The first place whose start is finished and whose end isn't; -1 for none.</summary>
    public int GetActiveIndex(IReadOnlyList<string> starts, IReadOnlyList<string> ends)
    {
        for (var i = 0; i < starts.Count; i++)
            if (IsActive(starts[i]) && !IsOver(ends[i])) return i;
        return -1;
    }
}
