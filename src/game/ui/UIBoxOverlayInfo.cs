namespace Brisklume;

/// <summary>What veil a box wants over the screen behind it, and what a touch there does.</summary>
public sealed class UIBoxOverlayInfo : Component
{
    public float alphaValue = 100f / 255;

    /// <summary>Dark behind a box, and bright behind what is won.</summary>
    public Color color = Color.Parse("#2e120a");

    [Runtime] public Action? BoxOverlayClick;

    protected override void OnEnable() => UIBoxOverlay.StaticUpdateView();
    protected override void OnDisable() => UIBoxOverlay.StaticUpdateView();

    public void ActiveBoxOverlayClick() => BoxOverlayClick?.Invoke();
}
