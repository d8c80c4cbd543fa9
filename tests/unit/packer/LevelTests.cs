public class LevelTests : PackerTest
{
    [Fact]
    public void Boards_are_drawn_from_the_upper_row()
    {
        Write("levels/b.yaml", """
            100001: { moves: 9, targets: { Jam: 0 }, colors: [Red, Blue, Pink], boards: [r b, b r], diff: "1:1000011;1000012" }
            """);
        Write("levels/a.yaml", """
            7:
              moves: 20
              targets: { Jelly Red: 12, Pretzel: 3 }
              colors: [Red, Blue, Green]
              legend:
                x: { element: Jelly Blue, obstacle: { type: Pretzel, hp: 2 }, dyeRug: Red }
                B: { element: { type: Bomb, subType: Square, color: Green } }
                s: { isShaft: true }
              board: |
                - s .
                x B r
              grid: { maxHoneyNum: 4, cameraRowCount: 9 }
              seed: { fishTargetFinder: {} }
            """);
        Assert.Empty(Pack());

        var levels = Entry("levels");
        Assert.Equal([7, 100001], levels.EnumerateArray().Select(l => l.GetProperty("id").GetInt32()));
        Assert.Equal("""[{"type":3,"subType":1,"color":1,"num":12},{"type":4,"subType":1,"color":0,"num":3}]""", levels[0].GetProperty("targets").GetRawText());
        Assert.Equal([1000011, 1000012], Entry("seeds_100001").EnumerateArray().Select(s => s.GetProperty("id").GetInt32()));

        var seed = Assert.Single(Entry("seeds_7").EnumerateArray());
        Assert.Equal(3, seed.GetProperty("initUnmatch").GetArrayLength());
        Assert.True(seed.TryGetProperty("fishTargetFinder", out _));
        var grid = seed.GetProperty("grids")[0];
        Assert.Equal((2, 3, 9, 4), (Number("rowSpan"), Number("colSpan"), Number("cameraRowCount"), Number("maxHoneyNum")));
        Assert.Equal(
        [
            """{"element":{"type":1,"color":2},"obstacle":{"type":1,"hp":2},"dyeRug":1,"generatorId":1}""",
            """{"element":{"type":2,"subType":3,"color":3},"generatorId":1}""",
            """{"element":{"type":1,"color":1}}""",
            "null",
            """{"isShaft":true}""",
            """{"element":{"type":1},"generatorId":1}""",
        ], grid.GetProperty("cells").EnumerateArray().Select(c => c.GetRawText()));

        int Number(string name) => grid.GetProperty(name).GetInt32();
    }

    [Theory]
    [InlineData("board: |\n    . .\n    . ?", 6, "'?' isn't in the legend")]
    [InlineData("board: |\n    . .\n    . . .", 6, "This row has 3 cells, the first one 2")]
    [InlineData("legend: { x: { element: Pretzel } }\n  board: x", 4, "belongs to another layer")]
    [InlineData("legend: { x: { element: { type: Jely } } }\n  board: x", 4, "'Jely' is unknown here")]
    [InlineData("bord: x", 4, "'bord' is unknown here")]
    [InlineData("moves: 3", 4, "'moves' is there twice")]
    [InlineData("diff: x", 1, "Level 5 has no 'board'")]
    public void Mistakes_are_told_with_their_line(string more, int line, string message)
    {
        Write("levels/a.yaml", $"5:\n  moves: 9\n  targets: {{ Jelly Red: 1 }}\n  {more}\n  colors: [Red, Blue, Green]");
        Assert.StartsWith($"levels/a.yaml({line}): error : ", Assert.Single(Pack()));
        Assert.Contains(message, Pack()[0]);
    }

    [Fact]
    public void Each_level_is_there_once()
    {
        const string level = "5: { moves: 1, targets: { Jelly Red: 1 }, colors: [Red, Blue, Green], board: . }";
        Write("levels/a.yaml", level);
        Write("levels/b.yaml", level);
        Assert.Contains("already made", Assert.Single(Pack()));
    }
}
