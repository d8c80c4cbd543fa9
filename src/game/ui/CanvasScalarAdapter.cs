namespace Brisklume;

/// <summary>Belongs to a canvas that turns with the screen. Canvases fit themselves, so it has nothing left to do.</summary>
public sealed class CanvasScalarAdapter : Component
{
    [Runtime] public Canvas? canvasScaler;

    protected override void OnCreate() => canvasScaler = Get<Canvas>();

    public void OrientationChanged(bool isLandscape) { }
}
