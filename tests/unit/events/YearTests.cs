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
        // Also in leap years.
        Assert.All(Enumerable.Range(2026, 4), static year => Assert.Equal((false, true, true, false), (IsSummer(year, 6, 30), IsSummer(year, 7, 1), IsSummer(year, 8, 31), IsSummer(year, 9, 1))));
        Assert.Equal(["2024-03-31", "2025-04-20", "2026-04-05", "2038-04-25"], new[] { 2024, 2025, 2026, 2038 }.Select(static year => $"{ActivityPlan.Easter(year):yyyy-MM-dd}"));
    }

    static bool IsSummer(int year, int month, int day) => On(new(year, month, day, 12, 0, 0, default)).Contains(ActivityType.Summer_Event_A);

    static void ComeHome(DateTimeOffset time, int patience = 8)
    {
        Now = time;
        EventManager.ExecuteEvent(VuzEnvController.BeforeEnterMapAnimEvent);
        EventManager.ExecuteEvent(VuzEnvController.AfterEnterMapAnimEvent);
        WatchAll(patience);
    }

    /// <summary>Somebody's clock runs six days ahead for an evening, or until all is over. What he meets then isn't there when it is right again, and comes on its day.</summary>
    [Theory]
    [InlineData(false, 1, 3)]
    [InlineData(true, 1, 3)]
    [InlineData(true, 40, 3)]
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

    /// <summary>What there is to win in one event of a kind, as it is told; where among the values stand the event, if it is named, and the prize.</summary>
    static readonly (ActivityType Type, string Action, string Id, string Prize, string[] All)[] Prizes =
    [
        (ActivityType.DailyEvent_Balloon_A, "gotBalloonRewards", "v4", "v3", ["Base", "Rank1"]),
        (ActivityType.DailyEvent_FoodTruck_A, "getIceRewards", "v3", "v1", ["2", "5", "9", "15"]),
        (ActivityType.ToyCarEvent, "gotAwarding", "v3", "v1", ["1", "2", "3"]),
        (ActivityType.ToyCarEvent, "gotTeamRewards", "v1", "", [""]),
        (ActivityType.Summer_Event_A, "gotBeachRewards", "", "v1", ["0", "1", "2"]),
    ];

    /// <summary>
    /// Somebody comes home every third evening, and wins all that there is. For a minute his clock is wrong by days, weeks or a year; what would be on then is
    /// shown to him, and what would be over ends.
    /// </summary>
    [Fact]
    public void In_a_year_each_prize_comes_once()
    {
        EnterMapDuring(ActivityType.DailyEvent_LuckyStreak);
        ActivityPlan.Init();
        WatchAll();
        int[] wrongBy = [9, -4, 370, -9, 0, 3, -370], waited = [];
        var (first, due, got) = (new DateTimeOffset(2027, 9, 6, 19, 0, 0, TimeSpan.FromHours(1)), new HashSet<(int Event, string Prize)>(), new List<string>());
        for (var evening = 0; evening < 122; evening++)
        {
            var time = first.AddDays(evening * 3);
            ComeHome(time.AddDays(wrongBy[evening % wrongBy.Length]), patience: 3);
            for (var i = 0; i < 2; i++) ComeHome(time.AddMinutes(i), patience: 3);
            foreach (var controller in Events.Controllers.Values)
            {
                var type = controller.GetActivityType();
                Assert.Equal((evening, type, controller.GetIsCanShowMapEntry()), (evening, type, ActivityEntry.Of(type) is { state: MapButtonEntry.State.Showing }));
            }
            foreach (var activity in ActivityPlan.Current.At(time))
                foreach (var prize in Prizes.Where(prize => $"{prize.Type}" == activity["type"]!.s))
                    due.UnionWith(prize.All.Select(which => (activity["activityID"]!.i, $"{prize.Action} {(prize.Id == "" ? "" : activity["activityID"]!.s)} {which}")));
            ActivityManager.Find<ToyCarRacingActivityController>()?.Join(1);
            for (var i = 0; i < 15; i++) WinLevel();
            for (var i = 0; i < 16 && BeachActivityController.Current is { CanPlay: true }; i++) Dig();
            ComeHome(time.AddMinutes(30), patience: 3);
            // Who had to wait takes leave when the player comes next.
            int[] wait = [.. Events.Controllers.Values.Where(static controller => controller.GetUserModel().HasUnseenEnd).Select(static controller => controller.Id)];
            Assert.Empty(waited.Intersect(wait));
            waited = wait;
            got.AddRange(TakePrizes());
        }
        ComeHome(first.AddDays(380));
        // Nobody's save grows for ever.
        Assert.InRange(WqJSON.Serialize(User.GetDataModel<ActivityUserDataModel>()!.Data, false).Length, 1000, 30_000);
        Runner.Quit();
        got.AddRange(TakePrizes());
        Assert.Equal(string.Join('\n', due.Select(static won => won.Prize).Order()), string.Join('\n', got.Order()));
        Assert.Empty(Errors);
    }

    /// <summary>What was told of since they were taken last.</summary>
    static string[] TakePrizes()
    {
        if (!File.Exists(Path.Combine(Folders.Data, "iitit.bin"))) return [];
        string[] told = [.. Written().SelectMany(static told => Prizes.Where(prize => prize.Action == told.GetString("action", "")).Select(prize => $"{prize.Action} {told.GetString(prize.Id, "")} {told.GetString(prize.Prize, "")}"))];
        File.Delete(Path.Combine(Folders.Data, "iitit.bin"));
        return told;
    }

    static void Dig()
    {
        Game.CurrLevelStatus = Events.GetLevelStatus(LevelGroupType.BeachActivity);
        Events.OnLevelStart();
        Events.OnLevelWin();
        Game.CurrLevelStatus = null;
    }

    static void WinLevel()
    {
        var level = new SceneObject("level").Add<LevelController>();
        for (var i = 0; i < 500; i++) level.levelLog.AddOneBombForEventC();
        level.levelLog.AddRedElementForCarEvent(5000);
        PlayLevel(won: true);
        level.Object.DestroyNow();
    }
}
