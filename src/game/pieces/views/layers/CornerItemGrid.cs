namespace Brisklume;

/// <summary>Draws a layer around the corners of its cells, so that neighbours run together.</summary>
public sealed class CornerItemGrid(CornerItemGridModel model, SceneObject holder)
{
    readonly Dictionary<GridPosition, (SceneObject View, int Id)> _views = [];

    public CornerItemGridModel model { get; } = model;

    public SceneObject? GetCornerView(GridPosition corner) => _views.GetValueOrDefault(corner).View;

    /// <summary>Brings the pieces at all corners of these cells in line with the model.</summary>
    public void RefreshViews(GridRange range)
    {
        for (var row = range.minRow; row <= range.maxRow + 1; row++)
            for (var col = range.minCol; col <= range.maxCol + 1; col++) Refresh(new(row, col));
    }

    void Refresh(GridPosition corner)
    {
        var id = model.GetItemID(corner);
        if (_views.TryGetValue(corner, out var old))
        {
            if (old.Id == id) return;
            old.View.Destroy();
            _views.Remove(corner);
        }
        if (id == 0 || model.itemChecker.CreateCornerItem(id) is not { } view) return;
        view.SetParent(holder, keepWorld: false);
        GridMask.MaskObject(view, true);
        view.LocalPosition = new(corner.col - 0.5f, corner.row - 0.5f, 0);
        view.SetActive(true);
        _views.Add(corner, (view, id));
    }
}
