/*
 * Checks which cells a special piece hits when it is tapped, swapped with another, or cut off by
 * the camera, and what a colour bomb takes. For the shapes, a board full of waffles is set off,
 * left to settle and compared with a drawing; the colour bomb is judged by the explosions in the
 * level log. Rows are counted from the bottom of a drawing, so row 0 is its last line.
 */
using Brisklume;

namespace BoardTests;

/// <summary>Special pieces go off among waffles, which show where they were hit.</summary>
public class BlastTests : StageTest
{
    /// <summary>
    /// W and x are the same waffle one hit apart. Struck twice it would have 1 hp and no longer
    /// match x, so the drawings also prove that crossing blasts count once.
    /// </summary>
    const string Legend = """
        W: { element: { type: Waffle, hp: 3 } }, x: { element: { type: Waffle, hp: 2 } },
        H: { element: { type: Bomb, subType: Horizontal } }, V: { element: { type: Bomb, subType: Vertical } }, S: { element: { type: Bomb, subType: Square } },
        C: { element: { type: Bomb, subType: Cross } }, D: { element: { type: Bomb, subType: Color } }
        """;

    /// <summary>
    /// Puts one piece at row 4, column 4, and one to its right. The default leaves a waffle there,
    /// as a lone bomb needs.
    /// </summary>
    static PlayedBoard Waffles(string middle, string beside = "W")
    {
        // Letters stand at even indexes with blanks between them: column 4 is index 8, and column
        // 5 is index 10.
        var rows = Enumerable.Range(0, 9).Select(_ => "W W W W W W W W W".ToCharArray()).ToArray();
        (rows[4][8], rows[4][10]) = (middle[0], beside[0]);
        return new(string.Join("\n", rows.Select(r => new string(r))), Legend, more: "grid: { }");
    }

    /// <summary>
    /// H hits its row, S the four neighbours, and C five by five cells without the corners. The _
    /// is the cell which the spent bomb leaves empty.
    /// </summary>
    [Theory]
    [InlineData("H", """
        W W W W W W W W W
        W W W W W W W W W
        W W W W W W W W W
        W W W W W W W W W
        x x x x _ x x x x
        W W W W W W W W W
        W W W W W W W W W
        W W W W W W W W W
        W W W W W W W W W
        """)]
    [InlineData("S", """
        W W W W W W W W W
        W W W W W W W W W
        W W W W W W W W W
        W W W W x W W W W
        W W W x _ x W W W
        W W W W x W W W W
        W W W W W W W W W
        W W W W W W W W W
        W W W W W W W W W
        """)]
    [InlineData("C", """
        W W W W W W W W W
        W W W W W W W W W
        W W W x x x W W W
        W W x x x x x W W
        W W x x _ x x W W
        W W x x x x x W W
        W W W x x x W W W
        W W W W W W W W W
        W W W W W W W W W
        """)]
    public void A_tapped_bomb_hits(string bomb, string after)
    {
        var board = Waffles(bomb);
        Assert.True(PlayedBoard.Engine.TriggerBombByClick(board[4, 4]));
        board.Settle();
        board.ShouldBe(after);
    }

    /// <summary>
    /// The blast is centred on row 4, column 5, where the first piece lands, and not where it came
    /// from. So HV strikes row 4 and column 5, and CH rows 3 to 5 and columns 4 to 6. Both swapped
    /// cells end up empty.
    /// </summary>
    [Theory]
    [InlineData("HV", """
        W W W W W x W W W
        W W W W W x W W W
        W W W W W x W W W
        W W W W W x W W W
        x x x x _ _ x x x
        W W W W W x W W W
        W W W W W x W W W
        W W W W W x W W W
        W W W W W x W W W
        """)]
    [InlineData("SS", """
        W W W W W W W W W
        W W W W W W W W W
        W W W W x x x W W
        W W W x x x x x W
        W W W x _ _ x x W
        W W W x x x x x W
        W W W W x x x W W
        W W W W W W W W W
        W W W W W W W W W
        """)]
    [InlineData("CC", """
        W W W W W W W W W
        W W W W x x x W W
        W W W x x x x x W
        W W x x x x x x x
        W W x x _ _ x x x
        W W x x x x x x x
        W W W x x x x x W
        W W W W x x x W W
        W W W W W W W W W
        """)]
    [InlineData("CH", """
        W W W W x x x W W
        W W W W x x x W W
        W W W W x x x W W
        x x x x x x x x x
        x x x x _ _ x x x
        x x x x x x x x x
        W W W W x x x W W
        W W W W x x x W W
        W W W W x x x W W
        """)]
    [InlineData("DD", """
        x x x x x x x x x
        x x x x x x x x x
        x x x x x x x x x
        x x x x x x x x x
        x x x x _ _ x x x
        x x x x x x x x x
        x x x x x x x x x
        x x x x x x x x x
        x x x x x x x x x
        """)]
    public void Two_that_are_swapped_hit(string pair, string after)
    {
        var board = Waffles(pair[..1], pair[1..]);
        Assert.True(board.Swap(4, 4, 4, 5));
        board.Settle();
        board.ShouldBe(after);
    }

    [Fact]
    public void Three_rows_and_columns_end_where_the_camera_does()
    {
        var board = new PlayedBoard("""
            W W W W W W
            W W W W W W
            W W W C H W
            W W W W W W
            W W W W W W
            """, Legend, more: "grid: { }");
        // First row, first column, rows, columns: rows 0 to 2 and columns 0 to 4 are active. From
        // row 2, column 4, the blast would reach rows 1 to 3 and columns 3 to 5, but row 3 and
        // column 5 lie outside and stay whole.
        board.Grid.activeRange = new(0, 0, 3, 5);
        Assert.True(board.Swap(2, 3, 2, 4));
        board.Settle();
        board.ShouldBe("""
            W W W W W W
            W W W W W W
            x x x _ _ W
            x x x x x W
            W W W x x W
            """);
    }

    [Fact]
    public void A_colour_bomb_takes_a_colour_and_turns_it_into_what_it_was_swapped_with()
    {
        const string drawing = """
            r W r W r
            W D b W W
            r W r H r
            """;
        var board = new PlayedBoard(drawing, Legend);
        Assert.True(board.Swap(1, 1, 1, 2));
        var log = LevelController.current!.levelLog;
        board.Settle();
        // The bomb H elsewhere on the board is not set off when the colour b is taken.
        Assert.Equal(1, log.bombExplode);

        board = new PlayedBoard(drawing.Replace('b', 'S').Replace('H', 'W'), Legend);
        log = LevelController.current!.levelLog;
        Assert.True(board.Swap(1, 1, 1, 2));
        board.Settle();
        // Six r lie on the board. Turned into square bombs they give six explosions, and one more
        // makes 7.
        Assert.Equal(7, log.bombExplode);
        Assert.Empty(Errors);
    }
}
