namespace WqKit;

/// <summary>
/// Fits the camera on its object to the screen, so that the designed picture is always all to be seen, and tells everybody
/// the new size.
/// </summary>
public sealed class CameraAdapter : Component
{
    public const string CAMERA_ADAPTOR_SIZE_CHANGED = "CAMERA_ADAPTOR_SIZE_CHANGED";

    const float WidestCovered = 16f / 9;

    public float pixelsPerUnit = 100;

    /// <summary>In pixels, for a screen that stands upright; on a wide one they change places.</summary>
    public float designWidth, designHeight;

    /// <summary>A canvas that is fitted by the same rule.</summary>
    public Canvas? canvasScaler;

    /// <summary>What is seen, in units of the world.</summary>
    public Vector2 cameraSize { get; private set; }

    /// <summary>Half the height of the design, in units of the world.</summary>
    public float designCameraSize { get; private set; }

    Camera? _mainCamera;

    protected override void OnCreate()
    {
        _mainCamera = Get<Camera>();
        if (designWidth == 0 || designHeight == 0 || _mainCamera == null)
        {
            Enabled = false;
            return;
        }
        designCameraSize = designHeight * 0.5f / pixelsPerUnit;
        if (canvasScaler != null) (canvasScaler.Reference, canvasScaler.PixelsPerUnit) = (new(designWidth, designHeight), pixelsPerUnit);
        Screen.Resized += RefreshCameraAndUI;
        RefreshCameraAndUI();
    }

    protected override void OnEnable() => RefreshCameraAndUI();
    protected override void OnDestroy() => Screen.Resized -= RefreshCameraAndUI;

    public void RefreshCameraAndUI()
    {
        if (_mainCamera == null) return;
        var (a, b) = Screen.Width > Screen.Height ? (designHeight, designWidth) : (designWidth, designHeight);
        var screen = (float)Screen.Width / Screen.Height;
        var wider = Screen.Width / a >= Screen.Height / b;
        cameraSize = wider
            ? new Vector2(a, screen > WidestCovered ? a / WidestCovered : a / screen) / pixelsPerUnit
            : new Vector2(b * screen, b) / pixelsPerUnit;
        if (canvasScaler != null) canvasScaler.Match = wider ? 0 : 1;
        _mainCamera.Size = cameraSize.Y * 0.5f;
        EventManager.ExecuteEvent(CAMERA_ADAPTOR_SIZE_CHANGED, _mainCamera);
    }

    /// <summary>Keeps something as far from the screen's upper edge as it was designed to be from the design's.</summary>
    public void SetAdaptedPosBaseScreen(SceneObject o, float y) =>
        o.LocalPosition = o.LocalPosition with { Y = designCameraSize + y - (_mainCamera?.Size ?? designCameraSize) };

    /// <summary>The camera's size for an upright screen of so many pixels.</summary>
    public float CameraSizeBaseScreen(float width, float height) =>
        (width / designWidth >= height / designHeight ? designWidth / (width / height) : designHeight) / pixelsPerUnit * 0.5f;

    /// <summary>How much narrower than the design the screen is; 0 when it isn't.</summary>
    public float cameraScales => designWidth / designHeight is var a && (float)Screen.Width / Screen.Height is var s && s < a ? a / s : 0;
}
