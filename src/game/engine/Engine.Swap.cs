/*
 * Judges, finds and carries out swaps of two neighbouring cells, and has the board dealt anew.
 * TrySwapping tries a swap on the real board and takes it back; the searches for possible moves
 * reach it through TryPair. The pair that it returns goes to DoSwapping, which exchanges the
 * pieces for good and lets EliminateSwap choose what is hit by the kind of the pair. From then on
 * each of the two cells holds the piece that came from the other.
 */
using WqKit;

namespace Brisklume;

// A player's swap: whether it is allowed, and what it sets off.
public sealed partial class Engine
{
    /// <summary>Whether two neighbours may be swapped, and what it would do. The board stays as it is.</summary>
    public SwapablePair? TrySwapping(CellModel activeCell, CellModel passiveCell)
    {
        if (_grid!.IsBorderBlock(activeCell, passiveCell)) return null;
        var type = SwapablePair.GetSwapType(activeCell, passiveCell);
        if (type == SwapType.None) return null;
        // The kinds not named here are allowed without any match, so the trial below is skipped
        // for them.
        if (type is not (SwapType.Normal or SwapType.Square_Normal or SwapType.Striped_Normal or SwapType.Cross_Normal or SwapType.Color))
            return new(type, activeCell, passiveCell);

        // Matches are sought while the pieces are exchanged, so both results describe the board
        // after the swap. The second SwapCell must undo exactly this one, or merely asking would
        // change the board.
        SwapCell(activeCell, passiveCell);
        var moved = _matcher.GetMatchAt(_grid, passiveCell, passiveCell.pos);
        var other = _matcher.GetMatchAt(_grid, activeCell, activeCell.pos);
        SwapCell(activeCell, passiveCell);

        // When only the piece that gave way matches, the roles change.
        var ((first, second), (active, passive)) = moved == null && other != null
            ? ((passiveCell, activeCell), (other, null))
            : ((activeCell, passiveCell), (moved, other));
        // After the change of roles, active is null only if neither piece matches, and a plain
        // swap is then refused. The kinds that reach the next line are allowed even with both
        // matches null.
        if (type == SwapType.Normal) return active == null ? null : new(type, first, second, active, passive);
        return new(type, first, second) { activeMatchInfo = active, passiveMatchInfo = passive };
    }

    /// <summary>Exchanges what lies in two cells.</summary>
    public static void SwapCell(CellModel a, CellModel b, bool obstacles = true, bool elements = true)
    {
        if (obstacles)
        {
            (a.obstacle, b.obstacle) = (b.obstacle, a.obstacle);
            a.obstacle?.SetPosition(a.row, a.col);
            b.obstacle?.SetPosition(b.row, b.col);
        }
        if (!elements) return;
        // Both pieces are read before either cell is written; otherwise the first ReplaceElement
        // would overwrite one that is still needed.
        var (first, second) = (a.element, b.element);
        a.ReplaceElement(second);
        b.ReplaceElement(first);
        a.element?.SetPosition(a.row, a.col);
        b.element?.SetPosition(b.row, b.col);
        // Two pieces trade their weights. A piece that moved into an empty cell has no partner to
        // trade with, so its weight is updated from the cell where it now lies.
        if (a.element != null && b.element != null) a.element.SwapMinPosWeights(b.element);
        else
        {
            a.element?.UpdateMinPosWeight(a);
            b.element?.UpdateMinPosWeight(b);
        }
    }

    /// <summary>Carries a swap out whose animation has ended.</summary>
    public void DoSwapping(SwapablePair pair)
    {
        round.isSwapDoneThisRound = true;
        // This check has to come before the exchange: each match in the pair belongs to the piece
        // that still lies in the cell of the same role.
        if (CheckIfSwapFailedOperation(pair) && LevelLog is { } log) log.failedOperation++;
        Unsettle();
        SwapCell(pair.activeCell, pair.passiveCell);
        EliminateSwap(pair);
    }

    /// <summary>A swap that neither moves nor makes a special piece, and brings no target closer.</summary>
    bool CheckIfSwapFailedOperation(SwapablePair pair)
    {
        return !(pair.activeCell.element is { isBomb: true } || pair.passiveCell.element is { isBomb: true }
            || Helps(pair.activeMatchInfo, pair.activeCell) || Helps(pair.passiveMatchInfo, pair.passiveCell));

        // A match helps if it forms a bomb or if its piece is among the level's targets. Without a
        // level the comparison with null is false, so only the bomb counts.
        bool Helps(MatchInfo? match, CellModel from) => match != null
            && (match.complex is { isBomb: true }
                || from.element is { } e && _level?.GetTargetIndexByItem(ItemType.Element, (int)e.type, e.color) >= 0);
    }

    void EliminateSwap(SwapablePair pair)
    {
        var (active, passive) = (pair.activeCell, pair.passiveCell);
        switch (pair.type)
        {
            case SwapType.Normal:
                EliminateSwapMatches(pair);
                break;
            case SwapType.Square_Normal or SwapType.Striped_Normal or SwapType.Cross_Normal:
                // The exchange is done by now, so the bomb is found by looking at what the cells
                // hold, not by their roles.
                EliminateBombAndNormal(pair, active.element is { isBomb: true } ? active : passive);
                break;
            case SwapType.Striped_Striped or SwapType.Square_Striped:
                // The passive cell comes first because it now holds the active piece, which thus
                // becomes the first argument of the command.
                EliminateBoth(passive, active, static (a, b, _) => new ElimStripedStripedCmd(a, b));
                break;
            case SwapType.Square_Square or SwapType.Cross_Cross:
                EliminateBoth(passive, active, static (a, b, _) => new ElimSquareSquareNoColorCmd(a, b));
                break;
            case SwapType.Cross_Square or SwapType.Cross_Striped:
                EliminateBoth(passive, active, static (a, b, jam) => new ElimSquareStripedCmd(a, b, jam));
                break;
            case SwapType.Color_Color:
                EliminateBoth(passive, active, static (a, b, _) => new ElimColorColorCmd(a, b));
                VexaSocial.Instance?.TryGotSwitchColorAndColorAchievement();
                break;
            case SwapType.Color or SwapType.Color_Fish or SwapType.Color_Square or SwapType.Color_Striped or SwapType.Color_Cross:
                if (active.element is { isColorBomb: true }) EliminateColorAndOther(active, passive, pair);
                else EliminateColorAndOther(passive, active, pair);
                break;
        }
    }

    void EliminateSwapMatches(SwapablePair pair)
    {
        // Listeners are told of the matches before their elimination begins.
        var matches = pair.Matches;
        ModelBinder.OnPropChanged(GenerateConditionElim.ON_SWITCH_MATCH, matches);
        EliminateMatches(matches);
    }

    /// <summary>The matches of the swap first, then the bomb that was moved.</summary>
    void EliminateBombAndNormal(SwapablePair pair, CellModel cell)
    {
        // The bomb is taken from its cell before anything is eliminated, because the command at
        // the end still needs the piece.
        var bomb = cell.element!;
        EliminateSwapMatches(pair);
        EliminateCell(cell, ElimSource.Undefined, elimSilently: true, hasJamInCellArrays(pair.activeCell, pair.passiveCell));
        StartSideEliminate();
        AddCommand(bomb.isStripedBomb ? new ElimStripedCmd(bomb) : new ElimSquareNoColorCmd(bomb, bomb.isCrossBomb ? 2 : 1));
    }

    void EliminateBoth(CellModel first, CellModel second, Func<ElementModel, ElementModel, CellModel?, BaseCommand> combination)
    {
        // Pieces and jam source are read while both cells are untouched; the eliminations and the
        // command then work with the same values.
        var (a, b, jam) = (first.element!, second.element!, hasJamInCellArrays(first, second));
        EliminateCell(first, ElimSource.Undefined, elimSilently: true, jam);
        EliminateCell(second, ElimSource.Undefined, elimSilently: true, jam);
        StartSideEliminate();
        AddCommand(combination(a, b, jam));
    }

    /// <summary>A colour bomb goes for the colour of the other piece. Matches that the swap also makes are left to its command.</summary>
    void EliminateColorAndOther(CellModel bombCell, CellModel otherCell, SwapablePair pair)
    {
        var (bomb, other) = (bombCell.element!, otherCell.element!);
        // With matches, neither cell is eliminated here: the command gets the bomb's place, the
        // other piece's colour and the matches. Without them, both cells go now and the command
        // gets the two pieces.
        if (pair.Matches is { Count: > 0 } matches)
        {
            AddCommand(new ElimColorCmd(bombCell.row, bombCell.col, other.color, false, matches));
            return;
        }
        var jam = hasJamInCellArrays(bombCell, otherCell);
        EliminateCell(bombCell, ElimSource.ColorBomb, elimSilently: true, jam);
        EliminateCell(otherCell, ElimSource.ColorBomb, elimSilently: true, jam);
        AddCommand(new ElimColorCmd(bomb, other));
    }

    /// <summary>All swaps that are possible in a part of what is visible, the best first.</summary>
    public List<SwapablePair>? GetAllSwapablePairs(GridRange range)
    {
        if (_grid == null || !IsSearchable(_grid, range)) return null;
        var pairs = new List<SwapablePair>();
        for (var row = range.minRow; row <= range.maxRow; row++)
            for (var col = range.minCol; col <= range.maxCol; col++)
            {
                // Looking only one row up and one column to the right tries each neighbouring pair
                // once: (2,3) with (3,3) is tried from (2,3) and not again from (3,3).
                if (TryPair(_grid, range, row, col, row + 1, col) is { } upward) pairs.Add(upward);
                if (TryPair(_grid, range, row, col, row, col + 1) is { } sideways) pairs.Add(sideways);
            }
        // Pairs of equal weight keep the order of the scan. A search without result gives null,
        // not an empty list.
        return pairs.Count == 0 ? null : [.. pairs.OrderByDescending(static p => p.weight)];
    }

    /// <summary>The first possible swap, beginning anywhere.</summary>
    public SwapablePair? GetRandomSwapablePairs(GridModel grid, GridRange range)
    {
        if (!IsSearchable(grid, range)) return null;
        var (firstRow, firstCol) = (Rng.Range(0, range.rowSpan), Rng.Range(0, range.colSpan));
        for (var i = 0; i < range.rowSpan; i++)
            for (var j = 0; j < range.colSpan; j++)
            {
                // The remainder wraps the walk around, so each cell is visited once from any
                // start. With 9 rows from minRow 0 and firstRow 7, the rows are 7, 8, 0, 1 and so
                // on up to 6.
                var (row, col) = (range.minRow + (firstRow + i) % range.rowSpan, range.minCol + (firstCol + j) % range.colSpan);
                if ((TryPair(grid, range, row, col, row + 1, col) ?? TryPair(grid, range, row, col, row, col + 1)) is { } pair) return pair;
            }
        return null;
    }

    /// <summary>
    /// The range must lie within the active one and have at least two cells, since a single cell
    /// has no partner.
    /// </summary>
    static bool IsSearchable(GridModel grid, GridRange range) => grid.activeRange.Contains(range) && range.rowSpan * range.colSpan > 1;

    /// <summary>
    /// A partner outside the range is refused before the grid is asked for it, so a pair never
    /// reaches beyond the searched part.
    /// </summary>
    SwapablePair? TryPair(GridModel grid, GridRange range, int row, int col, int otherRow, int otherCol) =>
        range.Contains(otherRow, otherCol) && grid.GetCellAt(row, col) is { swapable: true } cell && grid.GetCellAt(otherRow, otherCol) is { } other
            ? TrySwapping(cell, other) : null;

    /// <summary>Whether the player has a move left on what is visible.</summary>
    public bool CheckSwappable() => _grid != null && GetRandomSwapablePairs(_grid, _grid.activeRange) != null;

    /// <summary>Deals the pieces anew. The cells whose piece has changed; none when no arrangement was found.</summary>
    public List<CellModel> Shuffle()
    {
        var cells = new List<CellModel>();
        // Matcher.Shuffle fills the list before it deals, so after a failure the candidates must
        // be cleared. After success it holds all cells that took part, even one that happened to
        // get its own piece back.
        if (_grid != null && _matcher.Shuffle(_grid, cells)) _grid.InitPosWeights();
        else cells.Clear();
        GamePlayTracker.Instance.TrackShuffle();
        return cells;
    }
}
