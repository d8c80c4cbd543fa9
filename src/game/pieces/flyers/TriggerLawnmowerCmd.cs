/*
 * Drives a lawnmower along a straight path, clearing cells a little ahead of it and keeping pieces
 * from falling in there. The constructor finds the path and already locks its first cells. Update
 * waits a moment, then calls Run each frame, which places the view, sweeps the path and ends the
 * command when the time is up. Locks are released as the mower passes and Done releases the rest,
 * so a command once constructed must reach Done.
 */
using WqKit;

namespace Brisklume;

/// <summary>A lawnmower drives straight on to the edge of the board, and clears what lies in its way.</summary>
public sealed class TriggerLawnmowerCmd : PieceCommand
{
    const float DELAY_TIME_BEFORE_RUN = 0.3f, AVERAGE_TIME_ONE_CELL = 0.2f, MIN_RUN_TIME = 0.6f, MAX_RUN_TIME = 1.6f, FadeTime = 0.4f, CollectAhead = 0.18f;

    /// <summary>So many cells before it pieces are drawn in, and nothing falls.</summary>
    const float VACUUM_LEAD_CELLCOUND = 1.6f;
    const int PRE_LOCK_CELL_MOVE_COUNT = 3;

    /// <summary>It gathers way. From 0 to 1.</summary>
    static readonly Curve moveSpeedCurve = new(new CurveKey(0, 0, 0.4f, 0.4f), new CurveKey(1, 1, 1.3f, 1.3f));

    readonly ElementModel _element;
    readonly ElementLawnmower? _lawnmower;
    readonly PathCellConfig[] _path;
    readonly Vector2 _begin, _way;
    readonly float _moveTime;
    float _passTime;
    bool _runs, _collected;

    public TriggerLawnmowerCmd(ElementModel element)
    {
        (_element, _lawnmower) = (element, ViewOf(element) as ElementLawnmower);
        _path = FindPath();
        (_begin, _way) = (new(element.col, element.row), DirectionUtil.dirToV2(element.direction) * _path.Length);
        // Two cells would take 0.4 s and are stretched to 0.6 s, five take 1 s, and nine are cut
        // from 1.8 s to 1.6 s.
        _moveTime = _path.Length == 0 ? 0 : Math.Clamp(AVERAGE_TIME_ONE_CELL * _path.Length, MIN_RUN_TIME, MAX_RUN_TIME);
        LockCells(0);
    }

    /// <summary>It drives over holes, but stops on the last real cell.</summary>
    PathCellConfig[] FindPath()
    {
        if (_element.direction is not (Direction.Up or Direction.Down or Direction.Left or Direction.Right))
        {
            WqDebug.LogError("割草机方向不支持：" + _element.direction);
            return [];
        }
        var path = new List<PathCellConfig>();
        var (step, length) = (DirectionUtil.dirToV2(_element.direction), 0);
        for (var (row, col) = Next(_element.row, _element.col); _grid.IsValidCell(row, col); (row, col) = Next(row, col))
        {
            path.Add(new(_grid.GetCellAt(row, col)));
            // Holes are kept as entries without a cell, but the length grows only at a real one:
            // cell, hole, cell, hole gives a path of three.
            if (path[^1].Cell != null) length = path.Count;
        }
        return [.. path.Take(length)];

        (int, int) Next(int row, int col) => (row + (int)step.Y, col + (int)step.X);
    }

    public override void Start() => _lawnmower?.ShowRunAnim();

    public override void Update(float deltaTime)
    {
        if (isDone) return;
        _passTime += deltaTime;
        if (_runs) Run();
        else if (_passTime > DELAY_TIME_BEFORE_RUN)
        {
            (_runs, _passTime) = (true, 0);
            _lawnmower?.ShowRunEffect();
        }
    }

    void Run()
    {
        // The clamp brings the last frame to exactly 0, which the check for Done below needs. An
        // empty path has a run time of 0, so it skips the division and ends on the first Run.
        var left = MathF.Max(0, _moveTime - _passTime);
        var part = _moveTime > 0 ? moveSpeedCurve.Evaluate(1 - left / _moveTime) : 1;
        _lawnmower?.ShowOnItsWay(_begin + _way * part, MathF.Min(left / FadeTime, 1));
        Sweep(part * _path.Length);
        if (!_collected && left < CollectAhead) Collect();
        if (left == 0) Done();
    }

    /// <param name="driven">How many cells it has driven over.</param>
    void Sweep(float driven)
    {
        LockCells((int)driven);
        // At 2.5 cells driven, (int)(2.5 + 1.6) = 4, so cells 0 to 3 have been cleared while 2 to
        // 4 are locked. Clear hands out each cell once, so later frames pass over it; a chained
        // cell is used up the same way but left uncleared.
        for (var i = 0; i < _path.Length && i < (int)(driven + VACUUM_LEAD_CELLCOUND); i++)
            if (_path[i].Clear() is { HasChain: false } cell)
            {
                ViewOf(cell.element is { isElimLocked: false } element ? element : null)?.ShowMoveToLawnmowerAnim(_element.direction);
                _engine.ClearCell(cell, Engine.RecvDelay);
            }
    }

    /// <summary>Nothing falls into what lies just before it, nor out of there; what it has passed is open again.</summary>
    void LockCells(int driven)
    {
        for (var i = 0; i < _path.Length; i++)
            if (i < driven) _path[i].UnLockCell();
            else if (i < driven + PRE_LOCK_CELL_MOVE_COUNT) _path[i].LockCell();
    }

    void Collect()
    {
        _collected = true;
        var target = _engine.Collect(ItemType.Element, (int)ElementType.Lawnmower);
        if (target >= 0) _lawnmower?.ShowCollectAnim(target);
    }

    public override void Done()
    {
        _lawnmower?.Over();
        foreach (var cell in _path) cell.UnLockCell();
        base.Done();
    }

    /// <summary>A cell in the way, or a hole.</summary>
    sealed class PathCellConfig(CellModel? cell)
    {
        bool _isLocked, _isCleared;

        public CellModel? Cell => cell;

        public void LockCell()
        {
            // LockCells asks again every frame of the run; the flag matches each added locker with
            // just one removal, so the cell's lockers come out even.
            if (_isLocked) return;
            _isLocked = true;
            cell?.AddOneRecieveLocker();
            cell?.AddOneDropLocker();
        }

        public void UnLockCell()
        {
            if (!_isLocked) return;
            _isLocked = false;
            cell?.RemoveOneRecieveLocker();
            cell?.RemoveOneDropLocker();
        }

        /// <summary>Gives the cell once.</summary>
        public CellModel? Clear()
        {
            if (_isCleared) return null;
            _isCleared = true;
            return cell;
        }
    }
}
