/*
 * Drives the toy car race through level events, without a board: Play writes red pieces into a
 * level's log, and the model turns them into score, gifts and places. A gift is first marked as
 * Reached and becomes Got when WatchAll has shown and paid it, so tests can look at the time in
 * between. Other tests close the race in the middle of a level, read a save back or leave the
 * bonus early. The last one simulates many races on bare models to measure places and gifts.
 */
using Brisklume;
using WqKit;
using Xunit.Abstractions;

namespace EventTests;

public sealed class CarsTests(ITestOutputHelper output) : EventTest
{
    const ActivityType Type = ActivityType.ToyCarEvent;
    const int Reached = ToyCarRacingActivityUserModel.Reached, Got = ToyCarRacingActivityUserModel.Got;

    static ToyCarRacingActivityController Race => ActivityManager.Find<ToyCarRacingActivityController>()!;
    static ToyCarRacingActivityUserModel Model => Race.GetUserModel();
    static ToyCarActivityConfig Conf => ToyCarActivityConfig.Current;

    /// <summary>A level with so many red pieces, half of which only the bonus brings.</summary>
    static void Play(int pieces, bool won = true, Action? meanwhile = null, bool isClosedInBonus = false)
    {
        Game.CurrLevelStatus = User.LevelStatus;
        Events.OnLevelStart();
        var level = new SceneObject("level").Add<LevelController>();
        level.levelLog.AddRedElementForCarEvent(pieces / 2);
        meanwhile?.Invoke();
        if (won)
        {
            Events.OnLevelWin();
            level.levelLog.AddRedElementForCarEvent(pieces - pieces / 2);
            // Leaves out the completion event and only lets the level earn something, as when the
            // bonus is never watched to its end.
            if (isClosedInBonus) level.Earn(1);
            else Events.OnLevelComplete();
        }
        level.Object.DestroyNow();
        EventManager.ExecuteEvent(VuzEnvController.AfterEnterMapAnimEvent);
    }

    /// <summary>
    /// Coins of one personal gift, counted from 0.
    /// </summary>
    static int Coins(int gift) => Coins(Conf.PersonalAwards[gift].awards);

    [Fact]
    public void Whoever_joins_drives_with_red_pieces_past_the_gifts_to_the_cup()
    {
        EnterMapDuring(Type);
        WatchAll();
        Assert.NotNull(Race.Thing);
        Assert.True(IsOffered("ToyCars/Content"));
        // Whoever hasn't joined collects nothing: the score below is still 0.
        Play(30);
        Race.Join(3);
        // The first choice holds. A second one must change neither car nor score.
        Race.Join(5);
        Assert.Equal((3, 0, "Events/car_3"), (Model.carId, Model.score, Race.LvBtnPicture));
        // Four rivals and the player need five different pictures.
        Assert.Equal(5, Model.npcs.Select(static npc => npc.avatar).Append(User.avataId).Distinct().Count());
        // Rivals fill the cars in their order and leave out the player's, so car 4 belongs to
        // rival 2.
        Assert.Equal([0, 1, null, 2, 3], Enumerable.Range(1, 5).Select(static car => Model.DriverOf(car) is { } rival ? Model.npcs.IndexOf(rival) : (int?)null));

        // Two gifts in one level come one after the other, and each once.
        var coins = User.Cash;
        Play(Conf.PersonalAwards[1].score, won: false);
        // The score of the second gift passes the first one too, so one level reaches both.
        Play(Conf.PersonalAwards[1].score);
        Assert.Equal([Reached, Reached, 0, 0], Model.awardsGotLog);
        WatchAll();
        WatchAll();
        Assert.Equal([Got, Got, 0, 0], Model.awardsGotLog);
        Assert.Equal(coins += Coins(0) + Coins(1), User.Cash);

        // What was begun in time counts, and what it has reached comes with the cup.
        Play(50_000, meanwhile: static () =>
        {
            // The time runs out while the level is played, before any of its pieces is booked.
            Now = Clock.Now.AddDays(8);
            Race.Refresh(1);
        });
        Assert.True(Model is { isClosed: true, isCloseCutsceneFinished: false });
        WatchAll();
        // The first two gifts are already in the baseline, so only the third and the cup are
        // added.
        Assert.Equal((null, coins + Coins(2) + Coins(Conf.GetTeamAwards())), (Race?.Thing, User.Cash));
        Assert.False(IsOffered("ToyCars/Content"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_race_outlives_the_program_and_whoever_is_behind_gets_no_cup()
    {
        EnterMapDuring(Type);
        WatchAll();
        Race.Join(1);
        Play(Conf.PersonalAwards[0].score, meanwhile: static () => Race.Close(false));
        // Puts one rival ahead after the race has closed, so that the player isn't first and only
        // his own gift is due.
        Model.npcs[2].score = Model.score + 5000;
        var restarted = new ToyCarRacingActivityUserModel();
        restarted.DeserializeFromJson(WqJSON.Deserialize(WqJSON.Serialize(Model.SerializeToJson(), false), false));
        Assert.Equal((1, Model.score, true, false), (restarted.carId, restarted.score, restarted.isClosed, restarted.isCloseCutsceneFinished));
        Assert.Equal(Model.awardsGotLog, restarted.awardsGotLog);
        Assert.Equal(Model.npcs.Select(static npc => (npc.avatar, npc.score, npc.lastRefreshTime)), restarted.npcs.Select(static npc => (npc.avatar, npc.score, npc.lastRefreshTime)));
        var coins = User.Cash;
        WatchAll();
        Assert.Equal(coins + Coins(0), User.Cash);
        Assert.Null(Race?.Thing);
    }

    [Fact]
    public void Somebody_sits_in_each_car_though_the_save_is_damaged()
    {
        var model = new ToyCarRacingActivityUserModel();
        // The player's car doesn't exist, one rival is null and others are missing. Every car from
        // 1 to 5 must still give a score, and the one that was saved is kept.
        model.DeserializeFromJson(WqJSON.Deserialize("""{"carId":77,"npcData":[{"score":5},null]}""", false));
        Assert.Equal([5, 0, 0, 0, 0], Enumerable.Range(1, ToyCarRacingActivityUserModel.Cars).Select(model.ScoreOf));
    }

    [Fact]
    public void Pieces_of_the_bonus_count_though_the_game_is_closed_before_its_end()
    {
        EnterMapDuring(Type);
        WatchAll();
        Race.Join(1);
        Play(48, isClosedInBonus: true);
        // 24 pieces from before the win and 24 from the bonus, without the completion event.
        Assert.Equal(48, Model.score);
    }

    [Fact]
    public void Pieces_on_the_button_have_gone_when_the_player_comes_back_to_it()
    {
        EnterMapDuring(Type);
        WatchAll();
        Race.Join(1);
        Play(48);
        Until(static () => IsOffered("ToyCars/Content/Count"));
        Runner.Advance(1.2);
        // Leaves the button while its count is still showing. After the return the button must be
        // there without it.
        VuzEnvController.current!.Status = VuzEnvStatus.Task;
        Runner.Advance(1);
        VuzEnvController.current.Status = VuzEnvStatus.Normal;
        Runner.Advance(1);
        Assert.True(IsOffered("ToyCars/Content"));
        Assert.False(IsOffered("ToyCars/Content/Count"));
    }

    [Theory]
    [InlineData(120, 120, true)]
    [InlineData(120, 121, false)]
    [InlineData(0, 0, false)]
    public void Whoever_is_level_with_the_first_is_first_but_not_at_the_start(int score, int rival, bool isFirst)
    {
        var model = new ToyCarRacingActivityUserModel { score = score };
        // The second rival is behind the first, 90 to 120, so that only the leader decides.
        model.npcs.AddRange([new() { score = rival }, new() { score = 3 * rival / 4 }]);
        Assert.Equal(isFirst, model.IsFirst);
    }

    /// <summary>Red pieces that won levels have brought somebody who looks at their goals.</summary>
    static readonly int[] Gains = [23, 26, 29, 31, 32, 33, 34, 35, 37, 39, 42, 44, 46, 49, 51, 54, 56, 57, 62, 63, 66, 69, 73, 77, 82, 91, 105, 132, 175];

    [Fact]
    public void Rivals_are_fair()
    {
        const int races = 500, days = 5, day = 86400;
        Launch();
        Rng.Seed(7);
        foreach (var (levels, gifts) in new[] { (3, 1.5), (10, 2.9), (25, 3) })
        {
            // Places run from 1 to 5, and index 0 stays empty.
            var (places, reached) = (new int[6], 0);
            for (var race = 0; race < races; race++)
            {
                var model = new ToyCarRacingActivityUserModel { carId = 1 };
                for (var i = 1; i < ToyCarRacingActivityUserModel.Cars; i++) model.npcs.Add(new());
                for (var level = 0; level < levels * days; level++) model.AddScore(Gains[Rng.Range(0, Gains.Length)]);
                // The player's levels need no times here: the rivals are brought to the end of the
                // fifth day in one step.
                model.RefreshNPCs(day, day + days * day, levels);
                // Only rivals with more points count, so a tie goes to the player: with 500
                // against 500, 400, 300 and 200 he is first.
                places[1 + model.npcs.Count(npc => npc.score > model.score)]++;
                reached += model.awardsGotLog.Count(static log => log == Reached);
            }
            output.WriteLine($"{levels,2} levels a day: places 1 to 5 in {string.Join(' ', places.Skip(1))} of {races} races, {(float)reached / races:0.0} gifts");
            // Between 150 and 300 of the 500 races have to be won, however many levels are played
            // a day.
            Assert.InRange((double)places[1] / races, 0.3, 0.6);
            // The average number of gifts in a race. With 25 levels a day both bounds are 3, so
            // each race has to reach exactly three on average.
            Assert.InRange((double)reached / races, gifts, 3);
        }
    }
}
