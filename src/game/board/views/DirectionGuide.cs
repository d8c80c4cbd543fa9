/*
 * Switches between two phases with one timer: waiting for DIR_INTERVAL, then guiding for as long
 * as the arrows need. At the start of guiding, Guide follows each stream from its head and starts
 * one ShowArrow routine per cell, each a little later than the one before. CheatShowDirection
 * stands apart from the timer and marks all directed cells at once.
 */
using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>Every few seconds arrows run along the streams, from where pieces come in to where they end up.</summary>
public sealed class DirectionGuide : Component
{
    const float FirstAfter = 3, BetweenArrows = 0.2f, LastArrow = 1, Depth = -10, MakersSeconds = 8;

    bool _isRunning = true, _isGuiding;
    /// <summary>
    /// The wait starts partly used up: with an interval of 10 it begins at 7, so the first arrows
    /// come after 3 seconds. A shorter interval than 3 is waited out in full.
    /// </summary>
    float _guidingTime, _timeCount = MathF.Max(GameConfig.DIR_INTERVAL - FirstAfter, 0);

    static GridModel? Board => LevelController.current?.level?.currGrid;

    public void Pause() => _isRunning = false;
    public void Resume() => _isRunning = true;

    protected override void OnUpdate()
    {
        // A pause holds only the waiting phase and keeps the time already counted; guiding that
        // has begun runs to its end.
        if (!_isGuiding && !_isRunning) return;
        _timeCount += Clock.Delta;
        if (_timeCount < (_isGuiding ? _guidingTime : GameConfig.DIR_INTERVAL)) return;
        _timeCount = 0;
        _isGuiding = !_isGuiding;
        if (_isGuiding) Guide();
    }

    void Guide()
    {
        // If no stream qualifies this stays 0, and guiding ends at the next update.
        _guidingTime = 0;
        foreach (var head in Board?.heads ?? [])
        {
            if (!head.HasGenerator || head.next == null) continue;
            var cells = 0;
            // Relies on next reaching null in the end; a ring of cells would keep this loop going
            // for ever.
            for (var cell = head; cell != null; cell = cell.next) StartRoutine(ShowArrow(cell, cells++ * BetweenArrows));
            // The longest stream decides: with 5 cells the last arrow starts after 0.8 seconds,
            // which gives 1.8.
            _guidingTime = MathF.Max(_guidingTime, (cells - 1) * BetweenArrows + LastArrow);
        }
    }

    IEnumerator ShowArrow(CellModel cell, float delay)
    {
        // A cell left out here still uses up its step of the delay, so the arrows behind it keep
        // their time.
        if (cell.direction == default || Board?.IsActiveCell(cell) != true) yield break;
        yield return Wait.Seconds(delay);
        if (NewArrow(cell) is not { } arrow) yield break;
        arrow.SetAlpha(0);
        arrow.RunActions(new WqFadeIn(0.2f), new WqDelayTime(0.1f), new WqFadeOut(0.2f), new WqDestroy(0));
    }

    SceneObject? NewArrow(CellModel cell)
    {
        if (AssetUtility.InstantiatePrefab("Level/Grid/arrow_down") is not { } arrow) return null;
        arrow.SetParent(Object, keepWorld: false);
        GridMask.MaskObject(arrow, true);
        arrow.LocalPosition = new(cell.col, cell.row, Depth);
        // The picture points down, so down needs no turn.
        arrow.LocalAngles = new(0, 0, DirectionUtil.v2ToDir(cell.direction) switch { Direction.Up => 180, Direction.Left => -90, Direction.Right => 90, _ => 0 });
        return arrow;
    }

    /// <summary>For makers: where every cell leads. Streams begin with a wide arrow and end with a tall one.</summary>
    public void CheatShowDirection()
    {
        if (Board is not { } board) return;
        foreach (var cell in new ActiveCellWalk(board))
        {
            if (cell.direction == default) continue;
            if (DirectionUtil.v2ToDir(cell.direction) is not (>= Direction.Up and <= Direction.Right))
                WqDebug.LogError($"Cell{cell.pos} has wrong direction:{cell.direction}");
            if (NewArrow(cell) is not { } arrow) continue;
            arrow.Name = $"cheatArrow_r{cell.row}c{cell.col}";
            arrow.LocalScale = new(board.heads.Contains(cell) ? 2 : 1, board.tails.Contains(cell) ? 2 : 1, 1);
            // Generators are lime when enabled and red when not. Elsewhere, white marks a cell
            // that has a direction though its rawDirection is empty, and cyan one where
            // rawDirection is set.
            if (arrow.Get<Sprite>() is { } sprite)
                sprite.Color = cell.HasGenerator ? cell.generatorEnable ? new(0.6f, 1, 0) : new(1, 0, 0) : cell.rawDirection == default ? Color.White : new(0, 1, 1);
            arrow.Destroy(MakersSeconds);
        }
    }
}
