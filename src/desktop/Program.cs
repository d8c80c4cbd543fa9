using System.Runtime.InteropServices;
using Brisklume;
using Brisklume.Desktop;
using Stage;

const int CannotStart = 2, Broken = 1;

var picture = args is ["--picture", var file] ? Path.GetFullPath(file) : null;
if (args.Length > 0 && picture == null)
{
    Console.Error.WriteLine("Usage: Brisklume [--picture FILE]   FILE is renewed each second and shows the window, which then needs no display.");
    return CannotStart;
}

try { _ = Folders.Data; }
catch (Exception e) when (e is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"The game has no folder for its saves: {e.Message} BRISKLUME_DATA can name another one.");
    return CannotStart;
}

using var log = new LogFile();
var shown = false;
try
{
    using var display = picture != null ? VirtualDisplay.StartIfNeeded() : null;
    var headStart = new HeadStart(Begin);
    using var window = new MainWindow();
    using var speaker = new Speaker();
    if (picture != null) _ = new Photographer(window, picture);
    window.Opened += headStart.End;
    window.Shown += FirstShown;
    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Close);
    using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Close);
    window.Run();
    return 0;

    static void Begin()
    {
        Assets.ReadsAhead = true;
        Assets.MountContent();
        Screen.Resize(MainWindow.StartWidth, MainWindow.StartHeight);
        Boot.Start();
    }

    void FirstShown()
    {
        shown = true;
        window.Shown -= FirstShown;
        Log.Info("First picture");
    }

    void Close(PosixSignalContext signal)
    {
        signal.Cancel = !window.Closing;
        window.Closing = true;
    }
}
catch (PlatformNotSupportedException e)
{
    Log.Error(e.Message);
    return CannotStart;
}
catch (Exception e) when (!shown)
{
    Log.Info(e.ToString());
    Log.Error("The window could not be opened: the game needs a graphics driver with OpenGL 2.1 or newer.");
    return CannotStart;
}
catch (Exception e)
{
    Log.Error($"The game had to end; {log.Path} tells more", e);
    return Broken;
}
