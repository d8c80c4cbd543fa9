namespace Brisklume;

/// <summary>
/// Which corners a layer shows that is drawn around the corners of cells instead of cell by cell. The corner (row, col) is
/// the lower left one of that cell.
/// </summary>
public sealed class CornerItemGridModel(CornerItemChecker itemChecker)
{
    const int AboveLeft = 1, AboveRight = 2, BelowLeft = 4, BelowRight = 8;

    /// <summary>For each corner with something to show, the filled cells around it.</summary>
    public readonly Dictionary<GridPosition, int> cornerItemID = [];

    public CornerItemChecker itemChecker { get; } = itemChecker;

    /// <summary>0 where there is nothing to show.</summary>
    public int GetItemID(GridPosition corner) => cornerItemID.GetValueOrDefault(corner);

    /// <summary>A single cell's outer corner, or nothing.</summary>
    public static bool isIdAngle(int id) => (id & (id - 1)) == 0;

    /// <summary>Looks again at all corners of the cells in a range.</summary>
    public void Refresh(GridRange range)
    {
        for (var row = range.minRow; row <= range.maxRow + 1; row++)
            for (var col = range.minCol; col <= range.maxCol + 1; col++)
                if (Look(row, col) is not 0 and var id) cornerItemID[new(row, col)] = id;
                else cornerItemID.Remove(new(row, col));
    }

    int Look(int row, int col) =>
        (itemChecker.VerifyCornerItem(row, col - 1) ? AboveLeft : 0) | (itemChecker.VerifyCornerItem(row, col) ? AboveRight : 0) |
        (itemChecker.VerifyCornerItem(row - 1, col - 1) ? BelowLeft : 0) | (itemChecker.VerifyCornerItem(row - 1, col) ? BelowRight : 0);
}
