using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>
/// Tells a service that sets prices for each player what he gains, spends and buys, and brings its offers. Whoever doesn't take part has no session:
/// then nothing is told, and all is sold at the prices of the tables.
/// </summary>
public static class ScientificRevenueManager
{
    /// <summary>The walls: the packs of the shop, the offer of these days, and the very first one.</summary>
    public const string DEFAULT_ADKEY = "Coins", PROMO_ADKEY = "DailyPromo", NEWNEIGHBOR_ADKEY = "NewNeighborDeal";

    /// <summary>Marks of players who are signed in with their friends, and who have bought something since the last offer.</summary>
    public const string TAG_FACEBOOK = "FB_ENABLED", TAG_PURCHASELASTINTERVAL = "PurchaseLastInterval";

    public const string KV_TASKCOMPLETEDCOUNT = "TasksCompleted", KV_GAMEVERSION = "GameVersion", KV_FRIENDCOUNT = "FriendCount",
        KV_VISITCOUNT = "BrannocksVisited", KV_Level = "Level", KV_DAILYBOUNS = "DailyChest", KV_ADVIEWS = "Ad_Views";

    public const string referenceCodeCoins = "Coins", referenceCodeEnergy = "Energys", referenceCodeStar = "Stars";

    const string Membership = "sr_isSrUser";

    /// <summary>What a maker has decided: 1 takes part, 0 doesn't, and anything else leaves it to the game server.</summary>
    public const string CheatMembership = "cheat_sr_isSrUser";

    static bool? _isSrUser;

    /// <summary>The one that runs; none for whoever doesn't take part.</summary>
    static IPricingService? srInstance;

    /// <summary>Another one can take its place before the player comes home.</summary>
    public static IPricingService Service { get; set; } = new LocalPricingService();

    /// <summary>From then on it is settled whether the player takes part in this run.</summary>
    public static bool IsInited { get; private set; }

    static ScientificRevenueManager() => Runner.Resetting += static () =>
    {
        (_isSrUser, srInstance, IsInited) = (null, null, false);
        Service = new LocalPricingService();
    };

    static UserModel? User => GameManager.Instance?.User;

    // ---- who takes part

    public static bool isSrUser => _isSrUser ??= Prefs.Get(Membership, 0) == 1;

    /// <summary>What comes too late for this run counts in the next one.</summary>
    public static void SetIfSrUser(bool member)
    {
        if (!IsInited) _isSrUser = member;
        var value = member ? 1 : -1;
        if (Prefs.Get(Membership, 0) == value) return;
        Prefs.Set(Membership, value);
        Prefs.Save();
    }

    // ---- the session

    public static void Init()
    {
        if (IsInited) return;
        IsInited = true;
        if (isSrUser && User is { } user) startScientificRevenueSession(user);
    }

    static void startScientificRevenueSession(UserModel user)
    {
        srInstance = Service;
        srInstance.Start(new(WqSecurity.Md5Sum(Device.Id), GetSrLangCode(LangConfig.Current.CurLangCode), user.CurrMaxLevel < 1, user.GetPurchaseRMCount(0, int.MaxValue) / 100m));
        SendKVPMsg(KV_GAMEVERSION, CommonConfig.SRVersion);
        InitDate();
        EventManager.RegisterEvent<UserModel>(UserModel.FRIEND_LIST_CHANGE_EVENT, static changed =>
        {
            if (changed.CurrUser) SendKVPMsg(KV_FRIENDCOUNT, changed.sortedFriend.Count);
        });
        EventManager.RegisterEvent<string>(TaskInfo.FinishTaskEvent, static _ => SendKVPMsg(KV_TASKCOMPLETEDCOUNT, User!.GetTasks(TaskStatus.Finish).Count));
        EventManager.RegisterEvent(GameManager.EVENT_ON_PREPARE_QUIT_GAME, stopScientificRevenueSession);
        ModelBinder.BindProp(nameof(ModelPropKey.FacebookLoginLogout), static signedIn =>
        {
            if (signedIn is true) AddUserTag(TAG_FACEBOOK);
            else RemoveUserTag(TAG_FACEBOOK);
        });
    }

    static void stopScientificRevenueSession()
    {
        srInstance?.Stop();
        srInstance = null;
    }

    /// <summary>The languages that the service knows.</summary>
    public static string GetSrLangCode(string language) => language switch
    {
        "fr" => "fr-FR", "es" => "es-ES", "ja" => "ja-JP", "ko" => "ko-KR", "pt" => "pt-BR", "ru" => "ru-RU", "de" => "de-DE", "it" => "it-IT", "zh" => "zh-TW",
        _ => "en-US",
    };

    // ---- what the player has and does

    /// <summary>Tells all about the player: at the start, and when another save has taken the place of his.</summary>
    public static void InitDate()
    {
        if (srInstance == null || User is not { } user) return;
        SendKVPMsg(KV_FRIENDCOUNT, user.sortedFriend.Count);
        SendKVPMsg(KV_TASKCOMPLETEDCOUNT, user.GetTasks(TaskStatus.Finish).Count);
        SendKVPMsg(KV_VISITCOUNT, user.visitOtherCount);
        SendKVPMsg(KV_Level, user.CurrMaxLevel);
        SendKVPMsg(KV_DAILYBOUNS, user.dailybonus.dayIndexInCycle - 1);
        SendKVPMsg(KV_ADVIEWS, user.Ad_viewCount);
        srInstance.TellBalance(referenceCodeCoins, user.Cash);
        srInstance.TellBalance(referenceCodeEnergy, user.EnergyStatus.Energy);
        srInstance.TellBalance(referenceCodeStar, user.StarInfo.Star);
        for (var prop = PropsType.None + 1; prop < PropsType.Count; prop++) srInstance.TellBalance(UserModel.GetSystemId(SysteItemType.Prop, prop), user.GetProp(prop));
        for (var prop = StartPropType.None + 1; prop < StartPropType.Count; prop++) srInstance.TellBalance(UserModel.GetSystemId(SysteItemType.StartProp, prop), user.GetStartProp(prop));
    }

    public static void SendKVPMsg(string key, object value) => srInstance?.Tell(key, string.Create(CultureInfo.InvariantCulture, $"{value}"));

    /// <summary>What was bought is told as a purchase.</summary>
    public static void NotifyIncrease(string id, int amount, TrackGotSource source)
    {
        if (source != TrackGotSource.IAP) srInstance?.TellIncrease(id, amount, source == TrackGotSource.LevelReward ? PricingGain.Win : PricingGain.Gift);
    }

    public static void NotifyReduce(string id, int amount, TrackGotSource source) => srInstance?.TellDecrease(id, amount, $"{source}");
    public static void NotifyReduce(string id, int amount, UseCashSourceType source) => srInstance?.TellDecrease(id, amount, $"{source}");

    public static void AddUserTag(string tag) => srInstance?.AddTag(tag);
    public static void RemoveUserTag(string tag) => srInstance?.RemoveTag(tag);

    // ---- its offers

    /// <summary>What is offered on a wall, in its order. What the game doesn't know is left out.</summary>
    public static List<DiamondPayItem> GetPayMentList(string adKey) => [.. (srInstance?.GetSlots(adKey) ?? []).OrderBy(static slot => slot.position)
        .Select(SrDataConfig.Instance.GetIap).OfType<SRIAP>().Select(product => new DiamondPayItem(adKey, product))];

    public static void NotifyPaymentWallViewed(string adKey, string context) => srInstance?.TellWallViewed(adKey, context);
    public static void NotifyPaymentWallClosed() => srInstance?.TellWallClosed();

    // ---- what he buys

    public static void makeAPurchase(string adKey, string productId) => srInstance?.TellPurchaseStarted(adKey, productId);

    public static void receivePurchaseSuccess(string productId)
    {
        if (srInstance == null) return;
        WqPurchaseManager.Instance!.PriceCentsAndCurrencyOfItem(productId, out var cents, out var currency);
        srInstance.TellPurchased(productId, cents / 100m, currency);
    }

    public static void receivePurchaseAbort(string productId) => srInstance?.TellPurchaseAborted(productId);
}
