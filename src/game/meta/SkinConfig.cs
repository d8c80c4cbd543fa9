using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>The looks that things on the map can take. Things of a group share what is offered to a player.</summary>
public sealed class SkinConfig
{
    const string Reader = "[SkinConfig] Init";

    readonly Dictionary<string, List<SkinItem>> _items = [];
    readonly Dictionary<string, string> _skinIdToGroupId = [];
    readonly Dictionary<string, SkinGroupItem> _groupItems = [];

    public static SkinConfig Current { get; private set; } = new();

    public static void Init()
    {
        Current = new();
        ConfigTable.ForEach(ConfigTable.Read("SkinGroupConfig", Reader), Reader, Current.AddGroup);
        ConfigTable.ForEach(ConfigTable.Read("SkinConfig", Reader), Reader, Current.AddSkin);
    }

    void AddGroup(string id, WqJSONObject row)
    {
        var indexes = row.Numbers("index");
        var group = new SkinGroupItem(id, row.Texts("skinIds"), indexes, [.. (row.Get("mutex")?.list ?? []).Select(static pair => (pair![0]!.i, pair[1]!.i))]);
        foreach (var skin in group.skinIds)
            if (!_skinIdToGroupId.TryAdd(skin, id)) WqDebug.LogError($"{Reader}: {skin} is of the group {_skinIdToGroupId[skin]}, not {id}");
        if (indexes.Length is > 0 and < GameConfig.SKINGROUP_INIT_COUNT) WqDebug.LogError($"{Reader}: the group {id} has fewer looks than are offered");
        if (indexes.Length > GameConfig.SKINGROUP_INIT_COUNT && group.AllIndexGroups.Count < 2) WqDebug.LogError($"{Reader}: the group {id} offers the same to all players");
        _groupItems[id] = group;
    }

    void AddSkin(string key, WqJSONObject row)
    {
        var skin = new SkinItem(row);
        if (!_items.TryGetValue(skin.id, out var all)) _items[skin.id] = all = [];
        all.Add(skin);
    }

    public IReadOnlyCollection<string> GetItemKeys() => _items.Keys;

    /// <summary>All looks of a thing, in the order of the table.</summary>
    public IReadOnlyList<SkinItem> GetItems(string id) => _items.TryGetValue(id, out var all) ? all : [];

    public SkinItem? GetItem(string id, int index) => GetItems(id).FirstOrDefault(skin => skin.index == index);

    public SkinItem? GetItem(string key) => SkinItem.GetIdAndIndex(key) is var (id, index) ? GetItem(id, index) : null;

    public SkinGroupItem? GetGroupItems(string? groupId) => groupId == null ? null : _groupItems.GetValueOrDefault(groupId);

    public string? GetGroupIdBySkinId(string id) => _skinIdToGroupId.GetValueOrDefault(id);

    /// <summary>Those that only gifts bring, in the order of the table.</summary>
    public IEnumerable<SkinItem> Presents => _items.Values.SelectMany(static all => all).Where(static skin => skin.OnlyFromGifts);

    /// <summary>The player may choose among several looks.</summary>
    public bool CanEdit(string id) => GetItems(id).Count > 1;

    /// <summary>Whether the thing stands in the player's house already.</summary>
    public bool IsActive(string id, UserModel user) => GetItems(id) is [var first, ..] && first.objs.All(thing => MapObjectConfig.Current.GetItem(thing)?.IsActive(user) == true);
}

/// <summary>One look of a thing on the map.</summary>
public sealed class SkinItem(WqJSONObject row)
{
    readonly string[] _cutsceneIds = row.Texts("cutscene");

    /// <summary>The thing, and the number of its look.</summary>
    public string id { get; } = row.GetString("id", "");
    public int index { get; } = row.GetInt("index", 0);

    /// <summary>The objects of the map that it dresses.</summary>
    public IReadOnlyList<string> objs { get; } = row.Texts("objs");

    /// <summary>Stands in a gift for one of the looks that only gifts bring: which one shows when it is unwrapped.</summary>
    public const string Surprise = "Surprise";

    /// <summary>1: neighbours who have it pass it on. Others say by their number why they don't: from 2 on because it was a present.</summary>
    public int unlockByVisit { get; } = row.GetInt("unlockByVisit", 0);

    /// <summary>May be the player's first choice for nothing.</summary>
    public bool initFree { get; } = row.GetBool("initFree", false);
    public int coinCost { get; } = row.GetInt("coin", 0);

    public string icon { get; } = $"{row.GetString("areaId", "")}/{row.GetString("icon", "")}";

    /// <summary>The area that is named with it, and the picture of the button that changes it.</summary>
    public string location { get; } = row.GetString("location", "");
    public string editorIcon { get; } = row.GetString("editorIcon", "");
    public string furnitureType { get; } = row.GetString("furnitureType", "");

    public bool CanUnlockByVisit => unlockByVisit == 1;
    public bool OnlyFromGifts => unlockByVisit > 1;

    /// <summary>One of the scenes that may follow the choice; empty without any.</summary>
    public string CutsceneId => StringUtil.GetRandomValue(_cutsceneIds) ?? "";

    public string Name => LangConfig.Current.GetLangByKey("skin.name." + GetKey());
    public string FurnitureTypeName => LangConfig.Current.GetLangByKey("furnitureType.name." + furnitureType);

    public string GetKey() => $"{id}_{index}";

    /// <summary>What a key means: the thing, "_" and the number of the look. No thing at all for any other text.</summary>
    public static (string Id, int Index) GetIdAndIndex(string key) =>
        key.Split('_') is [var id, var index] && int.TryParse(index, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)
            ? (id, number) : ("", 0);
}
