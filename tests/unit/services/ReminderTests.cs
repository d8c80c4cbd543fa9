/*
 * Checks which reminders are planned when the player leaves, which of them are told later, and
 * what becomes of a damaged plan. The test class is itself the notifier, so the manager hands its
 * plan straight to the fields here. Leave goes through pausing, coming back and quitting, and
 * returns the last plan as text. What outlasts the program is the stored plan, which TakeDue reads
 * against the wall clock set by the test and shortens at each call.
 */
using Brisklume;

namespace ServiceTests;

public sealed class ReminderTests : LevelPlayTests.LevelBoxTest, INotifier
{
    IReadOnlyList<Reminder> _plan = [];
    bool _ending;

    /// <summary>
    /// The list is copied, so what the manager does with its own afterwards can't change what was
    /// noted.
    /// </summary>
    void INotifier.Plan(IReadOnlyList<Reminder> plan, bool ending) => (_plan, _ending) = ([.. plan], ending);
    void INotifier.Clear() => _plan = [];

    /// <summary>The times of day at which the player is reminded who leaves at this time with so many lives.</summary>
    string[] Leave(string time, int lives, bool agreed = true)
    {
        var start = new DateTimeOffset(DateTime.Parse(time), TimeSpan.FromHours(-5));
        Clock.Wall = () => start;
        NotificationManager.Notifier = this;
        NotificationManager.IsAllowed = agreed;
        var manager = new SceneObject("reminders").Add<NotificationManager>();
        User.EnergyStatus.FullEnergy();
        User.EnergyStatus.Energy = lives;
        Runner.Pause(true);
        Runner.Pause(false);
        // Coming back must withdraw the plan that the pause had made.
        Assert.Empty(_plan);
        Runner.Pause(true);
        Runner.Pause(false);
        Runner.Quit();
        // The last plan has to come from quitting and be marked as such; without consent no such
        // call is expected.
        Assert.True(_ending || !agreed);
        manager.Object.DestroyNow();
        // The seconds count in the player's local time, so no offset is added: who leaves at 10:00
        // with four lives gets "10 1.10:30", notice 10 on the 1st at 10:30.
        return [.. _plan.Select(static reminder => $"{reminder.id} {DateTime.UnixEpoch.AddSeconds(reminder.timeSec):d.H:mm}")];
    }

    public override void Dispose()
    {
        // The notifier is static and would otherwise stay in place for the tests that follow.
        NotificationManager.Notifier = null;
        base.Dispose();
    }

    /// <summary>Lives that are back at night are not told of, and what is within half an hour of something else gives way.</summary>
    [Theory]
    [InlineData("2026-06-01 10:00", 4, "10 1.10:30, 13 1.12:01, 11 2.10:00, 14 4.10:00, 15 8.10:00, 16 16.10:00")]
    [InlineData("2026-06-01 11:45", 4, "13 1.12:01, 11 2.11:45, 14 4.11:45, 15 8.11:45, 16 16.11:45")]
    [InlineData("2026-06-01 22:40", 0, "13 2.12:01, 11 2.22:40, 14 4.22:40, 15 8.22:40, 16 16.22:40")]
    [InlineData("2026-06-02 03:00", 5, "13 2.12:01, 11 3.22:00, 14 5.22:00, 15 9.22:00, 16 17.22:00")]
    public void The_player_is_reminded_at_good_times(string time, int lives, string expected) => Assert.Equal(expected.Split(", "), Leave(time, lives));

    [Fact]
    public void Nobody_is_reminded_who_did_not_agree() => Assert.Empty(Leave("2026-06-01 10:00", 2, agreed: false));

    /// <summary>As the program does that the system wakes up when the game has ended.</summary>
    [Fact]
    public void What_was_missed_is_told_once_not_at_night_and_not_just_before_the_next()
    {
        Leave("2026-06-01 10:00", 4);
        (int?, int) Wake(string time)
        {
            Clock.Wall = () => new(DateTime.Parse(time), TimeSpan.FromHours(-5));
            var (due, plan) = NotificationManager.TakeDue();
            return (due?.id, plan.Count);
        }
        Assert.Equal((null, 6), Wake("2026-06-01 10:20"));
        // Notice 10 was due at 10:30, but number 13 follows at 12:01, in 15 seconds. The older one
        // is dropped untold, which leaves five.
        Assert.Equal((null, 5), Wake("2026-06-01 12:00:45"));
        Assert.Equal((13, 4), Wake("2026-06-01 15:00"));
        Assert.Equal((null, 4), Wake("2026-06-01 15:01"));
        // Notice 11 fell due on the 2nd at 10:00. At two in the morning it is dropped without a
        // word, and three remain.
        Assert.Equal((null, 3), Wake("2026-06-03 02:00"));
    }

    /// <summary>Any web page can open such a link: what no notice holds says nothing.</summary>
    [Fact]
    public void Notices_and_the_clicks_on_them_are_told()
    {
        new SceneObject("tracker").Add<Tracker>();
        // Of these links the first alone may be told as a click; a number that is unknown,
        // doubled, missing or endlessly padded counts for nothing.
        foreach (var link in (string[])[new Reminder(13, "", "", 0).Link, "brisklume://reminder/?id=99", "brisklume://reminder/?id=14;13", "brisklume://reminder/", $"brisklume://reminder/?id={new string('0', 1000)}14"])
            DeepLink.Instance.OpenURL(link);
        Leave("2026-06-01 10:00", 5);
        Assert.Equal("loginPush 13, pushLocal 13, pushLocal 11, pushLocal 14, pushLocal 15, pushLocal 16",
            string.Join(", ", Written().Where(static e => e.GetString("action", "").Contains("ush")).Select(static e => $"{e["action"]} {e["v1"]}")));
    }

    /// <summary>Whoever leaves a level for a moment can replay it, and whoever has had enough isn't reminded once more.</summary>
    [Fact]
    public void Reminders_take_no_chance_from_the_game_and_end_when_the_player_says_so()
    {
        Rng.Seed(5);
        var next = Rng.Range(0, int.MaxValue);
        // The same seed again, so the next number drawn after Leave equals the first unless
        // planning has drawn one itself.
        Rng.Seed(5);
        Assert.NotEmpty(Leave("2026-06-01 10:00", 2));
        Assert.Equal(next, Rng.Range(0, int.MaxValue));
        // The manager object is already destroyed here, so the setter itself has to empty both the
        // notifier's plan and the stored one.
        NotificationManager.IsAllowed = false;
        Assert.Empty(_plan);
        Assert.Empty(NotificationManager.TakeDue().Plan);
    }

    [Fact]
    public void A_damaged_plan_keeps_what_is_still_good()
    {
        Clock.Wall = static () => new(2026, 6, 1, 12, 0, 0, TimeSpan.Zero);
        // By the clock above, number 4 was due at 07:46:40 the same day and number 2 comes at
        // 11:33:20 the next. The others have no time, a time that is text, or one beyond the range
        // of dates, and are skipped one by one.
        File.WriteAllText(NotificationManager.LogFile, """
            [null, 7, {"id": 1}, {"id": 2, "msg": "later", "timeSec": 1780400000}, {"id": 3, "msg": "never", "timeSec": 1000000000000000}, {"id": 4, "msg": "now", "timeSec": 1780300000},
            {"id": 5, "msg": "text", "timeSec": "soon"}]
            """);
        var (due, plan) = NotificationManager.TakeDue();
        Assert.Equal((4, 2), (due?.id, Assert.Single(plan).id));
        File.WriteAllText(NotificationManager.LogFile, "[{");
        Assert.Empty(NotificationManager.TakeDue().Plan);
    }
}
