using System.Diagnostics;
using Brisklume;

static class OpeningLevels
{
    const int Levels = 200;

    /// <summary>From the click on Play to the goals that come down, level after level, as players see them.</summary>
    [Figure]
    static void FromPlayToGoals()
    {
        var data = Folders.Data;
        var own = Directory.CreateTempSubdirectory();
        Folders.Data = own.FullName;
        try
        {
            var list = new DrawList();
            Boot.Start();
            Until(list, static () => Launcher.active);
            GameManager.Instance!.GotoMapScene();
            Until(list, static () => GameManager.Instance.IsActiveMapScene);
            var (times, memory) = (new List<double>(), 0L);
            for (var i = 0; i < Levels; i++)
            {
                var level = 1 + i % GameConfig.Instance!.levelIdList.Count;
                GameManager.Instance.User!.LevelStatus.Reset(level);
                GameManager.Instance.GotoLevelScene(level);
                times.Add(Until(list, static () => UIManager.Instance!.GetHolderByType(UIHolderType.Box)?.GetInChildren<LevelRequirePreview>() != null));
                GameManager.Instance.GotoMapScene();
                Until(list, static () => GameManager.Instance.IsActiveMapScene);
                if (i == Levels / 4) memory = GC.GetTotalMemory(forceFullCollection: true);
            }
            Figures.AtMost(1, times.Max(), "s", "the longest work from Play to the goals of a level: steps and draw lists");
            Figures.AtMost(2, (GC.GetTotalMemory(forceFullCollection: true) - memory) / 1e6, "MB", "what the last 150 of 200 levels in a row leave behind");
        }
        finally
        {
            Folders.Data = data;
            own.Delete(recursive: true);
        }
    }

    /// <summary>The seconds that the machine worked until then; frames wait for nothing here.</summary>
    static double Until(DrawList list, Func<bool> reached)
    {
        var seconds = 0.0;
        for (var frames = 0; !reached(); frames++)
        {
            if (frames > 100_000) throw new InvalidOperationException("This never comes");
            var start = Stopwatch.GetTimestamp();
            Runner.Step();
            if (Camera.Main is { } camera) Painter.Paint(camera, list);
            seconds += Stopwatch.GetElapsedTime(start).TotalSeconds;
            // Files are read in real time, which a stage without a window outruns.
            if (frames > 1000) Thread.Sleep(1);
        }
        return seconds;
    }
}
