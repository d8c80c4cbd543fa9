using WqKit;

namespace Brisklume;

// Walls between cells. They are kept by the doubled row and column of their middle: an odd first key for those that lie flat, an odd
// second one for those that stand.
public sealed partial class GridModel
{
    public MultiKeyDictionary<int, int, BorderModel> borders { get; } = [];

    void InitBorders()
    {
        foreach (var (key1, walls) in conf.borders)
            foreach (var (key2, wall) in walls) SetBorder(key1, key2, new(key1, key2, wall));
    }

    public BorderModel? GetBorder(int key1, int key2) => borders.TryGetValue(key1, out var walls) ? walls.GetValueOrDefault(key2) : null;

    /// <summary>The wall on one of the four sides of a cell.</summary>
    public BorderModel? GetBorder(int row, int col, Direction side) => side switch
    {
        Direction.Up => GetBorder(2 * row + 1, 2 * col),
        Direction.Down => GetBorder(2 * row - 1, 2 * col),
        Direction.Left => GetBorder(2 * row, 2 * col - 1),
        Direction.Right => GetBorder(2 * row, 2 * col + 1),
        _ => null,
    };

    /// <summary>Tells whether it took the place of another one.</summary>
    public bool SetBorder(int key1, int key2, BorderModel wall)
    {
        var walls = borders[key1];
        var replaces = walls.ContainsKey(key2);
        walls[key2] = wall;
        return replaces;
    }

    public bool RemoveBorder(int key1, int key2)
    {
        if (!borders.TryGetValue(key1, out var walls) || !walls.Remove(key2)) return false;
        if (walls.Count == 0) borders.Remove(key1);
        return true;
    }

    /// <summary>The walls between the cells of a rectangle, and those around it if asked for. Standing ones come first.</summary>
    public List<BorderModel> GetRectBorders(int minRow, int maxRow, int minCol, int maxCol, bool hasOutSide)
    {
        var found = new List<BorderModel>();
        var edge = hasOutSide ? 1 : 0;
        for (var row = minRow; row <= maxRow; row++)
            for (var key2 = 2 * (minCol - edge) + 1; key2 < 2 * (maxCol + edge); key2 += 2) Add(2 * row, key2);
        for (var col = minCol; col <= maxCol; col++)
            for (var key1 = 2 * (minRow - edge) + 1; key1 < 2 * (maxRow + edge); key1 += 2) Add(key1, 2 * col);
        return found;

        void Add(int key1, int key2)
        {
            if (GetBorder(key1, key2) is { } wall) found.Add(wall);
        }
    }

    /// <summary>Of the rectangle around at least two cells.</summary>
    public List<BorderModel> GetRectBorders(IReadOnlyCollection<CellModel>? around, bool hasOutSide) => around is not { Count: > 1 } ? []
        : GetRectBorders(around.Min(static c => c.row), around.Max(static c => c.row), around.Min(static c => c.col), around.Max(static c => c.col), hasOutSide);

    /// <summary>Whether a wall keeps a cell from its neighbour. Diagonally there are two ways around the corner, and one is enough.</summary>
    public bool IsBorderBlock(int baseRow, int baseCol, int dRow, int dCol)
    {
        if (borders.Count == 0) return false;
        return (dRow is 1 or -1, dCol is 1 or -1) switch
        {
            (true, false) => Flat(baseCol),
            (false, true) => Standing(baseRow),
            (true, true) => (Flat(baseCol) || Standing(baseRow + dRow)) && (Standing(baseRow) || Flat(baseCol + dCol)),
            _ => false,
        };

        bool Flat(int col) => GetBorder(2 * baseRow + dRow, 2 * col) != null;
        bool Standing(int row) => GetBorder(2 * row, 2 * baseCol + dCol) != null;
    }

    public bool IsBorderBlock(int baseRow, int baseCol, Direction direction) => IsBorderBlock(baseRow, baseCol, DirectionUtil.dirToV2(direction));
    public bool IsBorderBlock(CellModel? cell, int dRow, int dCol) => cell != null && IsBorderBlock(cell.row, cell.col, dRow, dCol);

    /// <summary>Whether pieces can't fall out of a cell, or can't fall into it.</summary>
    public bool IsBorderBlock(CellModel? cell, bool forward) =>
        cell != null && IsBorderBlock(cell.row, cell.col, forward ? cell.direction : -cell.direction);

    bool IsBorderBlock(int baseRow, int baseCol, Vector2 step) => IsBorderBlock(baseRow, baseCol, (int)step.Y, (int)step.X);

    /// <summary>Between two neighbours, or between the two ends of a portal: before its entry and behind its exit.</summary>
    public bool IsBorderBlock(CellModel? cell, CellModel? other)
    {
        if (borders.Count == 0 || cell == null || other == null) return false;
        return TwoCellLinkedByPortal(cell, other)
            ? IsBorderBlock(cell, cell.isInTeleporter) || IsBorderBlock(other, other.isInTeleporter)
            : IsBorderBlock(cell, other.row - cell.row, other.col - cell.col);
    }
}
