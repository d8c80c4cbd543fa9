/*
 * Checks which cells the target finders choose for fish and fireworks, and which finders a level
 * sets up. Most tests build a board from a drawing, prepare a finder and turn its priorities into
 * text through `Priorities`, where a dash means that a cell is not wanted. The last test reads the
 * finder lists that the engine holds once a board has been built.
 */
using BoardTests;
using Brisklume;

namespace PieceTests;

/// <summary>Where fish and the missiles of fireworks want to fly to.</summary>
public class FinderTests : StageTest
{
    const string Legend = """
        x: { element: Jelly Red, obstacle: Pretzel }, t: { element: Jelly Red, addition: Tiles }, T: { element: Jelly Red, addition: Tiles, obstacle: Pretzel },
        M: { element: MarkedJelly Red }, W: { element: Waffle }, F: { element: FireWork }, N: { element: MusicNote },
        c: { element: { type: CuckooClock, hp: 1 } }, C: { element: { type: CuckooClock, hp: 2 } }, L: { element: { type: Lawnmower, color: Blue, hp: 9 } },
        K: { element: Key Red }, D: { element: Door }, P: { element: { type: PopcornBucket, hp: 3 } }, R: { element: RedCarpetRolls },
        a: { element: { type: AntiqueBox, hp: 1 }, collection: { type: Antique, direction: 1, rowSpan: 1, colSpan: 1 } },
        A: { element: { type: AntiqueBox, hp: 3 }, collection: { type: Antique, direction: 1, rowSpan: 1, colSpan: 1 } }, B: { element: AntiqueBox },
        e: { element: Jelly Blue, addition: IceLayer, collection: { type: ToyUnicorn, direction: 1, rowSpan: 1, colSpan: 1 } },
        i: { element: Jelly Blue, addition: IceLayer }, o: { element: Jelly Blue, addition: RedCarpet }, j: { element: Jelly Green, Jam: true },
        V: { element: TrainCarriage, roadNode: { entrySide: 8, exitSide: 16 } }, v: { element: TrainTicket }, E: { element: Jelly Green, isExit: true }
        """;

    /// <summary>
    /// Turns the short names of the test cases into finders, some of which need the level to look
    /// up its targets. An unknown name throws, so a misspelt case fails instead of testing nothing.
    /// </summary>
    static TargetFinder Make(string name, LevelModel level) => name switch
    {
        "Default" => new DefaultTargetFinder(),
        "CollectElement" => new CollectElementFinder(level, true),
        "CollectObstacle" => new CollectObstacleFinder(level, true),
        "CollectAddition" => new CollectAdditionFinder(level, false),
        "CuckooClock" => new CuckooClockFinder(level),
        "LawnmowerJelly" => new LawnmowerJellyFinder(),
        "DoorKey" => new DoorKeyFinder(),
        "TrainTicket" => new TrainTicketFinder(),
        "Bear" => new BearFinder(),
        "Envelope" => new EnvelopeFinder(),
        "PopcornBucket" => new PopcornBucketFinder(),
        "RedCarpetRolls" => new RedCarpetRollsFinder(),
        "Mice" => new CertainItemsFinder(eType: ElementType.AntiqueBox, cType: CollectionType.Antique),
        _ => throw new ArgumentException(name),
    };

    [Theory]
    [InlineData("Default", "r F W M x", "- - 400 400 400")]
    [InlineData("CollectElement", "r b M x", "903 - 903 -", "Jelly Red: 3")]
    [InlineData("CollectElement", "r b M W", "- - 999 -", "MarkedJelly: 150")]
    [InlineData("CollectObstacle", "r x", "- 902", "Pretzel: 2")]
    [InlineData("CollectAddition", "r t T", "- 900 -", "Tiles: 5")]
    [InlineData("CuckooClock", "r c C", "- 901 900", "CuckooClock: 2")]
    [InlineData("CuckooClock", "r c C", "- - -")]
    [InlineData("LawnmowerJelly", "r b L", "- 900 -")]
    [InlineData("DoorKey", "K r _ _\nr b D _", "900 - - -")]
    [InlineData("DoorKey", "K r", "- -")]
    [InlineData("TrainTicket", "V r v", "- - 900")]
    [InlineData("TrainTicket", "r v", "- -")]
    [InlineData("Bear", "a A B", "900 899 -")]
    [InlineData("Envelope", "e i", "900 -")]
    [InlineData("PopcornBucket", "P r b", "900 - -")]
    [InlineData("PopcornBucket", "P p b", "899 - -")]
    [InlineData("RedCarpetRolls", "R r b", "900 - -")]
    [InlineData("RedCarpetRolls", "R o r", "890 - -")]
    [InlineData("Mice", "a r B", "500 - -")]
    public void Each_finder_wants_what_it_is_for(string finder, string drawing, string wanted, string targets = "Jelly Pink: 9")
    {
        // With `CollectElement` and `CollectObstacle` the amount still wanted is added to 900: 3
        // gives 903 and 2 gives 902, but 150 gives no more than 999. `CollectAddition`, made with
        // false, stays at 900 although 5 are wanted. The default target leaves cuckoo clocks out,
        // which is why the same drawing yields nothing without its own target.
        var board = new PlayedBoard(drawing, Legend, targets);
        var made = Make(finder, board.Level);
        made.Setup();
        // Only the top row is compared. Lower rows just set the scene, such as the door that makes
        // the key worth fetching.
        Assert.Equal(wanted, Priorities(made, board, board.Grid.rowSpan - 1));
    }

    /// <summary>
    /// Holes and priorities of zero or less both become a dash. `fish` is the cell a flight starts
    /// from, and matters to finders that judge by what the fish would carry.
    /// </summary>
    static string Priorities(TargetFinder finder, PlayedBoard board, int row, CellModel? fish = null) => string.Join(" ",
        board.Grid.cells[row].Select(cell => cell != null && finder.GetCellPriority(cell, fish) is > 0 and var priority ? $"{priority}" : "-"));

    [Fact]
    public void Cells_are_looked_for_from_the_top_row_down()
    {
        var board = new PlayedBoard("r W b\nW r W", Legend);
        // Three waffles are on the board but two are asked for, so the search takes the one in the
        // upper row, then the leftmost below it, and leaves out column 2. When nothing matches,
        // the result is null and not an empty list, as the next check shows.
        Assert.Equal([board[1, 1], board[0, 0]], Engine.GetActiveCells(board.Grid, ElementType.Waffle, ElementColor.None, false, 2));
        Assert.Null(Engine.GetActiveCells(board.Grid, ElementType.Jelly, ElementColor.Green, false, 2));
    }

    [Fact]
    public void Fish_carry_jam_to_where_there_is_none()
    {
        var board = new PlayedBoard("j r j b", Legend);
        var finder = new SprawlJamFinder();
        // The first fish starts on jam, so both cells without jam are wanted. The second starts on
        // a clean cell, has nothing to carry and wants none.
        Assert.Equal("- 900 - 900", Priorities(finder, board, 0, board[0, 0]));
        Assert.Equal("- - - -", Priorities(finder, board, 0, board[0, 1]));
    }

    /// <summary>The first piece below a note that something can be done about comes before the rest of its way.</summary>
    [Theory]
    [InlineData("""
        r N b
        b r g
        g b r
        r E b
        """, """
        - 900 -
        - 901 -
        - 900 -
        - 900 -
        """)]
    [InlineData("""
        r N b
        b - g
        E - r
        """, """
        - 900 -
        901 - -
        900 - -
        """)]
    [InlineData("r N b\nb r g", "- - -\n- - -")]
    public void Music_notes_have_their_way_to_an_exit_cleared(string drawing, string way)
    {
        // In the second drawing there are holes below the note, so its way bends to the left
        // column, and the 901 goes to the piece it would slide onto. Without an exit there is no
        // way and no cell is wanted.
        var board = new PlayedBoard(drawing, Legend);
        var finder = new ExitMusicNoteFinder();
        finder.Setup();
        // The rows are reversed because row 0 is at the bottom while the expected text starts at
        // the top. Raw strings take over the line endings of the source, so these are made uniform
        // before comparing.
        Assert.Equal(way.ReplaceLineEndings("\n"), string.Join("\n", Enumerable.Range(0, board.Grid.rowSpan).Reverse().Select(row => Priorities(finder, board, row))));
    }

    /// <summary>In the order in which they are asked.</summary>
    [Theory]
    [InlineData("Jelly Red: 5", "r", "", "CollectElement Default", "CollectElement LawnmowerJelly")]
    [InlineData("Jelly Red: 5", "r", "forcedElementType: 29, forcedObstacleType: 1", "CertainItems CertainItems CollectElement Default", "CollectElement LawnmowerJelly")]
    [InlineData("Waffle: 1, Jelly Purple: 5, Pretzel: 1, Tiles: 1, Jelly Red: 1", "P", "", "CollectElement CollectObstacle CollectAddition Default",
        "CollectElement PopcornBucket CollectObstacle CollectAddition LawnmowerJelly")]
    [InlineData("Door: 1, CuckooClock: 1, TrainCarriage: 1", "r", "", "Default", "DoorKey CuckooClock TrainTicket LawnmowerJelly")]
    [InlineData("RedCarpet: 3, MusicNote: 1", "R", "", "CollectAddition CertainItems ExitMusicNote Default",
        "CollectAddition CertainItems ExitMusicNote LawnmowerJelly RedCarpetRolls")]
    [InlineData("Mice: 1, Antique: 1, ToyUnicorn: 1", "r", "", "Default", "Envelope Bear CertainItems LawnmowerJelly")]
    public void The_targets_of_a_level_decide_who_is_asked(string targets, string drawing, string options, string fish, string fireWorks)
    {
        // Only the side effect counts: building the board fills the finder lists of
        // `Engine.Instance`. The forced types add two finders in front for fish and none for
        // fireworks, and three element targets in one level still share a single `CollectElement`.
        _ = new PlayedBoard(drawing, Legend, targets, more: $"seed: {{ fishTargetFinder: {{ {options} }} }}");
        Assert.Equal((fish, fireWorks), (Names(Engine.Instance.FishFinders), Names(Engine.Instance.FireWorkFinders)));

        // The longer ending has to go first; otherwise `DefaultTargetFinder` would become
        // "DefaultTarget" instead of "Default".
        static string Names(IEnumerable<TargetFinder> finders) => string.Join(" ", finders.Select(f => f.GetType().Name.Replace("TargetFinder", "").Replace("Finder", "")));
    }
}
