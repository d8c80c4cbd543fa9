/*
 * Finds the view that shows a given cell, road node, rug, curtain or chain, so that callers
 * holding only a model or a position can reach what is on screen. Jams, road nodes and rugs go
 * through tables that are each tied to one layer, while curtains and chains sit in plain
 * dictionaries and are put into their layer and masked here. Lookups give null where nothing is
 * registered, and the shake methods then do nothing.
 */
namespace Brisklume;

// Views that belong to cells and layers, not to items.
public sealed partial class Grid
{
    readonly ViewTable<CellModel, JamView> _jams;
    readonly ViewTable<RoadNodeModel, RoadNodeView> _roadNodeViews;
    readonly ViewTable<DyeRug, DyeRugView> _dyeRugs;

    public Dictionary<CurtainModel, CurtainView> curtains { get; } = [];
    public CornerItemGrid? cornerItemGrid { get; private set; }
    public GridToyTrain? toyTrain { get; private set; }

    /// <summary>
    /// The tables need this grid itself, which a field initializer can't refer to, so they are made
    /// here.
    /// </summary>
    public Grid()
    {
        _jams = new(this, GridHolderType.Jams);
        _roadNodeViews = new(this, GridHolderType.Road);
        _dyeRugs = new(this, GridHolderType.DyeRug);
    }

    public bool AddJamView(CellModel? cell, JamView view) => _jams.Add(cell, view);
    public JamView? GetJamView(CellModel? cell) => _jams.Get(cell);
    public bool RemoveJamView(CellModel? cell, bool destroy) => _jams.Remove(cell, destroy);

    public bool AddRoadNodeView(RoadNodeView view) => _roadNodeViews.Add(view.model, view);
    public RoadNodeView? GetRoadNodeView(RoadNodeModel? node) => _roadNodeViews.Get(node);
    public bool RemoveRoadNodeView(RoadNodeModel? node, bool destroy) => _roadNodeViews.Remove(node, destroy);

    public bool AddDyeRugView(DyeRugView view) => _dyeRugs.Add(view.model, view);
    public DyeRugView? GetDyeRugView(DyeRug? rug) => _dyeRugs.Get(rug);
    public bool RemoveDyeRug(DyeRug? rug, bool destroy) => _dyeRugs.Remove(rug, destroy);

    public ConveyorView? GetConveyorView(GridPosition pos) => _conveyors.GetValueOrDefault(pos);

    // ---- curtains

    public void AddCurtain(CurtainModel model, CurtainView view)
    {
        // Add throws if the curtain already has a view, before the new one is attached to the
        // layer.
        curtains.Add(model, view);
        view.Object.SetParent(GetHolder(GridHolderType.Curtains), keepWorld: false);
        GridMask.MaskObject(view.Object, true);
        view.AdjustZOrder(this);
    }

    public CurtainView? GetCurtain(CurtainModel? model) => model != null ? curtains.GetValueOrDefault(model) : null;

    /// <summary>A cell below a curtain was hit. An open one hangs at the sides.</summary>
    public void ShakeCurtain(CellModel cell)
    {
        // With a curtain at col 4, a hit in col 5 passes true, and one in col 4 or 6 false. A cell
        // without a curtain finds no view, so its null curtain is not read.
        if (GetCurtain(cell.curtain) is { } view) view.Shake(onlyWhenClosed: cell.col == cell.curtain!.col + 1);
    }

    // ---- foam and chains

    /// <summary>Cotton candy has come or gone in these cells.</summary>
    public void UpdateCornerItemViews(GridRange range)
    {
        if (cornerItemGrid is not { } foam) return;
        foam.model.Refresh(range);
        foam.RefreshViews(range);
    }

    readonly Dictionary<GridPosition, ChainView> _chains = [];

    void ShowChains()
    {
        // Keys count in half cells: row 4, col 7 is drawn at x 3.5, y 2, between two cells of row
        // 2. Links lie 0.1 deeper than other parts.
        foreach (var (key, part) in model.chainController.parts)
            if (AssetUtility.CreateChain(part, new(key.col / 2f, key.row / 2f, part.isLink ? 0.1f : 0)) is { } view)
            {
                view.Object.SetParent(GetHolder(GridHolderType.Obstacles), keepWorld: false);
                GridMask.MaskObject(view.Object, true);
                _chains.Add(key, view);
            }
    }

    /// <summary>The chain on a cell, or between two neighbours.</summary>
    public ChainView? GetChainViewByPos(GridPosition a, GridPosition b) => _chains.GetValueOrDefault(ChainController.GetChainKey(a, b));

    /// <summary>A piece jumps, and the chain over it with its links.</summary>
    public void ShakeChain(GridPosition cell)
    {
        GetChainViewByPos(cell, cell)?.ShowJump(false);
        // X of a side counts columns and Y rows, hence the swap. Neighbours to the left or below
        // pass true.
        foreach (var side in Engine.SIDE_DIRECTIONS)
            GetChainViewByPos(cell, cell.Add((int)side.Y, (int)side.X))?.ShowJump(side.X + side.Y < 0);
    }

    // ---- marks

    SceneObject? _select;

    /// <summary>Marks the piece that was touched.</summary>
    public void ShowSelect(CellModel cell)
    {
        // Made on first use, then only moved, so one mark serves the whole board.
        if (_select == null) (_select = AssetUtility.CreateSelectAnim()).SetParent(GetHolder(GridHolderType.Guides), keepWorld: false);
        _select.LocalPosition = new(cell.col, cell.row, 0);
        _select.SetActive(true);
    }

    public void HideSelect() => _select.Alive()?.SetActive(false);
}
