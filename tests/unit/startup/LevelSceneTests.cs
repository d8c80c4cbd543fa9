/*
 * Plays whole levels in the scene the game loads for them, with clicks, key presses and direct
 * calls, while Until and Runner.Advance move the game's time on. Each test begins with Open, which
 * leads from the map through the start box into the level. The controller, engine and bars are
 * reached through static instances, so a test reads whichever level is current. Steps that need a
 * ready board wait for IsOperatable first.
 */
using Brisklume;

namespace StartupTests;

/// <summary>A level in its own scene, played with mouse and keys.</summary>
public sealed class LevelSceneTests : LaunchTest
{
    /// <summary>
    /// Looked up on each use, so it follows the scene; it can be null until Open has returned.
    /// </summary>
    static LevelController Level => LevelController.current!;

    static void Open(int level)
    {
        EnterMap();
        // Set before the click, because nothing in the click on Play carries the level's number.
        Game.User!.LevelStatus.Reset(level);
        Click("Play");
        Until(() => Scenes.FindComponent<LevelStart>() != null);
        Runner.Advance(1);
        Scenes.FindComponent<LevelStart>()!.OnPlay();
        // Both are awaited, so that a caller meets neither the loading scene nor a null
        // controller.
        Until(() => !Game.HasLoadingScene && LevelController.current != null);
    }

    /// <summary>A hurried player waits as long as everybody for the goals to come, but not for them to go.</summary>
    [Fact]
    public void A_touch_sends_the_goals_away()
    {
        Open(5);
        Until(() => Scenes.FindComponent<LevelRequirePreview>() != null);
        var start = Clock.Time;
        Runner.Advance(2.4);
        Scenes.FindComponent<LevelRequirePreview>()!.BoxOverlayClick();
        Until(() => Level.PlayStep == LevelPlayStep.Playing);
        // The touch came at 2.4 s, so play must begin 0.2 to 1.0 s after it, neither at once nor
        // much later.
        Assert.InRange(Clock.Time - start, 2.6, 3.4);
        Assert.Empty(Errors);
    }

    [Fact]
    public void The_settings_unfold_and_the_back_key_folds_them_first()
    {
        Open(5);
        Until(() => Level.IsOperatable());
        Click("Gear");
        Runner.Advance(0.5);
        Click("Music");
        Assert.False(Game.User!.MusicEnabled);
        PressBack();
        // On is true when the bar is folded. The first back key may do no more than fold it; only
        // the second leaves for the map.
        Assert.True(SettingsBar.Current!.btSetting.On && !Game.HasLoadingScene);
        PressBack();
        Until(() => Game.IsActiveMapScene);
        Assert.Empty(Errors);
    }

    /// <summary>The bar counts the coins that the player gets.</summary>
    [Fact]
    public void A_won_level_pays_what_its_bar_shows()
    {
        Open(1);
        Until(() => Level.IsOperatable());
        Assert.False(SettingsBar.Current!.btExit.Interactable);
        var (coins, ended) = (Game.User!.Cash, false);
        // Takes the value of won, so a lost level leaves it false and the wait below would not end
        // well.
        Level.Ended += won => ended = won;
        var model = Level.level!;
        model.moves = 3;
        model.CheatWin();
        // Taking the first pair needs at least one possible swap on the board; an empty list would
        // throw here.
        var pair = Engine.Instance.GetAllSwapablePairs(Engine.Instance.grid.activeRange)![0];
        Level.DoSwap(pair.activeCell, pair.passiveCell);
        Until(() => ended);
        Assert.True(LevelTopBar.Current!.CoinReward >= LevelSetConfig.Current.PassLevelReward);
        // With 100 coins before and 40 on the bar, the player must now have 140 and the label must
        // read "40".
        Assert.Equal((coins + LevelTopBar.Current.CoinReward, $"{LevelTopBar.Current.CoinReward}"), (Game.User.Cash, LevelTopBar.Current.LabelCoinCount.Content));
    }

    /// <summary>Nothing flies to the bar from ice; the thing in it is mended all the same.</summary>
    [Fact]
    public void Ice_mends_the_thing_beside_the_board()
    {
        Open(4);
        Until(() => Level.IsOperatable());
        var thing = LevelTopBar.Current!.Object.Find("Progress/Thing")!.GetInChildren<Skeleton>()!;
        // No animation counts as an empty name. Without this check the wait at the end could be
        // met by a change that was already playing.
        Assert.DoesNotContain("change", thing.Current()?.Animation ?? "");
        // Ice can lie in several layers, so each cell is crushed until its addition is gone or of
        // another type.
        foreach (var cell in new ActiveCellWalk(Level.level!.currGrid!))
            while (cell.addition is { type: AdditionType.IceLayer } ice) Engine.Instance.CrushAddition(ice, true);
        Until(() => thing.Current()?.Animation.StartsWith("change") == true);
    }

    /// <summary>A table counts with all that still stands on it, and the egg timer stands still when it has rung.</summary>
    [Fact]
    public void The_offer_tells_how_near_a_lost_level_was()
    {
        Open(41);
        Until(() => Level.IsOperatable());
        // A table can be met in more than one cell; the set keeps it once, so its hp is not added
        // twice.
        var tables = new HashSet<ElementModel>();
        foreach (var cell in new ActiveCellWalk(Level.level!.currGrid!))
            if (cell.element is { type: ElementType.Table } table) tables.Add(table);
        // Makes the sum differ from the untouched total: two tables of 3, say, would have to show
        // 1 + 3 = 4, not 6.
        tables.First().hp = 1;
        PopupPanelManager.Current!.ShowAdd5Box(true);
        Until(() => Scenes.FindComponent<AddFiveStep>() != null);
        Runner.Advance(3);
        var offer = Scenes.FindComponent<AddFiveStep>()!;
        // The > and < around the number make it match whole within the label's markup, so 4 is not
        // found in 14.
        Assert.Contains(offer.Requires, shown => shown.Object.Active && shown.numLabel!.Content.Contains($">{tables.Sum(static table => table.hp)}<"));
        Assert.Equal("tick", offer.eggTimer.Current()!.Animation);
        Until(() => offer.eggTimer.Current()!.Animation == "ring");
        Runner.Advance(5);
        Assert.Equal((true, "0"), (offer.eggTimer.Object.Active, offer.LabelCountdown.Content));
    }

    /// <summary>Whatever the window's shape, the bar is beside or above the board, and all of both is in sight.</summary>
    [Fact]
    public void Bars_and_board_keep_out_of_each_others_way()
    {
        Open(5);
        Until(() => Level.IsOperatable());
        Look(LevelTopBar.Current!.Object, [(1280, 720), (1024, 768), (2520, 1080), (800, 800), (720, 1280), (768, 1024), (500, 1100)]);

        // Whoever is offered more moves sees how near he was.
        PopupPanelManager.Current!.ShowAdd5Box(true);
        var offer = AwaitBox<AddFiveStep>();
        Runner.Advance(1);
        // 800 x 800 and 799 x 800 try a square window and one just narrower than it is high.
        Look(offer.Object.Find("Slide/Panel")!, [(1280, 720), (1024, 768), (1280, 1024), (800, 800), (720, 1280), (768, 1024), (799, 800)]);
        offer.OnClose();
        Until(() => offer.Destroyed);

        static void Look(SceneObject bar, (int, int)[] windows)
        {
            foreach (var (width, height) in windows)
            {
                Screen.Resize(width, height);
                // Some frames must pass before measuring, so that the layout can follow the new
                // size.
                Step(5);
                var shown = Level.level!.currGrid!.activeRange;
                // Cells have their centres on whole numbers, so the board reaches half a cell
                // further: columns 0 to 8 span -0.5 to 8.5.
                var (low, high) = (ToWindow(new(shown.minCol - 0.5f, shown.minRow - 0.5f, 0)), ToWindow(new(shown.maxCol + 0.5f, shown.maxRow + 0.5f, 0)));
                var (barLow, barHigh) = (ToWindow(bar.ToWorld(new(bar.Rect!.Min, 0))), ToWindow(bar.ToWorld(new(bar.Rect.Max, 0))));
                // One clear gap is enough: the bar ends left of the board, or lies wholly beyond
                // it in height. A bar to its right would not pass.
                var apart = barHigh.X < low.X || barLow.Y > high.Y || barHigh.Y < low.Y;
                var inSight = Vector2.Min(low, barLow) is { X: > 0, Y: > 0 } && Vector2.Max(high, barHigh) is var most && most.X < width && most.Y < height;
                Assert.True(apart && inSight, $"{width} x {height}: {bar.Name} lies from {barLow} to {barHigh}, the board from {low} to {high}");
            }
        }

        // The var pattern matches whatever comes, so it only names the result and the default is
        // never returned.
        static Vector2 ToWindow(Vector3 place) => Camera.Main!.ToScreen(place) is var at ? new(at.X, at.Y) : default;
    }
}
