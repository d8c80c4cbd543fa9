/*
 * Creates the views of a board from its model in one pass. Build shows the walls, then goes
 * through the visible cells row by row, where ShowCell makes the tile and whatever lies on it, and
 * then adds what belongs to the board as a whole, such as lamp roads, portals, chains and the
 * train. Views come mainly from AssetUtility and are hung under the holder of their layer or
 * handed to the Add methods of this class. Build is meant to run once per Grid, since conveyor
 * views are added under their position and a second one there would throw.
 */
using WqKit;

namespace Brisklume;

// How a board is shown for the first time: all that doesn't move on its own.
public sealed partial class Grid
{
    /// <summary>The floor, as on a chessboard: where row and column add up to an even number, and elsewhere.</summary>
    public Picture? evenTile, oddTile;

    /// <summary>
    /// Holds the main piece of each belt by its cell. The extra piece beyond a crossing isn't
    /// entered.
    /// </summary>
    readonly Dictionary<GridPosition, ConveyorView> _conveyors = [];

    void Build()
    {
        foreach (var walls in model.borders.Values)
            foreach (var wall in walls.Values) ShowWall(wall);
        var shown = model.range;
        // Both ends of the range belong to it. IsVisibleAt has to be asked first, as ShowCell
        // needs a cell that isn't null.
        for (var row = shown.minRow; row <= shown.maxRow; row++)
            for (var col = shown.minCol; col <= shown.maxCol; col++)
                if (model.IsVisibleAt(row, col)) ShowCell(model.GetCellAt(row, col)!);
        ShowLampRoads();
        ShowButtonLines();
        foreach (var collection in model.collections) CreateCollection(collection);
        foreach (var nozzle in model.outBubbleNozzles) AddItem(AssetUtility.CreateOutBubbleNozzle(nozzle, false));
        foreach (var portal in model.portals.Values) ShowPortal(portal);
        if (model.cornerModel is { } foam)
        {
            cornerItemGrid = new(foam, GetHolder(GridHolderType.Foams));
            UpdateCornerItemViews(model.range);
        }
        ShowChains();
        RefreshWindow();
        if (model.trainModel.IsActive) (toyTrain = new SceneObject("ToyTrain", Object).Add<GridToyTrain>()).model = model.trainModel;
    }

    void ShowCell(CellModel cell)
    {
        ShowTile(cell);
        if (cell.addition is { } addition) AddItem(AssetUtility.CreateAddition(addition));
        // An element that already has an entry in _items gets no second view, as when two cells
        // hold the same one.
        if (cell.element is { } element && !_items.ContainsKey(element)) AddItem(AssetUtility.CreateElement(element));
        // Chains are passed over here; Build calls ShowChains once all cells are done.
        if (cell.obstacle is { type: not ObstacleType.Chain } obstacle) AddItem(AssetUtility.CreateObstacle(obstacle));
        if (cell.conveyor is { } conveyor) ShowConveyor(conveyor);
        if (cell.roadNodeModel is { } node) AddRoadNodeView(AssetUtility.CreateRoadNodeView(node));
        if (cell.dyeRug is { } rug) AddDyeRugView(AssetUtility.CreateDyeRug(rug, true));
        if (cell.isExit) ShowExit(cell);
        if (cell.hasJam) AddJamView(cell, AssetUtility.CreateJamView(cell, true));
        // A curtain can be reached from several cells, so only the one in its left corner creates
        // the view.
        if (cell.isCellInCurtainLeftCornor && AssetUtility.CreateCurtain(cell.curtain!) is { } curtain) AddCurtain(cell.curtain!, curtain);
    }

    void ShowTile(CellModel cell)
    {
        var tile = new SceneObject($"Tile{cell.row}_{cell.col}", GetHolder(GridHolderType.Tiles)) { LocalPosition = new(cell.col, cell.row, 0) };
        tile.Add<Sprite>().Picture = (cell.row + cell.col) % 2 == 0 ? evenTile : oddTile;
        GridMask.MaskObject(tile, true);
    }

    /// <summary>A belt that passes under another one shows again on the cell beyond.</summary>
    void ShowConveyor(Conveyor conveyor)
    {
        // If no piece can be made, the belt has no entry in _conveyors, so a lookup there must
        // allow for that.
        if (ConveyorPiece(conveyor, conveyor.pos, conveyor.isTurn, isLowered: false)?.Get<ConveyorView>() is { } view)
        {
            view.comesFromBelow = conveyor is { isTeleOut: true, isLowered: true };
            _conveyors.Add(conveyor.pos, view);
        }
        // Only a lowered belt that goes in gets the second piece, on the next cell in its
        // outDirection. That piece is always straight, even if the belt itself turns, and is left
        // out where there is no such cell.
        if (conveyor is { isTeleIn: true, isLowered: true } && model.GetCellByDirection(conveyor.pos.row, conveyor.pos.col, conveyor.outDirection) is { } beyond)
            ConveyorPiece(conveyor, beyond.pos, isTurn: false, isLowered: true);
    }

    SceneObject? ConveyorPiece(Conveyor conveyor, GridPosition at, bool isTurn, bool isLowered)
    {
        var resource = Conveyor.GetConveyorViewResource(isTurn);
        // The fourth argument is true only for a turn that isn't clockwise; a straight piece
        // passes false whatever isClockWise says.
        var piece = AssetUtility.CreateConveyor(resource, at, conveyor.outDirection, isTurn && !conveyor.isClockWise, isLowered);
        if (piece == null) return null;
        piece.Name = $"{resource}.{at.row}_{at.col}";
        piece.SetParent(GetHolder(GridHolderType.Conveyors), keepWorld: false);
        return piece;
    }

    void ShowPortal(Portal portal)
    {
        // Both ends must be there. With one missing, neither is shown, the error names the one
        // that is null, and the build goes on.
        if (portal is { teleIn: { } entry, teleOut: { } exit })
        {
            foreach (var cell in (ReadOnlySpan<CellModel>)[entry, exit])
                AssetUtility.CreatePortal(cell)?.Object.SetParent(GetHolder(GridHolderType.OutElements), keepWorld: false);
        }
        else WqDebug.LogError($"Invalid Portal id:{portal.id} in:{portal.teleIn?.pos.ToString() ?? "null"} out:{portal.teleOut?.pos.ToString() ?? "null"}");
    }

    /// <summary>An arrow on the side by which pieces leave.</summary>
    void ShowExit(CellModel cell)
    {
        if (AssetUtility.CreateExit(cell) is not { } arrow) return;
        var place = new SceneObject("Exit", GetHolder(GridHolderType.OutElements)) { LocalPosition = new(cell.col, cell.row, 0) };
        arrow.SetParent(place, keepWorld: false);
        var way = cell.rawDirection;
        // Cells are one unit wide, so half the direction puts the arrow on the edge: (1, 0)
        // becomes (0.5, 0) from the middle of the cell.
        arrow.LocalPosition = new(way * 0.5f, 0);
        arrow.LocalAngles = new(0, 0, DirectionUtil.v2ToDir(way) switch { Direction.Up => 180, Direction.Left => 270, Direction.Right => 90, _ => 0 });
    }
}
