using WqKit;

namespace Brisklume;

public sealed partial class UserModel
{
    public const string OBJECT_NAME_CHANGED = "OBJECT_NAME_CHANGED";

    readonly Dictionary<string, SkinStatus> _skins = [];
    readonly Dictionary<string, SkinGroupStatus> _skinGroups = [];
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
        if (string.IsNullOrEmpty(groupId) || SkinConfig.Current.GetGroupItems(groupId) == null) return null;
        if (_skinGroups.TryGetValue(groupId, out var known)) return known;
        var drawn = _skinGroups[groupId] = new(groupId);
        MarkChanged();
        return drawn;
    }

    /// <summary>A look may be open for one thing, or for all of its group.</summary>
    public bool IsLockSkin(string id, int index) => !GetSkinStatus(id).UnlockSkins.Contains(index) &&
        GetSkinGroupStatus(SkinConfig.Current.GetGroupIdBySkinId(id))?.UnlockSkins.Contains(index) != true;

    /// <summary>The thing stands in his house, and he doesn't have this look of it.</summary>
    public bool LacksSkin(SkinItem skin) => SkinConfig.Current.IsActive(skin.id, this) && !GetSkinStatus(skin.id).IsOwnSkin(skin.index);

    public List<SkinItem> GetUnlockSkins(string id) => [.. SkinConfig.Current.GetItems(id).Where(skin => !IsLockSkin(id, skin.index))];

    public void GetSkin(string key, TrackGotSource source, bool newSkin)
    {
        if (SkinItem.GetIdAndIndex(key) is { Id: not "" } skin) GetSkinStatus(skin.Id).GotSkin(skin.Index, source, newSkin);
        else WqDebug.LogError($"'{key}' is no look that a player could get");
    }

    // ---- lessons

    /// <summary>The step of the older lessons.</summary>
    public int TutorIndex { get; set; } = 1;

    public void SetTutorPassed(int index) => Learn(_passedTutorIndexSet, index);
    public bool IsTutorPassed(int index) => _passedTutorIndexSet.Contains(index);
    public void AddCompletedTutorialId(int id) => Learn(_completedTutorialIds, id);
    public bool IsCompletedTutorialId(int id) => _completedTutorialIds.Contains(id);

    void Learn(HashSet<int> lessons, int lesson)
    {
        if (lessons.Add(lesson)) MarkChanged();
    }

    // ---- names that the player gives

    public bool HasObjectName(string key) => _objNames.ContainsKey(key);
    public string GetObjectName(string key) => GetObjectName(key, this);

    /// <summary>The name that a player gave a character or object, else its default in the current language.</summary>
    public static string GetObjectName(string key, UserModel? user) =>
        user?._objNames.GetValueOrDefault(key) ?? LangConfig.Current.GetDefaultLangByKey("objName.default." + key);

    public void SetObjectName(string key, string name)
    {
        _objNames[key] = name;
        MarkChanged();
        EventManager.ExecuteEvent(OBJECT_NAME_CHANGED);
    }

    /// <summary>Other players' names are shown without forbidden words.</summary>
    public string PlayerName => CurrUser ? GetObjectName("P0") : SwearWordsConfig.Current.SwearWordsFilter(GetObjectName("P0"));

    // ---- events of the story that happen once

    public bool IsEventPlayed(string name) => _events.GetValueOrDefault(name);
    public void SetEventIsPlayed(string name) => SetEvent(name, true);

    /// <summary>It has begun, and whoever closes the game before its end sees it the next time.</summary>
    public void SetEventIsDue(string name) => SetEvent(name, false);
    public IEnumerable<string> DueEvents => _events.Where(static known => !known.Value).Select(static known => known.Key);

    void SetEvent(string name, bool played)
    {
        _events[name] = played;
        MarkChanged();
    }
}
