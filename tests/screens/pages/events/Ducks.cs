/*
 * Plays the duckling event from start to finish and records it in shots and films. The two page
 * methods run Seek on a wide and an upright screen, with a different map for each. Seek is one
 * unbroken run, from the first box to six days later, and its steps build on the state left by
 * those before. The egg hunt borrows Close and Find, so a change to their timing reaches it too.
 */
using Brisklume;

/// <summary>Hide-and-seek with the ducklings, from the first lesson to the second.</summary>
static class Ducks
{
    const ActivityType Type = ActivityType.DailyEvent_Ducks;

    static FindDucksActivityMapDucksManager Hidden => MapHideManager.Of<FindDucksActivityMapDucksManager>()!;

    internal static void Close(Page page)
    {
        EscapeTraverse.CanEscape();
        page.Pass(1.5);
    }

    /// <summary>The player finds one of those that hide on the map, waits until nobody stands before it, and clicks so high above its place.</summary>
    internal static void Find(Page page, MapHideManager hidden, float height)
    {
        // Takes the first place still marked true, and throws when none is left.
        var (place, _) = hidden.CurrentEggPoints.First(static point => point.Value);
        // The item is recognised by its place alone: its position must equal that of the hideout
        // exactly.
        var found = hidden.Object.GetAllInChildren<MapHiddenItem>().First(item => item.Object.Position == hidden.Object.Get<MapHideouts>()!.At(place));
        var eye = MapManager.Current!.mapCamera!;
        eye.ViewPosition(found.Object.Position);
        page.Pass(0.5);
        // Worked out after the camera has had its half second, since an earlier point would belong
        // to the old view.
        var at = eye.camera.ToScreen(found.Object.Position + new Vector3(0, height, 0));
        // Waits at most 100 times 0.1, ten seconds, and then touches the spot even if something
        // else still covers it.
        for (var i = 0; i < 100 && PointerHit.Find(at).Object != found.Object; i++) page.Pass(0.1);
        page.Shoot("hidden");
        Input.FeedTouch(0, TouchPhase.Began, at);
        page.Pass(0.1);
        Input.FeedTouch(0, TouchPhase.Ended, at);
    }

    static void Seek(Page page, MapType map)
    {
        Events.Enter(page, Type, map);
        Events.Watch(page, "opens");
        page.Shoot("box");
        HomeBoxes.InEachLanguage(page, "languages", static () => { });
        UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<FindDucksActivityMainUI>()!.ShowHelpInfo();
        page.Pass(1);
        HomeBoxes.InEachLanguage(page, "help", static () => { });
        Close(page);
        page.Pass(2);
        page.Shoot("map");
        page.Film("mother", 12, 18);
        Find(page, Hidden, 0.75f);
        page.Film("found", 12, 3);
        Events.WinARealLevel(page, () => page.Film("comesAlong", 12, 5));
        // One find, one real level and these two wins make four, as the shot further down is
        // called.
        for (var i = 0; i < 2; i++) Events.Play(page, won: true);
        page.Pass(4);
        page.Shoot("offer");
        Close(page);
        PopupPanelManager.Current!.ShowFindDucksActivityMainUI(false);
        page.Pass(1.5);
        page.Shoot("four");
        Close(page);
        Events.Play(page, won: true);
        page.Film("thanks", 8, 6);
        EscapeTraverse.CanEscape();
        page.Film("taken", 8, 2);
        page.Pass(1);
        Events.GoTo(Clock.Now.AddDays(6));
        page.Pass(1.5);
        Events.Watch(page, "ends");
        page.Shoot("afterwards");
    }

    [Page(Width = 1920, Height = 1080)] static void DucksWide(Page page) => Seek(page, MapType.House);
    [Page(Width = 1080, Height = 1920)] static void DucksUpright(Page page) => Seek(page, MapType.Island);
}
