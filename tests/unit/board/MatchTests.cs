/*
 * Checks how many cells a match takes in and which bomb it makes. Lines and Shapes hand a drawing
 * to Check, which tries the swap of one red piece into a gap and compares the size of the match,
 * the bomb's name and its place. The facts ask Matcher or the engine directly about crossing lines
 * and the order of moves. Rows count from 0 at the bottom, columns from 0 at the left.
 */
using Brisklume;

namespace BoardTests;

public class MatchTests : StageTest
{
    /// <summary>The swapped cell is the one in the third row from the top, third from the left; it takes the red piece above it.</summary>
    [Theory]
    [InlineData("lines of three", "r r _", 3, null)]
    [InlineData("lines of four", "r r _ r", 4, "BombVertical")]
    [InlineData("lines of five", "r r _ r r", 5, "BombColor")]
    [InlineData("a longer line: no more than five", "r r _ r r r", 5, "BombColor")]
    public void Lines(string what, string row, int count, string? complex)
    {
        // Seven cells take 13 characters with the blanks between them, and what is open turns
        // blue. "r r _" ends as "r r g b b b b", as index 4 is the third cell.
        var cells = (row + " _ _ _ _ _ _")[..13].Replace('_', 'b').ToCharArray();
        cells[4] = 'g';
        Check(what, $"""
            b y b y b y b
            y b r b y b y
            {new string(cells)}
            b y b y b y b
            y b y b y b y
            """, count, complex);
    }

    /// <summary>
    /// A cell that two lines share counts once: the T has four in its row and three down its
    /// column, so 4 + 3 - 1 = 6. A line of five takes only its own cells, although the column
    /// across it has three reds, too.
    /// </summary>
    [Theory]
    [InlineData("an L", """
        b y b y b
        y b r b y
        b y g r r
        b y r y b
        y b r b y
        """, 5, "BombCross")]
    [InlineData("a T with a line of four", """
        b y r y b
        y b r b y
        r r g r y
        b y r y b
        y b r b y
        """, 6, "BombCross")]
    [InlineData("a line of five with another across it", """
        b y b y b
        y b r b y
        r r g r r
        b y r y b
        y b r b y
        """, 5, "BombColor")]
    [InlineData("a square", """
        b y b y b
        y b r b y
        b y g r y
        b y r r b
        y b y b y
        """, 4, "BombSquare")]
    [InlineData("a block of six, closed at the middle of its long side", """
        b y b y b
        y b r b y
        b r g r y
        b r r r b
        y b y b y
        """, 6, "BombSquare")]
    [InlineData("a square with a line beside it", """
        b y b y b
        y b r b y
        b y g r y
        b y r r b
        y b r b y
        """, 5, "BombSquare")]
    public void Shapes(string what, string drawing, int count, string? complex) => Check(what, drawing, count, complex);

    static void Check(string what, string drawing, int count, string? complex)
    {
        var board = new PlayedBoard(drawing);
        var pair = PlayedBoard.Engine.TrySwapping(board[3, 2], board[2, 2]);
        Assert.True(pair?.activeMatchInfo != null, what);
        Assert.Equal((count, complex), (pair!.activeMatchInfo!.matchCells.Count, pair.activeMatchInfo.complex?.name));
        if (complex != null) Assert.Equal(new GridPosition(2, 2), pair.activeMatchInfo.complexFixedCell!.pos);
        // The swap is only tried: afterwards the red piece must still lie where it was drawn.
        Assert.Equal("JellyRed", board[3, 2].element!.name);
    }

    [Fact]
    public void Two_lines_of_five_that_cross_make_one_colour_bomb()
    {
        var board = new PlayedBoard("""
            b y r y b y
            y b r b y b
            r r g r r y
            b y r y b y
            y b r b y b
            b y b y b y
            """);
        // The green piece gives way to a red one that comes from nowhere else.
        board[3, 2].element!.color = ElementColor.Red;
        var match = new Matcher().GetMatchAt(board.Grid, board[3, 2], new(3, 2))!;
        // Row 3 and column 2 hold nine reds together, but only five of them go into the match.
        Assert.Equal((5, "BombColor"), (match.matchCells.Count, match.complex!.name));
    }

    [Fact]
    public void What_crosses_wins_the_cells_that_it_shares()
    {
        var board = new PlayedBoard("""
            b y b y b y
            g r y b y b
            b r b y b y
            r r r b y b
            """);
        board[0, 0].element!.color = ElementColor.Red;
        // Row 0 and column 1 have three reds each and share (0, 1), which makes 3 + 3 - 1 = 5.
        // Single fails if one of the lines is reported again by itself.
        var match = Assert.Single(new Matcher().GetCollapseMatchInfos(board.Grid, board.Grid.activeRange)!);
        Assert.Equal((5, "BombCross", new GridPosition(0, 1)), (match.matchCells.Count, match.complex!.name, match.complexFixedCell!.pos));
    }

    [Fact]
    public void The_best_move_is_hinted_at()
    {
        var board = new PlayedBoard("""
            b x y x b g
            y b r b y b
            b r g r c y
            b y b y b y
            """, "x: { element: { type: Bomb, subType: Horizontal } }, c: { element: { type: Bomb, subType: Color } }");
        var kinds = PlayedBoard.Engine.GetAllSwapablePairs(board.Grid.range)!.Select(p => p.type).Distinct();
        // Distinct keeps the order in which the kinds first appear, so the order of the moves is
        // checked here, not just which kinds there are.
        Assert.Equal([SwapType.Color, SwapType.Normal, SwapType.Striped_Normal], kinds);
    }
}
