/*
 * Builds the board in play from a GridConfig, in one run of the private constructor behind Create.
 * The range comes first because camera points are clipped to it; then walls and cells are made,
 * and after them the parts that work on the cells. Pieces that don't fit and overlaps are logged,
 * and building goes on.
 */
using WqKit;

namespace Brisklume;

// How a board comes out of its configuration.
public sealed partial class GridModel
{
    GridModel(GridConfig conf)
    {
        this.conf = conf;
        range = new(0, 0, conf.rowSpan, conf.colSpan);
        cells = new CellModel?[rowSpan][];
        outBubbleNozzles = conf.outBubbleNozzles.ConvertAll(static nozzle => new OutBubbleNozzleModel(nozzle));
        InitCameraInfo();
        InitBorders();
        InitCells();
        // From here on, helpers receive a board that is still being built, so their constructors
        // can rely only on what has been set above them.
        trainModel = new(this);
        chainController = new(this);
        lampRoads = LampRoads.Create(this);
        InitConveyorBelts();
        InitCollections();
        InitWater();
        ResetStreams(range);
    }

    public static GridModel Create(GridConfig conf) => new(conf);

    void InitCameraInfo()
    {
        cameraInfo.InitPoints(this);
        cameraInfo.InitCameraSequenceLevelBegin(conf.cameraMoveSequenceLevelBegin);
        activeRange = cameraInfo.GetFirstSegment().cellRangeBelongToThisPoint;
    }

    void InitCells()
    {
        for (var row = 0; row < rowSpan; row++)
        {
            cells[row] = new CellModel?[colSpan];
            for (var col = 0; col < colSpan; col++)
                if (conf.cells[row][col] is { enable: true } cell) cells[row][col] = new(row, col, cell) { grid = this };
        }
        // Every cell must exist before this pass, since InitCell counts the cells under a large
        // piece. Spreading waits for a pass of its own: otherwise InitCell would meet the same
        // large piece again in each covered cell and register it repeatedly.
        foreach (var cell in AllCells()) InitCell(cell);
        foreach (var cell in AllCells())
        {
            if (cell.IsBigElementCellAnchor) SpreadElement(cell);
            if (cell.isCellInCurtainLeftCornor) SpreadCurtain(cell.curtain!);
        }
        if (telephoneSorted.First is { } first) Ring(first);
    }

    void InitCell(CellModel cell)
    {
        if (cell.HasGenerator) generators.Add(cell);
        if (cell.isExit) exits.Add(cell);
        InitPortals(cell);

        // Holes count as missing too: a 2 by 2 piece over one hole finds 3 cells, fewer than 4,
        // and is removed before it can spread.
        if (cell.element is { isRanged: true } large && CellsOf(large.range).Count() < large.rowSpan * large.colSpan)
        {
            WqDebug.LogError($"{large} is left out: it reaches beyond the board.");
            cell.RemoveElement();
        }
        if (cell.element is not { } element)
        {
            cell.hasSoundFlag = true;
            return;
        }
        TryAddToTurns(element);
        switch (element.type)
        {
            // One corner model serves the whole board, made at the first such piece.
            case ElementType.CottonCandy or ElementType.CottonCandyCreator: cornerModel ??= new(new FoamCornerItemChecker(this)); break;
            case ElementType.Climber: climbers.Add(cell); break;
            case ElementType.Fairy: ship = element; break;
        }
    }

    /// <summary>A large piece stands in every cell that it covers.</summary>
    void SpreadElement(CellModel anchor)
    {
        var large = anchor.element!;
        foreach (var cell in CellsOf(large.range))
        {
            if (cell == anchor) continue;
            // A piece already standing here is only reported; the large one is added regardless.
            if (cell.element is { } replaced)
                WqDebug.LogError($"[GridModel InitCells] largeElement = {large}, replaceElement = {replaced}");
            cell.AddElement(large);
        }
    }

    void SpreadCurtain(CurtainModel curtain)
    {
        foreach (var cell in CellsOf(curtain.range))
        {
            if (cell.curtain == curtain) continue;
            // Where curtains overlap, the one spread last keeps the cell.
            if (cell.HasCurtain) WqDebug.LogError($"[GridModel InitCells] curtain overlap:{cell.pos}");
            cell.curtain = curtain;
        }
    }

    /// <summary>Those that there are in a part of the board.</summary>
    public IEnumerable<CellModel> CellsOf(GridRange part)
    {
        // Both ends are included, and holes are skipped. Cells are looked up only as the caller
        // walks through them, row by row.
        for (var row = part.minRow; row <= part.maxRow; row++)
            for (var col = part.minCol; col <= part.maxCol; col++)
                if (GetCellAt(row, col) is { } cell) yield return cell;
    }
}
