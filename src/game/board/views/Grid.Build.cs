namespace Brisklume;

// How a board is shown for the first time.
public sealed partial class Grid
{
    /// <summary>The floor, as on a chessboard: where row and column add up to an even number, and elsewhere.</summary>
    public Picture? evenTile, oddTile;

    void Build()
    {
        var shown = model.range;
        for (var row = shown.minRow; row <= shown.maxRow; row++)
            for (var col = shown.minCol; col <= shown.maxCol; col++)
                if (model.IsVisibleAt(row, col)) ShowCell(model.GetCellAt(row, col)!);
    }

    void ShowCell(CellModel cell)
    {
        CreateTile(cell.row, cell.col);
        if (cell.addition is { } addition) AddItem(AssetUtility.CreateAddition(addition, true));
        if (cell.element is { } element && !_items.ContainsKey(element)) AddItem(AssetUtility.CreateElement(element, IsMasked(element)));
        if (cell.obstacle is { type: not ObstacleType.Chain } obstacle) AddItem(AssetUtility.CreateObstacle(obstacle, !IsInViewport(obstacle.range)));
    }

    bool IsMasked(ElementModel element) => !element.IsGridUnMasked && !IsInViewport(element.range);

    /// <summary>Whether the camera shows all of it.</summary>
    public bool IsInViewport(GridRange range) => true;

    void CreateTile(int row, int col)
    {
        var tile = new SceneObject($"Tile{row}_{col}", GetHolder(GridHolderType.Tiles)) { LocalPosition = new(col, row, 0) };
        tile.Add<Sprite>().Picture = (row + col) % 2 == 0 ? evenTile : oddTile;
        BoardMask.Set(tile, true);
    }

    public void RemoveCollection(string key) { }
    public void ShowSelect(CellModel cell) { }
    public void HideSelect() { }

    /// <summary>Praises a long cascade. How long it takes.</summary>
    public float ShowCombo(string name) => 0;
    public void ShakeCurtain(CellModel cell) { }
    public void CheckLightRoadLinked() { }
    public void CheckLinkWithPower(IReadOnlyList<CellModel> cells) { }
    public void UpdateCornerItemViews(GridRange range) { }
}
