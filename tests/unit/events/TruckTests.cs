/*
 * Checks the food truck event on a running map: scoops for won levels, prizes, the queue of
 * guests, the end of the event and the use residents make of its place. The tests win levels, come
 * home by way of two map events, and advance the runner so that people have time to walk. The
 * properties read the current state at each use, so an assertion after such a step sees its
 * effect.
 */
using Brisklume;

namespace EventTests;

public sealed class TruckTests : EventTest
{
    const ActivityType Type = ActivityType.DailyEvent_FoodTruck_A;

    static FoodTruckActivityController Truck => ActivityManager.Find<FoodTruckActivityController>()!;
    static FoodTruckActivityUserModel Cone => Truck.GetUserModel();

    static int Guests => MapManager.Current!.Charactors.Keys.Count(static id => id.StartsWith("Guest_", StringComparison.Ordinal));

    static void ComeHome()
    {
        WqKit.EventManager.ExecuteEvent(VuzEnvController.BeforeEnterMapAnimEvent);
        WqKit.EventManager.ExecuteEvent(VuzEnvController.AfterEnterMapAnimEvent);
    }

    [Fact]
    public void A_cone_grows_brings_gifts_and_a_queue()
    {
        EnterMapDuring(Type);
        WatchAll();
        Assert.True(IsOffered("Truck/Content"));
        PlayLevel(won: false);
        Assert.Equal(0, Cone.foodCount);

        var props = User.GetProp(PropsType.Spoon);
        for (var scoop = 1; scoop <= 9; scoop++)
        {
            PlayLevel(won: true);
            // Prizes come with scoops 2, 5 and 9. After scoop 3 the list must be empty again, so
            // it holds what the latest win brought and doesn't pile up.
            Assert.Equal((scoop, scoop is 2 or 5 or 9, false), (Cone.foodCount, Truck.currAwards.Count > 0, Cone.isCompleted));
        }
        Assert.Equal(props + 2, User.GetProp(PropsType.Spoon));
        ComeHome();
        Runner.Advance(0.5);
        Assert.Equal(4, Guests);
        Runner.Advance(60);
        Assert.Equal(0, Guests);
        Assert.Empty(Errors);
    }

    /// <summary>The last scoop ends it at home, once, with its own scene; a day later comes a letter, and no second one.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_full_cone_ends_it(bool timeIsUpDuringTheLevel)
    {
        EnterMapDuring(Type);
        WatchAll();
        // One short of the full 15, so that the next win is the last scoop.
        Cone.foodCount = 14;
        var coins = User.Cash;
        // Start and win are reported by hand instead of by PlayLevel, which leaves a gap in which
        // the event can be closed.
        Game.CurrLevelStatus = User.LevelStatus;
        Events.OnLevelStart();
        if (timeIsUpDuringTheLevel) Truck.Close(byServer: false);
        Events.OnLevelWin();
        // The same win reported twice must pay once: 500 coins, not 1000.
        Events.OnLevelWin();
        Assert.Equal((coins + 500, timeIsUpDuringTheLevel ? ActivityStatus.Closed : ActivityStatus.Completed), (User.Cash, Truck.GetActivityStatus()));
        Assert.Equal(["Assets/Art/AbResources/DailyEventFoodTruck/FoodTruckActivityLvRewardUI.prefab"], Events.TakeLevelRewards());
        Assert.Empty(Events.TakeLevelRewards());
        Runner.Advance(1.5);
        // The status has changed already, but the truck stays on the map until its last scene has
        // been watched.
        Assert.NotNull(Truck.Thing);
        WatchAll();
        Assert.Equal((ActivityStatus.Closed, null), (Truck.GetActivityStatus(), Truck.Thing));
        Assert.False(IsOffered("Truck/Content"));

        int Letters() => MailManager.current.MailCount;
        var letters = Letters();
        Now = Clock.Now.AddDays(1);
        ComeHome();
        // A second return on the same day must not bring another letter.
        ComeHome();
        Assert.Equal((letters + 1, ActivityStatus.Closed), (Letters(), Events.GetActivityStatus(Type)));
        Assert.Empty(Errors);
    }

    /// <summary>Those who live here come, too, as long as it is there.</summary>
    [Fact]
    public void Residents_like_ice_cream()
    {
        EnterMapDuring(Type);
        var place = MapManager.Current!.GetPoint("P_C6_Truck")!;
        Assert.False(place.IsActive);
        WatchAll();
        Assert.True(place.IsActive);
        // She has other things to do, too.
        for (var second = 0; second < 900 && !place.IsAction; second++) Runner.Advance(1);
        // Tells a visit from a loop that merely ran into its limit of 900 seconds.
        Assert.True(place.IsAction);
        Truck.Close(byServer: false);
        Assert.False(place.IsActive);
        Assert.Empty(Errors);
    }

    /// <summary>One of those who queue may open the door next door; the others have gone home.</summary>
    [Fact]
    public void Nobody_queues_during_a_visit()
    {
        EnterMapDuring(Type);
        WatchAll();
        // The win makes it 12 scoops, for which 5 guests come; 9 scoops brought 4.
        Cone.foodCount = 11;
        PlayLevel(won: true);
        ComeHome();
        Runner.Advance(2);
        Assert.Equal(5, Guests);
        VuzEnvController.current!.StartVisit("");
        Until(() => MapManager.Current!.Host != null);
        Runner.Advance(6);
        // Of the five guests one is left. The truck is hidden, not removed: Thing still exists,
        // and its object is active again after the visit.
        Assert.Equal((1, "", false), (Guests, MapManager.Current!.Host!.Carries, Truck.Thing!.Object.Active));
        VuzEnvController.current.FinishedVisit();
        Until(() => MapManager.Current!.Host == null);
        Runner.Advance(4);
        Assert.Equal((0, true), (Guests, Truck.Thing.Object.Active));
        Assert.Empty(Errors);
    }
}
