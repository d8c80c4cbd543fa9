using System.Security;

namespace Brisklume.Desktop;

/// <summary>
/// Windows itself shows the notices that are to come, whether the game runs or not. To tell it of them takes another program each time
/// (<see cref="WindowsNotices"/>), so this waits until the player has ended the game or been away for a while.
/// </summary>
/// <param name="tell">Has Windows read the wishes. False: the player wants no notices any more.</param>
sealed class WindowsNotifier(Action<bool> tell, Func<TimeSpan, CancellationToken, Task> wait) : INotifier
{
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(5);

    /// <summary>How long it may take until Windows knows of a notice.</summary>
    static readonly TimeSpan Ahead = TimeSpan.FromMinutes(1);

    /// <summary>What comes later than this stays planned while the player is here: a computer that is shut down ends the game, and starts nothing for it any more.</summary>
    static readonly TimeSpan LongestPlay = TimeSpan.FromHours(12);

    readonly Lock _lock = new();
    CancellationTokenSource _away = new();

    /// <summary>Windows thinks that the player is away. At the start it does since the last game.</summary>
    bool _told = NotificationManager.IsAllowed;

    /// <summary>What Windows is to show from now on, and nothing else.</summary>
    public static string Wishes => Path.Combine(Folders.Data, "notices.xml");

    public static WindowsNotifier? Find() => OperatingSystem.IsWindows() ? new(WindowsNotices.Renew, Task.Delay) : null;

    static DateTime Now => Clock.Wall().DateTime;

    public void Plan(IReadOnlyList<Reminder> plan, bool ending)
    {
        lock (_lock)
        {
            StopWaiting();
            if (ending || plan.Count == 0) Tell(plan, away: true);
            else _ = TellLater(plan, _away.Token);
        }
    }

    public void Clear()
    {
        lock (_lock)
        {
            StopWaiting();
            if (_told) Tell([.. NotificationManager.DeSerialize().Where(static reminder => reminder.Time - Now > LongestPlay)], away: false);
        }
    }

    void StopWaiting()
    {
        _away.Cancel();
        _away = new();
    }

    async Task TellLater(IReadOnlyList<Reminder> plan, CancellationToken back)
    {
        var left = plan[0].Time - Now - Ahead;
        try { await wait(left < TimeSpan.Zero ? TimeSpan.Zero : left < Patience ? left : Patience, back); }
        catch (OperationCanceledException) { return; }
        lock (_lock)
            if (!back.IsCancellationRequested) Tell(plan, away: true);
    }

    void Tell(IReadOnlyList<Reminder> plan, bool away)
    {
        _told = away;
        var wanted = !away || plan.Count > 0;
        if (WqKit.FileUtil.SafeWriteAllText(Wishes, $"<notices wanted=\"{wanted}\">\n{string.Concat(plan.Select(Write))}</notices>\n")) tell(wanted);
    }

    static string Write(Reminder reminder) => $"""
        <notice time="{new DateTimeOffset(DateTime.SpecifyKind(reminder.Time, DateTimeKind.Local)).ToUnixTimeSeconds()}"><toast activationType="protocol" launch="{Escape(reminder.Link)}"><visual><binding template="ToastGeneric"><text>{Escape(reminder.title)}</text><text>{Escape(reminder.msg)}</text></binding></visual></toast></notice>

        """;

    static string? Escape(string text) => SecurityElement.Escape(text);
}
