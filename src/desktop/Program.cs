/*
 * Runs the game from its arguments to its exit code. The arguments are sorted out first, then the
 * save lock is taken; a start that finds it held rings the copy that has it and ends if it is
 * answered. Otherwise the window runs until it closes, while Begin loads the game through
 * HeadStart. The locals opened, left and failed carry what the callbacks and catch blocks learn to
 * the code that picks the failure box and the exit code.
 */
using System.Runtime.InteropServices;
using Brisklume;
using Brisklume.Desktop;

const int CannotStart = 2, Broken = 1;

// Matches exactly three arguments. The folder is set before SaveLock.Take asks for Folders.Data,
// and the third argument is then read like a lone one, as a link or a reminder.
if (args is [SaveLock.In, var folder, _])
{
    Environment.SetEnvironmentVariable("BRISKLUME_DATA", folder);
    args = args[2..];
}
var picture = args is ["--picture", var file] ? Path.GetFullPath(file) : null;
if (picture != null) FailureBox.Forbid();
var link = args is [var address] && address.Contains("://", StringComparison.Ordinal) ? address : null;
if (args.Length > 0 && picture == null && link == null && args is not [LinuxNotifier.Remind])
{
    Console.Error.WriteLine("Usage: Brisklume [LINK | --picture FILE]   FILE is renewed each second and shows the window, which then needs no display.");
    return CannotStart;
}

IDisposable? saves;
try
{
    // A reminder returns before the lock is touched, so it neither takes the saves nor rings a
    // running game.
    if (args is [LinuxNotifier.Remind])
    {
        await LinuxNotifier.WakeUp();
        return 0;
    }
    saves = SaveLock.Take();
}
catch (Exception e) when (e is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"The game has no folder for its saves: {e.Message} BRISKLUME_DATA can name another one.");
    if (args is not [LinuxNotifier.Remind]) FailureBox.Show(Failure.NoFolder, Folders.WantedData);
    return CannotStart;
}

// Null means that another copy holds the lock. Each round rings once and then tries the lock
// again; a picture run skips this and goes straight to the refusal below.
for (var tries = 3; saves == null && picture == null && tries > 0; tries--)
{
    if (Doorbell.Ring(link ?? "")) return 0;
    // It may have ended meanwhile, or have been busy with another start.
    saves = SaveLock.Take();
}
if (saves == null)
{
    Console.Error.WriteLine($"The game is already running, with its saves in {Folders.Data}. BRISKLUME_DATA can name another folder.");
    // Nobody could close the message in a window that is only photographed.
    if (picture != null) return CannotStart;
}
else Doorbell.Listen();

using var log = new LogFile(keeps: saves != null);
AppDomain.CurrentDomain.UnhandledException += (_, failure) =>
{
    Log.Error($"The game had to end; {log.Path} tells more", (Exception)failure.ExceptionObject);
    FailureBox.Show(Failure.Crash);
};
var (opened, left) = (false, false);
Failure? failed = null;
try
{
    using var display = picture != null ? VirtualDisplay.StartIfNeeded() : null;
    using var headStart = new HeadStart(Begin);
    using var window = new MainWindow();
    using var speaker = new Speaker();
    if (picture != null) _ = new Photographer(window, picture);
    else if (saves != null) _ = FindDesktop();
    // Setting opened first makes later exceptions count as a crash instead of missing graphics.
    // The |= brings in a quit requested before the window was there, without undoing a Closing
    // that a signal has already set.
    window.Opened += () =>
    {
        opened = true;
        headStart.End();
        window.Closing |= left;
        SessionEnd.Watch(EndAtOnce);
    };
    window.Shown += FirstShown;
    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Close);
    using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Close);
    using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Close);
    window.Run();

    void Begin()
    {
        // The window may not be there yet.
        Runner.QuitRequested += () => left = true;
        Assets.ReadsAhead = true;
        Assets.MountContent();
        Screen.Resize(MainWindow.StartWidth, MainWindow.StartHeight);
        if (picture == null) NotificationManager.Notifier = WindowsNotifier.Find();
        if (saves != null) Boot.Start();
        else Boot.Refuse("start.running");
        if (saves != null && link != null) DeepLink.Instance.OpenURL(link);
    }

    // Nobody waits for a desktop that takes its time to answer.
    static async Task FindDesktop()
    {
        if (await LinuxNotifier.Find() is { } desktop) NotificationManager.Notifier = desktop;
    }

    void FirstShown()
    {
        window.Shown -= FirstShown;
        Log.Info("First picture");
    }

    // Quits the game before asking the window to close, as the program may be stopped once the
    // callback returns.
    void EndAtOnce()
    {
        Runner.Quit();
        window.Closing = true;
    }

    // Cancel holds back the system's own ending of the process. It is worked out before Closing is
    // set: a first Ctrl+C finds false and is cancelled, a second finds true and goes through.
    void Close(PosixSignalContext signal)
    {
        // A terminal that is closed may say so twice; only a second Ctrl+C is meant to end the game at once.
        signal.Cancel = signal.Signal != PosixSignal.SIGINT || !window.Closing;
        window.Closing = true;
    }
}
catch (PlatformNotSupportedException e)
{
    Log.Error(e.Message);
    return CannotStart;
}
catch (Exception e) when (!opened)
{
    Log.Info(e.ToString());
    Log.Error("The window could not be opened: the game needs a graphics driver with OpenGL 2.1 or newer.");
    failed = Failure.NoGraphics;
}
catch (Exception e)
{
    Log.Error($"The game had to end; {log.Path} tells more", e);
    // The window is broken, not what the player has reached.
    Runner.Quit();
    failed = Failure.Crash;
}
// Only fills in a reason when no catch block has set one.
if (GameManager.EndsUntold) failed ??= Failure.LostFiles;
// Whoever starts the game again need not have found and closed the box before.
saves?.Dispose();
if (failed is { } reason) FailureBox.Show(reason);
// Disposing the lock leaves saves non-null, so this still tells whether it was held: a crash gives
// 1, lost files or a run without the saves 2, the rest 0.
return failed == Failure.Crash ? Broken : failed != null || saves == null ? CannotStart : 0;
