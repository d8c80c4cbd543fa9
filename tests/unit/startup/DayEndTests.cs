/*
 * Runs the launched game on a wall clock the test can push forward, to see lives restored and the
 * day's online time start anew.
 */
using Brisklume;
using WqKit;

namespace StartupTests;

/// <summary>What the running game does for its player in every frame.</summary>
public sealed class DayEndTests : LaunchTest
{
    [Fact]
    public void Lives_come_back_and_the_day_ends_while_the_game_runs()
    {
        var (start, jump) = (new DateTimeOffset(2023, 5, 4, 22, 0, 0, TimeSpan.FromHours(2)), TimeSpan.Zero);
        Clock.Wall = () => start + jump + TimeSpan.FromSeconds(Clock.UnscaledTime);
        Launch();
        var (user, energy) = (Game.User!, Game.User!.EnergyStatus);
        Assert.True(energy.IsFull);
        energy.Energy -= 2;
        // One whole interval gives back one of the two lives, and the 100 seconds over already
        // count towards the next, hence the interval less 100 below.
        jump += TimeSpan.FromSeconds(CommonConfig.recoverInterval + 100);
        Step();
        Assert.Equal((CommonConfig.energyMax - 1, CommonConfig.recoverInterval - 100), (energy.Energy, energy.lastEnergyCount));

        Runner.Pause(true);
        Assert.InRange(user.TodayOnlineTime, 1900, 1910);
        // Assigned, not added: the clock now reads 23:59:50 plus the stage's time, so the fifteen
        // seconds cross midnight, which is 22:00 in UTC.
        jump = new TimeSpan(1, 59, 50);
        Runner.Pause(false);
        Runner.Advance(15);
        Assert.Equal(0, user.TodayOnlineTime);
        Assert.Equal(new DateTime(2023, 5, 4, 22, 0, 0), TimeUtil.FromUTCTimestamp(user.LastLoginTime));
    }
}
