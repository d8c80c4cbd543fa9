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
        Assert.False(board.Swap(3, 0, 3, 1));
        board.Settle();
        Assert.True(board.Swap(0, 2, 1, 2));
        board.Settle();
        Assert.All(Enumerable.Range(0, 16), i => Assert.NotNull(board[i / 4, i % 4].element));
        Assert.Equal(59, board.Level.moves);
        Assert.Empty(Errors);
    }
}
