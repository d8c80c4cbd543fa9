using WqKit;

namespace Brisklume;

/// <summary>
/// The veil that all boxes share. It lies right beneath the topmost box, takes the touches beside it, and fades away
/// with the last one. Whether it lies beneath a box is the game's test for whether one is open.
/// </summary>
public sealed class UIBoxOverlay : Component, UICacheInfo
{
    public const string UIBoxOverlayInfoUpdateEvent = "UIBoxOverlayInfoUpdate";
    public const string UIBoxOverlayInfoChangedEvent = "UIBoxOverlayInfoChangedEvent";

    ModalOverlay _overlay;
    ImageFade _imageFade;
    UIBoxOverlayInfo? _lastUIBoxOverlayInfo;

    /// <summary>Parts of the way to another colour, in a second.</summary>
    const float TintSpeed = 12;

    public static UIBoxOverlay? Current => UIManager.IsInstantiated ? UIManager.Instance!.GetCacheGameObject<UIBoxOverlay>() : null;

    public static UIBoxOverlayInfo? Top => Current?._lastUIBoxOverlayInfo;

    public static bool HasBox => Top != null;

    UIHolderType UICacheInfo.HolderType => UIHolderType.Box;
    bool UICacheInfo.GlobalCache => true;
    SceneObject UICacheInfo.CacheGameObject => Object;

    protected override void OnCreate()
    {
        if (!UIManager.Instance!.AddCacheGameObject(this)) return;
        _overlay = Object.GetOrAdd<ModalOverlay>();
        _overlay.color = Color.White;
        _overlay.clickHandler = OverlayClickHandler;
        _imageFade = Object.GetOrAdd<ImageFade>();
    }

    public static void StaticUpdateView() => Current?.UpdateView();

    public void OverlayClickHandler() => _lastUIBoxOverlayInfo.Alive()?.ActiveBoxOverlayClick();

    /// <summary>Enter is for the topmost box, unless it is needed elsewhere: in a text, or by a button that was used before.</summary>
    protected override void OnUpdate()
    {
        if (_lastUIBoxOverlayInfo.Alive() is { } top) Tint(top.color, MathF.Min(1, Clock.Delta * TintSpeed));
        if (Input.Pressed(Key.Enter) && Control.Focused == null && !UIManager.IsCovered) _lastUIBoxOverlayInfo.Alive()?.Get<PopupPanel>()?.Enter();
    }

    /// <summary>Finds the topmost box and lies down beneath it.</summary>
    public void UpdateView()
    {
        if (_overlay is null || Object.Parent is not { } holder) return;
        var previous = _lastUIBoxOverlayInfo.Alive();
        _lastUIBoxOverlayInfo = null;
        for (var i = holder.Children.Count - 1; i >= 0 && _lastUIBoxOverlayInfo is null; i--)
            if (holder.Children[i].Get<UIBoxOverlayInfo>() is { Live: true } info) _lastUIBoxOverlayInfo = info;
        if (_lastUIBoxOverlayInfo is { } top)
        {
            _imageFade.AlpValue = top.alphaValue;
            if (previous == null) Tint(top.color, 1);
            // Ends a fade that would switch the overlay off, so this must come before switching it on.
            _imageFade.StopActionAnim();
            _imageFade.FadeInAnim(null, false);
            Object.SiblingIndex = int.MaxValue;
            top.Object.SiblingIndex = int.MaxValue;
            Object.SetActive(true);
            if (Control.Focused is { } focused && !focused.Object.IsBelow(top.Object)) Control.Focused = null;
        }
        else if (!_imageFade.FadeOutAnim(FadeOutAnim)) Object.SetActive(false);
        EventManager.ExecuteEvent(UIBoxOverlayInfoUpdateEvent);
        if (_lastUIBoxOverlayInfo != previous) EventManager.ExecuteEvent(UIBoxOverlayInfoChangedEvent);
    }

    /// <summary>From the colour of one box to that of the next: a sudden change would flash.</summary>
    void Tint(Color to, float part)
    {
        if (Object.Get<Image>() is { } view) view.Color = Color.Lerp(view.Color, to, part).WithAlpha(view.Color.A);
    }

    public void FadeOutAnim() => Object.SetActive(false);
}
