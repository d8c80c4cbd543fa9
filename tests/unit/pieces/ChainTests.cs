/*
 * Checks how chains get their hit points from the locks they hang on, and where their pieces and
 * links are placed. Building the board is enough to connect them; the tests then read the cells
 * and `chainController`.
 */
using BoardTests;
using Brisklume;

namespace PieceTests;

public class ChainTests : StageTest
{
    const string Legend = """
        L: { element: { type: Lock, color: Red } }, B: { element: { type: Lock, color: Blue } },
        c: { element: Jelly, obstacle: { type: Chain, color: Red, hp: 5 } }, d: { element: Jelly, obstacle: { type: Chain, color: Blue, hp: 5 } }
        """;

    /// <summary>The hit points of each chain, row by row from the top.</summary>
    [Theory]
    [InlineData("L c c L", "2 2")]
    [InlineData("L c .\n. c c\nc . d", "1 1 1 0 0")]
    [InlineData("L d B", "1")]
    [InlineData(". c .", "5")]
    public void A_chain_is_held_by_the_locks_of_its_colour_that_it_hangs_on(string drawing, string hp)
    {
        // The 5 from the legend remains only in the drawing without locks. In the second drawing
        // the lower left chain touches the others just diagonally and the blue one has no blue
        // lock, so both end at 0 and each logs an error.
        var board = new DrawnBoard(drawing, Legend);
        var chains = board.Grid.cells.Reverse().SelectMany(row => row).Where(cell => cell!.HasChain).Select(cell => cell!.obstacle!.hp).ToList();
        Assert.Equal(hp, string.Join(" ", chains));
        Assert.Equal(chains.Count(left => left == 0), Errors.Count);
    }

    [Fact]
    public void Locks_beyond_the_window_hold_their_chains_as_well()
    {
        var board = new DrawnBoard("L c . . c L", Legend, "cameraRowCount: 1, cameraColCount: 3");
        Assert.Equal([board[0, 4]], board.Grid.chainController.GetConnectedObstacles(board[0, 5].element!));
        Assert.Equal([1, 1], new[] { 1, 4 }.Select(col => board[0, col].obstacle!.hp));
    }

    [Fact]
    public void Pieces_and_links_of_chains_have_places_of_their_own()
    {
        var board = new DrawnBoard("L c\n. c", Legend);
        var chains = board.Grid.chainController;
        Assert.Equal([board[0, 1], board[1, 1]], chains.GetConnectedObstacles(board[1, 0].element!).OrderBy(cell => cell.row));
        // Places count in half cells: cell (1,1) has its piece at 2,2 and cell (0,1) at 0,2, with
        // their link between them at 1,2. The link to the lock is at 2,1.
        Assert.Equal(["0,2 piece up", "1,2 link up", "2,1 link", "2,2 piece"], chains.parts.OrderBy(part => (part.Key.row, part.Key.col))
            .Select(part => $"{part.Key.row},{part.Key.col} {(part.Value.isLink ? "link" : "piece")}{(part.Value.isTurned ? " up" : "")}"));
        Assert.Empty(chains.GetConnectedObstacles(new(ElementType.Lock)));
    }
}
