/// <summary>
/// Packs levels written as YAML and checks both the JSON that comes out and the errors that are
/// told. Write puts a file in place, Pack builds everything and returns its errors, and Entry then
/// reads a packed part: levels holds the list of levels, and seeds_ with a level's id holds its
/// boards. Some tests follow good levels into the output, down to the generators that let pieces
/// fall in; the theories feed one mistake at a time and expect exactly one error for it.
/// </summary>
public class LevelTests : PackerTest
{
    [Fact]
    public void Boards_are_drawn_from_the_upper_row()
    {
        Write("levels/b.yaml", """
            100001: { moves: 9, targets: { Jam: 0 }, colors: [Red, Blue, Pink], legend: { j: { Jam: true } }, boards: [r b j, j r b], diff: "1:1000011;1000012" }
            """);
        // In the drawing, - is no cell, . is a jelly without a fixed colour and r a red one; x, B
        // and s come from the legend. Capitals matter: B is the bomb here, while a small b, as in
        // b.yaml, needs no legend.
        Write("levels/a.yaml", """
            7:
              moves: 20
              targets: { Jelly Red: 12, Pretzel: 2 }
              colors: [Red, Blue, Green]
              legend:
                x: { element: Jelly Blue, obstacle: { type: Pretzel, hp: 2 }, dyeRug: Red }
                B: { element: { type: Bomb, subType: Square, color: Green } }
                s: { isShaft: true }
              board: |
                - s .
                x B r
              grid: { maxHoneyNum: 4, cameraRowCount: 9 }
              seed: { levelGenerator: {} }
            """);
        Assert.Empty(Pack());

        var levels = Entry("levels");
        Assert.Equal([7, 100001], levels.EnumerateArray().Select(l => l.GetProperty("id").GetInt32()));
        // A target without a colour, such as Pretzel, is written with color 0, not left without
        // the member.
        Assert.Equal("""[{"type":3,"subType":1,"color":1,"num":12},{"type":4,"subType":1,"color":0,"num":2,"blows":true}]""", levels[0].GetProperty("targets").GetRawText());
        // A board's id is the level's id times 10 plus its place counted from 1: 100001 * 10 + 1 =
        // 1000011. These are the ids that diff names.
        Assert.Equal([1000011, 1000012], Entry("seeds_100001").EnumerateArray().Select(s => s.GetProperty("id").GetInt32()));

        var seed = Assert.Single(Entry("seeds_7").EnumerateArray());
        Assert.Equal(3, seed.GetProperty("initUnmatch").GetArrayLength());
        // What seed holds is passed on to the packed board, even an empty levelGenerator.
        Assert.True(seed.TryGetProperty("levelGenerator", out _));
        var grid = seed.GetProperty("grids")[0];
        // rowSpan and colSpan are measured from the drawing, 2 lines of 3 cells; the other two
        // numbers are taken from grid.
        Assert.Equal((2, 3, 9, 4), (Number("rowSpan"), Number("colSpan"), Number("cameraRowCount"), Number("maxHoneyNum")));
        // Cells run from the lowest row up and from left to right, so the drawing's last line
        // comes first: x, B, r, then -, s and the dot. The topmost usable cell of each column gets
        // generatorId 1: over x there is no cell and over B only a shaft, while r has the dot
        // above it and gets none.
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
        // Single demands that a mistake gives one message and no others that merely follow from
        // it. Pack runs again below and has to tell the same.
        Assert.StartsWith($"levels/a.yaml({line}): error : ", Assert.Single(Pack()));
        Assert.Contains(message, Pack()[0]);
    }

    /// <summary>
    /// Each case breaks one rule while the rest of the level holds. Amounts are what a board can
    /// yield: one IceLayer with hp 2 gives 2, but a CuckooClock with hp 2 only 1. Drops count as
    /// well: a total of 4 CupCakes and 2 more in the queue make 6, one short of the 7 asked for.
    /// Level 5 has a single board, 51, so a diff that names 53 is told.
    /// </summary>
    [Theory]
    [InlineData("moves: 0", "Without a move")]
    [InlineData("board: |\n    - - -", "has no cell")]
    [InlineData("board: |\n    - . .\n    . . -", "nowhere are three cells in a row")]
    [InlineData("targets: { Waffle: 1 }", "asks for Waffle, but nothing")]
    [InlineData("targets: { Jelly Pink: 1 }", "asks for brick7, but nothing")]
    [InlineData("targets: { Honey: 3 }\n  legend: { H: { element: HoneyJar } }\n  board: . . H .", "asks for Honey, but no hit ever reaches it")]
    [InlineData("targets: { Cloud: 1 }\n  legend: { c: { element: Jelly, addition: Cloud } }\n  board: . . c", "asks for Cloud, but no hit ever reaches it")]
    [InlineData("targets: { Book: 1 }\n  legend: { b: { element: Book } }\n  board: . . . b", "asks for Book, but no hit ever reaches it")]
    [InlineData("targets: { Lollipop: 1 }\n  drops: { Lollipop: { weight: 9 } }", "asks for Lollipop, but no hit ever reaches it")]
    [InlineData("targets: { Lampe: 1 }\n  legend: { L: { element: Lampe }, P: { element: PowerSupply } }\n  board: |\n    . . . P\n    . . L .", "asks for Lampe, but it only comes on beside a PowerSupply")]
    [InlineData("targets: { Lampe: 2 }\n  legend: { L: { element: Lampe }, P: { element: PowerSupply } }\n  board: |\n    . . . L\n    . L . P", "asks for 2 of Lampe, but this board has only 1")]
    [InlineData("targets: { TrainCarriage: 1 }\n  legend: { T: { element: TrainCarriage } }\n  board: . . . T", "asks for TrainCarriage, but no train stands on rails")]
    [InlineData("legend: { C: { element: { type: Clock, subType: 1 } } }\n  board: . . C", "Clock in row 1, column 3 rings after the first move")]
    [InlineData("legend: { M: { element: { type: Lawnmower, hp: 9, direction: 1 } } }\n  board: . . . M", "Lawnmower in row 1, column 4 has no colour")]
    [InlineData("targets: { IceLayer: 4 }\n  legend: { i: { addition: { type: IceLayer, hp: 2 } } }\n  board: i . .", "asks for 4 of IceLayer, but this board has only 2")]
    [InlineData("targets: { CottonCandy: 4 }\n  legend: { f: { element: CottonCandy } }\n  board: |\n    f . .\n    . . .", "asks for 4 of CottonCandy, but this board has only 1")]
    [InlineData("targets: { CuckooClock: 2 }\n  legend: { C: { element: { type: CuckooClock, hp: 2 } } }\n  board: |\n    C . .\n    . . .", "but this board has only 1")]
    [InlineData("targets: { CupCake: 5 }\n  drops: { CupCake: { weight: 9, total: 4 } }", "but this board has only 4")]
    [InlineData("legend: { N: { element: MusicNote } }\n  board: N . .", "No exit lies below the MusicNote in row 1, column 1")]
    [InlineData("legend: { N: { element: MusicNote }, u: { element: Jelly, isExit: true } }\n  board: |\n    N . .\n    u u .", "can get stuck in row 2, column 3: it needs an exit")]
    [InlineData("legend: { K: { element: Key } }\n  board: . . . K", "keys, but no Door")]
    [InlineData("legend: { D: { element: { type: Door, hp: 2 } }, _: { }, K: { element: Key } }\n  board: |\n    . . . K\n    . _ _ .\n    . D _ .", "take 2 keys, but there are only 1")]
    [InlineData("legend: { L: { element: Lock Pink } }\n  board: |\n    . . .\n    L . .", "no Pink piece lies here or falls in")]
    [InlineData("legend: { l: { element: Jelly, obstacle: Chain Red } }\n  board: |\n    . . .\n    . l .", "Red Chain in row 2, column 2 hangs on no Lock")]
    [InlineData("legend: { U: { element: Umbrella }, _: { } }\n  board: |\n    . . . .\n    . _ _ .\n    . U _ .", "lacks Yellow and Purple")]
    [InlineData("legend: { m: { element: Jelly, collection: { type: Mice, direction: 1, rowSpan: 1, colSpan: 1 } } }\n  board: . . m", "column 3 has no MiceBox")]
    [InlineData("legend: { J: { element: JamJar } }\n  board: |\n    . . . -\n    . . . -\n    - - - J", "Nothing ever reaches the JamJar in row 3, column 4")]
    [InlineData("legend: { i: { addition: IceLayer, element: JamJar } }\n  board: |\n    . . .\n    . i .", "Nothing ever reaches")]
    [InlineData("legend: { c: { element: { type: Clock, subType: 5 }, obstacle: Pretzel } }\n  board: c . .", "clock under a pretzel")]
    [InlineData("legend: { c: { element: { type: Clock, subType: 30 } } }\n  board: c . .", "shows 30 never rings")]
    [InlineData("legend: { w: { element: EndlessWell } }\n  board: w w w", "blocked for good")]
    [InlineData("legend: { x: { generatorId: 2 } }\n  board: x . .", "no generator 2; the last one is 1")]
    [InlineData("legend: { x: { element: Jelly, isExitt: true } }\n  board: x . .", "never asks for 'isExitt'")]
    [InlineData("legend: { x: { conveyor: { inDirection: 1 } } }\n  board: x . .", "can't read this board")]
    [InlineData("diff: \"51;53\"", "no board '53'; there are 51")]
    [InlineData("legend: { T: { element: Jelly, addition: Tiles, collection: { type: ToyUnicorn, direction: 1, rowSpan: 1, colSpan: 3 } } }\n  board: T . .", "no picture of a ToyUnicorn of 1 x 3 cells")]
    [InlineData("legend: { T: { element: Jelly, addition: Tiles, collection: { type: ToyUnicorn, direction: 1, rowSpan: 1, colSpan: 2 } } }\n  board: T . .", "Nothing hides all of the ToyUnicorn in row 1, column 1")]
    [InlineData("legend: { T: { element: Jelly, addition: Tiles, collection: { type: ToyUnicorn, direction: 1, rowSpan: 1, colSpan: 2 } }, t: { element: Jelly, addition: Tiles } }\n  board: T T t", "Another toy lies on the ToyUnicorn")]
    [InlineData("drops: { Pretzel: { weight: 5 } }", "Only pieces fall in")]
    [InlineData("drops: { CupCake: { every: 2, onBoard: 5 } }", "'onBoard' says nothing without 'weight' or 'keep'")]
    [InlineData("drops: { CupCake: { total: 5 } }", "needs a 'weight'")]
    [InlineData("drops: { Jelly Pink: { whenDone: 5 } }", "none of the level's colours")]
    [InlineData("drops: { Jelly Blue: { whenDone: 5 } }", "Blue Jelly comes less often when enough is collected, but the level doesn't ask for it")]
    [InlineData("drops: { CupCake: { keep: 2 } }", "CupCake is kept on the board, but the level doesn't ask for it")]
    [InlineData("targets: { CupCake: 7 }\n  drops: { CupCake: { every: 2, total: 4 }, queue: [2 CupCake, 5 Jelly] }", "but this board has only 6")]
    [InlineData("drops: { Gift: { weight: 5 } }", "Nothing ever comes out of the gifts")]
    [InlineData("gifts: [Square]", "no gifts out of which")]
    [InlineData("fish: { first: CupCake }", "no fish that could prefer")]
    [InlineData("fish: { first: CupCake }\n  drops: { Fish: { weight: 5 } }", "Fish can't prefer CupCake")]
    [InlineData("fish: { first: Tiles }", "'Tiles' is neither")]
    public void What_nobody_could_play_or_win_is_told(string own, string message)
    {
        // These members make a level without faults, so the one message can come only from own.
        // The board needs its three cells in a row, or it would be told itself.
        var members = new Dictionary<string, string> { ["moves"] = "9", ["targets"] = "{ Jelly Red: 1 }", ["colors"] = "[Red, Blue, Green]", ["board"] = ". . ." };
        // Only members that own doesn't set are added, since a second one would be told as being
        // there twice. The search is plain text and minds capitals, so onBoard: inside a drop
        // isn't taken for board:.
        var missing = members.Where(m => !own.Contains(m.Key + ":")).Select(m => $"\n  {m.Key}: {m.Value}");
        Write("levels/a.yaml", $"5:\n  {own}{string.Concat(missing)}");
        Assert.Contains(message, Assert.Single(Pack()));
    }

    [Fact]
    public void Other_pieces_fall_in_beside_the_jellies()
    {
        // 99 CupCakes may be asked for because their drop has no total. Fish ends at 12, which
        // just covers its target.
        Write("levels/a.yaml", """
            5:
              moves: 9
              targets: { Fish Red: 12, CupCake: 99 }
              colors: [Red, Blue, Green]
              drops: { Fish: { weight: 60, onBoard: 3, total: 12 }, CupCake: { weight: 40 } }
              board: . . .
            """);
        Assert.Empty(Pack());
        var generators = Assert.Single(Entry("seeds_5").EnumerateArray()).GetProperty("itemGeneratorManager");
        // onBoard becomes maxLimit and total becomes maxSpawnTotal. The limits are written once
        // for Fish and not per colour; CupCake sets neither and gets no entry.
        Assert.Equal("""[{"element":{"type":102},"maxLimit":3,"maxSpawnTotal":12}]""",
            generators.GetProperty("itemGenerators")[0].GetProperty("geneConditionDefault").GetRawText());
        // A weight is shared among the level's colours: 60 for Fish over three colours gives 20
        // each. CupCake has no colour, printed as 0 here, and keeps its 40. Jellies get 1000 per
        // colour without being named in drops.
        Assert.Equal("1 1 1000, 1 2 1000, 1 3 1000, 102 1 20, 102 2 20, 102 3 20, 3 0 40", string.Join(", ", generators.GetProperty("weightedItems").EnumerateArray().Select(w =>
            $"{w.GetProperty("element").GetProperty("type")} {(w.GetProperty("element").TryGetProperty("color", out var color) ? color.GetInt32() : 0)} {w.GetProperty("weight")}")));
    }

    /// <summary>
    /// No drop here has a weight, so CupCake can be collected only if keep counts as a way to fall
    /// in.
    /// </summary>
    [Fact]
    public void What_comes_by_a_rule_counts()
    {
        // CupCake and Jelly Red have to be among the targets, because keep and whenDone are
        // refused for pieces that the level doesn't ask for.
        Write("levels/a.yaml", """
            5:
              moves: 9
              targets: { CupCake: 9, Jelly Red: 20, RedCarpet: 30 }
              colors: [Red, Blue, Green]
              drops: { CupCake: { keep: 2, onBoard: 4 }, Fish: { every: 3, total: 5 }, RedCarpetRolls: { keep: 2 }, Jelly Red: { whenDone: 30 }, queue: [Fish Blue, 2 Jelly], pairs: 4 }
              board: . . .
            """);
        Assert.Empty(Pack());
        var manager = Assert.Single(Entry("seeds_5").EnumerateArray()).GetProperty("itemGeneratorManager");
        // A drop with every: 3 starts with a countdown of 3 and has equal shortest and longest
        // intervals, so its distance is fixed, with one piece per round. keep and onBoard become
        // minOnBoard and maxOnBoard. The queue is spelled out piece by piece: 2 Jelly makes two
        // entries without a colour.
        Assert.Equal("""
            {"generatorID":1,"geneConditionDefault":[{"element":{"type":1,"color":1},"reductionRate":30}],"geneRedCarpetRolls":true,"geneConditionPresetQueue":{"presetQueue":[{"type":102,"color":2},{"type":1},{"type":1}],"cycleTimes":1},"geneConditionRound":[{"element":{"type":102},"maxSpawnPerRound":1,"initCountDown":[3],"minInterval":3,"maxInterval":3,"maxSpawnTotal":5}],"geneConditionKeep":[{"element":{"type":3},"minOnBoard":2,"maxOnBoard":4}]}
            """, manager.GetProperty("itemGenerators")[0].GetRawText());
        // Some rules end up on the manager and not in its generator: keep: 2 for RedCarpetRolls
        // gives a minRedCarpetOnBoard of 20, and pairs: 4 becomes the interval of multiDrop.
        Assert.Equal((20, true, 4), (manager.GetProperty("minRedCarpetOnBoard").GetInt32(), manager.GetProperty("continuesRedCarpetRollsStop").GetBoolean(), manager.GetProperty("multiDrop").GetProperty("minInterval").GetInt32()));
    }

    /// <summary>What has only two numbers drawn on it would show a wrong one.</summary>
    [Theory]
    [InlineData(3, null)]
    [InlineData(4, "Nobody has drawn AddStep like this: AddStep_4")]
    public void Each_piece_has_a_look(int moves, string? fault)
    {
        // The skins listed here are all that count as drawn. The jellies of the three colours have
        // theirs, so only AddStep is in question, with pictures for 3 and 5.
        Write("skeletons/board/pieces.yaml", "Board/Elements: { slots: { body: ~ }, skins: { AddStep_3: {}, AddStep_5: {}, brick1_0: {}, brick2_0: {}, brick3_0: {} } }");
        // moves goes into subType, and the skin is looked up as AddStep_ with that number:
        // AddStep_3 is found, AddStep_4 isn't.
        Write("levels/a.yaml", $"5: {{ moves: 1, targets: {{ AddStep: 1 }}, colors: [Red, Blue, Green], legend: {{ m: {{ element: {{ type: AddStep, subType: {moves} }} }} }}, board: . . m }}");
        // The small skeleton file may cause errors of its own, so only those that mention levels
        // are looked at.
        var errors = Pack().Where(static error => error.Contains("levels"));
        if (fault == null) Assert.Empty(errors);
        else Assert.Contains(fault, Assert.Single(errors));
    }

    /// <summary>Levels hold the numbers of the game's own names: they can't stay when those change.</summary>
    [Fact]
    public void Levels_follow_the_code_of_the_game() => Assert.Contains($"{typeof(Brisklume.ElementType).Module.ModuleVersionId}", new Packer.Levels().Code);

    [Fact]
    public void Each_level_is_there_once()
    {
        // Both files hold the same text, so even an equal copy is told: the id decides, not the
        // content.
        const string level = "5: { moves: 1, targets: { Jelly Red: 1 }, colors: [Red, Blue, Green], board: . . . }";
        Write("levels/a.yaml", level);
        Write("levels/b.yaml", level);
        Assert.Contains("already made", Assert.Single(Pack()));
    }
}
