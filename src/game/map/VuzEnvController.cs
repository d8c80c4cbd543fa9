using WqKit;

namespace Brisklume;

public enum VuzEnvStatus { None, Normal, Task, Editer, Cutscene, Visit, CharacterInfo, Social, BeachPartyMap }

/// <summary>Owns the map scene: what may be seen and touched there.</summary>
[Unbuilt("the map's statuses, its interface, visits and story")]
public sealed class VuzEnvController : Component
{
    public static VuzEnvController? current { get; private set; }

    /// <summary>The map's own interface, hidden while the start screen is still above it.</summary>
    public Canvas uiRoot;
    public Camera? mapCamera;

    /// <summary>Raised with the new status.</summary>
    public const string StatusUpdateEvent = "VuzEnvControllerStatusUpdateEvent";

    /// <summary>The map shows all that the player owns.</summary>
    static readonly UserInfoParams Counters = new() { showHeart = true, showHeartPlus = true, showGold = true, showGoldPlus = true, showStar = true };

    public VuzEnvStatus Status
    {
        get;
        set
        {
            field = value;
            EventManager.ExecuteEvent(StatusUpdateEvent, value);
        }
    }

    public bool IsVisitAction => false;

    /// <summary>The player whose island is shown; empty at home.</summary>
    public string visitId => "";

    public void StartVisit(string id) { }

    protected override void OnCreate()
    {
        current = this;
        InitScene(false);
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(current, this)) current = null;
    }

    /// <summary>Beneath the start screen the map waits until the player comes.</summary>
    public void OnMapLoadFinished()
    {
        if (GameManager.Instance is { isLauncherScene: true }) Scenes.SetActive(Object.Scene!);
        else InitScene(true);
    }

    /// <summary>Shows or hides the map; shown, it begins.</summary>
    public void InitScene(bool show)
    {
        uiRoot.Object.SetActive(show);
        // The start screen has a camera of its own, and would hide all that this one draws.
        if (mapCamera != null) mapCamera.Enabled = show || GameManager.Instance is not { isLauncherScene: true };
        if (!show) return;
        Status = VuzEnvStatus.Normal;
        UIManager.Instance!.SetCanvas(uiRoot);
        UserInfo.Current?.SetBase(Counters);
        SoundManager.PlayMapBGM(MapType.House);
        OrderActionManager.RegisterAction(new OrderActionFacebookConnectAward());
        OrderActionManager.RegisterAction(new OrderActionPurchaseNotice());
        OrderActionManager.RegisterAction(new OrderActionUserSyncChoose());
        OrderActionManager.RegisterAction(new OrderActionUnlockProp());
        OrderActionManager.RegisterAction(new OrderActionBonusLevel());
    }

    public void OnLoadingFinishedBeforeAnim(bool fromLauncher) => EventManager.ExecuteEvent("BeforeEnterMapAnimEvent");
    public void OnLoadingFinished() => EventManager.ExecuteEvent("AfterEnterMapAnimEvent");
}
