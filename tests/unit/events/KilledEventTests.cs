/*
 * Takes seven kinds of event past their end and checks that a restart during the closing cutscene
 * neither loses that scene nor pays for it early. Each case readies the event, reads the cash,
 * moves the clock on, and restarts twice while the scene is on. The prize may be there only after
 * the scene has been skipped, and one more restart must bring back neither scene nor prize.
 */
using Brisklume;

namespace EventTests;

/// <summary>The program is killed while an event ends.</summary>
public sealed class KilledEventTests : EventTest
{
    protected override bool HasPeople => false;

    static bool EndIsOn => CutsceneManager.Current?.Has(CutsceneStartType.Event) == true;

    /// <summary>The last scene tells how it has ended, so it comes again until it has been seen, and its prize comes with it once.</summary>
    [Theory]
    [InlineData(ActivityType.DailyEvent_Balloon_A)]
    [InlineData(ActivityType.DailyEvent_Ducks)]
    [InlineData(ActivityType.DailyEvent_FoodTruck_A)]
    [InlineData(ActivityType.DailyEvent_LuckyStreak)]
    [InlineData(ActivityType.EasterDay)]
    [InlineData(ActivityType.Summer_Event_A)]
    [InlineData(ActivityType.ToyCarEvent)]
    public void The_end_is_seen_once(ActivityType type)
    {
        EnterMapDuring(type);
        WatchAll();
        if (ActivityManager.Find<BalloonActivityController>()?.GetUserModel() is { } flight) (flight.hasGotBaseAwards, flight.bombCount) = (true, 5000);
        if (ActivityManager.Find<ToyCarRacingActivityController>() is { } race)
        {
            race.Join(1);
            race.GetUserModel().score = 50_000;
        }
        // Coins are expected of two kinds alone; the 0 for the others makes the last check demand
        // unchanged cash.
        var prize = type switch
        {
            ActivityType.DailyEvent_Balloon_A => Coins(BalloonActivityConfig.Current.GetRankAwards(1)),
            ActivityType.ToyCarEvent => Coins(ToyCarActivityConfig.Current.GetTeamAwards()),
            _ => 0,
        };
        var coins = User.Cash;
        Now = Clock.Now.AddDays(type == ActivityType.Summer_Event_A ? 70 : 10);
        // Two rounds, as the second shows that a scene which came again still pays nothing before
        // it is seen.
        for (var i = 0; i < 2; i++)
        {
            Until(static () => EndIsOn);
            Runner.Advance(1);
            Assert.Equal(coins, User.Cash);
            Restart(type);
        }
        Until(static () => EndIsOn);
        CutsceneManager.Current!.Get(CutsceneStartType.Event)!.Skip();
        Step(2);
        Restart(type);
        Runner.Advance(10);
        Assert.Equal((coins + prize, false), (User.Cash, EndIsOn));
        Assert.Empty(Errors);
    }
}
