using WqKit;

namespace Brisklume;

// A round: what happens in each frame, in which order, and when the board counts as settled.
public sealed partial class Engine
{
    const float EndBombsDelay = 0.3f, LeastCameraDelay = 1;

    /// <summary>Matches and eliminated pieces since the combo banner was last shown.</summary>
    int _comboMatchCount, _comboElimCount;
    (int Size, int Round) _praised;

    /// <summary>Matches eliminated in this round.</summary>
    public int matchCount { get; private set; }

    public void Run()
    {
        (_comboMatchCount, _comboElimCount) = (0, 0);
        round.Start();
        state = EngineState.RoundRunning;
    }

    /// <summary>Something unsettles the board: a round begins, unless one is running.</summary>
    void Unsettle()
    {
        _isStable = false;
        if (!isRoundRunning) Run();
    }

    public void Stop()
    {
        EndRound();
        state = EngineState.RoundEnded;
        _replaceList.Clear();
        _miceHelper.ClearWildMouse();
        ClearClaims();
        currGridView?.ResetElementZOrders();
    }

    /// <summary>What is under way in this round comes to its end, but whatever could match or go off after that stays as it is.</summary>
    public void EndSoon() => round.isEnding = isRoundRunning;

    /// <summary>
    /// A frame. What is started keeps the commander busy, so the later steps are reached again only once all of it is finished.
    /// The board is settled when none of them has anything left to start.
    /// </summary>
    void StepRound(float deltaTime)
    {
        _commander.Update(deltaTime);
        HandleThingsForExits();
        NewMoveElements();
        HandleMoveDoneElements();
        _miceHelper.Update();
        if (!_commander.isEmpty) return;

        _elimChecker.Refresh();
        if (!round.isEnding && (Cascade() || EndBombsGoOff())) return;
        var complete = _level is { isComplete: true };
        if (!complete && CheckStableStateBasedTasks()) return;
        if (PlayStep == LevelPlayStep.Playing && TriggerCameraTrack(ShowCombo())) return;
        if (!complete && !round.isCameraMoved && BlockersTakeTurns()) return;
        Settle();
    }

    bool Cascade()
    {
        if (_grid == null || !CheckCollapseable(_grid)) return false;
        UpdateElementMoveSpeedInfo();
        return true;
    }

    /// <summary>In the bonus at the end of a won level every special piece goes off, also those that were only just made.</summary>
    bool EndBombsGoOff()
    {
        if (_level is not { isComplete: true } || !FindExistBombs() || PlayStep != LevelPlayStep.JammingTime) return false;
        round.jammingTimeAutoBombTimes++;
        UpdateElementMoveSpeedInfo();
        TriggerJammingBomb(EndBombsDelay, [.. _existBombs]);
        return true;
    }

    bool BlockersTakeTurns() =>
        round.isSwapDoneThisRound ? CheckRoundEndTasks() : round.isUsedPropThisRound && CheckRoundEndTasksUseProp();

    void Settle()
    {
        if (!_isStable)
        {
            _grid?.lampRoads?.CheckLightRoadLinked();
            GamePlayTracker.Instance.TrackGridState(_grid, _level);
        }
        isStable = true;
        ModelBinder.OnPropChanged(GenerateConditionElim.ON_GRID_STABLE, null);
    }

    /// <summary>Praise that comes with every other move means nothing: for so many rounds only a larger word follows.</summary>
    const int PraisePause = 5;

    static readonly string[] Praises = ["", "small", "middle", "big"];

    /// <summary>Praises a long cascade. How long the banner takes.</summary>
    float ShowCombo()
    {
        var seconds = 0f;
        var lost = _level is { isComplete: false, moves: <= 0 };
        if (!lost && LevelController.current.Alive() is { inTutor: false, LevelFailState: LevelFailReason.None } level)
        {
            var size =
                _comboMatchCount > 7 || _comboElimCount >= 24 ? 3 :
                _comboMatchCount > 5 || _comboElimCount >= 18 ? 2 :
                _comboMatchCount > 3 || _comboElimCount >= 12 ? 1 : 0;
            if (size > _praised.Size || size > 0 && round.step - _praised.Round > PraisePause)
            {
                _praised = (size, round.step);
                seconds = level.ShowCombAnim(Praises[size]);
            }
            if (CheatPanel.comboAnim is { Length: > 0 } forced) seconds = level.ShowCombAnim(forced);
        }
        (_comboMatchCount, _comboElimCount) = (0, 0);
        return seconds;
    }

    /// <summary>Goes on to the next part of the board when the targets of this one are met.</summary>
    bool TriggerCameraTrack(float delay)
    {
        if (_level?.currGrid is not { } grid || grid.cameraInfo.GetNextSegment(grid) is not { } next) return false;
        round.isCameraMoved = true;
        delay = MathF.Max(delay, LeastCameraDelay);
        var camera = new CameraMoveCmd(LevelController.current!.gridCamera, next);
        AddCommand(camera, delay);
        if (_level.keepBombsToNextBoard) AddCommand(new TransferSpeicalPiecesCmd(grid, _unmatcher, camera, next.cellRangeBelongToThisPoint), delay);
        return true;
    }

    void EndRound()
    {
        if (round.isSwapDoneThisRound) currGridView?.GetShip()?.OnRoundEnded();
        if (LevelLog is { } log)
        {
            if (round.isAnyBombExploded) log.bombRound++;
            log.continuousElim[Math.Min(round.collapseTimes, log.continuousElim.Length - 1)]++;
        }
        round.End();
        matchCount = 0;
    }

    /// <summary>What flying pieces and colour bombs have claimed is free again. It is kept for all of them together, so a new level clears it as well.</summary>
    static void ClearClaims()
    {
        ElimFishCmd.ClearFishMarkedCells();
        ElimFireWorkCmd.ClearMarkedCells();
        ElimColorCmd.Reset();
        SquareElementShakeCmd.Reset();
    }
}
