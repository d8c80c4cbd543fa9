using Brisklume;

static class OpeningLevels
{
    const int Levels = 200;

    /// <summary>From the click on Play to the goals that come down, level after level, as players see them.</summary>
    [Figure]
    static void FromPlayToGoals()
    {
        using var game = new RunningGame();
        var (there, back, memory) = (new List<double>(), new List<double>(), 0L);
        for (var i = 0; i < Levels; i++)
        {
            var level = 1 + i % GameConfig.Instance!.levelIdList.Count;
            GameManager.Instance!.User!.LevelStatus.Reset(level);
            GameManager.Instance.GotoLevelScene(level);
            there.Add(game.Until(static () => UIManager.Instance!.GetHolderByType(UIHolderType.Box)?.GetInChildren<LevelRequirePreview>() != null));
            GameManager.Instance.GotoMapScene();
            back.Add(game.Until(static () => GameManager.Instance.IsActiveMapScene));
            if (i == Levels / 4) memory = GC.GetTotalMemory(forceFullCollection: true);
        }
        Figures.AtMost(1, there.Max(), "s", "the longest work from Play to the goals of a level: steps and draw lists");
        Figures.AtMost(1, back.Max(), "s", "the longest work from a level back to the map");
        Figures.AtMost(2, (GC.GetTotalMemory(forceFullCollection: true) - memory) / 1e6, "MB", "what the last 150 of 200 levels in a row leave behind");
    }
}
