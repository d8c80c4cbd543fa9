/*
 * Uses a booster on a drawn board and checks which pieces die. Use builds the board, lets it
 * settle and starts the booster on the middle cell; the tests then hold on to pieces and let the
 * board run until it rests again.
 */
using BoardTests;
using Brisklume;

namespace LevelPlayTests;

/// <summary>Boosters on the board.</summary>
public sealed class BoosterTests : StageTest
{
    /// <summary>
    /// Rows count from the bottom, so x in the second line is cell [2, 2].
    /// </summary>
    const string Plain = """
        b g b g b
        g b x b g
        b g b g b
        g b g b g
        """;

    static PlayedBoard Use(PropsType type, string x, string board = Plain, string targets = "Jelly Pink: 9999")
    {
        var played = new PlayedBoard(board, $"x: {x}", targets);
        played.Settle();
        PlayedBoard.Engine.UseProps(type, played[2, 2]);
        return played;
    }

    /// <summary>All that lay in the cell goes with one strike, however many layers it has; a lamp that shines is not put out.</summary>
    [Theory]
    [InlineData("{ element: Jelly }", true)]
    [InlineData("{ element: Jelly, obstacle: { type: Container, hp: 3 } }", true)]
    [InlineData("{ element: { type: Waffle, hp: 6 } }", true)]
    [InlineData("{ element: { type: AntiqueBox, hp: 4 } }", true)]
    [InlineData("{ element: { type: Lamp, hp: 1 } }", false)]
    public void The_mallet_strikes_until_nothing_is_left(string x, bool goes)
    {
        var board = Use(PropsType.Spoon, x);
        // Kept beforehand, because another piece may lie in the cell afterwards. The moves must
        // stay equal, since a booster costs none.
        var (piece, moves) = (board[2, 2].element!, board.Level.moves);
        Runner.Advance(1.2);
        Assert.False(piece.isDead);
        board.Settle();
        Assert.Equal((goes, null, moves), (piece.isDead, board[2, 2].obstacle, board.Level.moves));
        Assert.Empty(Errors);
    }

    [Fact]
    public void The_rake_clears_a_row_and_a_column()
    {
        var board = Use(PropsType.Cross, "{ element: Jelly Red }", targets: "Jelly Red: 1");
        // Five cells of row 2 and four of column 2; the crossing is in both. They are collected
        // before time runs on and the board refills.
        var hit = Enumerable.Range(0, 5).Select(col => board[2, col].element!).Concat(Enumerable.Range(0, 4).Select(row => board[row, 2].element!)).ToArray();
        var spared = board[0, 0].element!;
        board.Settle();
        Assert.All(hit, piece => Assert.True(piece.isDead));
        Assert.False(spared.isDead);
    }
}
