namespace Brisklume;

/// <summary>A cell's place on a board. Rows count up from the bottom, columns from the left.</summary>
public readonly record struct GridPosition(int row, int col)
{
    public static readonly GridPosition invalid = new(-1, -1);

    public GridPosition Add(int dRow, int dCol) => new(row + dRow, col + dCol);

    /// <summary>The steps between them when none is diagonal.</summary>
    public int DistanceTo(int row, int col) => Math.Abs(this.row - row) + Math.Abs(this.col - col);

    public override int GetHashCode() => row ^ col << 2;
    public override string ToString() => $"[GridPosition:({row},{col})]";
}
