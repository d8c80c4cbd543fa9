/*
 * Hits blockers in chosen ways and compares the board with a drawing of what should be left. Board
 * builds a closed board from a drawing and the shared Legend, Rows reads it back in the same
 * letters, and Plays does a whole round of this with and without views. Tests that depend on time
 * use Step themselves and look in between, so their step counts belong to the pace of the game.
 * Rows of the board count from the bottom: (0, 0) is the first letter of a drawing's last line.
 */
using BoardTests;
using Brisklume;

namespace PieceTests;

/// <summary>Blockers that take several hits, or answer them in their own way.</summary>
public class BlowTests : ContentTest
{
    const string Legend = """
        S: { element: TrainStation }, L: { element: { type: Lamp, hp: 2 } }, l: { element: { type: Lamp, hp: 1 } },
        U: { element: { type: Umbrella, subType: 1 } }, T: { element: { type: Table, hp: 3 } }, M: { element: ColorCopier }, W: { element: EndlessWell },
        3: { element: { type: Statue, hp: 3 } }, 2: { element: { type: Statue, hp: 2 } }, 1: { element: { type: Statue, hp: 1 } }, F: { element: Fairy },
        R: { element: MarkedJelly Red }, B: { element: MarkedJelly Blue }, X: { element: { type: Bomb, subType: Square } }, C: { element: CupCake }, s: { element: { type: Stone, hp: 2 } },
        t: { element: { type: Stone, hp: 1 } }, m: { element: Mushroom }
        """;

    /// <summary>
    /// The target asks for far more jellies than a board holds, so a level doesn't end by itself
    /// unless a test gives its own targets.
    /// </summary>
    static PlayedBoard Board(string drawing, string targets = "Jelly Pink: 9999", string more = "") => PlayedBoard.Closed(drawing, Legend, targets, more);

    /// <summary>
    /// Leaves out the line that a closed board writes above the drawn rows, and the explanations at
    /// the end, which have a '='.
    /// </summary>
    static string Rows(PlayedBoard board) => string.Join('\n', board.ToString().Split('\n').Skip(1).TakeWhile(static line => !line.Contains('=')));

    /// <summary>The same with and without views, and afterwards all is seen that is there, and nothing else.</summary>
    void Plays(string before, string after, ElimSource source, params (int Row, int Col)[] hits)
    {
        // First the bare rules, then the same with views, so that a fault of the views shows up
        // apart from one of the rules.
        foreach (var watched in new[] { false, true })
        {
            var board = Board(before);
            var view = watched ? board.Watch() : null;
            foreach (var hit in hits)
            {
                board.Hit(source, hit);
                Step(2);
            }
            board.Settle();
            // Gives the views time to end their animations before leftovers are looked for.
            Step(240);
            Assert.Equal(after, Rows(board));
            // A view is left over when the cell at its piece's position no longer holds that
            // piece. Without views there is nothing to compare.
            Assert.Equal([], view?.items.Keys.OfType<ElementModel>().Where(e => board.Grid.GetCellAt(e.position)?.element != e) ?? []);
            Assert.Empty(Errors);
        }
    }

    // ---- lamps

    /// <summary>All or none. One that the level has half broken dies by itself, and doesn't set off the others.</summary>
    [Theory]
    [InlineData("L r L b", "_ r _ b", 0, 2)]
    [InlineData("L r L b", "_ r _ b", 0, 0, 2, 0)]
    [InlineData("L r l b", "_ r _ b", 2, 0)]
    public void Lamps_go_when_all_are_on(string before, string after, params int[] columns) =>
        Plays(before, after, ElimSource.Bomb, Array.ConvertAll(columns, static col => (0, col)));

    [Fact]
    public void A_lamp_that_is_on_waits_for_the_others()
    {
        var board = Board("L r L b");
        board.Hit(ElimSource.Bomb, (0, 0));
        board.Settle();
        board.Hit(ElimSource.Bomb, (0, 0));
        board.Settle();
        // The first hit turns the lamp on and takes it from 2 to 1; the second one changes nothing
        // while the other lamp is off.
        Assert.Equal([1, 2], new[] { 0, 2 }.Select(col => board[0, col].element!.hp));
    }

    /// <summary>From the one that was hit last, and anew with the next hit. The round waits for the farthest, wherever it stands.</summary>
    [Fact]
    public void Lamps_go_from_the_last_hit_outwards()
    {
        var board = Board("L r b g y L r L", "Lamp: 3");
        board.Hit(ElimSource.Bomb, (0, 0), (0, 5));
        Step(30);
        board.Hit(ElimSource.Bomb, (0, 7));
        Step(20);
        board.Hit(ElimSource.Umbrella, (0, 7));
        var gone = new Dictionary<int, int>();
        // Ends when all three are gone. Should the round come to rest too early, the check of
        // isStable ends it instead.
        for (var step = 1; gone.Count < 3; step++)
        {
            Step();
            Assert.False(PlayedBoard.Engine.isStable);
            foreach (var col in new[] { 0, 5, 7 })
                if (!board[0, col].HasElement) gone.TryAdd(col, step);
        }
        // The last hit was in column 7. From there each cell of distance costs 3 steps: 36, then
        // 36 + 2 * 3 = 42 for column 5 and 36 + 7 * 3 = 57 for column 0. One step more or less is
        // allowed.
        Assert.Equal([(0, 57), (5, 42), (7, 36)], gone.OrderBy(static g => g.Key).Select(static g => (g.Key, g.Value)), (a, b) => a.Item1 == b.Item1 && Math.Abs(a.Item2 - b.Item2) <= 1);
        Assert.True(board.Level.isComplete);
    }

    // ---- umbrellas

    const string Garden = """
        r b s s s s
        b s _ _ s s
        g s U _ s s
        s s s s s s
        """;

    /// <summary>Only what it lacks counts, and blasts don't harm it.</summary>
    [Fact]
    public void An_umbrella_takes_each_colour_once()
    {
        var board = Board(Garden);
        var umbrella = board[1, 2].element!;
        // The second red is no longer missing and purple is none of its colours, so only two of
        // the four count, and 5 - 2 = 3 hp remain.
        foreach (var color in new[] { ElementColor.Red, ElementColor.Red, ElementColor.Purple, ElementColor.Blue })
        {
            PlayedBoard.Engine.EliminateCell(board[1, 2], ElimSource.Side, origin: new(color, new(1, 1)));
            Step(2);
        }
        board.Hit(ElimSource.Bomb, (1, 2));
        board.Settle();
        Assert.Equal([ElementColor.Red, ElementColor.Blue], umbrella.umbrellaColorsGot);
        Assert.Equal(3, umbrella.hp);
    }

    /// <summary>Fireworks bring what is missing. With the last colour it opens and clears the board ring by ring, up to the farthest edge.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_full_umbrella_clears_rings_around_it(bool watched)
    {
        var board = Board(Garden, "Umbrella: 1");
        if (watched) board.Watch();
        for (var i = 0; i < 5; i++)
        {
            Assert.Equal(5 - i, board[1, 2].element!.hp);
            board.Hit(ElimSource.FireWork, (1, 2));
            // No steps after the fifth hit, because the counts below start from the moment it
            // opens.
            if (i < 4) Step(2);
        }
        Assert.False(board[1, 2].HasElement);
        // It has left its four cells, but the first ring isn't reached yet.
        Step(124);
        Assert.Equal("r b s s s s\nb s _ _ s s\ng s _ _ s s\ns s s s s s", Rows(board));
        Step(4);
        // The first ring: jellies beside it go, and stones lose one of their two hits, s to t.
        Assert.Equal("r _ t t t s\nb t _ _ t s\ng t _ _ t s\ns t t t t s", Rows(board));
        Step(12);
        // The second ring takes in the outer columns. The stones of the first ring are not hit
        // again.
        Assert.Equal("_ _ t t t t\n_ t _ _ t t\n_ t _ _ t t\nt t t t t t", Rows(board));
        board.Settle();
        Step(240);
        Assert.True(board.Level.isComplete);
        Assert.Empty(Errors);
    }

    // ---- tables, statues, wells

    [Fact]
    public void A_table_loses_a_plate_with_each_hit() => Plays("_ _ r\nT _ b", "_ _ _\n_ r b", ElimSource.Bomb, (0, 0), (1, 1), (0, 1));

    [Fact]
    public void Only_blasts_break_a_statue()
    {
        Plays("3 2 1 r", "2 1 _ r", ElimSource.Bomb, (0, 0), (0, 1), (0, 2));
        Plays("3 2 1 r", "3 2 1 r", ElimSource.Side, (0, 0), (0, 1), (0, 2));
    }

    [Fact]
    public void A_well_never_breaks() => Plays("W r F", "W r F", ElimSource.Bomb, (0, 0), (0, 0), (0, 2));

    /// <summary>Each match that reaches across it costs a plank one hit. What stands beside the match stays as it is.</summary>
    [Fact]
    public void A_plank_breaks_under_matches()
    {
        var board = Board("r g\nr y\nb r", more: "grid: { borders: { 1: { 0: { isSteady: false, hp: 1 }, 2: { isSteady: false, hp: 1 } }, 3: { 0: { isSteady: false, hp: 2 } } } }");
        Assert.True(board.Swap(0, 0, 0, 1));
        board.Settle();
        // The swap makes three reds in column 0, across (1, 0) and (3, 0). The first had one hit
        // and is gone, the second goes from 2 to 1, and (1, 2) in the other column keeps its 1.
        Assert.Equal([null, 1, 1], new[] { (1, 0), (1, 2), (3, 0) }.Select(key => board.Grid.GetBorder(key.Item1, key.Item2)?.Hp));
    }

    // ---- mirrors

    /// <summary>Three reds go below them. A blast breaks one like any other piece; what has no colour of a jelly does nothing.</summary>
    [Fact]
    public void A_mirror_takes_the_colour_of_a_match()
    {
        foreach (var watched in new[] { false, true })
        {
            var board = Board("M M b M\nr r g y\nb g r y");
            if (watched) board.Watch();
            Assert.True(board.Swap(1, 2, 0, 2));
            board.Settle();
            Step(60);
            // The mirrors above the match turn red and fall into the places it left, and the blue
            // jelly falls beside them. The fourth mirror stood over a yellow one outside the match
            // and stays.
            Assert.Equal("_ _ _ M\nr r b y\nb g g y", Rows(board));
            Assert.Empty(Errors);
        }
        Plays("M r b", "_ r b", ElimSource.Bomb, (0, 0));
        var unmoved = Board("M r b");
        PlayedBoard.Engine.EliminateCell(unmoved[0, 0], ElimSource.Side, origin: new(ElementColor.None, new(0, 1)));
        PlayedBoard.Engine.EliminateCell(unmoved[0, 0], ElimSource.Side, origin: new(ElementColor.MushroomColor, new(0, 1)));
        unmoved.Settle();
        Assert.Equal("M r b", Rows(unmoved));
    }

    // ---- the rest

    [Fact]
    public void A_marked_jelly_counts_twice()
    {
        var board = Board("R B r", "Jelly Red: 5, MarkedJelly: 5");
        board.Watch();
        board.Hit(ElimSource.Bomb, (0, 0), (0, 1));
        board.Settle();
        // The red one counts for both targets, the blue one only as marked: 5 - 1 = 4 and 5 - 2 =
        // 3.
        Assert.Equal([4, 3], board.Level.targets.Select(static t => t.GetRemainNum()));
        Assert.Empty(Errors);
    }

    /// <summary>
    /// It takes two neighbours: above and below come first, and the one on the right steps in where
    /// a cake stands in the way. The cell given to the command, on the left, is left alone. When
    /// only one neighbour can be had, the mushroom itself gets subType 2.
    /// </summary>
    [Theory]
    [InlineData("b r b\nb m r\ng r b", "b m b\nb m r\ng m b", 0)]
    [InlineData("b C b\nb m r\ng r b", "b C b\nb m m\ng m b", 0)]
    [InlineData("b C b\nb m r\ng C b", "b C b\nb m m\ng C b", 2)]
    public void A_mushroom_splits_into_what_is_beside_it(string before, string after, int itself)
    {
        var board = Board(before);
        PlayedBoard.Engine.AddCommand(new MushroomSplitCmd(board[1, 1], board[1, 0]));
        // Read without a step in between: the command changes the board at once.
        Assert.Equal(after, Rows(board));
        Assert.Equal(itself, board[1, 1].element!.subType);
    }

    /// <summary>Special pieces stay.</summary>
    [Fact]
    public void What_lies_over_a_thing_that_was_found_is_blasted()
    {
        var board = Board("s X s\ns s s", more: "grid: { collections: [{ type: 2, direction: 1, row: 0, col: 0, rowSpan: 2, colSpan: 2, occurrence: 1 }] }");
        PlayedBoard.Engine.OnCleanCollectionModel(board.Grid.collections[0]);
        PlayedBoard.Engine.isStable = false;
        board.Settle();
        // The thing covers the four cells on the left. Their stones lose one hit each, and the
        // stones in the last column are whole, so the special piece did not go off.
        Assert.Equal("t X s\nt t s", Rows(board));
    }

    /// <summary>The next level gets the same things, and they are as good as new.</summary>
    [Fact]
    public void A_level_can_be_left_while_things_break()
    {
        // Leaves at ten moments, from step 3 to step 219, to meet the different animations
        // halfway.
        for (var steps = 3; steps < 220; steps += 24)
        {
            var board = Board("_ _ _ _ L M\nU _ T _ 3 R", "Umbrella: 1, Table: 1, Lamp: 1, Statue: 1");
            var view = board.Watch();
            T ViewAt<T>(int col) where T : Element => (T)view.GetElement(board[0, col].element)!;
            // From the second round on these views may have been used before, so they must show
            // all three plates and five empty medals again.
            Assert.Equal(3, ViewAt<ElementTable>(2).plates.Count(static plate => plate.Object.ActiveSelf && plate.Object.LocalPosition.Z > -0.01f));
            Assert.Equal(5, ViewAt<ElementUmbrellaView>(0).medals.Count(static medal => medal.Object.ActiveSelf && medal.Object.LocalPosition.Length() > 0.5f && medal.Current()!.Animation == "empty"));
            // Five hits, because the umbrella needs one for each of its colours.
            for (var i = 0; i < 5; i++) board.Hit(ElimSource.FireWork, (0, 0), (0, 2), (1, 4), (0, 4), (0, 5), (1, 5));
            Step(steps);
            board.Leave();
            PlayedBoard.CheckPools();
        }
        Assert.Empty(Errors);
    }

    /// <summary>Half a cell before the edge she begins to fade, and is gone just behind it.</summary>
    [Theory]
    [InlineData(4.5f, 1)]
    [InlineData(5, 0.1667f)]
    [InlineData(5.2f, 0)]
    public void The_fairy_fades_at_the_edge_of_the_board(float x, float alpha) =>
        Assert.Equal(alpha, GridBorder.AlphaAt(new(x, 1, 0), new(0, 0), new(5, 4), 1, 0.1f), 0.001f);

    [Fact]
    public void The_fairy_cheers_and_worries()
    {
        var board = Board("F r b g y");
        var fairy = board.Watch().GetShip()!;
        string Shown() => fairy.anim!.Current()!.Animation;
        Assert.Equal("still", Shown());
        PlayedBoard.Engine.CheckFairy();
        Assert.Equal("happy", Shown());
        Step(120);
        // Cheering ends by itself and she goes back to 'still'.
        Assert.Equal("still", Shown());
        board.Level.moves = 5;
        // With five moves left, the end of a round makes her worry.
        fairy.OnRoundEnded();
        Assert.Equal("worried", Shown());
    }
}
