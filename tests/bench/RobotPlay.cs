using System.Diagnostics;
using Brisklume;

/// <summary>The judge of levels: the robot plays them again and again, without a window.</summary>
static class RobotPlay
{
    /// <summary>No level should take longer than this many seconds of play.</summary>
    const int Longest = 1800;

    /// <summary>So many moves the robot gets whenever it has used up those of the level, as a player does who buys more.</summary>
    const int MovesAtOnce = 5;

    [Figure]
    static void Level()
    {
        Prepare();
        var (seconds, start) = (0f, Stopwatch.GetTimestamp());
        for (var level = 1; level <= 10; level++) seconds += Play(level).Seconds;
        Figures.AtLeast(200, seconds / Stopwatch.GetElapsedTime(start).TotalSeconds, "x", "headless play of a level by the robot, compared with real time");
    }

    /// <summary>"levels 1-30": 200 attempts at each, as many levels at once as there are cores.</summary>
    public static void Judge(string range)
    {
        Prepare();
        var bounds = range.Split('-');
        var (first, last) = (int.Parse(bounds[0]), int.Parse(bounds[^1]));
        int[] ids = [.. GameConfig.Instance!.levelIdList.Concat(GameConfig.Instance.GetBonusLevelList().Select(static bonus => bonus.id)).Where(id => id >= first && id <= last)];
        if (ids.Length == 1)
        {
            Console.WriteLine(Judge(ids[0]));
            return;
        }
        Console.WriteLine("level     won  moves   50 / 70 / 85 / 95 % win with   seconds   what the others lacked");
        foreach (var line in ids.AsParallel().AsOrdered().WithDegreeOfParallelism(Environment.ProcessorCount).WithMergeOptions(ParallelMergeOptions.NotBuffered).Select(JudgeInProcessOfItsOwn))
            Console.Write(line);
    }

    static string JudgeInProcessOfItsOwn(int level)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
        if (Path.GetFileNameWithoutExtension(start.FileName) == "dotnet") start.ArgumentList.Add(typeof(RobotPlay).Assembly.Location);
        start.ArgumentList.Add("levels");
        start.ArgumentList.Add($"{level}");
        using var process = Process.Start(start)!;
        return process.StandardOutput.ReadToEnd();
    }

    static string Judge(int level)
    {
        Game[] games = [.. Enumerable.Range(0, 200).Select(_ => Play(level)).OrderBy(static game => game.Needed)];
        var moves = games[0].Moves;
        var lacks = games.Where(game => game.Needed > moves).GroupBy(static game => game.Lacked).OrderByDescending(static lack => lack.Count());
        return $"{level,5} {games.Count(game => game.Needed <= moves) / 2,5} % {moves,5} {games[99].Needed,8} {games[139].Needed,4} {games[169].Needed,4} {games[189].Needed,4} {games.Average(static game => game.Seconds),18:0}   " +
            string.Join(", ", lacks.Take(3).Select(static lack => $"{lack.Count()} x {lack.Key}"));
    }

    static void Prepare()
    {
        GameConfig.Instance!.Load();
        while (GameConfig.Instance.levelIdList.Count == 0) Runner.Step();
    }

    /// <param name="Needed">Moves until the level was won, also beyond those that it gives.</param>
    /// <param name="Lacked">What was missing when its own moves had run out.</param>
    sealed record Game(int Moves, int Needed, float Seconds, string Lacked);

    /// <summary>One attempt, which goes on until it is won or hopeless.</summary>
    static Game Play(int id)
    {
        var config = GameConfig.Instance!.GetLevel(id)!;
        if (config.seeds == null) LoadingScene.LoadLevelSeeds(id);
        var controller = new SceneObject("level").Add<LevelController>();
        var level = new LevelModel(config, LevelController.diffCtrler.GetLevelSeed(id, 1, config.DiffConf));
        var (ended, extra, steps, lacked) = (false, 0, 0, "");
        controller.Ended += _ => ended = true;
        controller.Begin(level);
        for (; !ended && steps < Longest * 60; steps++)
        {
            if (controller.IsOperatable(checkRobot: false))
            {
                if (extra == MovesAtOnce && level.moves == extra)
                    lacked = string.Join(" and ", level.targets.Where(static target => !target.isComplete).Select(static target => $"{target.numReq - target.numElim} {NameOf(target)}"));
                if (level.moves == 1 && extra < 3 * level.originalMoves)
                {
                    extra += MovesAtOnce;
                    level.moves += MovesAtOnce;
                    if (Engine.Instance.TryTriggerClockCountUp(MovesAtOnce)) continue;
                }
                LevelRobot.DoSimSwap(controller);
            }
            Runner.Step();
        }
        var won = controller.levelLog.result == LevelLogResult.Succ;
        var timeIsUp = controller.LevelFailState == LevelFailReason.ClockTimeUp;
        var game = new Game(level.originalMoves, won ? level.originalMoves + extra - controller.levelLog.moveStepLeft : 999, steps / 60f, !ended ? "stuck" : timeIsUp ? "time" : lacked);
        controller.Object.DestroyNow();
        return game;
    }

    static string NameOf(TargetModel target) => target.type switch
    {
        ItemType.Element => $"{(ElementType)target.subType}",
        ItemType.Obstacle => $"{(ObstacleType)target.subType}",
        ItemType.Addition => $"{(AdditionType)target.subType}",
        ItemType.Collection => $"{(CollectionType)target.subType}",
        _ => target.subType == 0 ? $"{target.type}" : $"{target.type} {target.subType}",
    };
}
