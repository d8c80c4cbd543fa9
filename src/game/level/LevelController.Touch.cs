namespace Brisklume;

// What the player does on the board: tap two neighbours, drag a piece, tap a special one twice.
public sealed partial class LevelController
{
    const float DoubleTapTime = 1;

    /// <summary>The piece that was touched first, and the neighbour with which it is to change places.</summary>
    CellModel? _swapActiveCell, _swapPassiveCell;
    float _clickTime;

    /// <summary>The board is at rest and the player may act.</summary>
    public bool IsOperableBasically => Engine.isStable && !_isSwapping && _shuffleCmd == null && PlayStep == LevelPlayStep.Playing && _isDelayDone;

    /// <param name="checkRobot">Not while the robot plays, or a record.</param>
    public bool IsOperatable(bool checkRobot = true) => IsOperableBasically && level is null or { moves: > 0 } && !(checkRobot && (isReplay || LevelRobot.IsSimulating));

    CellModel? CellAt(Vector2 point) => level!.currGrid!.GetActiveCellAt((int)MathF.Floor(point.Y + 0.5f), (int)MathF.Floor(point.X + 0.5f));

    /// <summary>Touched while other pieces still moved.</summary>
    CellModel? _tooEarly;

    /// <summary>A piece that was taken too early can go by now, or it tugs at its place: nothing that a player does is lost without a sign.</summary>
    void AnswerEarlyTouch(Vector2 point)
    {
        if (_tooEarly is not { swapable: true } cell || CellAt(point) is not { } other || other == cell || PlayStep != LevelPlayStep.Playing) return;
        _tooEarly = null;
        if (IsOperatable())
        {
            if (TutorManager.Instance!.IsAllowMove(cell)) (_swapActiveCell, _swapPassiveCell) = (cell, null);
            return;
        }
        var (dRow, dCol) = (Math.Sign(other.row - cell.row), Math.Sign(other.col - cell.col));
        if (cell.element is { isMoving: false }) Animate(cell, view => view.ShowBorderBlockAnim(dRow != 0 ? new(0, dRow) : new(dCol, 0)));
        SoundManager.SwapFail();
    }

    void OnTouchBegan(Vector2 point)
    {
        _tooEarly = null;
        if (!IsOperatable())
        {
            _tooEarly = CellAt(point);
            return;
        }
        var cell = CellAt(point);
        if (!TutorManager.Instance!.IsAllowMove(cell)) return;
        if (bottomBar.Alive()?.UsingProps(cell) == true)
        {
            _swapActiveCell = null;
            return;
        }
        HideSelectAnim();
        var again = cell != null && cell == _swapActiveCell && TimeCount - _clickTime < DoubleTapTime;
        _clickTime = TimeCount;
        if (again && Engine.TriggerBombByClick(cell))
        {
            TellOfMoves(-1, TrackAddFiveDetailActionType.UseOneStep);
            TutorManager.Instance.TutoDone();
            AddLevelPlayCount();
            _swapActiveCell = null;
            return;
        }
        if (cell is not { swapable: true }) _swapActiveCell = null;
        else if (_swapActiveCell is { } first && cell.pos.DistanceTo(first.row, first.col) == 1 && TutorManager.Instance.IsAllowMove(first, cell)) _swapPassiveCell = cell;
        else _swapActiveCell = cell;
        if (cell is { swapable: true }) currGridView?.GetElement(cell.element)?.ShowTouched();
    }

    /// <summary>A piece follows the mouse into the next cell at once; a slanted way goes up or down.</summary>
    void OnTouchMoved(Vector2 point)
    {
        PutBackEnlarged();
        AnswerEarlyTouch(point);
        if (!IsOperatable() || _swapActiveCell is not { } active || CellAt(point) is not { } cell) return;
        var from = _swapPassiveCell ?? active;
        var (dRow, dCol) = (Math.Sign(cell.row - from.row), Math.Sign(cell.col - from.col));
        if (dRow != 0) dCol = 0;
        if (dRow == 0 && dCol == 0 || level!.currGrid!.GetActiveCellAt(from.row + dRow, from.col + dCol) is not { swapable: true } target || !TutorManager.Instance!.IsAllowMove(from, target)) return;
        (_swapActiveCell, _swapPassiveCell) = (from, target);
        DoSwap();
    }

    void OnTouchEnded(Vector2 point)
    {
        PutBackEnlarged();
        if (_swapPassiveCell == null && CellAt(point) is { } cell) ShowTapped(cell);
        if (!IsOperatable() || _swapActiveCell == null) return;
        if (_swapPassiveCell != null) DoSwap();
        else currGridView?.ShowSelect(_swapActiveCell);
    }

    /// <summary>Each thing answers in its own way. Nobody can touch what lies behind a closed curtain.</summary>
    void ShowTapped(CellModel cell)
    {
        if (cell.curtain is { isOpen: false }) currGridView?.ShakeCurtain(cell);
        else if (cell.element is { } element)
        {
            currGridView?.GetElement(element)?.OnClick();
            if (cell.obstacle != null) currGridView?.GetObstacle(cell.obstacle)?.OnClick();
            SoundManager.PlayTapOnElementSound(element.type);
        }
    }

    public void HideSelectAnim() => currGridView?.HideSelect();

    const float EnlargedSize = 2, EnlargedNearer = 2;

    (Element View, Vector3 Scale, Vector3 Position)? _enlarged;

    /// <summary>A piece that is held for a while is seen large, before all others.</summary>
    void OnLongPressed(Vector2 point)
    {
        if (!IsOperatable() || CellAt(point) is not { swapable: true } cell || bottomBar.Alive()?.UsingProps(cell) == true) return;
        if (currGridView?.GetElement(cell.element) is not { } view) return;
        PutBackEnlarged();
        _enlarged = (view, view.Object.LocalScale, view.Object.LocalPosition);
        view.Object.LocalScale = new(EnlargedSize, EnlargedSize, 1);
        view.Object.LocalPosition -= new Vector3(0, 0, EnlargedNearer);
    }

    void PutBackEnlarged()
    {
        if (_enlarged is { } held && held.View.Alive() != null) (held.View.Object.LocalScale, held.View.Object.LocalPosition) = (held.Scale, held.Position);
        _enlarged = null;
    }
}
