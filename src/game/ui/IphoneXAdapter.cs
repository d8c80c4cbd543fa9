namespace Brisklume;

/// <summary>The part of a screen that a notch leaves free. Nothing here moves unless the platform says that there is one.</summary>
public sealed class IphoneXAdapterManager : Component
{
    public readonly record struct Area(float x, float y, float width, float height);

    public static Area LANDSCAPE_SAFE_AREA = new(132, 63, 2172, 1062);
    public static int SCREEN_WIDTH = Screen.Width, SCREEN_HEIGHT = Screen.Height;
    public static bool isIphoneX;

    static IphoneXAdapterManager() => Runner.Resetting += static () => isIphoneX = false;

    protected override void OnCreate()
    {
        Object.Keep();
        (SCREEN_WIDTH, SCREEN_HEIGHT) = (Screen.Width, Screen.Height);
    }
}

/// <summary>Fits a rectangle into the free part.</summary>
public sealed class IphoneXAdapterBounds : Component
{
    IphoneXAdapterManager.Area lastSafeArea;

    public static IphoneXAdapterManager.Area GetSafeArea() => IphoneXAdapterManager.LANDSCAPE_SAFE_AREA;

    protected override void OnUpdate()
    {
        if (IphoneXAdapterManager.isIphoneX && Object.Rect != null && GetSafeArea() != lastSafeArea) ApplySafeArea(GetSafeArea());
    }

    public void ApplySafeArea(IphoneXAdapterManager.Area area)
    {
        var screen = new Vector2(IphoneXAdapterManager.SCREEN_WIDTH, IphoneXAdapterManager.SCREEN_HEIGHT);
        Object.Rect!.AnchorMin = new Vector2(area.x, area.y) / screen;
        Object.Rect.AnchorMax = new Vector2(area.x + area.width, area.y + area.height) / screen;
        lastSafeArea = area;
    }
}

/// <summary>Moves a rectangle once, away from the notch.</summary>
public sealed class IphoneXAdapterAnchorPosition : Component
{
    public float offsetX, offsetY;

    protected override void OnCreate()
    {
        if (IphoneXAdapterManager.isIphoneX && Object.Rect is { } rect) rect.At += new Vector2(offsetX, offsetY);
    }
}

/// <summary>Marks rectangles that need no fitting of their own.</summary>
public sealed class IphoneXAdapter : Component
{
    public bool adapteY = true, adapteX = true;
    public Vector2 offsetMin, offsetMax;

    public static IphoneXAdapterManager.Area GetSafeArea() => IphoneXAdapterManager.LANDSCAPE_SAFE_AREA;
    public void ApplySafeArea(IphoneXAdapterManager.Area area, SceneObject panel) { }
}
