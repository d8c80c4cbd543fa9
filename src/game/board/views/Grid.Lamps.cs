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
        foreach (var cell in model.AllCells())
        {
            if (cell.element is not { isButton: true } button) continue;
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
        if (line.GetInChildren<Skeleton>() is not { } skeleton) return;
        skeleton.Skin = $"ButtonLine_{ElementButton.FaceOf(button)}{(neighbour.row != cell.row ? "_up" : "")}";
        buttonLines.Add((cell.pos, neighbour), skeleton);
    }

    /// <summary>The strings on a button swing when it moves. One that still does so goes on.</summary>
    public void ShakeButtonLines(GridPosition button)
    {
        foreach (var (line, _, end) in LinesOf(button))
            if (!line.Playing) line.Play("move_" + end);
    }

    /// <summary>The button is gone, and its strings snap, from there on.</summary>
    public void BreakButtonLines(GridPosition button)
    {
        const float Seconds = 0.45f;
        foreach (var (line, key, end) in LinesOf(button))
        {
            line.Play("break_" + end);
            buttonLines.Remove(key);
            line.Object.Parent!.Destroy(Seconds);
        }
    }

    /// <summary>With the end that the button is not at: left or down, right or up.</summary>
    List<(Skeleton Line, (GridPosition, GridPosition) Key, char End)> LinesOf(GridPosition button)
    {
        var found = new List<(Skeleton, (GridPosition, GridPosition), char)>();
        foreach (var side in Engine.SIDE_DIRECTIONS)
        {
            var other = button.Add((int)side.Y, (int)side.X);
            var (key, end) = side.X + side.Y > 0 ? ((button, other), 'r') : ((other, button), 'l');
            if (buttonLines.GetValueOrDefault(key).Alive() is { } line) found.Add((line, key, end));
        }
        return found;
    }
}
