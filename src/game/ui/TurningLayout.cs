namespace Brisklume;

/// <summary>Makes the layout of its object a row in upright windows and a column in wide ones, or the other way round.</summary>
public sealed class TurningLayout : Component
{
    public LayoutWay wide = LayoutWay.Down, upright = LayoutWay.Right;
    public Vector4 widePadding, uprightPadding;

    protected override void OnEnable()
    {
        DeviceOrientationInfo.instance.orientationChanged += Turn;
        Turn(DeviceOrientationInfo.instance.isLandscape);
    }

    protected override void OnDisable() => DeviceOrientationInfo.instance.orientationChanged -= Turn;

    void Turn(bool isWide)
    {
        if (Get<Layout>() is { } layout) (layout.Way, layout.Padding) = isWide ? (wide, widePadding) : (upright, uprightPadding);
    }
}
