/*
 * Plays a small level for each kind of piece or layer that can be a goal, and checks that at least
 * one can be collected. CellWith writes the cell, Begin builds the board around it, and
 * IsCollected plays until the goal counts something. Begin resets the runner and both random
 * generators, so each kind meets the same chances whatever was played before.
 */
using Brisklume;
using WqKit;

namespace BoardTests;

public class GoalTests : StageTest
{
    /// <summary>The packer takes no level that asks for what nobody can get. Here somebody swaps anything, and sets off a bomb now and then.</summary>
    [Fact]
    public void Whatever_a_level_may_ask_for_can_be_collected()
    {
        var (collected, missed) = (new List<string>(), new List<string>());
        foreach (var (layer, (_, names)) in LayerNames.Layers)
            foreach (var kind in Enum.GetNames(names).Skip(1))
            {
                // Some kinds have a colour, and are asked for by it.
                (string Cell, string Goal)[] ways = [(CellWith(layer, kind, 0), kind), (CellWith(layer, kind, (int)ElementColor.Red), kind + " Red")];
                // The plain form is tried before the red one. If neither makes a sound level, Find
                // returns an empty pair, the pattern fails, and the kind is passed over.
                if (Array.Find(ways, static way => Begin(way.Cell, way.Goal).IsSound) is not ({ } cell, var goal)) continue;
                (IsCollected(Begin(cell, goal)) ? collected : missed).Add(kind);
            }
        Assert.Empty(missed);
        // Guards against an empty success: if nearly all kinds were passed over as unsound, none
        // would be missed either.
        Assert.True(collected.Count > 40);
    }

    /// <summary>
    /// A collection lies hidden under tiles, and other layers get a jelly to lie on. A Clock counts
    /// in its subType, so it starts at 99 where other elements have 0.
    /// </summary>
    static string CellWith(string layer, string kind, int color) => layer switch
    {
        "element" => $"element: {{ type: {kind}, color: {color}, subType: {(kind == nameof(ElementType.Clock) ? 99 : 0)} }}",
        "collection" => $"element: Jelly, addition: Tiles, collection: {{ type: {kind}, direction: 1, rowSpan: 1, colSpan: 1 }}",
        _ => $"element: Jelly, {layer}: {kind}",
    };

    static PlayedBoard Begin(string cell, string goal)
    {
        Runner.Reset();
        Rng.Seed(1);
        WqRandom.Randomize(1);
        // Each x is the lower left cell of an empty square of three by three, which leaves room
        // for large pieces. The 999 moves cannot run out within 200 swaps.
        return new("""
            . . . . . . . . .
            . _ _ _ . _ _ _ .
            . _ _ _ . _ _ _ .
            . x _ _ . x _ _ .
            . . . . . . . . .
            . B . . C . . B .
            . _ _ _ . _ _ _ .
            . _ _ _ . _ _ _ .
            . x _ _ . x _ _ .
            . . . . . . . . .
            """, $"x: {{ {cell} }}, B: {{ element: {{ type: Bomb, subType: Square }} }}, C: {{ element: {{ type: Bomb, subType: Color }} }}", goal + ": 2", moves: 999);
    }

    static bool IsCollected(PlayedBoard board)
    {
        for (var swaps = 0; swaps < 200; swaps++)
        {
            // With no living bomb on the board this falls through to a swap.
            if (Rng.Range(0, 3) == 0 && board.Grid.AllCells().FirstOrDefault(static cell => cell.element is { isBomb: true, isDead: false }) is { } bomb) board.Hit(ElimSource.Bomb, (bomb.row, bomb.col));
            else if (PlayedBoard.Engine.GetRandomSwapablePairs(board.Grid, board.Grid.activeRange) is { } pair) board.Swap(pair.activeCell.row, pair.activeCell.col, pair.passiveCell.row, pair.passiveCell.col);
            board.Settle();
            if (board.Level.targets[0].numElim > 0) return true;
        }
        return false;
    }
}
