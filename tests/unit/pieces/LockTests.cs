/*
 * Plays buttons, locks with chains and keys with doors, where a hit on one piece changes others
 * that are tied to it. Plays draws a board, hits cells, lets everything settle and compares the
 * rows; theories call it without and with views, and both runs must end alike. Other tests count
 * single steps, so there the order of hits and steps is part of the check. Row 0 is the bottom
 * line of a drawing.
 */
using BoardTests;
using Brisklume;

namespace PieceTests;

/// <summary>What a key, a lock or a thread holds.</summary>
public class LockTests : ContentTest
{
    /// <summary>
    /// Some letters are states of the same piece: D is a door with hp 2 and turns into F, hp 1,
    /// after one key. Buttons 1 and 4 share a group, while 5 differs by its subType.
    /// </summary>
    const string Legend = """
        1: { element: { type: Button, hp: 1 } }, 4: { element: { type: Button, hp: 4 } }, 5: { element: { type: Button, hp: 3, subType: 1 } },
        x: { element: { type: Button, hp: 2 }, obstacle: { type: Pretzel, hp: 2 } }, S: { element: TrainStation },
        L: { element: Lock Red }, B: { element: Lock Blue }, c: { element: Stone, obstacle: Chain Red }, d: { element: CupCake, obstacle: Chain Blue }, s: { element: Stone },
        C: { obstacle: Chain Red },
        D: { element: { type: Door, hp: 2, subType: 2 } }, F: { element: { type: Door, hp: 1, subType: 2 } }, E: { element: { type: Door, hp: 1, subType: 1 } },
        G: { element: { type: Door, hp: 1 }, obstacle: { type: Pretzel, hp: 2 } }, K: { element: Key Red }, X: { element: { type: Bomb, subType: Color } }
        """;

    static PlayedBoard Board(string drawing, string targets = "Jelly Pink: 9999") => PlayedBoard.Closed(drawing, Legend, targets);

    /// <summary>The same with and without views, of which none is left that shows nothing.</summary>
    void Plays(bool watched, string before, string after, params (int Row, int Col)[] hits)
    {
        var board = Board(before);
        var view = watched ? board.Watch() : null;
        board.Hit(hits);
        board.Settle();
        // Three more seconds let views that outlast the settling finish before leftovers are
        // looked for.
        Step(180);
        Assert.Equal(after, board.Rows);
        // A view is left over if the cell at its element's position holds something else or
        // nothing. Without views the list is empty and the check passes.
        Assert.Equal([], view?.items.Keys.OfType<ElementModel>().Where(e => board.Grid.GetCellAt(e.position)?.element != e) ?? []);
        Assert.Empty(Errors);
    }

    // ---- buttons

    /// <summary>However many hits the others still stand. Another group stays, and so does what lies under an obstacle.</summary>
    [Theory]
    [InlineData("1 4 4 5", "_ _ _ 5")]
    [InlineData("1 r 4 x", "_ r _ x")]
    [InlineData("1 5 5 r", "_ 5 5 r")]
    public void A_button_takes_its_group_along(string before, string after)
    {
        Plays(false, before, after, (0, 0));
        Plays(true, before, after, (0, 0));
    }

    [Fact]
    public void Buttons_go_ring_by_ring_and_nothing_hits_them_meanwhile()
    {
        var board = Board("4 4 1 4 4", "Button: 9");
        var lines = board.Watch().buttonLines;
        Assert.Equal(4, lines.Count);
        board.Hit((0, 2));
        Assert.Equal(2, lines.Count);
        Step(9);
        // These buttons are already due, so the hits must change nothing: they neither go sooner
        // nor count twice. The inner pair falls by step 12 and the outer pair by step 22, and five
        // buttons bring the target from 9 to 4.
        board.Hit((0, 1), (0, 4));
        Assert.Equal("4 4 _ 4 4", board.Rows);
        Step(3);
        Assert.Equal("4 _ _ _ 4", board.Rows);
        Assert.Empty(lines);
        Step(10);
        Assert.Equal("_ _ _ _ _", board.Rows);
        Assert.Equal(4, board.Level.targets[0].GetRemainNum());
        Assert.All(board.Grid.cells[0], cell => Assert.False(cell!.isAllowReceive));
    }

    // ---- chains

    /// <summary>As the lesson says.</summary>
    [Fact]
    public void A_blast_opens_a_padlock_too()
    {
        var board = Board("L c c r");
        board.Hit(ElimSource.Bomb, (0, 0));
        board.Settle();
        Assert.Equal("_ s s r", board.Rows);
    }

    /// <summary>A chain that hangs on two locks needs both. What lay under it is free then.</summary>
    [Theory]
    [InlineData("L c c r", "_ s s r", 0)]
    [InlineData("L c d B", "_ s d B", 0)]
    [InlineData("L c c L", "_ c c L", 0)]
    [InlineData("L c c L", "_ s s _", 0, 3)]
    [InlineData("c L c\nc r c\nc c c", "s _ s\ns r s\ns s s", 1)]
    public void A_lock_lets_go_of_its_chains(string before, string after, params int[] locks)
    {
        // The numbers are columns; the row is the count of line breaks, which is the top row. For
        // the board of three lines that gives row 2.
        var hits = Array.ConvertAll(locks, col => (before.Count(c => c == '\n'), col));
        Plays(false, before, after, hits);
        Plays(true, before, after, hits);
    }

    [Fact]
    public void Pieces_come_into_an_empty_cell_once_its_chain_is_gone()
    {
        var board = new PlayedBoard("r b\nC L", Legend);
        board.Hit((0, 1));
        // The hit alone does not remove the chain; that happens while the engine steps, and r can
        // drop in only afterwards.
        Assert.True(board[0, 0].HasChain);
        board.Settle();
        Assert.True(board[0, 0] is { HasChain: false, HasElement: true });
    }

    // ---- keys

    /// <summary>The door with the lower number gets its keys first. For what is left there is no door.</summary>
    [Theory]
    [InlineData("_ _ K _ _\nD _ K E _", "_ _ _ _ _\nF _ _ _ _", 2)]
    [InlineData("_ _ K _ _\nF _ K E _", "_ _ _ _ _\n_ _ _ _ _", 2)]
    [InlineData("_ _ K _ _\nD _ K E _", "_ _ _ _ _\nD _ K _ _", 1)]
    [InlineData("_ _ K\nE _ K", "_ _ _\n_ _ _", 2)]
    public void Keys_open_one_door_after_the_other(string before, string after, int keys)
    {
        (int, int)[] hits = [.. new[] { (0, 2), (1, 2) }.Take(keys)];
        // The bottom key is hit first. In the first case E, with subType 1, uses up one key and D,
        // with subType 2, gets the other and ends as F.
        Plays(false, before, after, hits);
        Plays(true, before, after, hits);
    }

    [Fact]
    public void A_door_opens_when_its_key_is_there_and_stays_closed_to_pieces_for_as_long_as_it_shows()
    {
        var board = Board("_ _ r b K\nE _ b r b", "Door: 1");
        board.Hit((1, 4));
        Step(66);
        Assert.True(board[0, 0].HasElement);
        Assert.False(board.Level.isComplete);
        PlayedBoard.Until(() => !board[0, 0].HasElement, 0.3f);
        Assert.True(board.Level.isComplete);
        // The door has left the model and the level is complete, but its cells stay shut for about
        // 120 steps, two seconds: still closed after 118, open after 123. Cell (1, 1) shows that
        // this holds beyond the door's own cell (0, 0).
        Step(118);
        Assert.True(board[1, 1].isForbidReceive);
        Step(5);
        Assert.False(board[1, 1].isForbidReceive);
    }

    /// <summary>No other key would come.</summary>
    [Fact]
    public void A_key_finds_its_way_under_what_lies_over_the_door()
    {
        var board = Board("_ _ r b K\nG _ b r b", "Door: 1");
        board.Hit((1, 4));
        board.Settle();
        Assert.True(board.Level.isComplete);
        Assert.NotNull(board[0, 0].obstacle);
    }

    [Fact]
    public void A_key_that_is_swapped_with_a_colour_bomb_flies_as_well()
    {
        var board = Board("_ _ r g K\nE _ b y X");
        Assert.True(board.Swap(0, 4, 1, 4));
        board.Settle();
        // The key is red, so the bomb takes r as well. Then g slides from (1, 3) into the emptied
        // (0, 4).
        Assert.Equal("_ _ _ _ _\n_ _ b y g", board.Rows);
    }

    /// <summary>Otherwise the other one could never be opened.</summary>
    [Fact]
    public void A_door_that_the_mallet_has_opened_takes_no_key()
    {
        var board = Board("_ _ _ _ _\nD _ K E _");
        PlayedBoard.Engine.UseProps(PropsType.Spoon, board[0, 3]);
        board.Settle();
        // E has the lower number and would be served first. If it still claimed the key, D would
        // keep hp 2 and not be drawn as F.
        board.Hit((0, 2));
        board.Settle();
        Assert.Equal("_ _ _ _ _\nF _ _ _ _", board.Rows);
    }

    /// <summary>What lies there by then is none of its business.</summary>
    [Fact]
    public void A_key_to_a_door_that_is_gone_hits_nothing()
    {
        var board = Board("_ _ r\nE _ K");
        board.Hit((0, 2), (0, 0));
        // Put in by hand while the key is on its way to (0, 0), where the second hit has just
        // removed the door. The jelly must outlive the key's arrival.
        var jelly = ElementModel.CreateJelly(ElementColor.Blue);
        jelly.SetPosition(0, 0);
        board[0, 0].AddElement(jelly);
        board.Settle();
        Assert.Equal("_ _ _\nb _ r", board.Rows);
    }

    /// <summary>The next level gets the same doors and keys, and they are as good as new.</summary>
    [Fact]
    public void A_level_can_be_left_while_things_open()
    {
        for (var steps = 5; steps < 300; steps += 23)
        {
            var board = Board("_ _ K _ _ L c\nD _ K E _ 1 4", "Door: 2");
            var view = board.Watch();
            // Two padlocks for D and one for E, in every round. A view reused from the round
            // before with a padlock still open would lower the sum.
            Assert.Equal(3, view.items.Where(i => i.Key is ElementModel { type: ElementType.Door }).Sum(i => ((ElementDoor)i.Value).doorLock.Count(padlock => padlock.Object.ActiveSelf)));
            board.Hit((0, 2), (1, 2), (0, 5), (1, 5));
            Step(steps);
            board.Leave();
            PlayedBoard.CheckPools();
        }
        Assert.Empty(Errors);
    }

    /// <summary>Each is seen to open its own padlock.</summary>
    [Fact]
    public void Keys_to_one_door_keep_apart()
    {
        var flights = new KeyFlights();
        // Each answer depends on the flights asked for before: 1.6 comes too close to 1.5 and is
        // moved to 1.9. Time counts too, for after 19 steps, 0.317 seconds, the same request of 1
        // gives 0.617 instead of 0.3.
        Assert.Equal([1.5f, 1.9f, 0.3f], new[] { 1.5f, 1.6f, 1 }.Select(flights.CorrectFlyTime), (a, b) => MathF.Abs(a - b) < 0.001f);
        Step(19);
        Assert.Equal(0.617f, flights.CorrectFlyTime(1), 0.001f);
    }
}
