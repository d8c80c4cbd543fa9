/*
 * Sets the user's tasks to three states in turn, none, half and all of a map's tasks done, and
 * takes pictures of the map in each. Show leads through the states, Wear chooses the skins, and
 * Look brings the views up to date and shoots from three distances. Tasks and skins are kept in
 * the user, so a change to them shows only once Look has called UpdateViews.
 */
using Brisklume;
using TaskStatus = Brisklume.TaskStatus;

/// <summary>The whole house and the island as players see them: before, half-way and after, in four tastes, from far and near.</summary>
static class Renovation
{
    static UserModel User => GameManager.Instance!.User!;

    static void Show(Page page, MapType map)
    {
        Home.Enter(page, 0);
        // For the house all these tasks begin undone; for another map they are finished first, and
        // Travel then goes there. Tasks whose id starts with T_IM are left as they are.
        foreach (var task in TaskConfig.Current.items.Keys.Where(static task => !task.StartsWith("T_IM"))) User.GetTaskInfo(task).SetStatus(map == MapType.House ? TaskStatus.Unactive : TaskStatus.Finish, false);
        User.GetTaskInfo(TaskConfig.Current.items.Keys.First()).AmendmentActiveStatus(false);
        if (map != MapType.House) Home.Travel(page, map, 8);
        Scenes.FindObject("/UI")!.SetActive(false);
        Look(page, "before");
        // An area holds its map as text, so the enum is compared by its name.
        var all = TaskConfig.Current.items.Values.Where(task => AreaConfig.Current.GetItem(task.areaId)!.MapType == $"{map}").ToArray();
        // The half is rounded down and follows the order of the config: of 9 tasks the first 4 are
        // finished.
        foreach (var task in all.Take(all.Length / 2)) User.GetTaskInfo(task.id).SetStatus(TaskStatus.Finish, false);
        Wear(static _ => 2);
        Look(page, "halfway");
        foreach (var task in all) User.GetTaskInfo(task.id).SetStatus(TaskStatus.Finish, false);
        for (var taste = 1; taste <= 4; taste++)
        {
            Wear(_ => taste);
            Look(page, $"after{taste}");
        }
        // Neighbouring slots get different looks: positions 0, 1, 2, 3 and 4 wear 1, 2, 3, 4 and
        // 1.
        Wear(static slot => slot % 4 + 1);
        Look(page, "mixed");
    }

    /// <summary>
    /// The function gets the slot's position in the list, not its key, and returns the number of
    /// the look. A slot that has no skin of that number keeps the one it wears.
    /// </summary>
    static void Wear(Func<int, int> look)
    {
        foreach (var (number, slot) in SkinConfig.Current.GetItemKeys().Index())
            if (SkinConfig.Current.GetItem(slot, look(number)) is { } skin) User.GetSkinStatus(slot).CurrSkin = skin.index;
    }

    static void Look(Page page, string moment)
    {
        MapManager.Current!.UpdateViews();
        var eye = VuzEnvController.current!.mapCamera;
        foreach (var size in new[] { eye.viewSize.Farthest, MapCamera.cameraDefaultOrthographicSize, eye.viewSize.Nearest })
        {
            eye.SetOrthographicSize(size);
            page.Pass(0.5);
            page.Shoot($"{moment}-{size}");
        }
        if (moment != "mixed") return;
        // As far up and out as the player gets.
        eye.SetOrthographicSize(eye.viewSize.Farthest);
        eye.ViewPosition(eye.Object.Position + Vector3.UnitY * 100);
        page.Pass(0.5);
        page.Shoot("top");
    }

    [Page(Width = 1920, Height = 1080)] static void WholeHouseWide(Page page) => Show(page, MapType.House);
    [Page(Width = 1080, Height = 1920)] static void WholeHouseUpright(Page page) => Show(page, MapType.House);
    [Page(Width = 1920, Height = 1080)] static void WholeIslandWide(Page page) => Show(page, MapType.Island);
    [Page(Width = 1080, Height = 1920)] static void WholeIslandUpright(Page page) => Show(page, MapType.Island);
}
