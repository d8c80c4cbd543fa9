/*
 * Joins conveyor cells into closed belts and gives each cell the id of its belt. InitConveyorBelts
 * starts a belt at each cell without an id, and CreateConveyorBeltFrom follows GetNextConveyorCell
 * until it is back at the start. The ends of conveyor portals must be registered before, or the
 * way through them leads nowhere.
 */
using WqKit;

namespace Brisklume;

public sealed partial class GridModel
{
    /// <summary>None when the board has no belts.</summary>
    public List<ConveyorBelt>? conveyorBelts { get; private set; }

    void InitConveyorBelts()
    {
        var id = 0;
        foreach (var cell in AllCells())
        {
            if (cell is not { available: true, conveyor: { } conveyor }) continue;
            if (conveyor.id < 0 && CreateConveyorBeltFrom(cell, id++) is { } belt) (conveyorBelts ??= []).Add(belt);
            // The neighbour outside a portal end lies ahead of an entry but behind an exit.
            if (!conveyor.HasTele) continue;
            var outside = conveyor.isTeleIn ? conveyor.outDirection : -conveyor.inDirection;
            if (GetCellByDirection(cell.row, cell.col, outside) is { available: true, HasConveyor: true }) conveyor.isLowered = true;
        }
        RefreshConveyorBelts();
    }

    /// <summary>A belt goes round. One that ends somewhere, or runs into another one, is left out: it would never stop to move on.</summary>
    ConveyorBelt? CreateConveyorBeltFrom(CellModel start, int id)
    {
        var belt = new ConveyorBelt();
        CellModel? cell = start;
        do
        {
            // Ids stay on the cells after a failure. With A to B to C to B, the walk from A fails
            // at B, and B and C are not tried again.
            if (cell is not { available: true, conveyor: { id: < 0 } conveyor })
            {
                WqDebug.LogError($"infinite loop in creating conveyorBelt {start.pos}");
                return null;
            }
            conveyor.id = id;
            belt.conveyorCells.Add(cell);
            cell = GetNextConveyorCell(cell);
        }
        while (cell != start);

        if (belt.conveyorCells.Count == 1) WqDebug.LogError($"Wrong conveyor belt at {start.pos}");
        return belt;
    }

    /// <summary>
    /// Null at the board's edge or for a portal without an exit, which makes the caller give up the
    /// belt.
    /// </summary>
    CellModel? GetNextConveyorCell(CellModel cell) => cell.conveyor is { isTeleIn: true } entry
        ? GetConveyPortalByTeleId(entry.teleInId).teleOut
        : GetCellByDirection(cell.row, cell.col, cell.conveyor!.outDirection);

    /// <summary>Only belts that are seen move.</summary>
    public void RefreshConveyorBelts() => conveyorBelts?.ForEach(belt => belt.RefreshActive(this));
}
