using WqKit;

namespace Brisklume;

public static class MapObjectConfEnums
{
    public static readonly string[] fileNames = ["ObjectConfig", "SkinConfig", "SkinGroupConfig"];
}

/// <summary>The things and people of the maps: which tasks build them, and whose looks they take.</summary>
public sealed class MapObjectConfig
{
    /// <summary>Raised with the ids of special objects that have come or gone.</summary>
    public const string ITEMS_SPECIAL_ACTIVCE_COUNT_CHANGE = "MapObjectConfigSpecialActiveCountItemsChange";

    const string Reader = "[MapObjectConfig] Init";

    readonly Dictionary<string, MapObjectItem> _items = [];

    public static MapObjectConfig Current { get; private set; } = new();

    public static void Init()
    {
        Current = new();
        ConfigTable.ForEach(ConfigTable.Read("ObjectConfig", Reader), Reader, static (id, row) =>
        {
            var item = Current._items[id] = new(id, row);
            if (item.showTasks.Count != item.hideTasks.Count) WqDebug.LogError($"{Reader} item.showTasks.Count != item.hideTasks.Count. item = {id}");
        });
    }

    public MapObjectItem? GetItem(string id) => _items.GetValueOrDefault(id);
    public IReadOnlyCollection<string> GetItemKeys() => _items.Keys;
}

public sealed class MapObjectItem(string id, WqJSONObject row)
{
    public string id { get; } = id;

    /// <summary>The tasks of each stage in which it is built.</summary>
    public IReadOnlyList<IReadOnlyList<string>> activeTasks { get; } =
        [.. (row.Get("active")?.list ?? []).Select(static stage => stage!.list is { } tasks ? [.. tasks.Select(static task => task!.s)] : (IReadOnlyList<string>)[stage.s])];

    /// <summary>In pairs: it is there from the one task until the other.</summary>
    public IReadOnlyList<string> showTasks { get; } = row.Texts("show");
    public IReadOnlyList<string> hideTasks { get; } = row.Texts("hide");

    public string areaId { get; } = row.GetString("areaId", "");

    /// <summary>The thing whose looks the player chooses among; empty without a choice.</summary>
    public string skinId { get; } = row.GetString("skinId", "");

    public string clickAnim { get; } = row.GetString("clickAnim", "");
    public string clickPointId { get; } = row.GetString("clickPoint", "");
    public string clickSound { get; } = row.GetString("clickSound", "");
    public string skinAnim { get; } = row.GetString("skinAnim", "");

    /// <summary>Of the objects that share a look the one that is meant by it.</summary>
    public bool isNoumenonObj { get; } = row.GetInt("noumenonObj", 0) == 1;

    /// <summary>Comes only with live events, as many as ask for it.</summary>
    public bool special { get; } = row.GetBool("special", false);
    public int specialActiveCount { get; set; }

    bool IsMissing => special && specialActiveCount <= 0;

    /// <summary>From -(number of stages), one more for each stage that is finished. Then it is the player's choice.</summary>
    public int Skin(UserModel? user)
    {
        var stage = -activeTasks.Count;
        foreach (var tasks in activeTasks)
        {
            if (user == null || tasks.Any(task => task != "" && user.GetTaskInfo(task).Status != TaskStatus.Finish)) return stage;
            stage++;
        }
        return skinId == "" || user == null ? 0 : user.GetSkinStatus(skinId).CurrSkin;
    }

    /// <summary>It is built.</summary>
    public bool IsActive(UserModel? user) =>
        !IsMissing && activeTasks.All(tasks => tasks.All(task => user?.GetTaskInfo(task).Status == TaskStatus.Finish));

    /// <summary>It is there, once it is built.</summary>
    public bool IsShow(UserModel? user)
    {
        var count = Math.Min(showTasks.Count, hideTasks.Count);
        return !IsMissing && (count == 0 || user?.IsActive([.. showTasks.Take(count)], [.. hideTasks.Take(count)]) == true);
    }

    public string SkinPath(int skin) => $"Assets/Art/AbResources/VuzEnv/Areas/{areaId}Prefab/{id}_{skin}";
}
