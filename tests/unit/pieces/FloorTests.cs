/*
 * Checks how honey and jam spread over the cells of a board and how hidden collections are
 * uncovered. Most tests build a closed board from a drawing, hit a cell or swap two, let the board
 * settle and compare `board.Rows` with a second drawing in the same symbols. Timing tests count
 * steps instead, at 60 to the second. The last one plays a whole game and compares the views with
 * the model.
 */
using BoardTests;
using Brisklume;

namespace PieceTests;

/// <summary>What spreads over the floor of the board, and what comes to light from below it.</summary>
public class FloorTests : ContentTest
{
    const string Legend = """
        S: { element: TrainStation }, i: { addition: IceLayer }, h: { addition: Honey }, W: { element: Waffle }, w: { element: Waffle, addition: Honey },
        H: { element: { type: HoneyJar, subType: 1 } }, V: { element: { type: HoneyJar, subType: 2 } }, J: { element: JamJar }, j: { Jam: true },
        1: { element: Jelly Red, Jam: true }, 2: { element: Jelly Blue, Jam: true }, 3: { element: Jelly Yellow, Jam: true },
        x: { element: Jelly Blue, obstacle: Pretzel }, X: { element: Jelly Blue, obstacle: Pretzel, Jam: true },
        D: { element: Jelly Blue, addition: Tiles, collection: { type: ToyDuck, direction: 1, rowSpan: 1, colSpan: 4 } }, t: { element: Jelly Red, addition: Tiles },
        A: { element: AntiqueBox, collection: { type: Antique, direction: 1, rowSpan: 1, colSpan: 1 } }, B: { element: { type: Bomb, subType: Square } }
        """;

    static PlayedBoard Board(string drawing, string targets = "Jelly Pink: 9999") => PlayedBoard.Closed(drawing, Legend, targets);

    /// <summary>
    /// The hits land one after another with no step between them, so a jar can take several before
    /// the engine moves on.
    /// </summary>
    static void Hit(PlayedBoard board, int row, int col, int times = 1)
    {
        while (times-- > 0) PlayedBoard.Engine.EliminateCell(board[row, col], ElimSource.Undefined);
        PlayedBoard.Engine.isStable = false;
    }

    /// <summary>Along the row or the column, over holes, below whatever can be removed, but not where something lies already.</summary>
    [Theory]
    [InlineData("_ i H W - _ J _", "h i h w - h J h")]
    [InlineData("_ _ _\n_ V _\n_ i _\n_ _ _", "_ h _\n_ h _\n_ i _\n_ h _")]
    public void Honey_runs_out_of_its_jar_to_both_ends_of_the_board(string before, string after)
    {
        var board = Board(before, "Honey: 0, HoneyJar: 1");
        // The jar is at row 2, column 1 in the upright drawing and at row 0, column 2 in the flat
        // one.
        Hit(board, before.Contains('V') ? 2 : 0, before.Contains('V') ? 1 : 2);
        board.Settle();
        Assert.Equal(after, board.Rows);
        // The honey target starts at 0 and grows by one for each cell laid, with 5 in the first
        // case and 3 in the second. Ice that was there already does not count.
        Assert.Equal(after.Count(symbol => symbol is 'h' or 'w'), board.Level.targets[0].numReq);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Honey_runs_eight_cells_a_second()
    {
        var board = Board("_ _ _ H _ _ _ _ _");
        Hit(board, 0, 3);
        var seen = new List<string>();
        for (var i = 0; i < 5; i++)
        {
            // The first 2 steps only break the jar. Each further 15 are a quarter of a second, or
            // two cells to either side: columns 1 to 5, then 0 to 7, then all nine.
            Step(i == 0 ? 2 : 15);
            seen.Add(board.Rows);
        }
        Assert.Equal(["_ _ _ h _ _ _ _ _", "_ h h h h h _ _ _", "h h h h h h h h _", "h h h h h h h h h", "h h h h h h h h h"], seen);
    }

    [Fact]
    public void A_honey_jar_that_is_thrown_takes_the_place_where_it_lands()
    {
        var board = Board("r b _");
        // Both jars are thrown at once, from 3 and from 20 cells to the left. The near one lands
        // between steps 41 and 43, the far one by step 73, and until then the board keeps what it
        // had.
        foreach (var (col, way) in new[] { (1, 3f), (2, 20f) })
            PlayedBoard.Engine.AddCommand(new CreateHoneyJarCmd(ElementModel.CreateHoneyJar(HoneyJarType.Horizontal), board[0, col], new(col - way, 0)));
        PlayedBoard.Engine.isStable = false;
        Step(41);
        Assert.Equal("r b _", board.Rows);
        Step(2);
        Assert.Equal("r H _", board.Rows);
        Step(30);
        Assert.Equal("r H H", board.Rows);
        // The new jar is created without a place on the board, so landing has to give it the
        // position of its cell.
        Assert.Equal(new GridPosition(0, 2), board[0, 2].element!.position);
    }

    /// <summary>The match takes the jam along to all its cells. Each new one counts, and none twice.</summary>
    [Theory]
    [InlineData("b r y\nr b 1", "_ _ _\n2 2 3", 2)]
    [InlineData("b r y\n1 b 1", "_ _ _\n2 2 3", 1)]
    [InlineData("b r y\nr b r", "_ _ _\nb b y", 0)]
    public void A_match_spreads_jam(string before, string after, int spread)
    {
        var board = Board(before, "Jam: 9");
        // The swap puts a red piece into the middle of the lower row and completes the match
        // there. The pieces above then fall onto the jammed cells, so "b b y" reads as "2 2 3".
        // Where two of the three cells had jam before, just one is counted.
        Assert.True(board.Swap(0, 1, 1, 1));
        board.Settle();
        Assert.Equal(after, board.Rows);
        Assert.Equal(9 - spread, board.Level.targets[0].GetRemainNum());
    }

    /// <summary>The third hit makes it boil over onto one cell within reach, a free one before one under an obstacle.</summary>
    [Theory]
    [InlineData("J b", 2, "J b")]
    [InlineData("J b", 3, "J 2")]
    [InlineData("J b", 5, "J 2")]
    [InlineData("J x b", 3, "J x 2")]
    [InlineData("J x 2", 3, "J X 2")]
    [InlineData("J - - - - - - - b", 3, "J - - - - - - - 2")]
    [InlineData("J - - - - - - - - b", 3, "J - - - - - - - - b")]
    public void A_jam_jar_boils_over(string before, int hits, string after)
    {
        var board = Board(before);
        // Five hits spread no more than three do. Reach ends at eight columns: a piece at column 8
        // gets the jam over the holes, one at column 9 does not.
        Hit(board, 0, 0, hits);
        board.Settle();
        Assert.Equal(after, board.Rows);
    }

    /// <summary>It throws no jam out of the window of a long board.</summary>
    [Fact]
    public void A_jam_jar_only_reaches_what_is_seen()
    {
        var board = new PlayedBoard("2 K 2 b b", Legend + ", K: { element: JamJar, cameraTarget: 1 }", more: "grid: { cameraRowCount: 1, cameraColCount: 3 }");
        Hit(board, 0, 1, 3);
        board.Settle();
        // The other two cells in the window of three columns have jam already, so the jar finds
        // nowhere to throw it. The free cells at columns 3 and 4 are out of view and must stay
        // clean.
        Assert.Equal([true, false, true, false, false], board.Grid.cells[0].Select(static cell => cell!.hasJam));
    }

    /// <summary>What lies on it bursts, but for special pieces.</summary>
    [Theory]
    [InlineData("D b W B", "_ _ _ B", "ToyDuck: 1")]
    [InlineData("A b", "_ b", "Antique: 1")]
    public void What_was_hidden_comes_to_light(string before, string after, string target)
    {
        var board = Board(before, target + ", Jelly Pink: 9");
        // One hit is enough, as only the first cell is covered. The duck spans four columns, so
        // the jelly and the waffle above it burst while the bomb stays.
        Hit(board, 0, 0);
        board.Settle();
        Assert.Equal(after, board.Rows);
        Assert.True(board.Level.targets[0].isComplete);
        Assert.Empty(board.Grid.collections);
    }

    /// <summary>Nobody who watches changes a game, and the pictures follow it.</summary>
    [Fact]
    public void All_of_it_is_the_same_seen_and_unseen()
    {
        const string drawing = """
            . . . . . . .
            . D t t t J .
            . t t 1 2 3 .
            . H . . . V .
            . . 1 D t t t
            A . . . . . J
            """;
        PlayedBoard.PlaySeenAndUnseen(static () => new(drawing, Legend, "Jam: 99, Honey: 99, ToyDuck: 9"), static (board, view) =>
        {
            // Model and view must agree both ways: a missing picture fails, and so does one left
            // over after its jam or addition has gone.
            foreach (var cell in board.Grid.AllCells())
                if (cell.hasJam != (view.GetJamView(cell) != null) || cell.HasAddition != (view.GetAddition(cell.addition) != null)) Assert.Fail($"{cell} is not seen as it is\n{board}");
            Assert.Equal(board.Grid.collections.Count, board.Grid.collections.Count(collection => view.GetCollection(collection) != null));
        });
        Assert.Empty(Errors);
    }
}
