using Brisklume;

/// <summary>One attempt at a level, played unseen. It goes on beyond the moves that the level gives, so that it tells how many would have been enough.</summary>
/// <param name="Needed">Moves until the level was won; more than anybody gets when it never was.</param>
/// <param name="Lacked">What was missing when its own moves had run out.</param>
sealed record LevelPlay(int Moves, int Needed, float Seconds, string Lacked)
{
    public const int Never = 999;

    /// <summary>No level should take longer than this many seconds of play.</summary>
    const int Longest = 1800;

    /// <summary>So many moves a player gets whenever those of the level are used up, as if bought.</summary>
    const int MovesAtOnce = 5;

    public bool IsWon => Needed <= Moves;

    /// <param name="sit">Brings somebody to the board, who then makes one move at a time.</param>
    public static LevelPlay Of(LevelConfig config, Func<LevelController, Action> sit)
    {
        var controller = new SceneObject("level").Add<LevelController>();
        var level = new LevelModel(config, LevelController.diffCtrler.GetLevelSeed(config.id, 1, config.DiffConf));
        var (ended, extra, steps, lacked) = (false, 0, 0, "");
        controller.Ended += _ => ended = true;
        controller.Begin(level);
        var move = sit(controller);
        for (; !ended && controller.PlayStep != LevelPlayStep.JammingTime && steps < Longest * 60; steps++)
        {
            if (controller.IsOperatable(checkRobot: false))
            {
                if (extra == MovesAtOnce && level.moves == extra) lacked = string.Join(" and ", level.targets.Where(static target => !target.isComplete).Select(Missing));
                if (level.moves == 1 && extra < Math.Max(20, level.originalMoves))
                {
                    extra += MovesAtOnce;
                    level.moves += MovesAtOnce;
                    if (Engine.Instance.TryTriggerClockCountUp(MovesAtOnce)) continue;
                }
                move();
            }
            Runner.Step();
        }
        var timeIsUp = controller.LevelFailState == LevelFailReason.ClockTimeUp;
        var play = new LevelPlay(level.originalMoves, level.isComplete ? level.originalMoves + extra - level.moves : Never, steps / 60f,
            steps == Longest * 60 ? "stuck" : timeIsUp ? "time" : lacked);
        controller.Object.DestroyNow();
        return play;
    }

    static string Missing(TargetModel target) => $"{target.GetRemainNum()} " + target.type switch
    {
        ItemType.Element => $"{(ElementType)target.subType}",
        ItemType.Obstacle => $"{(ObstacleType)target.subType}",
        ItemType.Addition => $"{(AdditionType)target.subType}",
        ItemType.Collection => $"{(CollectionType)target.subType}",
        _ => target.subType == 0 ? $"{target.type}" : $"{target.type} {target.subType}",
    };
}
