namespace Brisklume;

/// <summary>Counts what the generators of a level have made, and what of it lay on the board when the round began.</summary>
public sealed class ItemGenerateCounter(LevelModel level)
{
    readonly Dictionary<ElementPrototype, int> _roundGeneCount = [], _totalGeneCount = [], _countsOnBoard = [];

    /// <summary>A key is of no use without a door, nor a ticket without a train.</summary>
    int _doors, _carriages;

    public int SpawnTotalThisRound { get; private set; }

    public int InRound(ElementPrototype prototype) => _roundGeneCount.GetValueOrDefault(prototype);
    public int InLevel(ElementPrototype prototype) => _totalGeneCount.GetValueOrDefault(prototype);

    /// <summary>As of the beginning of the round, for those that are known by then.</summary>
    public int OnBoard(ElementPrototype prototype)
    {
        if (_countsOnBoard.TryGetValue(prototype, out var count)) return count;
        foreach (var cell in new ActiveCellWalk(level.currGrid))
            if (cell.element is { } element && IsOf(element, prototype)) count++;
        return _countsOnBoard[prototype] = count;
    }

    public void RegisterCountsOnBoard(ElementPrototype prototype) => _countsOnBoard.TryAdd(prototype, 0);

    static bool IsOf(ElementModel element, ElementPrototype prototype) =>
        element.type == prototype.Type && (prototype.IsNotSpawnable || prototype.Color == ElementColor.None || prototype.Color == element.color);

    /// <summary>A piece is about to lie on the board.</summary>
    public void AddOnBoard(ElementPrototype prototype) => _countsOnBoard[prototype] = OnBoard(prototype) + 1;

    /// <summary>Whether what the piece is for is missing from the board.</summary>
    public bool LacksPartner(ElementPrototype prototype) => prototype.Type switch
    {
        ElementType.Key => _doors == 0,
        ElementType.TrainTicket => _carriages == 0,
        _ => false,
    };

    /// <summary>It also counts for every more general kind that it belongs to.</summary>
    public void CountEP(ElementPrototype prototype)
    {
        SpawnTotalThisRound++;
        for (var p = prototype; p != null; p = p.CountedEp)
        {
            _roundGeneCount[p] = InRound(p) + 1;
            _totalGeneCount[p] = InLevel(p) + 1;
        }
    }

    public void Setup()
    {
        SpawnTotalThisRound = 0;
        _roundGeneCount.Clear();
        foreach (var prototype in _countsOnBoard.Keys) _countsOnBoard[prototype] = 0;
        (_doors, _carriages) = (0, 0);
        foreach (var cell in new ActiveCellWalk(level.currGrid))
        {
            if (cell.element is not { } element) continue;
            if (element.type == ElementType.Door) _doors++;
            if (element.type == ElementType.TrainCarriage) _carriages++;
            foreach (var p in _countsOnBoard.Keys)
                if (IsOf(element, p)) _countsOnBoard[p]++;
        }
    }
}
