namespace Brisklume;

public sealed partial class GridModel
{
    /// <summary>Of falling pieces, by the odd number of each pair.</summary>
    public Dictionary<int, Portal> portals { get; } = [];

    /// <summary>Of conveyor belts, by their own numbers.</summary>
    public Dictionary<int, Portal> conveyPortals { get; } = [];

    void InitPortals(CellModel cell)
    {
        if (cell.isInTeleporter) GetPortalByTeleId(cell.teleporterId).teleIn = cell;
        if (cell.isOutTeleporter) GetPortalByTeleId(cell.teleporterId).teleOut = cell;
        if (cell.conveyor is { isTeleIn: true } entry) GetConveyPortalByTeleId(entry.teleInId).teleIn = cell;
        if (cell.conveyor is { isTeleOut: true } exit) GetConveyPortalByTeleId(exit.teleOutId).teleOut = cell;
    }

    public Portal? GetPortalByCell(CellModel cell) => cell.isTeleporter ? GetPortalByTeleId(cell.teleporterId) : null;

    /// <summary>By either number of its pair. One that isn't there yet is made.</summary>
    public Portal GetPortalByTeleId(int id) => GetOrMake(portals, id % 2 == 0 ? id - 1 : id);
    public Portal GetConveyPortalByTeleId(int id) => GetOrMake(conveyPortals, id);

    static Portal GetOrMake(Dictionary<int, Portal> among, int id) => among.TryGetValue(id, out var portal) ? portal : among[id] = new(id);

    /// <summary>Whether they are the two ends of one portal.</summary>
    public bool TwoCellLinkedByPortal(CellModel cell, CellModel other) =>
        GetPortalByCell(cell) is { } portal && other == (cell.isInTeleporter ? portal.teleOut : portal.teleIn);
}
