/*
 * Measures a board played by random swaps, first as bare rules and then with its view painted.
 * Both figures go through Play, which swaps, steps the Runner until the board has settled, and
 * gives back the number of steps and, if asked, the time of each. NewLevel fetches a configured
 * level, while FullBoard describes one as text; both end in Begin. Play reads the controller's
 * level and the one Engine.Instance, so Begin has to come first. Each figure plays some swaps
 * unmeasured before it collects times.
 */
using System.Diagnostics;
using Brisklume;
using WqKit;

/// <summary>The rules of a board of 9 x 9, without a window.</summary>
static class PlayingBoard
{
    const int Swaps = 1000;

    [Figure]
    static void Rules()
    {
        var controller = NewLevel(3);
        Play(controller, Swaps / 10);

        var steps = new List<double>();
        var start = Stopwatch.GetTimestamp();
        // A step is a sixtieth of a second of play, so 18,000 of them done in 0.5 s would give 300
        // / 0.5 = 600x.
        var seconds = Play(controller, Swaps, steps) / 60f;
        var taken = Stopwatch.GetElapsedTime(start).TotalSeconds;
        steps.Sort();
        // The list is sorted, so of 5,000 steps this takes index 4,950 and leaves out the 49
        // slowest above it.
        Figures.AtMost(0.2, steps[steps.Count * 99 / 100], "ms", "a step of a running cascade, of a hundred all but one");
        Figures.AtLeast(400, seconds / taken, "x", "a thousand random swaps with their cascades, compared with real time");

        Figures.AtMost(0, Figures.Allocated(static () =>
        {
            for (var i = 0; i < 600; i++) Runner.Step();
        }), "B", "what a settled board allocates in 600 frames");
        controller.Object.DestroyNow();
    }

    /// <summary>Watched as players see it, not by the rules: a full board of 9 x 9 in motion and at rest.</summary>
    [Figure]
    static void View()
    {
        // The pools are filled before the level begins, so that their preloading doesn't fall into
        // the measured frames.
        Assets.Find<SceneObject>("Pools")!.Clone();
        GameObjectPoolManager.instance!.OnSceneLoad(PoolPlace.Level);
        while (GameObjectPoolManager.instance.preloadProgress < 1) Runner.Step();
        var camera = new SceneObject("camera") { Position = new(4, 4, -50) }.Add<Camera>();
        var controller = Begin(new(new(WqJSON.Deserialize(FullBoard, false)!), 0));
        var board = new SceneObject("Board");
        Assets.Find<SceneObject>("Level/Effects")!.Clone(board);
        controller.Show(board);
        var list = new DrawList();
        Play(controller, 300, seen: Paint);

        var frames = new List<double>();
        Play(controller, 200, frames, Paint);
        frames.Sort();
        Figures.AtMost(0.2, frames[frames.Count / 2], "ms", "a frame of a cascade on a full board with its effects: step and build the draw list");
        Figures.AtMost(1, frames[frames.Count * 99 / 100], "ms", "of a hundred such frames all but one");

        Figures.AtMost(20, Figures.Median(200, () => Figures.Allocated(() => Play(controller, 1, seen: Paint))) / 1024, "KB", "what a swap with its cascade allocates");

        for (var i = 0; i < 3; i++) TwoColourBombs();
        Figures.AtMost(8, Figures.Median(20, TwoColourBombs), "ms", "the slowest frame while two colour bombs clear the whole board");

        for (var i = 0; i < 600; i++) Frame();
        Figures.AtMost(0.1, Figures.Median(600, Frame), "ms", "a frame of the same board at rest");
        Figures.AtMost(0, Figures.Allocated(() =>
        {
            for (var i = 0; i < 600; i++) Frame();
        }), "B", "what it allocates in 600 frames");
        controller.Object.DestroyNow();

        void Paint() => Painter.Paint(camera, list);

        // Puts two colour bombs side by side, swaps them and returns the slowest frame until the
        // board has settled. It needs a piece in both cells, as it replaces what lies there.
        double TwoColourBombs()
        {
            var engine = Engine.Instance;
            for (var col = 4; col < 6; col++) engine.ReplaceElement(engine.grid[4, col]!.element!, ElementModel.CreateBomb(BombType.Color, ElementColor.None));
            if (!controller.DoSwap(engine.grid[4, 4]!, engine.grid[4, 5]!)) throw new InvalidOperationException("The bombs don't go off");
            var slowest = 0.0;
            for (var wait = GameConfig.SWAP_TIME * 60 + 2; wait > 0 || !engine.isStable; wait--) slowest = Math.Max(slowest, Frame());
            return slowest;
        }

        double Frame()
        {
            var start = Stopwatch.GetTimestamp();
            Runner.Step();
            Paint();
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
    }

    static LevelController NewLevel(int level)
    {
        // GetLevel gives null until the level is loaded, so stepping goes on meanwhile; the seeds
        // have to be there before the level begins.
        GameConfig.Instance!.Load();
        while (GameConfig.Instance.GetLevel(level) == null) Runner.Step();
        LoadingScene.LoadLevelSeeds(level);
        return Begin(new(GameConfig.Instance.GetLevel(level)!, 0));
    }

    static LevelController Begin(LevelModel level)
    {
        var controller = new SceneObject("level").Add<LevelController>();
        controller.Begin(level);
        return controller;
    }

    /// <summary>Jellies in every cell; new ones come in at the top.</summary>
    static string FullBoard => $$"""
        {"moves":99,"targets":[{"type":3,"subType":1,"color":7,"num":9999}],"seeds":[{"id":1,
        "grids":[{"id":0,"startRow":0,"startCol":0,"rowSpan":9,"colSpan":9,"cells":[{{string.Join(',', Enumerable.Range(0, 81).Select(Cell))}}]}],
        "itemGeneratorManager":{"UseNewMethod":true,"itemGenerators":[{"generatorID":1,"geneConditionDefault":[] }] } }] }
        """;

    /// <summary>
    /// Cells 0 to 71 are the first eight rows; 72 to 80, the ninth, name generator 1.
    /// </summary>
    static string Cell(int i) => "{" + (i < 72 ? "" : "\"generatorId\":1,") + "\"element\":{\"type\":1}}";

    /// <summary>How many steps so many swaps take.</summary>
    static int Play(LevelController controller, int swaps, List<double>? times = null, Action? seen = null)
    {
        var (engine, steps) = (Engine.Instance, 0);
        while (swaps-- > 0)
        {
            // Refilled before each swap, so that the moves don't run out however many swaps are
            // asked for.
            controller.level!.moves = 99;
            if (engine.GetRandomSwapablePairs(engine.grid, engine.grid.activeRange) is not { } pair)
            {
                // A shuffle uses up one of the swaps without adding a step, so fewer swaps than
                // asked for may be made. If it yields nothing, no swap can follow and the run
                // fails.
                if (engine.Shuffle().Count == 0) throw new InvalidOperationException("The board is stuck");
                continue;
            }
            controller.DoSwap(pair.activeCell, pair.passiveCell);
            // The countdown keeps the loop going through the time of the swap itself, even if the
            // board still counts as stable; after that it ends as soon as the cascade has settled.
            for (var wait = GameConfig.SWAP_TIME * 60 + 2; wait > 0 || !engine.isStable; wait--, steps++)
            {
                var start = Stopwatch.GetTimestamp();
                Runner.Step();
                seen?.Invoke();
                // The time covers what seen does as well, so with Paint it is that of a whole
                // frame.
                times?.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
        }
        return steps;
    }
}
