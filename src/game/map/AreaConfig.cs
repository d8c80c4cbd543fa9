using WqKit;

namespace Brisklume;

/// <summary>The rooms and gardens of the maps, in the order in which they open.</summary>
public sealed class AreaConfig
{
    public static AreaConfig Current { get; private set; } = new();

    public IReadOnlyList<AreaItem> items { get; private set; } = [];

    public AreaItem? GetItem(string id) => items.FirstOrDefault(area => area.id == id);

    /// <summary>Where one comes in.</summary>
    public bool IsEntrance(AreaItem area) => mapEntrance.GetValueOrDefault(area.MapType)?.id == area.id;

    /// <summary>The first area of each map, by the map's name.</summary>
    public IReadOnlyDictionary<string, AreaItem> mapEntrance { get; private set; } = new Dictionary<string, AreaItem>();

    public static void Init()
    {
        var rows = ConfigTable.Read("AreaConfig", "AreaConfig::Init")?.dict;
        if (rows == null) return;
        var items = rows.Where(row => row.Value != null).Select(row => new AreaItem(row.Key, row.Value!)).OrderBy(a => a.order).ToArray();
        Current = new()
        {
            items = items,
            mapEntrance = items.GroupBy(a => a.MapType).ToDictionary(g => g.Key, g => g.First()),
        };
    }
}

/// <summary>One area of a map.</summary>
public sealed class AreaItem(string id, WqJSONObject row)
{
    public string id { get; } = id;
    public string MapType { get; } = row.GetString("mapType", "");
    public int order { get; } = row.GetInt("order", 0);

    /// <summary>The task that opens it; empty when it is always open.</summary>
    public string activeTask { get; } = row.GetString("active", "");

    public static string GetAreaName(string id) => LangConfig.Current.GetLangByKey("Name." + id);

    /// <summary>The tasks with which it is finished.</summary>
    public IReadOnlyList<string> finishTasks { get; } = row.Texts("finish");

    /// <summary>What is shown before the area opens and after.</summary>
    public string LockResourcePath => $"Assets/Art/AbResources/VuzEnv/Areas/{this.id}Lock";
    public string UnlockResourcePath => $"Assets/Art/AbResources/VuzEnv/Areas/{this.id}Prefab/{this.id}Prefab";

    /// <summary>Bundles that the area needs besides its own.</summary>
    public IReadOnlyList<string> UnLockOtherResourceAbNames => RoomAbInfo.roomAbs.GetValueOrDefault(this.id) ?? [];

    /// <summary>Whether it is open to the player: its first task can be begun.</summary>
    public bool IsActive(UserModel? user) =>
        activeTask != "PendingEditing" && (activeTask == "" || user != null && user.GetTaskInfo(activeTask).Status != TaskStatus.Unactive);

    public bool IsFinished(UserModel? user) => activeTask == "" || user != null && finishTasks.All(task => user.GetTaskInfo(task).Status == TaskStatus.Finish);

    // Nothing of an area is ever missing: AssetBundleManager.HasMissingAssets.
    public void DownLoadMissingAsset() { }
    public void SetMissingAssetsHighestPriority() { }
}
