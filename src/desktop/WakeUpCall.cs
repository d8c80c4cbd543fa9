using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;

namespace Brisklume.Desktop;

/// <summary>
/// Has the player's own service manager start the game's reminder when it is time, also after he has logged out and in again. On systems
/// without one it is started at each login, and tells what was missed. Its files know the program and times, and no word of a notice.
/// </summary>
static class WakeUpCall
{
    const string Name = "brisklume-reminder";

    /// <summary>Where programs keep such things, as systems agree.</summary>
    static readonly string Config = Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        Units = Path.Combine(Config, "systemd/user"), Service = Path.Combine(Units, $"{Name}.service"), Timer = Path.Combine(Units, $"{Name}.timer"),
        TimerAtLogin = Path.Combine(Units, "timers.target.wants", $"{Name}.timer"), ProgramAtLogin = Path.Combine(Config, "autostart", $"{Name}.desktop");

    static bool HasManager => File.Exists(Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "", "systemd/private"));

    /// <summary>A build tree starts the program with another one.</summary>
    public static string[] Program => Environment.ProcessPath is { } program && Path.GetFileNameWithoutExtension(program) == "dotnet"
        ? [program, Path.GetFullPath(Environment.GetCommandLineArgs()[0])] : [Environment.ProcessPath ?? ""];

    /// <summary>The folder of the saves, where the player has chosen it.</summary>
    public static string? Saves => Environment.GetEnvironmentVariable("BRISKLUME_DATA") is { Length: > 0 } ? $"BRISKLUME_DATA={Folders.Data}" : null;

    /// <summary>In a build tree the program also has to be told where .NET is.</summary>
    static string[] Settings =>
        [.. ((string?[])[Saves, Environment.GetEnvironmentVariable("DOTNET_ROOT") is { Length: > 0 } root ? $"DOTNET_ROOT={root}" : null]).OfType<string>()];

    /// <param name="begin">Otherwise it counts from the next login on.</param>
    public static void Set(IReadOnlyList<DateTime> times, bool begin)
    {
        if (times.Count == 0)
        {
            Delete();
            return;
        }
        try
        {
            if (HasManager) WriteUnits(times);
            else WriteLoginEntry();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Info($"Nothing will remind of the game when it has ended: {e.Message}"); }
        if (begin && HasManager) Run("systemctl --user daemon-reload; systemctl --user restart brisklume-reminder.timer");
    }

    /// <summary>While the game runs nobody needs it, and a notice that still waits for a click goes.</summary>
    public static void Stop()
    {
        if (File.Exists(Timer) && HasManager) Run("systemctl --user stop brisklume-reminder.timer brisklume-reminder.service");
    }

    public static void Delete()
    {
        try
        {
            // The link first: alone it would be a complaint at each login.
            foreach (var file in (ReadOnlySpan<string>)[TimerAtLogin, Timer, Service, ProgramAtLogin])
                if (Directory.Exists(Path.GetDirectoryName(file))) File.Delete(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Info($"Reminders can't be taken back: {e.Message}"); }
    }

    static void WriteUnits(IReadOnlyList<DateTime> times)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(TimerAtLogin)!);
        File.WriteAllText(Service, $"""
            [Unit]
            Description=Reminds of Brisklume

            [Service]
            Environment={string.Join(' ', Settings.Select(InUnit))}
            ExecStart={string.Join(' ', ForManager(Program).Select(InUnit))} {LinuxNotifier.Remind}

            """);
        // What comes while nobody is logged in is told at the next login.
        File.WriteAllText(Timer, $"""
            [Unit]
            Description=Reminds of Brisklume

            [Timer]
            {string.Join('\n', times.Select(static time => string.Create(CultureInfo.InvariantCulture, $"OnCalendar={time.AddSeconds(1):yyyy-MM-dd HH:mm:ss}")))}
            AccuracySec=10s
            Persistent=true

            """);
        if (!File.Exists(TimerAtLogin)) File.CreateSymbolicLink(TimerAtLogin, Timer);
    }

    static void WriteLoginEntry()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(ProgramAtLogin)!);
        string[] command = [.. Settings is { Length: > 0 } settings ? ["env", .. settings, .. Program] : Program, LinuxNotifier.Remind];
        File.WriteAllText(ProgramAtLogin, $"""
            [Desktop Entry]
            Type=Application
            Name=Brisklume
            Exec={string.Join(' ', command.Select(InEntry))}
            NoDisplay=true

            """);
    }

    /// <summary>It puts settings in the place of names behind a dollar, but for the program itself.</summary>
    static IEnumerable<string> ForManager(string[] command) => command.Select(static (word, i) => i == 0 ? word : word.Replace("$", "$$", StringComparison.Ordinal));

    static string InUnit(string word) => $"\"{Escape(word, "\\\"").Replace("%", "%%", StringComparison.Ordinal).Replace("\n", "\\n", StringComparison.Ordinal)}\"";

    /// <summary>Such a file is read twice: as texts, and then as a command.</summary>
    static string InEntry(string word) => $"\"{Escape(Escape(word, "\\\"`$"), "\\").Replace("%", "%%", StringComparison.Ordinal).Replace("\n", "\\n", StringComparison.Ordinal)}\"";

    static string Escape(string word, string signs) => string.Concat(word.Select(sign => signs.Contains(sign) ? $"\\{sign}" : $"{sign}"));

    /// <summary>On its own, since a service ends with all that it has started.</summary>
    public static void StartGame(string[] words)
    {
        string[] before = !HasManager ? [] : ["systemd-run", "--user", "--quiet", "--collect", .. Settings.Select(static setting => $"--setenv={setting}"), "--"];
        string[] command = [.. before, .. HasManager ? ForManager(Program) : Program, .. words];
        try
        {
            using var start = Process.Start(command[0], command[1..]);
            if (HasManager) start.WaitForExit();
        }
        catch (Win32Exception e) { Log.Info($"The game can't be opened: {e.Message}"); }
    }

    static void Run(string script)
    {
        try { Process.Start("sh", ["-c", $"({script}) >/dev/null 2>&1"]).Dispose(); }
        catch (Win32Exception e) { Log.Info($"Nothing will remind of the game when it has ended: {e.Message}"); }
    }
}
