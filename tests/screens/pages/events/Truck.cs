/*
 * Shows the van's event with both of its ends. GrowACone serves a few scoops and then moves the
 * clock six days on; FinishACone clears the opening away and wins scoop 15, after which the end
 * comes without touching the clock. Both use WinALevel for the reward after a real level. The
 * count of scoops is written straight into the user model, so a run can jump to the one it wants
 * to show.
 */
using Brisklume;

/// <summary>The ice-cream van, from its arrival to both of its ends.</summary>
static class Truck
{
    static FoodTruckActivityController Van => ActivityManager.Find<FoodTruckActivityController>()!;

    static void GrowACone(Page page, MapType map)
    {
        Events.Enter(page, ActivityType.DailyEvent_FoodTruck_A, map);
        Events.Watch(page, "opens");
        page.Shoot("box");
        HomeBoxes.InEachLanguage(page, "languages", static () => { });
        EscapeTraverse.CanEscape();
        page.Pass(1.5);
        page.Shoot("map");
        // One short of nine: the win that follows brings the last scoop.
        Van.GetUserModel().foodCount = 8;
        Events.Play(page, won: true);
        page.Film("queue", 12, 10);
        page.Shoot("served");
        PopupPanelManager.Current!.ShowFoodTruckActivityMainUI(false);
        page.Pass(1.5);
        page.Shoot("nine");
        EscapeTraverse.CanEscape();
        page.Pass(1);
        WinALevel(page, 2);
        Events.GoTo(Clock.Now.AddDays(6));
        page.Pass(1.5);
        Events.Watch(page, "ends");
    }

    /// <summary>The last scoop falls onto the cone, and Mr Bell shows it to everybody.</summary>
    static void FinishACone(Page page, MapType map)
    {
        Events.Enter(page, ActivityType.DailyEvent_FoodTruck_A, map);
        // Thirty rounds of 0.3, nine seconds in total, whether or not anything still appears.
        for (var i = 0; i < 30; i++)
        {
            CutsceneManager.Current?.StopAllCutScene();
            if (UIBoxOverlay.HasBox) EscapeTraverse.CanEscape();
            page.Pass(0.3);
        }
        WinALevel(page, 15);
        page.Shoot("tall");
        Events.Watch(page, "ends");
    }

    /// <summary>What a scoop with gifts looks like after a real level.</summary>
    static void WinALevel(Page page, int scoop = 9)
    {
        // The level itself adds one, so the count starts one below: for scoop 15 it is 14.
        Van.GetUserModel().foodCount = scoop - 1;
        Events.WinARealLevel(page, () =>
        {
            page.Pass(2);
            page.Film("scoop", 12, 4);
            page.Shoot("gifts");
            // Without a reward on show the click is skipped, and the film runs all the same.
            Events.Reward?.OnClick();
            page.Film("taken", 8, 1.6);
        });
    }

    [Page(Width = 1920, Height = 1080)] static void TruckWide(Page page) => GrowACone(page, MapType.House);
    [Page(Width = 1080, Height = 1920)] static void TruckUpright(Page page) => GrowACone(page, MapType.Island);
    [Page(Width = 1920, Height = 1080)] static void TallestConeWide(Page page) => FinishACone(page, MapType.Island);
    [Page(Width = 1080, Height = 1920)] static void TallestConeUpright(Page page) => FinishACone(page, MapType.House);
}
