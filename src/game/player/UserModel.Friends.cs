using WqKit;

namespace Brisklume;

public sealed partial class UserModel
{
    public const string FRIEND_LIST_CHANGE_EVENT = "FRIEND_LIST_CHANGE_EVENT";

    /// <summary>Seconds after which the list of friends is asked for as a whole again.</summary>
    public const int FORCE_RESET_FRIEND_LIST_GAP_TIME = 43200;

    /// <summary>In place of the server's stamp: the next answer is the whole list.</summary>
    const string WholeList = "-1";

    readonly Dictionary<string, FriendModel> _friendModels = [];

    /// <summary>Levels whose scores were asked for.</summary>
    readonly HashSet<int> _updateScorelevels = [];
    int _nextTimeResetGetFriendListTime = -1;

    /// <summary>The server's stamp of the last list of friends; the next answer tells only what has changed since.</summary>
    public string getFriendListLastAccectTime { get; set; } = WholeList;

    /// <summary>The friends, the farthest first.</summary>
    public IReadOnlyList<FriendModel> sortedFriend { get; private set; } = [];

    void ResetFriends()
    {
        _friendsActionInfo.Clear();
        _lastClickActionTime.Clear();
        _updateScorelevels.Clear();
        _friendModels.Clear();
        sortedFriend = [];
        getFriendListLastAccectTime = WholeList;
        (currentVisitCount, visitOtherCount, lastVisitCount) = (0, 0, -1);
    }

    /// <summary>Takes the server's answer: all friends, or those that have changed.</summary>
    public void UpdateFriendModels(IReadOnlyList<WqJSONObject>? entries)
    {
        if (getFriendListLastAccectTime == WholeList) _friendModels.Clear();
        else if (entries is null or []) return;
        // One who can't be read costs only himself.
        foreach (var entry in entries ?? []) new Action(() => UpdateFriend(entry)).Tell();
        SortFriends();
    }

    void UpdateFriend(WqJSONObject entry)
    {
        var id = entry.GetString("uid", "");
        if (id == "") return;
        if (!_friendModels.TryGetValue(id, out var friend)) _friendModels[id] = friend = new(this, id);
        friend.MaxLevel = entry.GetInt("level", 0);
        friend.Name = entry.GetString("name", "");
        friend.FbName = entry.GetString("fbName", "");
        friend.FbId = entry.GetString("fbId", "");
        friend.MaxRoom = entry.GetString("maxRoom", "");
        friend.AvatarId = entry.GetInt("avatarId", 0);
        friend.IsFbFriend = entry.GetBool("isFbFriend", false);
    }

    /// <summary>After an answer: every twelve hours the next one is the whole list, however the clock was set.</summary>
    public void RefreshNextTimeResetGetFriendListTime()
    {
        var (now, due) = ((int)TimeUtil.GetUTCTimestamp(), _nextTimeResetGetFriendListTime);
        if (due != -1 && due < now) getFriendListLastAccectTime = WholeList;
        if (due < now || due - now > FORCE_RESET_FRIEND_LIST_GAP_TIME) _nextTimeResetGetFriendListTime = now + FORCE_RESET_FRIEND_LIST_GAP_TIME;
    }

    public void ClearFriendModels()
    {
        (_nextTimeResetGetFriendListTime, getFriendListLastAccectTime) = (-1, WholeList);
        _friendModels.Clear();
        SortFriends();
    }

    public void SortFriends()
    {
        sortedFriend = [.. _friendModels.Values.OrderByDescending(friend => friend.MaxLevel)];
        EventManager.ExecuteEvent(FRIEND_LIST_CHANGE_EVENT, this);
    }

    public void AddFriendModel(string id)
    {
        _friendModels.Add(id, new(this, id));
        SortFriends();
    }

    /// <summary>False when it is no friend.</summary>
    public bool DeleteFriend(FriendModel friend)
    {
        if (!_friendModels.Remove(friend.Id)) return false;
        SortFriends();
        return true;
    }

    public bool IsFriend(string id) => _friendModels.ContainsKey(id);
    public FriendModel? GetFriendModel(string id) => _friendModels.GetValueOrDefault(id);
    public bool IsFBFriendUid(string id) => id != "" && IsFriend(id);
    public bool IsFBFriendFbId(string fbId) => fbId != "" && _friendModels.Values.Any(friend => friend.IsFbFriend && friend.FbId == fbId);
    public FriendModel? GetFriendModelBaseOnFbId(string fbId) =>
        fbId == "" ? null : _friendModels.Values.FirstOrDefault(friend => friend.FbId == fbId);
    public int GetFriendCount() => _friendModels.Count;
    public int GetFBFriendCount() => _friendModels.Values.Count(friend => friend.IsFbFriend);

    /// <summary>All ids, as the server is asked for scores.</summary>
    public WqJSONObject GetFriendModelsJson() => SaveWriter.List(_friendModels.Keys);

    public bool HasUpdateScoresByLevel(int level) => _updateScorelevels.Contains(level);
    public void AddUpdateScoresLevel(int level) => _updateScorelevels.Add(level);

    /// <summary>Those with whom something can be done: who has been asked or sent lives is left out.</summary>
    public IReadOnlyList<FriendModel> GetFriendsByType(FriendActionType action, FriendType type) => action == FriendActionType.Accept ? [] :
    [
        .. sortedFriend.Where(friend => friend.isFriendType(type) &&
            !(action == FriendActionType.Ask && friend.GiftAsked) && !(action == FriendActionType.Send && friend.GiftSended)),
    ];
}
