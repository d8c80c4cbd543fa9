/*
 * Plays the level that is named in the environment, in two ways. LevelInPlay opens it in its real
 * scene through Levels.Open and lets the robot make up to four swaps, with a film of each.
 * LevelMoveByMove loads the configuration itself, puts the board up through Boards and lets an
 * AttentivePlayer play to the end, one picture a move.
 */
using Brisklume;

/// <summary>A level in its scene, from the look at its targets on: LEVELS=36 dotnet run --project tests/screens -- LevelInPlay.</summary>
static class LevelsInPlay
{
    /// <summary>
    /// The part before the first dash counts: "36-40" gives 36, and an unset variable gives 4. Text
    /// that is no number throws.
    /// </summary>
    static int First => int.Parse((Environment.GetEnvironmentVariable("LEVELS") ?? "4").Split('-')[0]);

    [Page(Width = 1000, Height = 1200)]
    static void LevelInPlay(Page page)
    {
        Levels.Open(page, First);
        page.Film("opens", 9, 5, 3);
        page.Pass(1);
        var controller = LevelController.current!;
        for (var move = 1; move <= 4; move++)
        {
            // The wait comes before the check for completion, since the last swap may still be
            // working towards the win.
            for (var i = 0; i < 100 && !controller.IsOperatable(checkRobot: false); i++) page.Pass(0.1);
            if (controller.level!.isComplete) break;
            LevelRobot.DoSimSwap(controller);
            page.Film($"move{move}", 9, 2.4, 3);
        }
    }

    /// <summary>The whole game, as somebody plays it who looks at the goals: the board before each move, and what goes off when it is won.</summary>
    [Page(Width = 1600, Height = 1500)]
    static void LevelMoveByMove(Page page)
    {
        // The wait for the level ids has no limit; GetLevel must not be asked before they are
        // there.
        GameConfig.Instance!.Load();
        while (GameConfig.Instance.levelIdList.Count == 0) page.Pass(0.1);
        var config = GameConfig.Instance.GetLevel(First)!;
        if (config.seeds == null) LoadingScene.LoadLevelSeeds(First);
        Assets.Find<SceneObject>("Pools")!.Clone();
        var controller = Boards.Show(new LevelModel(config, 0));
        var (level, player) = (controller.level!, new AttentivePlayer(controller));
        // Half of the longer side plus a margin of 1.2: a board of 9 by 9 gives 4.5 + 1.2 = 5.7.
        // The words below hang 0.5 under the upper edge that follows from it.
        page.Camera.Size = Math.Max(level.currGrid!.activeRange.rowSpan, level.currGrid.activeRange.colSpan) / 2f + 1.2f;
        var words = new SceneObject("Words") { Position = new(0, page.Camera.Size - 0.5f, -5) }.Add<Text>();
        (words.Size, words.Weight, words.Wrap, words.Color) = (70, 800, false, Color.Parse("#4b2e1c"));
        // The count is fixed before the first move. With 20 moves there are 21 pictures: the
        // untouched board at 0, then one for each move.
        page.Compare("moves", level.moves + 1, i =>
        {
            if (i > 0 && controller.IsOperatable()) player.Move();
            // Waits at least 5 steps, so a move has time to begin. After that it goes on only
            // while the board is busy, the level is still being played and moves are left, and for
            // 100 steps at most.
            for (var wait = 0; wait < 100 && (wait < 5 || !controller.IsOperatable() && controller.PlayStep == LevelPlayStep.Playing && level.moves > 0); wait++) page.Pass(0.1);
            words.Content = level.isComplete ? $"won, {level.moves} left" : $"{level.moves} moves, {string.Join(" and ", level.targets.Select(static target => target.GetRemainNum()))} to go";
        }, columns: 5);
    }
}
