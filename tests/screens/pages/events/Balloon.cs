/*
 * Plays the balloon event from its opening to its prize, and shows how it looks in and around a
 * real level. Tell goes through the whole race without a board: Win stands in for a level and
 * OpenGift handles what is won. PlayLevel loads a real level instead, for WinLevel and
 * BalloonWarns. The steps rely on the score and the clock that earlier steps have left behind.
 */
using Brisklume;

/// <summary>The balloon race, from the pumpkin that grows to the soup.</summary>
static class Balloon
{
    const ActivityType Type = ActivityType.DailyEvent_Balloon_A;

    static BalloonActivityController Race => ActivityManager.Find<BalloonActivityController>()!;

    /// <summary>The player wins a level with so many special pieces, and comes home.</summary>
    static void Win(Page page, int bombs)
    {
        // This controller has no board and is there for its levelLog. The pieces are logged before
        // Events.Play reports the win, and the object is destroyed afterwards, so the next Win
        // starts with a new log.
        var level = new SceneObject("level").Add<LevelController>();
        for (var i = 0; i < bombs; i++) level.levelLog.AddOneBombForEventC();
        Events.Play(page, won: true);
        level.Object.DestroyNow();
    }

    static void OpenGift(Page page, string moment = "gift")
    {
        // Waits for the gift for at most 60 * 0.1 = 6, then takes the picture whether it has come
        // or not. The closing below likewise stops after five tries.
        for (var i = 0; i < 60 && Scenes.FindObject("OpenGiftView") == null; i++) page.Pass(0.1);
        page.Pass(2.5);
        page.Shoot(moment);
        for (var i = 0; i < 5 && Scenes.FindObject("OpenGiftView") != null; i++) Events.CloseBox(page);
    }

    static void Tell(Page page, MapType map, bool isFirst)
    {
        Events.Enter(page, Type, map);
        Events.Watch(page, "opens");
        page.Shoot("rules");
        HomeBoxes.InEachLanguage(page, "rulesLanguages", static () => { });
        Events.CloseBox(page);
        // Waits until the balloon's speech bubble is active, for at most 400 * 0.5 = 200. A bubble
        // that doesn't exist yet counts as not active.
        for (var i = 0; i < 400 && Race.Thing!.mouth!.Bubble<SpeechBubble>() is not { IsActive: true }; i++) page.Pass(0.5);
        page.Pass(0.6);
        page.Shoot("map");
        Win(page, 24);
        page.Film("counts", 8, 2.4);
        // With the 24 from before, this makes 71 pieces; the gift is opened only after this second
        // win.
        Win(page, 47);
        OpenGift(page);
        page.Film("climbs", 8, 2.6);
        HomeBoxes.InEachLanguage(page, "raceLanguages", static () => { });
        Events.CloseBox(page);
        // Written straight into the model before the clock jumps, so the race ends with this
        // score.
        if (isFirst) Race.GetUserModel().bombCount = 2000;
        Events.GoTo(Clock.Now.AddDays(6));
        page.Pass(1.5);
        Events.Watch(page, "ends");
        OpenGift(page, "prize");
        page.Pass(2.5);
        page.Shoot("over");
        Events.CloseBox(page);
        page.Shoot("afterwards");
    }

    [Page(Width = 1920, Height = 1080)] static void BalloonWide(Page page) => Tell(page, MapType.House, isFirst: true);
    [Page(Width = 1080, Height = 1920)] static void BalloonUpright(Page page) => Tell(page, MapType.Island, isFirst: false);

    /// <summary>A level in which the player makes special pieces.</summary>
    static void PlayLevel(Page page)
    {
        Events.Enter(page, Type);
        Events.Watch(page, "opens");
        Events.CloseBox(page);
        GameManager.Instance!.GotoLevelScene(GameManager.Instance.User!.LevelStatus.Level);
        ActivityManager.Instance!.OnLevelStart();
        for (var i = 0; i < 100 && GameManager.Instance.HasLoadingScene; i++) page.Pass(0.1);
        page.Pass(6);
        // Logged only after loading and the 6 that follow, because LevelController.current has to
        // be the controller of the new level.
        for (var i = 0; i < 17; i++) LevelController.current!.levelLog.AddOneBombForEventC();
    }

    static void WinLevel(Page page)
    {
        PlayLevel(page);
        // Starts one effect for each jelly in column 4. Cells without an element don't match the
        // pattern and are skipped.
        foreach (var cell in new ActiveCellWalk(LevelController.current!.level!.currGrid))
            if (cell is { element.isJelly: true, col: 4 }) EffectController.current!.ShowCollectBombEffetForActivity(Engine.Instance.currGridView!.GetElement(cell.element)!);
        page.Film("counts", 8, 1.2);
        LevelController.current!.CheatWin();
        page.Pass(4);
        UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<UILevelReward>()!.OnClick();
        page.Film("won", 16, 5);
    }

    [Page(Width = 1920, Height = 1080)] static void BalloonWonWide(Page page) => WinLevel(page);
    [Page(Width = 1080, Height = 1920)] static void BalloonWonUpright(Page page) => WinLevel(page);

    /// <summary>The player is about to give up a level.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void BalloonWarns(Page page)
    {
        PlayLevel(page);
        LevelController.current!.levelLog.failedCount = 1;
        PopupPanelManager.Current!.ShowAdd5Box(true);
        page.Pass(2.5);
        HomeBoxes.InEachLanguage(page, "languages", static () =>
        {
            // CanEscape does more than its name says: it is called for its effect, which is to
            // leave the box in front. That brings up the prompt, and once the prompt is there
            // another call would leave it too, hence the check in each language.
            if (Scenes.FindComponent<BalloonCollectPromptAddFive>() == null) EscapeTraverse.CanEscape();
        });
    }

    /// <summary>Nobody took off: it flies alone.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void BalloonFliesAlone(Page page) => Events.ShowBothEnds(page, Type);
}
