/*
 * Starts the whole game as on a maker's device and shoots the makers' tools over its launch, map,
 * level, editor and replay. Each page begins with Start, which prepares the device, boots and
 * waits for the launcher; only then do GameManager and the other singletons serve to change
 * scenes. Tools are opened through the cheat box, through Press by their label, or directly, and
 * many are closed again before the next, because they lie over a game that goes on running. Waits
 * are counted loops that end quietly when their steps are used up.
 */
using Brisklume;
using WqKit;

/// <summary>The makers' tools, as they lie over each scene.</summary>
static class Makers
{
    /// <summary>As a maker's device is set up.</summary>
    static void LetIn()
    {
        // The pref and the file are written before Boot.Start, so that the game finds both when it
        // comes up.
        Prefs.Set("CheatCheckBase", "pages");
        File.WriteAllText(Path.Combine(Folders.Data, "wqauth.bin"), WqSecurity.Md5Sum("pages/0"));
    }

    static void UntilLevelBegins(Page page)
    {
        // A missing controller, a destroyed one and one that isn't ready yet all count as "not
        // yet", because the comparison is with true. The wait ends after 200 steps, which is 20
        // seconds.
        for (var i = 0; i < 200 && LevelController.current.Alive()?.IsOperatable() != true; i++) page.Pass(0.1);
    }

    static void Shoot(Page page, string name)
    {
        PopupPanelManager.Current!.ShowCheatBox();
        page.Pass(0.5);
        page.Shoot(name);
        // The panel is closed and given time to go, so that it doesn't lie over the next scene's
        // pictures.
        UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<CheatPanel>()!.OnClose();
        page.Pass(0.5);
    }

    static void ShootAll(Page page)
    {
        Start(page);
        Shoot(page, "launch");
        GameManager.Instance!.GotoMapScene();
        page.Pass(3);
        Cheat.Current!.ChangeInfoActive();
        page.Pass(0.5);
        page.Shoot("overlay");
        // The same call turns the overlay off again, so the pictures of map and level are without
        // it.
        Cheat.Current.ChangeInfoActive();
        Shoot(page, "map");
        GameManager.Instance.GotoLevelScene(12);
        UntilLevelBegins(page);
        Shoot(page, "level");
        CheatItemCoord.Switch(LevelController.current!);
        page.Pass(0.5);
    }

    static void Start(Page page)
    {
        LetIn();
        // The page's own camera goes before the boot, so that the picture comes from the cameras
        // of the game's scenes.
        page.Camera.Object.DestroyNow();
        Boot.Start();
        // Up to 30 seconds for the launcher. What follows uses GameConfig.Instance, which is
        // expected to be there by then.
        for (var i = 0; i < 300 && !Launcher.active; i++) page.Pass(0.1);
        // Switched off so that no tutorial gets in the way of the levels opened later.
        GameConfig.Instance!.enableTutor = false;
    }

    static void ShootEditor(Page page)
    {
        Start(page);
        foreach (var level in new[] { 13, 85, 61 })
        {
            GameManager.Instance!.GotoLevelEditorScene(level);
            page.Pass(3);
            page.Shoot($"{level}");
        }
    }

    [Page]
    static void LevelEditorOfMakers(Page page) => ShootEditor(page);

    [Page(Width = 720, Height = 1280)]
    static void LevelEditorOfMakersUpright(Page page) => ShootEditor(page);

    /// <summary>The same text over everybody who speaks, and a failure in the moment in which it happens.</summary>
    [Page]
    static void MakersReadAndFail(Page page)
    {
        Start(page);
        GameManager.Instance!.GotoMapScene();
        page.Pass(3);
        TestSpeechBubble.Curr!.SetTestIndex(12);
        // A speaker whose bubble is null is passed over; the others get the same text.
        foreach (var who in MapManager.Current!.Charactors.Values) who.headRoot.Bubble<SpeechBubble>()?.Speak(0, "sb.default.C1_1", autoStop: true, usePadding: true);
        page.Pass(1);
        page.Shoot("bubble");
        CutsceneSim.StartPlay("?");
        page.Pass(1);
        page.Shoot("robot");
        // Nothing is thrown: the message is made up, and the stack is the one of this page, which
        // gives the box a text of real length.
        ErrorBox.ShowError("The level can't be read: 'a level' is no number.\n" + Environment.StackTrace);
        page.Pass(0.2);
    }

    /// <summary>
    /// The label must match exactly. First throws if there is none, so a renamed tool stops the
    /// page and doesn't leave a picture without it.
    /// </summary>
    static string? Press(string label, string argument = "") => CheatPanel.Labels.First(known => known.Name == label).Press(argument);

    /// <summary>Every text is as long as in the longest of its languages, and those that don't fit have gone.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void LongestTexts(Page page)
    {
        Start(page);
        // Both checks are pressed before any other scene opens and aren't pressed again, so
        // launch, map, settings and level are all seen with them.
        Press("Check Multi Lang");
        Press("Check Lang Config");
        page.Pass(2);
        page.Shoot("start");
        GameManager.Instance!.GotoMapScene();
        page.Pass(5);
        page.Shoot("map");
        PopupPanelManager.Current!.ShowSettingBox();
        page.Pass(2);
        page.Shoot("box");
        GameManager.Instance.GotoLevelScene(12);
        UntilLevelBegins(page);
        page.Pass(2);
    }

    /// <summary>What lies over the running game to try things out.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void TrialsOfMakers(Page page)
    {
        Start(page);
        GameManager.Instance!.GotoMapScene();
        page.Pass(3);
        Press("Print Order");
        page.Pass(0.5);
        page.Shoot("order");
        // The second press takes the order away again before the next tool is tried.
        Press("Print Order");
        Press("Transform Image", "0.3");
        page.Pass(0.5);
        Drag(page, new(1150, 700), new(1500, 560));
        page.Shoot("measure");
        Scenes.FindComponent<EditorTransformImage>()!.OnClose();
        Press("Skeleton Animation Test");
        page.Pass(0.5);
        var who = MapManager.Current!.GetMapCharactorObject("C1")!;
        // A tap, since no end is given, 50 above the character's position on the screen, so that
        // it meets the body and not the point on the ground.
        Drag(page, Camera.Main!.ToScreen(who.Object.Position) + new Vector2(0, 50), default);
        page.Pass(0.5);
        Choose("Anim_Dance");
        page.Film("person", 8, 1.4);
        Scenes.FindComponent<SkeletonAnimationTest>()!.Choose(MapManager.Current.MapObjects["YardBench"].Object);
        Choose("Skin_2");
        Choose("LifeCycleTest");
        page.Pass(0.5);
        page.Shoot("thing");
        Scenes.FindComponent<SkeletonAnimationTest>()!.OnClose();

        GameManager.Instance.GotoLevelScene(12);
        UntilLevelBegins(page);
        Press("Besize Path Test");
        page.Pass(0.5);
        // Seven taps along a slanting line: from (1200, 900) in steps of 30 and -60 to (1380,
        // 540).
        for (var i = 0; i < 7; i++) Drag(page, new(1200 + i * 30, 900 - i * 60), default);
        page.Shoot("flight");
        Press("FPS Counter");
        Press("Test Floor Anim");
        page.Pass(0.5);
        Drag(page, new(700, 400), default);
        Scenes.FindComponent<TestFloorAnim>()!.Colour();
        page.Pass(0.8);
        page.Shoot("floor");

        // Finds a button by the text on it. Each button up to the match must have a Text below it,
        // and First throws if no text is equal.
        static void Choose(string trial) => Scenes.FindComponent<SkeletonAnimationTest>()!.Object.GetAllInChildren<Button>().First(button => button.Object.GetInChildren<Text>()!.Content == trial).Click();

        // An end of default, which is (0, 0), means a tap: Moved is left out and Ended comes where
        // the touch began. A drag to exactly (0, 0) can't be asked for. The short passes let the
        // game see each phase by itself.
        static void Drag(Page page, Vector2 from, Vector2 to)
        {
            Input.FeedTouch(0, TouchPhase.Began, from);
            page.Pass(0.05);
            if (to != default) Input.FeedTouch(0, TouchPhase.Moved, to);
            page.Pass(0.05);
            Input.FeedTouch(0, TouchPhase.Ended, to == default ? from : to);
            page.Pass(0.05);
        }
    }

    /// <summary>A few moves of a level, and how they are seen again.</summary>
    static void Replay(Page page)
    {
        Start(page);
        GameConfig.Instance!.enableTutor = false;
        GameManager.Instance!.GotoLevelScene(12);
        for (var move = 0; move < 4; move++)
        {
            // Waits before each swap and not after it, so the replay is opened only half a second
            // after the fourth swap.
            UntilLevelBegins(page);
            LevelRobot.DoSimSwap(LevelController.current!);
            page.Pass(0.5);
        }
        ReplayScene.Open();
        // The level just played may still be alive, so the wait asks for a controller that is a
        // replay as well as ready.
        for (var i = 0; i < 200 && LevelController.current.Alive() is not { isReplay: true, IsOperableBasically: true }; i++) page.Pass(0.1);
        page.Film("moves", 12, 6);
        ReplayScene.Instance!.PlayOrPause();
        page.Pass(6);
        page.Shoot("swaps");
        ReplayScene.Instance.PriorStep();
        page.Pass(9);
        page.Shoot("back");
        ReplayScene.Instance.PlayOrPause();
        // Up to 20 seconds for the replay to run out; "over" is shot in either case.
        for (var i = 0; i < 200 && !ReplayScene.Instance!.IsOver; i++) page.Pass(0.1);
        page.Shoot("over");
    }

    [Page(Width = 1920, Height = 1080)] static void ReplayWide(Page page) => Replay(page);
    [Page(Width = 1080, Height = 1920)] static void ReplayUpright(Page page) => Replay(page);

    [Page]
    static void MakersTools(Page page) => ShootAll(page);

    [Page(Width = 720, Height = 1280)]
    static void MakersToolsUpright(Page page) => ShootAll(page);
}
