using Brisklume;
using Stage;

/// <summary>The balloon race, from the pumpkin that grows to the soup.</summary>
static class Balloon
{
    const ActivityType Type = ActivityType.DailyEvent_Balloon_A;

    static BalloonActivityController Race => ActivityManager.Instance!.GetController<BalloonActivityController>(Type, false)!;

    /// <summary>The player wins a level with so many special pieces, and comes home.</summary>
    static void Win(Page page, int bombs)
    {
        var level = new SceneObject("level").Add<LevelController>();
        for (var i = 0; i < bombs; i++) level.levelLog.AddOneBombForEventC();
        Events.Play(page, won: true);
        level.Object.DestroyNow();
    }

    static void CloseBox(Page page)
    {
        EscapeTraverse.CanEscape();
        page.Pass(1.5);
    }

    static void OpenGift(Page page)
    {
        for (var i = 0; i < 60 && Scenes.FindObject("OpenGiftView") == null; i++) page.Pass(0.1);
        page.Pass(2.5);
        page.Shoot("gift");
        for (var i = 0; i < 5 && Scenes.FindObject("OpenGiftView") != null; i++) CloseBox(page);
    }

    static void Tell(Page page, MapType map)
    {
        Events.Enter(page, Type, map);
        Events.Watch(page, "opens");
        page.Shoot("rules");
        HomeBoxes.InEachLanguage(page, "rulesLanguages", static () => { });
        CloseBox(page);
        page.Pass(8);
        page.Shoot("map");
        Win(page, 24);
        page.Film("counts", 8, 2.4);
        Win(page, 47);
        OpenGift(page);
        page.Film("climbs", 8, 2.6);
        HomeBoxes.InEachLanguage(page, "raceLanguages", static () => { });
        CloseBox(page);
        Events.GoTo(Clock.Now.AddDays(6));
        page.Pass(1.5);
        Events.Watch(page, "ends");
        OpenGift(page);
        page.Pass(2.5);
        page.Shoot("over");
        CloseBox(page);
        page.Shoot("afterwards");
    }

    [Page(Width = 1920, Height = 1080)] static void BalloonWide(Page page) => Tell(page, MapType.House);
    [Page(Width = 1080, Height = 1920)] static void BalloonUpright(Page page) => Tell(page, MapType.Island);

    /// <summary>Nobody took off: it flies alone.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void BalloonFliesAlone(Page page)
    {
        Events.Enter(page, Type);
        Events.Watch(page, "opens");
        CloseBox(page);
        Events.GoTo(Clock.Now.AddDays(6));
        page.Pass(1.5);
        Events.Watch(page, "ends");
    }
}
