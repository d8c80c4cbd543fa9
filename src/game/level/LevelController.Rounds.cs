namespace Brisklume;

// What follows when the board has settled.
public sealed partial class LevelController
{
    const float ShowRewardDelay = 0.5f;

    /// <summary>The board is being dealt anew.</summary>
    ShuffleCmd? _shuffleCmd;

    public bool IsShuffling => _shuffleCmd != null;

    void OnEngineStateChange(EngineState state)
    {
        if (state == EngineState.RoundRunning)
        {
            StopGuideActions();
            level!.SetupGenerators(Engine.round.isSwapDoneThisRound, PlayStep != LevelPlayStep.Start);
        }
        else if (state == EngineState.RoundEnded) OnRoundEnded();
    }

    /// <summary>The first that applies decides.</summary>
    void OnRoundEnded()
    {
        elemMoveSpeedController.Reset();
        if (isReplay)
        {
            if (!level!.isComplete) FindMove();
            return;
        }
        if (level!.isComplete)
        {
            AddLevelPlayCount();
            if (PlayStep != LevelPlayStep.JammingTime) OnLevelSucceed();
            else if (!LeaveToRobot()) StartRoutine(EndAWinningGame(ShowRewardDelay));
            return;
        }
        if (!FindMove())
        {
            LevelEndWithFailure();
            AddLevelPlayCount();
            EndLevelThenShowStartBox();
            return;
        }
        if (level.moves <= 0 || LevelFailState != LevelFailReason.None)
        {
            if (!LevelRobot.IsSimulating) OnLevelFail();
            return;
        }
        ExplainOrGoOn();
    }

    /// <summary>The board is still, and the player's again: unless something is to be explained first.</summary>
    void ExplainOrGoOn()
    {
        if (isReplay) return;
        if (PlayStep == LevelPlayStep.Playing) inTutor = TutorManager.Instance!.CheckActive(TutorManager.LEVEL_SCENE, 0, levelId, level!.costMoves, _tutorCheckFirstTime);
        _tutorCheckFirstTime = false;
        if (!inTutor) GoOn();
    }

    /// <summary>Whether something can be done on this board, if need be with its pieces dealt anew.</summary>
    bool FindMove() => Engine.CheckSwappable() || level!.currGrid!.HasAnyTriggerableElement() || DoShuffle();

    bool _tutorCheckFirstTime = true;

    /// <summary>Boosters that were chosen before the level come now, and then help for who hesitates.</summary>
    void GoOn()
    {
        if (PlayStep == LevelPlayStep.Playing && (UseStartProps() || AddElementFromBufferToBoard())) return;
        StartGuideActions();
    }

    /// <summary>Nothing more is explained; what has been done on the way may still be going on.</summary>
    public void OnTutorFinished()
    {
        if (!inTutor) return;
        inTutor = false;
        if (IsOperableBasically) GoOn();
    }

    /// <summary>A level that the robot has won is followed by its next.</summary>
    static bool LeaveToRobot()
    {
        if (!LevelRobot.IsSimulating) return false;
        if (LevelRobot.Instance!.HasNextLevel)
        {
            LevelRobot.Instance.SimRestartLv();
            return true;
        }
        LevelRobot.Instance.Stop();
        return false;
    }

    /// <summary>Deals the pieces anew; if need be, those under closed curtains as well. Whether an arrangement was found.</summary>
    public bool DoShuffle()
    {
        var round = Engine.round;
        var cells = Engine.Shuffle();
        if (cells.Count == 0)
        {
            round.shuffleType = ShuffleType.ContainCellsUnderCurtains;
            cells = Engine.Shuffle();
        }
        round.shuffleType = ShuffleType.Normal;
        if (cells.Count == 0) return false;
        levelLog.shuffleCount++;
        _shuffleCmd = new(cells);
        _shuffleCmd.DoneEvent += _ => _shuffleCmd = null;
        _shuffleCmd.Start();
        return true;
    }
}
