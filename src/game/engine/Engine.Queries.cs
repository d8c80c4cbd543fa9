using WqKit;

namespace Brisklume;

// Looking for cells. What finds nothing answers none, not an empty list.
public sealed partial class Engine
{
    /// <summary>The visible cells from the bottom up, each row from the left.</summary>
    ActiveCellWalk ActiveCells() => new(_grid);

    /// <summary>Visible cells that pass, from the top row down, each row from the left; mixed if wanted, and no more than so many.</summary>
    public static CellModel[]? GetActiveCells(GridModel grid, CellFilter? filter, bool shuffle, int max)
    {
        var found = new List<CellModel>();
        var range = grid.activeRange;
        for (var row = range.maxRow; row >= range.minRow; row--)
            for (var col = range.minCol; col <= range.maxCol; col++)
                if (grid.GetActiveCellAt(row, col) is { } cell && (filter == null || filter(cell)))
                    found.Add(cell);
        return Take(found, shuffle, max);
    }

    public static CellModel[]? GetActiveCells(GridModel grid, ElementType type, ElementColor color, bool shuffle, int max) =>
        GetActiveCells(grid, c => c.element is { } e && e.type == type && (color == ElementColor.None || e.color == color), shuffle, max);

    /// <summary>Pieces of a kind that lie outside of what the camera shows.</summary>
    public static ElementModel[]? GetUnActiveCells(GridModel grid, ElementType type, ElementColor color, bool shuffle, int max)
    {
        var found = new List<ElementModel>();
        foreach (var row in grid.cells)
            foreach (var cell in row)
                if (cell?.element is { } e && e.type == type && (color == ElementColor.None || e.color == color) && e.position == cell.pos && !grid.IsActiveCell(cell))
                    found.Add(e);
        return Take(found, shuffle, max);
    }

    static T[]? Take<T>(List<T> found, bool shuffle, int max)
    {
        if (found.Count == 0) return null;
        if (shuffle) found.RandomShuffle();
        return [.. found.Take(max)];
    }

    /// <summary>The cells of the square around one, without its corners.</summary>
    /// <param name="amount">Above 0: no more than so many, chosen at random.</param>
    /// <param name="cornerSize">How many steps from a corner a cell has to be to count: 1 leaves out the corners alone.</param>
    public List<CellModel> GetAdjacentCells(int row, int col, int distance, int amount = 0, CellFilter? filter = null, bool includeSelf = false, bool includeCorner = false, int cornerSize = 1)
    {
        var found = new List<CellModel>();
        for (var dRow = -distance; dRow <= distance; dRow++)
            for (var dCol = -distance; dCol <= distance; dCol++)
            {
                if (dRow == 0 && dCol == 0 && !includeSelf) continue;
                var stepsToCorner = distance - Math.Abs(dRow) + distance - Math.Abs(dCol);
                if (!includeCorner && stepsToCorner < cornerSize) continue;
                if (_grid?.GetActiveCellAt(row + dRow, col + dCol) is { } cell && (filter == null || filter(cell))) found.Add(cell);
            }
        if (amount <= 0 || amount >= found.Count) return found;
        found.RandomShuffle();
        return found[..amount];
    }

    /// <summary>The first of them on which jam lies.</summary>
    public static CellModel? hasJamInCellArrays(params ReadOnlySpan<CellModel?> cells)
    {
        foreach (var cell in cells)
            if (cell is { hasJam: true }) return cell;
        return null;
    }
}

/// <summary>Walks over the visible cells of a board without making a list.</summary>
readonly struct ActiveCellWalk(GridModel? grid)
{
    public Steps GetEnumerator() => new(grid);

    public struct Steps(GridModel? grid)
    {
        readonly GridRange _range = grid?.activeRange ?? default;
        int _next;

        public CellModel Current { get; private set; }

        public bool MoveNext()
        {
            while (grid != null && _next < _range.rowSpan * _range.colSpan)
            {
                var (row, col) = Math.DivRem(_next++, _range.colSpan);
                if (grid.GetActiveCellAt(_range.minRow + row, _range.minCol + col) is not { } cell) continue;
                Current = cell;
                return true;
            }
            return false;
        }
    }
}
