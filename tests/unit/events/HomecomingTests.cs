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

    /// <summary>The pig opens its box, and a gift is due as well.</summary>
    [Fact]
    public void One_price_is_enough_each_time()
    {
        const ActivityType type = ActivityType.DailyEvent_SaveMoney;
        EnterMapDuring(type);
        WatchAll();
        User.CashBase = 300;
        Now = ActivityPlan.Current.Next(type, Clock.Now.AddDays(8));
        ComeHome();
        AwaitBox<SaveMoneyActivityBox>();
        WatchAll();
        Assert.False(PromotionDaily.Instance.IsOpen);
        ComeHome();
        AwaitBox<GiftBox>();
        Assert.Empty(Errors);
    }

    /// <summary>A gift was offered at home, and the pig has had to wait: on the way to the other map nobody names a second price.</summary>
    [Fact]
    public void Who_travels_has_not_come_home()
    {
        const ActivityType type = ActivityType.DailyEvent_SaveMoney;
        EnterMapDuring(type);
        WatchAll();
        User.CashBase = 300;
        ComeHome();
        AwaitBox<GiftBox>();
        WatchAll();
        Now = ActivityPlan.Current.Next(type, Clock.Now.AddDays(8));
        LoadingTips.Instance!.Show(true, static () => VuzEnvController.current!.ChangeMap($"{MapType.Island}"), LoadingAnimType.MapSwitchAnim);
        Until(static () => User.CurrentMap == MapType.Island);
        for (var i = 0; i < 50; i++)
        {
            Runner.Advance(0.2);
            Assert.Null(Box<SaveMoneyActivityBox>());
        }
        ComeHome();
        AwaitBox<SaveMoneyActivityBox>();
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
        ActivityPlan.Current.KeepOnly(ActivityType.DailyEvent_FoodTruck_A);
        Now = ActivityPlan.Current.Next(ActivityType.DailyEvent_FoodTruck_A, Clock.Now);
        WatchAll();
        Assert.Equal((ActivityStatus.Closed, ActivityStatus.Started), (Events.GetActivityStatus(ActivityType.DailyEvent_LuckyStreak), Events.GetActivityStatus(ActivityType.DailyEvent_FoodTruck_A)));
        Assert.True(IsOffered("Truck/Content"));
        Assert.Empty(Errors);
    }

    readonly List<string> _seen = [];

    /// <summary>The scenes of events that the player sees after he has come home, and the box of the pig.</summary>
    string Watch()
    {
        WatchAll();
        var seen = string.Join(' ', _seen);
        _seen.Clear();
        return seen;
    }

    /// <summary>The program was closed until then.</summary>
    void StartAt(DateTimeOffset time)
    {
        End();
        Now = time;
        Launch();
        GameConfig.Instance!.enableTutor = false;
        EventManager.RegisterEvent<Cutscene, CutsceneStartType>(CutsceneManager.CutsceneStartEvent, (scene, why) =>
        {
            if (why == CutsceneStartType.Event) _seen.Add(scene.Object.Name.Split('_', 2)[1]);
        });
        EventManager.RegisterEvent<ActivityType>(ActivityManager.EVT_ACTIVITY_START_CUTSCENE_FINISH, type =>
        {
            if (type == ActivityType.DailyEvent_SaveMoney) _seen.Add("pig");
        });
        PressPlay();
    }

    /// <summary>
    /// Somebody is winning the race and has had some ice cream when he goes away for so many days. When he comes home one event takes leave and one arrives, in this
    /// order; the others do so when he has played a level, and the pig comes last. Who is there again, or has been gone for weeks, takes no leave, but brings the cup.
    /// </summary>
    [Theory]
    [InlineData(4, "DailyEvent_RaceTrack_Winner HotAirBalloon_Intro", "DedUvuzeTruck_End pig")]
    [InlineData(11, "DailyEvent_RaceTrack_Winner DailyEvent_FoundDucks_Start", "DedUvuzeTruck_End LuckyStreak_Intro")]
    [InlineData(13, "DedUvuzeTruck_End LuckyStreak_Intro", "DailyEvent_RaceTrack_Start2")]
    [InlineData(14, "DailyEvent_RaceTrack_Start2", "DedUvuzeTruck_Start2")]
    [InlineData(88, "HotAirBalloon_Intro", "pig")]
    [InlineData(98, "DailyEvent_RaceTrack_Start2", "DedUvuzeTruck_Start2")]
    public void However_long_he_was_away_all_comes_once_and_little_in_a_row(int days, string first, string second)
    {
        EnterMapDuring(ActivityType.ToyCarEvent);
        ActivityPlan.Init();
        StartAt(ActivityPlan.Current.Next(ActivityType.DailyEvent_FoodTruck_A, Clock.Now));
        for (var i = 0; i < 2; i++)
        {
            Watch();
            ComeHome();
        }
        Watch();
        for (var i = 0; i < 3; i++) PlayLevel(won: true);
        var race = ActivityManager.Find<ToyCarRacingActivityController>()!;
        race.Join(1);
        race.GetUserModel().score = 50_000;
        User.MarkChanged();
        Step(2);

        var coins = User.Cash;
        StartAt(Clock.Now.AddDays(days));
        // Nobody arrives who stands there already.
        Assert.Equal(first.Contains("Winner", StringComparison.Ordinal), ActivityMapThing.Find("ToyCars") is { Object.Active: true });
        var seen = new List<string>();
        for (var i = 0; i < 4; i++)
        {
            seen.Add(Watch());
            Assert.Equal(coins + Coins(ToyCarActivityConfig.Current.GetTeamAwards()), User.Cash);
            ComeHome();
        }
        Assert.Equal([first, second, "", ""], seen);
        Assert.Empty(Errors);
    }

    [Fact]
    public void An_event_that_had_to_wait_begins_with_its_arrival()
    {
        EnterMapDuring(ActivityType.ToyCarEvent);
        ActivityPlan.Init();
        StartAt(ActivityPlan.Current.Next(ActivityType.DailyEvent_FoodTruck_A, Clock.Now));
        Watch();
        var time = Clock.Now.AddDays(2);
        Now = time;
        ComeHome();
        Assert.Equal("DedUvuzeTruck_Start", Watch());
        Assert.InRange(Events.GetStartTime(ActivityType.DailyEvent_FoodTruck_A) - time.ToUnixTimeSeconds(), 0, 9);
    }

    /// <summary>Whenever somebody comes, and though he never stays for a level, nobody waits for ever to take leave.</summary>
    [Fact]
    public void Each_farewell_has_its_turn()
    {
        EnterMapDuring(ActivityType.ToyCarEvent);
        ActivityPlan.Init();
        var (waits, time) = (new Dictionary<int, int>(), Clock.Now);
        for (var visit = 0; visit < 60; visit++)
        {
            Now = time = time.AddDays(Rng.Range(1, 12));
            ComeHome();
            WatchAll(3);
            foreach (var (id, unseen) in Events.Controllers.Values.Select(static controller => (controller.Id, controller.GetUserModel().HasUnseenEnd)))
            {
                waits[id] = unseen ? waits.GetValueOrDefault(id) + 1 : 0;
                Assert.InRange(waits[id], 0, 3);
            }
        }
        Assert.Empty(Errors);
    }

    /// <summary>The letter of the day after says thank you.</summary>
    [Theory]
    [InlineData(ActivityType.DailyEvent_FoodTruck_A, false, 0)]
    [InlineData(ActivityType.DailyEvent_FoodTruck_A, true, 1)]
    [InlineData(ActivityType.DailyEvent_Balloon_A, false, 0)]
    [InlineData(ActivityType.DailyEvent_Balloon_A, true, 1)]
    public void Only_who_took_part_is_thanked(ActivityType type, bool tookPart, int letters)
    {
        EnterMapDuring(type);
        WatchAll();
        if (tookPart && Events.GetUserModel<BalloonActivityUserModel>(type) is { } flight) flight.bombCount = BalloonActivityConfig.Current.baseAwawrdBombCount;
        PlayLevel(won: tookPart);
        ComeHome();
        WatchAll();
        letters += MailManager.current.MailCount;
        foreach (var days in new[] { 8, 1, 1 })
        {
            Now = Clock.Now.AddDays(days);
            ComeHome();
            WatchAll();
        }
        Assert.Equal(letters, MailManager.current.MailCount);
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
