using System.Globalization;
using WqKit;
using static Brisklume.GameServerRequestCmd;

namespace Brisklume;

/// <summary>Letters, events, rewards and everything else.</summary>
public sealed partial class GameServerHelper
{
    /// <summary>What the server alone knows about the player's purchases and gifts.</summary>
    public void GetFrequentlyUpdateData() => AskForUser(getFrequentlyUpdateData, CurrUserMessage(), static (user, answer) =>
    {
        user.adsPaid = answer.GetBool("adsPaid", user.adsPaid);
        user.adsPaid1 = answer.GetBool("adsPaid1", user.adsPaid1);
        user.got1stConnGiftServer = answer.GetBool("got1stFbConnGift", false) ? UserModel.Got1stConnGiftState.Got : UserModel.Got1stConnGiftState.NotGot;
    });

    /// <param name="info">A JSON text, sent as it is.</param>
    public void UploadCurrFacebookInfo(string info) => AddOfflineRequest(new(fbSync, info));

    public void GetUserFirstFacebookReward() => Ask(getUserFirstFacebookReward, CurrUserMessage(), static (_, _, _) => { });
    public void SetUserFirstFacebookReward() => Tell(setUserFirstFacebookReward, CurrUserMessage());

    /// <summary>What the player thinks of the game.</summary>
    public void Rating(int maxLevel, int ratingStars, string content, string lastCompleteTask) => Tell(uploadFeedback, CurrUserMessage(
        ("maxLevel", maxLevel.ToString(CultureInfo.InvariantCulture)), ("ratingStars", ratingStars.ToString(CultureInfo.InvariantCulture)),
        ("content", content), ("lastCompleteTask", lastCompleteTask), ("time", TimeUtil.GetUTCTimestamp(true))));

    // ---- letters

    /// <summary>Asks for letters that came after a time, in UTC seconds.</summary>
    public void GetMailList(long lastSendTime) => Ask(getMailList,
        CurrUserMessage(("lastSendTime", lastSendTime), ("langCode", LangConfig.Current.CurLangCode)), static (code, item, answer) =>
        {
            if (code == 0) MailManager.current.RequestCallBack(code, item, answer);
        });

    public void ReplyMail(bool accept, IEnumerable<string> ids) => Tell(accept ? acceptMail : refuseMail, CurrUserMessage(("mailIdList", SaveWriter.List(ids))));

    /// <summary>Letters that the player has answered, and of which the server hasn't heard yet.</summary>
    public HashSet<string> GetWaitingMailReplies() =>
    [
        .. _requests.Waiting.Select(static request => WqJSON.Deserialize(request, false)!).Where(static request => request.GetInt("cmd", 0) is (int)acceptMail or (int)refuseMail)
            .SelectMany(static request => WqJSON.Deserialize(request.GetString("message", ""), false)?.Texts("mailIdList") ?? []),
    ];

    // ---- events

    /// <summary>Which are on, and who takes part, will be known in a moment.</summary>
    public bool IsAskingForEvents => IsAsking(getVaildActivityIDs) || IsAsking(getActivityInfo) || IsAsking(getEventCRobotsInfo);

    /// <param name="clientActivityIDs">The events that the game knows.</param>
    public void GetVaildActivityIDs(WqJSONObject clientActivityIDs) => AskForUser(getVaildActivityIDs,
        CurrUserMessage(("timeZone", TimeUtil.GetLocalTimeZone()), ("level", User?.CurrMaxLevel ?? 0), ("clientActivityIDs", clientActivityIDs)),
        static (_, answer) => ActivityManager.Instance?.OnResponseActivityList(answer.Get("activityIDs")));

    public void GetActivityInfo(WqJSONObject activityIDs) => AskForUser(getActivityInfo,
        CurrUserMessage(("timeZone", TimeUtil.GetLocalTimeZone()), ("activityIDs", activityIDs)),
        static (_, answer) => ActivityManager.Instance?.UpdateActivitiesInfo(answer.Get("activities")));

    /// <summary>Names and faces for so many rivals in the balloon race.</summary>
    public void GetEventCRobotsInfo(int num) => AskForUser(getEventCRobotsInfo, CurrUserMessage(("num", num)), static (_, answer) =>
        ActivityManager.Find<BalloonActivityController>()?.OnGetEventCRobotsInfoResult(answer.Get("users")));

    // ---- rewards and prices

    /// <summary>Exchanges the key of a link for rewards. The answer always comes, with the server's status, or with -1 when it failed.</summary>
    public void GetDeepLinkAward(string key, Action<int, List<SystemAwardItem>?> handler)
    {
        if (Sender == null) handler(-1, null);
        else
            Ask(exchangeDeepLink, CurrUserMessage(("hash", key)), (code, _, answer) =>
            {
                var status = code == 0 && answer != null ? answer.GetInt("status", 0) : -1;
                handler(status, status == 0 ? ReadAwards(answer!) : null);
            });
    }

    /// <summary>Unlimited lives are sent as minutes. A reward that this game doesn't know costs only itself.</summary>
    static List<SystemAwardItem> ReadAwards(WqJSONObject answer)
    {
        var awards = new List<SystemAwardItem>();
        foreach (var code in Elements(answer, "reward"))
            try
            {
                var award = new SystemAwardItem(code.s, TrackGotSource.DeepLink);
                if (award.type == SysteItemType.UnlimitEnergy) award.num *= 60;
                awards.Add(award);
            }
            catch (FormatException e) { Log.Error("A reward from the game server can't be read", e); }
        return awards;
    }

    /// <summary>Whether the player takes part in dynamic prices: testers decide it, or else the server.</summary>
    public void GetIfSrUser(string devId)
    {
        if (Prefs.Get(ScientificRevenueManager.CheatMembership, -1) is (0 or 1) and var decided)
        {
            ScientificRevenueManager.SetIfSrUser(decided == 1);
            return;
        }
        Ask(getIfSrUsesr, CurrUserMessage(("DeviceId", devId), ("DevicePlatform", $"{Environment.OSVersion.Platform}"), ("SrVersion", CommonConfig.SRVersion)),
            static (code, _, answer) =>
            {
                if (code == 0 && answer != null) ScientificRevenueManager.SetIfSrUser(answer.GetBool("isSrUser", false));
            });
    }
}
