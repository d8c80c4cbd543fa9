/*
 * Takes pictures of the map's animals in the yard, the garden and on the island, and of the birds
 * that bonus levels bring. A page first calls Enter, which opens the home and hides its interface,
 * then moves the camera with Look and records with Film. Game time runs on through all of it, so
 * each film begins where the one before ended, and the order and length of the steps decide what
 * the animals are doing.
 */
using Brisklume;
using TaskStatus = Brisklume.TaskStatus;

/// <summary>The small animals of the home, as a player sees them, and close by.</summary>
static class Animals
{
    static MapCamera Eye => VuzEnvController.current!.mapCamera;

    /// <summary>
    /// Opens the home with its tasks as they are, or with all of them finished. The statuses are
    /// set first and the views updated once after the loop; a second then passes before the
    /// interface is hidden.
    /// </summary>
    internal static void Enter(Page page, bool finished)
    {
        Home.Enter(page, 0);
        if (finished)
        {
            foreach (var task in TaskConfig.Current.items.Keys) GameManager.Instance!.User!.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
            MapManager.Current!.UpdateViews();
        }
        page.Pass(1);
        Scenes.FindObject("/UI")!.SetActive(false);
    }

    /// <summary>Looks at a place of the floor from so near.</summary>
    internal static void Look(float x, float y, float size)
    {
        // The camera is taken out of the player's hands before its size and place are set.
        Eye.Operable = false;
        Eye.SetOrthographicSize(size);
        Eye.ViewPosition(MapSpace.ToWorld(new(x, y, 0)));
    }

    [Page(Width = 1920, Height = 1080)]
    static void AnimalsWide(Page page)
    {
        Enter(page, finished: false);
        page.Shoot("yard");
        // Eight pictures over eight seconds are 8/7, about 1.14 seconds, apart, the first without
        // any wait. Two columns make each 960 by 540.
        page.Film("life", 8, 8, columns: 2);
    }

    /// <summary>Close by: sitting, hopping, startled by a click, and landing.</summary>
    [Page(Width = 1600, Height = 900)]
    static void AnimalsNear(Page page)
    {
        Enter(page, finished: false);
        Look(8.3f, 10.2f, 2);
        page.Film("sits", 16, 8);
        // The film starts right after the clicks, with no time between, so its first picture still
        // shows the birds as the click found them.
        foreach (var bird in MapManager.Current!.Object.GetAllInChildren<MapBird>()) bird.OnPointerDown();
        page.Film("flees", 16, 2);
        Look(6.9f, 13, 1.6f);
        page.Film("flowers", 16, 4);
        Look(16.5f, 12, 2);
        page.Pass(4);
        page.Film("hedgehog", 16, 16);
    }

    /// <summary>Later there are bees at the hives, and the hedgehog comes wherever one looks.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void AnimalsInGarden(Page page)
    {
        Enter(page, finished: true);
        Look(25, 16.5f, 2.2f);
        page.Film("hives", 8, 12, columns: 2);
        Look(10, 26, 2.5f);
        page.Pass(30);
        page.Film("hedgehog", 16, 24);
        // If no such animal is there at this moment, nothing is clicked and the film is taken all
        // the same.
        MapManager.Current!.Object.GetInChildren<MapTerrestrialAnimal>()?.OnPointerDown();
        page.Film("runs", 8, 4);
    }

    [Page(Width = 1920, Height = 1080)]
    static void AnimalsOnIsland(Page page)
    {
        Enter(page, finished: true);
        Home.Travel(page, MapType.Island, 5);
        Look(10, 10, 5.5f);
        page.Film("landing", 8, 8, columns: 2);
        Look(9, 15, 3);
        page.Film("crab", 12, 6);
        Look(16, 5.6f, 2.5f);
        page.Film("fish", 12, 12);
    }

    /// <summary>One of each that bonus levels bring; the newest flies in.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void BonusBirds(Page page)
    {
        Enter(page, finished: true);
        var area = MapManager.Current!.bonusLevelMapAnimalArea!;
        foreach (var type in Enum.GetValues<BirdType>()) area.AddMapBird(type, MapAnimalGenerateSource.BonusLevel);
        // The loop has already added a peacock, so this is a second one, and the only bird told to
        // fly in.
        area.AddMapBird(BirdType.Peacock, MapAnimalGenerateSource.BonusLevel)!.FlyIn();
        Look(11.5f, 12.5f, 4.5f);
        page.Pass(5);
        page.Shoot("together");
        page.Film("life", 12, 12, columns: 2);
        area.BirdsFlyToSouth(MapAnimalGenerateSource.BonusLevel);
        page.Film("leave", 8, 8);
    }

    /// <summary>What the player sees when he has won a bonus level: a bird for the house, and one for the island.</summary>
    static void ShowArrival(Page page)
    {
        Enter(page, finished: true);
        // Enter has switched the interface off, so it has to be looked for among inactive objects
        // too.
        Scenes.FindObject("/UI", inactive: true)!.SetActive(true);
        GameManager.Instance!.User!.LevelStatus.Reset(LevelSetConfig.MaxOpenedLevel + 1);
        var bonus = BonusDataManager.Instance;
        bonus.CheckBonusState();
        page.Pass(1);
        EscapeTraverse.CanEscape();
        page.Pass(1);
        bonus.Enter();
        page.Film("begins", 8, 5);
        page.Pass(2);
        foreach (var map in new[] { MapType.House, MapType.Island })
        {
            // The house comes first and needs no journey; only the island does.
            if (map != MapType.House) Home.Travel(page, map, 8);
            bonus.PassBonusLevel(bonus.GetBonusLevel());
            bonus.CheckBonusState();
            page.Film($"{map}", 16, 9);
            page.Pass(2);
        }
    }

    /// <summary>
    /// Both pages run the same steps; only the size differs. Pictures are named after the method,
    /// so neither overwrites the other's.
    /// </summary>
    [Page(Width = 1920, Height = 1080)] static void BirdForALevelWide(Page page) => ShowArrival(page);
    [Page(Width = 1080, Height = 1920)] static void BirdForALevelUpright(Page page) => ShowArrival(page);
}
