/*
 * Plays single moves or hits on small drawn boards and looks at the pieces, targets and counters
 * afterwards. A test swaps two cells or hits them directly, lets just enough frames pass with
 * Step, and then reads the board before later falls can blur the result. Row 0 is the lowest line
 * of each drawing.
 */
using Brisklume;

namespace BoardTests;

/// <summary>What a match does to the pieces that it takes and to what lies around.</summary>
public class HitTests : StageTest
{
    const string Legend = """
        W: { element: { type: Waffle, hp: 3 } }, P: { element: { type: Jelly, color: Red }, obstacle: { type: Pretzel, hp: 2 } },
        B: { element: { type: Jelly, color: Red }, obstacle: Bubble }, I: { element: { type: Jelly, color: Red }, addition: { type: IceLayer, hp: 2 } },
        L: { element: { type: Lock, color: Red } }, K: { element: { type: Lock, color: Blue } }, T: { element: Table }
        """;

    /// <summary>Red pieces do, and in levels without these what comes nearest.</summary>
    [Theory]
    [InlineData("Red, Pink, Purple, Blue", 3)]
    [InlineData("Purple, Pink, Blue", 2)]
    [InlineData("Purple, Blue, Green", 1)]
    public void Toy_cars_run_in_every_level(string colors, int pieces)
    {
        // The same board serves all three cases, and only the level's colors differ. It holds
        // three red pieces, two pink and one purple, which are the expected numbers; the red ones
        // don't count where the level has no red.
        var board = new PlayedBoard("""
            r r r b
            b g y b
            k k b p
            """, colors: colors);
        // All twelve cells are hit: 7, for example, becomes row 1, column 3.
        board.Hit([.. Enumerable.Range(0, 12).Select(static i => (i / 4, i % 4))]);
        Assert.Equal(pieces, LevelController.current!.levelLog.redElementCountForCarEvent);
    }

    [Fact]
    public void Blockers_take_what_is_meant_for_them()
    {
        var board = new PlayedBoard("""
            b y r y b y
            P r g I K b
            W L L b y b
            y b y b y b
            """, Legend, targets: "Waffle: 3");
        // The red piece comes down to (2,2) and makes four in a row, from (2,0) to (2,3).
        Assert.True(board.Swap(3, 2, 2, 2));
        // Long enough for the swap at 60 steps a second, and one step more for the match.
        Step((int)(GameConfig.SWAP_TIME * 60) + 1);
        Assert.Equal(1, board[2, 0].obstacle!.hp);
        Assert.Equal("JellyRed", board[2, 0].element!.name);
        Assert.Equal(1, board[2, 3].addition!.hp);
        // The red lock lies under a matched red piece and opens, while the blue one beside the row
        // stays.
        Assert.Null(board[1, 1].element);
        Assert.Equal("LockBlue", board[2, 4].element!.name);
        // The pretzel above took the hit in place of its jelly, so nothing reaches the waffle from
        // there.
        Assert.Equal(3, board[1, 0].element!.hp);
    }

    [Fact]
    public void Targets_count_down_and_end_the_level()
    {
        var board = new PlayedBoard("""
            b y r y b y
            r r g r y b
            W b W b y b
            """, Legend, targets: "Waffle: 2, Jelly Red: 4");
        // Four red pieces meet in row 1, right above both waffles. Each waffle has three hit
        // points and is struck once, which already fills Waffle: 2.
        Assert.True(board.Swap(2, 2, 1, 2));
        Step((int)(GameConfig.SWAP_TIME * 60) + 1);
        Assert.Equal([0, 0], board.Level.targets.Select(t => t.GetRemainNum()));
        Assert.True(board.Level.isComplete);
    }

    [Fact]
    public void Nothing_falls_into_the_place_of_a_table_while_it_breaks()
    {
        var board = new PlayedBoard("""
            b y g r
            _ _ r y
            T _ r b
            """, "T: { element: { type: Table, hp: 1 } }");
        // This completes a red column beside the table, whose single hit point is then gone.
        Assert.True(board.Swap(2, 2, 2, 3));
        // Waits for the table to vanish, at most 60 steps. Its four cells must then stay shut for
        // 38 more and be open two steps later.
        for (var i = 0; i < 60 && board[1, 0].HasElement; i++) Step();
        Step(38);
        Assert.All([board[0, 0], board[0, 1], board[1, 0], board[1, 1]], cell => Assert.True(cell is { isForbidReceive: true, HasElement: false }));
        Step(2);
        Assert.True(board[1, 0].isWaitReceive);
    }
}
