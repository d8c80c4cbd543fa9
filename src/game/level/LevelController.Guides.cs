/*
 * Helps while the board is idle, through two waiting routines: SwapHint points out a move, and
 * IdleHint makes cotton candy glitter. StartGuideActions ends what still runs before it starts
 * both anew; StopGuideActions stops them and puts hinted pieces to rest. They share _swapHintPair,
 * which ends the search once it is set, and _hintedCells, which remembers the cells to be calmed.
 */
using System.Collections;

namespace Brisklume;

// Help for a player who hesitates.
public sealed partial class LevelController
{
    Routine? _swapHint, _fullyIdle;
    SwapablePair? _swapHintPair;
    readonly List<CellModel> _hintedCells = [];

    /// <summary>Only in levels that show where pieces fall.</summary>
    DirectionGuide? _dirGuide;

    void StartGuideActions()
    {
        if (currGridView == null) return;
        StopGuideActions();
        // Checked after the stop, so that hints begun earlier do not run on into a lesson.
        if (TutorManager.isTutorAct) return;
        _dirGuide?.Resume();
        _swapHint = StartRoutine(SwapHint());
        _fullyIdle = StartRoutine(IdleHint());
    }

    void StopGuideActions()
    {
        _dirGuide?.Pause();
        _swapHint?.Stop();
        _fullyIdle?.Stop();
        (_swapHint, _fullyIdle) = (null, null);
        HideSwapHintAim();
        _swapHintPair = null;
    }

    /// <summary>The best move pulses; on a board without any, the best bomb.</summary>
    IEnumerator SwapHint()
    {
        // A hinted bomb leaves the pair null, so it is shown again after each interval; a found
        // pair ends the loop.
        while (_swapHintPair == null)
        {
            yield return Wait.Seconds(GameConfig.HINT_INTERVAL);
            if (!IsOperatable()) continue;
            if (Engine.GetAllSwapablePairs(Engine.grid.activeRange) is [var best, ..])
            {
                _swapHintPair = best;
                ShowSwapHintAnim();
            }
            else if (Engine.grid.GetSortedBombs() is [var bomb, ..]) Animate(bomb, static view => view.ShowHintAnim(default));
        }
    }

    void ShowSwapHintAnim()
    {
        if (_swapHintPair is not { } pair) return;
        var (active, passive) = (pair.activeCell, pair.passiveCell);
        _hintedCells.Clear();
        _hintedCells.Add(active);
        if (pair.type is SwapType.Square_Normal or SwapType.Striped_Normal or SwapType.Cross_Normal)
        {
            Animate(active, static view => view.ShowHintAnim(default));
            return;
        }
        // The vector is the step to the partner: from column 2 to 3 in the same row it is (1, 0).
        Animate(active, view => view.ShowHintAnim(new(passive.col - active.col, passive.row - active.row)));
        foreach (var cell in pair.activeMatchInfo?.matchCells ?? [passive])
        {
            // With match info the passive cell is left out, as its piece is the one to be moved
            // away; without it, that cell is the whole list.
            if (_hintedCells.Contains(cell) || pair.activeMatchInfo != null && cell == passive) continue;
            _hintedCells.Add(cell);
            Animate(cell, static view => view.ShowHintAnim(default));
        }
    }

    void HideSwapHintAim()
    {
        foreach (var cell in _hintedCells) Animate(cell, static view => view.ShowStillAnim());
        _hintedCells.Clear();
    }

    /// <summary>Cotton candy glitters now and then. That is only looked at, so it takes none of the game's chance.</summary>
    IEnumerator IdleHint()
    {
        if (Engine.GetActiveCells(Engine.grid, static c => c is { available: true, element.isCottonCandy: true }, false, int.MaxValue) is not { } cells) yield break;
        Rng.OfLooks.Shuffle(cells);
        for (var i = 0; ;)
        {
            yield return Wait.Seconds(3);
            // 30 of 100 values pass, so with a try every 3 seconds a glitter comes about every 10.
            if (Rng.OfLooks.Next(100) >= 30) continue;
            var cell = cells[i++ % cells.Length];
            // The cells were gathered when the routine began; the candy may have gone since.
            if (cell.element is { isCottonCandy: true }) EffectController.current?.ShowCottonGlitter(cell.row, cell.col);
        }
    }
}
