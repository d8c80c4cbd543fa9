/*
 * Runs the egg hunt to its end, and separately lays an egg in each hideout to see whether it is
 * visible there. Hunt shares Close and Find with Ducks and goes from the first box by way of the
 * hare, two finds and three won levels to the farewell twelve days later. LieEverywhere has to
 * enter the event first, because it rewrites the marks of the manager that then hides the eggs.
 */
using Brisklume;

/// <summary>The egg hunt, from the hare's arrival until somebody has found his basket.</summary>
static class Eggs
{
    const ActivityType Type = ActivityType.EasterDay;

    static MapEggManager Hidden => MapHideManager.Of<MapEggManager>()!;

    static void Hunt(Page page, MapType map)
    {
        Events.Enter(page, Type, map);
        Events.Watch(page, "opens");
        page.Shoot("box");
        HomeBoxes.InEachLanguage(page, "languages", static () => { });
        Ducks.Close(page);
        page.Pass(2);
        page.Shoot("map");
        MapManager.Current!.ViewThing("Hare", 0.5f);
        page.Pass(1);
        page.Shoot("place");
        page.Film("hare", 12, 5);
        for (var i = 0; i < 2; i++)
        {
            // Find takes the first place still marked, so the second round relies on the first
            // click having cleared its mark.
            Ducks.Find(page, Hidden, 0.3f);
            page.Film("found", 12, 3);
        }
        for (var i = 0; i < 2; i++) Events.Play(page, won: true);
        page.Pass(4);
        PopupPanelManager.Current!.ShowEasterDayActivityMainUI(false);
        page.Pass(1.5);
        page.Shoot("four");
        Ducks.Close(page);
        Events.WinARealLevel(page, () => page.Film("full", 16, 7.5));
        page.Film("thanks", 8, 6);
        EscapeTraverse.CanEscape();
        page.Film("taken", 8, 2);
        page.Pass(1);
        Events.GoTo(Clock.Now.AddDays(12));
        page.Pass(1.5);
        // Waits up to 60 times 0.1, six seconds, for a blocking cutscene. A missing manager counts
        // as no scene, and the film starts in either case.
        for (var i = 0; i < 60 && CutsceneManager.Current?.Has(CutsceneStartType.Block) != true; i++) page.Pass(0.1);
        page.Film("ends", 16, 5);
        Events.EndTalk(page);
        page.Film("leaves", 16, 5);
        page.Shoot("afterwards");
    }

    [Page(Width = 1920, Height = 1080)] static void EggsWide(Page page) => Hunt(page, MapType.House);
    [Page(Width = 1080, Height = 1920)] static void EggsUpright(Page page) => Hunt(page, MapType.Island);

    /// <summary>An egg lies at each place where eggs or ducklings may hide. Where it can be seen, they can, too.</summary>
    static void LieEverywhere(Page page, MapType map)
    {
        Events.Enter(page, Type, map);
        Events.Watch(page, "opens");
        Ducks.Close(page);
        var places = Hidden.Object.Get<MapHideouts>()!;
        // The marks use the numbering of the hideouts, 0 to Count - 1, and are set before Show.
        for (var place = 0; place < places.Count; place++) Hidden.CurrentEggPoints[place] = true;
        Hidden.Show();
        page.Compare("places", places.Count, i =>
        {
            page.Pass(0.1);
            // The camera is put 60 units back along its own line of sight, so the place stands in
            // the middle of the picture however the camera is tilted.
            var eye = MapManager.Current!.mapCamera!.camera;
            (eye.Object.Position, eye.Size) = (places.At(i) - eye.Forward * 60, 2);
        }, columns: 5);
    }

    [Page(Width = 2000, Height = 1600)] static void HideoutsOfHouse(Page page) => LieEverywhere(page, MapType.House);
    [Page(Width = 2000, Height = 1600)] static void HideoutsOfIsland(Page page) => LieEverywhere(page, MapType.Island);
}
