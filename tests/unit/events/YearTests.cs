using Brisklume;
using WqKit;

namespace EventTests;

public sealed class YearTests : EventTest
{
    static IEnumerable<ActivityType> On(DateTimeOffset day) => ActivityPlan.Current.At(day).Select(static activity => Enum.Parse<ActivityType>(activity.GetString("type", "")));

    [Fact]
    public void Something_is_always_on_and_never_too_much()
    {
        Launch();
        var first = new DateTimeOffset(2026, 1, 1, 12, 0, 0, TimeSpan.FromHours(-5));
        var days = Enumerable.Range(0, 800).Select(i => On(first.AddDays(i)).ToHashSet()).ToArray();
        Assert.All(days, static day => Assert.InRange(day.Count, 1, 2));
        // Whenever a player begins, he has met all of them after two months, but for the seasons.
        var usual = days.SelectMany(static day => day).Distinct().Except([ActivityType.Summer_Event_A, ActivityType.EasterDay]).ToHashSet();
        for (var i = 0; i + 60 < days.Length; i++) Assert.Superset(usual, days.Skip(i).Take(60).SelectMany(static day => day).ToHashSet());
        Assert.Equal(["2024-03-31", "2025-04-20", "2026-04-05", "2038-04-25"], new[] { 2024, 2025, 2026, 2038 }.Select(static year => $"{ActivityPlan.Easter(year):yyyy-MM-dd}"));
    }

    /// <summary>Somebody's clock runs six days ahead for an evening. What he meets then isn't there when it is right again, and comes on its day.</summary>
    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, 0)]
    public void What_was_met_too_early_comes_on_its_day(bool ended, int scoops)
    {
        const ActivityType type = ActivityType.DailyEvent_FoodTruck_A;
        EnterMapDuring(type);
        WatchAll();
        for (var i = 0; i < 3; i++) PlayLevel(won: true);
        if (ended) Events.GetController(type, false)!.Close(false);
        var (early, opens) = (Clock.Now, DateTimeOffset.FromUnixTimeSeconds(Events.GetConfigOpenTime(type)));
        ComeHome(early.AddDays(-6));
        Assert.Equal((ActivityStatus.Closed, false), (Events.GetActivityStatus(type), IsOffered("Truck/Content")));
        ComeHome(opens.AddHours(1).ToOffset(early.Offset));
        var truck = Events.GetController<FoodTruckActivityController>(type, false)!;
        Assert.Equal((ActivityStatus.Started, scoops, true), (truck.GetActivityStatus(), truck.GetUserModel().foodCount, IsOffered("Truck/Content")));
        Assert.InRange(truck.GetUserModel().timeLeft, 94 * 3600, 95 * 3600);
        Assert.Empty(Errors);

        static void ComeHome(DateTimeOffset time)
        {
            Now = time;
            EventManager.ExecuteEvent(VuzEnvController.BeforeEnterMapAnimEvent);
            EventManager.ExecuteEvent(VuzEnvController.AfterEnterMapAnimEvent);
            WatchAll();
        }
    }

    /// <summary>
    /// An evening every fourth day, on which two levels are played: first at home, then in Japan and in New York. Now and then the clock is two days slow or a
    /// week ahead, and an event ends while a level runs.
    /// </summary>
    [Fact]
    public void A_year_of_evenings()
    {
        EnterMapDuring(ActivityType.DailyEvent_LuckyStreak);
        ActivityPlan.Init();
        WatchAll();
        var (first, ended, met) = (new DateTime(2025, 3, 10, 19, 0, 0), new List<(ActivityType, int)>(), new HashSet<ActivityType>());
        EventManager.RegisterEvent<ActivityType>(ActivityManager.EVT_ACTIVITY_CLOSE, type => ended.Add((type, Events.GetController(type, false)!.GetConfig().Id)));
        for (var evening = 0; evening < 90; evening++)
        {
            var clock = evening % 17 == 9 ? -2 : evening % 23 == 11 ? 7 : 0;
            Now = new(first.AddDays(evening * 4 + clock), TimeSpan.FromHours(evening < 30 ? 1 : evening < 50 ? 9 : -5));
            EventManager.ExecuteEvent(VuzEnvController.AfterEnterMapAnimEvent);
            WatchAll();
            PlayLevel(won: evening % 5 != 4);
            if (evening % 7 == 3)
            {
                Now = Clock.Now.AddDays(3);
                Runner.Advance(2);
            }
            PlayLevel(won: true);
            WatchAll();
            var running = Events.Controllers.Values.Where(static controller => controller.GetActivityStatus() == ActivityStatus.Started).ToArray();
            met.UnionWith(running.Select(static controller => controller.GetActivityType()));
            Assert.InRange(running.Length, 0, 2);
            foreach (var controller in Events.Controllers.Values)
            {
                var type = controller.GetActivityType();
                Assert.Equal((evening, type, controller.GetIsCanShowMapEntry()), (evening, type, ActivityEntry.Of(type) is { state: MapButtonEntry.State.Showing }));
                Assert.True(controller.GetUserModel() is not { isClosed: true } model || model.isCloseCutsceneFinished, $"{type} has no end on evening {evening}");
            }
        }
        Assert.Equal(ended.Count, ended.Distinct().Count());
        Assert.Subset(met, On(new(first, default)).ToHashSet());
        Assert.True(met.Count >= 5, string.Join(' ', met));
        Assert.Empty(Errors);
    }
}
