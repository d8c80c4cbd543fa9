/*
 * Measures the working set of the whole program after long play. Each figure starts itself again
 * in a process of its own, where Begin sets up window and game, Play runs frames and draws some of
 * them, and Until waits for scenes to change. Memory is read only after a last stretch of play,
 * once the scene has been shown.
 */
using Brisklume;
using Brisklume.Desktop;
using TaskStatus = Brisklume.TaskStatus;

/// <summary>What the program takes while somebody plays, with its window and all pictures that are shown.</summary>
static class HeldMemory
{
    [Figure]
    static void AfterTenLevels()
    {
        // The child process carries the mark that IsAlone looks for, so it goes past this branch;
        // the parent only passes on what the child printed.
        if (!Figures.IsAlone)
        {
            Console.Write(Figures.MeasureAlone(nameof(AfterTenLevels)));
            return;
        }
        using var game = Begin();
        Play(game, 300);
        // Taken before the first level, as the base that the value after ten levels can be held
        // against.
        var atHome = Environment.WorkingSet;
        for (var level = 1; level <= 10; level++)
        {
            GameManager.Instance!.User!.LevelStatus.Reset(level);
            GameManager.Instance.GotoLevelScene(level);
            game.Until(static () => LevelController.current != null && !GameManager.Instance.HasLoadingScene);
            Play(game, 600);
            GameManager.Instance.GotoMapScene();
            game.Until(static () => GameManager.Instance.IsActiveMapScene);
            Play(game, 300);
        }
        Figures.AtMost(600, atHome / 1e6, "MB", "the program at home");
        Figures.AtMost(700, Environment.WorkingSet / 1e6, "MB", "the same after ten levels");
    }

    /// <summary>A player who has finished everything sees the island and the houses of others.</summary>
    [Figure]
    static void AfterVisits()
    {
        if (!Figures.IsAlone)
        {
            Console.Write(Figures.MeasureAlone(nameof(AfterVisits)));
            return;
        }
        using var game = Begin();
        var (user, map) = (GameManager.Instance!.User!, VuzEnvController.current!);
        foreach (var task in TaskConfig.Current.items.Keys) user.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        GameServerHelper.Instance!.GetFriendList();
        // The list of friends arrives some frames after it was asked for, and the visits below
        // need it.
        game.Until(() => user.GetFriendCount() > 0);
        foreach (var to in new[] { MapType.Island, MapType.House })
        {
            LoadingTips.Instance!.Show(true, () => map.ChangeMap($"{to}"), LoadingAnimType.MapSwitchAnim);
            game.Until(() => user.CurrentMap == to && !UIManager.IsCovered);
            LookAround();
        }
        // ToArray fixes the choice before the first visit, so a list that changes meanwhile cannot
        // upset the loop.
        foreach (var friend in user.sortedFriend.Take(3).ToArray())
        {
            map.StartVisit(friend.Id);
            game.Until(() => map.Status == VuzEnvStatus.Visit && !UIManager.IsCovered);
            LookAround();
            map.FinishedVisit();
            game.Until(() => !map.IsVisitAction && !UIManager.IsCovered);
        }
        LookAround();
        Figures.AtMost(600, Environment.WorkingSet / 1e6, "MB", "the program after a voyage and three visits");

        void LookAround()
        {
            // The farthest view brings the most of the map into the picture.
            map.mapCamera.SetOrthographicSize(map.mapCamera.viewSize.Farthest);
            Play(game, 200);
        }
    }

    static RunningGame Begin()
    {
        _ = Figures.Window;
        Assets.ReadsAhead = true;
        return new();
    }

    static void Play(RunningGame game, int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            game.Frame();
            // Draws every tenth frame, beginning with the first: 300 frames give 30 pictures,
            // enough to load what is shown without the cost of drawing all.
            if (i % 10 != 0) continue;
            Screen.Shoot(MainWindow.StartWidth, MainWindow.StartHeight);
            Figures.Window.GraphicsDevice.Present();
        }
    }
}
