using System.Diagnostics;
using Brisklume;

/// <summary>The rules of a board of 9 x 9, without a window.</summary>
static class PlayingBoard
{
    const int Swaps = 1000;

    [Figure]
    static void Rules()
    {
        var controller = NewLevel();
        Play(controller, Swaps / 10);

        var steps = new List<double>();
        var start = Stopwatch.GetTimestamp();
        var seconds = Play(controller, Swaps, steps) / 60f;
        var taken = Stopwatch.GetElapsedTime(start).TotalSeconds;
        steps.Sort();
        Figures.AtMost(0.2, steps[steps.Count * 99 / 100], "ms", "a step of a running cascade, of a hundred all but one");
        Figures.AtLeast(400, seconds / taken, "x", "a thousand random swaps with their cascades, compared with real time");

        var memory = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 600; i++) Runner.Step();
        Figures.AtMost(0, GC.GetAllocatedBytesForCurrentThread() - memory, "B", "what a settled board allocates in 600 frames");
        controller.Object.DestroyNow();
    }

    static LevelController NewLevel()
    {
        GameConfig.Instance!.Load();
        while (GameConfig.Instance.GetLevel(Level) == null) Runner.Step();
        LoadingScene.LoadLevelSeeds(Level);
        var controller = new SceneObject("level").Add<LevelController>();
        controller.Begin(new(GameConfig.Instance.GetLevel(Level)!, 0));
        return controller;
    }

    const int Level = 3;

    /// <summary>How many steps so many swaps take.</summary>
    static int Play(LevelController controller, int swaps, List<double>? times = null)
    {
        var (engine, steps) = (Engine.Instance, 0);
        while (swaps-- > 0)
        {
            controller.level!.moves = 99;
            if (engine.GetRandomSwapablePairs(engine.grid, engine.grid.activeRange) is not { } pair)
            {
                if (engine.Shuffle().Count == 0) throw new InvalidOperationException("The board is stuck");
                continue;
            }
            controller.DoSwap(pair.activeCell, pair.passiveCell);
            for (var wait = GameConfig.SWAP_TIME * 60 + 2; wait > 0 || !engine.isStable; wait--, steps++)
            {
                var start = Stopwatch.GetTimestamp();
                Runner.Step();
                times?.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
        }
        return steps;
    }
}
