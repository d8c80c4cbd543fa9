namespace Stage;

/// <summary>The area that is drawn to, in pixels. Without a window it is the design size.</summary>
public static class Screen
{
    public const int DesignWidth = 1920, DesignHeight = 1080;

    public static int Width { get; private set; } = DesignWidth;
    public static int Height { get; private set; } = DesignHeight;
    public static bool Landscape => Width >= Height;

    /// <summary>Raised when the size has changed.</summary>
    public static event Action? Resized;

    /// <summary>Set by a host that decides for itself at which size it draws.</summary>
    public static Action<int, int>? Resolver { get; set; }

    /// <summary>Asks for the picture to be drawn in so many pixels.</summary>
    public static void SetResolution(int width, int height) => (Resolver ?? Resize)(width, height);

    /// <summary>Whether the window fills the screen; it follows when this is set.</summary>
    public static bool FullScreen
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            FullScreenChanged.Tell();
        }
    }

    public static event Action? FullScreenChanged;

    /// <summary>Set by the window: takes pictures for <see cref="Shoot"/>.</summary>
    public static Func<int, int, Camera?, Texture>? Shooter { get; set; }

    /// <summary>A picture of what one camera sees now, or of everything. Without a window there is none.</summary>
    public static Texture? Shoot(int width, int height, Camera? camera = null) => Shooter?.Invoke(width, height, camera);

    public static void Resize(int width, int height)
    {
        if (width <= 0 || height <= 0 || (Width, Height) == (width, height)) return;
        (Width, Height) = (width, height);
        Resized.Tell();
    }

    internal static void Reset()
    {
        (Width, Height, Resized) = (DesignWidth, DesignHeight, null);
    }
}
