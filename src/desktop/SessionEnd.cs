using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Brisklume.Desktop;

/// <summary>Whoever logs out or shuts the computer down ends the game, too. Windows tells each window, and stops the program when the window has heard it out.</summary>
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
        SDL_EventState(Sdl.SystemMessage, 1);
        Sdl.Watch(&Hear);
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
}
