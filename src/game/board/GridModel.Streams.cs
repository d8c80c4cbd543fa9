using WqKit;

namespace Brisklume;

// Pieces fall along streams: chains of cells from a head, which mostly makes new pieces, to a tail. Each cell on which pieces can rest
// belongs to one; shafts are passed, and belong to none.
public sealed partial class GridModel
{
    /// <summary>Where the streams begin and end that were built last.</summary>
    public List<CellModel> heads { get; } = [];
    public List<CellModel> tails { get; } = [];

    /// <summary>Builds the streams of a part of the board anew.</summary>
    public void ResetStreams(GridRange part)
    {
        foreach (var cell in CellsOf(part))
        {
            Unlink(cell.prev, cell);
            Unlink(cell, cell.next);
            (cell.root, cell.inDirection) = (null, default);
        }
        UpdateStreaming(part);
        InitPosWeights();
    }

    static void Unlink(CellModel? cell, CellModel? next)
    {
        if (cell == null || next == null) return;
        (cell.next, next.prev) = (null, null);
    }

    void UpdateStreaming(GridRange part)
    {
        heads.Clear();
        tails.Clear();
        foreach (var cell in generators)
        {
            if (IsNone(cell.direction)) cell.generatorEnable = false;
            else if (part.Contains(cell.pos))
            {
                cell.generatorEnable = true;
                if (cell.root == null) CreateStreamingFromHead(cell, part);
            }
        }
        InitStreamingsForUnlinkedCells(part);
    }

    /// <summary>Cells that no generator feeds have streams as well. In each column the upper one begins.</summary>
    void InitStreamingsForUnlinkedCells(GridRange part)
    {
        var undecided = new List<CellModel>();
        for (var col = part.minCol; col <= part.maxCol; col++)
            for (var row = part.maxRow; row >= 0; row--)
            {
                if (GetCellAt(row, col) is not { available: true, prev: null, next: null } cell) continue;
                if (IsNone(cell.direction)) undecided.Add(cell);
                else CreateStreamingFromHead(cell, part);
            }
        foreach (var cell in undecided)
        {
            if (cell is not { prev: null, next: null }) continue;
            cell.ChangeDirection(DirectionUtil.dirToV2(cell.isFill ? Direction.Up : Direction.Down));
            CreateStreamingFromHead(cell, part);
        }
    }

    void CreateStreamingFromHead(CellModel head, GridRange part)
    {
        AddHead(head);
        head.root = head;
        var cell = head;
        while (FindNext(cell, part) is { } next)
        {
            if (next.prev != null && !HandleStreamConflict(cell, next)) return;

            if (IsNone(next.direction)) next.ChangeDirection(cell.direction);
            (next.prev, cell.next) = (cell, next);
            // A stream that was built before goes on from this one.
            if (next.root != null) heads.Remove(next);
            next.root = head;
            cell = next;
        }
        AddTail(cell);
    }

    /// <summary>The cell into which a stream flows, or none where it ends.</summary>
    CellModel? FindNext(CellModel cell, GridRange part)
    {
        var step = cell.direction;
        var next = cell.isInTeleporter ? GetPortalByCell(cell)!.teleOut
            : part.Contains(cell.row + (int)step.Y, cell.col + (int)step.X) ? GetCellByDirection(cell.row, cell.col, step) : null;
        if (next is { enable: true, isShaft: true })
        {
            next = GetCellThroughShafts(next, step);
            if (next != null && !IsNone(next.rawDirection) && next.rawDirection != step) next.inDirection = step;
        }
        if (next is not { enable: true } || next.isFill != cell.isFill) return null;
        if (!cell.isInTeleporter && Vector2.Dot(next.direction, step) == -1) return null;
        if (next.HasGenerator && next.direction != step) return null;
        return IsUpstream(next, cell) ? null : next;
    }

    /// <summary>Whether a stream has already passed a cell: portals can lead back.</summary>
    static bool IsUpstream(CellModel passed, CellModel cell)
    {
        if (passed.root != cell.root) return false;
        for (CellModel? before = cell; before != null; before = before.prev)
            if (before == passed) return true;
        return false;
    }

    /// <summary>
    /// Another stream already flows into the next cell. If it comes from the side, this one takes over, or else the next cell begins a stream
    /// of its own. Tells whether this one goes on.
    /// </summary>
    bool HandleStreamConflict(CellModel cell, CellModel next)
    {
        var other = next.prev!;
        if (other == cell) return true;
        if (other.direction != next.direction)
        {
            Unlink(other, next);
            AddTail(other);
            if (next.direction == cell.direction) return true;
            next.root = next;
            AddHead(next);
        }
        AddTail(cell);
        return false;
    }

    void AddHead(CellModel cell)
    {
        if (!heads.Contains(cell)) heads.Add(cell);
    }

    void AddTail(CellModel cell)
    {
        if (!tails.Contains(cell)) tails.Add(cell);
    }

    /// <summary>Numbers the cells of each stream from its end. Pieces then know how far they have come.</summary>
    public void InitPosWeights()
    {
        foreach (var tail in tails)
        {
            var weight = 0;
            for (CellModel? cell = tail; cell != null; cell = cell.prev)
            {
                cell.posWeight = weight++;
                if (cell.element is { isMovable: true } element) element.InitMinPosWeights(cell);
            }
        }
    }

    /// <summary>The first cell beyond the shafts that lie in a direction, or none.</summary>
    public CellModel? GetCellThroughShafts(CellModel? cell, Vector2 step)
    {
        while (cell is { enable: true } && (cell.isShaft || cell.couldBeCross) && !IsNone(step)) cell = GetCellByDirection(cell.row, cell.col, step);
        return cell;
    }

    static bool IsNone(Vector2 step) => step == default;

    /// <summary>The fairy went on, and its way is free.</summary>
    public void OnFairyMoveDone() => ResetStreams(range);
}
