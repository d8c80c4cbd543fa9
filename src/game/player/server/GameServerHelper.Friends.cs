using WqKit;
using static Brisklume.GameServerRequestCmd;

namespace Brisklume;

/// <summary>Friends, and the lives that they send each other.</summary>
public sealed partial class GameServerHelper
{
    bool _getFriendListWaitingServerReturn;

    /// <summary>Another list was wanted meanwhile.</summary>
    bool _getFriendListAfterServerReturn;

    /// <summary>Asks for the friends, or for what has changed since the last answer. One question at a time.</summary>
    public void GetFriendList()
    {
        if (Sender == null) return;
        _getFriendListAfterServerReturn = _getFriendListWaitingServerReturn;
        if (_getFriendListWaitingServerReturn) return;
        _getFriendListWaitingServerReturn = true;
        Ask(getFriendList, CurrUserMessage(("lastUpdateTime", User?.getFriendListLastAccectTime ?? "")), (code, _, answer) =>
        {
            _getFriendListWaitingServerReturn = false;
            if (code == 0 && answer != null && User is { } user) UpdateFriends(user, answer);
            if (_getFriendListAfterServerReturn) GetFriendList();
        });
    }

    void UpdateFriends(UserModel user, WqJSONObject answer)
    {
        user.UpdateFriendModels(Elements(answer, "friendList"));
        user.getFriendListLastAccectTime = answer.GetString("lastUpdateTime", "");
        user.RefreshNextTimeResetGetFriendListTime();
        Tracker.Track("friends", user.sortedFriend.Count - user.GetFBFriendCount(), user.GetFBFriendCount());
        GetUserGiftRecord();
    }

    public void GetFriendListDelay(float seconds) => After(seconds, GetFriendList);

    public void RequestFriend(string id)
    {
        if (id != "") Tell(requestFriend, CurrUserMessage(("stranger", id)));
    }

    /// <summary>Friends from the social network can only be left there.</summary>
    public void DeleteFriend(FriendModel? friend)
    {
        if (friend is not { Id: not "", IsFbFriend: false }) return;
        Tracker.Track("deleteFriend", friend.Id);
        Tell(deleteFriends, CurrUserMessage(("friends", SaveWriter.List([friend.Id]))));
    }

    /// <summary>Tells the server who the player's friends in the social network are.</summary>
    public void SyncFbFriends(IEnumerable<string> fbIds) => Ask(syncFbFriends, CurrUserMessage(("fbFriends", SaveWriter.List(fbIds))), (code, _, _) =>
    {
        if (code == 0) GetFriendList();
    });

    /// <summary>Asks for the friends' scores in a level, once.</summary>
    public void UpdateCurrUserFriendsLevelScores(int level)
    {
        if (level > 0 && User is { } user && !user.HasUpdateScoresByLevel(level))
            Ask(levelScores, Message(("uids", user.GetFriendModelsJson()), ("level", level)), static (_, _, _) => { });
    }

    // ---- lives

    /// <summary>Sends lives to friends. The answer always comes: false when it failed, or when nobody can send it.</summary>
    public void CurrUserSendGift(UserModel user, IReadOnlyList<string> ids, Action<bool> answer) => AskGift(sendGift, user, "receivers", ids, answer);

    /// <summary>Asks friends for lives, with an answer as certain.</summary>
    public void CurrUserAskGift(UserModel user, IReadOnlyList<string> ids, Action<bool> answer) => AskGift(askGift, user, "friends", ids, answer);

    void AskGift(GameServerRequestCmd cmd, UserModel user, string key, IReadOnlyList<string> ids, Action<bool> answer)
    {
        if (Sender == null) answer(false);
        else Ask(cmd, UserMessage(user, (key, SaveWriter.List(ids))), (code, _, _) => answer(code == 0));
    }

    public void CurrUserAcceptGift(IEnumerable<MessageInfo> messages) => Tell(acceptGift, Message(("fbid2", User?.devId ?? ""),
        ("acceptList", SaveWriter.List(messages.Select(message => Message(("fbid1", message.id), ("time", message.time)))))));

    /// <summary>Who was sent lives or asked for some in the current period.</summary>
    public void GetUserGiftRecord() => AskForUser(getUserGiftRecord, CurrUserMessage(), static (user, answer) =>
    {
        user.UpdateGiftSended(answer.Get("sentList") is null ? null : Elements(answer, "sentList"));
        user.UpdateGiftAsked(answer.Get("askedList") is null ? null : Elements(answer, "askedList"));
    });

    /// <summary>The lives that friends have sent.</summary>
    public void GetCurrUserInboxMessages() => Ask(getInboxMessages, Message(("fbid2", User?.devId ?? "")), static (code, _, answer) =>
    {
        if (code != 0 || answer == null) return;
        User?.UpdateFriendsByType(FriendActionType.Accept, Elements(answer, "sendGiftList").ConvertAll(static gift =>
            new MessageInfo(gift.GetString("fbid1", ""), FriendActionType.Accept, gift.GetString("type", ""), gift.GetInt("time", 0))));
    });

    static List<WqJSONObject> Elements(WqJSONObject answer, string key) => [.. (answer.Get(key)?.list ?? []).OfType<WqJSONObject>()];
}
