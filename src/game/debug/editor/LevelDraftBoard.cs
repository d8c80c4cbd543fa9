namespace Brisklume;

/// <summary>Shows a board of the level editor, as large as its rectangle allows. One paints on it by clicks and by dragging.</summary>
public sealed class LevelDraftBoard : Control, IDraggable
{
    /// <summary>A cell; the others are copies of it.</summary>
    public LevelDraftCell prototype;

    public event Action<int, int>? Touched;

    /// <summary>Layers that aren't shown.</summary>
    public HashSet<string> Hidden { get; } = [];

    readonly List<LevelDraftCell> _cells = [];
    LevelDraft? _draft;
    int _board, _rows, _columns;
    (int, int) _last;

    protected override void OnCreate() => Object.AddRect().Resized += Arrange;

    float Side => Math.Min(Object.Rect!.Width / Math.Max(_columns, 1), Object.Rect.Height / Math.Max(_rows, 1));

    /// <summary>Left and upper edge of the board lie at those of the rectangle.</summary>
    Vector2 Corner => new(Object.Rect!.Min.X, Object.Rect.Max.Y - _rows * Side);

    public void Show(LevelDraft draft, int board)
    {
        (_draft, _board, _rows, _columns) = (draft, board, draft.Rows(board), draft.Columns(board));
        while (_cells.Count < _rows * _columns) _cells.Add(prototype.Object.Clone(Object).Get<LevelDraftCell>()!);
        for (var i = 0; i < _cells.Count; i++) _cells[i].Object.SetActive(i < _rows * _columns);
        for (var row = 0; row < _rows; row++)
            for (var column = 0; column < _columns; column++) ShowCell(row, column);
        Arrange();
    }

    public void ShowCell(int row, int column) => _cells[row * _columns + column].Show(_draft![_board, row, column], Hidden);

    void Arrange()
    {
        for (var i = 0; i < _rows * _columns; i++)
        {
            var cell = _cells[i].Object;
            cell.LocalScale = new(Side / cell.Rect!.Width);
            cell.LocalPosition = new(Corner + Side * new Vector2(i % _columns + 0.5f, i / _columns + 0.5f), 0);
        }
    }

    protected override void OnPress(PointerEvent e)
    {
        _last = (-1, -1);
        Follow(e);
    }

    bool IDraggable.TakesDrag(PointerEvent e) => Usable;
    void IDraggable.Dragged(PointerEvent e) => Follow(e);

    void Follow(PointerEvent e)
    {
        var at = (e.In(Object) - Corner) / Side;
        var (row, column) = ((int)MathF.Floor(at.Y), (int)MathF.Floor(at.X));
        if (row < 0 || row >= _rows || column < 0 || column >= _columns || _last == (row, column)) return;
        _last = (row, column);
        Touched.Tell(row, column);
    }
}
