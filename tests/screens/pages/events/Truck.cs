using Brisklume;

/// <summary>The ice-cream van, from its arrival to both of its ends.</summary>
static class Truck
{
    static FoodTruckActivityController Van => ActivityManager.Find<FoodTruckActivityController>()!;

    static void GrowACone(Page page, MapType map, bool full)
    {
        Events.Enter(page, ActivityType.DailyEvent_FoodTruck_A, map);
        Events.Watch(page, "opens");
        page.Shoot("box");
        HomeBoxes.InEachLanguage(page, "languages", static () => { });
        EscapeTraverse.CanEscape();
        page.Pass(1.5);
        page.Shoot("map");
        Van.GetUserModel().foodCount = 8;
        Events.Play(page, won: true);
        page.Film("queue", 12, 10);
        page.Shoot("served");
        PopupPanelManager.Current!.ShowFoodTruckActivityMainUI(false);
        page.Pass(1.5);
        page.Shoot("nine");
        EscapeTraverse.CanEscape();
        page.Pass(1);
        WinALevel(page);
        if (full) Van.GetUserModel().foodCount = 14;
        if (full) Events.Play(page, won: true);
        else Events.GoTo(Clock.Now.AddDays(6));
        page.Pass(1.5);
        Events.Watch(page, "ends");
    }

    /// <summary>What a scoop with gifts looks like after a real level.</summary>
    static void WinALevel(Page page)
    {
        Van.GetUserModel().foodCount = 8;
        Events.WinARealLevel(page, () =>
        {
            page.Pass(2);
            page.Film("scoop", 12, 4);
            page.Shoot("gifts");
            Events.Reward?.OnClick();
            page.Film("taken", 8, 1.6);
        });
    }

    [Page(Width = 1920, Height = 1080)] static void TruckWide(Page page) => GrowACone(page, MapType.House, full: true);
    [Page(Width = 1080, Height = 1920)] static void TruckUpright(Page page) => GrowACone(page, MapType.Island, full: false);
}
