/// <summary>Places are drawn: # is an obstacle, everything within the drawing is ground.</summary>
public sealed class GroundTests : StageTest
{
    /// <summary>
    /// Each # becomes a unit square whose upper left corner is its column and row, so the one in
    /// ".#" spans x 1 to 2 and y 0 to 1. The outline takes its width from the first row alone, so
    /// rows must be equally long.
    /// </summary>
    static Ground Draw(string drawing)
    {
        var rows = drawing.Split('\n', StringSplitOptions.TrimEntries);
        var obstacles = new List<Vector2[]>();
        for (var y = 0; y < rows.Length; y++)
            for (var x = 0; x < rows[y].Length; x++)
                if (rows[y][x] == '#') obstacles.Add([new(x, y), new(x + 1, y), new(x + 1, y + 1), new(x, y + 1)]);
        var o = new SceneObject("ground");
        // Asleep until outline and obstacles are set, so the ground wakes with its full shape.
        o.SetActive(false);
        var ground = o.Add<Ground>();
        ground.Outline = [new(0, 0), new(rows[0].Length, 0), new(rows[0].Length, rows.Length), new(0, rows.Length)];
        ground.Obstacles = [.. obstacles];
        o.SetActive(true);
        return ground;
    }

    [Theory]
    [InlineData("....\n....\n....", 3.61, "straight over an empty floor")]
    [InlineData(".....\n.###.\n.....", 5.12, "around the end of a wall")]
    [InlineData(".#...\n.#.#.\n...#.", 6.57, "through a bend")]
    public void The_way_is_the_shortest(string drawing, double expected, string why)
    {
        var ground = Draw(drawing);
        // From the middle of the first cell to the middle of the last column in the third row. For
        // the wall the way bends at (4, 1): 3.54 + 1.58 = 5.12.
        var (from, to) = (new Vector2(0.5f, 0.5f), new Vector2(drawing.IndexOf('\n') - 0.5f, 2.5f));
        var way = new List<Vector2>();
        Assert.True(ground.FindWay(from, to, way), why);
        var (length, at) = (0f, from);
        foreach (var corner in way)
        {
            // Right length alone isn't enough: each leg must be free of obstacles, too.
            Assert.True(ground.Sees(at, corner));
            length += Vector2.Distance(at, corner);
            at = corner;
        }
        Assert.Equal(expected, length, 0.05);
    }

    /// <summary>
    /// The wall fills column 2 in all three rows and touches the outline at both ends, which leaves
    /// no gap.
    /// </summary>
    [Fact]
    public void There_is_no_way_through_a_wall() => Assert.False(Draw("..#..\n..#..\n..#..").FindWay(new(0.5f, 1.4f), new(4.5f, 1.2f), []));

    /// <summary>Two rooms whose wall is part of the outline, with a step up in the second one.</summary>
    [Fact]
    public void A_walker_goes_round_the_wall_and_up_the_step()
    {
        var o = new SceneObject("ground");
        o.SetActive(false);
        var ground = o.Add<Ground>();
        // The notch from x 3 to 3.2 is the wall; the rooms meet only above y 3.
        ground.Outline = [new(0, 0), new(3, 0), new(3, 3), new(3.2f, 3), new(3.2f, 0), new(6, 0), new(6, 4), new(0, 4)];
        ground.Levels = [new() { Corners = [new(4, 0), new(6, 0), new(6, 4), new(4, 4)], Height = 0.5f }];
        o.SetActive(true);
        var walker = new SceneObject("walker") { Position = new(1, 0, 1) }.Add<GroundAgent>();
        walker.Speed = 2;
        walker.WalkTo(new(5, 0, 1));
        var length = walker.RemainingDistance;
        Assert.InRange(length, 5.6, 6);
        // About 5.72 long at speed 2 and 60 steps a second: 171 whole steps, during which the
        // walker must keep its pace. The three steps after the loop let it arrive.
        for (var i = 0; i < (int)(length / 2 * 60); i++)
        {
            Step();
            Assert.True(ground.IsFree(new(walker.Object.Position.X, walker.Object.Position.Z)));
            Assert.Equal(2, new Vector2(walker.Velocity.X, walker.Velocity.Z).Length(), 0.3);
        }
        Step(3);
        Assert.Equal((new Vector3(5, 0.5f, 1), false), (walker.Object.Position, walker.IsWalking));
    }

    [Fact]
    public void Who_stands_in_a_table_leaves_it_first()
    {
        Draw(".....\n.###.\n.....");
        var walker = new SceneObject("walker") { Position = new(2.5f, 0, 1.6f) }.Add<GroundAgent>();
        walker.WalkTo(new(2.5f, 0, 0.3f));
        // Leaving by the nearer edge at y 2 and going round costs about 4.6; straight through the
        // table it would be 1.3.
        Assert.InRange(walker.RemainingDistance, 4, 5.5);
        Step(400);
        Assert.Equal(new(2.5f, 0, 0.3f), walker.Object.Position);
    }
}
