/*
 * Checks the pieces that act when a round with a swap has ended: safes, cuckoo clocks, countdown
 * clocks, dye rugs, curtains and telephones. A test draws a row of them between a ceiling of
 * stations and a fixed bottom row, marks a swap as done and lets the board settle, which runs
 * their turns. Results are read as redrawn rows, as the seconds taken, or as the animations shown.
 * Telephones share a ringing order kept by the grid, and countdown clocks can end the level, so
 * those tests also look at the grid and the level controller.
 */
using BoardTests;
using Brisklume;

namespace PieceTests;

/// <summary>Blockers that take a turn after every move.</summary>
public class TurnTests : ContentTest
{
    /// <summary>
    /// A letter stands for a piece together with its state, so a turn shows up as another letter: s
    /// and o are the two states of a safe, C and c a cuckoo clock with 2 hits or 1 left, u and U an
    /// open and a closed curtain.
    /// </summary>
    const string Legend = """
        S: { element: TrainStation }, C: { element: { type: CuckooClock, hp: 2 } }, c: { element: { type: CuckooClock, hp: 1 } },
        s: { element: Alternater }, o: { element: { type: Alternater, subType: 1 } }, O: { element: { type: Alternater, subType: 1 }, obstacle: Chain Red },
        1: { element: { type: Clock, color: Red, subType: 1 } }, 2: { element: { type: Clock, color: Red, subType: 2 } }, 3: { element: { type: Clock, color: Red, subType: 3 } },
        A: { element: { type: Clock, color: Blue, subType: 10 } }, 9: { element: { type: Clock, color: Blue, subType: 9 } },
        B: { element: { type: Clock, color: Red, subType: 3 }, obstacle: Chain Red },
        R: { element: Jelly Red, dyeRug: 1 }, G: { element: Jelly Green, dyeRug: 1 }, F: { element: Fish Green, dyeRug: 1 }, f: { element: Fish Red, dyeRug: 1 },
        W: { element: Stone, dyeRug: 1 }, M: { element: Mushroom, dyeRug: 1 }, P: { element: Jelly Green, dyeRug: 1, obstacle: Pretzel },
        u: { element: Jelly Blue, curtain: { isOpen: true } }, U: { element: Jelly Blue, curtain: { isOpen: false } },
        t: { element: { type: Telephone, subType: 1 } }, v: { element: { type: Telephone, subType: 2 } }, w: { element: { type: Telephone, subType: 3 } }
        """;

    /// <summary>Nothing falls in from above, and there is always a move left.</summary>
    static PlayedBoard Board(string drawing, string more = "") => new($"S S S S S\n{drawing}\nr r g r b", Legend, more: more);

    /// <summary>
    /// Drops the stations and the bottom row that Board adds, so that only the drawn rows are
    /// compared.
    /// </summary>
    static string Rows(PlayedBoard board) => string.Join('\n', board.ToString().Split('\n')[1..^1]);

    /// <summary>The player has made a move, and the board has settled. The seconds of the blockers' turns.</summary>
    static float EndOfRound(PlayedBoard board)
    {
        // The blockers' turn belongs to a round in which the player has swapped. The flag has to
        // be set by hand here, since no swap is made, and before the board settles.
        PlayedBoard.Engine.round.isSwapDoneThisRound = true;
        PlayedBoard.Engine.isStable = false;
        return board.Settle();
    }

    /// <summary>Open safes close and closed ones open, but for one in chains. A cuckoo clock stays open for a round. Rugs dye what matches.</summary>
    [Theory]
    [InlineData("s o O g b", "o s O g b", "s o O g b")]
    [InlineData("C c y g b", "C c y g b", "C C y g b")]
    [InlineData("A 3 B g b", "9 2 B g b")]
    [InlineData("G y F W P", "R y f W P", "R y f W P")]
    [InlineData("M r r g b", "M r r g b")]
    [InlineData("y b b g b\ny g g b y\nu y b g y", "y b b g b\ny g g b y\nU y b g y", "y b b g b\ny g g b y\nu y b g y")]
    public void They_change_after_a_move(string before, params string[] after)
    {
        var board = Board(before);
        // Each expected drawing is one more move on the same board. The cuckoo clock needs two: c
        // is still c after the first and back to C after the second.
        foreach (var expected in after)
        {
            EndOfRound(board);
            Assert.Equal(expected, Rows(board));
        }
        Assert.Empty(Errors);
    }

    /// <summary>Three reds go below them: a closed safe holds and opens afterwards, an open one breaks. A cuckoo clock stands two hits.</summary>
    [Theory]
    [InlineData("s o O g b", "_ _ O _ b\no _ g g b")]
    [InlineData("C c C g b", "c _ c _ b\n_ _ g g b")]
    [InlineData("v t w g b", "t _ t _ b\n_ _ g g b")]
    public void They_are_hit_from_the_side(string before, string after)
    {
        var board = Board(before);
        // The bottom row r r g r b becomes r r r g b, so the match lies under columns 0 to 2.
        Assert.True(board.Swap(0, 2, 0, 3));
        board.Settle();
        // The bottom row is compared too, because pieces fall: the safe from column 0 ends there,
        // and the g of column 3 slides in under column 2. The cuckoo clocks and telephones stay
        // where they are.
        Assert.Equal(after, string.Join('\n', board.ToString().Split('\n').Skip(1)));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Telephones_ring_in_turn_and_only_the_one_that_rings_breaks()
    {
        var board = Board("v t w g b");
        var rings = "";
        for (var i = 0; i < 4; i++)
        {
            // Single throws unless exactly one telephone can be broken, so this also checks that
            // there are never two ringing, or none.
            rings += Enumerable.Range(0, 3).Single(col => !board[1, col].element!.isInvincible);
            EndOfRound(board);
        }
        // The call goes by subType, not by column: 1 is in column 1, 2 in column 0, 3 in column 2,
        // and then it starts again with column 1.
        Assert.Equal("1021", rings);

        // After four turns column 0 is ringing, so it is the only one of the three that the bombs
        // break.
        for (var col = 0; col < 3; col++) PlayedBoard.Engine.EliminateCell(board[1, col], ElimSource.Bomb);
        EndOfRound(board);
        Assert.Equal("_ t t g b", Rows(board));
        // The call has passed on once, to subType 3. Had both the break and the end of the round
        // passed it on, it would be back at column 1.
        Assert.True(board.Grid.IsCurrentTelephone(board[1, 2].element));

        // A mallet breaks the silent one. The last one rings on, and takes no time.
        PlayedBoard.Engine.UseProps(PropsType.Spoon, board[1, 1]);
        board.Settle();
        Assert.Equal("_ _ t g b", Rows(board));
        Assert.Single(board.Grid.telephoneSorted);
        Assert.InRange(EndOfRound(board), 0, 0.4f);
        Assert.True(board.Grid.IsCurrentTelephone(board[1, 2].element));
    }

    [Fact]
    public void A_mallet_that_ends_a_call_lets_the_next_telephone_ring()
    {
        var board = Board("t v g g b");
        // No swap is marked here, so the call must pass on because the ringing telephone broke,
        // not because a round ended.
        PlayedBoard.Engine.UseProps(PropsType.Spoon, board[1, 0]);
        board.Settle();
        Assert.True(board.Grid.IsCurrentTelephone(board[1, 1].element));
    }

    /// <summary>Bought moves let the clocks go on, also those in chains, and their faces show the right number whatever it is.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(7)]
    public void The_level_is_lost_when_a_clock_rings(int bought)
    {
        var board = Board("1 B 9 g b");
        var (level, view) = (LevelController.current!, board.Watch());
        // The 1 runs down to 0, the 9 to 8, and the B in chains stays at 3. The time taken
        // includes the ringing clock.
        Assert.InRange(EndOfRound(board), 1.8f, 1.9f);
        Assert.Equal((LevelFailReason.ClockTimeUp, LevelPlayStep.Ended), (level.LevelFailState, level.PlayStep));

        var offer = new AddMovesData(1, 0, bought, []);
        // The purchase is confirmed first and the dialog hidden afterwards. Only then can the
        // board settle and the level be Playing again.
        level.OnConfirmAddFive(offer);
        level.OnAddFiveLevelHide(offer);
        board.Settle();
        // With 5 bought the clocks show 5, 8 and 13, with 7 they show 7, 10 and 15, so that both
        // one and two digits are covered.
        int[] expected = [bought, 3 + bought, 8 + bought];
        for (var col = 0; col < 3; col++)
        {
            var clock = board[1, col].element!;
            var face = view.GetElement(clock)!.ClockNumber!;
            // A face has one slot for a single digit and a pair for two digits. Which one is
            // active decides where the number is read.
            var shown = face.dan.Object.Active ? face.dan.Skin : face.fu1.Skin + face.fu2.Skin;
            Assert.Equal((expected[col], $"{expected[col]}"), (clock.subType, shown));
        }
        Assert.Equal((LevelFailReason.None, LevelPlayStep.Playing), (level.LevelFailState, level.PlayStep));
        Assert.Empty(Errors);
    }

    /// <summary>What is seen over two moves, and that it comes to rest after each.</summary>
    [Theory]
    [InlineData("s y b g b", "safe_still safe_open safe_still safe_close safe_still")]
    [InlineData("c y b g b", "still close still")]
    [InlineData("t v b g b", "still_2 strike_2 still_1 strike_1 still_2")]
    [InlineData("A y b g b", "still change still change still")]
    [InlineData("G y b g b", "still explode bomb still explode bomb still")]
    [InlineData("y y b g b\ny b g b y\nu b y g y", "still_2 close still_1 open still_2")]
    public void Their_turns_are_seen(string drawing, string expected)
    {
        var board = Board(drawing);
        var view = board.Watch();
        var cell = board[1, 0];
        // A cell with a curtain is judged by the curtain and not by the jelly behind it. The cast
        // gives both views a common type.
        var skeleton = (view.GetCurtain(cell.curtain) ?? (ItemView?)view.GetElement(cell.element))!.anim!;
        var seen = new List<string> { skeleton.Current()!.Animation };
        for (var round = 0; round < 2; round++)
        {
            // The round is started as in EndOfRound but stepped by hand, since settling in one go
            // would hide the animations in between.
            PlayedBoard.Engine.round.isSwapDoneThisRound = true;
            PlayedBoard.Engine.isStable = false;
            // The count is fixed, so the last animation recorded is also what is shown at rest
            // before the next round begins.
            for (var i = 0; i < 150; i++)
            {
                Step();
                // Steps without an animation and repeats are skipped, so a change is noted once
                // however long it is shown.
                if (skeleton.Current()?.Animation is { } now && now != seen[^1]) seen.Add(now);
            }
        }
        Assert.Equal(expected, string.Join(' ', seen));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Nobody_calls_before_the_level_has_begun()
    {
        var board = Board("t v b g b");
        var level = LevelController.current!;
        // The step must be set before Watch creates the views, so that the first animation is the
        // silent one, still_1, although this telephone is first in turn.
        level.PlayStep = LevelPlayStep.Start;
        var skeleton = board.Watch().GetElement(board[1, 0].element)!.anim!;
        Assert.Equal("still_1", skeleton.Current()!.Animation);
        level.LevelDoStart();
        board.Settle();
        Assert.Equal("still_2", skeleton.Current()!.Animation);
    }
}
