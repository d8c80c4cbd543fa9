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

    public VuzEnvStatus Status { get; private set; }
    public bool IsVisitAction => false;

    protected override void OnCreate()
    {
        current = this;
        Scenes.SetActive(Object.Scene!);
        InitScene(GameManager.Instance is { isMapScene: true });
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(current, this)) current = null;
    }

    /// <summary>Shows or hides the map; shown, it begins.</summary>
    public void InitScene(bool show)
    {
        uiRoot.Object.SetActive(show);
        if (mapCamera != null) mapCamera.Enabled = show;
        if (!show) return;
        Status = VuzEnvStatus.Normal;
        UIManager.Instance!.SetCanvas(uiRoot);
        SoundManager.PlayMapBGM(MapType.House);
        OrderActionManager.RegisterAction(new OrderActionFacebookConnectAward());
        OrderActionManager.RegisterAction(new OrderActionPurchaseNotice());
        OrderActionManager.RegisterAction(new OrderActionUserSyncChoose());
    }

    public void OnLoadingFinishedBeforeAnim(bool fromLauncher) => EventManager.ExecuteEvent("BeforeEnterMapAnimEvent");
    public void OnLoadingFinished() => EventManager.ExecuteEvent("AfterEnterMapAnimEvent");
}
