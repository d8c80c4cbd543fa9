/*
 * Plays the balloon race through its events, without a board: Play counts special pieces into a
 * level's log and raises the events of start, win and homecoming, after which WatchAll lets the
 * map show what is due. Prizes are checked by the coins that the player gains. The race is also
 * closed in the middle of a level, saved and read again, and ended while the player is away. The
 * last test needs no map and simulates whole races on bare models to measure the player's chances.
 */
using Brisklume;
using WqKit;
using Xunit.Abstractions;

namespace EventTests;

public sealed class BalloonTests(ITestOutputHelper output) : EventTest
{
    const ActivityType Type = ActivityType.DailyEvent_Balloon_A;

    static BalloonActivityController Race => ActivityManager.Find<BalloonActivityController>()!;
    static BalloonActivityUserModel Model => Race.GetUserModel();

    /// <summary>A level in which so many special pieces come into being, and half of them only when it is won.</summary>
    static void Play(int bombs, bool won = true, Action? meanwhile = null)
    {
        // The events refer to the current level, so it has to be set before the start is
        // announced.
        Game.CurrLevelStatus = User.LevelStatus;
        Events.OnLevelStart();
        var level = new SceneObject("level").Add<LevelController>();
        Make(bombs / 2);
        // Runs when the level has begun and nothing is decided, which is where tests end the race
        // or move the clock.
        meanwhile?.Invoke();
        if (won)
        {
            Events.OnLevelWin();
            // The remainder, so that odd numbers add up: 5 gives 2 before the win and 3 after it.
            // A single piece comes only after the win.
            Make(bombs - bombs / 2);
            Events.OnLevelComplete();
        }
        level.Object.DestroyNow();
        EventManager.ExecuteEvent(VuzEnvController.AfterEnterMapAnimEvent);

        void Make(int count)
        {
            for (var i = 0; i < count; i++) level.levelLog.AddOneBombForEventC();
        }
    }


    [Fact]
    public void Who_wins_levels_takes_off_rises_and_lands_with_a_prize()
    {
        EnterMapDuring(Type);
        WatchAll();
        Assert.NotNull(Race.Thing);
        Assert.True(IsOffered("Balloon/Content"));
        // The baselines are read before any level is played, since each later sum is built on
        // these coins.
        var (needed, coins) = (BalloonActivityConfig.Current.baseAwawrdBombCount, User.Cash);
        Play(needed - 1);
        // A lost level adds nothing, though with the pieces already collected even its half could
        // have been enough.
        Play(needed, won: false);
        WatchAll();
        Assert.Equal((needed - 1, 0, coins), (Model.bombCount, Model.period, User.Cash));
        Play(1);
        WatchAll();
        WatchAll();
        // The assignment inside the tuple raises the baseline, so the next check counts only what
        // comes after this prize.
        Assert.Equal((2, coins += Coins(BalloonActivityConfig.Current.GetBaseAwards())), (Model.period, User.Cash));
        // The entry without a rival is the player's own.
        Assert.Equal(Race.RefreshRankList().Find(static entry => entry.rival == null)!.rank, Model.lastShownRank);

        // What was begun in time counts. Rivals don't fly on when it is over, however late the player comes home.
        Model.bombCount = 5000;
        Play(20, meanwhile: () =>
        {
            // Eight days on, the race is over while the level is still being played. Its 20 pieces
            // must nevertheless be added to the 5000.
            Now = Clock.Now.AddDays(8);
            Race.Refresh(1);
        });
        Assert.Equal((true, 5020), (Model.isClosed, Model.bombCount));
        WatchAll();
        // Once the race is over the controller itself may be gone, hence the question mark; null
        // is right either way.
        Assert.Equal((null, coins + Coins(BalloonActivityConfig.Current.GetRankAwards(1))), (Race?.Thing, User.Cash));
        Assert.False(IsOffered("Balloon/Content"));
        Assert.Empty(Errors);
    }

    /// <summary>The player has enough when the race ends, and hasn't come home yet.</summary>
    [Fact]
    public void What_was_won_at_the_last_moment_outlives_the_race_and_the_program()
    {
        EnterMapDuring(Type);
        WatchAll();
        var coins = User.Cash;
        Play(BalloonActivityConfig.Current.baseAwawrdBombCount, meanwhile: static () => Race.Close(false));
        var restarted = new BalloonActivityUserModel();
        // Goes through text, as a save does, so that a value which is lost or changed in writing
        // would be noticed.
        restarted.DeserializeFromJson(WqJSON.Deserialize(WqJSON.Serialize(Model.SerializeToJson(), false), false));
        // 1 means that the pieces are enough but the prize has not been seen. After that it would
        // be 2.
        Assert.Equal(1, restarted.period);
        Assert.Equal(Model.npcs.Select(static npc => (npc.name, npc.avatar, npc.score, npc.lastRefreshTime)), restarted.npcs.Select(static npc => (npc.name, npc.avatar, npc.score, npc.lastRefreshTime)));
        Assert.Equal(Model.npcs.Count, restarted.npcs.Select(static npc => npc.name).Distinct().Count());
        // They have other names when the player speaks another language.
        Assert.All(restarted.npcs, static npc => Assert.True(LangConfig.Current.HasLangByKey(npc.name)));
        // Has to be read before WatchAll, which pays by this rank and ends the race.
        var rank = Race.RefreshRankList().Find(static entry => entry.rival == null)!.rank;
        WatchAll();
        Assert.Equal(coins + Coins(BalloonActivityConfig.Current.GetBaseAwards()) + Coins(BalloonActivityConfig.Current.GetRankAwards(rank)), User.Cash);
        Assert.Null(Race.Thing);
    }

    /// <summary>The race ends while the player is in a level. At home nothing of its end is missing.</summary>
    [Fact]
    public void Whoever_comes_home_late_sees_his_prize()
    {
        EnterMapDuring(Type);
        WatchAll();
        (Model.hasGotBaseAwards, Model.bombCount) = (true, 5000);
        Game.GotoLevelScene(User.LevelStatus.Level);
        Until(static () => !Game.HasLoadingScene);
        Now = Clock.Now.AddDays(8);
        var (coins, prizes) = (User.Cash, 0);
        // Counts how often a gift box is closed: the prize has to be shown exactly once and not
        // just booked.
        EventManager.RegisterEvent<RewardBoxSourceType>(OpenGiftView.OPEN_GIFT_VIEW_CLOSED, _ => prizes++);
        Game.GotoMapScene();
        Until(static () => Game.IsActiveMapScene);
        WatchAll();
        Assert.Equal((1, coins + Coins(BalloonActivityConfig.Current.GetRankAwards(1))), (prizes, User.Cash));
        Assert.Empty(UserInfo.Current!.goldPropertyView.DelayInfo);
        Assert.Empty(Errors);
    }

    /// <summary>Special pieces that levels have brought somebody who looks at their goals.</summary>
    static readonly int[] Gains = [6, 6, 9, 9, 10, 11, 11, 11, 12, 14, 14, 16, 17, 17, 18, 18, 19, 20, 22, 22, 23, 23, 28, 29, 30, 33, 34];

    [Fact]
    public void Rivals_are_fair()
    {
        const int races = 500, days = 5, day = 86400;
        Launch();
        // A fixed seed makes the races the same in each run, so the bounds below cannot fail by
        // chance.
        Rng.Seed(7);
        foreach (var (levels, least, most) in new[] { (3, 0.4, 0.9), (10, 0.4, 0.6), (25, 0.4, 0.9) })
        {
            // Ranks run from 1 to 10. Index 0 stays empty.
            var places = new int[11];
            for (var race = 0; race < races; race++)
            {
                var model = new BalloonActivityUserModel();
                model.SetNPCHeadIconsAndNames([], BalloonActivityConfig.Current.GetRivals(levels).Count());
                for (var level = 0; level < levels * days; level++)
                {
                    // Each evening, five minutes a level.
                    var gained = Gains[Rng.Range(0, Gains.Length)];
                    model.bombCount += gained;
                    // With 10 levels a day, level 23 is the fourth on the third evening: 86400 + 2
                    // * 86400 + 15 * 3600 + 3 * 300 = 314100. The whole division has to come
                    // before the multiplication by a day.
                    model.RefreshNPCs(day, day + level / levels * day + 15 * 3600 + level % levels * 300, levels, gained);
                }
                // Brings the rivals to the end of the fifth day with no gain by the player, since
                // his last level ends before that.
                model.RefreshNPCs(day, day + days * day, levels, 0);
                places[model.GetRankList().Find(static entry => entry.rival == null)!.rank]++;
            }
            output.WriteLine($"{levels,2} levels a day: places 1 to 10 in {string.Join(' ', places.Skip(1))} of {races} races");
            // Four entries are the empty index 0 and places 1 to 3. A least share of 0.4 means 200
            // of 500 races.
            Assert.InRange((double)places.Take(4).Sum() / races, least, most);
        }
    }
}
