using System.Globalization;
using WqKit;

namespace Brisklume;

[Unbuilt("the combinations that a group allows, and whether a thing is on the map yet")]
public sealed class SkinConfig
{
    static readonly SkinItem[] None = [];

    readonly Dictionary<string, List<SkinItem>> _items = [];
    readonly Dictionary<string, string> _skinIdToGroupId = [];
    readonly HashSet<string> _groups = [];

    public static SkinConfig Current { get; private set; } = new();

    public static void Init()
    {
        Current = new();
        ConfigTable.ForEach(ConfigTable.Read("SkinGroupConfig", "SkinConfig::Init"), "SkinConfig::Init", Current.AddGroup);
        ConfigTable.ForEach(ConfigTable.Read("SkinConfig", "SkinConfig::Init"), "SkinConfig::Init", Current.AddSkin);
    }

    void AddGroup(string id, WqJSONObject row)
    {
        _groups.Add(id);
        foreach (var skin in row.Get("skinIds")?.list ?? []) _skinIdToGroupId.TryAdd(skin!.s, id);
    }

    void AddSkin(string key, WqJSONObject row)
    {
        var skin = new SkinItem(row.GetString("id", ""), row.GetInt("index", 0), row.GetInt("unlockByVisit", 0),
            $"{row.GetString("areaId", "")}/{row.GetString("icon", "")}");
        if (!_items.TryGetValue(skin.id, out var all)) _items[skin.id] = all = [];
        all.Add(skin);
    }

    /// <summary>All looks of a thing, in the order of the table.</summary>
    public IReadOnlyList<SkinItem> GetItems(string id) => _items.TryGetValue(id, out var all) ? all : None;

    public SkinItem? GetItem(string id, int index) => GetItems(id).FirstOrDefault(skin => skin.index == index);

    public SkinItem? GetItem(string key) => SkinItem.GetIdAndIndex(key) is var (id, index) ? GetItem(id, index) : null;

    public string? GetGroupIdBySkinId(string id) => _skinIdToGroupId.GetValueOrDefault(id);

    public bool HasGroup(string groupId) => _groups.Contains(groupId);

    /// <summary>The player may choose among several looks.</summary>
    public bool CanEdit(string id) => GetItems(id).Count > 1;

    /// <summary>Whether the player has the thing already.</summary>
    public bool IsActive(string id, UserModel user) => GetItems(id).Count > 0;
}

/// <summary>One look of a thing on the map.</summary>
[Unbuilt("prices, cutscenes, names and the objects that it dresses")]
public sealed record SkinItem(string id, int index, int unlockByVisit, string icon)
{
    public bool CanUnlockByVisit => unlockByVisit == 1;

    /// <summary>What a key means: the thing, "_" and the number of the look. No thing at all for any other text.</summary>
    public static (string Id, int Index) GetIdAndIndex(string key) =>
        key.Split('_') is [var id, var index] && int.TryParse(index, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)
            ? (id, number) : ("", 0);
}
