namespace Brisklume;

/// <summary>
/// Draws a layer as one surface with smooth corners. The views of its cells sign on here, and in place of their own pictures each corner
/// of the board gets the piece that fits the cells around it. The corner (row, col) is the lower left one of that cell.
/// </summary>
public abstract class BaseSmoothGrid
{
    const int UpLeft = 1, UpRight = 2, DownLeft = 4, DownRight = 8;

    readonly Dictionary<GridPosition, ItemView> _itemViews = [];
    readonly Dictionary<GridPosition, SceneObject> _smoothViews = [];

    protected abstract SceneObject? Holder { get; }

    /// <summary>The template of a corner's piece.</summary>
    protected abstract string GetAssetPath(int id);

    /// <summary>A view without a cell is on its way to the bar, and keeps its picture.</summary>
    public void AddView(GridPosition cell, ItemView view)
    {
        if (cell.row == -1 || cell.col == -1 || !_itemViews.TryAdd(cell, view)) return;
        view.childNode?.SetActive(false);
        UpdateView(cell);
    }

    public void RemoveView(GridPosition cell)
    {
        if (_itemViews.Remove(cell)) UpdateView(cell);
    }

    /// <summary>Something has changed in this cell.</summary>
    public void UpdateView(GridPosition cell)
    {
        for (var row = cell.row; row <= cell.row + 1; row++)
            for (var col = cell.col; col <= cell.col + 1; col++) Draw(new(row, col));
    }

    /// <summary>The covered cells around a corner. Each is asked for the part that it has there.</summary>
    public int GetID(GridPosition corner)
    {
        return (At(0, -1) is { leftUpActive: true } ? UpLeft : 0) | (At(0, 0) is { rightUpActive: true } ? UpRight : 0)
            | (At(-1, -1) is { leftDownActive: true } ? DownLeft : 0) | (At(-1, 0) is { rightDownActive: true } ? DownRight : 0);

        ItemView? At(int rows, int cols) => _itemViews.GetValueOrDefault(new(corner.row + rows, corner.col + cols));
    }

    void Draw(GridPosition corner)
    {
        var id = GetID(corner);
        if (_smoothViews.TryGetValue(corner, out var piece))
        {
            if (id != 0) piece.Get<Sprite>()!.Picture = Assets.Find<SceneObject>(GetAssetPath(id))?.Get<Sprite>()?.Picture;
        }
        else
        {
            if (id == 0 || AssetUtility.InstantiatePrefab(GetAssetPath(id)) is not { } made) return;
            _smoothViews[corner] = piece = made;
            piece.SetParent(Holder, keepWorld: false);
            piece.LocalPosition = new(corner.col - 0.5f, corner.row - 0.5f, 0);
            GridMask.MaskObject(piece, true);
        }
        piece.SetActive(id != 0);
    }
}
