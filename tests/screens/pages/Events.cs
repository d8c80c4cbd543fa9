using Brisklume;
using TaskStatus = Brisklume.TaskStatus;

/// <summary>Live events as a player meets them, from their first scene to their last.</summary>
static class Events
{
    static UserModel User => GameManager.Instance!.User!;
    static ActivityManager All => ActivityManager.Instance!;

    /// <summary>The player comes home on the first evening of such an event, and knows everybody who speaks in it.</summary>
    internal static void Enter(Page page, ActivityType type, MapType map = MapType.House)
    {
        page.Camera.Object.DestroyNow();
        // A first start with a clock that ran ahead counts as today's: he is new here on the evening of the event.
        var today = Clock.Now;
        Clock.Wall = () => today.AddYears(1);
        Boot.Start();
        for (var i = 0; i < 300 && Scenes.FindObject("PlayButton") is not { Active: true }; i++) page.Pass(0.1);
        GameConfig.Instance!.enableTutor = false;
        ActivityPlan.Current.KeepOnly(type);
        GoTo(ActivityPlan.Current.Next(type, today));
        // No event begins before he has won some levels.
        User.LevelStatus.Reset(1);
        User.SetObjectName("P0", "Ida");
        foreach (var task in TaskConfig.Current.items.Keys) User.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        User.VersionRewardsList.Add(CommonConfig.GameVersion);
        page.Pass(1);
        Home.Click("PlayButton");
        for (var i = 0; i < 100 && !GameManager.Instance!.IsActiveMapScene; i++) page.Pass(0.1);
        if (map != MapType.House)
        {
            page.Pass(0.2);
            CutsceneManager.Current!.StopAllCutScene();
            Home.Travel(page, map, 3);
        }
        for (var i = 0; i < 100 && All.GetController(type, false) == null; i++) page.Pass(0.1);
        User.LevelStatus.Reset(30);
        // What else is on would open first.
        foreach (var other in All.Controllers.Values.Where(other => other.GetActivityType() != type).ToArray()) other.Kill();
        WqKit.EventManager.ExecuteEvent(VuzEnvController.AfterEnterMapAnimEvent);
    }

    /// <summary>It is that time now, and time goes on.</summary>
    /// <param name="withOffers">Those that are due by then may come before anything else.</param>
    internal static void GoTo(DateTimeOffset time, bool withOffers = false)
    {
        if (!withOffers) OrderActionManager.UnRegisterAction(PromotionManager.Instance);
        var since = Clock.UnscaledTime;
        Clock.Wall = () => time.AddSeconds(Clock.UnscaledTime - since);
    }

    /// <summary>Follows a scene of the event to its end, with its dialogue.</summary>
    internal static void Watch(Page page, string moment, double atMost = 16)
    {
        for (var i = 0; i < 60 && CutsceneManager.Current?.Has(CutsceneStartType.Block) != true; i++) page.Pass(0.1);
        page.Film(moment, 16, 5);
        for (var i = 0; i < 40 && CutsceneManager.Current?.Has(CutsceneStartType.Block) == true; i++)
        {
            Closeup.Current.Alive()?.OnClick();
            page.Pass(atMost / 40);
        }
        page.Pass(1.5);
    }

    internal static void CloseBox(Page page)
    {
        EscapeTraverse.CanEscape();
        page.Pass(1.5);
    }

    /// <summary>How it comes and goes when the player does nothing in between.</summary>
    internal static void ShowBothEnds(Page page, ActivityType type)
    {
        Enter(page, type);
        Watch(page, "opens");
        CloseBox(page);
        GoTo(Clock.Now.AddDays(6));
        page.Pass(1.5);
        Watch(page, "ends");
    }

    /// <summary>The player clicks until all is said.</summary>
    internal static void EndTalk(Page page)
    {
        for (var i = 0; i < 40 && Closeup.Current.Alive() is { IsShow: true } talk; i++)
        {
            talk.OnClick();
            page.Pass(0.1);
        }
    }

    /// <summary>A level is won or lost without a board, and the player comes back to the map.</summary>
    internal static void Play(Page page, bool won)
    {
        GameManager.Instance!.CurrLevelStatus = User.LevelStatus;
        All.OnLevelStart();
        if (won)
        {
            All.OnLevelWin();
            All.OnLevelComplete();
        }
        WqKit.EventManager.ExecuteEvent(VuzEnvController.AfterEnterMapAnimEvent);
        page.Pass(0.2);
    }

    /// <summary>A real level is won, with some coins. The page looks at the reward, which has been clicked, and then the player is home.</summary>
    internal static void WinARealLevel(Page page, Action look, int coins = 0)
    {
        GameManager.Instance!.GotoLevelScene(30);
        All.OnLevelStart();
        for (var i = 0; i < 100 && LevelController.current.Alive() == null; i++) page.Pass(0.1);
        page.Pass(6);
        LevelController.current!.Earn(coins);
        LevelController.current.CheatWin();
        for (var i = 0; i < 200 && Reward == null; i++) page.Pass(0.1);
        page.Pass(2);
        page.Shoot("reward");
        Reward!.OnClick();
        look();
        for (var i = 0; i < 100 && !GameManager.Instance.IsActiveMapScene; i++) page.Pass(0.1);
        page.Pass(4);
    }

    internal static UILevelReward? Reward => UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<UILevelReward>().Alive();

    static void CountWins(Page page, MapType map)
    {
        Enter(page, ActivityType.DailyEvent_LuckyStreak, map);
        Watch(page, "opens");
        page.Shoot("box");
        HomeBoxes.InEachLanguage(page, "languages", static () => { });
        EscapeTraverse.CanEscape();
        page.Pass(1.5);
        page.Shoot("map");
        Play(page, won: true);
        page.Film("counts", 8, 2);
        for (var i = 0; i < 3; i++) Play(page, won: true);
        PopupPanelManager.Current!.ShowLuckyStreakActivityMainUI("1");
        page.Pass(1.5);
        page.Shoot("four");
        EscapeTraverse.CanEscape();
        page.Pass(1);
        PopupPanelManager.Current.ShowStartBox(30, PopupPanelWayType.Normal, ShowStartBoxReason.fromMapButton);
        page.Pass(2);
        page.Shoot("medal");
        EscapeTraverse.CanEscape();
        page.Pass(1);
        GoTo(Clock.Now.AddDays(6));
        page.Pass(1.5);
        Watch(page, "ends");
    }

    [Page(Width = 1920, Height = 1080)] static void StreakWide(Page page) => CountWins(page, MapType.House);
    [Page(Width = 1080, Height = 1920)] static void StreakUpright(Page page) => CountWins(page, MapType.Island);
}
