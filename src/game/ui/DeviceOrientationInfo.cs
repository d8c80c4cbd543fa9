/*
 * Compares the window's shape with the last known one in every update and raises an event when
 * they differ. The instance is found in the scenes or made on first use, on an object that is
 * kept.
 */
namespace Brisklume;

/// <summary>Tells when the window turns from upright to wide or back.</summary>
public sealed class DeviceOrientationInfo : Component
{
    static DeviceOrientationInfo? _instance;

    /// <summary>With true for wide.</summary>
    public event Action<bool>? orientationChanged;

    public bool isLandscape { get; private set; }

    public static DeviceOrientationInfo instance
    {
        get
        {
            // A destroyed instance doesn't count as known, so the search begins again.
            if (_instance.Alive() is { } known) return known;
            if (Scenes.FindComponent<DeviceOrientationInfo>() is { } found) return _instance = found;
            var holder = new SceneObject("DeviceOrientationInfo");
            holder.Keep();
            return _instance = holder.Add<DeviceOrientationInfo>();
        }
    }

    protected override void OnCreate()
    {
        _instance = this;
        // Wide is assumed at first, whatever the window is. An upright window therefore raises the
        // event with false in the first update, while a wide one raises nothing.
        isLandscape = true;
        WqKit.WqDebug.Log($"DeviceOrientationInfo awake {(Screen.Landscape ? "LandscapeLeft" : "Portrait")} True");
    }

    protected override void OnUpdate()
    {
        if (isLandscape == Screen.Landscape) return;
        isLandscape = Screen.Landscape;
        orientationChanged.Tell(isLandscape);
    }

    protected override void OnDestroy() => orientationChanged = null;

    // Whoever needs to know listens to the event.
    public void OrientationChangedCallBack(bool isLandscape) { }
    public void ShowErrorText(string message) { }
}
