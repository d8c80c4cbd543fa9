/*
 * Rates the swaps and taps open on the board and plays the one with the highest score, without
 * looking a move ahead. Move gathers the candidates; Value rates a swap through Match, Blast and
 * Reach, which add up single cells through On and Beside, and these ask Wants what the level still
 * lacks. Swaps and taps are scored on one scale and so compete directly. Candidates are kept as
 * delayed actions and at most one is invoked, after the rating is done.
 */
using Brisklume;

/// <summary>
/// Plays as somebody who looks at the goals: takes the swap, or the tap on a special piece, that does most for them at once. No plan and no
/// boosters. Levels are tuned to this player; values are rough points, ten for each thing that is asked for.
/// </summary>
/// <param name="sight">What share of the swaps he sees at all.</param>
sealed class AttentivePlayer(LevelController controller, float sight = 1)
{
    /// <summary>
    /// Deducted from a swap he fails to see. It has to stay far above what a swap can score, or
    /// overlooked swaps would outrank seen ones. Being a deduction, it still leaves him a move when
    /// he has overlooked them all.
    /// </summary>
    const double Overlooked = 1000;

    readonly LevelModel _level = controller.level!;
    readonly Engine _engine = Engine.Instance;

    GridModel Grid => _engine.grid;

    /// <summary>
    /// A goal that has been met has nothing remaining, so its pieces lose their worth in the middle
    /// of a game.
    /// </summary>
    bool Wants(ItemType type, int sub, ElementColor color = ElementColor.None) => _level.CheckThenGetRemainNumOfTarget(type, sub, color) > 0;
    bool Wants(ElementType type, ElementColor color = ElementColor.None) => Wants(ItemType.Element, (int)type, color);
    bool Wants(CollectionType type) => Wants(ItemType.Collection, (int)type);
    bool WantsToys => Wants(CollectionType.ToyDuck) || Wants(CollectionType.ToyUnicorn);

    /// <summary>
    /// A wanted layer gives 10 even where a toy lies below. Otherwise layers count only while toys
    /// are wanted: ice over a collection piece 14, other ice 3, the rest 8.
    /// </summary>
    double Layer(CellModel cell) => cell.addition is not { isElimOnUpDead: true } a ? 0
        : Wants(ItemType.Addition, (int)a.type) ? 10 : !WantsToys ? 0
        // Through ice ducks can be seen, through tiles nothing can.
        : a.type == AdditionType.IceLayer ? cell.collectionModel != null ? 14 : 3 : 8;

    /// <summary>What a hit from a match or a blast on the cell itself is worth.</summary>
    double On(CellModel cell, bool blast)
    {
        // An obstacle that does not let the hit through takes it instead of the element, so this
        // branch returns without adding the element's full worth.
        if (cell.obstacle is { } o && !o.isPassElim)
        {
            if (o.type == ObstacleType.Chain) return 0;
            var open = blast ? o.isElimByBomb : o.isElimByMatchElimDown;
            if (open && cell.HasRoadNode && Wants(ElementType.TrainCarriage)) return 14;
            // An opened obstacle nobody asks for, over a wanted element on a wanted layer, gives 2
            // + 4 + 10 * 0.4 = 10, as much as a wanted obstacle.
            return !open ? 0 : Wants(ItemType.Obstacle, (int)o.type) ? 10 : 2 + (cell.element is { } below && Wants(below.type, below.color) ? 4 : 0) + Layer(cell) * 0.4;
        }
        var value = cell.obstacle is { type: ObstacleType.Bubble } && Wants(ItemType.Obstacle, (int)ObstacleType.Bubble) ? 10.0 : 0;
        if (cell.element is not { } e) return value;
        if (e.isMatchElement)
        {
            // From here gains add up: a wanted piece that is no jelly, on a wanted layer, gives 10
            // + 10 = 20.
            value += Layer(cell);
            if (Wants(e.type, e.color)) value += e.type == ElementType.Jelly ? 3 : 10;
            if (e.isMarkedJelly && Wants(ElementType.Jelly, e.color)) value += 3;
            if (e.type == ElementType.Key && Wants(ElementType.Door)) value += 12;
            // The lower the subType, the more urgent: 20 points at 1, 4 at 5. Max keeps zero from
            // dividing.
            if (e.type == ElementType.Clock) value += 20.0 / Math.Max(1, e.subType);
            if (Wants(ElementType.Lawnmower) && Grid.HasSpecifiedLawnmower(e.color)) value += 4;
            return value + LetsNoteFall(cell);
        }
        // Elements that cannot be matched gain only from blasts here; a match reaches them from
        // the next cell, through Beside.
        return value + (blast && e.isElimByBomb ? Blocker(e) + LetsNoteFall(cell) : 0);
    }

    double Blocker(ElementModel e)
    {
        if (e.isInvincible) return 0;
        // The && binds first: a CottonCandyCreator is worth nothing even when wanted, an
        // EndlessWell only when it is not.
        if (e.type == ElementType.CottonCandyCreator || e.type == ElementType.EndlessWell && !Wants(e.type)) return 0;
        if (Wants(e.type, e.color) || Wants(e.type))
            return e.type switch
            {
                // The others on its thread go with the first one.
                ElementType.Button => 18 - 2 * e.hp,
                // It closes again soon.
                ElementType.CuckooClock when e.hp == 1 => 20,
                _ => 10,
            };
        // Only elements that are no goal themselves get here, so the points stand for what they
        // release or for the room they make.
        return e.type switch
        {
            ElementType.MiceBox => Wants(CollectionType.Mice) ? Grid.GetCellAt(e.position)!.HasMice ? 12 : 3 : 1,
            ElementType.AntiqueBox => Wants(CollectionType.Antique) ? 10 : 1,
            ElementType.AddStep => 12,
            ElementType.FireWork or ElementType.PopcornBucket or ElementType.JamJar => 6,
            ElementType.TrainTicket => 10,
            ElementType.RedCarpetRolls => Wants(ItemType.Addition, (int)AdditionType.RedCarpet) ? 12 : 1,
            ElementType.Umbrella => 8,
            // With it go all its chains.
            ElementType.Lock => 12,
            ElementType.BubbleNozzle => Wants(ItemType.Obstacle, (int)ObstacleType.Bubble) ? 8 : 1,
            ElementType.Table or ElementType.Treasure or ElementType.Waffle or ElementType.Stone or ElementType.CupCake or ElementType.Button => 2.5,
            _ => 1.5,
        };
    }

    /// <summary>
    /// What a match of this colour does to a cell next to it. An obstacle decides alone, and bombs
    /// give nothing, since a match beside them does not count as a hit.
    /// </summary>
    double Beside(CellModel cell, ElementColor color)
    {
        if (cell.obstacle is { } o) return o.isSideElimByMatch ? Wants(ItemType.Obstacle, (int)o.type) ? 10 : 2 + (cell.element is { } below && (Wants(below.type, below.color) || below.isBomb) ? 3 : 0) : 0;
        if (cell.element is not { isBomb: false, isSideElimByMatch: true } e) return 0;
        // With its last colour it clears the board.
        if (e.isUmbrella) return !e.umbrellaColorsToGet.Contains(color) ? 0 : e.umbrellaColorsToGet.Count > 1 ? 10 : 20;
        if (e.isElementLock) return e.color == color ? 12 : 0;
        if (e.type == ElementType.ColorCopier) return Wants(ElementType.Jelly, color) ? 6 : 0;
        return Blocker(e) + LetsNoteFall(cell);
    }

    /// <summary>
    /// Walks up the chain of prev cells and stops at the first note, so several notes above still
    /// give 7 once.
    /// </summary>
    double LetsNoteFall(CellModel cell)
    {
        if (Wants(ElementType.MusicNote))
            for (var above = cell.prev; above != null; above = above.prev)
                if (above.element is { isMusicNote: true }) return 7;
        return 0;
    }

    double Match(MatchInfo? match)
    {
        if (match == null) return 0;
        var (value, sides) = (0.0, new HashSet<CellModel>());
        var jam = match.matchCells.Any(c => c.hasJam);
        foreach (var cell in match.matchCells)
        {
            value += On(cell, false);
            // One cell with jam spreads it over the whole match: four cells of which one has jam
            // gain 30.
            if (jam && !cell.hasJam && Wants(ItemType.Jam, 0)) value += 10;
            // The call to sides.Add comes last and fails for a cell already rated, so a neighbour
            // that touches two matched cells counts once.
            foreach (var side in Engine.SIDE_DIRECTIONS)
                if (Grid.GetActiveCellByDirection(cell.row, cell.col, side) is { } next && !match.matchCells.Contains(next) && sides.Add(next)) value += Beside(next, match.color);
            value += (Grid.activeRange.maxRow - cell.row) * 0.05;
        }
        if (match.complex is { } made) value += made.isColorBomb ? 22 : made.isCrossBomb ? 14 : made.isBomb ? 9 : 5;
        return value;
    }

    /// <summary>
    /// Distinct is needed because joined areas overlap: a row and a column share their crossing. A
    /// bomb that is hit adds 4 for going off as well.
    /// </summary>
    double Blast(IEnumerable<CellModel> cells) => cells.Distinct().Sum(c => On(c, true) + (c.element is { isBomb: true } ? 4 : 0));
    /// <summary>
    /// Cut to the active range, so callers pass 20 to mean the full length of a row or column.
    /// </summary>
    IEnumerable<CellModel> Around(GridPosition at, int rows, int cols)
    {
        var seen = Grid.activeRange;
        for (var r = Math.Max(seen.minRow, at.row - rows); r <= Math.Min(seen.maxRow, at.row + rows); r++)
            for (var c = Math.Max(seen.minCol, at.col - cols); c <= Math.Min(seen.maxCol, at.col + cols); c++)
                if (Grid.GetCellAt(r, c) is { } cell) yield return cell;
    }

    IEnumerable<CellModel> Reach(ElementModel bomb, GridPosition at) => (BombType)bomb.subType switch
    {
        BombType.Horizontal => Around(at, 0, 20),
        BombType.Vertical => Around(at, 20, 0),
        BombType.Square => Around(at, 1, 1),
        _ => Around(at, 2, 2),
    };

    /// <summary>
    /// The order of cases matters, as each later one relies on the earlier having returned. The 8
    /// or 12 taken off is the price of using up a bomb, so a blast that gains less scores below
    /// zero.
    /// </summary>
    double Value(SwapablePair pair)
    {
        var (a, b) = (pair.activeCell.element!, pair.passiveCell.element!);
        var (x, y) = (pair.activeCell.pos, pair.passiveCell.pos);
        var value = Match(pair.activeMatchInfo) + Match(pair.passiveMatchInfo);
        if (a.isColorBomb && b.isColorBomb) return Blast(Around(x, 20, 20)) + 5;
        if (a.isColorBomb || b.isColorBomb)
        {
            var other = a.isColorBomb ? b : a;
            if (other.isBomb) return 60 + Blast(Around(x, 20, 20)) * 0.5;
            return value + Blast(Around(x, 20, 20).Where(c => c.showedColor == other.color)) - 12;
        }
        if (a.isBomb && b.isBomb)
        {
            if (a.isStripedBomb && (b.isStripedBomb || b.isSquareBomb) || b.isStripedBomb && a.isSquareBomb) return Blast(Around(y, 0, 20).Concat(Around(y, 20, 0))) - 8;
            if (a.isCrossBomb != b.isCrossBomb) return Blast(Around(y, 1, 20).Concat(Around(y, 20, 1))) - 8;
            return Blast(Around(y, 3, 3)) - 8;
        }
        // After the swap each piece stands where the other was, so a goes off at y and b at x.
        if (a.isBomb) return value + Blast(Reach(a, y)) - 8;
        if (b.isBomb) return value + Blast(Reach(b, x)) - 8;
        return value;
    }

    public void Move()
    {
        var best = (Value: double.MinValue, Act: (Action?)null);
        foreach (var pair in _engine.GetAllSwapablePairs(Grid.activeRange) ?? [])
        {
            // The first random number breaks ties between equal scores; the second, drawn
            // separately, decides whether he sees this swap.
            var value = Value(pair) + Rng.Value - (Rng.Value < sight ? 0 : Overlooked);
            if (value > best.Value) best = (value, () => controller.DoSwap(pair.activeCell, pair.passiveCell));
        }
        // Taps are not subject to sight, so a bomb that can be tapped beats swaps he has
        // overlooked.
        foreach (var cell in Engine.GetActiveCells(Grid, static c => c.HasTriggerableBomb && c.swapable, false, 99) ?? [])
        {
            var value = Blast(Reach(cell.element!, cell.pos)) - 8 + Rng.Value;
            if (value > best.Value) best = (value, () => _engine.TriggerBombByClick(cell));
        }
        best.Act?.Invoke();
    }
}
