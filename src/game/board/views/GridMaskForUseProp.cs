namespace Brisklume;

/// <summary>
/// Marks chosen cells, so that a shade over the scene can leave them light: it stays outside of <see cref="Mark"/>. With the shade's colour
/// they get soft edges.
/// </summary>
public sealed class GridMaskForUseProp : Drawable
{
    public const byte Mark = 3;

    /// <summary>Between the corner of a cell and its round one lies the tip.</summary>
    const float Radius = 0.24f, Tip = 0.4142f * Radius, Soft = 0.08f;

    readonly HashSet<GridPosition> _cells = [];
    readonly GridOutline _outline = new(Radius, 0);

    public GridMaskForUseProp() => Mask = new(MaskMode.Write, Mark);

    static GridModel? Board => LevelController.current.Alive()?.level?.currGrid;

    /// <summary>The cells on which the spoon does something.</summary>
    public void Show()
    {
        var cells = new List<GridPosition>();
        foreach (var cell in new ActiveCellWalk(Board))
            if (cell.CanUseProp(PropsType.Spoon)) cells.Add(cell.pos);
        Show(cells);
    }

    /// <summary>Besides those that are shown already.</summary>
    public void Show(IEnumerable<GridPosition> cells)
    {
        _cells.UnionWith(cells);
        if (Board is { } board) _outline.Trace(board.range, new(float.MinValue), new(float.MaxValue), (row, col) => _cells.Contains(new(row, col)));
    }

    public void Hide() => _cells.Clear();

    protected override void Draw(DrawList list)
    {
        if (_cells.Count == 0) return;
        foreach (var cell in _cells)
            list.Add(Object.World, Picture.White, new(cell.col - 0.5f, cell.row - 0.5f), new(cell.col + 0.5f, cell.row + 0.5f), Color.White);
        list.Mask = new(MaskMode.Inside, Mark);
        var (clear, full) = (list.Pack(Color.WithAlpha(0)), list.Pack(Color));
        _outline.DrawBand(list, Object.World, [-Soft, 0, Tip, Tip], [clear, full, full, full]);
    }
}
