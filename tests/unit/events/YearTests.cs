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

    static void ComeHome(DateTimeOffset time)
    {
        Now = time;
        EventManager.ExecuteEvent(VuzEnvController.BeforeEnterMapAnimEvent);
        EventManager.ExecuteEvent(VuzEnvController.AfterEnterMapAnimEvent);
        WatchAll();
    }

    /// <summary>Somebody's clock runs six days ahead for an evening, or until all is over. What he meets then isn't there when it is right again, and comes on its day.</summary>
    [Theory]
    [InlineData(false, 1, 3)]
    [InlineData(true, 1, 0)]
    [InlineData(true, 40, 0)]
    public void What_was_met_too_early_comes_on_its_day(bool ended, int hours, int scoops)
    {
        const ActivityType type = ActivityType.DailyEvent_FoodTruck_A;
        EnterMapDuring(type);
        WatchAll();
        for (var i = 0; i < 3; i++) PlayLevel(won: true);
        var (early, opens) = (Clock.Now, DateTimeOffset.FromUnixTimeSeconds(Events.GetConfigOpenTime(type)));
        if (ended) ComeHome(early.AddDays(8));
        ComeHome(early.AddDays(-6));
        Assert.Equal((ActivityStatus.Closed, false, false), (Events.GetActivityStatus(type), IsOffered("Truck/Content"), ActivityMapThing.Find("Truck") is { Object.Active: true }));
        ComeHome(opens.AddHours(hours).ToOffset(early.Offset));
        var truck = ActivityManager.Find<FoodTruckActivityController>()!;
        Assert.Equal((ActivityStatus.Started, scoops, true), (truck.GetActivityStatus(), truck.GetUserModel().foodCount, IsOffered("Truck/Content")));
        Assert.InRange(truck.GetUserModel().timeLeft, (95 - hours) * 3600, (96 - hours) * 3600);
        Assert.Empty(Errors);
    }

    /// <summary>On the first day of hide-and-seek somebody's clock is two days ahead for a while, and all ducklings of that day come home.</summary>
    [Fact]
    public void A_clock_that_was_ahead_has_cost_nothing()
    {
        const ActivityType type = ActivityType.DailyEvent_Ducks;
        EnterMapDuring(type);
        var noon = new DateTimeOffset(Clock.Now.Date.AddHours(12), default);
        while (!On(noon).Contains(type) || On(noon.AddDays(-1)).Contains(type)) noon = noon.AddDays(1);
        ComeHome(noon);
        ComeHome(noon.AddDays(2));
        var model = Events.GetUserModel<FindDucksActivityUserModel>(type)!;
        model.ducksCountOneDay = FindDucksActivityController.MAX_DUCK_COUNT_ONE_DAY;
        ComeHome(noon.AddHours(1));
        Assert.InRange(model.timeLeft, 85 * 3600, 86 * 3600);
        ComeHome(noon.AddDays(1));
        Assert.Equal(0, model.ducksCountOneDay);
        Assert.Empty(Errors);
    }

    /// <summary>Whoever flies over the date line on the first or the last day comes to where the event hasn't begun yet, or is over. For him it goes on.</summary>
    [Theory]
    [InlineData(8, 9, -10)]
    [InlineData(80, -10, 9)]
    public void An_event_travels_with_the_player(int hours, int from, int to)
    {
        const ActivityType type = ActivityType.DailyEvent_FoodTruck_A;
        EnterMapDuring(type);
        var day = Clock.Now.AddDays(7);
        while (!On(day).Contains(type)) day = day.AddDays(1);
        var departure = new DateTimeOffset(day.Date.AddHours(TimeManager.HourOfCossDay + hours), TimeSpan.FromHours(from));
        ComeHome(departure);
        PlayLevel(won: true);
        var abroad = departure.AddHours(8).ToOffset(TimeSpan.FromHours(to));
        Assert.DoesNotContain(type, On(abroad));
        for (var i = 0; i < 2; i++) ComeHome(abroad.AddMinutes(i));
        var truck = ActivityManager.Find<FoodTruckActivityController>()!;
        Assert.Equal((ActivityStatus.Started, 1), (truck.GetActivityStatus(), truck.GetUserModel().foodCount));
        Assert.InRange(truck.GetUserModel().timeLeft, (95 - hours - 8) * 3600, (96 - hours - 8) * 3600);
        Assert.Empty(Errors);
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
        var tomorrow = 0L;
        EventManager.RegisterEvent<ActivityType>(ActivityManager.EVT_ACTIVITY_CLOSE, type =>
        {
            // One that was met too early comes again.
            if (Events.GetController(type, false) is { } controller && controller.GetUserModel().startTime < tomorrow) ended.Add((type, controller.GetConfig().Id));
        });
        for (var evening = 0; evening < 90; evening++)
        {
            tomorrow = new DateTimeOffset(first.AddDays(evening * 4 + 1), default).ToUnixTimeSeconds();
            var clock = evening % 17 == 9 ? -2 : evening % 23 == 11 ? 7 : 0;
            ComeHome(new(first.AddDays(evening * 4 + clock), TimeSpan.FromHours(evening < 30 ? 1 : evening < 50 ? 9 : -5)));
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
