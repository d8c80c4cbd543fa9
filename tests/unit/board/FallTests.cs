/*
 * Lets pieces fall on small played boards and checks their speed, their ways around blockers, and
 * that chance can be repeated. A test changes the board, sets isStable to false so that the engine
 * takes it up again, and then steps by hand or calls Settle to wait until all is at rest. Row 0 is
 * the lowest line of each drawing.
 */
using Brisklume;

namespace BoardTests;

public class FallTests : StageTest
{
    [Fact]
    public void A_column_falls_as_one_and_speeds_up()
    {
        var board = new PlayedBoard("""
            r b
            b y
            y r
            _ b
            """);
        PlayedBoard.Engine.isStable = false;
        Step(2);
        Assert.All(new[] { 1, 2, 3 }, row => Assert.True(board[row, 0].element!.isMoving));

        // 3.3 cells a second, and 28 more each second: one cell in 0.17 s.
        var steps = 2;
        // Goes on while the cell is empty as well as while the piece is still on its way; the
        // count starts at 2 for the steps already taken.
        while (board[0, 0].element is not { isMoving: false }) { Step(); steps++; }
        // One cell is 3.3t + 14t², which gives t = 0.174 s or 10.5 steps.
        Assert.InRange(steps, 10, 13);
        Assert.Equal("JellyYellow", board[0, 0].element!.name);
        board.Settle();
        Assert.Equal("JellyBlue JellyRed", $"{board[1, 0].element!.name} {board[2, 0].element!.name}");
    }

    [Fact]
    public void Beside_a_blocker_pieces_slide_in_and_through_portals_they_fall_on()
    {
        var board = new PlayedBoard("""
            r b i
            W b y
            _ b y
            - - o
            """, "W: { element: { type: Waffle, hp: 3 } }, i: { element: Jelly, teleId: 1 }, o: { teleId: 2 }");
        PlayedBoard.Engine.isStable = false;
        board.Settle();
        // The waffle above lets nothing through, so a piece can only have come here from the side.
        Assert.NotNull(board[1, 0].element);
        Assert.NotNull(board[0, 2].element);
        Assert.NotNull(board[3, 1].element);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// Two generators of random numbers are in use, and both need their seed. The second game runs
    /// after the first in the same process, so anything that Reset leaves behind would show as a
    /// difference. Taking the first pair each time keeps the choice of swaps out of it.
    /// </summary>
    [Fact]
    public void The_same_seed_plays_the_same_game()
    {
        string Play()
        {
            Runner.Reset();
            Rng.Seed(7);
            WqKit.WqRandom.Randomize(7);
            var board = new PlayedBoard(string.Join("\n", Enumerable.Repeat(". . . . . . . .", 8)));
            for (var i = 0; i < 20; i++)
            {
                if (PlayedBoard.Engine.GetAllSwapablePairs(board.Grid.range) is not { } pairs) break;
                board.Swap(pairs[0].activeCell.row, pairs[0].activeCell.col, pairs[0].passiveCell.row, pairs[0].passiveCell.col);
                board.Settle();
            }
            return board.ToString();
        }
        Assert.Equal(Play(), Play());
    }

    /// <summary>Pieces fall on through bubbles, also after one that died on its way in.</summary>
    [Fact]
    public void A_bubble_never_stays_empty()
    {
        var board = new PlayedBoard("""
            r b g b r
            B g b r b
            g b r g r
            """, "B: { element: Jelly Blue, obstacle: Bubble }");
        var falling = board[2, 0].element!;
        PlayedBoard.Engine.EliminateCell(board[0, 0], ElimSource.Undefined);
        // Without the delay the cell takes the blue jelly out of the bubble at once, and the red
        // one above starts to fall into it.
        PlayedBoard.Engine.SetCellRecvDelayTime(board[0, 0], 0);
        PlayedBoard.Engine.isStable = false;
        PlayedBoard.Until(() => falling.isMoving);
        PlayedBoard.Engine.EliminateCell(board.Grid.GetCellAt(falling.position), ElimSource.Undefined);
        board.Settle();
        Assert.True(board[1, 0] is { HasBubble: true, HasElement: true }, board.ToString());
    }
}
