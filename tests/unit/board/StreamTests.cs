/*
 * Checks how the grid links its cells into streams, the ways along which pieces move from a head
 * to a tail. Drawn boards compare the streams with a picture, for shafts, portals, generators and
 * water, and random grids check the rules that hold for all of them. CheckLinks looks at
 * neighbouring links only, while CheckStreams also walks each stream from its tail back to its
 * head. A new water level is set first and shows in the streams after UpdateWaterLevel.
 */
using Brisklume;

namespace BoardTests;

public class StreamTests : StageTest
{
    const string Legend = "s: { isShaft: true }, G: { element: Jelly, generatorId: 1 }, i: { element: Jelly, teleId: 1 }, o: { element: Jelly, teleId: 2 }";

    /// <summary>
    /// In the expected picture the letter names the stream and the number counts the steps left to
    /// its end, so pieces go from A2 to A0; '|' is a shaft and '-' a hole. In the third drawing A
    /// comes down the left column to the portal i, goes on at o on the right and ends below it. The
    /// cell under i is cut off and becomes a stream of its own, B0.
    /// </summary>
    [Theory]
    [InlineData("""
        . . - .
        . s . .
        . . . .
        """, """
        A2 B1 -  D2
        A1 |  C1 D1
        A0 B0 C0 D0
        """)]
    // What a generator begins further down goes on from above.
    [InlineData("""
        . -
        G s
        . .
        """, """
        A2 -
        A1 |
        A0 B0
        """)]
    // A portal leads anywhere. Where two streams meet, the first one stays.
    [InlineData("""
        . . -
        i . o
        . . .
        """, """
        A3 C2 -
        A2 C1 A1
        B0 C0 A0
        """)]
    [InlineData("""
        . .
        . o
        i .
        """, """
        A4 B0
        A3 A1
        A2 A0
        """)]
    // One that leads back would go round for ever.
    [InlineData("""
        o
        .
        i
        """, """
        A2
        A1
        A0
        """)]
    public void Pieces_fall_through_shafts_and_portals(string drawing, string streams) => Assert.Equal(streams, new DrawnBoard(drawing, Legend).Streams());

    [Fact]
    public void Under_water_pieces_rise_to_its_surface()
    {
        var board = new DrawnBoard("""
            . .
            . s
            . .
            . s
            . .
            """, "s: { isShaft: true }");
        // Level 3 puts the lower three rows under water. Their streams run upwards and end in the
        // third row, while the two rows above still fall.
        board.Grid.water.SetWaterLevel(3);
        board.Grid.UpdateWaterLevel();
        Assert.Equal("""
            A1 C0
            A0 |
            B0 D0
            B1 |
            B2 D1
            """, board.Streams());
        // The cell that is fed across a shaft has an inDirection, here (0, 1); the one fed by its
        // neighbour keeps the default.
        Assert.Equal((new(0, 1), default, default), (board[2, 1].inDirection, board[2, 0].inDirection, board[1, 1].direction));

        board.Grid.water.SetWaterLevel(0);
        board.Grid.UpdateWaterLevel();
        // With the water gone each column is one stream again. Shafts don't count, so the top of
        // the right one has weight 2 and not 4.
        Assert.Equal((4, 2, default), (board[4, 0].posWeight, board[4, 1].posWeight, board[2, 1].inDirection));
    }

    [Fact]
    public void Emptied_pots_let_the_water_sink_to_the_lowest_row_that_is_seen()
    {
        var board = new PlayedBoard(". . . .\nw w w .\n. . . .\n. . . .", "w: { element: WaterPot }");
        board.Grid.water.SetWaterLevel(2);
        board.Grid.UpdateWaterLevel();
        // Each pot takes one off the offset, and the level itself waits for UpdateWaterLevel. Then
        // 2 - 3 would be -1, but it stops at 0, and a second call finds nothing to do.
        for (var col = 0; col < 3; col++) PlayedBoard.Engine.EliminateCell(board[2, col], ElimSource.Undefined);
        Assert.Equal((2, -3, true), (board.Grid.water.currentLevel, board.Grid.water.offset, board[1, 0].isFill));
        Assert.True(PlayedBoard.Engine.UpdateWaterLevel());
        Assert.Equal((0, 0, false), (board.Grid.water.currentLevel, board.Grid.water.offset, board[1, 0].isFill));
        Assert.False(PlayedBoard.Engine.UpdateWaterLevel());
    }

    /// <summary>Each cell that holds pieces has one place in one stream, whatever the board looks like.</summary>
    [Fact]
    public void Streams_cover_any_board()
    {
        for (var seed = 0; seed < 2000; seed++)
        {
            var chance = new Random(seed);
            var (rows, cols) = (chance.Next(1, 10), chance.Next(1, 10));
            // None to three pairs of portals on different cells, fewer if the board is too small.
            // The place in this list plus one is the teleporterId, so 1 and 2 belong together, and
            // a cell that is not listed gets 0.
            var portals = Enumerable.Range(0, rows * cols).OrderBy(_ => chance.Next()).Take(2 * chance.Next(4)).ToArray();
            var config = new GridConfig
            {
                rowSpan = rows, colSpan = cols, cameraRowCount = chance.Next(2, 10), cameraColCount = 9,
                gridTargets = { [1] = new(1, 0, 0, 0, chance.Next(-1, 4)), [2] = new(2, rows - 1, cols - 1, 0, chance.Next(-1, 4)) },
                cells = [.. Enumerable.Range(0, rows).Select(row => Enumerable.Range(0, cols).Select(col => NewCell(row * cols + col)).ToArray())],
            };
            var grid = GridModel.Create(config);
            CheckStreams(grid, $"{seed}, new");
            grid.water.SetWaterLevel(chance.Next(rows));
            grid.UpdateWaterLevel();
            // Only the links are checked here; heads, tails and weights follow after
            // OnFairyMoveDone.
            CheckLinks(grid, $"{seed}, after the water moved");
            grid.OnFairyMoveDone();
            CheckStreams(grid, $"{seed}, built again");

            // One cell in six is missing altogether. The draws come from the same seeded
            // generator, so their order is part of what a seed means.
            CellConfig? NewCell(int i) => chance.Next(6) == 0 ? null : new(new(new Dictionary<string, object>()))
            {
                isShaft = chance.Next(6) == 0, generatorId = chance.Next(5) == 0 ? 1 : -1, teleporterId = Array.IndexOf(portals, i) + 1,
            };
        }
    }

    static void CheckLinks(GridModel grid, string which)
    {
        foreach (var cell in grid.AllCells())
            Assert.True((cell.next == null || cell.next.prev == cell) && (cell.prev == null || cell.prev.next == cell), $"{which}: a link of {cell.pos} leads one way");
    }

    static void CheckStreams(GridModel grid, string which)
    {
        CheckLinks(grid, which);
        // Shared by all tails, so it catches a cell in two streams as well as a stream that runs
        // in a circle, which would otherwise never end.
        var met = new HashSet<CellModel>();
        Assert.Equal(grid.heads.Count, grid.tails.Count);
        foreach (var tail in grid.tails)
        {
            Assert.True(tail.next == null, $"{which}: the stream goes on after {tail.pos}");
            var weight = 0;
            for (var cell = tail; cell != null; cell = cell.prev)
            {
                Assert.True(met.Add(cell), $"{which}: {cell.pos} belongs to two streams");
                // The tail weighs 0 and each cell before it one more.
                Assert.Equal(weight++, cell.posWeight);
                if (cell.prev == null) Assert.Contains(cell, grid.heads);
            }
        }
        // Works both ways: no available cell is left out, and no shaft or hole is part of a
        // stream.
        foreach (var cell in grid.AllCells())
            Assert.True(cell.available == met.Contains(cell), $"{which}: {cell.pos} belongs to {(cell.available ? "no" : "a")} stream");
    }
}
