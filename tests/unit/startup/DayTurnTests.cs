/*
 * Checks when a day of the game ends, which is at three in the morning local time, and how running
 * time stamps relate to the device's clock. Set replaces the wall clock; a test typically sets one
 * time, takes a stamp, sets a second time and asks whether a day has turned in between.
 */
using Brisklume;
using WqKit;

namespace StartupTests;

public sealed class DayTurnTests : StageTest
{
    static void Set(string local, double hoursAhead = 2)
    {
        // The stage's time at this moment is subtracted, so the clock starts exactly at the given
        // time and then runs with the stage.
        var (start, since) = (new DateTimeOffset(DateTime.Parse(local), TimeSpan.FromHours(hoursAhead)), Clock.UnscaledTime);
        Clock.Wall = () => start.AddSeconds(Clock.UnscaledTime - since);
    }

    /// <summary>Whether the day has turned, and whether it has with a clock that was set back counting, too.</summary>
    [Theory]
    [InlineData("2023-05-04 02:59:58", "2023-05-04 03:00:04", true, true)]
    [InlineData("2023-05-04 03:00:00", "2023-05-04 23:59:59", false, false)]
    [InlineData("2023-05-04 04:00:00", "2023-05-04 02:00:00", false, true)]
    [InlineData("2023-05-04 23:59:59", "2023-05-05 02:59:59", false, false)]
    [InlineData("2024-12-31 05:00:00", "2025-01-01 02:00:00", false, false)]
    [InlineData("2024-12-31 05:00:00", "2025-01-01 05:00:00", true, true)]
    public void The_day_turns_at_three(string last, string now, bool turned, bool eitherWay)
    {
        Set(last);
        var since = TimeUtil.GetUTCTimestamp(true);
        Set(now);
        var time = TimeManager.Instance!;
        // From 04:00 back to 02:00 crosses three o'clock backwards, which counts with the second
        // argument true and not otherwise.
        Assert.Equal((turned, eitherWay), (time.IsCrossDayLocal(since, false), time.IsCrossDayLocal(since, true)));
        Assert.Equal(turned, time.IsCrossDayServer(since, false));
    }

    /// <summary>Saturday ten past three, still summer time, and half past two on Sunday, after the clocks were put back: one day of the game.</summary>
    [Fact]
    public void The_end_of_summer_time_turns_no_day()
    {
        Set("2023-10-28 03:10:00", 2);
        // This is 01:10 UTC. Read with Sunday's offset of one hour it would be 02:10, before three
        // and so in the day before; the offset has to be that of the stamp's own date.
        var since = TimeUtil.GetUTCTimestamp(true);
        Set("2023-10-29 02:30:00", 1);
        Clock.Zone = TimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");
        Assert.False(TimeManager.Instance!.IsCrossDayLocal(since, true));
    }

    [Fact]
    public void A_running_game_is_told_once()
    {
        var told = 0;
        EventManager.RegisterEvent(TimeManager.LocalCrossDayEvent, () => told++);
        Set("2023-05-04 02:59:50");
        TimeManager.Instance!.Init();
        Runner.Advance(9.9);
        Assert.Equal(0, told);
        // Now twenty seconds past three: the event must not repeat in the frames after the turn.
        Runner.Advance(20);
        Assert.Equal(1, told);
    }

    [Fact]
    public void After_a_pause_the_running_stamp_follows_the_device()
    {
        Set("2023-05-04 12:00:00");
        new SceneObject("timmer").Add<Timmer>();
        var start = Timmer.localTimeStamp;
        Assert.Equal(start + 7200, Timmer.localTimeStampLocal, 3);
        Set("2023-05-04 12:01:00");
        Runner.Advance(1);
        // The device's clock has jumped a minute, but the stamp has moved by the one second the
        // stage ran. Coming back from a pause is what makes it read the clock again.
        Assert.Equal(start + 1, Timmer.localTimeStamp, 3);
        Runner.Pause(true);
        Runner.Pause(false);
        Step();
        Assert.InRange(Timmer.localTimeStamp, start + 60, start + 62);
    }
}
