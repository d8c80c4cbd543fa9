using WqKit;

namespace Brisklume;

public static class MapTaskConfEnums
{
    public static readonly string[] fileNames = ["TaskConfig", "EventConfig"];
}

/// <summary>All that can be done about the house, and how one thing leads to the next.</summary>
public sealed class TaskConfig
{
    const string Reader = "[TaskConfig] Init";

    readonly OrderedDictionary<string, TaskItem> _items = [];
    readonly Dictionary<string, List<string>> _groups = [], _effectItems = [];

    public static TaskConfig Current { get; private set; } = new();

    /// <summary>All tasks by their ids, in the order of the table, which is that of every list.</summary>
    public IReadOnlyDictionary<string, TaskItem> items => _items;

    public TaskItem? GetItem(string id) => _items.GetValueOrDefault(id);

    /// <summary>The chain that begins with a task: some things are done in several steps.</summary>
    public IReadOnlyList<string>? GetGroups(string head) => _groups.GetValueOrDefault(head);

    /// <summary>The tasks that wait for this one.</summary>
    public IReadOnlyList<string>? GetEffectItems(string id) => _effectItems.GetValueOrDefault(id);

    public bool IsInGroup(string id) => GetItem(id) is { groupIndex: >= 0 };
    public bool IsGroupFirst(string id) => GetItem(id) is { groupIndex: 0 };
    public bool IsGroupLast(string id) => GetItem(id) is { groupIndex: >= 0 } item && _groups[item.groupHead].Count == item.groupIndex + 1;

    /// <summary>For the makers: whom and what tasks make known, but not as the tables of people say.</summary>
    public IEnumerable<string> CheckCharacterConfig()
    {
        var people = CharacterInfoConfig.Current;
        return Check("角色", static task => task.UnLockCharactors, id => people.characterInfos.GetValueOrDefault(id)?.taskId)
            .Concat(Check("角色趣事", static task => task.UnlockFunFacts, id => people.funfacts.GetValueOrDefault(id)?.taskId));
    }

    IEnumerable<string> Check(string what, Func<TaskItem, IReadOnlyList<string>> unlocks, Func<string, string?> taskOf)
    {
        var seen = new HashSet<string>();
        foreach (var task in _items.Values)
            foreach (var id in unlocks(task))
                if (!seen.Add(id)) yield return $"{what}解锁重复配置：{id}";
                else if (taskOf(id) != task.id) yield return $"{what}解锁配置错误：{id} {taskOf(id)} {task.id}";
    }

    public static void Init()
    {
        Current = new();
        Current.Read(ConfigTable.Read("TaskConfig", Reader));
    }

    void Read(WqJSONObject? rows)
    {
        var next = new Dictionary<string, string>();
        var followers = new HashSet<string>();
        ConfigTable.ForEach(rows, Reader, (id, row) =>
        {
            var item = new TaskItem(id, row);
            if (item.activeTaskArr is ["PendingEditing" or "Obsolete", ..]) return;
            if (row.GetString("groupPre", "") is not "" and var before)
            {
                if (!next.TryAdd(before, id)) WqDebug.LogError($"{Reader} more than one groupPre = {before}");
                else followers.Add(id);
            }
            foreach (var needed in item.activeTaskArr)
                if (_effectItems.TryGetValue(needed, out var waiting)) waiting.Add(id);
                else _effectItems[needed] = [id];
            _items[id] = item;
        });
        foreach (var head in next.Keys)
            if (!followers.Contains(head)) Link(head, next);
    }

    /// <summary>A chain whose first row is missing has neither a first nor a last member.</summary>
    void Link(string head, Dictionary<string, string> next)
    {
        var group = _groups[head] = [];
        var index = 0;
        for (string? id = head; id != null; id = next.GetValueOrDefault(id), index++)
        {
            if (GetItem(id) is { groupHead: "" } item)
            {
                group.Add(id);
                (item.groupHead, item.groupIndex) = (head, index);
            }
            else WqDebug.LogError($"[TaskConfig] SetItemGroupIndex no group currId = {id}, head = {head}, currIndex = {index}");
        }
    }
}

/// <summary>A thing to do about the house.</summary>
public sealed class TaskItem(string id, WqJSONObject row)
{
    const string Common = "Common/";

    public string id { get; } = id;

    /// <summary>The tasks that must all be finished before it opens.</summary>
    public IReadOnlyList<string> activeTaskArr { get; } = row.Texts("active");
    public int starCost { get; } = row.GetInt("star", 0);
    public string areaId { get; } = row.GetString("areaId", "");

    /// <summary>The path of its picture: that of its area, or one of those that all share.</summary>
    public string icon { get; } =
        row.GetString("icon", "") is var icon && icon.StartsWith(Common, StringComparison.Ordinal) ? icon : $"{row.GetString("areaId", "")}/{icon}";

    /// <summary>Seconds; without any, it is finished once it is paid.</summary>
    public int buildTime { get; } = row.GetInt("buildTime", 0);

    /// <summary>Nobody pays for not waiting.</summary>
    public bool buildFree { get; } = row.GetBool("buildFree", false);

    public string sBuildCutsceneId { get; } = row.GetString("sBuildCSID", "");
    public string eBuildCutsceneId { get; } = row.GetString("eBuildCSID", "");

    /// <summary>Who works there, as a skin: the character's id comes first.</summary>
    public string buildIcon { get; } = row.GetString("buildIcon", "");

    public IReadOnlyList<string> UnLockCharactors { get; } = row.Texts("unLockCharactor");
    public IReadOnlyList<string> UnlockFunFacts { get; } = row.Texts("unLockFunFact");
    public IReadOnlyList<string> localMailWhenFinish { get; } = row.Texts("localMailWhenFinish");

    /// <summary>The first task of its chain and its place there; nothing and -1 when it stands alone.</summary>
    public string groupHead { get; internal set; } = "";
    public int groupIndex { get; internal set; } = -1;

    public string GetStartBuildCutsceneIdPath() => PathOf(sBuildCutsceneId);

    /// <summary>The scene at its end; what has only one plays that.</summary>
    public string GetEndBuildCutsceneIdPath() => PathOf(eBuildCutsceneId != "" ? eBuildCutsceneId : sBuildCutsceneId);

    string PathOf(string scene) => $"Assets/Art/AbResources/Cutscence/{areaId}/{scene}.prefab";
}
