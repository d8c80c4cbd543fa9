using System.Runtime.InteropServices;
using Tmds.DBus.Protocol;

namespace Brisklume.Desktop;

/// <summary>Asks the desktop to show notices. When the game has ended, <see cref="WakeUpCall"/> starts it once more for each, without a window.</summary>
sealed class LinuxNotifier : INotifier
{
    public const string Remind = "--remind";

    /// <summary>How long a desktop may take to begin after a login.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(2), Pause = TimeSpan.FromSeconds(5);

    CancellationTokenSource _away = new();

    /// <summary>None where there is no desktop that shows notices.</summary>
    public static async Task<LinuxNotifier?> Find()
    {
        if (!OperatingSystem.IsLinux() || !await DesktopNotice.CanShow()) return null;
        if (NotificationManager.IsAllowed) WakeUpCall.Stop();
        return new();
    }

    public void Plan(IReadOnlyList<Reminder> plan, bool ending)
    {
        Clear();
        // Also while the game goes on: it may end together with the player's session.
        WakeUpCall.Set([.. plan.Select(static reminder => reminder.Time)], ending);
        if (!ending) _ = ShowInTime([.. plan], _away.Token);
    }

    public void Clear()
    {
        _away.Cancel();
        _away = new();
    }

    static TimeSpan Until(Reminder reminder) => reminder.Time - DateTime.Now;

    /// <summary>Looks at the clock now and then, since a computer that sleeps counts no time.</summary>
    static async Task ShowInTime(List<Reminder> plan, CancellationToken back)
    {
        try
        {
            for (; plan.Count > 0; await Task.Delay(Pause, back))
                if (NotificationManager.TakeDue(plan) is { } due) _ = Show(due, back);
        }
        catch (OperationCanceledException) { } // The player is here.
    }

    static async Task Show(Reminder reminder, CancellationToken back)
    {
        try
        {
            if (await DesktopNotice.Show(reminder, back)) Doorbell.Caller = reminder.Link;
        }
        catch (DBusExceptionBase e) { Log.Info($"The desktop shows no notices: {e.Message}"); }
    }

    /// <summary>Tells what is due, and opens the game when the player clicks on that. A game that runs looks after itself.</summary>
    public static async Task WakeUp()
    {
        Reminder? due;
        List<Reminder> plan;
        // Only for a moment: the player may be about to start the game.
        using (var saves = SaveLock.Take())
        {
            if (saves == null) return;
            (due, plan) = NotificationManager.IsAllowed ? NotificationManager.TakeDue() : (null, []);
        }
        if (plan.Count == 0) WakeUpCall.Delete();
        if (due == null) return;

        using var gone = new CancellationTokenSource();
        using var stop = PosixSignalRegistration.Create(PosixSignal.SIGTERM, signal =>
        {
            signal.Cancel = true;
            gone.Cancel();
        });
        // The next one needs room: the system starts nothing that still runs.
        if (plan.Count > 0) gone.CancelAfter(Until(plan[0]) - TimeSpan.FromSeconds(30));
        if (await ShowWhenReady(due, gone.Token)) WakeUpCall.StartGame([due.Link]);
    }

    static async Task<bool> ShowWhenReady(Reminder reminder, CancellationToken gone)
    {
        for (var waited = TimeSpan.Zero; ; waited += Pause)
        {
            try { return await DesktopNotice.Show(reminder, gone); }
            catch (DBusExceptionBase) when (waited < Patience) { await Task.Delay(Pause, CancellationToken.None); }
            catch (DBusExceptionBase) { return false; }
            if (gone.IsCancellationRequested) return false;
        }
    }
}
