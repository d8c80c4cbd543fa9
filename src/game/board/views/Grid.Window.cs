namespace Brisklume;

// What shows of a board that is larger than the window of the camera.
public sealed partial class Grid
{
    /// <summary>Whether the camera rests and shows all of it.</summary>
    public bool IsInViewport(GridRange range) => LevelController.current.Alive()?.gridCamera.isMoving != true && model.activeRange.Contains(range);

    public bool IsInViewport(GridPosition cell) => IsInViewport(new GridRange(cell.row, cell.col, 1, 1));

    /// <summary>Whether the edge of what is seen hides something that lies here. What waits beside the board has no place on it.</summary>
    public bool IsCut(GridRange range) => model.range.Contains(range) && !IsInViewport(range);

    public bool IsCut(GridPosition cell) => IsCut(new GridRange(cell.row, cell.col, 1, 1));

    /// <summary>
    /// To call when the camera sets off and when it is there. At rest pieces may reach over the edge of the board; while it moves they are cut there,
    /// and what stands beside the board is hidden.
    /// </summary>
    public void RefreshWindow()
    {
        foreach (var mark in GetHolder(GridHolderType.OutElements).Children)
            mark.SetActive(IsInViewport(new GridPosition((int)mark.LocalPosition.Y, (int)mark.LocalPosition.X)));
        foreach (var view in _items.Values) view.EndMaskedMove();
    }
}
