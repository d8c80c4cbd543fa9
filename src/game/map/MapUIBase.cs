using WqKit;

namespace Brisklume;

/// <summary>A panel of the map's interface, shown while the map has its status. Leaving, it hands over to the next, and perhaps to a scene of the story.</summary>
public abstract class MapUIBase : Component
{
    public VuzEnvStatus vuzEnvStatus;

    Routine? _hideAction;

    /// <summary>It is there, and not about to go.</summary>
    public bool IsActive => Object.ActiveSelf && _hideAction is null or { Done: true };

    protected override void OnCreate() => EventManager.RegisterEvent<VuzEnvStatus>(VuzEnvController.StatusUpdateEvent, OnVuzEnvStatusChanged);
    protected override void OnDestroy() => EventManager.UnregisterEvent<VuzEnvStatus>(VuzEnvController.StatusUpdateEvent, OnVuzEnvStatusChanged);

    public virtual void Show()
    {
        _hideAction?.Stop();
        _hideAction = null;
    }

    public virtual void Hide(VuzEnvStatus status, string cutscene, CutsceneStartType type) => Hide(0, status, cutscene, type);

    /// <summary>Goes after some seconds.</summary>
    public virtual void Hide(float delay, VuzEnvStatus status, string cutscene, CutsceneStartType type)
    {
        if (!Object.Active) HideFinish(status, cutscene, type);
        else _hideAction = After(delay, () => HideFinish(status, cutscene, type));
    }

    protected virtual void OnVuzEnvStatusChanged(VuzEnvStatus status)
    {
        var match = status == vuzEnvStatus;
        if (match == IsActive) return;
        Object.SetActive(match);
        if (match) Show();
    }

    void HideFinish(VuzEnvStatus status, string cutscene, CutsceneStartType type)
    {
        // A scene that has begun meanwhile keeps the map, unless this one brings its own.
        if (cutscene != "" || CutsceneManager.Current.Alive()?.Has(CutsceneStartType.Block) != true) VuzEnvController.current.Alive()?.Status = status;
        CutsceneManager.Current.Alive()?.Play(cutscene, type);
        Object.SetActive(false);
        _hideAction = null;
    }
}
