/*
 * Plays on boards made from a seed and checks that the engine comes to rest in a sound state.
 * NewBoard draws a random board, Combine puts two special pieces side by side and swaps them, and
 * CheckSettled goes through the cells once the board has settled. The engine and the random
 * generators are shared by all boards, so NewBoard resets and seeds them first, and a failing seed
 * can be played again. Errors gather during a test and are looked at when its loops are through.
 */
using Brisklume;

namespace BoardTests;

/// <summary>What holds on any board: with holes, shafts, portals, walls and blockers, in three to six colours.</summary>
public class RandomBoardTests : ContentTest
{
    /// <summary>
    /// What the letters in NewBoard's drawings mean. Plain cells '.' and holes '-' need no entry,
    /// but a letter added to the symbols there needs one here.
    /// </summary>
    const string Legend = """
        s: { isShaft: true }, W: { element: { type: Waffle, hp: 2 } }, p: { element: Jelly, obstacle: Pretzel }, c: { element: Jelly, obstacle: Chain },
        i: { element: Jelly, teleId: 1 }, o: { element: Jelly, teleId: 2 }, x: { element: Bomb }, q: { element: CupCake },
        f: { element: Fish Red }, F: { element: { type: FireWork, hp: 1 } }, P: { element: { type: PopcornBucket, hp: 3 } },
        L: { element: { type: Lawnmower, color: Red, hp: 3, direction: 3 } }, R: { element: { type: Lawnmower, color: Blue, hp: 3, direction: 1 } },
        C: { element: Climber Red }, J: { element: { type: BubbleNozzle, hp: 101 } },
        M: { element: { type: MiceBox, hp: 2 }, collection: { type: Mice, direction: 1, rowSpan: 1, colSpan: 1 } },
        A: { element: { type: Alternater, subType: 1 } }, U: { element: { type: CuckooClock, hp: 2 } }, T: { element: Telephone },
        D: { element: Jelly, dyeRug: 1 }, K: { element: { type: Clock, color: Blue, subType: 99 } }
        """;
    static readonly string[] Colors = ["Red", "Blue", "Green", "Yellow", "Pink", "Brown"];

    /// <summary>
    /// The same seed gives the same board, since both generators are seeded before the first draw.
    /// A draw added or moved in here changes the boards of all seeds.
    /// </summary>
    internal static PlayedBoard NewBoard(int seed)
    {
        Runner.Reset();
        Rng.Seed(seed);
        WqKit.WqRandom.Randomize(seed);
        // The upper bound is left out, so a board has five to nine rows and columns.
        var (rows, cols) = (Rng.Range(5, 10), Rng.Range(5, 10));
        var symbols = Enumerable.Repeat('.', rows * cols).ToArray();
        // Each character of the string is placed up to two times, on random cells, and may cover
        // an earlier one. The seed picks one of the thirteen rarer pieces: seed 1 brings F, seed
        // 13 brings f.
        foreach (var symbol in "-s-sWWpcxq" + "fFPLRCJMAUTDK"[seed % 13])
            for (var n = Rng.Range(0, 3); n > 0; n--) symbols[Rng.Range(0, symbols.Length)] = symbol;
        // Placed last, so that nothing covers one half of the pair. Pieces go in at 'i' in the
        // bottom row and come out at 'o' in the top row; if both are in one column, the portal may
        // lead back into its own stream.
        if (seed % 3 == 0) (symbols[Rng.Range(0, cols)], symbols[^Rng.Range(1, cols)]) = ('o', 'i');
        var drawing = string.Join("\n", symbols.Chunk(cols).Select(row => string.Join(' ', row)));
        // Up to three walls, with an odd first number and an even second one, such as "5": { "6":
        // ... }. The first four characters hold the whole first number, so DistinctBy keeps one
        // wall for each and no key comes twice.
        var borders = string.Join(", ", Enumerable.Range(0, seed % 4).Select(_ => $"\"{2 * Rng.Range(0, rows - 1) + 1}\": {{ \"{2 * Rng.Range(0, cols)}\": {{ isSteady: true }} }}").DistinctBy(b => b[..4]));
        return new(drawing, Legend, colors: string.Join(", ", Colors.Take(Rng.Range(4, 7))), more: $"grid: {{ borders: {{ {borders} }} }}");
    }

    /// <summary>All special pieces, each swapped with each, on a board full of them.</summary>
    [Fact]
    public void After_every_combination_the_board_is_free_again()
    {
        var kinds = new[] { BombType.Horizontal, BombType.Vertical, BombType.Square, BombType.Cross, BombType.Color };
        for (var seed = 1; seed <= 12; seed++)
            foreach (var first in kinds)
                foreach (var second in kinds)
                {
                    // A new board for each pair, as the one before has been played on. The seed
                    // makes it the same board for all 25 pairs.
                    var board = NewBoard(seed);
                    Combine(board, first, second);
                    board.Settle();
                    CheckSettled(board);
                }
        Assert.Empty(Errors);
    }

    static void Combine(PlayedBoard board, BombType first, BombType second)
    {
        // Row 0 is the bottom one, so row + 1 is the cell above. Both pieces must be free to swap,
        // with no wall between them; First throws if the board has no such pair.
        var pair = (from row in board.Grid.cells.SkipLast(1) from cell in row
                    where cell is { element.isJelly: true, swapable: true, next: not null } select (cell, above: board.Grid.GetCellAt(cell.row + 1, cell.col)))
            .First(p => p.above is { element.isJelly: true, swapable: true } && !board.Grid.IsBorderBlock(p.cell, p.above));
        // Only these two cells change, so the swap below has to be accepted for the two special
        // pieces alone.
        foreach (var (cell, kind) in new[] { (pair.cell, first), (pair.above!, second) }) Engine.ReplaceCellElement(cell, ElementModel.CreateBomb(kind, ElementColor.None));
        Assert.True(board.Swap(pair.cell.row, pair.cell.col, pair.above!.row, pair.above.col), $"{first} with {second}");
    }

    /// <summary>Somebody watches, and leaves the level while things go off. The next level knows nothing of that.</summary>
    [Fact]
    public void A_level_can_be_left_in_the_middle_of_every_combination()
    {
        var kinds = new[] { BombType.Horizontal, BombType.Square, BombType.Cross, BombType.Color };
        // Counts through all 16 ordered pairs: i = 6 gives Square with Cross.
        for (var i = 0; i < kinds.Length * kinds.Length; i++)
        {
            var (first, second) = (kinds[i / kinds.Length], kinds[i % kinds.Length]);
            var left = NewBoard(i + 1);
            left.Watch();
            Combine(left, first, second);
            // Between 20 and 179 steps, spread so that the levels are left at different moments: i
            // = 5 gives 20 + 185 % 160 = 45.
            Step(20 + i * 37 % 160);
            left.Leave();

            // Built without Runner.Reset, so whatever the level before left behind would show up
            // here.
            var next = new PlayedBoard(". . . . . .\n. . . . . .\n. . . . . .\n. . . . . .\n. . . . . .");
            next.Watch();
            Combine(next, second, first);
            next.Settle();
            CheckSettled(next);
        }
        Assert.Empty(Errors);
    }

    /// <summary>Each piece stands where its cell says, and nowhere else; nothing is on its way any more; no hole can still be filled.</summary>
    internal static void CheckSettled(PlayedBoard board)
    {
        var seen = new HashSet<ElementModel>();
        // Locks are looked at first, then cells with a piece, then empty ones. An empty cell fails
        // if it is available, has no obstacle, and either a moveable piece waits before it or it
        // is a generator at the start of a stream, with no wall in the way.
        foreach (var cell in board.Grid.AllCells())
            if (cell.isDropLocked || cell.isReciveLocked || cell.element is { isElimLocked: true }) Assert.Fail($"{cell.pos} is still locked\n{board}");
            else if (cell.element is { } element)
            {
                // A ranged piece may be found in several cells, so it is left out of this check.
                // For the others, seen.Add is false when the piece was met before.
                if (!element.isRanged && (!seen.Add(element) || element.position != cell.pos)) Assert.Fail($"{element} is in {cell.pos} as well\n{board}");
                if (element.isMoving || !cell.isForbidReceive) Assert.Fail($"{element} is not at rest in {cell.pos}\n{board}");
            }
            else if (cell is { available: true, obstacle: null } && (cell.prev is { moveable: true } prev && !board.Grid.IsBorderBlock(prev, cell)
                || cell.generatorEnable && cell.prev == null && !board.Grid.IsBorderBlock(cell, forward: false)))
                Assert.Fail($"{cell.pos} could be filled\n{board}");
    }

    [Fact]
    public void A_board_begins_without_a_match_and_with_a_move()
    {
        for (var seed = 1; seed <= 3000; seed++)
        {
            var board = NewBoard(seed);
            // Null means that there is no match; a list would hold at least the one that the
            // message names.
            if (new Matcher().GetCollapseMatchInfos(board.Grid, board.Grid.range) is { } ready) Assert.Fail($"{seed}: {ready[0]} is ready\n{board}");
            if (!PlayedBoard.Engine.CheckSwappable()) Assert.Fail($"{seed}: there is no move\n{board}");
        }
        Assert.Empty(Errors);
    }

    [Fact]
    public void Boards_play_on_without_holes_and_never_lose_a_piece()
    {
        for (var seed = 1; seed <= 400; seed++)
        {
            var board = NewBoard(seed);
            for (var swaps = 0; swaps < 15; swaps++)
            {
                // Without a pair to swap, the pieces are dealt anew, which takes up one of the 15
                // turns.
                if (PlayedBoard.Engine.GetRandomSwapablePairs(board.Grid, board.Grid.activeRange) is not { } pair)
                {
                    // A deal may move pieces but not change them, so the same names must be there
                    // before and after.
                    var before = Colors(board);
                    var dealt = PlayedBoard.Engine.Shuffle();
                    Assert.Equal(before, Colors(board));
                    // An empty result means that nothing could be dealt, so this board is given up
                    // and the next seed begins.
                    if (dealt.Count == 0) break;
                    Assert.True(PlayedBoard.Engine.CheckSwappable());
                    Assert.Null(new Matcher().GetCollapseMatchInfos(board.Grid, board.Grid.activeRange));
                    continue;
                }
                board.Swap(pair.activeCell.row, pair.activeCell.col, pair.passiveCell.row, pair.passiveCell.col);
                board.Settle();
                CheckSettled(board);
            }
        }
        Assert.Empty(Errors);

        // Sorted, so that only what is there counts and not where. An empty cell adds an empty
        // name, so the number of cells counts too.
        static string Colors(PlayedBoard board) =>
            string.Join(' ', board.Grid.AllCells().Select(c => $"{c.element?.name}").Order());
    }
}
