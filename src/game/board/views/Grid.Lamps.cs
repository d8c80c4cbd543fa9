namespace Brisklume;

// Wires of lamps, and strings between buttons.
public sealed partial class Grid
{
    /// <summary>Below the floor tile of each cell that has one; it shows once it is lit.</summary>
    readonly Dictionary<GridPosition, SceneObject> _roads = [];

    void ShowLampRoads()
    {
        if (model.lampRoads is not { } lamps) return;
        foreach (var cell in lamps.roads)
        {
            if (GetHolder(GridHolderType.Tiles).Find($"Tile{cell.row}_{cell.col}") is not { } tile) continue;
            var road = AssetUtility.CreateLightRoad();
            road.SetParent(tile, keepWorld: false);
            (road.LocalScale, road.LocalPosition) = (new(0.5f, 0.5f, 1), new(0, 0, -0.1f));
            GridMask.MaskObject(road, true);
            road.SetActive(false);
            _roads.Add(cell, road);
        }
        lamps.RoadSwitched += (cell, on) => _roads.GetValueOrDefault(cell).Alive()?.SetActive(on);
        lamps.LampCameOn += lamp => GetElement(lamp)?.SetAnimSkin("Lampe_on");
    }

    /// <summary>The strings between neighbouring buttons of one group, by the lower or left cell and the other one.</summary>
    public Dictionary<(GridPosition, GridPosition), Skeleton> buttonLines { get; } = [];

    void ShowButtonLines()
    {
        foreach (var cell in model.cells.SelectMany(static row => row))
        {
            if (cell?.element is not { isButton: true } button) continue;
            TryLink(cell, button, cell.pos.Add(1, 0));
            TryLink(cell, button, cell.pos.Add(0, 1));
        }
    }

    void TryLink(CellModel cell, ElementModel button, GridPosition neighbour)
    {
        if (model.GetCellAt(neighbour)?.element is not { isButton: true } other || other.subType != button.subType) return;
        var line = AssetUtility.CreateButtonLine();
        line.SetParent(GetHolder(GridHolderType.Elements), keepWorld: false);
        GridMask.MaskObject(line, true);
        line.LocalPosition = new((cell.col + neighbour.col) / 2f, (cell.row + neighbour.row) / 2f, 0.1f);
        line.LocalScale = new(0.8f, 0.8f, 0);
        if (neighbour.row != cell.row) line.LocalAngles = new(0, 0, 90);
        if (line.GetInChildren<Skeleton>() is not { } skeleton) return;
        skeleton.Skin = $"ButtonLine_{button.subType}";
        buttonLines.Add((cell.pos, neighbour), skeleton);
    }
}
