using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Brisklume.Desktop;

/// <summary>Plays what the mixer makes, whenever SDL's own sound thread asks for more. Without a sound device the game is silent until there is one.</summary>
sealed unsafe partial class Speaker : IDisposable
{
    const string Library = "SDL2";
    const uint Audio = 0x10;
    const ushort Floats = 0x8120;

    /// <summary>Frames that are mixed at once, about 20 ms: soon enough for what is seen, and a busy machine keeps up.</summary>
    const ushort Frames = 1024;

    [StructLayout(LayoutKind.Sequential)]
    struct AudioFormat
    {
        public int Rate;
        public ushort Format;
        public byte Channels, Silence;
        public ushort Frames, Padding;
        public uint Size;
        public delegate* unmanaged[Cdecl]<void*, byte*, int, void> Callback;
        public void* Data;
    }

    static Speaker? _only;

    readonly Lock _lock = new();
    uint _device;
    bool _begun;
    volatile bool _ended;

    public Speaker()
    {
        if (OperatingSystem.IsLinux()) QuietenAlsa();
        _only = this;
        Sdl.Watch(&Hear);
        Renew(0);
    }

    /// <summary>Somebody has plugged in headphones, or pulled out those that were in use.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Hear(void* data, Sdl.Event* e)
    {
        if (e->Type is Sdl.SpeakerCame) _only!.Renew(0);
        if (e->Type is Sdl.SpeakerWent) _only!.Renew(e->Speaker);
        return 0;
    }

    /// <summary>Takes the system's own choice, if there is none or that one went. Some devices answer only after seconds, for which nobody waits.</summary>
    void Renew(uint gone) => Task.Run(() =>
    {
        if (!Open(gone) && gone != 0 && OperatingSystem.IsLinux()) ComeBack();
    });

    /// <summary>False when there is nothing to be heard from.</summary>
    bool Open(uint gone)
    {
        lock (_lock)
        {
            if (_ended || _device != gone) return true;
            Close();
            if (_begun || SDL_InitSubSystem(Audio) == 0)
            {
                _begun = true;
                var format = new AudioFormat { Rate = Mixer.Rate, Format = Floats, Channels = 2, Frames = Frames, Callback = &Fill };
                _device = SDL_OpenAudioDevice(null, 0, &format, null, 0);
            }
            if (_device == 0) Log.Info($"There is no sound: {Marshal.PtrToStringUTF8(SDL_GetError())}");
            else SDL_PauseAudioDevice(_device, 0);
            return _device != 0;
        }
    }

    /// <summary>The system's sound service itself may have gone. SDL finds the next one only from the start, and then tells of its devices.</summary>
    void ComeBack()
    {
        for (var tries = 0; tries < 10; tries++)
        {
            Thread.Sleep(3000);
            lock (_lock)
            {
                if (_ended || _device != 0) return;
                // Once too often would take away the window's events as well.
                if (_begun) SDL_QuitSubSystem(Audio);
                _begun = false;
            }
            if (Open(0)) return;
        }
    }

    /// <summary>Without a sound card Linux's own sound library would fill the terminal: SDL says the same in a line.</summary>
    static void QuietenAlsa()
    {
        try { snd_lib_error_set_handler(&Ignore); }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException) { }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore(byte* file, int line, byte* function, int error, byte* format) { }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(void* data, byte* to, int length) => Mixer.Read(new Span<float>(to, length / sizeof(float)));

    void Close()
    {
        if (_device != 0) SDL_CloseAudioDevice(_device);
        _device = 0;
    }

    public void Dispose()
    {
        _ended = true;
        // Nor does anybody wait at the end for a device that doesn't answer.
        if (!_lock.TryEnter(TimeSpan.FromSeconds(1))) return;
        Close();
        _lock.Exit();
    }

    [LibraryImport("libasound.so.2")] private static partial int snd_lib_error_set_handler(delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void> handler);
    [LibraryImport(Library)] private static partial int SDL_InitSubSystem(uint parts);
    [LibraryImport(Library)] private static partial void SDL_QuitSubSystem(uint parts);
    [LibraryImport(Library)] private static partial nint SDL_GetError();
    [LibraryImport(Library)] private static partial uint SDL_OpenAudioDevice(byte* name, int records, AudioFormat* wanted, AudioFormat* got, int allowed);
    [LibraryImport(Library)] private static partial void SDL_PauseAudioDevice(uint device, int pause);
    [LibraryImport(Library)] private static partial void SDL_CloseAudioDevice(uint device);
}
