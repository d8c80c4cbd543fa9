using WqKit;

namespace Brisklume;

public sealed partial class UserModel
{
    public const string OBJECT_NAME_CHANGED = "OBJECT_NAME_CHANGED";

    readonly Dictionary<string, SkinStatus> _skins = [];
    readonly Dictionary<string, SkinGroupStatus> _skinGroups = [];
    readonly Dictionary<string, TaskInfo> _tasks = [];

    /// <summary>Tasks of the save that this build doesn't know.</summary>
    [Unbuilt("giving back their stars; until then they stay in the save")]
    readonly List<TaskInfo> _removedTasks = [];

    readonly Dictionary<string, string> _objNames = [];
    readonly Dictionary<string, bool> _events = [];

    /// <summary>Lessons that were taken, of the older and of the newer kind.</summary>
    readonly HashSet<int> _passedTutorIndexSet = [], _completedTutorialIds = [];

    void ResetCollections()
    {
        _passedTutorIndexSet.Clear();
        _completedTutorialIds.Clear();
        ResetTasks();
        OpenTasks();
        _skins.Clear();
        _skinGroups.Clear();
        _objNames.Clear();
        _events.Clear();
    }

    // ---- looks of things on the map

    public SkinStatus GetSkinStatus(string id)
    {
        if (!_skins.TryGetValue(id, out var status)) _skins[id] = status = new(this, id);
        return status;
    }

    /// <summary>None for a group that there isn't.</summary>
    public SkinGroupStatus? GetSkinGroupStatus(string? groupId)
    {
        if (string.IsNullOrEmpty(groupId) || !SkinConfig.Current.HasGroup(groupId)) return null;
        if (!_skinGroups.TryGetValue(groupId, out var status)) _skinGroups[groupId] = status = new(groupId);
        return status;
    }

    public bool IsLockSkin(string id, int index) =>
        !GetSkinStatus(id).UnlockSkins.Contains(index) && GetSkinGroupStatus(SkinConfig.Current.GetGroupIdBySkinId(id))?.UnlockSkins.Contains(index) != true;

    public List<SkinItem> GetUnlockSkins(string id) => [.. SkinConfig.Current.GetItems(id).Where(skin => !IsLockSkin(id, skin.index))];

    public void GetSkin(string key, TrackGotSource source, bool newSkin)
    {
        if (SkinItem.GetIdAndIndex(key) is { Id: not "" } skin) GetSkinStatus(skin.Id).GotSkin(skin.Index, source, newSkin);
        else WqDebug.LogError($"'{key}' is no look that a player could get");
    }

    // ---- tasks

    public TaskLastAndNewState taskLastAndNewState { get; } = new();

    void ResetTasks()
    {
        _tasks.Clear();
        _removedTasks.Clear();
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
    public bool IsActive(IReadOnlyList<string> required, IReadOnlyList<string> excluded) => required.Count == 0 || GetActiveIndex(required, excluded) >= 0;

    public bool IsActive(IReadOnlyList<IReadOnlyList<string>> required, IReadOnlyList<IReadOnlyList<string>> excluded) =>
        required.Count == 0 || required.Zip(excluded).Any(pair => IsAllActive(pair.First, pair.Second));

    /// <summary>The first place whose start is finished and whose end isn't; -1 for none.</summary>
    public int GetActiveIndex(IReadOnlyList<string> starts, IReadOnlyList<string> ends)
    {
        for (var i = 0; i < starts.Count; i++)
            if (IsActive(starts[i]) && !IsOver(ends[i])) return i;
        return -1;
    }

    // ---- lessons

    /// <summary>The step of the older lessons.</summary>
    public int TutorIndex { get; set; } = 1;

    public void SetTutorPassed(int index) => _passedTutorIndexSet.Add(index);
    public bool IsTutorPassed(int index) => _passedTutorIndexSet.Contains(index);
    public void AddCompletedTutorialId(int id) => _completedTutorialIds.Add(id);
    public bool IsCompletedTutorialId(int id) => _completedTutorialIds.Contains(id);

    // ---- names that the player gives

    public bool HasObjectName(string key) => _objNames.ContainsKey(key);
    public string GetObjectName(string key) => GetObjectName(key, this);

    /// <summary>The name that a player gave a character or object, else its default in the current language.</summary>
    public static string GetObjectName(string key, UserModel? user) =>
        user?._objNames.GetValueOrDefault(key) ?? LangConfig.Current.GetDefaultLangByKey("objName.default." + key);

    public void SetObjectName(string key, string name)
    {
        _objNames[key] = name;
        EventManager.ExecuteEvent(OBJECT_NAME_CHANGED);
    }

    /// <summary>Other players' names are shown without forbidden words.</summary>
    public string PlayerName => CurrUser ? GetObjectName("P0") : SwearWordsConfig.Current.SwearWordsFilter(GetObjectName("P0"));

    // ---- events of the story that happen once

    public bool IsEventPlayed(string name) => _events.GetValueOrDefault(name);
    public void SetEventIsPlayed(string name) => _events[name] = true;
}
