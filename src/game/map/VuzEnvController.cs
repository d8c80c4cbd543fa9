using WqKit;

namespace Brisklume;

public enum VuzEnvStatus { None, Normal, Task, Editer, Cutscene, Visit, CharacterInfo, Social, BeachPartyMap }

/// <summary>Owns the map scene: which map there is, and what may be seen and touched on it.</summary>
public sealed partial class VuzEnvController : Component
{
    /// <summary>Raised with the new status.</summary>
    public const string StatusUpdateEvent = "VuzEnvControllerStatusUpdateEvent";
    public const string InitFinishedEvent = "VuzEnvControllerInitFinishedEvent";

    /// <summary>What the counters above the map show: all that the player owns, and at the beach no stars.</summary>
    static readonly UserInfoParams Counters = new() { showHeart = true, showHeartPlus = true, showGold = true, showGoldPlus = true, showStar = true },
        BeachCounters = new() { showHeart = true, showHeartPlus = true, showGold = true, showGoldPlus = true };

    public static VuzEnvController? current { get; private set; }

    /// <summary>The map's own interface, hidden while the start screen is still above it.</summary>
    public Canvas uiRoot;
    public MapCamera mapCamera;

    string _editerSkinId = "";

    public VuzEnvStatus LastStatus { get; private set; }

    public VuzEnvStatus Status
    {
        get;
        set
        {
            (LastStatus, field) = (field, value);
            UserInfo.Current.Alive()?.SetBase(value switch
            {
                VuzEnvStatus.Cutscene or VuzEnvStatus.Visit => null,
                VuzEnvStatus.BeachPartyMap => BeachCounters,
                _ => Counters,
            });
            UpdateOperable();
            EventManager.ExecuteEvent(StatusUpdateEvent, value);
        }
    }

    /// <summary>The map whose way in the newest task has opened, until it was shown.</summary>
    public string newOpenMap { get; set; } = "";

    protected override void OnCreate()
    {
        current = this;
        EventManager.RegisterEvent<WqJSONObject?>(GameServerHelper.VisitFinishedEvent, OnVisitInitEnd);
        EventManager.RegisterEvent(UIBoxOverlay.UIBoxOverlayInfoChangedEvent, OnBoxesChanged);
        EventManager.RegisterEvent<string>(TaskInfo.NewTaskEvent, OnNewTaskEvent);
        EventManager.RegisterEvent<string>(CutsceneManager.EventCutsceneTrigger, OnEventCutSceneTrigger);
        EventManager.RegisterEvent<string, SkinCustomizePanelEntry>(SkinCustomizePanel.UpdateEditerSkinEvent, UpdateEditerSkin);
        StartRoutine(LoadMap(first: true, OnMapLoadFinished));
        InitScene(false);
    }

    protected override void OnDestroy()
    {
        EventManager.UnregisterEvent<WqJSONObject?>(GameServerHelper.VisitFinishedEvent, OnVisitInitEnd);
        EventManager.UnregisterEvent(UIBoxOverlay.UIBoxOverlayInfoChangedEvent, OnBoxesChanged);
        EventManager.UnregisterEvent<string>(TaskInfo.NewTaskEvent, OnNewTaskEvent);
        EventManager.UnregisterEvent<string>(CutsceneManager.EventCutsceneTrigger, OnEventCutSceneTrigger);
        EventManager.UnregisterEvent<string, SkinCustomizePanelEntry>(SkinCustomizePanel.UpdateEditerSkinEvent, UpdateEditerSkin);
        if (ReferenceEquals(current, this)) current = null;
    }

    void OnBoxesChanged()
    {
        if (GameManager.Instance is { IsActiveMapScene: true }) UpdateOperable();
    }

    void OnNewTaskEvent(string task)
    {
        if (AreaConfig.Current.mapEntrance.Values.FirstOrDefault(area => area.activeTask == task) is { } area) newOpenMap = area.MapType;
    }

    /// <summary>A chapter of the story introduces people, and tells something about them.</summary>
    static void OnEventCutSceneTrigger(string chapter)
    {
        if (EventConfig.Current.GetConfigItem(chapter) is not { } item) return;
        var characters = Player!.GetDataModel<CharacterInfoUserModel>();
        characters?.UnlockCharactors(item.unlockCharactors);
        characters?.UnlockFunFacts(item.unlockFacts);
    }

    /// <summary>The choice among the looks of a thing has opened, or with an empty id closed.</summary>
    void UpdateEditerSkin(string skinId, SkinCustomizePanelEntry entry)
    {
        _editerSkinId = skinId;
        UpdateOperable();
    }

    /// <summary>The player looks at his map, and nothing else is going on.</summary>
    public static bool IsIdle => current.Alive() is { Status: VuzEnvStatus.Normal } && !UIBoxOverlay.HasBox && TutorialManager.Current?.CurrTutorial == null;

    /// <summary>Whether the player may move the map, and whether it lives.</summary>
    public void UpdateOperable()
    {
        var free = Status is VuzEnvStatus.Normal or VuzEnvStatus.Visit or VuzEnvStatus.BeachPartyMap || Status == VuzEnvStatus.Editer && _editerSkinId == "";
        mapCamera.Operable = free && !UIBoxOverlay.HasBox && CutsceneManager.Current?.Has(CutsceneStartType.Block) != true && TutorialManager.Current?.IsShown != true;
        _mapManager.Alive()?.SetPause(Status is not (VuzEnvStatus.Normal or VuzEnvStatus.Visit or VuzEnvStatus.BeachPartyMap) || UIBoxOverlay.HasBox);
    }

    /// <summary>Beneath the start screen the map waits until the player comes.</summary>
    void OnMapLoadFinished()
    {
        var below = GameManager.Instance is { isLauncherScene: true };
        if (below) Scenes.SetActive(Object.Scene!);
        else
        {
            InitScene(true);
            GameServerHelper.Instance.Alive()?.GetFriendList();
        }
        MailManager.current.RequestMailList(below);
    }

    /// <summary>Shows or hides the map; shown, it begins.</summary>
    public void InitScene(bool show)
    {
        uiRoot.Object.SetActive(show);
        // The start screen has a camera of its own, and would hide all that this one draws.
        mapCamera.camera.Enabled = show || GameManager.Instance is not { isLauncherScene: true };
        if (!show) return;
        var map = Player!.CurrentMap;
        var isNewPlayer = IsNewPlayer;
        Status = map == MapType.BeachParty ? VuzEnvStatus.BeachPartyMap : isNewPlayer ? VuzEnvStatus.Cutscene : VuzEnvStatus.Normal;
        UIManager.Instance!.SetCanvas(uiRoot);
        BubbleExtension.SetBubbleParent(UIManager.Instance.GetHolderByType(UIHolderType.HUD));
        SoundManager.PlayMapBGM(map);
        BeginMap();
        EventManager.ExecuteEvent(InitFinishedEvent);
        OrderActionManager.RegisterAction(new OrderActionFacebookConnectAward());
        OrderActionManager.RegisterAction(new OrderActionPurchaseNotice());
        OrderActionManager.RegisterAction(new OrderActionUserSyncChoose());
        OrderActionManager.RegisterAction(new OrderActionDeepLinkAward());
        OrderActionManager.RegisterAction(new OrderActionUnlockProp());
        OrderActionManager.RegisterAction(new OrderActionVersonUpdateMailBox());
        OrderActionManager.RegisterAction(new OrderActionTaskUpdateShow());
        OrderActionManager.RegisterAction(new OrderActionEvaluationBox());
        OrderActionManager.RegisterAction(new OrderActionDailyBonus());
        OrderActionManager.RegisterAction(ActivityManager.Instance);
        OrderActionManager.RegisterAction(PromotionManager.Instance);
        if (isNewPlayer) TellHowItBegan();
    }

    /// <summary>What happens whenever a map begins, wherever the player comes from.</summary>
    void BeginMap()
    {
        _mapManager.Alive()?.Init();
        EventCutsceneTrigger.Current.Alive()?.OnMapEntered();
        OrderActionManager.RegisterAction(new OrderActionBuildingCutscene());
        OrderActionManager.RegisterAction(new OrderActionBonusLevel());
    }

    /// <summary>The first scene of the story, before anything is asked of the player.</summary>
    const string Arrival = "Arrival";

    static bool IsNewPlayer =>
        GameConfig.Instance is { enableTutor: true } && Player is { CurrentMap: MapType.House, CurrMaxLevel: 0 } user &&
        !user.IsEventPlayed(Arrival) && user.GetTasks(TaskStatus.Build, TaskStatus.Finish).Count == 0;

    void TellHowItBegan()
    {
        if (CutsceneManager.Current?.Play(Arrival, CutsceneStartType.Event) is { } scene)
        {
            scene.Finished += static _ => Player!.SetEventIsPlayed(Arrival);
            Player!.GetDataModel<CharacterInfoUserModel>()?.UnlockCharactors(scene.Actors);
        }
        else Status = VuzEnvStatus.Normal;
    }
}
