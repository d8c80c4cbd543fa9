namespace Brisklume;

/// <summary>Shows a board. The rules tell it what has happened, and never ask it for anything that they need.</summary>
[Unbuilt("drawing the board")]
public sealed class Grid : Component
{
    [Runtime] public GridModel? model;

    public Element? GetElement(ElementModel? model) => null;
    public Obstacle? GetObstacle(ObstacleModel? model) => null;
    public ItemView? GetAddition(AdditionModel? model) => null;
    public ElementFairy? GetShip() => null;
    public void AddItem(ItemView view) { }
    public void DestroyItem(ItemView view, bool putInPool) { }
    public void ResetElementZOrders() { }
    public void ShowSelect(CellModel cell) { }
    public void HideSelect() { }

    /// <summary>Praises a long cascade. How long it takes.</summary>
    public float ShowCombo(string name) => 0;
    public void ShakeCurtain(CellModel cell) { }
    public void RemoveCollection(string key) { }
    public void CheckLightRoadLinked() { }
    public void CheckLinkWithPower(IReadOnlyList<CellModel> cells) { }
    public void UpdateCornerItemViews(GridRange range) { }

    /// <summary>Whether the camera shows all of it.</summary>
    public bool IsInViewport(GridRange range) => true;
}
