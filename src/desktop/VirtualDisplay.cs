using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Brisklume.Desktop;

/// <summary>A display that exists in memory only, for machines without one: the X server Xvfb under a number that is free.</summary>
sealed class VirtualDisplay : IDisposable
{
    readonly Process _server;

    VirtualDisplay(Process server) => _server = server;

    public static bool Needed => OperatingSystem.IsLinux()
        && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"))
        && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY"));

    /// <summary>Starts one for this process where there is no other display. Fails when Xvfb is not installed.</summary>
    public static VirtualDisplay? StartIfNeeded()
    {
        if (!Needed) return null;
        // The server ends after us, even when we are killed: then its input closes. A session of its own spares it our signals.
        const string script = "Xvfb -displayfd 1 -screen 0 1920x1080x24 -nolisten tcp 2>/dev/null & exec >&-; cat >/dev/null; kill $!; wait";
        var server = Process.Start(new ProcessStartInfo("setsid", ["sh", "-c", script])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
        var display = new VirtualDisplay(server);
        if (server.StandardOutput.ReadLine() is not { Length: > 0 } number)
        {
            display.Dispose();
            throw new PlatformNotSupportedException("There is no display, and no virtual one could be started: install xvfb.");
        }
        Environment.SetEnvironmentVariable("DISPLAY", $":{number}");
        // The libraries below read the environment of the process itself, which .NET keeps apart from its own.
        setenv("DISPLAY", $":{number}", 1);
        return display;
    }

    public void Dispose()
    {
        _server.StandardInput.Close();
        _server.WaitForExit(2000);
        _server.Dispose();
    }

    [DllImport("libc")]
    static extern int setenv(string name, string value, int overwrite);
}
