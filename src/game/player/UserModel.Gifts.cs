using WqKit;

namespace Brisklume;

public sealed partial class UserModel
{
    public const string UpdateGiftSendEvent = "UserModelUpdateGiftSendEvent";
    public const string UpdateGiftAskedEvent = "UserModelUpdateGiftAskedEvent";

    readonly Dictionary<FriendActionType, List<MessageInfo>> _friendsActionInfo = [];

    /// <summary>When an action on a friend was last clicked, in seconds since the start.</summary>
    readonly Dictionary<string, double> _lastClickActionTime = [];

    /// <summary>Seconds before the same action on a friend may be clicked again.</summary>
    public int clickActionLimitTime { get; set; } = 7200;

    // ---- what friends did

    public void UpdateFriendsByType(FriendActionType action, List<MessageInfo> messages)
    {
        _friendsActionInfo[action] = messages;
        Tell(nameof(ModelPropKey.FriendsAction));
    }

    public void RemoveMessageInfo(MessageInfo message)
    {
        if (_friendsActionInfo.GetValueOrDefault(message.actionType)?.Remove(message) == true) Tell(nameof(ModelPropKey.FriendsAction));
    }

    public MessageInfo? GetFriendMessage(string id) =>
        _friendsActionInfo.GetValueOrDefault(FriendActionType.Accept)?.Find(message => message.id == id);

    // ---- limits on clicks

    public bool ClickActionAble(string action) =>
        !_lastClickActionTime.TryGetValue(action, out var time) || Clock.Time - time >= clickActionLimitTime;

    public void UpdateClickAction(string action) => _lastClickActionTime[action] = Clock.Time;

    // ---- lives as gifts

    /// <summary>Takes the server's record of those who were sent lives; without one, nothing changes.</summary>
    public void UpdateGiftSended(IReadOnlyList<WqJSONObject>? ids) =>
        UpdateGifts(ids, static (friend, sent) => friend.GiftSended = sent, UpdateGiftSendEvent);

    /// <summary>The same for those who were asked.</summary>
    public void UpdateGiftAsked(IReadOnlyList<WqJSONObject>? ids) =>
        UpdateGifts(ids, static (friend, asked) => friend.GiftAsked = asked, UpdateGiftAskedEvent);

    void UpdateGifts(IReadOnlyList<WqJSONObject>? ids, Action<FriendModel, bool> mark, string changed)
    {
        if (ids == null) return;
        var given = ids.Select(id => id.s).ToHashSet();
        foreach (var (id, friend) in _friendModels) mark(friend, given.Contains(id));
        if (CurrUser) EventManager.ExecuteEvent(changed, this);
    }

    /// <summary>Whether the gift in a message may be granted; lives that have no room are refused with a line of text.</summary>
    public bool AcceptGift(MessageInfo message, TrackGotSource source)
    {
        GetTypeBySystemId(message.type, out var type, out _);
        if (type != SysteItemType.Energy || !EnergyStatus.IsFull) return true;
        PromptInfo.Current?.ShowPrompt(LangConfig.Current.GetLangByKey("accept.failed.condition." + message.type), 1.5f);
        return false;
    }

    /// <summary>Sends lives to one friend, who waits for the server meanwhile.</summary>
    public void SendGift(FriendModel friend, SysteItemType type, object? subType, SocialTrackSource source) =>
        GameServerHelper.Instance?.CurrUserSendGift(this, [friend.Id], sent => (friend.GiftSended, friend.WaitingServer) = (sent, false));

    /// <summary>Sends lives to friends by their ids.</summary>
    public void SendGift(IReadOnlyList<string> ids, SysteItemType type, object? subType, SocialTrackSource source, Action<bool> resultCallBack) =>
        GameServerHelper.Instance?.CurrUserSendGift(this, ids, sent =>
        {
            if (sent) Mark(ids, static friend => friend.GiftSended = true);
            Tracker.Track("sendGift", GetSystemId(type, subType), source, sent ? SocialAction.SendSucc : SocialAction.Send);
            resultCallBack(sent);
        });

    /// <summary>Asks friends for lives.</summary>
    public void AskGift(IReadOnlyList<string> ids, SysteItemType type, object? subType, SocialTrackSource source, Action<bool> resultCallBack) =>
        GameServerHelper.Instance?.CurrUserAskGift(this, ids, asked =>
        {
            if (asked) Mark(ids, static friend => friend.GiftAsked = true);
            Tracker.Track("askGift", GetSystemId(type, subType), source, asked ? SocialAction.SendSucc : SocialAction.Send);
            resultCallBack(asked);
        });

    void Mark(IReadOnlyList<string> ids, Action<FriendModel> mark)
    {
        foreach (var id in ids)
            if (GetFriendModel(id) is { } friend) mark(friend);
    }
}
