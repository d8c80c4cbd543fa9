namespace Brisklume;

/// <summary>A bubble nozzle beside the board: its place, and the step towards the cell that it faces.</summary>
public sealed class OutBubbleNozzleConfig(int row, int col, Vector2 direction)
{
    public readonly int row = row, col = col;
    public readonly Vector2 direction = direction;
}
