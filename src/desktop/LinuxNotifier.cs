using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;
using Tmds.DBus.Protocol;

namespace Brisklume.Desktop;

/// <summary>
/// Asks the desktop to show notices. When the game has ended, a timer of the player's own system starts it once more, without a window:
/// it tells what is due and sets the next timer.
/// </summary>
sealed class LinuxNotifier : INotifier
{
    public const string Remind = "--remind";

    readonly List<Timer> _timers = [];

    /// <summary>None where there is no desktop to ask.</summary>
    public static LinuxNotifier? Find() => OperatingSystem.IsLinux() && DBusAddress.Session != null ? new() : null;

    public void Plan(IReadOnlyList<Reminder> plan, bool ending)
    {
        Clear();
        if (ending) SetTimer(plan);
        else
            foreach (var reminder in plan) _timers.Add(new(_ => Show(reminder), null, Math.Max(0, (long)(TimeOf(reminder) - DateTimeOffset.Now).TotalMilliseconds), Timeout.Infinite));
    }

    public void Clear()
    {
        foreach (var timer in _timers) timer.Dispose();
        _timers.Clear();
    }

    /// <summary>A game that runs looks after itself.</summary>
    public static void WakeUp()
    {
        using var saves = SaveLock.Take();
        if (saves == null || !NotificationManager.IsAllowed) return;
        var (due, plan) = NotificationManager.TakeDue();
        if (due != null) Show(due);
        SetTimer(plan);
    }

    static DateTimeOffset TimeOf(Reminder reminder) => new(DateTime.SpecifyKind(DateTime.UnixEpoch.AddSeconds(reminder.timeSec), DateTimeKind.Local));

    /// <summary>The timer knows the program and a time, and no word of the reminder.</summary>
    static void SetTimer(IReadOnlyList<Reminder> plan)
    {
        if (plan.Count == 0 || Environment.ProcessPath is not { } program) return;
        var start = new ProcessStartInfo("systemd-run") { RedirectStandardOutput = true, RedirectStandardError = true };
        var time = TimeOf(plan[0]).ToUnixTimeSeconds() + 1;
        foreach (var word in (ReadOnlySpan<string>)["--user", "--quiet", "--collect", "--timer-property=AccuracySec=10s", string.Create(CultureInfo.InvariantCulture, $"--on-calendar=@{time}")])
            start.ArgumentList.Add(word);
        if (Environment.GetEnvironmentVariable("BRISKLUME_DATA") != null) start.ArgumentList.Add("--setenv=BRISKLUME_DATA");
        // A build tree starts the program with another one.
        string[] command = Path.GetFileNameWithoutExtension(program) == "dotnet" ? [program, Environment.GetCommandLineArgs()[0], Remind] : [program, Remind];
        start.ArgumentList.Add("--");
        foreach (var word in command) start.ArgumentList.Add(word.Replace("$", "$$", StringComparison.Ordinal));
        try { Process.Start(start)?.Dispose(); }
        catch (Win32Exception) { Log.Info("There is nothing here that would remind of the game when it has ended."); }
    }

    static void Show(Reminder reminder)
    {
        try { ShowAsync(reminder).Wait(TimeSpan.FromSeconds(5)); }
        catch (AggregateException e) { Log.Info($"The desktop shows no notices: {e.InnerException?.Message}"); }
    }

    static async Task ShowAsync(Reminder reminder)
    {
        using var desktop = new DBusConnection(DBusAddress.Session!);
        await desktop.ConnectAsync();
        await desktop.CallMethodAsync(Message(desktop, reminder));
    }

    static MessageBuffer Message(DBusConnection desktop, Reminder reminder)
    {
        using var writer = desktop.GetMessageWriter();
        writer.WriteMethodCallHeader("org.freedesktop.Notifications", "/org/freedesktop/Notifications", "org.freedesktop.Notifications", "Notify", "susssasa{sv}i");
        writer.WriteString("Brisklume");
        writer.WriteUInt32(0);
        writer.WriteString(IconFile());
        writer.WriteString(reminder.title);
        // Desktops read the text as if it were written for a browser.
        writer.WriteString(reminder.msg.Replace("&", "&amp;", StringComparison.Ordinal).Replace("<", "&lt;", StringComparison.Ordinal).Replace(">", "&gt;", StringComparison.Ordinal));
        writer.WriteArray(Array.Empty<string>());
        writer.WriteDictionaryEnd(writer.WriteDictionaryStart());
        writer.WriteInt32(-1);
        return writer.CreateMessage();
    }

    /// <summary>The window's icon, where the desktop can find it.</summary>
    static string IconFile()
    {
        var path = Path.Combine(Folders.Data, "icon.png");
        try
        {
            if (File.Exists(path)) return path;
            using var icon = typeof(LinuxNotifier).Assembly.GetManifestResourceStream("icon.png")!;
            using var file = File.Create(path);
            icon.CopyTo(file);
            return path;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return ""; }
    }
}
