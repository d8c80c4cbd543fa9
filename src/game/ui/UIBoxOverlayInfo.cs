namespace Brisklume;

/// <summary>How dark a box wants the screen behind it, and what a touch there does.</summary>
public sealed class UIBoxOverlayInfo : Component
{
    public float alphaValue = 100f / 255;

    [Runtime] public Action? BoxOverlayClick;

    protected override void OnEnable() => UIBoxOverlay.StaticUpdateView();
    protected override void OnDisable() => UIBoxOverlay.StaticUpdateView();

    public void ActiveBoxOverlayClick() => BoxOverlayClick?.Invoke();
}
