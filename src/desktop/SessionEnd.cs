using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Brisklume.Desktop;

/// <summary>
/// Whoever logs out or shuts the computer down ends the game, too. Windows tells each window, and stops the program when the window has heard it
/// out. On Linux the display may be all at once gone, and the program with it.
/// </summary>
static unsafe partial class SessionEnd
{
    const uint EndSession = 0x16;

    static Action? _end;

    /// <summary>From now on Windows starts no other program, and would only complain about it.</summary>
    public static bool HasCome { get; private set; }

    /// <summary>What Windows tells a window, as SDL hands it on.</summary>
    [StructLayout(LayoutKind.Explicit)]
    struct Message
    {
        [FieldOffset(16)] public uint Kind;
        [FieldOffset(24)] public nint IsCertain;
    }

    /// <summary>Calls back on the window's thread.</summary>
    public static void Watch(Action end)
    {
        _end = end;
        if (Sdl.VideoDriver == "x11") XSetIOErrorHandler(&LoseDisplay);
        if (!OperatingSystem.IsWindows()) return;
        SDL_EventState(Sdl.SystemMessage, 1);
        Sdl.Watch(&Hear);
    }

    /// <summary>The last that the program does.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int LoseDisplay(nint display)
    {
        Log.Info("The display has gone");
        _end.Tell();
        return 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Hear(void* _, Sdl.Event* e)
    {
        if (e->Type != Sdl.SystemMessage || (Message*)e->Message is var message && (message->Kind != EndSession || message->IsCertain == 0)) return 0;
        HasCome = true;
        _end.Tell();
        return 0;
    }

    [LibraryImport("SDL2")] private static partial byte SDL_EventState(uint kind, int wanted);
    [LibraryImport("libX11.so.6")] private static partial nint XSetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);
}
