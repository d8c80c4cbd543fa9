using System.ComponentModel;
using System.Diagnostics;

namespace Brisklume.Desktop;

/// <summary>Windows itself keeps the notices that are to come, whether the game runs or not. It reads them from the plan: the command is always the same.</summary>
sealed class WindowsNotifier : INotifier
{
    const string Command = """
        [void][Windows.UI.Notifications.ToastNotificationManager, Windows.UI.Notifications, ContentType = WindowsRuntime]
        [void][Windows.Data.Xml.Dom.XmlDocument, Windows.Data.Xml.Dom, ContentType = WindowsRuntime]
        $desktop = [Windows.UI.Notifications.ToastNotificationManager]::CreateToastNotifier('{1AC14E77-02E7-4E5D-B744-2EB1AE5198B7}\WindowsPowerShell\v1.0\powershell.exe')
        foreach ($old in $desktop.GetScheduledToastNotifications()) { if ($old.Group -eq 'Brisklume') { $desktop.RemoveFromSchedule($old) } }
        if (-not $env:BRISKLUME_PLAN) { exit }
        foreach ($reminder in (ConvertFrom-Json ([IO.File]::ReadAllText($env:BRISKLUME_PLAN)))) {
            $text = [Security.SecurityElement]
            $notice = New-Object Windows.Data.Xml.Dom.XmlDocument
            $notice.LoadXml('<toast><visual><binding template="ToastGeneric"><text>' + $text::Escape($reminder.title) + '</text><text>' + $text::Escape($reminder.msg) + '</text></binding></visual></toast>')
            $time = [DateTimeOffset]([DateTime]'1970-01-01').AddSeconds($reminder.timeSec)
            $toast = New-Object Windows.UI.Notifications.ScheduledToastNotification $notice, $time
            $toast.Group = 'Brisklume'
            $toast.Tag = [string]$reminder.id
            $desktop.AddToSchedule($toast)
        }
        """;

    /// <summary>At the start there may be some from the last time.</summary>
    bool _planned = NotificationManager.IsAllowed;

    public static WindowsNotifier? Find() => OperatingSystem.IsWindows() ? new() : null;

    public void Plan(IReadOnlyList<Reminder> plan, bool ending)
    {
        if (plan.Count > 0 || _planned) Run(plan.Count > 0 ? NotificationManager.LogFile : "");
        _planned = plan.Count > 0;
    }

    public void Clear()
    {
        if (_planned) Run("");
        _planned = false;
    }

    static void Run(string plan)
    {
        var start = new ProcessStartInfo("powershell", ["-NoProfile", "-NonInteractive", "-Command", Command]) { CreateNoWindow = true };
        start.Environment["BRISKLUME_PLAN"] = plan;
        try { Process.Start(start)?.Dispose(); }
        catch (Win32Exception e) { Log.Info($"Windows shows no notices: {e.Message}"); }
    }
}
