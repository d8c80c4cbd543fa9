namespace Brisklume;

/// <summary>Two jellies beside a mushroom turn into little ones: first those across its way, then the next one on it. Where they are missing it stands in itself.</summary>
/// <param name="source">Where it comes from, next to it.</param>
public sealed class MushroomSplitCmd(CellModel origin, CellModel source) : PieceCommand
{
    const int Splits = 2, Little = 2;

    public override void Start()
    {
        var (row, col) = (source.row - origin.row, source.col - origin.col);
        CellModel?[] beside = [At(-col, row), At(col, -row), At(-row, -col)];
        foreach (var cell in beside.Where(static c => c?.element is { isJelly: true, isMovable: true }).Append(origin).Take(Splits))
            if (cell!.element is { } old) _engine.ReplaceElement(old, new(ElementType.Mushroom, Little));

        CellModel? At(int rows, int cols) => _grid.GetCellAt(origin.row + rows, origin.col + cols);
    }

    public override void Update(float deltaTime) => Done();
}
