using System.Diagnostics;
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Color = Microsoft.Xna.Framework.Color;
using Matrix4x4 = System.Numerics.Matrix4x4;
using Texture = Stage.Texture;

namespace Brisklume.Desktop;

/// <summary>The window: turns the stage's clock, feeds its input and draws what its cameras see.</summary>
sealed class MainWindow : Game
{
    public const int StartWidth = 1280, StartHeight = 720;

    /// <summary>In a smaller window nobody could read anything, nor find its edge again.</summary>
    const int SmallestSide = 240;

    readonly GraphicsDeviceManager _graphics;
    readonly Stopwatch _time = Stopwatch.StartNew();
    readonly Pace _pace = new();
    readonly DrawList _list = new();
    Renderer _renderer = null!;
    double _last;

    /// <summary>When the window last had a turn of its own, and not one from within what the system does with it.</summary>
    double _lastFree;
    bool _atWork, _within;

    /// <summary>The window has been uncovered, and needs a picture even when nothing has moved.</summary>
    bool _isUncovered;

    /// <summary>Set from any thread: the window closes as if the player had closed it.</summary>
    public volatile bool Closing;

    /// <summary>Raised once, when the window is there and is about to take over the stage.</summary>
    public event Action? Opened;

    /// <summary>Raised after each picture that was shown.</summary>
    public event Action? Shown;

    // Windows would otherwise blow up a smaller picture on displays with fine pixels.
    static MainWindow()
    {
        Environment.SetEnvironmentVariable("SDL_WINDOWS_DPI_AWARENESS", "permonitorv2");
        // What an input method offers is shown by itself; what it composes by the game, however long that is.
        Sdl.Set("SDL_IME_SHOW_UI", "1");
        Sdl.Set("SDL_IME_SUPPORT_EXTENDED_TEXT", "1");
        // Otherwise some desktops lose all shadows and see-through windows as long as the game is open.
        Sdl.Set("SDL_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR", "0");
        if (OperatingSystem.IsLinux()) GiveMemoryBack();
    }

    /// <summary>Pictures that the graphics driver lets go of return to the system at once. Otherwise they leave holes, which grow with each level.</summary>
    static void GiveMemoryBack()
    {
        const int ownPagesFrom = -3;
        try { _ = mallopt(ownPagesFrom, 1 << 17); }
        catch (EntryPointNotFoundException) { } // Not every system's library has it.
    }

    [DllImport("libc")]
    static extern int mallopt(int what, int value);

    public MainWindow()
    {
        if (Sdl.VideoDriver is "" or "offscreen" or "dummy")
            throw new PlatformNotSupportedException("There is no display to open the window on.");
        // On a display with very fine pixels the window would be tiny.
        var density = Math.Max(1, GraphicsAdapter.DefaultAdapter.CurrentDisplayMode.Height / 1080);
        _graphics = new(this)
        {
            GraphicsProfile = GraphicsProfile.HiDef,
            PreferredBackBufferWidth = StartWidth * density,
            PreferredBackBufferHeight = StartHeight * density,
            PreferredDepthStencilFormat = DepthFormat.Depth24Stencil8,
            HardwareModeSwitch = false,
        };
        IsFixedTimeStep = false;
        IsMouseVisible = true;
        InactiveSleepTime = TimeSpan.Zero;
        Window.Title = "Brisklume";
        Window.AllowUserResizing = true;
    }

    protected override void LoadContent()
    {
        _renderer = new(GraphicsDevice);
        GraphicsCard.Current = CardFacts.Read();
        Log.Info($"Drawn by {GraphicsCard.Current.Name}, {GraphicsCard.Current.Api}");
        Opened?.Invoke();
        _last = _time.Elapsed.TotalSeconds;
        Controls.Connect(Window);
        Controls.Uncovered += () =>
        {
            _isUncovered = true;
            GoOnWhileHeld();
        };
        if (OperatingSystem.IsWindows()) HeldWindow.Watch(GoOnWhileHeld);
        SetIcon();
        Sdl.SetSmallest(Window.Handle, SmallestSide);
        Clock.RealSource = () => _time.Elapsed.TotalSeconds;
        Screen.Shooter = Shoot;
        // A window always has the pixels that it shows; fewer would only be blurred.
        Screen.Resolver = static (_, _) => { };
        Screen.FullScreenChanged += FollowFullScreen;
        Runner.QuitRequested += Exit;
        FollowSize();
    }

    void SetIcon()
    {
        using var file = typeof(MainWindow).Assembly.GetManifestResourceStream("icon.png")!;
        var bytes = new byte[file.Length];
        file.ReadExactly(bytes);
        Sdl.SetIcon(Window.Handle, TextureFiles.Read(bytes)!);
    }

    /// <summary>
    /// While the player holds the window by its edge or title, some systems keep the program to themselves: whatever they tell of the
    /// window meanwhile is a moment in which the game can go on.
    /// </summary>
    void GoOnWhileHeld()
    {
        const double longer = 0.1;
        if (_atWork || _time.Elapsed.TotalSeconds - _lastFree < longer) return;
        var (shown, (width, height)) = (GraphicsDevice.PresentationParameters, Sdl.PixelsOf(Window.Handle));
        if ((shown.BackBufferWidth, shown.BackBufferHeight) != (width, height))
        {
            (shown.BackBufferWidth, shown.BackBufferHeight) = (width, height);
            GraphicsDevice.Viewport = new(0, 0, width, height);
        }
        _within = true;
        Tick();
        _within = false;
    }

    protected override void Update(GameTime time)
    {
        _atWork = true;
        Turn();
        _atWork = false;
    }

    void Turn()
    {
        if (Closing) Exit();
        else if (Doorbell.Caller is { } link)
        {
            Sdl.Raise(Window.Handle);
            Doorbell.Caller = null;
            if (link != "") DeepLink.Instance.OpenURL(link);
        }
        var resized = FollowSize();
        Controls.FollowField();
        Mixer.Paused = !IsActive;
        Runner.Pause(!IsActive && !UIManager.IsLoading);
        var now = _time.Elapsed.TotalSeconds;
        // A pause holds everything but what has to find its place in a window of another size; some then follow the others.
        var due = !Runner.Paused ? _pace.Due(now - _last) : resized ? 2 : 0;
        _last = now;
        if (!_within) _lastFree = now;
        if (due == 0)
        {
            // Nothing has moved, and the processor gets its rest.
            if (!_isUncovered) SuppressDraw();
            Thread.Sleep(Runner.Paused ? 50 : 1);
            return;
        }
        for (due *= Clock.StepsAtOnce; due > 0; due--) Runner.Step();
        if (Clock.Frame % 60 == 0) FollowDisplay();
    }

    /// <summary>The window may have been moved to another display, and a change of its size forgets what was set.</summary>
    void FollowDisplay()
    {
        var pictures = Pace.PicturesForStep(Sdl.RefreshRate(Window.Handle));
        if (Sdl.SwapInterval > 0 && Sdl.SwapInterval != pictures) Sdl.SwapInterval = pictures;
    }

    protected override bool BeginDraw() => _atWork = base.BeginDraw();

    protected override void Draw(GameTime time)
    {
        _isUncovered = false;
        Paint(null);
    }

    protected override void EndDraw()
    {
        base.EndDraw();
        Shown.Tell();
        _atWork = false;
    }

    /// <summary>Draws what one camera sees, or all of them in their order, on the current target.</summary>
    void Paint(Camera? only, float aspect = 0)
    {
        GraphicsDevice.Clear(ClearOptions.Target | ClearOptions.Stencil, only == null ? Color.Black : Color.Transparent, 1, 0);
        for (var i = 0; i < Camera.InOrder.Count; i++)
        {
            var camera = Camera.InOrder[i];
            if (only != null && only != camera) continue;
            if (i > 0) GraphicsDevice.Clear(ClearOptions.Stencil, Color.Transparent, 1, 0);
            if (camera.Background.A > 0)
                GraphicsDevice.Clear(ClearOptions.Target, new Color { PackedValue = camera.Background.Packed() }, 1, 0);
            Painter.Paint(camera, _list, aspect);
            var view = camera.ViewProjection;
            _renderer.Draw(_list, aspect == 0 ? view : view * Matrix4x4.CreateScale(camera.Aspect / aspect, 1, 1));
        }
    }

    Texture Shoot(int width, int height, Camera? camera)
    {
        using var target = new RenderTarget2D(GraphicsDevice, width, height, false, SurfaceFormat.Color, DepthFormat.Depth24Stencil8);
        GraphicsDevice.SetRenderTarget(target);
        Paint(camera, (float)width / height);
        GraphicsDevice.SetRenderTarget(null);
        var picture = new Texture(width, height);
        target.GetData(picture.Pixels);
        return picture;
    }

    /// <summary>Whether the size has changed.</summary>
    bool FollowSize()
    {
        var (before, now) = ((Screen.Width, Screen.Height), GraphicsDevice.PresentationParameters);
        Screen.Resize(now.BackBufferWidth, now.BackBufferHeight);
        return before != (Screen.Width, Screen.Height);
    }

    void FollowFullScreen()
    {
        if (!_graphics.IsFullScreen) (_graphics.PreferredBackBufferWidth, _graphics.PreferredBackBufferHeight) = (Screen.Width, Screen.Height);
        _graphics.IsFullScreen = Screen.FullScreen;
        _graphics.ApplyChanges();
    }

    protected override void OnDeactivated(object sender, EventArgs args)
    {
        Controls.LetGo();
        base.OnDeactivated(sender, args);
    }

    protected override void OnExiting(object sender, ExitingEventArgs args)
    {
        Runner.Quit();
        base.OnExiting(sender, args);
    }

    protected override void Dispose(bool disposing)
    {
        // A box that tells of a failure comes after the window, and the system's timer still runs behind it.
        _atWork = true;
        base.Dispose(disposing);
    }
}
