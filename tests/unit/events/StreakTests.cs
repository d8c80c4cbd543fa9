/*
 * Plays one run of the lucky streak event, from entering the map to its close, and compares three
 * views of it: the controller, the badge on the map entry and the thing on the map. Controller and
 * entry are looked up again at each use. The order matters: the opening scenes are watched before
 * the first level, and a level's result reaches the badge only after the return home.
 */
using Brisklume;
using WqKit;

namespace EventTests;

public sealed class StreakTests : EventTest
{
    const ActivityType Type = ActivityType.DailyEvent_LuckyStreak;

    static LuckyStreakActivityController Streak => ActivityManager.Find<LuckyStreakActivityController>()!;

    static string Badge => ((LuckyStreakActivityEntry)ActivityEntry.Of(Type)!).count.Content;

    [Fact]
    public void A_horse_comes_counts_and_leaves()
    {
        EnterMapDuring(Type);
        WatchAll();
        Assert.NotNull(Streak.Thing);
        Assert.True(Streak.GetIsCanShowMapEntry());
        Assert.True(IsOffered("Streak/Content"));
        var before = 0;
        // The third number equals the row before the level, so the loss after three wins still
        // gives 3 and the win after it gives 0.
        foreach (var (won, row, given) in new[] { (true, 1, 0), (true, 2, 1), (true, 3, 2), (false, 0, 3), (true, 1, 0) })
        {
            PlayLevel(won);
            // Its badge has the old number until the player is home and sees it change.
            EventManager.ExecuteEvent(VuzEnvController.AfterEnterMapAnimEvent);
            Assert.Equal($"{before}", Badge);
            WatchAll();
            Assert.Equal($"{row}", Badge);
            before = row;
            Assert.Equal((row, given), (Streak.GetStreakCount(false), Streak.GetAwards(true).Sum(static award => award.Count)));
        }
        Now = ActivityPlan.Current.Next(Type, Clock.Now).AddDays(5);
        Runner.Advance(3);
        WatchAll();
        Assert.Equal((ActivityStatus.Closed, null), (Streak.GetActivityStatus(), Streak.Thing));
        Assert.False(IsOffered("Streak/Content"));
        Assert.Empty(Errors);
    }
}
