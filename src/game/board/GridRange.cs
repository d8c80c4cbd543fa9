namespace Brisklume;

/// <summary>A rectangle of cells.</summary>
public readonly record struct GridRange(int minRow, int minCol, int rowSpan, int colSpan)
{
    /// <summary>Stands for none, but is a rectangle that contains cells: ask <see cref="isValid"/> first.</summary>
    public static readonly GridRange invalid = new(-1, -1, 2, 2);

    public bool isValid => this != invalid;

    /// <summary>Another one leaves the lowest row where it is.</summary>
    public int maxRow
    {
        get => minRow + rowSpan - 1;
        init => rowSpan = value - minRow + 1;
    }

    /// <summary>Another one leaves the first column where it is.</summary>
    public int maxCol
    {
        get => minCol + colSpan - 1;
        init => colSpan = value - minCol + 1;
    }

    public static GridRange Get(int minRow, int minCol, int maxRow, int maxCol) => new(minRow, minCol, maxRow - minRow + 1, maxCol - minCol + 1);
    public static GridRange Get(int minRow, int minCol, GridSize size) => new(minRow, minCol, size.rowSpan, size.colSpan);

    /// <summary>The smallest one that holds both.</summary>
    public static GridRange Get(GridPosition a, GridPosition b) =>
        Get(Math.Min(a.row, b.row), Math.Min(a.col, b.col), Math.Max(a.row, b.row), Math.Max(a.col, b.col));

    public bool Contains(int row, int col) => row >= minRow && row <= maxRow && col >= minCol && col <= maxCol;
    public bool Contains(GridPosition pos) => Contains(pos.row, pos.col);

    public bool Contains(GridRange other) =>
        other.minRow >= minRow && other.maxRow <= maxRow && other.minCol >= minCol && other.maxCol <= maxCol;

    /// <summary>What both have in common; <see cref="invalid"/> for nothing.</summary>
    public GridRange intersection(GridRange other)
    {
        var common = Get(Math.Max(minRow, other.minRow), Math.Max(minCol, other.minCol), Math.Min(maxRow, other.maxRow), Math.Min(maxCol, other.maxCol));
        return common is { rowSpan: > 0, colSpan: > 0 } ? common : invalid;
    }

    /// <summary>The cells around it at a distance, row by row; at 0 those of its edge.</summary>
    public IEnumerable<GridPosition> Ring(int distance)
    {
        var (firstRow, lastRow, firstCol, lastCol) = (minRow - distance, maxRow + distance, minCol - distance, maxCol + distance);
        for (var row = firstRow; row <= lastRow; row++)
            for (var col = firstCol; col <= lastCol; col += row == firstRow || row == lastRow ? 1 : Math.Max(1, lastCol - firstCol))
                yield return new(row, col);
    }

    public override int GetHashCode() => minRow ^ rowSpan << 2 ^ minCol >> 2 ^ colSpan >> 1;
    public override string ToString() => $"[GridRange:({minRow},{minCol}), ({maxRow},{maxCol})]";
}
