using System.Xml.Linq;
using Brisklume;
using Brisklume.Desktop;

namespace DesktopTests;

public sealed class WindowsNotifierTests : StageTest
{
    static readonly DateTime Now = new(2026, 6, 1, 18, 0, 0);

    readonly List<string> _told = [];
    /// <summary>
    /// Each call of Wait replaces it, so SetResult ends only the latest delay.
    /// </summary>
    TaskCompletionSource _wait = new();
    TimeSpan _patience;

    /// <summary>What Windows would read now, by the hours that are left.</summary>
    void Read(bool wanted)
    {
        // The file holds true Unix time, which is turned into local time before Now is subtracted.
        // Notices in 2 and 24 hours read "2 24".
        var hours = XDocument.Load(WindowsNotifier.Wishes).Root!.Elements().Select(static notice => (DateTimeOffset.FromUnixTimeSeconds((long)notice.Attribute("time")!).LocalDateTime - Now).TotalHours);
        _told.Add(wanted ? string.Join(' ', hours) : "forget");
    }

    Task Wait(TimeSpan time, CancellationToken back)
    {
        (_patience, _wait) = (time, new());
        // Ends when the test sets the result, or as cancelled when the notifier takes its plan
        // back.
        return _wait.Task.WaitAsync(back);
    }

    /// <summary>
    /// The seconds are counted from the epoch to the local wall clock time with no time zone
    /// applied, unlike the times in the wishes file.
    /// </summary>
    static Reminder After(double hours, string message = "Come!") => new(10, "Brisklume", message, (Now.AddHours(hours) - DateTime.UnixEpoch).TotalSeconds);

    WindowsNotifier Start()
    {
        Clock.Wall = static () => new(Now);
        Prefs.Set("Reminders", 1);
        // As the last game has left it.
        File.WriteAllText(NotificationManager.LogFile, string.Create(System.Globalization.CultureInfo.InvariantCulture,
            $$"""[{"id": 10, "msg": "Lives", "timeSec": {{After(1).timeSec}}}, {"id": 14, "msg": "Days", "timeSec": {{After(72).timeSec}}}]"""));
        return new(Read, Wait);
    }

    /// <summary>Each time another program has to start. While the player is here only what is far away may stay.</summary>
    [Fact]
    public void Windows_is_told_at_the_start_after_minutes_away_and_at_the_end()
    {
        var notifier = Start();
        notifier.Clear();
        // Of the log's two notices the one in an hour is dropped and the one in 72 hours stays.
        Assert.Equal(["72"], _told);

        notifier.Plan([After(2), After(24)], ending: false);
        notifier.Clear();
        // Clear came before the five minutes were over, so nothing more was told.
        Assert.Equal((1, 5), (_told.Count, _patience.TotalMinutes));

        notifier.Plan([After(2), After(24)], ending: false);
        _wait.SetResult();
        // The notifier may go on in another thread once the wait ends. Without this pause Clear
        // could come before "2 24" is told.
        SpinWait.SpinUntil(() => _told.Count == 2);
        notifier.Clear();
        notifier.Plan([After(3)], ending: true);
        notifier.Plan([], ending: false);
        Assert.Equal(["72", "2 24", "72", "3", "forget"], _told);
    }

    [Fact]
    public void Windows_knows_of_the_first_notice_in_time()
    {
        var notifier = Start();
        notifier.Plan([After(4 / 60.0)], ending: false);
        // Five minutes would be too late for a notice in four, so the wait ends a minute before
        // it.
        Assert.Equal(3, _patience.TotalMinutes, 0.01);
        // 0.001 hours are 3.6 seconds, less than that minute. The wait must then be zero and not
        // negative.
        notifier.Plan([After(0.001)], ending: false);
        Assert.Equal(TimeSpan.Zero, _patience);
    }

    [Fact]
    public void Words_of_a_notice_are_only_words()
    {
        const string message = "</text>\n<b> & \"$(exit)\" 'ça' 命";
        Start().Plan([After(1, message)], ending: true);
        var toast = XDocument.Load(WindowsNotifier.Wishes).Root!.Element("notice")!.Element("toast")!;
        Assert.Equal(("brisklume://reminder/?id=10", message), (toast.Attribute("launch")!.Value, toast.Descendants("text").Last().Value));
    }
}
