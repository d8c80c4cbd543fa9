using WqKit;

namespace Brisklume;

/// <summary>How the player signed in.</summary>
public enum PlatformType { None, Facebook }

/// <summary>
/// The root of a player's saved state. One model is the current player's; others describe a neighbour whose island is shown,
/// or the game server's copy. Only the current player's changes are told to views and to services.
/// </summary>
public sealed partial class UserModel
{
    /// <summary>What the game server says about the gift for the first sign-in.</summary>
    public enum Got1stConnGiftState { Unknow, Got, NotGot }

    public const string UIDChangeEvent = "UserModelUIDChangeEvent";
    public const string DEVIDChangeEvent = "UserModelDEVIDChangeEvent";
    public const string ServerOverriderEvent = "UserModel_ServerOverriderEvent";
    public const string USER_MODEL_RESET_EVENT = "USER_MODEL_RESET_EVENT";
    public const string FACEBOOK_TAG_CHANGED = "FACEBOOK_TAG_CHANGED";

    readonly HashSet<string> _changeDevIds = [];
    string _devId = "", _fbId = "";
    int _cash;
    bool _musicEnabled, _soundEnabled;
    MapType _currentMap;

    UserModel(bool currUser)
    {
        CurrUser = currUser;
        EnergyStatus = new(this);
        LevelStatus = new(this, 1, LevelGroupType.Main);
        StarInfo = new(this);
        taskLastAndNewState = new(this);
    }

    public static UserModel Create(bool currUser, WqJSONObject? json, UserDataDeserializeType type)
    {
        var user = new UserModel(currUser);
        user.Reset();
        user.DeserializeFromJson(json, type);
        if (user.InstallTime == 0) user.InstallTime = (int)TimeUtil.GetUTCTimestamp();
        return user;
    }

    /// <summary>Whether this is the player of this device.</summary>
    public bool CurrUser { get; }

    // ---- identity, and how the save stands to the game server's

    /// <summary>Number of the save that was last agreed with the game server; -1 without one.</summary>
    public int SyncNum { get; set; } = -1;

    /// <summary>The save has changes that the game server hasn't seen.</summary>
    public bool SyncIsDirty { get; set; }
    public int ConfigVersion { get; private set; }

    /// <summary>UTC seconds of the first start.</summary>
    public int InstallTime
    {
        // A clock that was ahead then must not put off what counts from that day.
        get => field = (int)TimeUtil.GetFixUTCTimestamp(field, true);
        private set;
    }
    public PlatformType LoginPlatform { get; set; }
    public string FbName { get; set; } = "";

    /// <summary>The player's id on the game server.</summary>
    public string devId
    {
        get => _devId;
        set
        {
            _devId = value;
            if (!CurrUser) return;
            ChangeUID();
            EventManager.ExecuteEvent(DEVIDChangeEvent, value);
        }
    }

    /// <summary>The player's id in the social network. Writing it begins a new exchange with the game server, even when it is the same.</summary>
    public string fbId
    {
        get => _fbId;
        set
        {
            _fbId = value;
            if (!CurrUser) return;
            (got1stConnGiftServer, FbName) = (Got1stConnGiftState.Unknow, "");
            MarkChanged();
            ChangeUID();
        }
    }

    public Got1stConnGiftState got1stConnGiftServer { get; set; }

    /// <summary>The gift for the first sign-in was granted on this device.</summary>
    public bool got1stConnGiftClient { get; set; }
    public bool CouldReward1stConnGift => !got1stConnGiftClient && got1stConnGiftServer == Got1stConnGiftState.NotGot;

    // ---- settings and progress

    public EnergyStatus EnergyStatus { get; }
    public LevelStatus LevelStatus { get; }
    public StarInfo StarInfo { get; }
    public VuzDailyBonusModel dailybonus { get; } = new();
    public PlayerRateStatus RateStatus { get; } = new();
    public LoadingTipsSkinStatus loadingTipsStatus { get; } = new();
    public VideoAdsModel videoAdsModel => field ??= new(this);

    /// <summary>How a level went that was left by quitting the game; none after the next one.</summary>
    public LevelLog? OfflinelevelLog { get; set; }

    /// <summary>The portrait, 1 to 15.</summary>
    public int avataId
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            MarkChanged();
        }
    }
    internal static int RandomAvatar() => WqRandom.GetRandomInt(1, 15);

    public int CurrMaxLevel => LevelStatus.Level - (LevelStatus.IsPass ? 0 : 1);

    public MapType CurrentMap
    {
        get => _currentMap;
        set
        {
            _currentMap = value;
            if (value != MapType.BeachParty && LastMap != value)
            {
                LastMap = value;
                MarkChanged();
            }
            ModelBinder.OnPropChanged(nameof(ModelPropKey.CurrentMap), value);
        }
    }

    /// <summary>The map to come back to from the beach party.</summary>
    public MapType LastMap { get; private set; }
    public MapType CurrentTopMap => IsActive(GameConfig.ISLAND_UNLOCK_TASK) ? MapType.Island : MapType.House;

    public bool MusicEnabled
    {
        get => _musicEnabled;
        set
        {
            if (_musicEnabled == value) return;
            _musicEnabled = value;
            MarkChanged();
            Tell(nameof(ModelPropKey.UserMusic), value);
        }
    }

    public bool SoundEnabled
    {
        get => _soundEnabled;
        set
        {
            if (_soundEnabled == value) return;
            _soundEnabled = value;
            MarkChanged();
            Tell(nameof(ModelPropKey.UserSound), value);
        }
    }

    /// <summary>A new task waits to be noticed on the map.</summary>
    public bool NewTaskAvailable { get; set; }
    public double LastDailyRewardTime { get; set; }

    /// <summary>When these boxes last opened by themselves, in UTC seconds.</summary>
    public double LastAutoShowFacebookConnnectBoxTime { get; set; }
    public double LastAutoShowSendFriendEnergyBoxTime { get; set; }

    /// <summary>Rewarded videos that the player has watched.</summary>
    public int Ad_viewCount { get; set; }

    /// <summary>Rewards of new versions that were granted.</summary>
    public List<string> VersionRewardsList { get; } = [];

    /// <summary>A purchase was made before level 50, before level 114.</summary>
    public bool adsPaid { get; set; }
    public bool adsPaid1 { get; set; }

    /// <summary>The number of the level that comes next.</summary>
    internal int NextLevel => CurrMaxLevel + 1;

    public void userPaid() => adsPaid |= NextLevel < VideoAdsConfig.UNLOCK_LEVEL;
    public void userPaid1() => adsPaid1 |= NextLevel < VideoAdsConfig.UNLOCK_LEVEL1;

    /// <summary>Back to a new player. Views keep the parts that they have: those are reset where they are.</summary>
    public void Reset()
    {
        (SyncNum, SyncIsDirty, ConfigVersion) = (-1, false, GameConfig.Instance?.confVersion ?? 0);
        _dirtyPayload = WqJSONObject.CreateDict();
        _document = null;
        _changeDevIds.Clear();
        (_devId, _fbId, FbName, LoginPlatform) = ("", "", "", PlatformType.None);
        LevelStatus.Reset(1);
        EnergyStatus.Reset();
        dailybonus.Reset();
        loadingTipsStatus.Reset();
        RateStatus.Reset();
        videoAdsModel.Reset();
        ResetFriends();
        ResetCollections();
        if (CurrUser) avataId = RandomAvatar();
        VersionRewardsList.Clear();
        StarInfo.Reset();
        StarInfo.Base = CommonConfig.initStar;
        CashBase = CommonConfig.initCash;
        (TodayOnlineTime, LastLoginTime, LastDailyRewardTime, NewTaskAvailable, Ad_viewCount) = (0, 0, 0, false, 0);
        (MusicEnabled, SoundEnabled, TutorIndex) = (true, true, 1);
        (LastAutoShowFacebookConnnectBoxTime, LastAutoShowSendFriendEnergyBoxTime) = (0, 0);
        (got1stConnGiftServer, adsPaid, adsPaid1) = (Got1stConnGiftState.Unknow, false, false);
        ResetProps();
        _purchaseRecords.Clear();
        OfflinelevelLog = null;
        ResetDataModels();
        if (CurrUser) ResetServices();
        EventManager.ExecuteEvent(USER_MODEL_RESET_EVENT, this);
    }

    /// <summary>What the current player has outside of this model.</summary>
    void ResetServices()
    {
        GameManager.Instance?.CurrLevelStatus = null;
        BonusDataManager.Instance.Reset(this);
        TaskUpdateShow.ClearData();
        MailManager.current.Clear();
        taskLastAndNewState.Reset();
        PurchaseDataManager.Current.Reset();
        Tell(nameof(ModelPropKey.UserTask), "");
        PromotionDaily.Instance.Reset();
    }

    /// <summary>The player has another id on the game server: what came from there under the old one goes.</summary>
    public void ChangeUID()
    {
        UserSyncChooseBox.ResetData();
        MailManager.current.ClearServerMails();
        MailManager.current.RequestMailList(true);
        ClearFriendModels();
        lastVisitCount = -1;
        taskLastAndNewState.Reset();
        SyncNum = -1;
        GameServerHelper.Instance?.GetFrequentlyUpdateData();
        GameServerHelper.Instance?.GetVisitInfo();
        ChangeDataModelsUID();
        EventManager.ExecuteEvent(UIDChangeEvent);
    }

    /// <summary>Remembers an id that the player had. False when it is known.</summary>
    public bool AddTrackChangeId(string id) => _changeDevIds.Add(id);

    /// <summary>Names this installation; made at random and kept.</summary>
    public static string GetUniqueID()
    {
        const string key = "PlayUID";
        if (Prefs.Has(key)) return Prefs.Get(key, "");
        // The count of seconds began in another time zone.
        var (seconds, micros) = (TimeUtil.GetUTCTimestamp() - 8 * 3600, Clock.RealTime * 1e6);
        var id = $"{Device.Language}-{Environment.OSVersion.Platform}-{Hex(seconds)}-{Hex(micros)}-{WqRandom.Next(1_000_000_000):X}";
        Prefs.Set(key, id);
        Prefs.Save();
        return id;

        static string Hex(double number) => unchecked((int)(long)Math.Round(number)).ToString("X");
    }

    // ---- time played

    /// <summary>Seconds played since midnight, and up to when they were counted in UTC seconds.</summary>
    public double TodayOnlineTime { get; private set; }
    public double LastLoginTime { get; private set; }

    /// <summary>The player is here (again): from now on the time is counted.</summary>
    public void OnUserLogin(bool launch) => LastLoginTime = TimeUtil.GetUTCTimestamp();

    /// <summary>Counts the time played so far. At the end of a day the count begins anew, at midnight.</summary>
    public void OnUserLogout(bool throughDay)
    {
        if (LevelController.current.Alive() is { Counts: true } level)
        {
            level.UpdateLevelLogInfo(LevelLogResult.QuitApp);
            OfflinelevelLog = level.levelLog;
        }
        var now = throughDay ? new DateTimeOffset(Clock.Now.Date.AddDays(1), Clock.Now.Offset).UtcDateTime : Clock.UtcNow;
        var until = TimeUtil.GetUTCTimestamp(now);
        if (until <= LastLoginTime) return;
        TodayOnlineTime = throughDay ? 0 : TodayOnlineTime + until - LastLoginTime;
        LastLoginTime = until;
    }

    // ---- telling others

    /// <summary>Lets views know, when this is the player whom they show.</summary>
    internal void Tell(string key, object? value = null)
    {
        if (CurrUser) ModelBinder.OnPropChanged(key, value);
    }

    /// <summary>The game server should have the save as it is now.</summary>
    internal void MarkChanged()
    {
        if (CurrUser) GameManager.Instance?.MarkUserDataSyncIsDirty();
    }
}
