using Brisklume;

namespace Packer;

/// <summary>Finds things on a board that are worth nothing without another one: keys and doors, locks and their colour, notes and exits.</summary>
sealed class Partners(GridModel grid, IReadOnlyCollection<ElementModel> elements, IReadOnlyCollection<ElementColor> colors, Func<ElementType, int?> countFalling)
{
    public string? FindFault() => FindLostKey() ?? FindLostTicket() ?? elements.Select(FindFault).Concat(grid.AllCells().Select(FindFault)).FirstOrDefault(f => f != null);

    string? FindFault(ElementModel element) => element switch
    {
        { type: ElementType.Lock or ElementType.Lawnmower, color: not ElementColor.None } when !colors.Contains(element.color) =>
            $"The {element.color} {element.type} never opens: no {element.color} piece lies here or falls in.",
        { type: ElementType.Lawnmower, color: ElementColor.None } => $"The Lawnmower in {Place(element.position)} has no colour, so no piece ever fills it.",
        { type: ElementType.Clock, subType: < 2 } => $"The Clock in {Place(element.position)} rings after the first move: 'subType' says after how many.",
        { isUmbrella: true } when element.umbrellaColorsToGet.Except(colors).ToList() is { Count: > 0 } missing =>
            $"The Umbrella never opens: it lacks {string.Join(" and ", missing)}.",
        { isMusicNote: true } => FindFaultOfWay(element.position),
        _ => null,
    };

    string? FindFault(CellModel cell) => cell switch
    {
        { HasChain: true } when !elements.Any(e => e.isElementLock && e.color == cell.obstacle!.color) => $"The {cell.obstacle!.color} Chain in {Place(cell.pos)} hangs on no Lock.",
        { HasMice: true, element: not { isMiceHolder: true } } => $"The mouse in {Place(cell.pos)} has no MiceBox to live in.",
        _ => null,
    };

    string? FindLostKey()
    {
        var wanted = elements.Where(e => e.type == ElementType.Door).Sum(e => e.hp);
        var keys = elements.Count(e => e.type == ElementType.Key) + countFalling(ElementType.Key);
        return wanted == 0 && keys != 0 ? "There are keys, but no Door." : keys < wanted ? $"The doors take {wanted} keys, but there are only {keys}." : null;
    }

    string? FindLostTicket()
    {
        var train = grid.trainModel;
        if (!train.IsActive) return null;
        if (train.trainTracks[^1].element is not { type: ElementType.TrainStation }) return "The rails lead to no TrainStation.";
        var way = train.trainTracks.Count - train.trainCarriages.Count;
        var tickets = elements.Count(e => e.type == ElementType.TrainTicket) + countFalling(ElementType.TrainTicket);
        return tickets < way ? $"The train needs {way} tickets to its station, but there are only {tickets}." : null;
    }

    string? FindFaultOfWay(GridPosition note)
    {
        var way = FindWays(note);
        if (!way.Any(c => c.isExit)) return $"No exit lies below the MusicNote in {Place(note)}.";
        return way.FirstOrDefault(c => !c.isExit && c.next == null) is { } end ? $"The MusicNote in {Place(note)} can get stuck in {Place(end.pos)}: it needs an exit." : null;
    }

    /// <summary>Wherever a piece can come: it falls, slides down to both sides, passes portals, and can be swapped sideways.</summary>
    HashSet<CellModel> FindWays(GridPosition from)
    {
        var seen = new HashSet<CellModel>();
        var open = new Stack<CellModel>([grid.GetCellAt(from)!]);
        while (open.TryPop(out var cell))
        {
            if (!seen.Add(cell) || cell.isExit) continue;
            if (cell.next is { } next) open.Push(next);
            foreach (var (row, col) in new[] { (0, -1), (0, 1), (-1, -1), (-1, 0), (-1, 1) })
                if (grid.GetCellAt(cell.row + row, cell.col + col) is { element: not { isSteady: true } } side) open.Push(side);
        }
        return seen;
    }

    /// <summary>As the board is drawn, from the upper row.</summary>
    public string Place(GridPosition at) => $"row {grid.rowSpan - at.row}, column {at.col + 1}";
}
