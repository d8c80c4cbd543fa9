/*
 * Drives things on the home map and photographs how they answer. A page enters the home and aims
 * the camera, then either taps a thing by its name through Click or sends a figure past it through
 * Visit. Both act on the one current map, so Animals.Enter has to run before them. NameSign uses
 * neither: it changes the user's data and has the map redraw itself from that.
 */
using Brisklume;

/// <summary>Things of the home that answer in a way of their own.</summary>
static class MapThings
{
    static void Click(string thing)
    {
        var clicked = (MapEnviromentObject)MapManager.Current!.MapObjects[thing];
        // The point is worked out from where the camera looks at this moment, so the camera must
        // be aimed before the click. Time passes between Began and Ended to keep press and release
        // apart.
        var at = VuzEnvController.current!.mapCamera.camera.ToScreen(clicked.PointOf(default));
        Input.FeedTouch(0, TouchPhase.Began, at);
        Runner.Advance(0.05);
        Input.FeedTouch(0, TouchPhase.Ended, at);
        Runner.Advance(0.05);
    }

    /// <summary>Lamps go on and off, the piano plays for a while.</summary>
    [Page(Width = 1600, Height = 900)]
    static void SwitchedThings(Page page)
    {
        Animals.Enter(page, finished: true);
        foreach (var (thing, x, y) in new[] { ("LivingLamp", 8, 2), ("KitchenLamp", 17, 4), ("YardLamps", 13, 10), ("NightTable", 1, 13), ("Piano", 13, 5) })
        {
            Animals.Look(x, y, 3);
            page.Pass(0.1);
            page.Shoot($"{thing}Off");
            Click(thing);
            page.Film(thing, 8, 1);
            page.Shoot($"{thing}On");
            // A second click switches the thing back, which Later then shows; the piano gets none
            // and is filmed playing on.
            if (thing != "Piano") Click(thing);
            page.Film($"{thing}Later", 8, 6);
        }
    }

    /// <summary>The door opens for a click, and for who stands before it.</summary>
    [Page(Width = 1600, Height = 900)]
    static void FrontDoorOpens(Page page)
    {
        Animals.Enter(page, finished: true);
        Animals.Look(7.5f, 7.5f, 2);
        var door = (MapEnviromentObject)MapManager.Current!.MapObjects["FrontDoor"];
        for (var look = 1; look <= 4; look++)
        {
            door.SetSkin(look);
            page.Pass(0.1);
            Click("FrontDoor");
            page.Film($"{look}", 8, 2.2);
        }
        Visit(page, new(11, 8, 0), new(7.4f, 8, 0));
    }

    /// <summary>The bar before the jetty lifts for the captain.</summary>
    [Page(Width = 1600, Height = 900)]
    static void JettyBarLifts(Page page)
    {
        Animals.Enter(page, finished: true);
        Home.Travel(page, MapType.Island, 5);
        Animals.Look(11, 11, 2.5f);
        Visit(page, new(8, 11, 0), new(13, 11, 0));
    }

    /// <summary>Somebody walks from one place to the other.</summary>
    static void Visit(Page page, Vector3 from, Vector3 to)
    {
        var guest = new SceneObject("guest") { Tag = "Player", Position = MapSpace.ToWorld(from), Angles = MapSpace.Turn };
        var body = guest.Add<BoxCollider>();
        (body.Size, body.Offset) = (new(0.7f, 1.9f, 0), new(0, 1, 0));
        var look = guest.Add<Skeleton>();
        (look.Data, look.InitialAnimation, look.Order) = (Assets.Find<SkeletonData>("Walkers/C1_front"), "Walk", MapSpace.Air);
        // Sixteen pictures make fifteen steps, so i / 15 runs from 0 to 1 and both ends are shown.
        // On the way from x 11 to 7.4, picture 5 stands at 11 - 3.6 / 3 = 9.8.
        page.Compare("guest", 16, i =>
        {
            guest.Position = MapSpace.ToWorld(Vector3.Lerp(from, to, i / 15f));
            page.Pass(0.4);
        });
    }

    /// <summary>Whoever lives here has a sign at the gate.</summary>
    [Page(Width = 1600, Height = 900)]
    static void NameSign(Page page)
    {
        Animals.Enter(page, finished: false);
        Animals.Look(15, 13, 2.5f);
        page.Pass(0.1);
        page.Shoot("before");
        var user = GameManager.Instance!.User!;
        // The task has to be finished before UpdateViews, which brings the change to the map.
        user.GetTaskInfo("T_EntranceMeettheNeighbors").SetStatus(Brisklume.TaskStatus.Finish, false);
        MapManager.Current!.UpdateViews();
        string[] names = ["", "Ida", "Maximilian-Alexander", "さくらのおうち", "ليلى", "Wren"];
        page.Compare("names", names.Length, i =>
        {
            if (names[i] != "") user.SetObjectName("P0", names[i]);
            page.Pass(0.1);
        }, columns: 2);
    }
}
