namespace Brisklume;

// Falling and refill: which piece moves where next. Pieces follow the streams of the board; only where nothing can come along its own
// stream does one slide in from the side.
public sealed partial class Engine
{
    const int MostSteps = 10000;

    /// <summary>A piece that moves on by one cell; out of a generator, the cell that made it.</summary>
    readonly record struct MoveElementInfo(ElementModel Element, CellModel TargetCell, Vector2 Direction, CellModel? GeneratorCell = null);

    /// <summary>By generator, the pieces that are still inside it.</summary>
    readonly Dictionary<CellModel, List<MoveElementCmd>> _newElems = [];

    /// <summary>Cells that nothing can reach from behind in this frame.</summary>
    readonly List<CellModel> _cellsWaitingForFlank = [];

    readonly Dictionary<CellModel, bool> _arrivals = [];

    ElemMoveSpeedController? _speed;

    /// <summary>How fast pieces fall now. It belongs to the level, if there is one.</summary>
    public ElemMoveSpeedController MoveSpeed => LevelController.current.Alive()?.elemMoveSpeedController ?? (_speed ??= new());

    /// <summary>
    /// Walks each stream from its end to its head. A cell that a piece leaves is open at once, and so the whole column above a hole
    /// begins to fall in one frame.
    /// </summary>
    void NewMoveElements()
    {
        if (_grid == null) return;
        foreach (var queue in _newElems.Values)
            while (queue.Count > 0 && queue[0].isGenCellArrived) queue.RemoveAt(0);
        _cellsWaitingForFlank.Clear();

        var steps = 0;
        foreach (var tail in _grid.tails)
            for (var cell = tail; cell is { enable: true }; cell = cell.prev)
            {
                if (++steps > MostSteps)
                {
                    Log.Error("dead loop New Move Elements");
                    return;
                }
                if (cell.isAllowReceive && FindPrevMovableElement(cell) is { } move) MoveElement(move);
            }
        foreach (var cell in _cellsWaitingForFlank)
            if (FindFlankElement(cell) is { } move) MoveElement(move);
    }

    void MoveElement(MoveElementInfo move)
    {
        move.TargetCell.WaitToReceive();
        if (move.GeneratorCell is not { } generator)
        {
            _grid!.GetCellAt(move.Element.position)?.AllowToReceive();
            AddCommand(new MoveElementCmd(this, move.Element, move.Direction, move.TargetCell, null, new(move.Element.col, move.Element.row)));
            return;
        }
        // Those that leave one generator in quick succession line up behind each other.
        if (!_newElems.TryGetValue(generator, out var queue)) _newElems[generator] = queue = [];
        var (dRow, dCol) = ((int)move.Direction.Y, (int)move.Direction.X);
        var from = queue.Count > 0 ? queue[^1].currViewPos - move.Direction : new Vector2(generator.col - dCol, generator.row - dRow);
        if (queue.Count > 0) move.Element.SetPosition(queue[^1].currRow - dRow, queue[^1].currCol - dCol);
        else move.Element.SetPosition(generator.row - dRow, generator.col - dCol);
        currGridView?.AddItem(AssetUtility.CreateElement(move.Element));
        var command = new MoveElementCmd(this, move.Element, move.Direction, move.TargetCell, generator, from);
        AddCommand(command);
        queue.Add(command);
    }

    /// <summary>What comes into a cell along its stream: the piece behind it, or a new one. If nothing ever can, the cell waits for one from the side.</summary>
    MoveElementInfo? FindPrevMovableElement(CellModel target)
    {
        if (target.prev is { } prev)
        {
            if (prev.isWaitReceive) return null;
            if (!prev.isBlockMove && !_grid!.IsBorderBlock(prev, target))
                return prev is { moveable: true, element: { isDead: false } element, isDropLocked: false } ? new(element, target, prev.direction) : null;
        }
        else if (target.HasGenerator && !_grid!.IsBorderBlock(target, forward: false))
            return _level?.GenerateOneElement(target) is { } element ? new(element, target, target.direction, target) : null;
        _cellsWaitingForFlank.Add(target);
        return null;
    }

    /// <summary>A piece that slides into the cell, or into one further down its stream.</summary>
    MoveElementInfo? FindFlankElement(CellModel cell)
    {
        _arrivals.Clear();
        for (var steps = 0; steps < MostSteps; steps++)
        {
            if (GetSideSlideInCell(cell) is { } source)
                return new(source.element!, cell, new(cell.col - source.col, cell.row - source.row));
            if (WillAnyElementMoveTo(cell, cell, MostSteps - 1) || cell.next is not { isAllowReceive: true } next) return null;
            cell = next;
        }
        return null;
    }

    CellModel? GetSideSlideInCell(CellModel target)
    {
        var (first, second) = GetAllSideSlideInCells(target);
        return first == null ? second : second == null || Rng.Value < 0.5f ? first : second;
    }

    /// <summary>The two cells diagonally behind, as far as a piece may slide in from there.</summary>
    (CellModel? first, CellModel? second) GetAllSideSlideInCells(CellModel target)
    {
        var (dCol, dRow) = ((int)target.direction.X, (int)target.direction.Y);
        var (a, b) = dCol != 0
            ? (_grid!.GetCellAt(target.row - 1, target.col - dCol), _grid.GetCellAt(target.row + 1, target.col - dCol))
            : (_grid!.GetCellAt(target.row - dRow, target.col - 1), _grid.GetCellAt(target.row - dRow, target.col + 1));

        // Nothing slides over the edge of what is visible, if the other side does as well.
        var (inA, inB, inTarget) = (_grid.IsActiveCell(a), _grid.IsActiveCell(b), _grid.IsActiveCell(target));
        return (inA == inB || inA == inTarget ? MaySlide(a) : null, inA == inB || inB == inTarget ? MaySlide(b) : null);

        CellModel? MaySlide(CellModel? source) =>
            source != null && IsSlideInCellValid(source, target) && !source.Reverse && !ClimbsBack(source.element!, target) ? source : null;
    }

    /// <summary>A piece never comes back into a stream above where it has been.</summary>
    static bool ClimbsBack(ElementModel element, CellModel target) => element.GetMinPosWeight(target) is >= 0 and var reached && reached < target.posWeight;

    bool IsSlideInCellValid(CellModel source, CellModel target) =>
        source is { moveable: true, isDropLocked: false }
        && !_grid!.IsBorderBlock(source, target)
        && !(source.next is { isEmpty: true } own && !_grid.IsBorderBlock(source, own))
        && target.HasValidDirectionTobeSlideBy(source);

    /// <summary>Whether anything is still on its way to a cell along its stream.</summary>
    bool WillAnyElementMoveTo(CellModel target, CellModel start, int budget)
    {
        if (budget <= 0)
        {
            Log.Error($"WillAnyElementMove dead loop startCell:{start.pos}");
            return false;
        }
        if (_arrivals.TryGetValue(target, out var known)) return known;
        return _arrivals[target] = target.prev is { } prev && !_grid!.IsBorderBlock(target, forward: false) && !_grid.IsBorderBlock(prev, forward: true)
            && !prev.isBlockMove && Brings(prev);

        bool Brings(CellModel from)
        {
            if (from.isWaitReceive || from.generatorEnable && !_grid.IsBorderBlock(from, forward: false)) return true;
            if (from is { moveable: true, isDropLocked: false }) return !from.Reverse && !ClimbsBack(from.element!, target);
            return WillAnyElementMoveTo(from, start, budget - 1);
        }
    }

    /// <summary>Where a music note may go next on its way to an exit.</summary>
    public List<CellModel> GetNextCellsForMusicNote(CellModel cell)
    {
        var (dCol, dRow) = ((int)cell.direction.X, (int)cell.direction.Y);
        var next = new List<CellModel>(3);
        if (cell.isFill)
        {
            Add(_grid!.GetActiveCellAt(cell.row - dRow, cell.col - dCol));
            return next;
        }
        var ahead = _grid!.GetActiveCellAt(cell.row + dRow, cell.col + dCol);
        Add(cell.next ?? (ahead is { isFill: true } ? ahead : null));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            if ((dCol != 0 ? _grid.GetActiveCellAt(cell.row + side, cell.col + dCol) : _grid.GetActiveCellAt(cell.row + dRow, cell.col + side)) is { isFill: false } diagonal)
                next.Add(diagonal);
        return next;

        void Add(CellModel? to)
        {
            if (to != null) next.Add(to);
        }
    }

    /// <summary>The longer a round cascades, the faster everything falls.</summary>
    void UpdateElementMoveSpeedInfo()
    {
        var times = round.collapseTimes + round.jammingTimeAutoBombTimes;
        if (times <= 3) return;
        var most = 1.3f;
        if (PlayStep == LevelPlayStep.JammingTime)
        {
            most = 1.5f;
            _level?.itemGeneratorManager?.EnableCommonGenerator();
            // With few colours a board could go on for ever by itself. Most bonuses have nearly ended before others come.
            if (times > 7) _level?.itemGeneratorManager?.AddOneColor();
        }
        MoveSpeed.UpdateSpeed(MathF.Min(1 + 0.1f * (times - 3), most));
    }
}
