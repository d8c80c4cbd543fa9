using WqKit;

namespace Brisklume;

/// <summary>The rooms and gardens of the maps, in the order in which they open.</summary>
[Unbuilt("everything of an area but its place in the order")]
public sealed class AreaConfig
{
    public static AreaConfig Current { get; private set; } = new();

    public IReadOnlyList<AreaItem> items { get; private set; } = [];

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

    /// <summary>Bundles that the area needs besides its own.</summary>
    public IReadOnlyList<string> UnLockOtherResourceAbNames => RoomAbInfo.roomAbs.GetValueOrDefault(this.id) ?? [];

    /// <summary>Whether it is open to the player.</summary>
    public bool IsActive(UserModel? user) => user?.IsActive(activeTask) == true;

    public void DownLoadMissingAsset() { }
    public void SetMissingAssetsHighestPriority() { }
}
