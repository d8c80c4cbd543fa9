/*
 * Measures the maps in a whole running game, each figure method with a RunningGame and so a new
 * player of its own. House and Island share Measure, which finishes all tasks, switches the map if
 * need be, lets twenty seconds pass and then takes its figures one after another on the same
 * scene: plain frames, talking, textures, and last the way back from a level. Visit stands apart
 * and times the trip to a neighbour. The order in Measure counts, since bubbles, looks and camera
 * places carry over into what follows.
 */
using Brisklume;
using TaskStatus = Brisklume.TaskStatus;

/// <summary>A map on which all is done, with everybody who lives there, seen from as far as players can.</summary>
static class LivingHome
{
    [Figure] static void House() => Measure(MapType.House);
    [Figure] static void Island() => Measure(MapType.Island);

    /// <summary>The whole house of the farthest neighbour comes in at once, and goes again, behind the closed screen.</summary>
    [Figure]
    static void Visit()
    {
        using var game = new RunningGame();
        GameManager.Instance!.User!.GetTaskInfo("T_EntranceMeettheNeighbors").SetStatus(TaskStatus.Finish, false);
        GameServerHelper.Instance!.GetFriendList();
        game.Until(static () => GameManager.Instance.User.GetFriendCount() > 0);
        // At least one friend has arrived by now, so the sorted list has a first entry to visit.
        // Both loops below feed the same maximum, which thus covers the way there and back.
        var slowest = 0.0;
        VuzEnvController.current!.StartVisit(GameManager.Instance.User.sortedFriend[0].Id);
        while (VuzEnvController.current.Status != VuzEnvStatus.Visit) slowest = Math.Max(slowest, game.Frame());
        VuzEnvController.current.FinishedVisit();
        while (VuzEnvController.current.IsVisitAction) slowest = Math.Max(slowest, game.Frame());
        Figures.AtMost(50, slowest, "ms", "the slowest frame on the way to a neighbour and back");
    }

    static void Measure(MapType map)
    {
        using var game = new RunningGame();
        var user = GameManager.Instance!.User!;
        foreach (var task in TaskConfig.Current.items.Keys) user.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        if (map != MapType.House) LoadingTips.Instance!.Show(true, () => VuzEnvController.current!.ChangeMap($"{map}"), LoadingAnimType.MapSwitchAnim);
        game.Until(() => user.CurrentMap == map && !UIManager.IsCovered);
        MapManager.Current!.UpdateViews();
        var eye = VuzEnvController.current!.mapCamera;
        eye.SetOrthographicSize(eye.viewSize.Farthest);
        for (var i = 0; i < 1200; i++)
        {
            // Nobody moves as long as the player is asked or told something.
            if (i % 60 == 0 && UIBoxOverlay.HasBox) EscapeTraverse.CanEscape();
            if (i % 60 == 0) CutsceneManager.Current!.StopAllCutScene();
            game.Frame();
        }
        // On a paused map the figures below would come out too good, so the run fails instead.
        if (MapManager.Current.IsPause) throw new InvalidOperationException("Nobody moves");

        Figures.AtMost(1, Figures.Median(600, game.Frame), "ms", $"a frame of the whole {map} in view with all who live there: step and draw list");
        // What the game itself does slowly comes again in each ten seconds; what else the machine does seldom hits them all.
        Figures.AtMost(8, Enumerable.Range(0, 5).Min(_ => Enumerable.Range(0, 600).Max(_ => game.Frame())), "ms", "the slowest of such frames in ten seconds");

        // With autoStop off the bubbles are meant to stay through the 60 frames in which they open
        // and the 1,200 measured after them.
        foreach (var who in MapManager.Current.Charactors.Values) who.OpenBubble()!.Speak(0, "sb.default.C1_1", autoStop: false, usePadding: true);
        for (var i = 0; i < 60; i++) game.Frame();
        Figures.AtMost(1, Figures.Median(600, game.Frame), "ms", "such a frame while everybody talks");
        // A median of 0 lets the odd frame allocate, as long as most of the 600 don't.
        Figures.AtMost(0, Figures.Median(600, () => Figures.Allocated(() => game.Frame())), "B", "what most of them allocate");

        // Everything that players can see, the things in all their looks: more than any player has.
        var textures = new HashSet<Texture>();
        // The set grows over all four looks, so the figure after the first pass holds that look
        // alone and the last one the union.
        for (var look = 1; look <= 4; look++)
        {
            foreach (var slot in SkinConfig.Current.GetItemKeys()) user.GetSkinStatus(slot).CurrSkin = look;
            MapManager.Current!.UpdateViews();
            // Steps of 0.25 are exact in binary, so x and y do reach 1 and the camera stops at 5 x
            // 5 places, both edges among them.
            for (var x = 0f; x <= 1; x += 0.25f)
                for (var y = 0f; y <= 1; y += 0.25f)
                {
                    eye.camera.Object.LocalPosition = new(float.Lerp(eye.viewSize.viewWidthMin, eye.viewSize.viewWidthMax, x), float.Lerp(eye.viewSize.viewHeightMin, eye.viewSize.viewHeightMax, y), -100);
                    game.Frame();
                    foreach (var batch in game.List.Batches) textures.Add(batch.Texture);
                }
            if (look == 1) Figures.AtMost(300, Memory(textures), "MB", $"pictures of the {map} on the graphics card");
        }
        Figures.AtMost(600, Memory(textures), "MB", "the same after every look was tried");

        GameManager.Instance!.GotoLevelScene(1);
        game.Until(static () => GameManager.Instance is { isLevelScene: true, HasLoadingScene: false });
        GameManager.Instance.GotoMapScene();
        Figures.AtMost(1, game.Until(static () => GameManager.Instance.IsActiveMapScene && !UIManager.IsCovered), "s", $"the work from a level back to the finished {map}");
    }

    /// <summary>
    /// Four bytes a pixel, and a third more with mipmaps: 1,024 x 1,024 takes 4.2 MB without and
    /// 5.6 MB with them.
    /// </summary>
    static double Memory(IEnumerable<Texture> textures) => textures.Sum(static texture => texture.Width * texture.Height * (texture.Mipmaps ? 16 / 3.0 : 4)) / 1e6;
}
