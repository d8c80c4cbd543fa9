using Brisklume;

/// <summary>One attempt at a level, played unseen. It goes on beyond the moves that the level gives, so that it tells how many would have been enough.</summary>
/// <param name="Needed">Moves until the level was won; more than anybody gets when it never was.</param>
/// <param name="Choices">How many swaps were possible at the start.</param>
/// <param name="Coins">What it has brought, when it went on to the end of the bonus.</param>
/// <param name="Missing">How many things were still missing when its own moves had run out.</param>
/// <param name="Lacked">What these were.</param>
/// <param name="Stood">One of the goals then stood where it had begun.</param>
/// <param name="Bonus">Seconds from the win to the reward.</param>
sealed record LevelPlay(int Moves, int Needed, int Choices, float Seconds, int Coins, int Missing, string Lacked, bool Stood, float Bonus)
{
    public const int Never = 999;

    /// <summary>No level should take longer than this many seconds of play.</summary>
    const int Longest = 1800;

    /// <summary>So many moves a player gets whenever those of the level are used up, as if bought.</summary>
    public const int MovesAtOnce = 5;

    public bool IsWon => Needed <= Moves;

    /// <param name="sit">Brings somebody to the board, who then makes one move at a time.</param>
    /// <param name="beyond">So many moves more than its own at most, or 20 and at least twice as many.</param>
    /// <param name="withBonus">Goes on until what is left over has gone off and paid.</param>
    public static LevelPlay Of(LevelConfig config, Func<LevelController, Action> sit, int? beyond = null, bool withBonus = false)
    {
        var controller = new SceneObject("level").Add<LevelController>();
        var level = new LevelModel(config, LevelController.diffCtrler.GetLevelSeed(config.id, 1, config.DiffConf));
        var (ended, extra, choices, steps, wonAt, needed, missing, lacked, stood) = (false, 0, 0, 0, 0, Never, 0, "", false);
        var most = beyond ?? Math.Max(20, level.originalMoves);
        controller.Ended += _ => ended = true;
        controller.Begin(level);
        var move = sit(controller);
        for (; !ended && (withBonus || needed == Never) && steps < Longest * 60; steps++)
        {
            if (controller.IsOperatable(checkRobot: false))
            {
                if (choices == 0) choices = Engine.Instance.GetAllSwapablePairs(Engine.Instance.grid.activeRange)?.Count ?? 0;
                if (extra == MovesAtOnce && level.moves == extra)
                {
                    missing = level.targets.Sum(static target => target.GetRemainNum());
                    stood = level.targets.Exists(static target => target is { isComplete: false, numElim: 0 } && !IsReachedAtOnce(target));
                    lacked = string.Join(" and ", level.targets.Where(static target => !target.isComplete).Select(Name));
                }
                if (level.moves == 1 && extra < most)
                {
                    extra += MovesAtOnce;
                    level.moves += MovesAtOnce;
                    if (Engine.Instance.TryTriggerClockCountUp(MovesAtOnce)) continue;
                }
                move();
            }
            Runner.Step();
            if (needed != Never || controller.PlayStep != LevelPlayStep.JammingTime) continue;
            (needed, wonAt) = (level.originalMoves + extra - level.moves, steps);
            // Moves that nobody had to buy don't pay.
            if (needed <= level.originalMoves) level.moves -= extra;
        }
        var timeIsUp = controller.LevelFailState == LevelFailReason.ClockTimeUp;
        var play = new LevelPlay(level.originalMoves, needed, choices, steps / 60f, controller.EarnedCoins, missing, steps == Longest * 60 ? "stuck" : timeIsUp ? "time" : lacked, stood, needed == Never ? 0 : (steps - wonAt) / 60f);
        controller.Object.DestroyNow();
        return play;
    }

    /// <summary>Of these goals one can't see in their number how near they are.</summary>
    static bool IsReachedAtOnce(TargetModel target) => target is { numReq: 1 } or { type: ItemType.Element, subType: (int)ElementType.Lamp };

    static string Name(TargetModel target) => $"{target.GetRemainNum()} " + target.type switch
    {
        ItemType.Element => $"{(ElementType)target.subType}",
        ItemType.Obstacle => $"{(ObstacleType)target.subType}",
        ItemType.Addition => $"{(AdditionType)target.subType}",
        ItemType.Collection => $"{(CollectionType)target.subType}",
        _ => target.subType == 0 ? $"{target.type}" : $"{target.type} {target.subType}",
    };
}
