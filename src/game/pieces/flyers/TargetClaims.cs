namespace Brisklume;

/// <summary>
/// The cells that flying pieces of one kind are on their way to. Later ones would rather fly to others. It is kept for all pieces of the
/// kind together.
/// </summary>
sealed class TargetClaims
{
    const int UNTOUCHED_CELL_BONUS = 2000;

    /// <summary>How many fly to each.</summary>
    readonly Dictionary<CellModel, int> _marked = [];

    public void Add(CellModel cell) => _marked[cell] = _marked.GetValueOrDefault(cell) + 1;

    public void Remove(CellModel cell)
    {
        if (_marked.GetValueOrDefault(cell) > 1) _marked[cell]--;
        else _marked.Remove(cell);
    }

    public void Clear() => _marked.Clear();

    /// <summary>What a cell is worth. Of the finders the first that wants it decides, but one that is still free always comes first.</summary>
    public int Rate(CellModel cell, IReadOnlyList<TargetFinder> finders, CellModel? fishCell)
    {
        var bonus = _marked.ContainsKey(cell) ? 0 : UNTOUCHED_CELL_BONUS;
        foreach (var finder in finders)
            if (finder.GetCellPriority(cell, fishCell) is > 0 and var priority) return bonus + priority;
        return bonus;
    }
}
