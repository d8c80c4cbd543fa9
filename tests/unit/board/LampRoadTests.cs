/*
 * Checks the search for a shortest way and the lamps that use it. PathFind works on a plain table
 * of 1 for open and 0 for closed, while the second test lights road cells on a board and follows
 * the events. There LightRoad has to come first, CheckRoadLight then switches on what was only
 * marked, and CheckLightRoadLinked looks for a lit way from a lamp to power and uses it up.
 */
using Brisklume;

namespace BoardTests;

public class LampRoadTests : StageTest
{
    [Theory]
    [InlineData("1 1 1/1 1 1/1 1 1", "0_0 0_1 0_2 1_2 2_2")]       // of equal ways the one that was begun first
    [InlineData("1 0 1/1 0 1/1 1 1", "0_0 1_0 2_0 2_1 2_2")]
    [InlineData("0 1 1/1 1 1/1 1 1", "0_0 0_1 0_2 1_2 2_2")]       // where it begins doesn't matter
    [InlineData("1 1 1/1 1 1/1 1 0", "")]
    [InlineData("1 1 1/0 0 0/1 1 1", "")]
    public void The_shortest_way_is_found(string map, string way)
    {
        // Here the first group is row 0, unlike in the drawn boards.
        var rows = map.Split('/').Select(row => row.Split(' ')).ToArray();
        var table = new int[3, 3];
        for (var i = 0; i < 9; i++) table[i / 3, i % 3] = int.Parse(rows[i / 3][i % 3]);
        var search = new PathFind();
        // Steps go to the sides only, so every way has five cells, both ends included. A closed
        // goal or a closed row gives false and an empty list.
        Assert.Equal(way != "", search.AStarSearch(table, new(0, 0), new(2, 2)));
        Assert.Equal(way, string.Join(' ', search.astarPathList.Select(p => $"{p.row}_{p.col}")));
    }

    const string Legend = "L: { element: Lampe }, P: { element: PowerSupply }, C: { element: PowerSupply, obstacle: Pretzel }";

    [Fact]
    public void A_lamp_comes_on_once_lit_roads_lead_to_power()
    {
        // The supply at (0,0) touches both lamps, yet its pretzel keeps it from counting. The free
        // one is at (1,3), with (1,1) and (1,2) between.
        var board = new PlayedBoard("""
            L . . P
            C L . .
            """, Legend, targets: "Lampe: 2");
        var roads = board.Grid.lampRoads!;
        var seen = new List<string>();
        roads.LampCameOn += lamp => seen.Add($"lamp {lamp.row}_{lamp.col}");
        roads.RoadSwitched += (cell, on) => seen.Add($"{cell.row}_{cell.col} {(on ? "on" : "off")}");

        roads.CheckLightRoadLinked();
        Assert.Empty(seen);                                         // the one supply is covered, the other too far

        roads.LightRoad(1, 1, true);
        roads.LightRoad(1, 2, true, 2);                             // only marked
        Assert.Equal(["1_1 on"], seen);
        // Switches on the marked cell and announces the other lit one again.
        roads.CheckRoadLight();
        Assert.Equal(["1_1 on", "1_1 on", "1_2 on"], seen);

        seen.Clear();
        roads.CheckLightRoadLinked();
        roads.CheckLightRoadLinked();
        // Both lamps lie next to (1,1), so either could have taken the way; the one in row 0 gets
        // it.
        Assert.Equal(["lamp 0_1", "1_1 off", "1_2 off"], seen);     // the way is used up, and the other lamp stays dark
        Assert.Equal(1, board.Level.targets[0].numElim);
    }
}
