/*
 * Drives the start box as a running game shows it. A test sets the player's level, lives or
 * boosters, opens the box, clicks or calls its handlers, lets time pass, and reads the outcome
 * from Game, User and the layers on screen. Box looks up the current box on every use, so it has
 * to wait until Open has let one appear. Props and Chosen put the boosters and the choice into
 * short strings to compare. Later tests go on into a played level, back to the map, and into live
 * events whose models are filled by hand.
 */
using BoardTests;
using Brisklume;

namespace LevelPlayTests;

/// <summary>The way into a level and out of it, and the boosters that come along, as a player clicks through them.</summary>
public sealed class StartBoxTests : LevelBoxTest
{
    static LevelStart Box => LevelStart.Current!;

    /// <summary>
    /// Without a level it asks for the player's next one; a lower level is a replay, a higher one
    /// is too far ahead. Reset is skipped when the player already stands at next. The second that
    /// passes at the end lets the box appear, which Box relies on.
    /// </summary>
    static void Open(int next, int? level = null, ShowStartBoxReason reason = ShowStartBoxReason.fromMapButton)
    {
        if (User.LevelStatus.Level != next) User.LevelStatus.Reset(next);
        Manager.ShowStartBox(level ?? next, PopupPanelWayType.Normal, reason);
        Runner.Advance(1);
    }

    /// <summary>
    /// Reads a booster from the views that are active and drops the empty parts. "from 10" is
    /// locked until that level, "closed 2" is locked with two in stock, "3" is the stock, "+" means
    /// none left, and "taken" stands in place of the number.
    /// </summary>
    static string Shown(Prop prop) => string.Join(' ', new[]
    {
        prop.lockedView.Active ? $"from {prop.unlockLabel.arg}" : "", prop.lockedHalfView.Active ? $"closed {prop.lockedHalfView.Find<Text>("shuzibg/Text")!.Content}" : "",
        prop.selectedView.Active ? "taken" : "", prop.numView.Active ? prop.numLabel.Content : "", prop.addView.Active ? "+" : "",
    }.Where(part => part != ""));

    static string Props => string.Join(", ", Box.props.Select(Shown));
    /// <summary>
    /// Entries with a count of 0 are left out, so a booster that was put back reads like one never
    /// taken.
    /// </summary>
    static string Chosen => string.Join(", ", Game.SelectedStartPropDict.Where(p => p.Value > 0).Select(p => $"{p.Key} {p.Value}"));

    [Fact]
    public void It_shows_what_is_to_be_done_and_the_boosters_as_the_player_has_them()
    {
        Open(8);
        Assert.Equal("Level 8", Box.levelTitle.textStr);
        Assert.Equal(GameConfig.Instance!.GetLevel(8)!.targets.Count, Box.ItemCollections.Count(target => target.Object.Active));
        // The order is Stripe, Square, ColorBomb, and the later tests index Box.props by it.
        Assert.Equal("3, from 10, from 12", Props);

        // A gift may come before its level. The booster then shows how many wait behind the lock,
        // and a click on it must choose nothing.
        User.AddStartProp(StartPropType.ColorBomb, 2, TrackGotSource.MailWq);
        Step(2);
        Assert.Equal("3, from 10, closed 2", Props);
        Click(Box.props[2].Object);
        Assert.Equal("", Chosen);
    }

    [Fact]
    public void Boosters_are_taken_along_or_left_here_and_chosen_anew_each_time()
    {
        // Level 12 is the first at which all three boosters are open, as "from 12" shows in the
        // test above.
        Open(12);
        Click(Box.props[0].Object);
        Click(Box.props[2].Object);
        Assert.Equal(("taken, 3, taken", "Stripe 1, ColorBomb 1"), (Props, Chosen));
        Click(Box.props[0].Object);
        Assert.Equal(("3, 3, taken", "ColorBomb 1"), (Props, Chosen));
        // Closing without playing must drop the choice: ColorBomb was still taken here, and the
        // box that opens next starts with nothing chosen.
        Box.OnClose();
        Runner.Advance(1);
        Open(12);
        Assert.Equal(("3, 3, 3", ""), (Props, Chosen));
    }

    [Fact]
    public void A_booster_that_has_run_out_can_be_bought_on_the_way()
    {
        // Takes away all three, so that the middle booster shows "+" and a click on it leads to
        // the shop instead of choosing it.
        User.ReduceStartProp(StartPropType.Square, 3, 0);
        Open(12, reason: ShowStartBoxReason.fromCurrentFailedLevel);
        Assert.Equal("3, +, 3", Props);
        Click(Box.props[1].Object);
        Runner.Advance(1);
        Assert.Equal("# PropBuyBox", Layers());
        var buy = Holder.GetInChildren<PropBuyBox>()!;
        // Both calls come before any time passes, as with a double click. The second must buy
        // nothing: the stock goes from 0 to 3, not to 6, and the price is paid once.
        buy.OnBuyItem();
        buy.OnBuyItem();
        Runner.Advance(1);
        Assert.Equal(("# Startbox", "3, 3, 3", 200), (Layers(), Props, User.Cash));
        // The reason given to Open decides the button: after a failed level it is the one for
        // trying again, and the detour through the shop must not lose that.
        Assert.True(Box.buttonRetry.Object.Active);
    }

    /// <summary>Only the player's next level costs a life, and only one however fast the button is pressed.</summary>
    [Theory]
    [InlineData(5, 5, 5, 4)]
    [InlineData(5, 2, 5, 5)]
    [InlineData(5, 2, 0, 0)]
    public void Play_takes_a_life_and_leads_into_the_level(int next, int level, int lives, int left)
    {
        User.EnergyStatus.Energy = lives;
        Open(next, level);
        // Two presses with no time between them. At the next level 5 lives become 4, not 3; a
        // replay of level 2 keeps all 5, and it starts even with 0 lives.
        Box.OnPlay();
        Box.OnPlay();
        Assert.Equal((level, left), (Game.currLevel, User.EnergyStatus.Energy));
    }

    [Fact]
    public void Without_a_life_it_gives_way_to_the_box_of_lives_and_comes_back()
    {
        User.EnergyStatus.Energy = 0;
        Open(5);
        Box.OnPlay();
        Runner.Advance(1);
        // A currLevel of -1 says that no level has been started, so pressing play without a life
        // must not get that far.
        Assert.Equal(("# EnergyBox", -1), (Layers(), Game.currLevel));
        // The life has to be there before the box of lives closes; the start box then returns for
        // the same level 5.
        User.EnergyStatus.Energy = 1;
        Holder.GetInChildren<EnergyBox>()!.OnClose();
        Runner.Advance(1);
        Assert.Equal(("# Startbox", 5), (Layers(), LevelStart.LevelId));
    }

    [Fact]
    public void A_level_that_is_too_far_ahead_does_not_start()
    {
        // The player is at level 5 and asks for 7. Pressing play closes the box, but no level
        // starts and no life is taken.
        Open(5, 7);
        Box.OnPlay();
        Runner.Advance(1);
        Assert.Equal(("", -1, 5), (Layers(), Game.currLevel, User.EnergyStatus.Energy));
    }

    [Fact]
    public void After_the_last_level_play_leads_to_bonus_levels()
    {
        User.LevelStatus.Reset(LevelSetConfig.MaxOpenedLevel);
        Assert.Equal(LevelSetConfig.MaxOpenedLevel, MapUINormal.GetPlayLevelID());
        // With the last level passed there is no next one. The same GetPlayLevelID now gives a
        // level that the box titles as bonus, and playing it costs a life like any next level: 5
        // become 4.
        User.LevelStatus.IsPass = true;
        Manager.ShowStartBox(MapUINormal.GetPlayLevelID(), PopupPanelWayType.Normal, ShowStartBoxReason.fromMapButton);
        Runner.Advance(1);
        Assert.Equal((true, false), (Box.bonusLevelTitle.Active, Box.levelTitle.Object.Active));
        Box.OnPlay();
        Assert.Equal((LevelGroupType.Bonus, 4), (Game.CurrLevelStatus!.type, User.EnergyStatus.Energy));
    }

    [Fact]
    public void Two_requests_at_once_open_one_box()
    {
        // No time passes between this request and the one inside Open, so the second arrives
        // before the first has shown its box.
        Manager.ShowStartBox(5, PopupPanelWayType.Normal, ShowStartBoxReason.fromMapButton);
        Open(5);
        Assert.Equal("# Startbox", Layers());
        Assert.Empty(Errors);
    }

    /// <summary>All by mouse, in the level as it ships: a second click on the mallet puts it back, a click on the board uses it.</summary>
    [Fact]
    public void The_mallet_goes_from_its_button_to_the_board()
    {
        Open(14);
        Click("Panel/Buttons/Play");
        // The level loads over many frames; the bar and the grid can be read only once it takes
        // input.
        PlayedBoard.Until(() => LevelController.current.Alive()?.IsOperatable() == true);
        var (bar, piece) = (LevelBottomBar.current!, LevelController.current!.currGridView!.GetElement(LevelController.current.level!.currGrid!.GetCellAt(4, 4)!.element)!);
        var mallet = bar.GetItem(PropsType.Spoon)!;
        var seen = new List<PropsType>();
        // Three clicks take the mallet, put it back and take it again, so the loop ends with it in
        // hand for the touch on the board.
        for (var i = 0; i < 3; i++)
        {
            Click(mallet);
            seen.Add(bar.activeProp);
        }
        Assert.Equal([PropsType.Spoon, PropsType.None, PropsType.Spoon], seen);
        // Press and release fall in separate frames, both on the piece at cell (4, 4). Using the
        // mallet puts it out of hand and leaves 2 in stock.
        Input.FeedTouch(0, TouchPhase.Began, Camera.Main!.ToScreen(piece.Object.Position));
        Step();
        Input.FeedTouch(0, TouchPhase.Ended, Camera.Main.ToScreen(piece.Object.Position));
        Step();
        Assert.Equal((PropsType.None, 2), (bar.activeProp, User.GetProp(PropsType.Spoon)));
    }

    [Fact]
    public void Every_fourth_try_that_fails_is_followed_by_the_offer_of_a_booster()
    {
        Open(5);
        Box.OnPlay();
        PlayedBoard.Until(() => LevelController.current.Alive()?.IsOperatable() == true);
        // The count is set to a fourth try by hand. Setting the moves to 0 plays nothing by
        // itself, so the engine is marked unstable to make it settle again and come to the end of
        // the level.
        User.LevelStatus.PlayCount = 4;
        LevelController.current!.level!.moves = 0;
        PlayedBoard.Engine.isStable = false;
        foreach (var box in new[] { "Add5", "LevelFailPropBuyBox" })
        {
            Runner.Advance(4);
            Assert.Equal("# " + box, Layers());
            // Until level 8 the mallet is all that he could use.
            if (Holder.GetInChildren<MorePropBuyPanel>() is { popupPanelAnimInfo.data: var offer }) Assert.Equal(new PropBuyInfo((int)PropsType.Spoon, (int)SysteItemType.Prop), offer);
            // This call does the escape as well as reporting it: nothing else in the loop closes a
            // box, and the next one could not follow without it.
            Assert.True(EscapeTraverse.CanEscape());
        }
        Runner.Advance(4);
        Assert.Equal(("# Startbox", true, 4), (Layers(), Box.buttonRetry.Object.Active, User.EnergyStatus.Energy));
        Box.OnPlay();
        // Waiting for the loading scene to go keeps the failed level, which may still be alive,
        // from being taken for the new one. The lives go from 4 to 3, as a new try costs one more.
        PlayedBoard.Until(() => !Game.HasLoadingScene && LevelController.current.Alive()?.IsOperatable() == true);
        Assert.Equal((5, 3), (Game.currLevel, User.EnergyStatus.Energy));
    }

    [Fact]
    public void A_booster_is_announced_when_the_level_before_it_has_been_won()
    {
        Open(7);
        Box.OnPlay();
        PlayedBoard.Until(() => !Game.HasLoadingScene);
        // The win has to be noted before the way back to the map. The announcement waits among the
        // ordered actions, so these are run once the map has loaded.
        Game.CurrLevelStatus!.IsPass = true;
        Game.GotoMapScene();
        PlayedBoard.Until(() => !Game.HasLoadingScene);
        OrderActionManager.ExecuteActions();
        Runner.Advance(1);
        Assert.Equal("X3", Scenes.FindComponent<PropClaimBox>()!.numText.Content);
    }

    // ---- live events

    /// <summary>The event is on, and the player has won so many levels in a row. Below 0 its time is up.</summary>
    static void Win(int inARow)
    {
        var streaks = ActivityManager.Instance!.GetController<LuckyStreakActivityController>(ActivityType.DailyEvent_LuckyStreak, true)!;
        // The opening counts as seen, so that it does not come in between. A value such as -1
        // gives a time left of 0 and a row of 0, while 0 gives a running event without wins.
        var model = streaks.GetUserModel();
        (model.startTime, model.timeLeft, model.isOpenCutsceneFinished, model.streakCount) = (1, inARow < 0 ? 0 : 999, true, Math.Max(inARow, 0));
    }

    [Fact]
    public void It_shows_wins_in_a_row_up_to_the_best_grade_and_the_players_toy_car()
    {
        // Gives the text of the badge, or null when the badge is hidden or missing altogether.
        string? Badge(int wins, int level = 5, ShowStartBoxReason reason = ShowStartBoxReason.fromMapButton)
        {
            Win(wins);
            Open(5, level, reason);
            return Box.panel.Find("luckyStreakUI") is { ActiveSelf: true } shown ? shown.Find<Text>("info/Text")!.Content : null;
        }

        var race = ActivityManager.Instance!.GetController<ToyCarRacingActivityController>(ActivityType.ToyCarEvent, true)!.GetUserModel();
        (race.startTime, race.timeLeft, race.isOpenCutsceneFinished, race.carId) = (1, 999, true, 2);
        // Nine wins show the full count "X9" but keep the picture of grade 6, so the number goes
        // on rising after the best grade is reached.
        Assert.Equal((null, "X9"), (Badge(0), Badge(9)));
        Assert.Same(Assets.Find<Picture>("Events/streak_6"), Box.panel.Find<Image>("luckyStreakUI/GradeIcon")!.Picture);
        // A replay of an older level shows no badge even with nine wins, while trying a failed
        // next level again does.
        Assert.Equal((null, "X6"), (Badge(9, level: 2), Badge(6, reason: ShowStartBoxReason.fromCurrentFailedLevel)));
        // The last box was opened after a failure, so the car hangs on the button for trying again
        // and not on the other one.
        Assert.Equal((null, Assets.Find<Picture>("Events/car_2")), (Box.buttonPlay.Object.Find("Face/ToyCarContainer/deco"), Box.buttonRetry.Object.Find<Image>("Face/ToyCarContainer/deco")?.Picture));
        Assert.Null(Badge(-1));
        // Badge gives null for a hidden badge too; this makes sure that it is gone once the event
        // is over.
        Assert.Null(Box.panel.Find("luckyStreakUI"));
    }

    /// <summary>A warning comes in place of the end.</summary>
    [Theory]
    [InlineData(0, GameResult.Quit)]
    [InlineData(2, GameResult.Pass)]
    public void Leaving_a_level_does_not_end_a_row_of_wins_unasked(int wins, GameResult then)
    {
        _ = new PlayedBoard("b g b g\ng b g b");
        // Pass serves as a marker here. With no wins the click on quit overwrites it with Quit;
        // with two wins it has to remain, as the level has not been left yet.
        Game.GameResult = GameResult.Pass;
        Win(wins);
        Game.CurrLevelStatus = User.LevelStatus;
        // The events hear of the level start after the row of wins is set and the level is known,
        // and before the player tries to leave.
        ActivityManager.Instance!.OnLevelStart();
        Manager.ShowQuitConfirmBox();
        Runner.Advance(1);
        Holder.GetInChildren<LevelQuit>()!.OnQuitClick();
        Assert.Equal(then, Game.GameResult);
    }
}
