using Brisklume;

namespace Packer;

/// <summary>
/// Finds what would lie on a board for good. Matches, hits from the side and blasts clear some cells, from these they reach further
/// ones, and so on; what is left at the end can't be reached.
/// </summary>
sealed class Reach
{
    readonly GridModel _grid;

    /// <summary>Cells whose pieces are kept by something that nothing has reached yet.</summary>
    readonly HashSet<CellModel> _closed;

    Reach(GridModel grid)
    {
        _grid = grid;
        _closed = [.. Cells.Where(c => c.available && (c.obstacle is { isSwappable: false } || IsBlocker(c.element)))];
    }

    IEnumerable<CellModel> Cells => _grid.AllCells();

    /// <summary>The first one, from below; none if all can be cleared.</summary>
    public static CellModel? FindStuck(GridModel grid)
    {
        var reach = new Reach(grid);
        while (reach._closed.Where(reach.IsReached).ToList() is { Count: > 0 } reached) reach._closed.ExceptWith(reached);
        return reach.Cells.FirstOrDefault(c => reach._closed.Contains(c) || c is { available: true, addition: not null } && !reach.IsCleared(c));
    }

    /// <summary>Padlocks that only a match of their colour can open, since no blast comes that far.</summary>
    public static IEnumerable<ElementModel> FindPicky(GridModel grid)
    {
        var reach = new Reach(grid);
        return reach.Cells.Select(static c => c.element).OfType<ElementModel>().Where(e => e.isElementLock && !(e.isElimByBomb && reach.IsBlasted(e.range)));
    }

    /// <summary>Doors, trains and the like go in ways of their own.</summary>
    static bool IsBlocker(ElementModel? element) => element is { isSwappable: false } && (element.isSideElimByMatch || element.isElimByBomb);

    static bool StaysForGood(ElementModel? element) => element != null && (element.isSteady || ElementKind.Of(element.type).Traits == 0);

    bool IsReached(CellModel cell) => (cell.obstacle is not { isSwappable: false } cover || IsReached(cell, cover)) && (!IsBlocker(cell.element) || IsReached(cell.element!));

    bool IsReached(CellModel cell, ObstacleModel cover) => cover.type == ObstacleType.Chain
        ? !_closed.Any(c => c.element is { isElementLock: true } padlock && padlock.color == cover.color)
        : cover.isElimByMatchElimDown && HasLine(cell) || cover.isSideElimByMatch && IsTouched(cover.range) || cover.isElimByBomb && IsBlasted(cover.range);

    /// <summary>Buttons on one thread go together.</summary>
    bool IsReached(ElementModel element) => element.isSideElimByMatch && IsTouched(element.range) || element.isElimByBomb && IsBlasted(element.range)
        || element.isButton && Cells.Any(c => !_closed.Contains(c) && c.element is { isButton: true } other && other.subType == element.subType);

    bool IsCleared(CellModel cell) => IsOpen(cell) && (HasLine(cell) || IsBlasted(new(cell.row, cell.col, 1, 1)));

    bool IsOpen(CellModel? cell) => cell is { available: true } && !_closed.Contains(cell) && !StaysForGood(cell.element);

    /// <summary>Whether a match can take a cell in, once it is free itself.</summary>
    bool HasLine(CellModel cell) => Enumerable.Range(-2, 3).Any(first =>
        Enumerable.Range(first, 3).All(i => i == 0 || IsOpen(_grid.GetCellAt(cell.row, cell.col + i))) ||
        Enumerable.Range(first, 3).All(i => i == 0 || IsOpen(_grid.GetCellAt(cell.row + i, cell.col))));

    /// <summary>By a match beside it.</summary>
    bool IsTouched(GridRange range) => Cells.Any(c => IsOpen(c) && HasLine(c) &&
        (HasRow(range, c.row) && (c.col == range.minCol - 1 || c.col == range.maxCol + 1) || HasColumn(range, c.col) && (c.row == range.minRow - 1 || c.row == range.maxRow + 1)));

    /// <summary>By a special piece in one of its rows or columns.</summary>
    bool IsBlasted(GridRange range) => Cells.Any(c => (HasRow(range, c.row) || HasColumn(range, c.col)) && IsOpen(c) && HasLine(c));

    static bool HasRow(GridRange range, int row) => row >= range.minRow && row <= range.maxRow;
    static bool HasColumn(GridRange range, int column) => column >= range.minCol && column <= range.maxCol;
}
