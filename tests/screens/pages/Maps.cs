/*
 * Builds the house from its prefabs without entering the game, and photographs it at several
 * zooms, with a walker in it, and with its ground tiles alone. Put makes the map and asks a
 * function for the look of each thing, where a negative answer keeps the thing as its prefab has
 * it. Look then aims the camera, and the pages change only its size between pictures. HouseGround
 * judges its pictures itself and reports to page.Faults.
 */
using Brisklume;

static class Maps
{
    /// <summary>Half the height that the player's camera shows, from the farthest to the nearest.</summary>
    static readonly float[] Zooms = [8.5f, 5.4f, 3.5f];

    /// <summary>
    /// These names are part of the asset paths in Put, so each must match a prefab folder.
    /// </summary>
    static readonly string[] Rooms = ["Entrance", "LivingRoom", "Kitchen", "Garden", "Bedroom", "Bathroom", "Attic"];

    [Page(Width = 1920, Height = 1080)]
    static void HouseBefore(Page page) => ShootZooms(page, static () => -1);

    [Page(Width = 1920, Height = 1080)]
    static void HouseInMixedLooks(Page page) => ShootZooms(page, static () => Rng.Range(1, 5));

    /// <summary>Somebody walks through the whole house and garden: in front of things and behind them, never through them.</summary>
    [Page(Width = 1600, Height = 900)]
    static void HouseWithWalker(Page page)
    {
        Put(static () => 1);
        var walker = new SceneObject("walker") { Position = MapSpace.ToWorld(new(10, 8, 0)), Angles = MapSpace.Turn };
        var figure = walker.Add<Skeleton>();
        (figure.Data, figure.InitialAnimation) = (Assets.Find<SkeletonData>("Walkers/C1_front"), "Walk");
        var agent = walker.Add<GroundAgent>();
        Vector3[] places =
        [
            new(13.3f, 3, 0), new(8, 1, 0), new(20, 4, 0), new(21.5f, 8.9f, 0), new(24.4f, 22.4f, 0), new(17, 25.5f, 0), new(12, 13.9f, 0),
            new(4, 9.5f, 0), new(0.7f, 14.4f, 0), new(4, 17, 0), new(9.6f, 21.7f, 0), new(6, 27.6f, 0),
        ];
        page.Camera.Size = 2.4f;
        page.Camera.Object.Angles = MapSpace.Turn;
        // Each walk starts where the last one ended, so the order of the places decides which ways
        // are taken.
        foreach (var (number, to) in places.Index())
        {
            agent.Speed = 3;
            agent.WalkTo(MapSpace.ToWorld(to));
            // The distance is known only after WalkTo. Eight equal parts cover it: 12 units at
            // speed 3 give 12 / 8 / 3 = 0.5 s for each picture.
            var part = agent.RemainingDistance / 8 / agent.Speed;
            page.Compare($"{number}", 8, _ =>
            {
                page.Pass(part);
                // What the walker hides and what hides it depends on where he stands, so his order
                // is taken anew after every move. The camera follows 100 units back along its
                // view, aimed one unit above his feet.
                figure.Order = MapOrder.Current!.At(walker.Position);
                page.Camera.Object.Position = walker.Position + Vector3.UnitY - page.Camera.Forward * 100;
            });
        }
    }

    /// <summary>The tiles of the ground join without gaps: whatever lies behind them, they look the same.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void HouseGround(Page page)
    {
        var map = Put(static () => -1);
        Look(page.Camera, 0.003f, -8.127f);
        foreach (var tile in new[] { "WoodFloor", "Lawn" })
        {
            // The space after the name keeps out things whose names merely begin with the same
            // word. SetActive gets true as well as false, so the second tile comes back after the
            // first round hid it.
            foreach (var o in map.Children.SelectMany(static part => part.Children)) o.SetActive(o.Name.StartsWith(tile + " "));
            foreach (var zoom in new[] { 5.4f, 4.7f, 4.1f, 3.5f })
            {
                page.Camera.Size = zoom;
                // Where the ground covers the view, both pictures are equal; through a gap white
                // shows in one and black in the other, 255 against 0. Bytes are subtracted as int,
                // so nothing wraps around, and differences up to 8 are let pass.
                var (light, dark) = (Shoot(Color.White), Shoot(Color.Black));
                if (light.Zip(dark).Any(static p => p.First - p.Second > 8)) page.Faults.Add($"{tile} has gaps at zoom {zoom}");
            }
        }

        byte[] Shoot(Color behind)
        {
            page.Camera.Background = behind;
            return Screen.Shoot(1920, 1080)!.Pixels;
        }
    }

    static void ShootZooms(Page page, Func<int> look)
    {
        Put(look);
        Look(page.Camera, 0, -5);
        foreach (var zoom in Zooms)
        {
            page.Camera.Size = zoom;
            page.Shoot($"{zoom}");
        }
    }

    /// <summary>Looks from afar at the point that lies this far right of and above the map's corner 0, 0.</summary>
    static void Look(Camera camera, float x, float y)
    {
        camera.Object.Angles = MapSpace.Turn;
        // The rotation is read here, so the angles must be set first. The offset is turned with
        // the camera: x and y count along the picture, and -100 moves it back from the map.
        camera.Object.Position = Vector3.Transform(new(x, y, -100), camera.Object.Rotation);
    }

    /// <summary>Puts the map there; the function chooses each thing's look.</summary>
    static SceneObject Put(Func<int> look)
    {
        const string path = "Assets/Art/AbResources/VuzEnv/";
        // The level list is filled while the runner steps, so the map waits until it has an entry.
        GameConfig.Instance!.Load();
        while (GameConfig.Instance.levelIdList.Count == 0) Runner.Step();
        var map = Assets.Find<SceneObject>(path + "Default/HouseDefault/VuzEnv")!.Clone();
        foreach (var room in Rooms)
        {
            var area = Assets.Find<SceneObject>($"{path}Areas/{room}Prefab/{room}Prefab")!.Clone(map);
            foreach (var thing in area.Children)
            {
                var skins = thing.Find("Skins")!;
                // The function is asked once for each thing, so random looks differ from thing to
                // thing. A negative answer leaves the skins alone.
                if (look() is not (>= 0 and var worn)) continue;
                // The first skin is hidden before the chosen one is put beside it, or both would
                // show. Look 3 takes the prefab ending in _3 and, if there is none, the one ending
                // in _0.
                skins.Children[0].SetActive(false);
                (Assets.Find<SceneObject>($"{path}Areas/{room}Prefab/{thing.Name}_{worn}") ?? Assets.Find<SceneObject>($"{path}Areas/{room}Prefab/{thing.Name}_0"))!.Clone(skins);
            }
        }
        return map;
    }
}
