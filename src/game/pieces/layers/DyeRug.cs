namespace Brisklume;

/// <summary>A rug under a cell; it gives its colour to the piece above it after every move.</summary>
public sealed class DyeRug(DyeRugConfig conf)
{
    public GridPosition pos { get; private set; }
    public ElementColor color { get; } = conf.color;

    public void SetPosition(int row, int col) => pos = new(row, col);

    public override string ToString() => $"[DyeRug pos:{pos} color:{color}]";
}
