using WqKit;

namespace Brisklume;

/// <summary>
/// Ducklings play hide-and-seek. Some hide on the map, each day at other places, and one comes along with each level that the player wins. For every
/// five that he brings home, their mother thanks him with an hour of lives.
/// </summary>
public sealed class FindDucksActivityController : MapActivityController
{
    public const int REWARD_DUCK_COUNT = MapFindsEntry.Full, ENEGY_TIME = 3600, MAX_DUCK_COUNT_ONE_DAY = 120;

    const string LevelReward = "Assets/Art/AbResources/Activity/DailyEventFindingDucks/LvRewarDuckInfo";

    public static readonly SystemAwardItem ENEGY_AWARD_ITEM = new(SysteItemType.UnlimitEnergy, 0, ENEGY_TIME);

    readonly FindDucksActivityUserModel _userModel = new();

    /// <summary>The counter of lives waits for each hour until the player has seen it.</summary>
    readonly List<Action> _delayInfoEnergys = [];

    bool _needShowLevelRewardUI;

    protected override string SceneFile => "DailyEventFindingDucks";
    protected override string OpeningScene => "E_DailyEvent_FoundDucks_Start";
    protected override string ClosingScene => "E_DailyEvent_FoundDucks_End";
    protected override string ThingName => "DuckMother";

    public override ActivityType GetActivityType() => ActivityType.DailyEvent_Ducks;
    public override FindDucksActivityUserModel GetUserModel() => _userModel;
    public override string LvBtnPicture => IsDayOver ? "" : "Events/event_ducks";

    protected override void ShowMainBox(bool automatic) => PopupPanelManager.Current?.ShowFindDucksActivityMainUI(automatic);

    MapFindsEntry? Entry => ActivityEntry.Of(GetActivityType()) as MapFindsEntry;

    /// <summary>So many have come home that all others stay in bed until tomorrow.</summary>
    bool IsDayOver => _userModel.ducksCountOneDay >= MAX_DUCK_COUNT_ONE_DAY;

    public override void Init()
    {
        base.Init();
        EventManager.RegisterEvent<Vector2, string>(FindDucksActivityMapDucksManager.FoundADuckInMapEvent, FoundADuckInMap);
    }

    public override void OnClosed()
    {
        EventManager.UnregisterEvent<Vector2, string>(FindDucksActivityMapDucksManager.FoundADuckInMapEvent, FoundADuckInMap);
        if (_userModel.isClosed) FindDucksActivityMapDucksManager.Reset();
        // Nobody will thank any more.
        if (_userModel.isCloseCutsceneFinished) ClearDelayInfos();
        base.OnClosed();
    }

    // ---- ducklings that come along

    public override bool GetIsShowAwardsInLevel() => CountsLevel && !IsDayOver;

    public override void OnLevelStart()
    {
        base.OnLevelStart();
        _needShowLevelRewardUI = false;
        _userModel.isOncePlayedLevel |= CountsLevel;
    }

    public override void OnLevelWin()
    {
        if (!CountsLevel || IsDayOver) return;
        _needShowLevelRewardUI = true;
        Gain();
    }

    void Gain()
    {
        _userModel.ducksCache++;
        _userModel.ducksCountOneDay++;
        Changed();
    }

    public override string TakeLevelReward()
    {
        var panel = _needShowLevelRewardUI ? LevelReward : "";
        _needShowLevelRewardUI = false;
        return panel;
    }

    public override void OnEnteredLevelScene()
    {
        UpdateDucksCountAndCheckSendAwards();
        ClearDelayInfos();
    }

    public override void OnEnteredMapScene()
    {
        _needShowLevelRewardUI = false;
        base.OnEnteredMapScene();
        for (var i = 0; i < _userModel.ducksCache; i++) Entry?.AddOne();
        UpdateDucksCountAndCheckSendAwards();
    }

    // ---- ducklings on the map

    static bool IsAtHome => VuzEnvController.current.Alive() is { Status: not VuzEnvStatus.Visit };

    protected override void UpdateThing()
    {
        base.UpdateThing();
        // She isn't in the way of what else the player looks at.
        if (IsThingSeen) Thing?.Object.SetActive(IsPlayingScene || VuzEnvController.current is { Status: VuzEnvStatus.Normal });
        UpdateMapDucks();
    }

    void UpdateMapDucks()
    {
        if (FindDucksActivityMapDucksManager.Of<FindDucksActivityMapDucksManager>() is not { } ducks) return;
        // They hide where the story has come to.
        if (IsRunning && !IsDayOver && IsAtHome && User is { } user && user.CurrentMap == user.CurrentTopMap) ducks.Show();
        else ducks.Hide();
    }

    public override bool Refresh(float delta)
    {
        if (!base.Refresh(delta)) return false;
        HideAnew();
        return true;
    }

    /// <summary>Each day begins with a new game.</summary>
    void HideAnew()
    {
        if (!IsRunning || FindDucksActivityMapDucksManager.Of<FindDucksActivityMapDucksManager>() is not { } ducks) return;
        var isNewDay = TimeManager.Instance!.IsCrossDayLocal(_userModel.lastPutDucksTime, false);
        if (isNewDay)
        {
            (_userModel.lastPutDucksTime, _userModel.ducksCountOneDay, _userModel.hasAlertedMaxDuckCount) = (TimeUtil.GetUTCTimestamp(true), 0, false);
            Changed();
        }
        if (!isNewDay && ducks.CurrentEggPoints.Count > 0) return;
        ducks.Refresh();
        UpdateMapDucks();
    }

    void FoundADuckInMap(Vector2 screen, string skin)
    {
        if (IsDayOver) return;
        Gain();
        MapFindsEntry.Fetch(GetActivityType(), "Events/FlyingDuckling", skin, "Ducks_FlyCurve1", screen, OnMapDuckFlyComplete);
        if (IsDayOver) UpdateMapDucks();
    }

    void OnMapDuckFlyComplete()
    {
        Entry?.AddOne();
        UpdateDucksCountAndCheckSendAwards();
    }

    // ---- what they bring

    /// <summary>All who are on their way are back with their mother. The fifth brings something.</summary>
    public void UpdateDucksCountAndCheckSendAwards()
    {
        if (_userModel.ducksCache == 0) return;
        (_userModel.ducksCount, _userModel.ducksCache) = (_userModel.ducksCount + _userModel.ducksCache, 0);
        for (; _userModel.DucksInNest >= REWARD_DUCK_COUNT; _userModel.awardReceivedCount++)
            _delayInfoEnergys.AddRange(OpenGiftView.GrantUnseen([ENEGY_AWARD_ITEM], TrackGotSource.FindDucksActivity));
        Changed();
    }

    /// <summary>Hours that the player has, but hasn't seen yet.</summary>
    public int GetDelayInfoEnergyCount => _delayInfoEnergys.Count;

    public void ClearDelayInfos()
    {
        foreach (var release in _delayInfoEnergys) release();
        _delayInfoEnergys.Clear();
    }

    public override bool CheckMapSceneAutoShow(MapType map)
    {
        if (map is not (MapType.House or MapType.Island) || IsPlayingScene) return false;
        // The last ones are counted first, and their mother says thank you before she goes.
        return _userModel.isClosed && (ActivityEntry.hasAnimatingEntry || ShowThanks()) || base.CheckMapSceneAutoShow(map);
    }

    public override bool CheckFinalMapSceneAutoShow(MapType map) => map is MapType.House or MapType.Island && (ShowThanks() || ShowMaxDuckCountAlert());

    bool ShowThanks()
    {
        if (_delayInfoEnergys.Count == 0) return false;
        PopupPanelManager.Current!.ShowFindDucksActivityMapEnegyUI();
        return true;
    }

    bool ShowMaxDuckCountAlert()
    {
        if (!IsRunning || !IsDayOver || _userModel.hasAlertedMaxDuckCount || _userModel.ducksCache > 0) return false;
        _userModel.hasAlertedMaxDuckCount = true;
        Changed();
        PopupPanelManager.Current!.ShowAlert(PopupPanelType.Alert_BeachActivityClose, new AlertInfo { content = LangConfig.Current.GetLangByKey("DailyEvent_Ducks_tippop") }, AlertType.OK);
        return true;
    }

    // ---- her scenes

    protected override void OnOpened()
    {
        (Thing as DuckMomAnimal)?.InitDuckMom();
        base.OnOpened();
    }

    protected override void OnEnding() => (Thing as DuckMomAnimal)?.InitDuckMom();
}
