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
    bool _ended;

    public Speaker()
    {
        if (OperatingSystem.IsLinux()) QuietenAlsa();
        _only = this;
        Sdl.Watch(&Hear);
        if (SDL_InitSubSystem(Audio) == 0) Renew(0);
        else Complain();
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
        lock (_lock)
        {
            if (_ended || _device != gone) return;
            Close();
            var format = new AudioFormat { Rate = Mixer.Rate, Format = Floats, Channels = 2, Frames = Frames, Callback = &Fill };
            _device = SDL_OpenAudioDevice(null, 0, &format, null, 0);
            if (_device == 0) Complain();
            else SDL_PauseAudioDevice(_device, 0);
        }
    });

    static void Complain() => Log.Info($"There is no sound: {Marshal.PtrToStringUTF8(SDL_GetError())}");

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
        lock (_lock)
        {
            _ended = true;
            Close();
        }
    }

    [LibraryImport("libasound.so.2")] private static partial int snd_lib_error_set_handler(delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void> handler);
    [LibraryImport(Library)] private static partial int SDL_InitSubSystem(uint parts);
    [LibraryImport(Library)] private static partial nint SDL_GetError();
    [LibraryImport(Library)] private static partial uint SDL_OpenAudioDevice(byte* name, int records, AudioFormat* wanted, AudioFormat* got, int allowed);
    [LibraryImport(Library)] private static partial void SDL_PauseAudioDevice(uint device, int pause);
    [LibraryImport(Library)] private static partial void SDL_CloseAudioDevice(uint device);
}
