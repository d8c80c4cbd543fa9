/*
 * Follows single rounds on small drawn boards: a swap and its refill, the timing of a fall,
 * dealing the pieces anew, and a command that fails. Each test builds a PlayedBoard, which also
 * becomes the current level, and then either lets it settle or steps it frame by frame at 60 steps
 * a second. Rows count from the bottom, so board[0, 0] is the lower left cell.
 */
using Brisklume;

namespace BoardTests;

public class RoundTests : StageTest
{
    [Fact]
    public void A_swap_that_matches_refills_the_board()
    {
        var board = new PlayedBoard("""
            b g b g
            g b g b
            r r b r
            b g r g
            """);
        // Top left b and g change places without a match, so the swap is refused. The next one
        // lifts the r of the bottom row into the gap of the row above.
        Assert.False(board.Swap(3, 0, 3, 1));
        board.Settle();
        Assert.True(board.Swap(0, 2, 1, 2));
        board.Settle();
        Assert.All(Enumerable.Range(0, 16), i => Assert.NotNull(board[i / 4, i % 4].element));
        Assert.Equal(59, board.Level.moves);
        Assert.Empty(Errors);
    }

    /// <summary>In steps: 0.167 s for the swap, 0.334 s until the hole takes what is above, 0.174 s for one cell from rest.</summary>
    [Fact]
    public void A_match_and_what_falls_keep_their_times_to_a_frame()
    {
        var board = new PlayedBoard("""
            - - - g
            - - - y
            b r r p
            p g y r
            """);
        var (red, yellow, step) = (board[1, 1].element!, board[2, 3].element!, 0);
        // Looks before it steps and goes on from the shared count, so the results are moments
        // since the swap. After 300 steps it gives up, and the comparison below fails instead of
        // the test hanging.
        int StepsUntil(Func<bool> reached)
        {
            for (; !reached() && step < 300; step++) Step();
            return step;
        }
        board.Swap(1, 3, 0, 3);
        // The order matters, as each call steps on from where the last one stopped. At 60 steps a
        // second 0.167 s takes 11 whole steps, 0.334 s takes 21 and 0.174 s takes 11, so the
        // moments are 11, 32 and 43.
        var moments = (StepsUntil(() => red.isDead), StepsUntil(() => yellow.isMoving), StepsUntil(() => !yellow.isMoving));
        Assert.Equal((11, 11 + 21, 32 + 11), moments);
    }

    [Fact]
    public void A_board_that_is_dealt_anew_can_be_played_on_once_its_pieces_have_landed()
    {
        _ = new PlayedBoard("""
            . . . .
            . . . .
            . . . .
            """);
        var (level, steps) = (LevelController.current!, 0);
        Assert.True(level.DoShuffle());
        for (; !level.IsOperableBasically; steps++) Step();
        // That is 191 or 192 steps.
        Assert.InRange(steps / 60f, 3.17f, 3.2f);
    }

    /// <summary>A bomb in another part of the board is no move, and neither is anything behind a closed curtain, from where pieces are dealt only in need.</summary>
    [Theory]
    [InlineData("B y y\nr g r\nb y b\ng r g\ny y b", "cameraRowCount: 3, cameraColCount: 3")]
    [InlineData("r b r S r r\ng r b S g g\nC g r S b b")]
    public void A_board_is_dealt_anew_until_there_is_a_move_that_can_be_made(string drawing, string grid = "")
    {
        for (var seed = 0; seed < 20; seed++)
        {
            Rng.Seed(seed);
            var board = new PlayedBoard(drawing, "B: { element: Bomb }, S: { element: TrainStation }, C: { element: Jelly Blue, curtain: { isOpen: false } }", more: $"grid: {{ {grid} }}");
            // Makes sure that the drawing really has no move; otherwise nothing would have to be
            // dealt.
            Assert.False(PlayedBoard.Engine.CheckSwappable());
            // No swap has stirred the board, so it is marked as unstable by hand before it
            // settles.
            PlayedBoard.Engine.isStable = false;
            board.Settle();
            Assert.True(PlayedBoard.Engine.CheckSwappable(), $"{board}");
        }
    }

    /// <summary>
    /// Fails in each frame and again when it is ended, because Update itself goes through Done.
    /// </summary>
    sealed class BrokenCmd : BaseCommand
    {
        public override void Update(float deltaTime) => Done();
        public override void Done() => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void A_command_that_cannot_even_end_does_not_hang_the_board()
    {
        var board = new PlayedBoard("b g b g");
        var (command, ended) = (new BrokenCmd(), 0);
        command.DoneEvent += _ => ended++;
        PlayedBoard.Engine.AddCommand(command);
        PlayedBoard.Engine.isStable = false;
        board.Settle(atMost: 5);
        // DoneEvent still comes, and only once, although Done throws before it could do anything.
        Assert.Equal((1, 2), (ended, Errors.Count));
    }
}
