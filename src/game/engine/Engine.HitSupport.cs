namespace Brisklume;

// What those who hit cells need beside the hit: closed cells, shakes, pieces that wait to be born, and the targets of a colour bomb.
public sealed partial class Engine
{
    /// <summary>Pieces that appear when another one dies.</summary>
    readonly Dictionary<ElementModel, ElementModel> _delayBornElems = [];

    readonly Dictionary<CellModel, ElementShakeInfo[]> _sideShakeCells = [];

    /// <summary>Keeps a cell that was just emptied closed to falling pieces. Call it after the hit: cells that are open or full are left alone.</summary>
    public void SetCellRecvDelayTime(CellModel? cell, float delay)
    {
        if (cell is { isForbidReceive: true } && cell.element is null or { isMoving: true }) _commander.SetCellRecvDelayTime(cell, delay);
    }

    public void SetCellRecvDelayTime(GridRange range, float delay)
    {
        for (var row = range.minRow; row <= range.maxRow; row++)
            for (var col = range.minCol; col <= range.maxCol; col++)
                SetCellRecvDelayTime(_grid?.GetCellAt(row, col), delay);
    }

    /// <summary>Through bubbles pieces fall on.</summary>
    public void SetCellAllowReceive(CellModel cell)
    {
        if (cell is { isForbidReceive: true, obstacle: null or { isMovable: true } } && cell.element is null or { isMoving: true }) cell.AllowToReceive();
    }

    public void ClearCell(CellModel? cell, float delay)
    {
        if (cell != null) AddCommand(new ClearCellCmd(cell, delay));
    }

    public void AddDelayBornElement(ElementModel releasing, ElementModel born) => _delayBornElems[releasing] = born;

    /// <summary>Gives the waiting piece once.</summary>
    public ElementModel? GetDelayBornElement(ElementModel releasing) => _delayBornElems.Remove(releasing, out var born) ? born : null;

    /// <summary>Notes a push away and back for what lies around a hit.</summary>
    public void TryAddSideShake(GridPosition start, Vector2[]? directions, float magnitude, float time)
    {
        foreach (var direction in directions ?? SIDE_DIRECTIONS)
            if (_grid?.GetActiveCellByDirection(start.row, start.col, direction) is { } cell && CanShake(cell))
                _sideShakeCells[cell] = Push(direction * magnitude, time);
    }

    /// <summary>There are only a few of them, and each hit needs some.</summary>
    readonly Dictionary<(Vector2, float), ElementShakeInfo[]> _pushes = [];

    ElementShakeInfo[] Push(Vector2 way, float time) =>
        _pushes.TryGetValue((way, time), out var steps) ? steps : _pushes[(way, time)] = [new(way, time), new(-way, time)];

    bool CanShake(CellModel cell) => cell is { isForbidReceive: true, obstacle: null } && !_sideShakeCells.ContainsKey(cell);

    /// <summary>The first shake of a cell counts. Only what lies still and free is shaken.</summary>
    public void TryShakeElementOnCell(CellModel? cell, params ReadOnlySpan<ElementShakeInfo> steps)
    {
        if (cell != null && CanShake(cell)) _sideShakeCells[cell] = steps.ToArray();
    }

    public void StartSideShake()
    {
        if (currGridView is { } board)
            foreach (var (cell, steps) in _sideShakeCells)
            {
                if (cell.element is not { isDead: false } element || board.GetElement(element) is not { } view) continue;
                if (element.type is ElementType.Umbrella or ElementType.Table && steps[0].direction.LengthSquared() > 0.01f) view.PlayAffectedAni();
                if (element is { isMovable: true, isMoving: false }) view.ShakeSlightly(steps);
            }
        _sideShakeCells.Clear();
    }

    public void PlayShakeSquareEffect(GridPosition position, int power)
    {
        if (!SquareElementShakeCmd.isActive) AddCommand(new SquareElementShakeCmd(position, power));
    }

    /// <summary>The player taps a special piece to set it off. It costs a move.</summary>
    public bool TriggerBombByClick(CellModel? cell)
    {
        if (cell is not { HasTriggerableBomb: true }) return false;
        GamePlayTracker.Instance.TrackTap(cell);
        EliminateCell(cell, ElimSource.Undefined, jamSourceCell: cell.hasJam ? cell : null);
        StartSideEliminate();
        if (_level != null) _level.moves--;
        round.isSwapDoneThisRound = true;
        Unsettle();
        return true;
    }

    /// <summary>Takes a piece away without hitting it.</summary>
    public void ElementDisappear(CellModel? cell)
    {
        if (cell?.element is not { } element) return;
        cell.RemoveElement();
        element.hp = 0;
        AddCommand(new ElimElementCmd(element, -1));
    }

    public void ElimElementKey(ElementModel key) => AddCommand(new ElimKeyCmd(key, -1));
    public void ElimTrainTicket(ElementModel ticket) => AddCommand(new ElimTicketCmd(ticket, -1));
    public void OnCleanCollectionModel(CollectionModel collection) => AddCommand(new OnCollectionCleanedCmd(collection), delayStart: true);

    /// <summary>The water sinks by what the emptied pots have taken, as far as it is seen. Whether it has moved.</summary>
    public bool UpdateWaterLevel()
    {
        var (water, seen) = (_grid.water, _grid.activeRange);
        var level = Math.Clamp(water.currentLevel + water.offset, seen.minRow, seen.maxRow);
        var moved = water.offset != 0 && level != water.currentLevel;
        water.ResetWaterOffset(0);
        if (!moved) return false;
        water.SetWaterLevel(level);
        _grid.UpdateWaterLevel();
        return true;
    }

    /// <summary>The fairy's road may be free now.</summary>
    public void CheckFairy() => currGridView?.GetShip()?.OnRoadCleaned();

    public void AddCollectJellyForLawnmoverCmd(ElementModel element)
    {
        if (element.IsJellyOrMarkedJelly && _grid?.GetLawnmower(element.color) is { } lawnmower) AddCommand(new CollectJellyForLawnmower(element, lawnmower));
    }

    /// <summary>The colour of most jellies. Of equally many, the one that comes first from the bottom.</summary>
    /// <param name="partnerIsSpecial">The colour bomb was swapped with a special piece: what lies under an obstacle can't become one.</param>
    public ElementColor GetMajorColor(IReadOnlyCollection<ElementColor>? excluded, bool partnerIsSpecial)
    {
        Span<int> counts = stackalloc int[(int)ElementColor.Popcorn + 1];
        Span<int> firsts = stackalloc int[counts.Length];
        var order = 0;
        foreach (var cell in ActiveCells())
        {
            var color = cell.showedJellyColor;
            if (color == ElementColor.None || cell.element!.isElimLocked || partnerIsSpecial && cell.HasObstacle || excluded?.Contains(color) == true) continue;
            if (counts[(int)color]++ == 0) firsts[(int)color] = order++;
        }
        var best = 0;
        for (var i = 1; i < counts.Length; i++)
            if (counts[i] > counts[best] || counts[i] > 0 && counts[i] == counts[best] && firsts[i] < firsts[best]) best = i;
        return (ElementColor)best;
    }

    /// <summary>Everything that a colour bomb takes when it goes for a colour.</summary>
    public List<ElementModel> GetColorBombTargets(ElementColor color, List<ElementModel>? targets, bool partnerIsSpecial)
    {
        targets ??= [];
        if (color == ElementColor.None) return targets;
        foreach (var cell in ActiveCells())
            if (cell.isElimByBomb && cell.showedColor == color && cell.element is { isElimLocked: false, isMatchElement: true } element
                && (!partnerIsSpecial || !cell.HasObstacle && element.IsJellyOrMarkedJelly))
                targets.Add(element);
        return targets;
    }
}
