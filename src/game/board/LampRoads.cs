namespace Brisklume;

/// <summary>Lamps come on once lit roads lead from them to a power supply. Every other piece of the board stands on a road.</summary>
public sealed class LampRoads
{
    /// <summary>A way as long as this is never taken.</summary>
    const int TooLong = 99;

    /// <summary>What is in the map: a way passes lit cells, and those marked to be lit.</summary>
    const int Dark = 0, Lit = 1, Marked = 2;

    readonly GridModel _grid;
    readonly List<ElementModel> _supplies = [], _lamps = [];
    readonly HashSet<ElementModel> _lampsOn = [];
    readonly HashSet<GridPosition> _roads = [];
    readonly int[,] _map;

    /// <summary>Cells with a road. It stays there when the piece above it has gone.</summary>
    public IReadOnlySet<GridPosition> roads => _roads;

    /// <summary>A road was switched on or off, and a lamp came on.</summary>
    public event Action<GridPosition, bool>? RoadSwitched;
    public event Action<ElementModel>? LampCameOn;

    LampRoads(GridModel grid)
    {
        _grid = grid;
        _map = new int[grid.rowSpan, grid.colSpan];
        foreach (var cell in grid.AllCells())
            switch (cell.element)
            {
                case null: break;
                case { type: ElementType.Lampe } lamp: _lamps.Add(lamp); break;
                case { type: ElementType.PowerSupply } supply:
                    _supplies.Add(supply);
                    _map[cell.row, cell.col] = Lit;
                    break;
                default:
                    if (!cell.isShaft) _roads.Add(cell.pos);
                    break;
            }
    }

    /// <summary>None for a board without lamps.</summary>
    public static LampRoads? Create(GridModel grid) => new LampRoads(grid) is var made && made._lamps.Count + made._supplies.Count > 0 ? made : null;

    bool IsCovered(ElementModel element) => _grid.GetCellAt(element.position) is { HasObstacle: true };

    /// <summary>Whether lit roads lead from here to a power supply.</summary>
    public bool CheckLinkWithPower(int row, int col) => Ways(new(row, col)).Any();

    /// <summary>Whether a match touches them.</summary>
    public bool CheckLinkWithPower(IReadOnlyList<CellModel>? cells) =>
        cells is { Count: >= Matcher.MIN_MATCH_COUNT } && cells.Any(cell => !cell.HasObstacle && CheckLinkWithPower(cell.row, cell.col));

    IEnumerable<List<GridPosition>> Ways(GridPosition from)
    {
        foreach (var supply in _supplies)
            if (!IsCovered(supply) && new PathFind() is var search && search.AStarSearch(_map, from, supply.position)) yield return search.astarPathList;
    }

    /// <param name="value">Anything but 1 only marks the road, which does not show yet.</param>
    public void LightRoad(int row, int col, bool light, int value = Lit)
    {
        if (!_roads.Contains(new(row, col))) return;
        if (value == Lit) RoadSwitched?.Invoke(new(row, col), light);
        _map[row, col] = light ? value : Dark;
    }

    void UnLightAllUnlinkedRoad()
    {
        foreach (var (row, col) in LitCells())
            if (!CheckLinkWithPower(row, col)) LightRoad(row, col, false);
    }

    IEnumerable<GridPosition> LitCells()
    {
        for (var row = 0; row < _grid.rowSpan; row++)
            for (var col = 0; col < _grid.colSpan; col++)
                if (_map[row, col] == Lit) yield return new(row, col);
    }

    /// <summary>Lamps that are joined to power come on by the shortest way, which is used up by that.</summary>
    public void CheckLightRoadLinked()
    {
        foreach (var lamp in _lamps)
        {
            if (_lampsOn.Contains(lamp) || IsCovered(lamp) || Ways(lamp.position).MinBy(static way => way.Count) is not { Count: < TooLong } way) continue;
            _lampsOn.Add(lamp);
            LampCameOn?.Invoke(lamp);
            foreach (var (row, col) in way)
                if (_grid.GetCellAt(row, col) is { HasElement: true }) LightRoad(row, col, false);
            _grid.level?.TryAddElimItemToTargets(ItemType.Element, (int)ElementType.Lampe, ElementColor.None);
            UnLightAllUnlinkedRoad();
        }
    }

    /// <summary>Lights what is marked, as far as power reaches.</summary>
    public void CheckRoadLight()
    {
        for (var row = 0; row < _grid.rowSpan; row++)
            for (var col = 0; col < _grid.colSpan; col++)
                if (_map[row, col] == Marked) _map[row, col] = Lit;
        foreach (var (row, col) in LitCells()) LightRoad(row, col, CheckLinkWithPower(row, col));
    }
}
