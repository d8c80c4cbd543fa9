using Brisklume;
using Stage;
using WqKit;

/// <summary>The makers' tools, as they lie over each scene.</summary>
static class Makers
{
    /// <summary>As a maker's device is set up.</summary>
    static void LetIn()
    {
        Prefs.Set("CheatCheckBase", "pages");
        File.WriteAllText(Path.Combine(Folders.Data, "wqauth.bin"), WqSecurity.Md5Sum("pages/0"));
    }

    static void Shoot(Page page, string name)
    {
        PopupPanelManager.Current!.ShowCheatBox();
        page.Pass(0.5);
        page.Shoot(name);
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
        Cheat.Current.ChangeInfoActive();
        Shoot(page, "map");
        GameManager.Instance.GotoLevelScene(12);
        for (var i = 0; i < 200 && LevelController.current.Alive()?.IsOperatable() != true; i++) page.Pass(0.1);
        Shoot(page, "level");
        CheatItemCoord.Switch(LevelController.current!);
        page.Pass(0.5);
    }

    static void Start(Page page)
    {
        LetIn();
        page.Camera.Object.DestroyNow();
        Boot.Start();
        for (var i = 0; i < 300 && !Launcher.active; i++) page.Pass(0.1);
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
        foreach (var who in MapManager.Current!.Charactors.Values) who.headRoot.Bubble<SpeechBubble>()?.Speak(0, "sb.default.C1_1", autoStop: true, usePadding: true);
        page.Pass(1);
        page.Shoot("bubble");
        CutsceneSim.StartPlay("?");
        page.Pass(1);
        page.Shoot("robot");
        ErrorBox.ShowError("The level can't be read: 'a level' is no number.\n" + Environment.StackTrace);
        page.Pass(0.2);
    }

    /// <summary>A few moves of a level, and how they are seen again.</summary>
    static void Replay(Page page)
    {
        Start(page);
        GameConfig.Instance!.enableTutor = false;
        GameManager.Instance!.GotoLevelScene(12);
        for (var move = 0; move < 4; move++)
        {
            for (var i = 0; i < 200 && LevelController.current.Alive()?.IsOperatable() != true; i++) page.Pass(0.1);
            LevelRobot.DoSimSwap(LevelController.current!);
            page.Pass(0.5);
        }
        ReplayScene.Open();
        for (var i = 0; i < 200 && LevelController.current.Alive() is not { isReplay: true, IsOperableBasically: true }; i++) page.Pass(0.1);
        page.Film("moves", 12, 6);
        ReplayScene.Instance!.PlayOrPause();
        page.Pass(6);
        page.Shoot("swaps");
        ReplayScene.Instance.PriorStep();
        page.Pass(9);
        page.Shoot("back");
        ReplayScene.Instance.PlayOrPause();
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
