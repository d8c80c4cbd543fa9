namespace Brisklume;

// What the makers can do to a level.
public sealed partial class LevelController
{
    /// <summary>The level is won, with the bonus and all that belongs to it.</summary>
    public void CheatShowJammingWin()
    {
        level!.CheatWin();
        Engine.setCheatRoundEnd();
        OnRoundEnded();
    }

    /// <summary>The level is won at once, without the bonus.</summary>
    public void CheatWin()
    {
        level!.CheatWin();
        PlayStep = LevelPlayStep.JammingTime;
        Engine.setCheatRoundEnd();
        SaveLevelWinData();
        StartRoutine(EndAWinningGame(0));
    }

    /// <summary>The robot plays no more, and leaves the level to the player as it is.</summary>
    public void CheatLevelOverRobot() => OnRoundEnded();

    /// <summary>The level is lost, and can be tried again.</summary>
    public void CheatRestart()
    {
        LevelEndWithFailure();
        EndLevelThenShowStartBox();
    }

    /// <summary>Where every cell leads.</summary>
    public void CheatShowDirection()
    {
        if (_dirGuide == null)
        {
            _dirGuide = new SceneObject("DirectionController", board).Add<DirectionGuide>();
            _dirGuide.Pause();
        }
        _dirGuide.CheatShowDirection();
    }

    /// <summary>Any move that does something pulses. False when there is none.</summary>
    public bool CheatShowHint()
    {
        if (Engine.GetRandomSwapablePairs(Engine.grid, Engine.grid.activeRange) is not { } pair) return false;
        StopGuideActions();
        _swapHintPair = pair;
        ShowSwapHintAnim();
        return true;
    }

    /// <summary>The pieces are dealt anew.</summary>
    public bool CheatShuffle()
    {
        StopGuideActions();
        GamePlayTracker.Instance.TrackDealing();
        return DoShuffle();
    }
}
