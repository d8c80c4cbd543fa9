/*
 * Plays an evening in each live event and compares the rows that were written with the expected
 * ones, in their order. Evenings pairs each event with its play and its rows, and Kinds turns its
 * keys into test cases. What_happens_is_told enters the map, runs the play, lets the event run
 * out, quits and reads the rows back. Rows takes the names of the known rows from the tracker's
 * own table; it picks out what is compared, and lets the last test find names that no evening
 * covers.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Brisklume;
using WqKit;

namespace EventTests;

/// <summary>What is written down of live events while somebody plays them.</summary>
public sealed class ReportTests : EventTest
{
    /// <summary>What the player does in each event, and what is told of it: the name, the level, and the values, with # for the event's number and ~ for the seconds left.</summary>
    static readonly Dictionary<ActivityType, (Action Play, string Told)> Evenings = new()
    {
        [ActivityType.DailyEvent_Ducks] = (static () =>
        {
            // The duck on the map is reported by firing its event directly, without a touch on the
            // map; it makes the Map row, and the won levels make the Level row.
            EventManager.ExecuteEvent(FindDucksActivityMapDucksManager.FoundADuckInMapEvent, default(Vector2), "1");
            for (var i = 0; i < 4; i++) PlayLevel(won: true);
            Open(play: true);
        }, """
        openDuck 30 #
        duckPanel 30 Show Auto #
        duckPanel 30 Hide Auto #
        getDuck 30 1 Map #
        getDuck 30 1 Level #
        getDuckRewards 30 4 #
        duckPanel 30 Show Manual #
        duckPanel 30 Play Manual #
        activityClose 30 DailyEvent_Ducks # TimeUp
        """),
        [ActivityType.EasterDay] = (static () =>
        {
            // The number of each egg goes along as text and comes back as the last value of its
            // row, 1 to 5.
            for (var i = 1; i <= 5; i++) EventManager.ExecuteEvent(MapEggManager.FoundAnEggInMapEvent, default(Vector2), $"{i}");
            WatchAll();
            Open(play: true);
        }, """
        openEaster 30
        EasterPanel 30 Show Auto
        EasterPanel 30 Hide Auto
        getEasterEgg 30 1 1
        getEasterEgg 30 1 2
        getEasterEgg 30 1 3
        getEasterEgg 30 1 4
        getEasterEgg 30 1 5
        getEasterRewards 30 4 UnlimitEnergy
        EasterPanel 30 Show Manual
        EasterPanel 30 Play Manual
        activityClose 30 EasterDay # TimeUp
        """),
        [ActivityType.DailyEvent_FoodTruck_A] = (static () =>
        {
            // Starting from 4, one won level makes 5, and that is the number in the reward row.
            Events.GetUserModel<FoodTruckActivityUserModel>(ActivityType.DailyEvent_FoodTruck_A)!.foodCount = 4;
            PlayLevel(won: true);
            Open(play: true);
        }, """
        openIceTruck 30 #
        IceTruckPanel 30 Show Auto #
        IceTruckPanel 30 Hide Auto #
        getIceRewards 30 5 Prop-Spoon;UnlimitEnergy-None #
        IceTruckPanel 30 Show Manual #
        IceTruckPanel 30 Play Manual #
        activityClose 30 DailyEvent_FoodTruck_A # TimeUp
        """),
        [ActivityType.DailyEvent_LuckyStreak] = (static () =>
        {
            for (var i = 0; i < 3; i++) PlayLevel(won: true);
            Open(play: true);
        }, """
        openLS 30 #
        LSPanel 30 Show 0 #
        LSPanel 30 Hide 0 #
        gotLSRewards 30 1 #
        gotLSRewards 30 2 #
        LSPanel 30 Show 1 #
        LSPanel 30 Play 1 #
        activityClose 30 DailyEvent_LuckyStreak # TimeUp
        """),
        [ActivityType.DailyEvent_SaveMoney] = (static () =>
        {
            Game.CurrLevelStatus = User.LevelStatus;
            Events.OnLevelStart();
            // No level scene is needed, as the event is fired directly. 10 and 15 coins make 25,
            // saved tenfold as 250, and are told in one row when the level is complete. 250 is too
            // little to break the pig unasked, hence the ConfirmBox and the Cancel row.
            foreach (var coins in new[] { 10, 15 }) EventManager.ExecuteEvent(LevelController.LEVEL_WIN_GOT_COIN, coins);
            Events.OnLevelComplete();
            PopupPanelManager.Current!.ShowSaveMoneyActivityBox(false);
            AwaitBox<SaveMoneyActivityBox>().Buy();
            AwaitBox<ConfirmBox>().onBtCancel();
            WatchAll();
        }, """
        openPiggyBank 30
        piggyBankPanel 30 Show Auto
        piggyBankPanel 30 Hide Auto
        gotPiggyCoin 30 250 250
        piggyBankPanel 30 Show Manual
        piggyClick 30 Break NotReachMininum SaveMoneyActivityBox
        piggyClick 30 Cancel NotReachMininum SaveMoneyActivityBox
        piggyBankPanel 30 Hide Manual
        activityClose 30 DailyEvent_SaveMoney # TimeUp
        """),
        [ActivityType.DailyEvent_Balloon_A] = (static () =>
        {
            // Far above all others.
            Events.GetUserModel<BalloonActivityUserModel>(ActivityType.DailyEvent_Balloon_A)!.bombCount = 9000;
            // 60 pieces of one bomb each on top of 9000 give the "60 9060" of the row, and keep
            // the first rank that is paid after the event has closed.
            PlayPieces(60, static level => level.AddOneBombForEventC());
            PopupPanelManager.Current!.ShowBalloomPromptAddFive();
            AwaitBox<BalloonCollectPromptAddFive>().KeepPlaying();
            Open(play: true);
        }, """
        openBalloon 30 others B #
        balloonPanel 30 Rule Auto 0 ~ #
        gotBalloonBomb 30 others 60 9060 #
        gotBalloonRewards 30 others 1 Base #
        balloonPanel 30 Rank Auto 0 ~ #
        balloonKeepPlay 30 KeepPlaying #
        balloonPanel 30 Rank Manual 1 ~ #
        activityClose 30 DailyEvent_Balloon_A # TimeUp
        gotBalloonRewards 30 others 2 Rank1 #
        balloonPanel 30 Rank Auto 1 0 #
        """),
        [ActivityType.ToyCarEvent] = (static () =>
        {
            // The box is left open without playing, since the way into the race leads through its
            // buttons. Time passes before each click so that the next panel can come up. Of the
            // two cars clicked, the later one, 4, is in the Play row.
            Open(play: false);
            foreach (var button in new[] { "Join", "Cars/2", "Cars/4", "Join", "Close" })
            {
                Runner.Advance(2);
                Click(button);
            }
            // Exactly as many pieces as the first personal award asks for, 150 by the rows below.
            // The score is raised only afterwards, or these rows would tell the raised one.
            PlayPieces(ToyCarActivityConfig.Current.PersonalAwards[0].score, static level => level.AddRedElementForCarEvent(1));
            // Far before all others.
            Events.GetUserModel<ToyCarRacingActivityUserModel>(ActivityType.ToyCarEvent)!.score = 99999;
        }, """
        openToyCar 30 from_0 #
        toyCarPanel 30 Auto Show #
        toyCarPanel 30 Auto Hide #
        toyCarPanel 30 Manual Show #
        toyCarPanel 30 Manual Play #
        SelectCar 30 Show 1 0 #
        SelectCar 30 Play 4 2 #
        joinSuccess 30 Show #
        joinSuccess 30 Hide #
        receiveAwarding 30 1 # from_0
        gotRedPillow 30 150 150 #
        carMainPanel 30 Auto # ~ 150
        gotAwarding 30 1 Box # from_0
        activityClose 30 ToyCarEvent # TimeUp
        gotTeamRewards 30 # from_0
        """),
        [ActivityType.Summer_Event_A] = (static () =>
        {
            var (party, boxes) = (BeachActivityController.Current!, PopupPanelManager.Current!);
            party.OnEntryClicked();
            Until(static () => User.CurrentMap == MapType.BeachParty && Game.IsActiveMapScene);
            WatchAll();
            // The level follows the wins: the rows carry 110102 after one win and 110103 after
            // two. The status has to be reset after each change of winCount, because it is given
            // the level's number only then.
            party.GetUserModel().winCount = 1;
            Game.CurrLevelStatus = Events.GetLevelStatus(LevelGroupType.BeachActivity)!;
            Game.CurrLevelStatus.Reset(party.GetLevelId());
            boxes.ShowObstaclesIntroducePanel("");
            WatchAll();
            party.GetUserModel().winCount = 2;
            Game.CurrLevelStatus.Reset(party.GetLevelId());
            boxes.ShowSummerPromptQuitLevel();
            AwaitBox<SummerPromptQuitLevel>().KeepPlaying();
            Events.OnLevelStart();
            Events.OnLevelWin();
            // The level is over; without a current one the next row, howToPlay, carries the
            // player's level 30 again.
            Game.CurrLevelStatus = null;
            foreach (var show in new[] { boxes.ShowBeachActivityIntroUI, () => boxes.ShowBeachActivityStatusUI("Castle"), boxes.ShowBeachActivityBuyEnergyUI })
            {
                show();
                WatchAll();
            }
            // The attempts are emptied before more are bought. The player then goes home, and the
            // wait makes sure that the event runs out there and not on the beach.
            party.GetUserModel().energyLeft = 0;
            party.BuyEnergy();
            BeachActivityController.LeaveBeachMap();
            Until(static () => User.CurrentMap == MapType.House && Game.IsActiveMapScene);
        }, """
        openBeachParty 30
        beachPartyPanel 30 Show
        beachPartyPanel 30 Hide
        enterBeachMap 30 Button
        beachGuide 110102 obstacle.Pretzel Show
        beachGuide 110102 obstacle.Pretzel Hide
        beachLostPanel 110103 KeepPlaying
        beachChallenge 110103 0
        gotBeachRewards 110103 0
        howToPlay 30 Show
        howToPlay 30 Hide
        beachPartyInfo 30 1 Castle
        beachAttemptsPanel 110104 Show
        beachAttemptsPanel 110104 Hide
        gotBeachLife 30 3 Coins 1
        activityClose 30 Summer_Event_A # TimeUp
        """),
    };

    /// <summary>The rows of live events stand behind all others.</summary>
    static string[] Rows
    {
        get
        {
            // The table is a private constant, so it is read by reflection; GetRawConstantValue
            // works only as long as it stays a const, and the field is found by its name.
            var table = (string)typeof(Tracker).GetField("Events", BindingFlags.NonPublic | BindingFlags.Static)!.GetRawConstantValue()!;
            // Everything from "openEaster" to the end counts, and the first word of each line is
            // the name. A row placed above it is looked at by neither test; without that name the
            // range would start at -1 and throw.
            return [.. table[table.IndexOf("openEaster", StringComparison.Ordinal)..].Split('\n').Select(static row => row.Split(' ')[0])];
        }
    }

    /// <summary>
    /// A new entry in Evenings becomes a test case by itself.
    /// </summary>
    public static TheoryData<ActivityType> Kinds => [.. Evenings.Keys];

    /// <summary>Looks at the event's own box.</summary>
    /// <param name="play">Goes on from there into a level.</param>
    static void Open(bool play)
    {
        // What opens by itself is watched first, so that the box found next is the one asked for.
        // Single throws unless exactly one event is running. Without play the box stays open for
        // the caller.
        WatchAll();
        Events.Controllers.Values.Single().OnEntryClicked();
        if (play) AwaitBox<ActivityBox>().PlayLevel();
    }

    /// <summary>
    /// Plays one won level in which make is called count times on the level's log. The event of the
    /// map's arrival is fired by hand at the end, as no real way home is taken, and WatchAll then
    /// sees to what it brings up.
    /// </summary>
    static void PlayPieces(int count, Action<LevelLog> make)
    {
        Game.CurrLevelStatus = User.LevelStatus;
        Events.OnLevelStart();
        var level = new SceneObject("level").Add<LevelController>();
        for (var i = 0; i < count; i++) make(level.levelLog);
        Events.OnLevelWin();
        Events.OnLevelComplete();
        level.Object.DestroyNow();
        EventManager.ExecuteEvent(VuzEnvController.AfterEnterMapAnimEvent);
        WatchAll();
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void What_happens_is_told(ActivityType type)
    {
        EnterMapDuring(type);
        WatchAll();
        // Taken while the event still runs, as its controller may be gone once it has closed.
        var id = $"{Events.GetController(type, false)!.Id}";
        Evenings[type].Play();
        WatchAll();
        // No other takes its place.
        ActivityPlan.Current.KeepOnly(ActivityType.Undefined);
        // Long enough for each kind, the summer event included.
        Now = Clock.Now.AddDays(70);
        WatchAll();
        Runner.Quit();
        var (rows, told) = (Rows, Written());
        // Values v1 to v6 that are absent are left out. After the event's number, a six-digit
        // value starting with 3 or 4 becomes ~, which as seconds is about 3.5 to 5.8 days; levels
        // such as 110102 and the 0 after the end stay. The expected text is split at line feeds,
        // so this source must keep them as its line ends.
        Assert.Equal(Evenings[type].Told.Split('\n'), told.Where(e => rows.Contains(e.GetString("action", ""))).Select(e =>
            Regex.Replace($"{e["action"]} {e["level"]}{string.Concat(Enumerable.Range(1, 6).Select(i => e.Get($"v{i}") is { } value ? $" {value}" : ""))}".Replace(id, "#"), @" [34]\d{5}\b", " ~")));
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The first argument is the larger set: each name in the table must begin a line of some
    /// evening. A name told but missing from the table is caught by the other test, whose filter
    /// drops its row.
    /// </summary>
    [Fact]
    public void No_row_is_forgotten() => Assert.Subset(Evenings.Values.SelectMany(static evening => evening.Told.Split('\n')).Select(static line => line.Split(' ')[0]).ToHashSet(), Rows.ToHashSet());
}
