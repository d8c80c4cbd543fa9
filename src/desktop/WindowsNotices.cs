using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.Versioning;
using System.Security;
using Microsoft.Win32;

namespace Brisklume.Desktop;

/// <summary>Makes the game known to Windows by its name and icon, as whoever shows notices has to be, and has it read what to show and when.</summary>
[SupportedOSPlatform("windows")]
static class WindowsNotices
{
    const string Name = "Brisklume", Identity = $@"Software\Classes\AppUserModelId\{Name}", Links = $@"Software\Classes\{Reminder.Scheme}";

    /// <summary>
    /// Always the same: what is to be shown stands in a file, which is read only when a run has its turn, so the newest wishes win. It does
    /// without PowerShell's own commands, since these would first have to be loaded, and the player may have others of the same names. It also
    /// makes Windows forget the game, since the game may have ended by then.
    /// </summary>
    const string Script = $$"""
        $turn = [Threading.Mutex]::new($false, '{{Name}} notices')
        try { [void]$turn.WaitOne(60000) } catch { }
        $wishes = [xml][IO.File]::ReadAllText($env:BRISKLUME_NOTICES)
        $manager = [Windows.UI.Notifications.ToastNotificationManager, Windows.UI.Notifications, ContentType = WindowsRuntime]
        $desktop = $manager::CreateToastNotifier('{{Name}}')
        foreach ($old in $desktop.GetScheduledToastNotifications()) { $desktop.RemoveFromSchedule($old) }
        $manager::History.Clear('{{Name}}')
        foreach ($notice in $wishes.notices.notice) {
            $time = [DateTimeOffset]::FromUnixTimeSeconds($notice.time)
            if ($time -le [DateTimeOffset]::Now) { continue }
            $toast = [Windows.Data.Xml.Dom.XmlDocument, Windows.Data.Xml.Dom, ContentType = WindowsRuntime]::new()
            $toast.LoadXml($notice.InnerXml)
            $desktop.AddToSchedule([Windows.UI.Notifications.ScheduledToastNotification, Windows.UI.Notifications, ContentType = WindowsRuntime]::new($toast, $time))
        }
        if ($wishes.notices.wanted -eq 'False') {
            foreach ($key in '{{Identity}}', '{{Links}}') { [Microsoft.Win32.Registry]::CurrentUser.DeleteSubKeyTree($key, $false) }
        }
        """;

    /// <param name="wanted">Otherwise Windows forgets the game.</param>
    public static void Renew(bool wanted)
    {
        if (SessionEnd.HasCome) return;
        var start = new ProcessStartInfo(Path.Combine(Environment.SystemDirectory, @"WindowsPowerShell\v1.0\powershell.exe"), ["-NoProfile", "-NonInteractive", "-Command", Script])
        {
            CreateNoWindow = true,
            WorkingDirectory = Environment.SystemDirectory,
            Environment = { ["BRISKLUME_NOTICES"] = WindowsNotifier.Wishes },
        };
        try
        {
            // Each time, since the game's folder may have moved.
            if (wanted) Register();
            Process.Start(start)!.Dispose();
        }
        catch (Exception e) when (e is Win32Exception or IOException or UnauthorizedAccessException or SecurityException) { Log.Info($"Windows shows no notices: {e.Message}"); }
    }

    static void Register()
    {
        using var identity = Registry.CurrentUser.CreateSubKey(Identity);
        identity.SetValue("DisplayName", Name);
        identity.SetValue("IconUri", DesktopNotice.IconFile());
        using var links = Registry.CurrentUser.CreateSubKey(Links);
        links.SetValue("", $"URL:{Name}");
        links.SetValue("URL Protocol", "");
        using var command = links.CreateSubKey(@"shell\open\command");
        // The point keeps a last backslash away from the quotation mark.
        string[] saves = WakeUpCall.Saves == null ? [] : [SaveLock.In, Path.Join(Folders.Data, ".")];
        command.SetValue("", string.Join(' ', ((string[])[.. WakeUpCall.Program, .. saves, "%1"]).Select(static word => $"\"{word}\"")));
    }
}
