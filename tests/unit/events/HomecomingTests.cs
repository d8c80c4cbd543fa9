using Brisklume;
using WqKit;

namespace EventTests;

/// <summary>What somebody sees of events who comes home, and in which order.</summary>
public sealed class HomecomingTests : EventTest
{
    protected override bool HasPeople => false;

    static void ComeHome()
    {
        OrderActionManager.RegisterAction(PromotionManager.Instance);
        EventManager.ExecuteEvent(VuzEnvController.BeforeEnterMapAnimEvent);
        EventManager.ExecuteEvent(VuzEnvController.AfterEnterMapAnimEvent);
    }

    /// <summary>The game was closed while an event has begun or ended. It hears of that a moment after the player is there, or needs rivals first.</summary>
    [Theory]
    [InlineData(ActivityType.DailyEvent_Balloon_A)]
    [InlineData(ActivityType.DailyEvent_LuckyStreak)]
    public void First_comes_what_is_the_players_and_a_price_last(ActivityType type)
    {
        EnterMapDuring(type);
        WatchAll();
        User.CashBase = 300;
        foreach (var time in new[] { Clock.Now.AddDays(8), ActivityPlan.Current.Next(type, Clock.Now.AddDays(8)) })
        {
            Events.SerializeToJson();
            Events.Controllers.Clear();
            PromotionDaily.Instance.Reset();
            Now = time;
            Events.OnGameInited();
            ComeHome();
            Until(static () => UIBoxOverlay.HasBox || CutsceneManager.Current!.Has(CutsceneStartType.Block));
            Assert.Null(Box<GiftBox>());
            Assert.False(PromotionDaily.Instance.IsOpen);
            WatchAll();
            Assert.True(PromotionDaily.Instance.IsOpen);
        }
        Assert.Empty(Errors);
    }

    /// <summary>The game was closed before the first scene, and opened again after the last day.</summary>
    [Fact]
    public void Nobody_takes_leave_whom_the_player_has_not_met()
    {
        EnterMapDuring(ActivityType.DailyEvent_LuckyStreak);
        Until(static () => Events.GetActivityStatus(ActivityType.DailyEvent_LuckyStreak) == ActivityStatus.Started);
        Assert.False(CutsceneManager.Current!.Has(CutsceneStartType.Block));
        Now = Clock.Now.AddDays(8);
        for (var i = 0; i < 50; i++)
        {
            Runner.Advance(0.2);
            Assert.False(CutsceneManager.Current.Has(CutsceneStartType.Event));
        }
    }

    /// <summary>The last one has ended weeks ago, and there is nothing of that to be seen: its first scene never came, or it has none.</summary>
    [Theory]
    [InlineData(ActivityType.DailyEvent_LuckyStreak)]
    [InlineData(ActivityType.DailyEvent_SaveMoney)]
    public void The_next_of_its_kind_waits_for_nothing(ActivityType type)
    {
        EnterMapDuring(type);
        Until(() => Events.GetActivityStatus(type) == ActivityStatus.Started);
        Step(2);
        var last = Events.GetController(type, false)!.Id;
        Now = ActivityPlan.Current.Next(type, Clock.Now.AddDays(20));
        Restart(type);
        WatchAll();
        Assert.Equal((ActivityStatus.Started, true), (Events.GetActivityStatus(type), Events.GetController(type, false)!.Id > last));
        Assert.Empty(Errors);
    }

    [Fact]
    public void What_begins_over_night_comes_though_the_game_stays_open()
    {
        EnterMapDuring(ActivityType.DailyEvent_LuckyStreak);
        WatchAll();
        ActivityPlan.Init();
        Now = ActivityPlan.Current.Next(ActivityType.DailyEvent_FoodTruck_A, Clock.Now);
        WatchAll();
        Assert.Equal((ActivityStatus.Closed, ActivityStatus.Started), (Events.GetActivityStatus(ActivityType.DailyEvent_LuckyStreak), Events.GetActivityStatus(ActivityType.DailyEvent_FoodTruck_A)));
        Assert.True(IsOffered("Truck/Content"));
        Assert.Empty(Errors);
    }

    /// <summary>Two events begin on the day after another one, and the box of the pig names a price.</summary>
    [Fact]
    public void What_ends_comes_before_what_begins_and_the_pig_last()
    {
        EnterMapDuring(ActivityType.DailyEvent_FoodTruck_A);
        WatchAll();
        var order = new List<string>();
        EventManager.RegisterEvent<Cutscene, CutsceneStartType>(CutsceneManager.CutsceneStartEvent, (scene, why) =>
        {
            if (why == CutsceneStartType.Event) order.Add(scene.Object.Name);
        });
        EventManager.RegisterEvent<ActivityType>(ActivityManager.EVT_ACTIVITY_START_CUTSCENE_FINISH, type =>
        {
            if (type == ActivityType.DailyEvent_SaveMoney) order.Add("pig");
        });
        ActivityPlan.Init();
        Now = ActivityPlan.Current.Next(ActivityType.DailyEvent_SaveMoney, Clock.Now);
        ComeHome();
        WatchAll();
        Assert.Equal("E_DedUvuzeTruck_End E_HotAirBalloon_Intro pig", string.Join(' ', order));
        Assert.Empty(Errors);
    }

    /// <summary>The first scene comes once and two others take turns. Each kind of ending counts by itself.</summary>
    [Fact]
    public void People_find_new_words_for_an_event_that_comes_again()
    {
        const ActivityType type = ActivityType.ToyCarEvent;
        var scenes = new List<string>();
        EnterMapDuring(type);
        EventManager.RegisterEvent<Cutscene, CutsceneStartType>(CutsceneManager.CutsceneStartEvent, (scene, why) =>
        {
            if (why == CutsceneStartType.Event) scenes.Add(scene.Object.Name["E_DailyEvent_RaceTrack_".Length..]);
        });
        foreach (var joins in new[] { false, true, false, true, false, false })
        {
            Now = ActivityPlan.Current.Next(type, Clock.Now);
            ComeHome();
            WatchAll();
            if (joins) ActivityManager.Find<ToyCarRacingActivityController>()!.Join(1);
            Now = Clock.Now.AddDays(6);
            WatchAll();
        }
        Assert.Equal("Start NotJoined Start2 NonWinner Start3 NotJoined2 Start2 NonWinner2 Start3 NotJoined3 Start2 NotJoined2", string.Join(' ', scenes));
        Assert.Empty(Errors);
    }
}
