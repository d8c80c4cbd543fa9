using Brisklume;

static class OpeningLevels
{
    /// <summary>From the click on Play to the goals that come down, level after level, as players see them.</summary>
    [Figure]
    static void FromPlayToGoals()
    {
        using var game = new RunningGame();
        var (there, back, memory, levels) = (new List<double>(), new List<double>(), 0L, GameConfig.Instance!.levelIdList.Count);
        for (var i = 0; i < 2 * levels; i++)
        {
            // What a level is made of stays in memory from its first game on.
            if (i == levels) memory = GC.GetTotalMemory(forceFullCollection: true);
            var level = 1 + i % levels;
            GameManager.Instance!.User!.LevelStatus.Reset(level);
            GameManager.Instance.GotoLevelScene(level);
            there.Add(game.Until(static () => UIManager.Instance!.GetHolderByType(UIHolderType.Box)?.GetInChildren<LevelRequirePreview>() != null));
            GameManager.Instance.GotoMapScene();
            back.Add(game.Until(static () => GameManager.Instance.IsActiveMapScene));
        }
        Figures.AtMost(1, there.Max(), "s", "the longest work from Play to the goals of a level: steps and draw lists");
        Figures.AtMost(1, back.Max(), "s", "the longest work from a level back to the map");
        Figures.AtMost(0.2, (GC.GetTotalMemory(forceFullCollection: true) - memory) / 1e6, "MB", "what a second game of every level leaves behind");
    }
}
