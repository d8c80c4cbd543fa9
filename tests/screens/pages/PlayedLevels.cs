using Brisklume;
using Stage;

/// <summary>A level from its first move to its last, as somebody plays it who looks at the goals.</summary>
static class PlayedLevels
{
    /// <summary>LEVEL=36 dotnet run --project tests/screens -- PlayedLevel. Each picture is the board before a move; the last one is how it ends.</summary>
    [Page(Width = 1600, Height = 1500)]
    static void PlayedLevel(Page page)
    {
        var id = int.Parse(Environment.GetEnvironmentVariable("LEVEL") ?? "7");
        GameConfig.Instance!.Load();
        while (GameConfig.Instance.levelIdList.Count == 0) page.Pass(0.1);
        var config = GameConfig.Instance.GetLevel(id)!;
        if (config.seeds == null) LoadingScene.LoadLevelSeeds(id);
        Assets.Find<SceneObject>("Pools")!.Clone();
        var controller = Boards.Show(new LevelModel(config, 0));
        var (level, player) = (controller.level!, new AttentivePlayer(controller));
        page.Camera.Size = Math.Max(level.currGrid!.activeRange.rowSpan, level.currGrid.activeRange.colSpan) / 2f + 1;
        var words = new SceneObject("Words") { Position = new(0, page.Camera.Size - 0.5f, -5) }.Add<Text>();
        (words.Size, words.Weight, words.Wrap, words.Color) = (70, 800, false, Color.Parse("#4b2e1c"));
        page.Compare("moves", level.moves + 1, i =>
        {
            if (i > 0 && controller.IsOperatable()) player.Move();
            for (var wait = 0; wait < 100 && (wait < 5 || !controller.IsOperatable() && controller.PlayStep == LevelPlayStep.Playing && level.moves > 0); wait++) page.Pass(0.1);
            words.Content = level.isComplete ? $"won, {level.moves} left" : $"{level.moves} moves, {string.Join(" and ", level.targets.Select(static target => target.GetRemainNum()))} to go";
        }, columns: 5);
    }
}
