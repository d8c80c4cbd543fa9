using WqKit;

namespace Brisklume;

/// <summary>
/// Shows a board. The rules tell it what has happened, and never ask it for anything that they need. One unit is one cell: (row, col)
/// is drawn around x = col, y = row.
/// </summary>
public sealed partial class Grid : Component
{
    /// <summary>More cells than any board has: so finely the depth of a layer is divided.</summary>
    public const int Z_CELL_COUNT = 100000;

    readonly SceneObject?[] _gridHolders = new SceneObject?[(int)GridHolderType.Curtains + 1];
    readonly Dictionary<ItemModel, ItemView> _items = [];

    /// <summary>What is shown; to be set before the board starts, which then shows all of it.</summary>
    [Runtime] public GridModel model;

    /// <summary>The area that can be touched, and who follows the finger there.</summary>
    [Runtime] public Collider? collider;
    [Runtime] public TouchSimulator? toucher;

    /// <summary>One view for each piece, addition, obstacle and nozzle.</summary>
    public IReadOnlyDictionary<ItemModel, ItemView> items => _items;

    protected override void OnStart() => Build();

    /// <summary>What is still shown when the level ends goes back to its pool.</summary>
    protected override void OnDisable()
    {
        if (!Object.GoesAway) return;
        foreach (var view in _items.Values)
            if (view != null)
            {
                view.OnRecycled();
                view.GiveBack();
            }
        foreach (var chain in _chains.Values) AssetUtility.PoolDestroy(chain.Object, 0, false);
        _items.Clear();
        _chains.Clear();
        _jams.Clear();
        _dyeRugs.Clear();
        _roadNodeViews.Clear();
    }

    // ---- layers and depth

    public SceneObject GetHolder(GridHolderType type) => _gridHolders[(int)type] ??=
        new SceneObject($"{type}_Holder", Object) { LocalPosition = new(0, 0, -(int)type) };

    /// <summary>The depth of a cell within its layer: each lies before those above it and those to its left.</summary>
    public float GetZOrder(int row, int col)
    {
        var shown = model.activeRange;
        return LevelController.GridZInterval * (shown.colSpan * (shown.maxRow - row) + (col - shown.minCol));
    }

    public void ResetItemZOrder(ItemView view) => view.AdjustZOrder(this);

    /// <summary>Falling pieces keep the depth of the cell that they came from until the round is over.</summary>
    public void ResetElementZOrders()
    {
        var shown = model.activeRange;
        for (var row = shown.maxRow; row >= shown.minRow; row--)
            for (var col = shown.minCol; col <= shown.maxCol; col++)
                if (GetElement(model.GetActiveCellAt(row, col)?.element) is { } view) view.AdjustZOrder(this);
    }

    /// <summary>Before everything but curtains: for what flies over the board.</summary>
    public void SetBetweenItemTopAndEffect(SceneObject o) => o.Position = o.Position with { Z = GetZBetweenItemTopAndEffect() };

    public float GetZBetweenItemTopAndEffect() => GetHolder(GridHolderType.GridEffects).Position.Z + 0.01f;

    // ---- views of items

    /// <summary>Each item has one view at most.</summary>
    public void AddItem(ItemView view)
    {
        _items.Add(view.model, view);
        view.EndMaskedMove();
    }

    public void RemoveFromMap(ItemView? view)
    {
        if (view?.model is { } shown) _items.Remove(shown);
    }

    /// <summary>Takes a view off the board. What it is made of can be used again, or is destroyed with it.</summary>
    public void DestroyItem(ItemView? view, bool putInPool)
    {
        if (view == null || view.Object == null) return;
        view.OnRecycled();
        RemoveFromMap(view);
        if (putInPool) view.GiveBack();
        else view.Object.Destroy();
    }

    public Element? GetElement(ElementModel? model) => Find(model) as Element;
    public ItemView? GetAddition(AdditionModel? model) => Find(model) as Addition;
    public Obstacle? GetObstacle(ObstacleModel? model) => Find(model) as Obstacle;
    public OutBubbleNozzle? GetOutBubbleNozzle(OutBubbleNozzleModel? model) => Find(model) as OutBubbleNozzle;

    public OutBubbleNozzle? GetOutBubbleNozzle(int row, int col) =>
        GetOutBubbleNozzle(model.outBubbleNozzles.Find(nozzle => nozzle.row == row && nozzle.col == col));

    public ElementFairy? GetShip() => Find(model.ship) as ElementFairy;

    ItemView? Find(ItemModel? model) => model != null && _items.TryGetValue(model, out var view) && view != null ? view : null;
}
