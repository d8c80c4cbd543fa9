using WqKit;

namespace Brisklume;

/// <summary>The places where characters linger. Each is called after the character and the thing at which it is: P_C1_Sofa, and P_C1_Sofa_Work if he builds it.</summary>
public sealed class MapPointConfig
{
    const string Reader = "[MapPointConfig] Init";

    readonly Dictionary<string, MapPointItem> _items = [];

    public static MapPointConfig Current { get; private set; } = new();

    public IReadOnlyDictionary<string, MapPointItem> Items => _items;

    public static void Init()
    {
        Current = new();
        ConfigTable.ForEach(ConfigTable.Read("MapPointConfig", Reader), Reader, static (id, row) =>
        {
            var item = Current._items[id] = new(id, row);
            if (item.activeTasks.Count != item.unactiveTasks.Count) WqDebug.LogError($"{Reader} item.activeTasks.Count != item.unactiveTasks.Count. item = {id}");
        });
    }

    public MapPointItem? GetItem(string id) => _items.GetValueOrDefault(id);
}

public sealed class MapPointItem(string id, WqJSONObject row)
{
    public string id { get; } = id;

    /// <summary>Whose place it is, and at which thing.</summary>
    public string CharactorId { get; } = id.Split('_') is [_, var who, ..] ? who : "";
    public string ThingId { get; } = id.Split('_') is [_, _, var thing, ..] ? thing : "";

    public IReadOnlyList<IReadOnlyList<string>> activeTasks { get; } = Groups(row, "active");
    public IReadOnlyList<IReadOnlyList<string>> unactiveTasks { get; } = Groups(row, "unactive");

    /// <summary>When the map begins, the highest are taken first.</summary>
    public int order { get; } = row.GetInt("order", 0);

    /// <summary>0: its character goes there of its own accord. Others are sent for, now and then.</summary>
    public int type { get; } = row.GetInt("type", 0);

    public IReadOnlyList<string> mutexPoints { get; } = row.Texts("mutexPoints");
    public IReadOnlyList<string> bossStart { get; } = row.Texts("bossStart");
    public IReadOnlyList<string> bossEnd { get; } = row.Texts("bossEnd");

    /// <summary>One of these is played there, if there are any; else one single action, and then others over and over.</summary>
    public IReadOnlyList<string> CutsceneIds { get; } = row.Texts("cutscene");
    public IReadOnlyList<string> sActions { get; } = row.Texts("sAction");
    public IReadOnlyList<string> mActions { get; } = row.Texts("mActions");
    public int mMaxCount { get; } = row.GetInt("mMaxCount", 0);

    /// <summary>The place is open only while this live event is on.</summary>
    public ActivityType activeActivity { get; } = Enum.TryParse<ActivityType>(row.GetString("activeActivity", ""), out var type) ? type : ActivityType.Undefined;

    /// <summary>Somebody is needed here as long as this task is being built.</summary>
    public string build { get; } = row.GetString("build", "");

    public bool IsActive(UserModel user) => build == "" ? user.IsActive(activeTasks, unactiveTasks) : user.GetTaskInfo(build).Status == TaskStatus.Build;

    /// <summary>Where there is one of these, its character goes to no other place.</summary>
    public bool IsBoss(UserModel user) => build != "" || user.GetActiveIndex(bossStart, bossEnd) >= 0;

    static IReadOnlyList<IReadOnlyList<string>> Groups(WqJSONObject row, string key) =>
        [.. (row.Get(key)?.list ?? []).Select(static group => group!.list is { } tasks ? [.. tasks.Select(static task => task!.s)] : (IReadOnlyList<string>)[group.s])];

    public static string Any(IReadOnlyList<string> names) => names.Count == 0 ? "" : names[Rng.Range(0, names.Count)];
}
