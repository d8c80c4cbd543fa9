using WqKit;
using static Brisklume.GameServerRequestCmd;
using static Brisklume.Neighbour;
using static Brisklume.SaveWriter;

namespace Brisklume;

/// <summary>
/// Answers in place of the game server, which there isn't: neighbours, whom the game makes up, let the player in, come to visit, and give a life for
/// a life. What only other people could answer is refused.
/// </summary>
public sealed class LocalGameServer : Component, IGameServerSender
{
    const float AnswerTime = 0.1f;

    /// <summary>What a real server says to what it will never take.</summary>
    const int Refused = -1;

    /// <summary>Nobody has made links yet that bring something.</summary>
    const int UnknownLink = 1;

    const long Day = 86400;
    const int VisitsADay = 6, TapsADay = 15;

    /// <summary>Seconds until a neighbour who was asked for a life sends one, and until he returns one.</summary>
    const long WhenAsked = 900, WhenThankful = 4 * 3600;

    const string Friends = "friends", Sent = "sent", Asked = "asked", Letters = "letters";

    static WqJSONObject Done => WqJSONObject.CreateDict();

    static long Now => TimeUtil.GetUTCTimestamp(true);
    static UserModel? User => GameManager.Instance?.User;

    /// <summary>How long the player has been living here.</summary>
    static double Days => User is { InstallTime: > 0 and var since } ? (double)(Now - since) / Day : 0;

    public void Send(GameServerRequestItem request) => After(AnswerTime, () =>
    {
        WqJSONObject? answer = null;
        new Action(() => answer = Answer(request.baseItem.cmd, WqJSON.Deserialize(request.baseItem.message, false)!)).Tell();
        request.Answer(answer == null ? Refused : 0, answer);
    });

    static WqJSONObject? Answer(GameServerRequestCmd cmd, WqJSONObject asked) => cmd switch
    {
        getFriendList => FriendList(),
        requestFriend => Befriend([.. FriendIds, asked.GetString("stranger", "")]),
        deleteFriends => Befriend(FriendIds.Except(asked.Texts("friends"))),
        visit => Visit(asked.GetString("vid", "")),
        getVisits => Dict(("visits", CountSince("visits", VisitsADay))),
        getVisitsInfo => TreeTaps(asked.GetInt("type", 0)),
        sendGift => Write(Sent, asked.Texts("receivers"), WhenThankful),
        askGift => Write(Asked, asked.Texts("friends"), WhenAsked),
        getUserGiftRecord => Dict(("devId", asked.GetString("devId", "")), ("fbId", asked.GetString("fbId", "")), ("sentList", Today(Sent)), ("askedList", Today(Asked))),
        getMailList => MailList(),
        acceptMail or refuseMail => Forget(asked.Texts("mailIdList")),
        tapTree => Done,
        // Prices are the same for everybody.
        getIfSrUsesr => Dict(("isSrUser", false)),
        exchangeDeepLink => Dict(("status", UnknownLink)),
        getVaildActivityIDs => Dict(("activityIDs", List(ActivitiesFor(asked.Get("clientActivityIDs"))))),
        getActivityInfo => Dict(("activities", List(ActivityPlan.Current.At(Clock.Now).Where(activity => asked.Get("activityIDs")?.list?.Exists(id => id!.i == activity.GetInt("activityID", 0)) == true))), ("serverTime", Now)),
        getEventCRobotsInfo => Dict(("users", List(All.Take(asked.GetInt("num", 0)).Select(static who => Dict(("name", who.NameKey), ("avatarId", who.Avatar)))))),
        _ => null,
    };

    /// <summary>
    /// All that is on where the player is. What he has met elsewhere goes on with him as long as it is on anywhere: nobody loses an event by flying over the
    /// date line.
    /// </summary>
    static IEnumerable<WqJSONObject> ActivitiesFor(WqJSONObject? met)
    {
        const int firstZone = 14, lastZone = -12;
        return ActivityPlan.Current.At(Clock.Now).Concat(new[] { firstZone, lastZone }.SelectMany(static zone => ActivityPlan.Current.At(Clock.Now.ToOffset(TimeSpan.FromHours(zone))))
            .Where(activity => met?.list?.Exists(id => id!.i == activity.GetInt("activityID", 0)) == true));
    }

    // ---- the player's time, in UTC seconds

    /// <summary>Nobody needs to go further, and much further no calendar goes.</summary>
    const long FarthestShift = 3650 * Day;
    const string Shift = "shift";

    public static long RealTime() => Clock.Wall().ToUnixTimeSeconds();
    public static long UserTime() => Clock.Now.ToUnixTimeSeconds();

    /// <summary>From now on, and in later runs, the player's time is so far ahead of the real one. Tells what it is then.</summary>
    public static long MoveTime(long seconds)
    {
        PlayerPrefsUtils<LocalGameServer>.Set(Shift, Math.Clamp(seconds, -FarthestShift, FarthestShift));
        GoOnInTime();
        return UserTime();
    }

    /// <summary>On a maker's device it is the time of the last run. Players have no other than their clock's.</summary>
    public static void GoOnInTime() => Clock.Shift = TimeSpan.FromSeconds(PlayerPrefsUtils<LocalGameServer>.Get(Shift)?.l ?? 0);

    // ---- who lives here

    static IEnumerable<string> FriendIds => PlayerPrefsUtils<LocalGameServer>.Get(Friends) is { isList: true } known ? known.list!.Select(static id => id!.s) : All.Take(5).Select(static who => who.Id);

    /// <summary>Nobody comes before the story has them come.</summary>
    static WqJSONObject FriendList()
    {
        var ids = User?.IsActive(GameConfig.VISITING_UNLOCK_TASK) == true ? FriendIds.ToArray() : [];
        return Dict(("lastUpdateTime", ids.Length > 0 ? $"{Now}" : "-1"), ("friendList", List(All.Where(who => ids.Contains(who.Id)).Select(Card))));
    }

    static WqJSONObject Card(Neighbour who) => Dict(("uid", who.Id), ("name", who.Name), ("level", who.LevelAfter(Days)), ("avatarId", who.Avatar));

    static WqJSONObject Befriend(IEnumerable<string> ids)
    {
        PlayerPrefsUtils<LocalGameServer>.Set(Friends, List(ids.Distinct()));
        return Done;
    }

    /// <summary>Who names nobody meets somebody new, as long as there is anybody.</summary>
    static WqJSONObject? Visit(string id)
    {
        if (id == "") id = StringUtil.GetRandomValue([.. All.Select(static who => who.Id).Except(FriendIds)]) ?? "";
        if (id == "") return Done;
        if (Array.Find(All, who => who.Id == id) is not { } host) return null;
        var save = host.SaveAt(host.LevelAfter(Days));
        save.Add("vid", host.Id);
        return save;
    }

    // ---- who comes by

    /// <summary>So many a day, from when they were first counted.</summary>
    static int CountSince(string what, int aDay)
    {
        // The same when the clock was ahead at that time.
        if (PlayerPrefsUtils<LocalGameServer>.Get(what) is not { } since || since.l > Now) PlayerPrefsUtils<LocalGameServer>.Set(what, Now);
        return (int)(Math.Max(Now - PlayerPrefsUtils<LocalGameServer>.Get(what)!.l, 0) * aDay / Day);
    }

    static WqJSONObject TreeTaps(int tree) => Dict(("visitsInfo", List([Dict(("type", tree), ("visits", CountSince($"tree{tree}", TapsADay)))])));

    // ---- lives

    /// <summary>Remembers whom the player has written to. Each answers with a life, once a day.</summary>
    static WqJSONObject Write(string what, IEnumerable<string> ids, long answerTime)
    {
        var (written, letters) = (Read(what), Read(Letters));
        foreach (var id in ids)
        {
            if (!IsToday(Read(Sent), id) && !IsToday(Read(Asked), id)) letters.Add(id, Now + answerTime);
            written.Add(id, Now);
        }
        PlayerPrefsUtils<LocalGameServer>.Set(Letters, letters);
        PlayerPrefsUtils<LocalGameServer>.Set(what, written);
        return Done;
    }

    static WqJSONObject Read(string what) => PlayerPrefsUtils<LocalGameServer>.Get(what) is { isDict: true } known ? known : WqJSONObject.CreateDict();

    static bool IsToday(WqJSONObject written, string id) => written.TryGet(id, out var time) && !TimeManager.Instance!.IsCrossDayLocal(time.l, true);

    static WqJSONObject Today(string what)
    {
        var written = Read(what);
        return List(written.dict!.Keys.Where(id => IsToday(written, id)));
    }

    static WqJSONObject MailList() => Dict(("mailList", List(Read(Letters).dict!.Where(static letter => IsDue(letter.Value!.l)).SelectMany(static letter =>
        All.Where(who => who.Id == letter.Key).Select(who => Dict(("id", who.Id), ("type", (int)MailData.EMailType.ReceiveLive), ("fromUid", who.Id),
            ("name", who.Name), ("avatarId", who.Avatar), ("sendTime", letter.Value!.l)))))));

    /// <summary>Nobody takes longer than to thank; what is due later was written by a clock that was ahead.</summary>
    static bool IsDue(long time) => time <= Now || time > Now + WhenThankful;

    static WqJSONObject Forget(IEnumerable<string> ids)
    {
        var letters = Read(Letters);
        foreach (var id in ids) letters.Remove(id);
        PlayerPrefsUtils<LocalGameServer>.Set(Letters, letters);
        return Done;
    }
}
