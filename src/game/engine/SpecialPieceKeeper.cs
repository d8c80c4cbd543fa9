using WqKit;

namespace Brisklume;

/// <summary>Chooses which special pieces come along to the next part of the board, the best first, and where they go.</summary>
public sealed class SpecialPieceKeeper(GridModel grid, UnMatchHandler unmatcher)
{
    /// <summary>From where to where; what stays in sight needs no new place. Coloured pieces go only where they make no match; a colour bomb, which never matches, goes anywhere.</summary>
    public Dictionary<GridPosition, GridPosition> GetKeepDictionary(GridRange left, GridRange entered)
    {
        var places = grid.CellsOf(entered).Where(c => c is { obstacle: null, element.isJelly: true } && unmatcher.graph?[c.row, c.col] is { Open: true }).ToList();
        places.RandomShuffle();
        var kept = new Dictionary<GridPosition, GridPosition>();
        foreach (var cell in grid.CellsOf(left).Where(c => c is { obstacle: null, element: { isComplex: true, isBigBomb: false } } && !entered.Contains(c.pos)).OrderBy(static c => GetCellPriority(c.element!)).Take(places.Count).ToList())
        {
            var piece = cell.element!;
            if (places.Find(p => piece.isColorBomb || piece.color == ElementColor.None || unmatcher.graph!.CanFormColor(unmatcher.graph[p.row, p.col]!, piece.color)) is not { } place) continue;
            kept[cell.pos] = place.pos;
            places.Remove(place);
        }
        return kept;
    }

    /// <summary>The lowest are kept first, and bombs before fish.</summary>
    static int GetCellPriority(ElementModel piece) => (piece.isFish ? 10 : 0) + (BombType)piece.subType switch
    {
        BombType.Color => 0,
        BombType.Square => 1,
        BombType.Horizontal or BombType.Vertical => 2,
        _ => 3,
    };
}
