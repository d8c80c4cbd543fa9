/*
 * Checks what lies around, over and under the pieces: additions, belts, nozzles, hidden
 * collections and the corners by which foam is drawn. The settings tests send JSON through a
 * config object and compare what it writes. The others question the models directly or on a
 * DrawnBoard, changing them by hand and calling the refresh methods themselves, with no engine
 * steps in between. Errors gathers what is reported on the way, and its count is part of what is
 * expected.
 */
using BoardTests;
using Brisklume;
using WqKit;

namespace PieceTests;

public class LayerTests : StageTest
{
    static WqJSONObject Read(string json) => WqJSON.Deserialize(json, false)!;
    static string Write(WqJSONObject? json) => WqJSON.Serialize(json, false);

    /// <summary>
    /// Missing values come back as written defaults, such as hp 1 or teleInId 0, while the finder
    /// leaves out a forcedObstacleType of 0. Text is compared, so key order matters too: the
    /// conveyor writes outDirection first even if it was read second.
    /// </summary>
    [Theory]
    [InlineData("addition", """{"type":4}""", """{"type":4,"hp":1}""")]
    [InlineData("addition", """{"type":1,"hp":2,"colSpan":3}""", """{"type":1,"hp":2,"colSpan":3}""")]
    [InlineData("conveyor", """{"inDirection":1,"outDirection":4}""", """{"outDirection":4,"inDirection":1,"teleInId":0,"teleOutId":0}""")]
    [InlineData("collection", """{"type":2,"direction":3,"row":1,"col":4,"rowSpan":2,"colSpan":1}""",
        """{"type":2,"direction":3,"row":1,"col":4,"rowSpan":2,"colSpan":1,"occurrence":0}""")]
    [InlineData("nozzle", """{"position":2}""", """{"position":2,"direction":0}""")]
    [InlineData("finder", """{"forcedElementType":29,"forcedObstacleType":0}""", """{"priorityBasedOnRemainNum":false,"forcedElementType":29}""")]
    public void What_levels_say_is_written_back_with_the_usual_values(string layer, string json, string written)
    {
        var data = Read(json);
        Assert.Equal(written, Write(layer switch
        {
            "addition" => new AdditionConfig(data).GetJsonData(),
            "conveyor" => new ConveyorConfig(data).GetJsonData(),
            "collection" => new CollectionConfig(data, -1, -1).GetJsonData(),
            "nozzle" => new NozzleConfig(data).GetJsonData(),
            _ => new FishTargetFinderConfig(data).GetJsonData(),
        }));
    }

    [Fact]
    public void Random_collections_are_counted_by_kind_and_size()
    {
        var conf = new CollectRandomConfig();
        conf.ParseJson(Read("""
            {"collR":[{"ToyDuck_2_1":1,"ToyDuck_1_1":9},{"toyunicorn_2_2":2},{"Teapot_1_1":1},{"toyduck_2_1":7}],"presetCollR":[3,4,5,6,7]}
            """));
        // In the list form ToyDuck_1_1 is lost beside ToyDuck_2_1 in the same object, whereas the
        // object form below keeps both. The later toyduck_2_1 does not replace the first one's
        // count of 1, since case makes no difference. Names are still written back as they were
        // spelled, and presetCollR is cut to four entries.
        Assert.Equal([new(CollectionType.ToyDuck, 2, 1, 1), new(CollectionType.ToyUnicorn, 2, 2, 2)], conf.confList);
        Assert.Equal(2, Errors.Count);
        Assert.Equal("""{"collR":[{"ToyDuck_2_1":1},{"toyunicorn_2_2":2}],"presetCollR":[3,4,5,6]}""", Write(conf.GetJsonData()));

        conf = new();
        conf.ParseJson(Read("""{"collR":{"ToyDuck_2_1":1,"ToyDuck_1_1":2},"presetCollR":null}"""));
        Assert.Equal((2, null), (conf.confList.Count, conf.presetCollR));
    }

    [Theory]
    [InlineData(AdditionType.IceLayer, 2, true)]
    [InlineData(AdditionType.Honey, 1, false)]
    [InlineData(AdditionType.Cloud, 3, false)]
    [InlineData(AdditionType.Tiles, 3, true)]
    [InlineData(AdditionType.RedCarpet, 1, true)]
    public void Additions_have_as_many_hits_as_their_kind_allows(AdditionType type, int hp, bool isCrushedFromAbove)
    {
        var addition = AdditionModel.Factory.Create(type, 5)!;
        // The requested 5 is cut down to what the kind allows, for instance 2 for ice, but lastHp
        // keeps the 5.
        Assert.Equal((hp, 5, isCrushedFromAbove), (addition.hp, addition.lastHp, addition.isElimOnUpDead));
        Assert.Equal((isCrushedFromAbove, false), (addition.CanUseProp(PropsType.Spoon), addition.CanUseProp(PropsType.Cross)));
        Assert.Equal(isCrushedFromAbove && type != AdditionType.RedCarpet, addition.IsConvey);
        addition.hp = 0;
        Assert.False(addition.CanUseProp(PropsType.Spoon));
    }

    [Fact]
    public void Collections_come_to_light_when_nothing_covers_them()
    {
        var board = new DrawnBoard("i i .\na . .", """
            i: { element: Jelly, addition: IceLayer }, a: { element: AntiqueBox }
            """, """
            collections: [{ type: 1, direction: 1, row: 0, col: 1, rowSpan: 2, colSpan: 1 }, { type: 4, direction: 1, row: 0, col: 0, rowSpan: 1, colSpan: 1 },
                { type: 3, direction: 1, row: 0, col: 2, rowSpan: 1, colSpan: 1 }, { type: 2, direction: 1, row: 1, col: 2, rowSpan: 1, colSpan: 2 }]
            """);
        var (unicorn, antique, mice) = (board.Grid.collections[0], board.Grid.collections[1], board.Grid.collections[2]);
        Assert.Single(Errors); // The duck lies beyond the board.
        Assert.False(unicorn.CleanAddition(board[1, 0]));
        // The unicorn covers (0, 1) and (1, 1). The ice on (1, 1) is still there, yet passing that
        // cell gives true, as the other one is bare. Cell (1, 0) is iced as well but not part of
        // the unicorn.
        Assert.True(unicorn.CleanAddition(board[1, 1]));
        Assert.True(antique.CleanAddition(board[0, 0]));
        // Mice stay hidden even though their own cell is bare.
        Assert.False(mice.CleanAddition(board[0, 2]));

        (antique.row, antique.col) = (1, 2);
        // The name is built from row and column, so it has to be refreshed after a move.
        antique.RefreshName();
        Assert.Equal(("Collection.1_2", false, true), (antique.name, antique.CleanAddition(board[0, 0]), antique.CleanAddition(board[1, 2])));
    }

    [Fact]
    public void A_belt_that_leads_to_no_side_stands_still()
    {
        const string belts = """
            a: { element: Jelly, conveyor: { outDirection: 4, inDirection: 3 } }, b: { element: Jelly, conveyor: { outDirection: 3, inDirection: 4 } },
            c: { element: Jelly, conveyor: { outDirection: 3, inDirection: 0 } }
            """;
        var board = new DrawnBoard("a b\n. .\na c", belts);
        // The lower belt comes first. Its c has inDirection 0, so a leads into it without a match;
        // above, a and b feed each other. Refreshing again must not report a second error.
        Assert.Equal([false, true], board.Grid.conveyorBelts!.Select(belt => belt.isActive));
        board.Grid.RefreshConveyorBelts();
        Assert.Single(Errors);
    }

    [Fact]
    public void Foam_is_drawn_by_the_filled_cells_around_each_corner()
    {
        var board = new DrawnBoard("""
            . . . .
            . f f .
            . . . .
            """, "f: { element: CottonCandy }");
        var foam = board.Grid.cornerModel!;
        foam.Refresh(board.Grid.activeRange);
        // Each number adds up the filled cells around a corner: 1 upper left, 2 upper right, 4
        // lower left, 8 lower right. Corner (2, 2) has both foams below it, 4 + 8 = 12. Corners
        // without foam are not in the map.
        Assert.Equal("1,1=2 1,2=3 1,3=1 2,1=8 2,2=12 2,3=4", Corners());

        board[1, 1].RemoveElement();
        // Refreshing the one emptied cell must reach all four of its corners: two vanish, 3
        // becomes 2 and 12 becomes 8.
        foam.Refresh(new(1, 1, 1, 1));
        Assert.Equal("1,2=2 1,3=1 2,2=8 2,3=4", Corners());

        string Corners() => string.Join(" ", foam.cornerItemID.OrderBy(c => (c.Key.row, c.Key.col)).Select(c => $"{c.Key.row},{c.Key.col}={c.Value}"));
    }
}
