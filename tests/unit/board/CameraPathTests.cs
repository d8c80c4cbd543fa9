/*
 * Tests how a board larger than the screen is divided among camera points: the cells a point
 * shows, the preview, the water and the collections. NewGrid draws five rows and eight columns for
 * a window of three by four, and Points explains its digits. Rows count from the bottom, so point
 * 1 on the fourth line is at row 1.
 */
using Brisklume;

namespace BoardTests;

public class CameraPathTests : StageTest
{
    const string Points = "1: { element: Jelly, cameraTarget: 1 }, 2: { element: Jelly, cameraTarget: 2, cameraTargetOffset: 6 }, 3: { cameraTarget: 3, enable: false, cameraWaterLevel: 1 }";

    static GridModel NewGrid(string sequence = "") => new DrawnBoard("""
        . . . . . . . 3
        . . . . . . . .
        . . . . 2 . . .
        . 1 . . . . . .
        . . . . . . . .
        """, Points, $"cameraRowCount: 3, cameraColCount: 4, cameraMoveSequenceLevelBegin: '{sequence}'").Grid;

    [Fact]
    public void Each_point_shows_its_part_of_the_board()
    {
        var grid = NewGrid();
        // First row, first column, rows, columns. Point 3 sits in the top right corner, so its
        // part is cut at the edge to rows 3 and 4 and columns 5 to 7.
        Assert.Equal([new(0, 0, 3, 4), new(1, 3, 3, 4), new(3, 5, 2, 3)], grid.cameraInfo.points.Select(point => point.cellRangeBelongToThisPoint));
        Assert.Equal(new GridRange(0, 0, 3, 4), grid.activeRange);
        Assert.Equal((true, false, null), (grid.IsActiveCell(2, 2), grid.IsActiveCell(3, 0), grid.GetActiveCellAt(3, 0)));
        // Row 1, column 3 lies in the parts of both 1 and 2, and the later point wins.
        Assert.Equal([1, 2, 2], new[] { (0, 0), (1, 3), (3, 4) }.Select(cell => grid.cameraInfo.GetPointContainCell(cell.Item1, cell.Item2).predefinedId));
        Assert.Null(grid.cameraInfo.GetNextSegment(grid));
    }

    /// <summary>
    /// A minus is accepted: -3 starts at point 3. A word or an unknown point drops the whole
    /// sequence in favour of point 1 and logs one error; an empty one does so without an error.
    /// </summary>
    [Theory]
    [InlineData("", 1, 1)]
    [InlineData("-3|2|1", 3, 3)]
    [InlineData("2|x", 1, 1, true)]
    [InlineData("2|4", 1, 1, true)]
    public void A_preview_that_leads_nowhere_is_left_out(string sequence, int first, int length, bool fails = false)
    {
        var path = NewGrid(sequence).cameraInfo;
        Assert.Equal((first, length, length > 1), (path.curCameraTarget, path.cameraSequenceLevelBegin.Length, path.HasPreview));
        Assert.Equal(fails ? 1 : 0, Errors.Count);
    }

    [Fact]
    public void Water_is_there_from_the_start_and_spreads_to_points_without_their_own()
    {
        var grid = NewGrid();
        // Point 3 has a level of 1 of its own, counted from its lowest row: row 3 is filled from
        // column 5 on, and row 4 is dry.
        Assert.Equal([true, false, false], new[] { (3, 5), (3, 4), (4, 5) }.Select(cell => grid[cell.Item1, cell.Item2]!.isFill));
        Assert.Equal(new Vector2(0, 1), grid[3, 5]!.direction);

        grid.water.SetWaterLevel(1);
        grid.UpdateWaterLevel();
        // Points 1 and 2 take the new level. Point 3 keeps its own, which is 3 + 1 = 4 from the
        // ground.
        Assert.Equal([1, 1, 4], grid.cameraInfo.points.Select(point => point.waterLevel));
        // Row 0, column 4 is in no point's part and stays dry.
        Assert.Equal((true, false), (grid[0, 0]!.isFill, grid[0, 4]!.isFill));
    }

    [Fact]
    public void One_collection_is_left_for_each_point()
    {
        var places = new HashSet<string>();
        // Twenty draws let both outcomes turn up: the left window keeps either 0 or 1, while the
        // right one has just 4.
        for (var i = 0; i < 20; i++)
        {
            var grid = new DrawnBoard("1 . . 2 . .", Points, """
                cameraRowCount: 1, cameraColCount: 3, collections: [{ type: 2, direction: 1, row: 0, col: 0, rowSpan: 1, colSpan: 1 },
                { type: 2, direction: 1, row: 0, col: 1, rowSpan: 1, colSpan: 1 }, { type: 2, direction: 1, row: 0, col: 4, rowSpan: 1, colSpan: 1 }]
                """.ReplaceLineEndings(" ")).Grid;
            grid.SetRandomCollectionByViewport();
            places.Add(string.Join(" ", grid.collections.Select(collection => collection.col)));
        }
        Assert.Equal(["0 4", "1 4"], places.Order());
    }
}
