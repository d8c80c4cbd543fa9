/*
 * Plays the toy-car race from joining it to its end, and shows it inside a real level. Tell is the
 * whole story without a board: Join picks a car, Win reports levels as won, and the clock is moved
 * to let the rivals drive and the race end. CarsInLevel joins without the boxes and collects
 * pieces on a loaded board. The user's score and the clock carry over from step to step.
 */
using Brisklume;

/// <summary>The toy-car race, from the first round to the cup that Nell drinks her tea from.</summary>
static class Cars
{
    const ActivityType Type = ActivityType.ToyCarEvent;

    static ToyCarRacingActivityController Race => ActivityManager.Find<ToyCarRacingActivityController>()!;

    /// <summary>The player wins a level with so many red pieces, and comes home.</summary>
    static void Win(Page page, int pieces)
    {
        // A controller without a board, made for its levelLog alone. It goes away after the win,
        // so pieces don't add up in the log from one Win to the next; the event keeps the sum.
        var level = new SceneObject("level").Add<LevelController>();
        level.levelLog.AddRedElementForCarEvent(pieces);
        Events.Play(page, won: true);
        level.Object.DestroyNow();
    }

    static void OpenGift(Page page, string moment)
    {
        // The wait ends after 60 * 0.1 = 6 even if no gift has come, and the picture is taken in
        // either case.
        for (var i = 0; i < 60 && Scenes.FindObject("OpenGiftView") == null; i++) page.Pass(0.1);
        page.Pass(2.5);
        page.Shoot(moment);
        for (var i = 0; i < 5 && Scenes.FindObject("OpenGiftView") != null; i++) Events.CloseBox(page);
    }

    /// <summary>
    /// Expects the box with the rules to be open. There are two buttons called Join, one after the
    /// other: the first leads on to the cars, the second joins with the chosen one.
    /// </summary>
    static void Join(Page page, int car, bool inLanguages)
    {
        page.Shoot("rules");
        if (inLanguages) HomeBoxes.InEachLanguage(page, "rulesLanguages", static () => { });
        Home.Click("Join");
        page.Pass(1.5);
        page.Shoot("first");
        Home.Click($"Cars/{car}");
        page.Pass(0.5);
        page.Shoot("choice");
        if (inLanguages) HomeBoxes.InEachLanguage(page, "choiceLanguages", static () => { });
        Home.Click("Join");
        page.Film("joined", 8, 3);
        Events.CloseBox(page);
    }

    static void Tell(Page page, MapType map, int car, bool isFirst)
    {
        Events.Enter(page, Type, map);
        Events.Watch(page, "opens");
        Join(page, car, isFirst);
        page.Shoot("map");
        page.Film("drives", 8, 4);
        PopupPanelManager.Current!.ShowToyCarRacingActivityMainUI();
        page.Film("starts", 16, 4);
        Events.CloseBox(page);
        Win(page, 48);
        page.Film("counts", 8, 2.4);
        Events.GoTo(Clock.Now.AddHours(8));
        // Together with the 48 before, this makes 224 pieces. The eight hours in between give the
        // other cars time to move.
        Win(page, 176);
        page.Film("reaches", 12, 6);
        OpenGift(page, "gift");
        page.Shoot("race");
        HomeBoxes.InEachLanguage(page, "raceLanguages", static () => { });
        Events.CloseBox(page);
        // Set before the jump of six days, so that this player finishes with 9000. Only then is a
        // cup expected at the end, which is why OpenGift below has the same condition.
        if (isFirst) Race.GetUserModel().score = 9000;
        Events.GoTo(Clock.Now.AddDays(6));
        page.Pass(1.5);
        Events.Watch(page, "ends");
        if (isFirst) OpenGift(page, "cup");
        page.Pass(2);
        page.Shoot("afterwards");
    }

    [Page(Width = 1920, Height = 1080)] static void CarsWide(Page page) => Tell(page, MapType.House, 2, isFirst: true);
    [Page(Width = 1080, Height = 1920)] static void CarsUpright(Page page) => Tell(page, MapType.Island, 5, isFirst: false);

    /// <summary>The track lies at the lower edge of the garden, where in an upright window those who talk stand before it.</summary>
    [Page(Width = 1080, Height = 1920)]
    static void CarsAtHomeUpright(Page page) => Events.ShowBothEnds(page, Type);

    /// <summary>A level in which red pieces count, and somebody who gives it up.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void CarsInLevel(Page page)
    {
        Events.Enter(page, Type);
        Events.Watch(page, "opens");
        Events.CloseBox(page);
        // Joins directly with car 4, since the box with the rules has just been closed and Join
        // above isn't used here.
        Race.Join(4);
        page.Pass(0.5);
        Home.Click("Play");
        page.Pass(2.5);
        page.Shoot("startBox");
        Events.CloseBox(page);
        GameManager.Instance!.GotoLevelScene(GameManager.Instance.User!.LevelStatus.Level);
        ActivityManager.Instance!.OnLevelStart();
        for (var i = 0; i < 100 && GameManager.Instance.HasLoadingScene; i++) page.Pass(0.1);
        page.Pass(6);
        // Reports up to four red jellies as collected; a board with fewer gives fewer. They aren't
        // removed from the grid here.
        foreach (var cell in LevelController.current!.level!.currGrid!.AllCells().Where(static cell => cell.element is { isJelly: true, color: ElementColor.Red }).Take(4)) LevelController.current.OnCollectElementForCarEvent(cell.element!, 0);
        page.Film("collects", 8, 1);
        LevelController.current!.levelLog.failedCount = 1;
        PopupPanelManager.Current!.ShowAdd5Box(true);
        page.Pass(2.5);
        HomeBoxes.InEachLanguage(page, "languages", static () =>
        {
            // Leaves the box in front until the warning about the race is there. In later
            // languages it is already open and must stay.
            if (Scenes.FindComponent<ToyCarRacingLevelQuitConfirm>() == null) EscapeTraverse.CanEscape();
        });
    }
}
