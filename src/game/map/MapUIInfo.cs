using WqKit;

namespace Brisklume;

/// <summary>Holds the panels that lie over the map, one at a time: the tasks, and whatever has a tab beside them.</summary>
public sealed class MapUIInfo : PopupPanel, UICacheInfo
{
    public UIElementEffect backButton;

    /// <summary>A tab for each panel, in the same order.</summary>
    public Toggle[] toggles = [];
    public MapUIBase[] mapUIs = [];

    /// <summary>Lies over all and swallows touches while something must not be disturbed.</summary>
    public SceneObject uiEventBlocker;

    bool _blockEscape;
    int _activeIndex = -1;

    public static MapUIInfo? Current => UIManager.IsInstantiated ? UIManager.Instance!.GetCacheGameObject<MapUIInfo>() : null;

    UIHolderType UICacheInfo.HolderType => UIHolderType.Box;
    bool UICacheInfo.GlobalCache => false;
    SceneObject UICacheInfo.CacheGameObject => Object;

    bool Contains(VuzEnvStatus status) => Array.Exists(mapUIs, panel => panel.vuzEnvStatus == status);

    protected override void OnCreate()
    {
        base.OnCreate();
        EventManager.RegisterEvent<VuzEnvStatus>(VuzEnvController.StatusUpdateEvent, OnVuzEnvStatusChanged);
        foreach (var (i, toggle) in toggles.Index())
            toggle.Changed += on =>
            {
                if (on) Choose(i);
            };
        UIManager.Instance!.AddCacheGameObject(this);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        EventManager.UnregisterEvent<VuzEnvStatus>(VuzEnvController.StatusUpdateEvent, OnVuzEnvStatusChanged);
    }

    void OnVuzEnvStatusChanged(VuzEnvStatus status)
    {
        if (Contains(status) == Object.ActiveSelf) return;
        // Its panels block it again where they have to.
        if (Contains(status)) SetUIEventState(true);
        Object.SetActive(Contains(status));
        if (Object.ActiveSelf) Show(status);
    }

    void Show(VuzEnvStatus status)
    {
        GameServerHelper.Instance.Alive()?.GetVisitCount();
        GameServerHelper.Instance.Alive()?.GetFriendList();
        backButton.ShowAnim();
        _activeIndex = Array.FindIndex(mapUIs, panel => panel.vuzEnvStatus == status);
        foreach (var (i, toggle) in toggles.Index())
        {
            // Neighbours come into the story first.
            toggle.Object.SetActive(mapUIs[i].vuzEnvStatus != VuzEnvStatus.Social || GameManager.Instance!.User!.IsActive(GameConfig.VISITING_UNLOCK_TASK));
            toggle.Set(i == _activeIndex, tell: false);
        }
        SetUserInfo(true);
    }

    /// <summary>Goes, and hands over to another status of the map, and perhaps to a scene.</summary>
    public void Hide(VuzEnvStatus status, string cutscene, CutsceneStartType type)
    {
        _blockEscape = true;
        SetUserInfo(false);
        mapUIs[_activeIndex].Hide(backButton.HideAnim(), status, cutscene, type);
    }

    void Choose(int index)
    {
        if (index == _activeIndex) return;
        SoundManager.MapLevelButtonOn();
        mapUIs[_activeIndex].Hide(mapUIs[index].vuzEnvStatus, "", CutsceneStartType.None);
        _activeIndex = index;
    }

    public void OnBackClick()
    {
        if (_blockEscape) return;
        uiEventBlocker.SetActive(true);
        SoundManager.ButtonOff();
        Hide(VuzEnvStatus.Normal, "", CutsceneStartType.None);
    }

    public override bool CanEscape()
    {
        if (_blockEscape) return true;
        if (!base.CanEscape()) return false;
        OnBackClick();
        return true;
    }

    /// <summary>Whether the player may touch anything here, and leave.</summary>
    public void SetUIEventState(bool active)
    {
        uiEventBlocker.SetActive(!active);
        _blockEscape = !active;
    }
}
