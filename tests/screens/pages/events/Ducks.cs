using Brisklume;
using Stage;
using TaskStatus = Brisklume.TaskStatus;

/// <summary>Hide-and-seek with the ducklings, from the first lesson to the second.</summary>
static class Ducks
{
    const ActivityType Type = ActivityType.DailyEvent_Ducks;

    static FindDucksActivityController Game => ActivityManager.Instance!.GetController<FindDucksActivityController>(Type, false)!;
    static FindDucksActivityMapDucksManager Hidden => MapHideManager.Of<FindDucksActivityMapDucksManager>()!;

    /// <summary>Who hasn't been to the island finds them at home.</summary>
    static void Enter(Page page, MapType map)
    {
        Events.Enter(page, Type, map);
        if (map == MapType.House) GameManager.Instance!.User!.GetTaskInfo("T_AtticSailToIsland").SetStatus(TaskStatus.Unactive, false);
    }

    static void Close(Page page)
    {
        EscapeTraverse.CanEscape();
        page.Pass(1.5);
    }

    static void Find(Page page)
    {
        var (place, _) = Hidden.CurrentEggPoints.First(static point => point.Value);
        var duckling = Hidden.Object.GetAllInChildren<MapHiddenItem>().First(item => item.Object.Position == Hidden.Object.Get<MapHideouts>()!.At(place));
        var eye = MapManager.Current!.mapCamera!;
        eye.ViewPosition(duckling.Object.Position);
        page.Pass(0.5);
        page.Shoot("hidden");
        var at = eye.camera.ToScreen(duckling.Object.Position + new Vector3(0, 0.75f, 0));
        Input.FeedTouch(0, TouchPhase.Began, at);
        page.Pass(0.1);
        Input.FeedTouch(0, TouchPhase.Ended, at);
    }

    static void Seek(Page page, MapType map)
    {
        Enter(page, map);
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
        Find(page);
        page.Film("found", 12, 3);
        Events.WinARealLevel(page, () => page.Film("comesAlong", 12, 5));
        for (var i = 0; i < 2; i++) Events.Play(page, won: true);
        page.Pass(4);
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

    /// <summary>Somebody sits at each place where ducklings or eggs may hide.</summary>
    static void SitEverywhere(Page page, MapType map)
    {
        Enter(page, map);
        Events.Watch(page, "opens");
        Close(page);
        var places = Hidden.Object.Get<MapHideouts>()!;
        for (var place = 0; place < places.Count; place++) Hidden.CurrentEggPoints[place] = true;
        Hidden.Show();
        page.Compare("places", places.Count, i =>
        {
            page.Pass(0.1);
            var eye = MapManager.Current!.mapCamera!.camera;
            (eye.Object.Position, eye.Size) = (places.At(i) - eye.Forward * 60, 2);
        }, columns: 5);
    }

    [Page(Width = 2000, Height = 1600)] static void HideoutsOfHouse(Page page) => SitEverywhere(page, MapType.House);
    [Page(Width = 2000, Height = 1600)] static void HideoutsOfIsland(Page page) => SitEverywhere(page, MapType.Island);
}
