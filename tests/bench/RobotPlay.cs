using System.Diagnostics;
using Brisklume;

/// <summary>The judge of levels: the robot plays them again and again, without a window.</summary>
static class RobotPlay
{
    /// <summary>No level should take longer than this many seconds of play.</summary>
    const int Longest = 1800;

    [Figure]
    static void Level()
    {
        Prepare();
        var (seconds, start) = (0f, Stopwatch.GetTimestamp());
        for (var level = 1; level <= 10; level++) seconds += Play(level).Seconds;
        Figures.AtLeast(200, seconds / Stopwatch.GetElapsedTime(start).TotalSeconds, "x", "headless play of a level by the robot, compared with real time");
    }

    /// <summary>"levels 1-30": 200 attempts at each.</summary>
    public static void Judge(string range, int times = 200)
    {
        Prepare();
        Console.WriteLine("level     won   moves left   seconds   what ended the others");
        var bounds = range.Split('-');
        var ids = GameConfig.Instance!.levelIdList.Concat(GameConfig.Instance.GetBonusLevelList().Select(static bonus => bonus.id));
        foreach (var id in ids.Where(id => id >= int.Parse(bounds[0]) && id <= int.Parse(bounds[^1])))
        {
            var games = Enumerable.Range(0, times).Select(_ => Play(id)).ToArray();
            var won = games.Where(static game => game.Won).ToArray();
            var lost = games.Where(static game => !game.Won).GroupBy(static game => game.End).OrderByDescending(static end => end.Count());
            Console.WriteLine($"{id,5} {100.0 * won.Length / times,5:0} % {(won.Length > 0 ? won.Average(static game => game.MovesLeft) : 0),7:0.0} of {games[0].Moves,-3}" +
                $"{games.Average(static game => game.Seconds),8:0}   {string.Join(", ", lost.Take(3).Select(static end => $"{end.Count()} x {end.Key}"))}");
        }
    }

    static void Prepare()
    {
        GameConfig.Instance!.Load();
        while (GameConfig.Instance.levelIdList.Count == 0) Runner.Step();
    }

    sealed record Game(bool Won, int Moves, int MovesLeft, float Seconds, string End);

    /// <summary>One attempt, with the seed that is due.</summary>
    static Game Play(int id)
    {
        var config = GameConfig.Instance!.GetLevel(id)!;
        if (config.seeds == null) LoadingScene.LoadLevelSeeds(id);
        var controller = new SceneObject("level").Add<LevelController>();
        var level = new LevelModel(config, LevelController.diffCtrler.GetLevelSeed(id, 1, config.DiffConf));
        bool? won = null;
        controller.Ended += result => won ??= result;
        controller.Begin(level);
        var steps = 0;
        while (won == null && steps < Longest * 60)
        {
            if (controller.IsOperatable(checkRobot: false)) LevelRobot.DoSimSwap(controller);
            Runner.Step();
            steps++;
        }
        var missing = level.targets.Where(static target => !target.isComplete).Select(static target => $"{target.numReq - target.numElim} {target.type} {target.subType}");
        var end = won == null ? "stuck" : string.Join(" and ", missing);
        controller.Object.DestroyNow();
        return new(won == true, level.originalMoves, controller.levelLog.moveStepLeft, steps / 60f, end);
    }
}
