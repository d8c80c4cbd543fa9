using WqKit;

namespace Brisklume;

/// <summary>
/// Owns the live events, at most one of each kind. It learns from the game server which there are, tells them what the player does, and lets them
/// show something when he comes home.
/// </summary>
public sealed partial class ActivityManager : Singleton<ActivityManager>, IOrderAction
{
    /// <summary>Raised with the kind of the event.</summary>
    public const string EVT_ACTIVITY_START = "ActivityManager.EVT_ACTIVITY_START", EVT_ACTIVITY_CLOSE = "ActivityManager.EVT_ACTIVITY_CLOSE",
        EVT_ACTIVITY_START_CUTSCENE_FINISH = "ActivityManager.EVT_ACTIVITY_START_CUTSCENE_FINISH";

    /// <summary>In the order in which they are asked.</summary>
    public readonly OrderedDictionary<ActivityType, ActivityController> Controllers = [];

    ActivityUserDataModel? _userDataModel;

    /// <summary>From the first time on the map; until then no second is counted.</summary>
    bool _canRefresh;
    bool _isNoBlockAutoShowTriggered;
    double? _pausedAt;

    /// <summary>One event arrives and one takes leave each time the player comes home, or a new day begins there. All others wait for the next time.</summary>
    public bool HasOneArrived, HasOneLeft;

    static UserModel? User => GameManager.Instance?.User;

    protected override void OnCreate()
    {
        EventManager.RegisterEvent(LoadingScene.LEVEL_SCENE_WALLPAPER_HIDED, OnEnterLevelScene);
        EventManager.RegisterEvent(UserModel.ServerOverriderEvent, OnArchivingChanged);
        EventManager.RegisterEvent<UserModel>(UserModel.USER_MODEL_RESET_EVENT, Reset);
        EventManager.RegisterEvent(VuzEnvController.BeforeEnterMapAnimEvent, OnReadyToEnterMapScene);
        EventManager.RegisterEvent(VuzEnvController.AfterEnterMapAnimEvent, OnEnteredMapScene);
        EventManager.RegisterEvent(GameManager.EVENT_ON_PREPARE_QUIT_GAME, OnPrepareQuitGame);
        EventManager.RegisterEvent(TimeManager.LocalCrossDayEvent, OnDayTurned);
    }

    /// <summary>Each event is told, one that fails costs only itself, and one that ends meanwhile keeps no other waiting.</summary>
    void TellAll(Action<ActivityController> tell)
    {
        foreach (var controller in Controllers.Values.ToArray()) tell.Tell(controller);
    }

    // ---- which there are

    /// <summary>The game has started: the events of the last time go on.</summary>
    public void OnGameInited()
    {
        _userDataModel = User?.GetDataModel<ActivityUserDataModel>();
        new Action(() => _userDataModel?.LearnFromFile()).Tell();
        TakeUpWhatIsOn();
    }

    /// <summary>What the game server tells of events. One that can't be read costs only itself.</summary>
    public void UpdateActivitiesInfo(WqJSONObject? list)
    {
        foreach (var config in Read(list).Where(static config => config.PhaseAt(TimeUtil.GetUTCTimestamp(true), new()) == ActivityPhase.On)) _userDataModel?.Learn(config);
        TakeUpWhatIsOn();
    }

    static IEnumerable<ActivityConfig> Read(WqJSONObject? list) =>
        (list?.list ?? []).OfType<WqJSONObject>().Select(static json => new ActivityConfig(json)).Where(static config => config.Id != 0 && Kinds.ContainsKey(config.Kind));

    /// <summary>The next event of a kind waits until the end of the last one has been seen.</summary>
    public void TakeUpWhatIsOn()
    {
        SerializeToJson();
        foreach (var (config, saved) in _userDataModel?.Known.ToArray() ?? [])
        {
            var phase = config.PhaseAt(TimeUtil.GetUTCTimestamp(true), ReachedIn(saved));
            if (GetController(config.Kind, false) is { } current && (current.IsShowing || current.Phase != ActivityPhase.Over))
            {
                if (current is { IsShowing: false, Phase: ActivityPhase.Ending } && (phase == ActivityPhase.On || current.IsLongOver)) current.TakeNoLeave();
                continue;
            }
            if (phase is not (ActivityPhase.On or ActivityPhase.Ending)) continue;
            Remove(config.Kind);
            new Action(() => TakeUp(config, saved)).Tell();
        }
    }

    void TakeUp(ActivityConfig config, WqJSONObject saved)
    {
        if (GetController(config.Kind, true) is not { } controller) return;
        controller.Init();
        controller.SetConfigData(config);
        controller.SetUserModelData(saved);
    }

    /// <summary>Of what is saved of an event that which all events have.</summary>
    static ActivityUserModel ReachedIn(WqJSONObject? saved)
    {
        var model = new ActivityUserModel();
        model.DeserializeFromJson(saved);
        return model;
    }

    /// <summary>What is saved of it stays, but nothing on the map.</summary>
    void Remove(ActivityType type)
    {
        if (!Controllers.Remove(type, out var controller)) return;
        controller.GetUserModel().Reset();
        controller.OnClosed();
    }

    /// <summary>A clock that was wrong has been put right: what hasn't begun yet goes until its day, and what has ended too early goes on.</summary>
    void PutRight()
    {
        SerializeToJson();
        foreach (var (type, controller) in Controllers.ToArray())
            if (!controller.IsShowing && (controller.Phase == ActivityPhase.ToCome || controller.Phase == ActivityPhase.On && controller.GetUserModel().isClosed)) Remove(type);
        TakeUpWhatIsOn();
    }

    void RequestActivityList() => GameServerHelper.Instance?.GetVaildActivityIDs(SaveWriter.List(Controllers.Values.Select(static controller => controller.Id)));

    /// <summary>The events that are on: those that the server has taken back end, and about new ones the game asks.</summary>
    public void OnResponseActivityList(WqJSONObject? list)
    {
        var newest = Read(list).GroupBy(static config => config.Kind).ToDictionary(static alike => alike.Key, static alike => alike.Max(static config => config.Id));
        foreach (var (type, controller) in Controllers.ToArray())
            if (controller.Phase == ActivityPhase.On && newest.GetValueOrDefault(type) != controller.Id) controller.Close(true);
        SerializeToJson();
        var unknown = newest.Values.Where(id => _userDataModel?.IsKnown(id) == false).ToArray();
        if (unknown.Length > 0) GameServerHelper.Instance?.GetActivityInfo(SaveWriter.List(unknown));
    }

    /// <summary>The next save has the events as they are now.</summary>
    public void SerializeToJson() => _userDataModel?.SerializeToJson(UserDataSerializeType.Local);

    // ---- looking them up

    public ActivityController? GetController(ActivityType type, bool autoCreate)
    {
        if (Controllers.TryGetValue(type, out var known) || !autoCreate || !Kinds.TryGetValue(type, out var make)) return known;
        return Controllers[type] = make();
    }

    public T? GetController<T>(ActivityType type, bool autoCreate) where T : class => GetController(type, autoCreate) as T;

    /// <summary>The event that is run by this class; none while there is no such event.</summary>
    public static T? Find<T>() where T : ActivityController
    {
        if (Instance is not { } events) return null;
        for (var i = 0; i < events.Controllers.Count; i++)
            if (events.Controllers.GetAt(i).Value is T found) return found;
        return null;
    }

    public T? GetUserModel<T>(ActivityType type) where T : ActivityUserModel => GetController(type, false)?.GetUserModel<T>();

    /// <summary>What was reached in the latest event of a kind that has ended and that the player has met.</summary>
    public T? GetLastCloseUserModel<T>(ActivityType type) where T : ActivityUserModel, new()
    {
        if (LastClosed(type) is not { } last) return null;
        var model = new T();
        model.DeserializeFromJson(last);
        return model;
    }

    /// <summary>The same as it is saved.</summary>
    public WqJSONObject? LastClosed(ActivityType type) => _userDataModel?.Known
        .LastOrDefault(known => known.Config.Kind == type && ReachedIn(known.Saved) is { isClosed: true, isOpenCutsceneTriggered: true } reached && known.Config.PhaseAt(TimeUtil.GetUTCTimestamp(true), reached) != ActivityPhase.ToCome).Saved;

    public ActivityStatus GetActivityStatus(ActivityType type) => GetController(type, false)?.GetActivityStatus() ?? ActivityStatus.Closed;
    public bool GetIsShowAwardsInLevel(ActivityType type) => GetController(type, false)?.GetIsShowAwardsInLevel() == true;
    public bool GetIsShowMapEntry(ActivityType type) => GetController(type, false)?.GetIsCanShowMapEntry() == true;
    public double GetTimeLeft(ActivityType type) => GetController(type, false)?.GetUserModel().timeLeft ?? 0;
    public long GetStartTime(ActivityType type) => GetController(type, false)?.GetUserModel().startTime ?? long.MaxValue;
    public long GetConfigOpenTime(ActivityType type) => GetController(type, false)?.GetConfig().OpenTime ?? long.MaxValue;

    /// <summary>The one event that decorates the way into a level: that which began last.</summary>
    public ActivityController? LvBtnDecorator => Controllers.Values.Where(static controller => controller.GetIsCanShowLvBtnDeco())
        .OrderByDescending(static controller => (controller.GetUserModel().startTime, controller.GetConfig().OpenTime)).FirstOrDefault();

    // ---- levels that belong to events

    readonly Dictionary<LevelGroupType, LevelStatus> _levelStatuses = [];

    public void AddLevelStatus(LevelGroupType group, int level) => _levelStatuses[group] = new(User!, level, group);
    public void RemoveLevelStatus(LevelGroupType group) => _levelStatuses.Remove(group);
    public LevelStatus? GetLevelStatus(LevelGroupType group) => _levelStatuses.GetValueOrDefault(group);
    public LevelStatus? GetLevelStatus(int level) => _levelStatuses.Values.FirstOrDefault(status => status.Level == level);

    /// <summary>The current level of such a group, -1 without one.</summary>
    public int GetLevelId(LevelGroupType group) => group == LevelGroupType.BeachActivity ? GetController(ActivityType.Summer_Event_A, false)?.GetLevelId() ?? -1 : -1;

    // ---- what the player does

    public void OnLevelStart() => TellAll(static controller => controller.OnLevelStart());
    public void OnLevelWin() => TellAll(static controller => controller.OnLevelWin());
    public void OnLevelComplete() => TellAll(static controller => controller.OnLevelComplete());
    public void OnLevelLeaveWithoutMove() => TellAll(static controller => controller.OnLevelLeaveWithoutMove());

    /// <summary>The panels with which events tell what the level just won has brought them.</summary>
    public List<string> TakeLevelRewards() => [.. Controllers.Values.Select(static controller => controller.TakeLevelReward()).Where(static panel => panel != "")];

    void OnReadyToEnterMapScene()
    {
        if (IsAtHome)
        {
            PutRight();
            RequestActivityList();
        }
        TellAll(static controller => controller.OnReadyToEnterMapScene());
    }

    static bool IsAtHome => User is { CurrentMap: MapType.House or MapType.Island };

    void OnEnteredMapScene()
    {
        TellAll(static controller => controller.OnEnteredMapScene());
        (_canRefresh, _isNoBlockAutoShowTriggered, HasOneArrived, HasOneLeft) = (true, false, false, false);
        SendLetters();
        SerializeToJson();
    }

    /// <summary>The game is open over night: what begins on the new day comes all the same.</summary>
    void OnDayTurned()
    {
        HasOneArrived = HasOneLeft = false;
        if (GameManager.Instance is { IsActiveMapScene: true } && IsAtHome) RequestActivityList();
    }

    void OnEnterLevelScene()
    {
        TellAll(static controller => controller.OnEnteredLevelScene());
        SerializeToJson();
    }

    /// <summary>The day after an event it thanks whoever took part.</summary>
    void SendLetters()
    {
        foreach (var (type, letter) in Letters)
            if (LastClosed(type) is { } last && HasTakenPart(last) && !last.GetBool("hasSentMail", false) && TimeManager.Instance!.IsCrossDayLocal(last.GetLong("lastRefreshTime", 0), false))
            {
                MailManager.current.AddLocalMail(letter);
                last.Set("hasSentMail", true);
                if (GetController(type, false)?.GetUserModel() is { isClosed: true } model) model.hasSentMail = true;
                User?.MarkChanged();
            }
    }

    void OnPrepareQuitGame() => TellAll(static controller => controller.OnPrepareQuitGame());

    /// <summary>The server's save has taken the place of this one. What was reached here in events goes with it.</summary>
    void OnArchivingChanged()
    {
        TellAll(static controller =>
        {
            // What the player hasn't met yet is still to come.
            if (controller.GetUserModel().isOpenCutsceneTriggered) controller.Kill();
        });
        TakeUpWhatIsOn();
    }

    void Reset(UserModel user)
    {
        if (!ReferenceEquals(user, User)) return;
        TellAll(static controller => controller.Kill());
        Controllers.Clear();
    }

    // ---- time

    protected override void OnUpdate()
    {
        if (_canRefresh) RefreshControllers(Clock.UnscaledDelta);
    }

    void RefreshControllers(float delta)
    {
        for (var i = 0; i < Controllers.Count; i++) Controllers.GetAt(i).Value.Refresh(delta);
    }

    protected override void OnPause(bool paused)
    {
        if (!paused && _pausedAt is { } since && _canRefresh) RefreshControllers((float)Math.Max(0, Clock.RealTime - since));
        _pausedAt = paused ? Clock.RealTime : null;
    }

    // ---- what shows when the player comes home

    public IOrderActionType CurrOrderActionType => IOrderActionType.Activity;

    public bool Execute()
    {
        if (User is not { } user || !OrderActionManager.IsMapFree && user.CurrentMap != MapType.BeachParty) return false;
        // The loading screen is still opening: they don't know yet that the player has come home.
        if (LoadingTips.Instance.Alive() is { Object.Active: true }) return true;
        var map = user.CurrentMap;
        // Which events are on will be known in a moment. Until then nobody takes leave, for he may come back at once, and nothing new begins.
        if (GameServerHelper.Instance is { IsAskingForEvents: true }) return true;
        // What the player knows comes first, with its prizes and its end. Then something new may begin.
        if (CheckMapSceneAutoShow(map, known: true)) return true;
        if (IsAboutToEnd) return true;
        if (CheckMapSceneAutoShow(map, known: false)) return true;
        if (!_isNoBlockAutoShowTriggered)
        {
            ShowOnceAtHome(map);
            _isNoBlockAutoShowTriggered = true;
        }
        // The player watches what he has won, or is about to. Nothing comes before that, least of all an offer.
        if (ActivityEntry.hasAnimatingEntry) return true;
        for (var i = 0; i < Controllers.Count; i++)
            if (Controllers.GetAt(i).Value.CheckFinalMapSceneAutoShow(map)) return true;
        return false;
    }

    bool CheckMapSceneAutoShow(MapType map, bool known)
    {
        for (var i = 0; i < Controllers.Count; i++)
            if (Controllers.GetAt(i).Value is var controller && controller.GetUserModel().isOpenCutsceneFinished == known && controller.CheckMapSceneAutoShow(map)) return true;
        return false;
    }

    bool IsAboutToEnd
    {
        get
        {
            for (var i = 0; i < Controllers.Count; i++)
                if (Controllers.GetAt(i).Value.IsAboutToClose) return true;
            return false;
        }
    }

    // Apart, since what it remembers for this would be made in each frame.
    void ShowOnceAtHome(MapType map) => TellAll(controller => controller.CheckNoBlockMapSceneAutoShow(map));
}
