/*
 * Plays through scenes of real levels and of the map, and takes pictures and films at set moments.
 * Most pages call Open, which enters the home scene, sets the player's progress and waits for the
 * level to load; they then pass some seconds before they touch the board, the engine or a popup.
 * Pages in pairs, wide and upright, only give the window's size and share one method for what
 * happens. State is reached by direct calls on the controller, the engine and the user, so the
 * order of calls and waits within a method matters.
 */
using Brisklume;

/// <summary>Levels as players see them, with all that stands around the board.</summary>
static class Levels
{
    /// <summary>
    /// Looked up at each use, so it follows whichever level is current. The exclamation mark checks
    /// nothing: without a controller the first use of a member throws.
    /// </summary>
    static LevelController Level => LevelController.current!;

    /// <summary>A player who has got this far opens a level.</summary>
    public static void Open(Page page, int level)
    {
        Home.Enter(page, 0);
        var game = GameManager.Instance!;
        // Progress is set before the scene is asked for, so that the player already stands on this
        // level when it loads.
        game.User!.LevelStatus.Reset(level);
        game.GotoLevelScene(level);
        // Waits at most 100 steps of 0.1, which is 10 seconds of the page's time. When they are
        // used up the method returns quietly, even if the scene is still loading.
        for (var i = 0; i < 100 && game.HasLoadingScene; i++) page.Pass(0.1);
    }

    static void Play(Page page, int level)
    {
        Open(page, level);
        page.Film("opens", 24, 5);
        page.Pass(2);
        page.Shoot("play");
    }

    static void ShowMap(Page page)
    {
        Home.Enter(page, 0);
        page.Shoot("new");
        var user = GameManager.Instance!.User!;
        // Cash, energy and stars are changed while the map is in view, and the second that follows
        // gives its counters time to catch up before "rich" is shot.
        user.AddCash(12000, TrackGotSource.LevelReward);
        user.EnergyStatus.ReduceEnergy(2);
        user.StarInfo.AddStar(3, TrackGotSource.PassLevel);
        page.Pass(1);
        page.Shoot("rich");
        PopupPanelManager.Current!.ShowSettingBox();
        page.Pass(1.5);
    }

    [Page(Width = 1920, Height = 1080)]
    static void MapWide(Page page) => ShowMap(page);

    [Page(Width = 1080, Height = 1920)]
    static void MapUpright(Page page) => ShowMap(page);

    static void Swap()
    {
        // Takes the first pair that the engine finds in the active range. If there is none, the
        // list pattern doesn't match and no move is made, without an error.
        if (Engine.Instance.GetAllSwapablePairs(Engine.Instance.grid.activeRange) is [var pair, ..]) Level.DoSwap(pair.activeCell, pair.passiveCell);
    }

    /// <summary>What flies to the bar, and how it is welcomed there.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void LevelCollects(Page page)
    {
        Open(page, 5);
        page.Pass(6);
        for (var i = 0; i < 3; i++)
        {
            Swap();
            page.Pass(0.9);
            page.Shoot($"flies{i}");
            page.Film($"swap{i}", 8, 1);
            // The next swap has to wait until the board takes moves again. The loop gives up after
            // 100 steps of 0.1, so a board that never settles can't hold up the page for good.
            for (var n = 0; n < 100 && !Level.IsOperatable(); n++) page.Pass(0.1);
        }
    }

    /// <summary>A piece that gives moves is broken, and brings them to the bar.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void MovesWon(Page page)
    {
        Open(page, 12);
        page.Pass(6);
        // Level 12 must have a cell with an element at [2, 4]; if either is missing, this or the
        // next line fails.
        var cell = Level.level!.currGrid![2, 4]!;
        // The piece is replaced first and eliminated afterwards, so what breaks is surely an
        // AddStep made with 5, whatever the level had dealt there.
        Engine.Instance.ReplaceElement(cell.element!, new(ElementType.AddStep, 5));
        page.Pass(0.2);
        Engine.Instance.EliminateCell(cell, ElimSource.Undefined);
        // The board was changed by direct calls and not by a swap, so it is marked as unsettled by
        // hand.
        Engine.Instance.isStable = false;
        page.Film("flight", 16, 3);
    }

    /// <summary>A toy horse has lost its tiles, and flies to the bar.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void LevelUncovers(Page page)
    {
        Open(page, 18);
        page.Pass(6);
        page.Shoot("covered");
        // Visits each active cell and goes on crushing while it has both an addition and a
        // collection model. Both are read anew on each turn: a cover that needs three blows gets
        // three, and a cell without a collection model keeps its cover. The loop relies on
        // CrushAddition to take the addition away in the end.
        foreach (var cell in new ActiveCellWalk(Level.level!.currGrid!))
            while (cell is { addition: { } cover, collectionModel: not null }) Engine.Instance.CrushAddition(cover, true);
        Engine.Instance.isStable = false;
        page.Film("light", 16, 2.9);
    }

    /// <summary>Praise, settings, and the end of a level that is won.</summary>
    static void Feedback(Page page)
    {
        Open(page, 24);
        page.Pass(6);
        foreach (var size in new[] { "small", "middle", "big" })
        {
            // Each size is shown twice: once for the film, and once more for a single large
            // picture 0.8 after its start, which is named "small1", "middle1" or "big1".
            Level.ShowCombAnim(size);
            page.Film(size, 16, 1.7);
            Level.ShowCombAnim(size);
            page.Pass(0.8);
            page.Shoot(size + "1");
            page.Pass(1);
        }
        // Off is the unfolded state of this switch: the film shows the change and "unfolded" its
        // end.
        Level.settingBar!.btSetting.On = false;
        page.Film("settings", 8, 0.4);
        page.Shoot("unfolded");
        Level.settingBar.OnTouchOverlay();
        page.Pass(1);
        PopupPanelManager.Current!.ShowCongratulationTip();
        page.Pass(1.3);
        page.Shoot("won");
    }

    /// <summary>The last target is reached: from the praise over the bonus to the reward.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void LevelEnds(Page page)
    {
        Open(page, 5);
        page.Pass(6);
        // Set by hand before the win, so that the level ends with moves left over, however many it
        // was made with.
        Level.level!.moves = 6;
        // This is CheatWin of the level model, while Win calls the controller's. The swap after it
        // is an ordinary move that sets the board going, and the end of the level follows in the
        // three films.
        Level.level.CheatWin();
        Swap();
        page.Film("ends", 20, 6.2, 5);
        page.Film("coins", 12, 2.6, 3);
        page.Film("goes-on", 20, 6, 5);
        page.Pass(2);
    }

    [Page(Width = 1920, Height = 1080)]
    static void FeedbackWide(Page page) => Feedback(page);

    [Page(Width = 1080, Height = 1920)]
    static void FeedbackUpright(Page page) => Feedback(page);

    [Page(Width = 1920, Height = 1080)]
    static void LevelWide(Page page) => Play(page, 12);

    [Page(Width = 1080, Height = 1920)]
    static void LevelUpright(Page page) => Play(page, 12);

    /// <summary>On the way from the map into a level.</summary>
    static void Begin(Page page)
    {
        Home.Enter(page, 0);
        GameManager.Instance!.User!.LevelStatus.Reset(14);
        // Goes through the map's own play button, unlike BeginAgain, which asks for the box
        // directly. The level must be reset before, as no level is passed here.
        Scenes.FindComponent<MapUINormal>()!.OnPlayClick();
        page.Pass(1.2);
    }

    /// <summary>The level is lost.</summary>
    static void BeginAgain(Page page)
    {
        Open(page, 14);
        page.Pass(6);
        // No level is really lost: the box is laid over the running level 14, and only the reason
        // makes it the one for a failed try.
        PopupPanelManager.Current!.ShowStartBox(14, PopupPanelWayType.Normal, ShowStartBoxReason.fromCurrentFailedLevel);
        page.Pass(1.2);
    }

    [Page(Width = 1920, Height = 1080)]
    static void StartBoxAgainWide(Page page) => BeginAgain(page);

    [Page(Width = 1080, Height = 1920)]
    static void StartBoxAgainUpright(Page page) => BeginAgain(page);

    [Page(Width = 1920, Height = 1080)]
    static void StartBoxWide(Page page) => Begin(page);

    [Page(Width = 1080, Height = 1920)]
    static void StartBoxUpright(Page page) => Begin(page);

    /// <summary>The mallet is chosen, and strikes the middle of the board.</summary>
    static void Strike(Page page)
    {
        Open(page, 14);
        page.Pass(7);
        page.Shoot("rests");
        var bar = LevelBottomBar.current!;
        // The click chooses the mallet and comes before UsingProps, with half a second between
        // them in which the choice is shot.
        bar.GetItem(PropsType.Spoon)!.Get<LevelBottomBarItem>()!.OnCliked();
        page.Pass(0.5);
        page.Shoot("chosen");
        // The cell is handed over directly and no touch is fed, so the blow doesn't depend on
        // where the board lies in the window.
        bar.UsingProps(Level.level!.currGrid!.GetCellAt(4, 4));
        page.Film("strikes", 16, 1.8);
    }

    [Page(Width = 1920, Height = 1080)]
    static void MalletWide(Page page) => Strike(page);

    [Page(Width = 1080, Height = 1920)]
    static void MalletUpright(Page page) => Strike(page);

    /// <summary>A level is won at once, and what it brings flies to the counters.</summary>
    static void Win(Page page)
    {
        Open(page, 12);
        page.Pass(6);
        // Earned before the level is won, so that the amount is already there when the reward is
        // shown.
        LevelController.current!.Earn(23);
        LevelController.current!.CheatWin();
        page.Film("comes", 8, 1.6);
        page.Pass(0.5);
        page.Shoot("waits");
        // The reward must be in the box holder by now, which is what the film and the pause before
        // this are for; otherwise there is nothing to click and the line throws.
        UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<UILevelReward>()!.OnClick();
        page.Film("flies", 8, 2);
    }

    [Page(Width = 1920, Height = 1080)]
    static void RewardWide(Page page) => Win(page);

    [Page(Width = 1080, Height = 1920)]
    static void RewardUpright(Page page) => Win(page);

    /// <summary>The moves have run out.</summary>
    static void Lose(Page page, LevelFailReason reason = LevelFailReason.None)
    {
        Open(page, 13);
        page.Pass(6);
        // The reason and the count of failures are written before the box is opened, so that it
        // finds them when it is built. No move is played for it.
        LevelController.current!.LevelFailState = reason;
        LevelController.current!.levelLog.failedCount = 3;
        PopupPanelManager.Current!.ShowAdd5Box(true);
        page.Pass(2);
    }

    [Page(Width = 1920, Height = 1080)]
    static void OfferWide(Page page) => Lose(page);

    /// <summary>As large as the window is at first.</summary>
    [Page(Width = 1280, Height = 720)]
    static void OfferSmall(Page page) => Lose(page);

    /// <summary>There were moves left.</summary>
    [Page(Width = 1080, Height = 1080)]
    static void OfferAfterAlarm(Page page) => Lose(page, LevelFailReason.ClockTimeUp);

    [Page(Width = 1080, Height = 1920)]
    static void OfferUpright(Page page) => Lose(page);

    [Page(Width = 1024, Height = 768)]
    static void OfferInAnOldWindow(Page page) => Lose(page);

    [Page(Width = 768, Height = 1024)]
    static void OfferInABroadUprightWindow(Page page) => Lose(page);

    [Page(Width = 1920, Height = 1080)]
    static void BonusWide(Page page)
    {
        Home.Enter(page, 0);
        PopupPanelManager.Current!.ShowGameBonusBoxUI();
        page.Pass(2);
    }

    /// <summary>All places of the story, and the night of bonus levels.</summary>
    static void Places(Page page)
    {
        Open(page, 1);
        page.Pass(6);
        var scene = Scenes.FindComponent<LevelBgScene>()!;
        // One picture for each place. They share one level: only the data of the scene's skeleton
        // is exchanged, and two seconds pass before the picture.
        page.Compare("all", scene.places.Length, i =>
        {
            scene.Get<Skeleton>()!.Data = scene.places[i].scene;
            page.Pass(2);
        });
        GameManager.Instance!.GotoLevelScene(BonusDataManager.Instance.GetBonusLevel());
        // The same wait as in Open, at most 10 seconds. Open itself isn't used because it would
        // enter the home scene again and reset the player's progress.
        for (var i = 0; i < 100 && GameManager.Instance.HasLoadingScene; i++) page.Pass(0.1);
        page.Pass(6);
    }

    [Page(Width = 1920, Height = 1080)]
    static void PlacesWide(Page page) => Places(page);

    [Page(Width = 1080, Height = 1920)]
    static void PlacesUpright(Page page) => Places(page);

    /// <summary>Board and bars keep out of each other's way in any window.</summary>
    static void Shape(Page page)
    {
        Open(page, 25);
        page.Pass(6);
    }

    [Page(Width = 1024, Height = 768)]
    static void LevelInAnOldWindow(Page page) => Shape(page);

    [Page(Width = 2520, Height = 1080)]
    static void LevelInALongWindow(Page page) => Shape(page);

    [Page(Width = 900, Height = 900)]
    static void LevelInASquareWindow(Page page) => Shape(page);

    [Page(Width = 768, Height = 1024)]
    static void LevelInABroadUprightWindow(Page page) => Shape(page);

    /// <summary>The makers' robot plays by itself.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void RobotAtPlay(Page page)
    {
        Open(page, 3);
        page.Pass(7);
        // The level scene is used without a robot of its own: the clone comes first, since the
        // calls below go through LevelRobot.Instance.
        Assets.Find<SceneObject>("Debug/LevelRobot")!.Clone();
        LevelRobot.Instance!.SwitchVisibleState();
        LevelRobot.Instance.Play();
        page.Pass(8);
        // This makes the page a test and not only a picture: after 8 seconds of play at least one
        // move must have been spent, or the page fails.
        if (Level.level!.costMoves == 0) throw new InvalidOperationException("The robot does nothing.");
        page.Shoot("plays");
        LevelRobot.Instance.Object.DestroyNow();
    }

    /// <summary>A piece is held for a while.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void PieceHeld(Page page)
    {
        Open(page, 3);
        page.Pass(7);
        var board = Level.currGridView!;
        // The point (3, 4) is in the board's own space, so it goes through world to screen space,
        // which FeedTouch expects. Only Began is fed and no Ended, so the piece is still held when
        // the page ends.
        Input.FeedTouch(0, TouchPhase.Began, Camera.Main!.ToScreen(board.Object.ToWorld(new(3, 4, 0))));
        page.Pass(1);
    }
}
