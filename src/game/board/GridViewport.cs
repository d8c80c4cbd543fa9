namespace Brisklume;

/// <summary>The window through which the camera shows a board. On its way it lies between the cells, and so touches one row or column more.</summary>
public readonly struct GridViewport
{
    /// <summary>Closer than this to whole cells it stands on them.</summary>
    const float Snap = 0.005f;

    readonly GridModel _grid;

    /// <param name="center">In cells: x is the column, y the row.</param>
    public GridViewport(GridModel grid, Vector2 center)
    {
        _grid = grid;
        (offsetX, offsetY) = (Offset(center.X, grid.cameraColCount), Offset(center.Y, grid.cameraRowCount));
        var (row, col) = ((int)MathF.Floor(offsetY), (int)MathF.Floor(offsetX));
        range = new(row, col, grid.cameraRowCount + (int)MathF.Ceiling(offsetY) - row, grid.cameraColCount + (int)MathF.Ceiling(offsetX) - col);
    }

    static float Offset(float center, int span)
    {
        var offset = center - span * 0.5f + 0.5f;
        return MathF.Abs(offset - MathF.Round(offset)) < Snap ? MathF.Round(offset) : offset;
    }

    /// <summary>The lower left cell that would be seen if cells could be broken.</summary>
    public float offsetX { get; }
    public float offsetY { get; }

    public float centerX => offsetX + (_grid.cameraColCount - 1) * 0.5f;
    public float centerY => offsetY + (_grid.cameraRowCount - 1) * 0.5f;

    /// <summary>Its edges, half a cell around the middle of the outer cells.</summary>
    public Vector2 Min => new(offsetX - 0.5f, offsetY - 0.5f);
    public Vector2 Max => Min + new Vector2(_grid.cameraColCount, _grid.cameraRowCount);

    /// <summary>All cells of which something is seen, also where the board has ended.</summary>
    public GridRange range { get; }

    /// <summary>Whether there is ground to see.</summary>
    public bool IsCellValid(int row, int col) => range.Contains(row, col) && _grid.IsVisibleAt(row, col);
}
