/*
 * Reads boards, seeds and levels from JSON and checks what they fill in, keep, reject and write
 * back. Json parses a text, and Grid writes the frame of a board around a list of cells, so a test
 * spells out only what it is about. Cells are listed row by row from row 0, the lowest. Faulty
 * input is reported in Errors and reading goes on, which is why some tests look there and do not
 * expect an exception.
 */
using Brisklume;
using WqKit;

namespace BoardTests;

public class GridConfigTests : StageTest
{
    static WqJSONObject Json(string json) => WqJSON.Deserialize(json, false)!;

    /// <summary>
    /// The result is pasted together as text, so further members in more must begin with a comma.
    /// </summary>
    static string Grid(int rows, int cols, string cells, string more = "") =>
        $$"""{"id":3,"startRow":0,"startCol":0,"rowSpan":{{rows}},"colSpan":{{cols}},"cells":[{{cells}}]{{more}}}""";

    /// <summary>
    /// An even number of rows or columns has no middle cell, so the point takes the lower or left
    /// one of the two and an offset towards the other. Eight rows have their middle at 3.5: row 3
    /// and Up. Nine columns have theirs at 4, which needs no offset.
    /// </summary>
    [Theory]
    [InlineData(8, 9, 3, 4, Direction.Up)]
    [InlineData(9, 8, 4, 3, Direction.Right)]
    [InlineData(9, 9, 4, 4, Direction.None)]
    [InlineData(8, 8, 3, 3, Direction.RightUp)]
    public void The_camera_looks_at_the_middle_of_a_board_that_says_nothing(int rows, int cols, int row, int col, Direction side)
    {
        var (id, point) = Assert.Single(new GridConfig(Json(Grid(rows, cols, string.Join(",", Enumerable.Repeat("{}", rows * cols))))).gridTargets);
        Assert.Equal((0, row, col, (int)side), (id, point.row, point.col, point.offset));
        Assert.Equal(new((cols - 1) / 2f, (rows - 1) / 2f), point.pos);
    }

    /// <summary>What is written says the same again, holes with a point of the camera included.</summary>
    [Fact]
    public void A_seed_is_read_as_it_was_written()
    {
        const string written = """
            {"id":41,"grids":[{"id":3,"startRow":0,"startCol":0,"rowSpan":2,"colSpan":3,"maxActiveBubbleNum":2,"cameraMoveSequenceLevelBegin":"1|-2",
              "cameraTrackType":2,"maxActiveFlyMobNum":3,"cameraRowCount":10,"cameraColCount":11,"maxHoneyNum":4,
              "collections":[{"type":2,"direction":1,"row":0,"col":1,"rowSpan":1,"colSpan":2,"occurrence":0}],"items":[],
              "borders":{"1":{"0":{"isSteady":false,"hp":2},"4":{"isSteady":true,"hp":0}}},
              "cells":[null,
                {"addition":{"type":1,"hp":2},"element":{"type":1,"color":3},"obstacle":{"type":1,"hp":2,"color":0},"dyeRug":4,"direction":1,"generatorId":2},
                {"conveyor":{"outDirection":4,"inDirection":4,"teleInId":1,"teleOutId":2},"roadNode":{"exitSide":16,"entrySide":8},"curtain":{"isOpen":true}},
                {"isShaft":true,"teleId":3,"isFill":true,"nozzle":{"position":1,"direction":2},"isExit":true,"Jam":true},
                {"cameraTarget":1,"cameraTargetOffset":2,"cameraWaterLevel":0,"enable":false},
                {"cameraTarget":2,"cameraMoveToId":1}]}],
             "generators":[],"collR":[{"ToyDuck_2_1":1}],"presetCollR":[0,1],"initUnmatch":[{"color":1,"weight":1000}]}
            """;
        var seed = new SeedConfig(Json(written));
        // The written text is parsed and serialized too, so line breaks and spaces make no
        // difference.
        Assert.Equal(WqJSON.Serialize(Json(written), true), WqJSON.Serialize(seed.GetJsonData(), true));

        var grid = Assert.Single(seed.grids);
        Assert.Same(grid, seed.GetGridConfig(3));
        // The nozzle is written in the fourth of six cells, at row 1, column 0 of three columns.
        // Its position 1 puts it one row higher, so row 2 lies outside this board of two rows.
        var nozzle = Assert.Single(grid.outBubbleNozzles);
        Assert.Equal((2, 0, new Vector2(0, -1)), (nozzle.row, nozzle.col, nozzle.direction));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_board_is_read_with_what_cells_tell_of_it()
    {
        var grid = new GridConfig(Json(Grid(1, 3, """
            {"generatorId":1,"cameraTarget":5},{"collection":{"type":3,"direction":1,"rowSpan":1,"colSpan":1},"cameraTarget":5},{"obstacle":null}
            """)));
        // The collection names no place of its own and takes that of the cell it is written in.
        Assert.Equal((0, 1), (grid.collections[0].row, grid.collections[0].col));
        // When two cells claim the same camera target, the first keeps it and the second is only
        // reported.
        Assert.Equal((0, 0), (grid.gridTargets[5].row, grid.gridTargets[5].col));
        Assert.Equal(["there is more than one cell have the same IdForCamera value:5"], Errors);
        // A cell with a generator points down unless told otherwise, others have no direction, and
        // a null obstacle is read as none.
        Assert.Equal((new(0, -1), default, null), (grid.cells[0][0]!.direction, grid.cells[0][1]!.direction, grid.cells[0][2]!.obstacle));
        Assert.Equal((9, 12), (grid.cameraRowCount, grid.cameraColCount));
    }

    [Fact]
    public void Another_size_keeps_what_still_has_its_place()
    {
        var grid = new GridConfig(Json(Grid(2, 2, """{"isExit":true},null,{},{}""", """
            ,"collections":[{"type":1,"direction":1,"row":1,"col":0,"rowSpan":1,"colSpan":1},{"type":2,"direction":1,"row":0,"col":0,"rowSpan":1,"colSpan":1}]
            """)));
        // Two by two becomes one row of three. The collection in row 1 goes with its row, and the
        // exit at 0, 0 stays. The former hole and the added column both become cells that are not
        // enabled, so nothing in the row is null.
        grid.ChangeSize(1, 3);
        Assert.Equal((1, 3), (grid.rowSpan, grid.colSpan));
        Assert.Equal(CollectionType.ToyDuck, Assert.Single(grid.collections).type);
        Assert.Equal([true, false, false], grid.cells.Single().Select(cell => cell!.enable));
        // A cell that is not enabled must survive writing and reading, and not come back as an
        // ordinary one.
        Assert.False(new GridConfig(grid.GetJsonData()).cells[0][2]!.enable);
    }

    /// <summary>
    /// The three cases lack the boards, the cells, and one of the two cells that the size calls
    /// for.
    /// </summary>
    [Theory]
    [InlineData("""{"id":1}""")]
    [InlineData("""{"id":1,"grids":[{"id":0,"startRow":0,"startCol":0,"rowSpan":1,"colSpan":1}]}""")]
    [InlineData("""{"id":1,"grids":[{"id":0,"startRow":0,"startCol":0,"rowSpan":2,"colSpan":1,"cells":[{}]}]}""")]
    public void A_seed_without_what_every_board_has_is_left_out(string broken)
    {
        // A sound seed stands beside the broken one, to show that only the broken one is dropped.
        var level = new LevelConfig(Json($$"""{"id":7,"seeds":[{{broken}},{"id":2,"grids":[{{Grid(1, 1, "{}")}}]}]}"""));
        Assert.Equal(2, Assert.Single(level.seeds!).seedId);
        Assert.Contains("a seed of level 7 is left out", Assert.Single(Errors));
        level.SetSeeds([Json(broken)]);
        // With no seed left the result is null, not an empty list, so whoever reads seeds has to
        // check for it.
        Assert.Null(level.seeds);
    }
}
