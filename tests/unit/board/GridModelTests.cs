/*
 * Checks how a grid is built from a drawn board and what it then answers about large pieces,
 * walls, portals, doors, lawnmowers, telephones, conveyor belts and hidden collections. Each test
 * draws a small board with a legend, asks the grid or changes it, and compares the answers, in
 * some tests also the messages gathered in Errors. The lowest line of a drawing is row 0, so cells
 * count upwards from the bottom left. Several calls change what the next one answers, so the order
 * of the steps within a test matters.
 */
using Brisklume;
using WqKit;

namespace BoardTests;

public class GridModelTests : StageTest
{
    [Fact]
    public void Large_pieces_stand_in_all_their_cells()
    {
        // The umbrella at (0,0) needs two rows and two columns and finds them. The table at (0,2)
        // would need (1,2), which is drawn as -, and the one at (2,4) would need row 3 and column
        // 5.
        var board = new DrawnBoard("""
            _ r _ _ T
            _ _ - _ _
            U _ T _ _
            """, "U: { element: Umbrella }, T: { element: Table }");
        board.ShouldBe("""
            _ r _ _ _
            _ _ - _ _
            U _ _ _ _
            """);
        // All four cells must hold the very same element and refuse what falls, or a piece could
        // drop into the umbrella.
        Assert.All([board[0, 0], board[0, 1], board[1, 0], board[1, 1]], cell => Assert.Equal((board[0, 0].element, true), (cell.element, cell.isForbidReceive)));
        Assert.Equal(["Table: [0_2],[2_2] is left out: it reaches beyond the board.", "Table: [2_4],[2_2] is left out: it reaches beyond the board."], Errors);
        // A piece that is left out must not leave its cell closed behind it.
        Assert.True(board[0, 2].isAllowReceive);
    }

    [Fact]
    public void What_lies_on_each_other_is_told()
    {
        // The umbrella at (1,0) covers (1,0) to (2,1) and so takes the place of the red jelly at
        // (2,0). The closed curtain at (0,0) and the open one at (1,1) meet in (1,1).
        new DrawnBoard("""
            _ _ _ _
            r _ _ _
            U c _ _
            C _ _ _
            """, "U: { element: Umbrella }, c: { curtain: { isOpen: true } }, C: { curtain: { isOpen: false } }");
        Assert.Equal(2, Errors.Count);
        Assert.Contains("curtain overlap:[GridPosition:(1,1)]", Errors[0]);
        Assert.Contains("largeElement = Umbrella: [1_0],[2_2], replaceElement = JellyRed: [2_0],[1_1]", Errors[1]);
    }

    /// <summary>
    /// Walls are kept on a grid twice as fine: cell (r,c) has its middle at 2r,2c, the wall above
    /// it at 2r+1,2c and the one to its right at 2r,2c+1. For cell (2,2) that makes 5,4 above, 3,4
    /// below, 4,3 left and 4,5 right. A diagonal step can go around the corner in two ways and is
    /// blocked when both are closed: 5,4 with 4,5 closes both ways to the upper right, but 5,4 with
    /// 6,5 closes just the one that goes up first.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("5: { 4: {} }", "u")] // Above the cell, in the middle of 5 x 5.
    [InlineData("5: { 4: {} }, 4: { 5: {} }", "u r ur")]
    [InlineData("5: { 4: {}, 6: {} }", "u ur")] // A straight wall above it and its neighbour.
    [InlineData("5: { 4: {} }, 6: { 5: {} }", "u")] // Both on one way around the corner.
    [InlineData("3: { 4: {} }, 4: { 3: {} }", "d l dl")]
    public void Walls_keep_cells_apart(string borders, string blocked)
    {
        var grid = new DrawnBoard(string.Join("\n", Enumerable.Repeat(". . . . .", 5)), grid: $"borders: {{ {borders} }}").Grid;
        (string, Direction)[] sides =
        [
            ("u", Direction.Up), ("d", Direction.Down), ("l", Direction.Left), ("r", Direction.Right),
            ("ul", Direction.LeftUp), ("ur", Direction.RightUp), ("dl", Direction.LeftDown), ("dr", Direction.RightDown),
        ];
        Assert.Equal(blocked, string.Join(" ", sides.Where(side => grid.IsBorderBlock(2, 2, side.Item2)).Select(side => side.Item1)));
        Assert.False(grid.IsBorderBlock(2, 2, 0, 0));
    }

    [Fact]
    public void Walls_stand_before_portals_and_can_be_torn_down()
    {
        const string portals = "i: { element: Jelly, teleId: 1 }, o: { element: Jelly, teleId: 2 }";
        // With row 3 on top, o is at (3,2) and i at (1,0). The wall 1,0 lies between rows 0 and 1
        // in column 0, right beneath i.
        var board = new DrawnBoard(". . o\n. . .\ni . .\n. . .", portals, "borders: { 1: { 0: { isSteady: false, hp: 1 } } }");
        var grid = board.Grid;
        Assert.True(grid.TwoCellLinkedByPortal(board[1, 0], board[3, 2]));
        // The portal link stays true, yet the wall under i keeps the two cells apart, whichever of
        // them is named first.
        Assert.True(grid.IsBorderBlock(board[1, 0], board[3, 2]));
        Assert.True(grid.IsBorderBlock(board[3, 2], board[1, 0]));

        var wall = grid.GetBorder(1, 0, Direction.Down)!;
        // One wall is shared by the two cells it parts, so damage done from one side shows on the
        // other.
        Assert.Same(wall, grid.GetBorder(0, 0, Direction.Up));
        Assert.False(wall.CanRemove);
        // The wall may go once its hit points are down from 1 to 0. Removing it a second time
        // finds nothing and gives false.
        wall.Hp--;
        Assert.True(wall.CanRemove && grid.RemoveBorder(wall.key1, wall.key2));
        Assert.False(grid.RemoveBorder(wall.key1, wall.key2));
        Assert.False(grid.IsBorderBlock(board[1, 0], board[3, 2]));

        // The next game begins with it.
        Assert.Equal(1, GridModel.Create(board.Config).GetBorder(1, 0)!.Hp);
    }

    [Fact]
    public void Walls_of_a_rectangle_are_those_between_its_cells_or_around_it_as_well()
    {
        // Four walls around the middle cell (1,1), whose own middle is at 2,2.
        var board = new DrawnBoard(". . .\n. . .\n. . .", grid: "borders: { 1: { 2: {} }, 2: { 1: {}, 3: {} }, 3: { 2: {} } }");
        Assert.Equal("", Keys(board.Grid.GetRectBorders(1, 1, 1, 1, false)));
        Assert.Equal("2,1 2,3 1,2 3,2", Keys(board.Grid.GetRectBorders(1, 1, 1, 1, true)));
        // The two cells are opposite corners, here the upper one first, of a rectangle over rows
        // and columns 1 to 2. Walls 2,3 and 3,2 run between its cells; 1,2 and 2,1 are on its rim
        // and drop out.
        Assert.Equal("2,3 3,2", Keys(board.Grid.GetRectBorders([board[2, 2], board[1, 1]], false)));

        static string Keys(List<BorderModel> walls) => string.Join(" ", walls.Select(wall => $"{wall.key1},{wall.key2}"));
    }

    [Fact]
    public void Doors_and_lawnmowers_are_served_in_turn()
    {
        var board = new DrawnBoard("""
            _ _ _ _ a
            D _ d _ b
            """, """
            D: { element: { type: Door, subType: 2, hp: 2 } }, d: { element: { type: Door, subType: 1 } },
            a: { element: { type: Lawnmower, color: Red, subType: 1, hp: 1 } }, b: { element: { type: Lawnmower, color: Red, subType: 1, hp: 1 } }
            """);
        var grid = board.Grid;
        // subType sets the turn, not the place: d with subType 1 comes before D with subType 2,
        // though D stands further left.
        var (first, second) = (board[0, 2].element, board[0, 0].element);
        // Each call uses up a turn. d is given once, D twice because of its hp of 2, and then
        // there is null.
        Assert.Equal([first, second, second, null], [grid.GetDoor(), grid.GetDoor(), grid.GetDoor(), grid.GetDoor()]);

        Assert.Null(grid.GetLawnmower(ElementColor.Blue));
        // This uses up the mower at (0,4). Red is still to be had only because of the one at
        // (1,4), until the spoon is used on that too.
        Assert.Same(board[0, 4].element, grid.GetLawnmower(ElementColor.Red));
        Assert.True(grid.HasSpecifiedLawnmower(ElementColor.Red));
        grid.UseSpoonOnLawnmower(board[1, 4].element!);
        Assert.False(grid.HasSpecifiedLawnmower(ElementColor.Red));
    }

    [Fact]
    public void Telephones_ring_one_after_the_other()
    {
        // They ring by subType, so a, b, c it is, although c stands leftmost.
        var board = new DrawnBoard("c a b", """
            a: { element: { type: Telephone, subType: 1 } }, b: { element: { type: Telephone, subType: 2 } }, c: { element: { type: Telephone, subType: 3 } }
            """);
        var (a, b, c) = (board[0, 1].element!, board[0, 2].element!, board[0, 0].element!);
        Assert.Equal("a", Ringing());
        board.Grid.NextTelephone();
        Assert.Equal("b", Ringing());
        // A dead telephone is passed over when the turn moves on, and after the last one the first
        // rings again.
        b.hp = 0;
        board.Grid.NextTelephone();
        Assert.Equal("c", Ringing());
        board.Grid.NextTelephone();
        Assert.Equal("a", Ringing());
        a.hp = 0;
        board.Grid.NextTelephone();
        // With c alone alive, the turn stays with it however often it moves on.
        board.Grid.NextTelephone();
        Assert.Equal("c", Ringing());
        c.hp = 0;
        // Now none is left to ring and the sorted list is empty. Ringing can't be asked here, as
        // it demands exactly one.
        board.Grid.NextTelephone();
        Assert.Equal((0, false), (board.Grid.telephoneSorted.Count, board.Grid.IsCurrentTelephone(c)));

        string Ringing()
        {
            var ringing = Assert.Single([a, b, c], board.Grid.IsCurrentTelephone);
            // The telephone whose turn it is must also be the only one that can be hit: the others
            // are invincible or dead.
            Assert.Equal([ringing], new[] { a, b, c }.Where(telephone => telephone is { isInvincible: false, isDead: false }));
            return ringing == a ? "a" : ringing == b ? "b" : "c";
        }
    }

    [Fact]
    public void Conveyor_belts_go_round()
    {
        // The numbers tell which way things move: 1 up, 2 down, 3 left, 4 right. inDirection is
        // the way they are moving as they come in, so v takes what arrives going right and sends
        // it down.
        const string legend = """
            >: { conveyor: { outDirection: 4, inDirection: 4 } }, v: { conveyor: { outDirection: 2, inDirection: 4 } },
            <: { conveyor: { outDirection: 3, inDirection: 2 } }, ^: { conveyor: { outDirection: 1, inDirection: 3 } },
            i: { conveyor: { outDirection: 4, inDirection: 4, teleInId: 1 } }, o: { conveyor: { outDirection: 4, inDirection: 4, teleOutId: 1 } }
            """;
        // The four cells on the left close a ring. The cells o, > and i close another through the
        // shared id 1: i hands on to o and not to its neighbour (1,6).
        var grid = new DrawnBoard("""
            > v _ o > i >
            ^ < _ _ _ _ _
            """, legend).Grid;
        Assert.Equal("(0,0) (1,0) (1,1) (0,1)/(1,3) (1,4) (1,5)",
            string.Join("/", grid.conveyorBelts!.Select(belt => string.Join(" ", belt.conveyorCells.Select(cell => $"({cell.row},{cell.col})")))));
        Assert.Equal((true, false), (grid[1, 5]!.conveyor!.isLowered, grid[1, 3]!.conveyor!.isLowered));
        // The last one leads over the edge.
        Assert.Equal(["infinite loop in creating conveyorBelt [GridPosition:(1,6)]"], Errors);
        // Without any conveyor the list is null, not empty, so whoever reads it has to check.
        Assert.Null(new DrawnBoard("r").Grid.conveyorBelts);
    }

    /// <summary>As many as wanted, and never on each other.</summary>
    [Fact]
    public void Possible_collections_are_drawn_by_lot()
    {
        // Eighteen candidates, an upright and a lying duck at each of nine places. Many overlap,
        // so the draw has to choose ones that go together.
        var collections = string.Join(", ", from row in Enumerable.Range(0, 3) from col in Enumerable.Range(0, 3)
            select $"{{ type: 2, direction: 1, row: {row}, col: {col}, rowSpan: 2, colSpan: 1 }}, {{ type: 2, direction: 1, row: {row}, col: {col}, rowSpan: 1, colSpan: 2 }}");
        var places = new HashSet<string>();
        for (var i = 0; i < 100; i++)
        {
            var grid = NewGrid();
            grid.SetRandomCollection(Settings("""{"collR":{"ToyDuck_2_1":6}}"""));
            // Brings the cells in line with what was drawn, so it has to come before HasCollection
            // is counted.
            grid.ResetCellCollections();
            // Six ducks and the piece with occurrence 1, which is there without being asked for.
            // Six times two cells and one more make the 13 below.
            Assert.Equal(7, grid.collections.Count);
            Assert.False(GridModel.CheckCollectionCollision(grid.collections));
            Assert.Equal(13, grid.AllCells().Count(cell => cell.HasCollection));
            places.Add(string.Join(" ", grid.collections.Select(collection => collection.pos)));
        }
        // A few of the hundred draws may repeat by chance, but a draw that favours certain places
        // would fall short.
        Assert.True(places.Count > 90);
        Assert.Empty(Errors);

        // What doesn't fit lies where the level says, or anywhere.
        var full = NewGrid();
        // Nine ducks need 18 cells, but beside the piece at (3,3) only 15 are left. The draw gives
        // up with one message, and the two entries of presetCollR lead to two ducks.
        full.SetRandomCollection(Settings("""{"collR":{"ToyDuck_2_1":9},"presetCollR":[1,1]}"""));
        Assert.Equal([CollectionType.Mice, CollectionType.ToyDuck, CollectionType.ToyDuck], full.collections.Select(collection => collection.type));
        Assert.Equal(["Random collections failed."], Errors);

        // There is only one such unicorn, and no duck that is wider than long.
        var few = NewGrid(", { type: 1, direction: 1, row: 0, col: 0, rowSpan: 1, colSpan: 1 }");
        // ToyDuck_1_2 finds nothing, although candidates with rowSpan 1 and colSpan 2 are there.
        // Of the three unicorns asked for, the one that exists is still placed.
        few.SetRandomCollection(Settings("""{"collR":{"ToyDuck_1_2":1,"ToyUnicorn_1_1":3}}"""));
        Assert.Equal([CollectionType.Mice, CollectionType.ToyUnicorn], few.collections.Select(collection => collection.type));
        // Index 1, since Errors still holds the message from the full grid.
        Assert.Equal("Random collection(ToyUnicorn_1_1)'s amount(3/1) is too big.\n", Errors[1]);

        GridModel NewGrid(string more = "") => new DrawnBoard("_ _ _ _\n_ _ _ _\n_ _ _ _\n_ _ _ _",
            grid: $"collections: [{{ type: 3, direction: 1, row: 3, col: 3, rowSpan: 1, colSpan: 1, occurrence: 1 }}, {collections}{more}]").Grid;

        static CollectRandomConfig Settings(string json)
        {
            var settings = new CollectRandomConfig();
            settings.ParseJson(WqJSON.Deserialize(json, false)!);
            return settings;
        }
    }

    [Fact]
    public void A_collection_comes_to_light_once()
    {
        // The unicorn lies under (0,0) and (0,1). The ice at (0,2) hides nothing, and clearing
        // (0,1) bares only half of it, so the level ends with the third crush.
        var board = new PlayedBoard("I I I", "I: { addition: IceLayer }", "ToyUnicorn: 1",
            more: "grid: { collections: [{ type: 1, direction: 1, row: 0, col: 0, rowSpan: 1, colSpan: 2 }] }");
        board[0, 2].CrushAddition();
        board[0, 1].CrushAddition();
        Assert.False(board.Level.isComplete);
        board[0, 0].CrushAddition();
        Assert.True(board.Level.isComplete);
        Assert.Empty(board.Grid.collections);
    }
}
