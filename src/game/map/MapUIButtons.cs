using WqKit;

namespace Brisklume;

/// <summary>The buttons over a map on which nothing else is going on. They make room for boxes.</summary>
public abstract class MapUIButtons : MapUIBase
{
    readonly List<UIElementEffect> _effects = [];
    bool _hasBox;

    protected override void OnCreate()
    {
        base.OnCreate();
        EventManager.RegisterEvent(UIBoxOverlay.UIBoxOverlayInfoChangedEvent, OnUIBoxOverlayInfoChangedEvent);
        Object.CollectInChildren(_effects);
        _hasBox = UIBoxOverlay.HasBox;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        EventManager.UnregisterEvent(UIBoxOverlay.UIBoxOverlayInfoChangedEvent, OnUIBoxOverlayInfoChangedEvent);
    }

    public override void Show()
    {
        base.Show();
        foreach (var effect in _effects) effect.ShowAnim();
    }

    float PlayHideAnimation()
    {
        var longest = 0f;
        foreach (var effect in _effects) longest = MathF.Max(longest, effect.HideAnim());
        return longest;
    }

    public override void Hide(VuzEnvStatus status, string cutscene, CutsceneStartType type) => Hide(PlayHideAnimation(), status, cutscene, type);

    /// <summary>They come back after the last box.</summary>
    void OnUIBoxOverlayInfoChangedEvent()
    {
        if (!IsActive || _hasBox == UIBoxOverlay.HasBox) return;
        _hasBox = UIBoxOverlay.HasBox;
        if (_hasBox) PlayHideAnimation();
        else Show();
    }

    /// <summary>They aren't making room for what one of them has opened.</summary>
    protected bool IsFree => IsActive && !UIBoxOverlay.HasBox;
}
