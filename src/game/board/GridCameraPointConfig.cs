using WqKit;

namespace Brisklume;

/// <summary>A point at which the camera looks, and the part of the board that is seen from there.</summary>
public sealed class GridCameraPointConfig
{
    public readonly int predefinedId;

    /// <summary>The cell where it lies.</summary>
    public readonly int row, col;

    /// <summary>The side to which it is moved from the cell's middle by half a cell.</summary>
    public readonly int offset;

    /// <summary>So many rows are under water, counted from the lowest that has cells; -1 when the neighbouring points decide.</summary>
    public readonly int waterLevelConf;

    /// <summary>In cells: x is the column, y the row.</summary>
    public readonly Vector2 pos;

    /// <summary>Its place on the camera's path.</summary>
    public int index;

    public GridRange cellRangeBelongToThisPoint;

    /// <summary>The lowest and the highest row with cells.</summary>
    public int waterMinLevel, waterMaxLevel;

    /// <summary>Rows below this one are under water.</summary>
    public int waterLevel;

    public GridCameraPointConfig(int id, int row, int col, int offset, int waterLevelConf)
    {
        (predefinedId, this.row, this.col, this.offset, this.waterLevelConf) = (id, row, col, offset, waterLevelConf);
        pos = new Vector2(col, row) + DirectionUtil.intToV2(offset) * 0.5f;
    }

    public void InitRange(GridModel grid)
    {
        var minRow = (int)(pos.Y - grid.cameraRowCount * 0.5f + 0.5f);
        var minCol = (int)(pos.X - grid.cameraColCount * 0.5f + 0.5f);
        cellRangeBelongToThisPoint = new GridRange(minRow, minCol, grid.cameraRowCount, grid.cameraColCount).intersection(grid.range);
    }

    public void InitWaterRange(GridModel grid)
    {
        var seen = cellRangeBelongToThisPoint;
        (waterMinLevel, waterMaxLevel) = (seen.maxRow, seen.minRow);
        for (var row = seen.minRow; row <= seen.maxRow; row++)
            for (var col = seen.minCol; col <= seen.maxCol; col++)
                if (grid.GetCellAt(row, col) != null)
                    (waterMinLevel, waterMaxLevel) = (Math.Min(waterMinLevel, row), row);
        if (waterMaxLevel < waterMinLevel || waterMaxLevel - waterMinLevel < waterLevelConf - 2)
            WqDebug.LogError($"[InitWaterRange] erroe waterMaxLevel = {waterMaxLevel}, waterMinLevel = {waterMinLevel}, waterLevelConf = {waterLevelConf}");
    }

    public void RecoverWaterLevel()
    {
        if (waterLevelConf != -1) waterLevel = waterLevelConf + waterMinLevel;
    }

    /// <summary>Points at the same place are the same.</summary>
    public override bool Equals(object? other) => other is GridCameraPointConfig point && point.pos == pos;

    public override int GetHashCode() => pos.GetHashCode();

    public override string ToString() => $"GridCameraPointConfig:{pos} {row}:{col}";
}
