using System.Globalization;
using System.Runtime.InteropServices;

namespace Brisklume.Desktop;

/// <summary>Asks the driver about the graphics card, which the graphics library keeps to itself.</summary>
static unsafe class CardFacts
{
    const uint Renderer = 0x1F01, Version = 0x1F02, ShadingLanguage = 0x8B8C, LargestTexture = 0x0D33, FormatCount = 0x86A2, Formats = 0x86A3;

    /// <summary>Each maker has a question of his own; the first two are answered in KB, the last in MB.</summary>
    const uint NvidiaMemory = 0x9048, AmdFreeMemory = 0x87FC;
    const int MesaMemory = 0x8187;

    /// <summary>Only on the thread that draws, once there is a window.</summary>
    public static GraphicsCard Read()
    {
        var formats = new int[Number(FormatCount)];
        if (formats.Length > 0) Numbers(Formats, formats);
        Array.Sort(formats);
        var card = new GraphicsCard(Text(Renderer), "OpenGL " + Text(Version), Memory(), Number(LargestTexture), ShaderLevel(Text(ShadingLanguage)), formats);
        // What a driver does not know it notes as an error, which nobody else should find.
        ((delegate* unmanaged<uint>)Sdl.GraphicsCall("glGetError"))();
        return card;
    }

    /// <summary>"4.60 NVIDIA" is 460.</summary>
    static int ShaderLevel(string version) =>
        decimal.TryParse(version.Split(' ')[0], CultureInfo.InvariantCulture, out var level) ? (int)(level * 100) : 0;

    static int Memory()
    {
        if (Sdl.HasGraphicsExtension("GL_NVX_gpu_memory_info")) return Number(NvidiaMemory) / 1024;
        if (Sdl.HasGraphicsExtension("GL_ATI_meminfo")) return Number(AmdFreeMemory) / 1024;
        var ask = (delegate* unmanaged<int, int*, int>)(Sdl.VideoDriver == "x11" ? Sdl.GraphicsCall("glXQueryCurrentRendererIntegerMESA") : 0);
        var memory = 0;
        return ask != null && ask(MesaMemory, &memory) != 0 ? memory : 0;
    }

    static string Text(uint what) => Marshal.PtrToStringUTF8(((delegate* unmanaged<uint, nint>)Sdl.GraphicsCall("glGetString"))(what)) ?? "";

    static int Number(uint what)
    {
        // Some answers have four parts.
        Span<int> answer = stackalloc int[4];
        Numbers(what, answer);
        return answer[0];
    }

    static void Numbers(uint what, Span<int> answer)
    {
        fixed (int* to = answer) ((delegate* unmanaged<uint, int*, void>)Sdl.GraphicsCall("glGetIntegerv"))(what, to);
    }
}
