using System.Drawing;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Brisklume.Desktop;

/// <summary>What the window's own library tells, but the graphics library keeps to itself. Both share one copy of it.</summary>
static unsafe partial class Sdl
{
    const string Library = "SDL2";

    public const uint Nothing = 0, WindowChanged = 0x200, SystemMessage = 0x201, KeyPressed = 0x300, KeyReleased = 0x301, Composing = 0x302, TextInput = 0x303, ComposingLong = 0x305,
        MouseMoved = 0x400, MousePressed = 0x401, MouseReleased = 0x402, WheelTurned = 0x403, FingerDown = 0x700, FingerUp = 0x701, FingerMoved = 0x702,
        SpeakerCame = 0x1100, SpeakerWent = 0x1101;

    /// <summary>The mouse that the system makes up from a finger.</summary>
    public const uint FingerAsMouse = uint.MaxValue;

    /// <summary>Control, shift and their like have the last places on a keyboard.</summary>
    public const int FirstModifier = 224;

    /// <summary>Where a keyboard has its letters, and the last sign that counts as Latin.</summary>
    public const int LetterA = 4, LetterZ = 29, LastLatin = 127;

    /// <summary>What a window is told when some of it has to be drawn again.</summary>
    public const byte Exposed = 3;

    /// <summary>An event as SDL lays it out, as far as the game looks at it.</summary>
    [StructLayout(LayoutKind.Explicit)]
    public struct Event
    {
        [FieldOffset(0)] public uint Type;
        [FieldOffset(8)] public long TouchScreen;
        [FieldOffset(8)] public uint Speaker;
        [FieldOffset(8)] public nint Message;
        [FieldOffset(12)] public uint Mouse;
        [FieldOffset(12)] public byte Text;
        [FieldOffset(12)] public byte Change;
        [FieldOffset(13)] public byte Repeated;
        [FieldOffset(16)] public byte Button;
        [FieldOffset(16)] public int KeyPlace;
        [FieldOffset(16)] public long Finger;
        [FieldOffset(20)] public int KeySign;
        [FieldOffset(20)] public int X;
        [FieldOffset(24)] public int Y;
        [FieldOffset(32)] public float WheelY;

        /// <summary>Of a finger, as parts of the window from its upper left.</summary>
        [FieldOffset(24)] public float FingerX;
        [FieldOffset(28)] public float FingerY;

        /// <summary>The part of a composition that the input method is busy with.</summary>
        [FieldOffset(44)] public int ComposedStart;
        [FieldOffset(48)] public int ComposedLength;

        /// <summary>The same of one that is too long to be part of the event.</summary>
        [FieldOffset(16)] public nint LongText;
        [FieldOffset(24)] public int LongStart;
        [FieldOffset(28)] public int LongLength;
    }

    public static string VideoDriver => Marshal.PtrToStringUTF8(SDL_GetCurrentVideoDriver()) ?? "";

    /// <summary>Calls back for each event as it comes in, so that none is lost between two looks at the mouse.</summary>
    public static void Watch(delegate* unmanaged[Cdecl]<void*, Event*, int> callback) => SDL_AddEventWatch(callback, null);

    public static void SetIcon(nint window, Texture icon)
    {
        const uint rgba = 0x16762004;
        fixed (byte* pixels = icon.Pixels)
        {
            var surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels, icon.Width, icon.Height, 32, icon.Width * 4, rgba);
            SDL_SetWindowIcon(window, surface);
            SDL_FreeSurface(surface);
        }
    }

    /// <summary>A box of the system's own, which needs no window. Comes back when it is closed.</summary>
    public static void ShowError(string title, string text)
    {
        const uint error = 0x10;
        if (SDL_ShowSimpleMessageBox(error, title, text, 0) != 0) Log.Info($"There is no box: {Marshal.PtrToStringUTF8(SDL_GetError())}");
    }

    /// <summary>How many the window shows, as of now.</summary>
    public static (int Width, int Height) PixelsOf(nint window)
    {
        int width, height;
        SDL_GL_GetDrawableSize(window, &width, &height);
        return (width, height);
    }

    /// <summary>As small as the player may make a window.</summary>
    public static void SetSmallest(nint window, int side) => SDL_SetWindowMinimumSize(window, side, side);

    /// <summary>Brings a window before all others, also when it was put away or is on another workspace.</summary>
    public static void Raise(nint window)
    {
        const uint minimized = 0x40;
        if (AskManagerFor(window)) return;
        if ((SDL_GetWindowFlags(window) & minimized) != 0) SDL_RestoreWindow(window);
        SDL_RaiseWindow(window);
    }

    /// <summary>How SDL knows a window, and what it has got from the system for it.</summary>
    [StructLayout(LayoutKind.Explicit, Size = 128)]
    struct SystemWindow
    {
        [FieldOffset(0)] public byte Version;
        [FieldOffset(4)] public int Kind;
        [FieldOffset(8)] public nint Display;
        [FieldOffset(16)] public nint Window;
    }

    /// <summary>What one program asks of another on a Linux desktop.</summary>
    [StructLayout(LayoutKind.Explicit, Size = 192)]
    struct DesktopMessage
    {
        [FieldOffset(0)] public int Event;
        [FieldOffset(32)] public nint Window;
        [FieldOffset(40)] public nint Kind;
        [FieldOffset(48)] public int Bits;
        [FieldOffset(56)] public nint Source;
        [FieldOffset(64)] public nint Time;
    }

    /// <summary>
    /// Says to a Linux desktop that the player wants it now. SDL would name the time when he last used the game, which is too long ago for
    /// some, and wait for ever until a window on another workspace is shown.
    /// </summary>
    static bool AskManagerFor(nint window)
    {
        const int x11 = 2, clientMessage = 33, toManager = 3 << 19, byPlayer = 2;
        var system = new SystemWindow { Version = 2 };
        if (!OperatingSystem.IsLinux() || SDL_GetWindowWMInfo(window, &system) == 0 || system.Kind != x11) return false;
        var message = new DesktopMessage
        {
            Event = clientMessage, Window = system.Window, Kind = XInternAtom(system.Display, "_NET_ACTIVE_WINDOW", 0), Bits = 32,
            Source = byPlayer, Time = (nint)(uint)Environment.TickCount64,
        };
        XSendEvent(system.Display, XDefaultRootWindow(system.Display), 0, toManager, &message);
        XFlush(system.Display);
        return true;
    }

    struct DisplayMode
    {
        public uint Format;
        public int Width, Height, RefreshRate;
        public nint Driver;
    }

    /// <summary>How many pictures a second the display shows on which the window is; 0 when it does not tell.</summary>
    public static int RefreshRate(nint window)
    {
        DisplayMode mode = default;
        return SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window), &mode) == 0 ? mode.RefreshRate : 0;
    }

    /// <summary>Fingers lie on the window itself, not on a pad beside it.</summary>
    public static bool IsTouchScreen(long device) => device != -1 && SDL_GetTouchDeviceType(device) == 0;

    /// <summary>How many pictures of the display each of the window's stands.</summary>
    public static int SwapInterval
    {
        get => SDL_GL_GetSwapInterval();
        set => SDL_GL_SetSwapInterval(value);
    }

    /// <summary>One of the graphics driver's own functions; 0 when it has none of that name.</summary>
    [LibraryImport(Library, EntryPoint = "SDL_GL_GetProcAddress", StringMarshalling = StringMarshalling.Utf8)] public static partial nint GraphicsCall(string name);

    public static bool HasGraphicsExtension(string name) => SDL_GL_ExtensionSupported(name) != 0;

    /// <summary>What the system has copied last, in whichever program.</summary>
    public static string Clipboard
    {
        get
        {
            var text = SDL_GetClipboardText();
            var copy = Marshal.PtrToStringUTF8(text) ?? "";
            SDL_free(text);
            return copy;
        }
        set => SDL_SetClipboardText(value);
    }

    /// <summary>The library's own settings, to be made before the window is there.</summary>
    public static void Set(string name, string value) => SDL_SetHint(name, value);

    /// <summary>Whether keys write texts, with the keyboard or the input method that the system shows for it.</summary>
    public static bool Writes
    {
        get => SDL_IsTextInputActive() != 0;
        set
        {
            if (value) SDL_StartTextInput();
            else SDL_StopTextInput();
        }
    }

    /// <summary>The input method shows what it offers beside this part of the window, counted from its upper left.</summary>
    public static void WriteAt(Rectangle place) => SDL_SetTextInputRect(&place);

    /// <summary>A composition's text, which belongs to whoever reads the event.</summary>
    public static string TakeLongText(Event* e)
    {
        var text = Marshal.PtrToStringUTF8(e->LongText) ?? "";
        SDL_free(e->LongText);
        (e->Type, e->LongText) = (Nothing, 0);
        return text;
    }

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)] private static partial int SDL_SetHint(string name, string value);
    [LibraryImport(Library)] private static partial int SDL_IsTextInputActive();
    [LibraryImport(Library)] private static partial void SDL_StartTextInput();
    [LibraryImport(Library)] private static partial void SDL_StopTextInput();
    [LibraryImport(Library)] private static partial void SDL_SetTextInputRect(Rectangle* place);
    [LibraryImport(Library)] private static partial nint SDL_CreateRGBSurfaceWithFormatFrom(byte* pixels, int width, int height, int depth, int pitch, uint format);
    [LibraryImport(Library)] private static partial void SDL_SetWindowIcon(nint window, nint surface);
    [LibraryImport(Library)] private static partial void SDL_FreeSurface(nint surface);
    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)] private static partial int SDL_ShowSimpleMessageBox(uint kind, string title, string text, nint window);
    [LibraryImport(Library)] private static partial nint SDL_GetError();
    [LibraryImport(Library)] private static partial uint SDL_GetWindowFlags(nint window);
    [LibraryImport(Library)] private static partial void SDL_SetWindowMinimumSize(nint window, int width, int height);
    [LibraryImport(Library)] private static partial void SDL_RestoreWindow(nint window);
    [LibraryImport(Library)] private static partial int SDL_GetWindowWMInfo(nint window, SystemWindow* info);
    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)] private static partial nint XInternAtom(nint display, string name, int onlyOld);
    [LibraryImport("libX11.so.6")] private static partial nint XDefaultRootWindow(nint display);
    [LibraryImport("libX11.so.6")] private static partial int XSendEvent(nint display, nint window, int onwards, nint mask, DesktopMessage* message);
    [LibraryImport("libX11.so.6")] private static partial int XFlush(nint display);
    [LibraryImport(Library)] private static partial void SDL_RaiseWindow(nint window);
    [LibraryImport(Library)] private static partial nint SDL_GetClipboardText();
    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)] private static partial int SDL_SetClipboardText(string text);
    [LibraryImport(Library)] private static partial void SDL_free(nint memory);
    [LibraryImport(Library)] private static partial nint SDL_GetCurrentVideoDriver();
    [LibraryImport(Library)] private static partial int SDL_GetWindowDisplayIndex(nint window);
    [LibraryImport(Library)] private static partial int SDL_GetCurrentDisplayMode(int display, DisplayMode* mode);
    [LibraryImport(Library)] private static partial int SDL_GetTouchDeviceType(long device);
    [LibraryImport(Library)] private static partial void SDL_GL_GetDrawableSize(nint window, int* width, int* height);
    [LibraryImport(Library)] private static partial int SDL_GL_GetSwapInterval();
    [LibraryImport(Library)] private static partial int SDL_GL_SetSwapInterval(int interval);
    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)] private static partial int SDL_GL_ExtensionSupported(string name);
    [LibraryImport(Library)] private static partial void SDL_AddEventWatch(delegate* unmanaged[Cdecl]<void*, Event*, int> callback, void* data);

    [ModuleInitializer]
    internal static void NameLibrary() => NativeLibrary.SetDllImportResolver(typeof(Sdl).Assembly, static (name, assembly, paths) =>
    {
        if (name != Library) return 0;
        var file = OperatingSystem.IsWindows() ? "SDL2.dll" : OperatingSystem.IsMacOS() ? "libSDL2-2.0.0.dylib" : "libSDL2-2.0.so.0";
        return NativeLibrary.Load(file, assembly, paths);
    });
}
