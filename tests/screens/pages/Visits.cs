/*
 * Walks through a visit to a neighbour, the way back home, a stroll to a stranger who is then
 * added, and a visit to neighbour8, where a present is touched. Visit does all of it in one run,
 * and the two pages differ only in the shape of the window. Each step starts from where the last
 * one left the map, so the steps can't be reordered.
 */
using Brisklume;
using TaskStatus = Brisklume.TaskStatus;

/// <summary>Neighbours, and how it looks at their houses.</summary>
static class Visits
{
    static UserModel User => GameManager.Instance!.User!;

    static void Visit(Page page)
    {
        Home.Enter(page, 0);
        // Finishing these tasks changes only the user's data; UpdateViews below brings the map in
        // line with it.
        foreach (var task in TaskConfig.Current.items.Keys.Where(static task => task.StartsWith("T_Entrance") || task.StartsWith("T_Living"))) User.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        MapManager.Current!.UpdateViews();
        GameServerHelper.Instance!.GetFriendList();
        page.Pass(0.5);
        VuzEnvController.current!.Status = VuzEnvStatus.Social;
        page.Pass(1.5);
        page.Shoot("neighbours");
        // The leftmost neighbour is the one visited. With an empty list MinBy gives null and the
        // page fails here.
        Scenes.FindObject("Panels/Neighbours")!.GetAllInChildren<MapUISocialItem>().MinBy(static item => item.Object.Position.X)!.OnVisitClick();
        page.Film("arrives", 16, 5);
        page.Shoot("there");
        var signs = MapManager.Current.Object.GetAllInChildren<MapIndicatorObject>().Where(static sign => sign.IsSeen).ToArray();
        // Without a visible sign the event is left out, but the film is made all the same.
        if (signs.Length > 0) WqKit.EventManager.ExecuteEvent(MapUIVisit.FoundUnlockSkinEvent, signs[0].Slot);
        page.Film("found", 8, 3);
        HomeBoxes.InEachLanguage(page, "languages", () => WqKit.EventManager.ExecuteEvent(MapUIVisit.FoundUnlockSkinEvent, "FrontDoor"));
        Home.Click("Visit/Back/Content/Button");
        page.Film("home", 8, 3);
        page.Pass(2);
        Home.Click("Neighbours/Panel/Stroll");
        page.Pass(4);
        HomeBoxes.InEachLanguage(page, "stranger", static () => { });
        Home.Click("Visit/Host/Content/Add");
        page.Pass(0.5);
        page.Shoot("befriended");
        Home.Click("Visit/Back/Content/Button");
        page.Pass(5);
        // Who likes it playful has looks that were presents.
        VuzEnvController.current.StartVisit("neighbour8");
        page.Pass(6);
        // First throws when no visible sign has its notice open, so neighbour8 must have such a
        // look.
        var present = MapManager.Current.Object.GetAllInChildren<MapIndicatorObject>().First(static sign => sign.IsSeen && sign.unlockNoticeView.ActiveSelf);
        Home.Touch(VuzEnvController.current.mapCamera.camera.ToScreen(present.Object.ToWorld(new(0, 0.48f, 0))));
        page.Pass(0.8);
        page.Shoot("present");
    }

    [Page(Width = 1920, Height = 1080)] static void VisitWide(Page page) => Visit(page);
    [Page(Width = 1080, Height = 1920)] static void VisitUpright(Page page) => Visit(page);
}
