/*
 * Takes the player through the summer event at the beach: how its levels are won and lost, what
 * the map then shows, and how it begins, ends and comes back each day. Dig changes the event's
 * data at once without a board, while the castles on the map follow only after ComeBack and
 * WatchAll, so tests can look at both in between. A level takes a shovel when it starts and gives
 * it back when it is won or left without a move. Three, five and eight wins free the three
 * castles.
 */
using Brisklume;
using WqKit;

namespace EventTests;

public sealed class BeachTests : EventTest
{
    const ActivityType Type = ActivityType.Summer_Event_A;

    static BeachActivityController Party => BeachActivityController.Current!;
    static BeachActivityUserModel Dug => Party.GetUserModel();
    static LevelStatus Record => Events.GetLevelStatus(LevelGroupType.BeachActivity)!;

    /// <summary>Plays a level of the beach without a board.</summary>
    static void Dig(bool won)
    {
        // The events count for the beach only while its record is the current level.
        Game.CurrLevelStatus = Record;
        Events.OnLevelStart();
        // A loss has no event of its own here: the shovel taken at the start just isn't given
        // back.
        if (won) Events.OnLevelWin();
        Game.CurrLevelStatus = null;
        // A win or a loss may have changed which level is next, so the record is set to it for the
        // following call.
        Record.Reset(Party.GetLevelId());
    }

    /// <summary>
    /// Raises the two events of a return to the map in their order, without leaving the scene. What
    /// has been won or lost since is then ready to be shown.
    /// </summary>
    static void ComeBack()
    {
        EventManager.ExecuteEvent(VuzEnvController.BeforeEnterMapAnimEvent);
        EventManager.ExecuteEvent(VuzEnvController.AfterEnterMapAnimEvent);
    }

    /// <summary>
    /// Enters by the event's button as a player would, and returns only when the beach is active
    /// and its opening scenes have been watched.
    /// </summary>
    void GoToBeach()
    {
        EnterMapDuring(Type);
        WatchAll();
        Party.OnEntryClicked();
        Until(static () => User.CurrentMap == MapType.BeachParty && Game.IsActiveMapScene);
        WatchAll();
    }

    /// <summary>Those who go about there, and the guests who dance; seen from the front and from behind.</summary>
    [Fact]
    public void Whoever_comes_to_the_beach_is_dressed_for_it()
    {
        GoToBeach();
        var map = MapManager.Current!;
        // Collects whoever belongs to a point whose thing is on this map, and the actors of the
        // closing scene. The set keeps somebody who is in both from being checked twice.
        var people = MapPointConfig.Current.Items.Values.Where(point => map.MapObjects.ContainsKey(point.ThingId)).Select(static point => point.CharactorId)
            .Concat(AssetUtility.GetCutscene("Assets/Art/AbResources/Cutscence/BeachPartyEvent/E_Seasonal_Summer_Stage3_Complete_2")!.Actors).ToHashSet();
        // Without a least number the loop below would also pass with nobody in it.
        Assert.True(people.Count >= 8);
        foreach (var who in people.Select(id => map.LoadCharactorModel(id)!))
            foreach (var view in new[] { who.front, who.back })
            {
                who.spine.Data = view;
                // The id stands on both sides only so that a failure tells who is dressed wrongly.
                Assert.Equal((who.id, "BeachParty"), (who.id, who.spine.Skin));
            }
        // In dialogues, too.
        foreach (var id in people.Where(static id => !id.StartsWith("Guest", StringComparison.Ordinal)))
            Assert.Contains(AssetUtility.CreateCharacterSkeletonGraphic(id)!.Data!.Looks, static look => look.Name == "BeachParty");
    }

    /// <summary>Nothing else can be played before, wherever the player is.</summary>
    [Fact]
    public void Bonus_levels_can_begin_on_the_beach()
    {
        GoToBeach();
        BonusDataManager.Instance.Enter();
        // The way into the bonus levels has to be queued at once, before anything is watched.
        Assert.True(CutsceneManager.Current!.Has(CutsceneStartType.Block));
        WatchAll();
        Assert.Equal(VuzEnvStatus.BeachPartyMap, VuzEnvController.current!.Status);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Nobody_hides_another_one_at_a_castle()
    {
        GoToBeach();
        var map = MapManager.Current!;
        string[] ids = ["C1", "C3", "C6"];
        foreach (var (id, who) in map.Charactors)
        {
            who.ResetAnim();
            // All stand still, so that nobody walks off between placing and measuring. Only the
            // three who are compared are spared the change of their active state.
            who.PauseOrResume(true, changeActive: !ids.Contains(id));
        }
        foreach (var castle in new[] { "CastleA", "CastleB", "CastleC" })
        {
            foreach (var id in ids) map.Charactors[id].PutAt(map.FindSpot(castle)!);
            // Measured across the camera's view and not in the world, since that decides who
            // covers whom. Sorted, -1.5, 0 and 1.2 give gaps of 1.5 and 1.2, and both are wide
            // enough.
            var across = ids.Select(id => map.mapCamera!.Object.ToLocal(map.Charactors[id].Object.Position).X).Order().ToArray();
            Assert.All(across.Zip(across.Skip(1)), pair => Assert.True(pair.Second - pair.First > 1, $"{castle}: {string.Join(' ', across)}"));
        }
    }

    /// <summary>
    /// The look that is on the map now, which may lag behind the event's data. It is -1 while
    /// nothing is free, then rises with the wins, and gets to 4 when the treasure of the first
    /// castle has been shown. Null if the thing is no sand castle.
    /// </summary>
    static int? LookOf(string castle) => (MapManager.Current!.MapObjects[castle] as SandCastle)?.CurrentSkinIndex;

    /// <summary>Sixteen levels free three castles, and each treasure comes once, whatever is closed before it has been seen.</summary>
    [Fact]
    public void Castles_come_out_of_the_sand_with_their_treasures()
    {
        GoToBeach();
        Assert.Equal((-1, "\u200e1-1"), (LookOf("CastleA"), BeachActivityConfig.Current.GetLevelName(Party.GetLevelId())));
        var coins = User.Cash;
        Dig(won: true);
        // A second win without a current level must not count: winCount stays 1.
        Events.OnLevelWin();
        Assert.Equal((1, 3), (Dug.winCount, Dug.energyLeft));
        ComeBack();
        WatchAll();
        Assert.Equal(1, LookOf("CastleA"));

        Dig(won: true);
        Dig(won: true);
        // The next castle has its turn at once. What is seen waits for the treasure.
        Assert.Equal((1, 0, 110104, coins + 200), (Dug.period, Dug.winCount, Party.GetLevelId(), User.Cash));
        ComeBack();
        // The second win was never watched, so the castle goes through look 2 before it gets to 3.
        Assert.Equal(2, LookOf("CastleA"));
        Until(static () => LookOf("CastleA") == 3);
        WatchAll();
        Assert.Equal((4, -1), (LookOf("CastleA"), LookOf("CastleB")));

        // The game is closed before the second treasure has been seen.
        for (var i = 0; i < 5; i++) Dig(won: true);
        // Reading its own data back stands for a restart. The 600 coins of the second castle are
        // already booked and must not be paid again.
        Party.SetUserModelData(Dug.SerializeToJson());
        Assert.Equal((2, 0, coins + 800), (Dug.period, Dug.winCount, User.Cash));

        // 3 + 5 + 8 makes the sixteen wins. The last castle brings 1500 coins, from 800 to 2300.
        for (var i = 0; i < 8; i++) Dig(won: true);
        Assert.Equal((ActivityStatus.Completed, coins + 2300), (Party.GetActivityStatus(), User.Cash));
        ComeBack();
        WatchAll();
        // Everybody has danced, and gone home.
        Until(static () => User.CurrentMap == MapType.House && Game.IsActiveMapScene);
        WatchAll();
        Assert.Equal((true, true, coins + 2300), (Dug.isCloseCutsceneFinished, Party.GetIsCanShowMapEntry(), User.Cash));
        // Besides the coins, three looks have become the player's own.
        Assert.Equal(3, SkinConfig.Current.Presents.Count(static look => User.GetSkinStatus(look.id).IsOwnSkin(look.index)));
        Assert.Empty(Errors);
    }

    /// <summary>As when the game is closed meanwhile, or something else needs the map.</summary>
    [Fact]
    public void Scenes_that_are_cut_off_come_again()
    {
        EnterMapDuring(Type);
        WatchAll();
        Party.OnEntryClicked();
        // Cut off twice, the opening has to come a third time, and only when it has run to its end
        // may it be noted as finished.
        foreach (var isCutOff in new[] { true, true, false })
        {
            Until(static () => CutsceneManager.Current?.Has("E_Seasonal_Summer_Stage1_Intro") == true);
            Assert.False(Dug.isBeachSceneOpenCutsceneFinished);
            if (isCutOff) CutsceneManager.Current!.StopAllCutScene();
        }
        WatchAll();
        Assert.True(Dug.isBeachSceneOpenCutsceneFinished);
        Assert.Empty(Errors);
    }

    /// <summary>But not on a day on which he has been there.</summary>
    [Fact]
    public void Each_day_the_player_is_asked_to_the_beach_however_long_the_game_is_open()
    {
        GoToBeach();
        BeachActivityController.LeaveBeachMap();
        Until(static () => User.CurrentMap == MapType.House && Game.IsActiveMapScene);
        for (var day = 0; day < 3; day++)
        {
            Runner.Advance(5);
            // On the first day he has just been at the beach, so no box may ask him. On the two
            // days after it must.
            Assert.Equal(day > 0, Box<BeachActivityMainUI>() != null);
            WatchAll();
            // His clock is two weeks ahead for a moment.
            var today = Clock.Now;
            // If the later date were remembered as the last invitation, none would come for two
            // weeks after the clock is right again.
            Now = today.AddDays(14);
            WatchAll();
            Now = today;
            ComeBack();
            WatchAll();
            // Counted from the saved date, so the step is one day whatever the clock showed in
            // between.
            Now = today.AddDays(1);
        }
        Assert.Empty(Errors);
    }

    [Fact]
    public void Lost_levels_cost_shovels_and_the_last_one_the_castle()
    {
        GoToBeach();
        var plus = UserInfo.Current!.energyPropertyView.plusView;
        Assert.False(plus.ActiveSelf);
        Dig(won: true);
        Dig(won: true);
        Game.CurrLevelStatus = Record;
        Events.OnLevelStart();
        // The shovel taken at the start comes back, because no move was made: still 3.
        Events.OnLevelLeaveWithoutMove();
        Assert.Equal((2, 3), (Dug.winCount, Dug.energyLeft));
        Dig(won: false);
        Dig(won: false);
        Assert.Equal((2, 1), (Dug.winCount, Dug.energyLeft));
        ComeBack();
        WatchAll();
        // Nothing is sold to whoever still has one. The counter tells him so.
        Assert.False(plus.ActiveSelf);
        Click(UserInfo.Current.energyPropertyView.Object);
        Assert.False(AwaitBox<BeachActivityBuyEnergyUI>().priceLabel.Object.Active);
        PressBack();
        Runner.Advance(1);
        // What was at stake comes back with a win.
        Dug.winCount = 1;
        Dig(won: true);
        Assert.Equal((2, 1), (Dug.winCount, Dug.energyLeft));
        Dig(won: false);
        ComeBack();
        WatchAll();
        // With the last shovel the castle is buried again, its wins are gone and its first level,
        // 110101, is next.
        Assert.Equal((0, 0, -1, 110101), (Dug.winCount, Dug.energyLeft, LookOf("CastleA"), Record.Level));
        Assert.True(plus.ActiveSelf);

        // They are back after half an hour, or at once for coins. Nobody pays twice.
        Assert.InRange(Party.EnergyRecoverTime, 1, 1799);
        Now = Clock.Now.AddMinutes(31);
        Runner.Advance(3);
        Assert.Equal(3, Dug.energyLeft);
        Dug.energyLeft = 0;
        // The wait has to start anew here, or the half hour that is already over would refill the
        // shovels before they can be bought.
        Dug.energyRecoverStartTime = Dug.lastRefreshTime;
        // Brings the player to exactly 100 coins, whatever he had: with 2400 it adds -2300.
        User.AddCash(100 - User.Cash, TrackGotSource.LevelReward);
        PopupPanelManager.Current!.ShowBeachActivityBuyEnergyUI();
        Runner.Advance(1);
        Click("Panel/Buy");
        // The second press comes before any time has passed. It must neither take more coins nor
        // add shovels beyond 3.
        Click("Panel/Buy");
        Runner.Advance(2);
        Assert.Equal((3, 0), (Dug.energyLeft, User.Cash));
        Assert.Empty(Errors);
    }

    /// <summary>The shovels are back before he has seen it, but the castle isn't.</summary>
    [Fact]
    public void Whoever_has_lost_his_castle_sees_that()
    {
        GoToBeach();
        Dig(won: true);
        ComeBack();
        WatchAll();
        // One shovel is left, so this loss is the one that costs the castle.
        Dug.energyLeft = 1;
        Dig(won: false);
        Now = Clock.Now.AddMinutes(31);
        // While this box is open the loss isn't shown, which leaves time for the shovels to return
        // first.
        PopupPanelManager.Current!.ShowSettingBox();
        ComeBack();
        Runner.Advance(2);
        Assert.Equal((3, 1), (Dug.energyLeft, LookOf("CastleA")));
        WatchAll();
        Assert.Equal(-1, LookOf("CastleA"));
    }

    /// <summary>Pressed once too often it costs nothing in a level that goes on. When that is over, it declines what is offered.</summary>
    [Fact]
    public void The_back_key_gives_up_no_level_in_which_moves_are_left()
    {
        GoToBeach();
        Click("Beach/Play/Content/Button");
        AwaitBox<LevelStart>().OnPlay();
        UntilLevelBegins();
        var level = LevelController.current!;
        // One move is used, so leaving would no longer be free.
        level.level!.moves--;
        PressBack();
        AwaitBox<SummerPromptQuitLevel>();
        PressBack();
        Runner.Advance(2);
        // The prompt has gone and the level goes on. 2 is the shovel taken at the start, and no
        // further one.
        Assert.Equal((null, true, 2), (Box<PopupPanel>(), level.IsOperatable(), Dug.energyLeft));

        PopupPanelManager.Current!.ShowAdd5Box(true);
        AwaitBox<AddFiveStep>();
        Runner.Advance(2);
        PressBack();
        // Waits until the prompt has finished appearing, so that the next press reaches it.
        Until(static () => Box<SummerPromptQuitLevel>() is { IsShowingOrHiding: false });
        PressBack();
        AwaitBox<LevelStart>();
        Runner.Advance(1);
        // Declining ends the level as lost: the shovel from the start stays spent, but it is only
        // that one.
        Assert.Equal((null, 2), (Box<AddFiveStep>(), Dug.energyLeft));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Shovels_come_back_in_half_an_hour_also_after_the_clock_was_set_back()
    {
        GoToBeach();
        Now = Clock.Now.AddDays(3);
        Runner.Advance(3);
        Dug.energyLeft = 1;
        Dig(won: false);
        // The loss now lies three days in the future. Taken as it stands, the wait would be about
        // 259200 + 1800 seconds instead of at most half an hour.
        Now = Clock.Now.AddDays(-3);
        Runner.Advance(3);
        Assert.InRange(Party.EnergyRecoverTime, 1700, 1800);
        // Meanwhile the game is closed.
        Party.SetUserModelData(Dug.SerializeToJson());
        Now = Clock.Now.AddMinutes(31);
        Runner.Advance(3);
        Assert.Equal(3, Dug.energyLeft);
        Assert.Empty(Errors);
    }

    /// <summary>The level that the player is in still counts, and then he is led home.</summary>
    [Fact]
    public void It_ends_while_a_level_is_played()
    {
        GoToBeach();
        // One win short of the first castle, so the level in play decides about its 200 coins.
        Dug.winCount = 2;
        var coins = User.Cash;
        Game.CurrLevelStatus = Record;
        Events.OnLevelStart();
        Now = Clock.Now.AddDays(70);
        // Closed between start and win: the win has to be counted for an event that is already
        // over.
        Party.Close(false);
        Events.OnLevelWin();
        Game.CurrLevelStatus = null;
        ComeBack();
        WatchAll();
        Until(static () => User.CurrentMap == MapType.House && Game.IsActiveMapScene);
        WatchAll();
        Assert.Equal((coins + 200, false), (User.Cash, IsOffered("Beach/Content")));
        // Being led home isn't enough, the way back has to be barred as well.
        Assert.False(VuzEnvController.CanEnterMap(nameof(MapType.BeachParty)));
        Assert.Empty(Errors);
    }
}
