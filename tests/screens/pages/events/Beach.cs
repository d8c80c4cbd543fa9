/*
 * Plays the beach event from its invitation to its last dance, and shows the beach map and a real
 * level there. GoThere, Travel, Play and Dig are the steps of Dance, which writes the counters in
 * Model between them to jump ahead. Arrive is the short way in, for BeachMap and BeachLevel, and
 * skips the cutscenes. Much of the order matters, since Model keeps what earlier steps have set
 * and the map takes it up only on its next update.
 */
using Brisklume;

/// <summary>The beach party, from the day on which Odile comes for everybody to both of its ends.</summary>
static class Beach
{
    static BeachActivityController Party => BeachActivityController.Current!;
    static BeachActivityUserModel Model => Party.GetUserModel();

    /// <summary>The player goes there from a map.</summary>
    static void GoThere(Page page, MapType from)
    {
        Events.Enter(page, ActivityType.Summer_Event_A, from);
        Events.Watch(page, "opens");
        page.Shoot("box");
        HomeBoxes.InEachLanguage(page, "languages", static () => { });
        // Closes the box of the opening, so that the entry button can be seen and used.
        EscapeTraverse.CanEscape();
        page.Pass(1.5);
        page.Shoot("button");
        Travel(page, static () => Party.OnEntryClicked());
        Events.Watch(page, "arrives");
        page.Shoot("beach");
    }

    static void Travel(Page page, Action go)
    {
        go();
        page.Pass(4);
        // After the fixed 4 it waits for at most 50 * 0.1 = 5 more. A blocking cutscene also ends
        // the wait, because Events.Watch is there to follow it. Without a CutsceneManager none
        // counts as running.
        for (var i = 0; i < 50 && !GameManager.Instance!.IsActiveMapScene && CutsceneManager.Current?.Has(CutsceneStartType.Block) != true; i++) page.Pass(0.1);
    }

    /// <summary>A level there without a board, and what is seen after it.</summary>
    static void Play(Page page, bool won)
    {
        // Does what a level would do to the event, in the same order: set its status, start,
        // perhaps win, clear the status, and report the map as loaded. A loss has no call of its
        // own; it is a start without a win.
        var game = GameManager.Instance!;
        game.CurrLevelStatus = ActivityManager.Instance!.GetLevelStatus(LevelGroupType.BeachActivity);
        Party.OnLevelStart();
        if (won) Party.OnLevelWin();
        game.CurrLevelStatus = null;
        VuzEnvController.current!.OnLoadingFinishedBeforeAnim(false);
        VuzEnvController.current.OnLoadingFinished();
    }

    static void Dig(Page page, int wins, string moment)
    {
        // One less than wanted, because the win that follows counts too: Dig(page, 3, "treasure")
        // sets 2 and then wins the third level.
        Model.winCount = wins - 1;
        Play(page, won: true);
        Events.Watch(page, moment);
    }

    static void Dance(Page page, MapType from)
    {
        GoThere(page, from);
        Dig(page, 1, "turtle");
        page.Shoot("dug");
        PopupPanelManager.Current!.ShowBeachActivityIntroUI();
        HomeBoxes.InEachLanguage(page, "rules", static () => { });
        EscapeTraverse.CanEscape();
        page.Pass(1);
        Dig(page, 3, "treasure");
        page.Pass(1);
        page.Film("gift", 8, 3);
        // Leaves whatever the treasure has opened, one box at a time. The number of rounds is
        // fixed, and those left over find nothing to close.
        for (var i = 0; i < 8; i++)
        {
            EscapeTraverse.CanEscape();
            page.Pass(0.6);
        }
        Events.Watch(page, "after");
        (Model.winCount, Model.energyLeft) = (3, 1);
        // Started with one energy left and lost, so this is the state in which new shovels are
        // offered further down.
        Play(page, won: false);
        Events.Watch(page, "lost");
        page.Shoot("covered");
        PopupPanelManager.Current!.ShowBeachActivityBuyEnergyUI();
        HomeBoxes.InEachLanguage(page, "shovels", static () => { });
        EscapeTraverse.CanEscape();
        page.Pass(1);
        PopupPanelManager.Current!.ShowBeachActivityStatusUI("Bar");
        HomeBoxes.InEachLanguage(page, "castles", static () => { });
        EscapeTraverse.CanEscape();
        page.Pass(1);
        (Model.period, Model.energyLeft, Model.completeCutscenesFinished) = (2, 3, 2);
        // The line above has moved the event to period 2 with two of its closing cutscenes done,
        // so this win leads to the end of the party.
        Dig(page, 8, "palace");
        page.Pass(2);
        for (var i = 0; i < 8; i++)
        {
            EscapeTraverse.CanEscape();
            page.Pass(0.6);
        }
        Events.EndTalk(page);
        page.Film("dance", 16, 8);
        Events.Watch(page, "ends", 30);
        page.Pass(2);
        page.Shoot("home");
    }

    /// <summary>He has been there before.</summary>
    static void Arrive(Page page)
    {
        Events.Enter(page, ActivityType.Summer_Event_A);
        // Ends when the opening cutscene counts as finished and there has been no box for about 20
        // * 0.2 = 4. A box is closed and starts the count again, since another may follow it.
        for (var quiet = 0; quiet < 20 || !Model.isOpenCutsceneFinished; quiet++)
        {
            page.Pass(0.2);
            CutsceneManager.Current!.StopAllCutScene();
            if (!UIBoxOverlay.HasBox) continue;
            EscapeTraverse.CanEscape();
            quiet = 0;
        }
        // Marked as seen before the journey, so that the beach is shown without its arrival scene.
        Model.isBeachSceneOpenCutsceneFinished = true;
        Travel(page, static () => Party.EnteryBeachMap("Button"));
    }

    /// <summary>The whole bay, with all castles as they can be.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void BeachMap(Page page)
    {
        Arrive(page);
        var eye = VuzEnvController.current!.mapCamera;
        foreach (var (name, at) in new (string, Vector3)[] { ("left", new(-7, 3, 0)), ("middle", new(1, 2, 0)), ("right", new(12, 0, 0)), ("water", new(8, 12, 0)), ("dunes", new(2, -9, 0)) })
        {
            eye.ViewPosition(MapSpace.ToWorld(at));
            page.Pass(0.5);
            page.Shoot(name);
        }
        BeachPartyActivityMapController.Current!.ShowSandals(15);
        (Model.period, Model.isCompleted, Model.isCloseCutsceneFinished, Model.completeCutscenesFinished) = (2, true, true, 3);
        // The values above are only data until the views are updated; the castles change with this
        // call.
        MapManager.Current!.UpdateViews();
        eye.ViewPosition(MapSpace.ToWorld(new(2, 2, 0)));
        // Widens the view so that the castles fit into one picture. The size stays for the four
        // corners below.
        eye.SetOrthographicSize(8.5f);
        page.Pass(3);
        page.Shoot("all");
        // Nowhere does the camera see beyond what is drawn.
        foreach (var (name, at) in new (string, Vector3)[] { ("upper left", new(-30, 0, 0)), ("upper right", new(0, -30, 0)), ("lower left", new(0, 40, 0)), ("lower right", new(40, 0, 0)) })
        {
            eye.ViewPosition(MapSpace.ToWorld(at));
            page.Pass(0.5);
            page.Shoot(name);
        }
    }

    /// <summary>
    /// Looked up at each use, because every attempt to quit opens the box anew. It is null while no
    /// such box is open.
    /// </summary>
    static SummerPromptQuitLevel Prompt => UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<SummerPromptQuitLevel>()!;

    /// <summary>A real level of the beach: its start, the warning, and the way back when the last shovel is gone.</summary>
    [Page(Width = 1080, Height = 1920)]
    static void BeachLevel(Page page)
    {
        Arrive(page);
        (Model.winCount, Model.energyLeft) = (1, 1);
        VuzEnvController.current!.OnLoadingFinishedBeforeAnim(false);
        page.Pass(1);
        Home.Click("Beach/Play/Content/Button");
        page.Pass(2);
        page.Shoot("start");
        LevelStart.Current!.OnPlay();
        // Waits for the level's controller for at most 100 * 0.1 = 10; the 6 after it are for the
        // board to settle.
        for (var i = 0; i < 100 && LevelController.current.Alive() == null; i++) page.Pass(0.1);
        page.Pass(6);
        page.Shoot("board");
        // Takes a move away without a swap, so that the player leaves a level already begun.
        LevelController.current!.level!.moves--;
        LevelController.current.UserChoseQuitLevel();
        HomeBoxes.InEachLanguage(page, "warning", static () => { });
        Prompt.KeepPlaying();
        page.Film("stays", 8, 0.9);
        page.Pass(1);
        // Asked a second time, because KeepPlaying has closed the first warning. This time OnClose
        // goes through with leaving.
        LevelController.current.UserChoseQuitLevel();
        page.Film("warns", 8, 2);
        Prompt.OnClose();
        page.Film("leaves", 8, 1.2);
        for (var i = 0; i < 100 && !GameManager.Instance!.isMapScene; i++) page.Pass(0.1);
        page.Film("back", 12, 8);
    }

    [Page(Width = 1920, Height = 1080)] static void BeachWide(Page page) => Dance(page, MapType.House);
    [Page(Width = 1080, Height = 1920)] static void BeachUpright(Page page) => Dance(page, MapType.Island);
}
