/*
 * Plays cotton candy on small drawn boards and checks when it spreads, how long a cell takes to
 * fill and where its drawing appears. A swap or a command sets things going, the engine behind
 * PlayedBoard is stepped until they are done, and then model, target counts and views are
 * compared. Commands added by hand are followed by isStable = false before the stepping starts.
 * Row 0 is the last line of a drawing.
 */
using System.Text.RegularExpressions;
using BoardTests;
using Brisklume;

namespace PieceTests;

/// <summary>Cotton candy takes one more cell after every move that has not harmed it.</summary>
public class FoamTests : ContentTest
{
    const string Legend = """
        f: { element: CottonCandy }, M: { element: CottonCandyCreator }, W: { element: { type: Waffle, hp: 6 } }, B: { element: { type: Bomb, subType: Horizontal } },
        P: { element: Jelly Red, obstacle: Pretzel }, I: { element: Jelly Green, addition: IceLayer }, F: { element: CottonCandy, addition: IceLayer }
        """;

    [Theory]
    [InlineData("B f . W", "B f f W")]          // a jelly rather than a bomb
    [InlineData("B f W .", "f f W .")]          // the bomb doesn't go off
    [InlineData("P f I .", "P f F .")]          // not what is held by something else
    [InlineData("W f P .", "W f P .")]
    [InlineData("M . W .", "M f W .")]          // where there is none left its machine throws some
    [InlineData(". M f W", ". M f W")]          // but only there
    public void Foam_grows_after_a_move(string before, string after)
    {
        var board = new PlayedBoard($"""
            r r g y
            b y r b
            W W W W
            {before}
            """, Legend, "Jelly Pink: 9999, CottonCandy: 0");
        // Swapping g with the r below it lines up three reds in the top row. The waffles lie
        // between that match and the tested row, so the match does not touch the foam.
        Assert.True(board.Swap(3, 2, 2, 2));
        board.Settle();
        Assert.Equal(after, Regex.Replace(board.ToString().Split('\n')[3], "[rgby]", "."));
        // The target starts at 0 and follows the foam on the board: "B f f W" must give 2, and an
        // iced F counts as well.
        Assert.Equal(after.Count(c => c is 'f' or 'F'), board.Level.targets[1].GetRemainNum());
        Assert.Empty(Errors);
    }

    [Fact]
    public void Foam_that_was_hit_does_not_grow()
    {
        var board = new PlayedBoard("""
            r r g y
            f b r f
            W W W g
            """, Legend, "CottonCandy: 0");
        Assert.True(board.Swap(2, 2, 1, 2));
        // The red match lies beside the left foam but not the right one. Waiting for 1 first shows
        // that the hit has landed; growth during Settle would bring the count back to 2.
        PlayedBoard.Until(() => board.Level.targets[0].GetRemainNum() == 1);
        board.Settle();
        Assert.Equal(1, board.Level.targets[0].GetRemainNum());
    }

    /// <summary>From several sides it meets halfway. Nobody has to watch for that, and whoever does sees the same.</summary>
    [Theory]
    [InlineData(". f .\n. r .\n. . .", 0.45f)]
    [InlineData(". f .\n. r f\n. . .", 0.45f)]
    [InlineData(". f .\n. r .\n. f .", 0.45f)]
    [InlineData(". f .\nf r f\n. . .", 0.2f)]
    [InlineData(". f .\nf r f\n. f .", 0.15f)]
    public void A_cell_fills_from_all_sides(string drawing, float seconds)
    {
        Assert.Equal(seconds, Fill(watched: false), 0.02f);
        Assert.Equal(seconds, Fill(watched: true), 0.02f);
        Assert.Empty(Errors);

        float Fill(bool watched)
        {
            var board = new PlayedBoard(drawing, Legend);
            var view = watched ? board.Watch() : null;
            // Fetched before the command runs, because afterwards the cell holds foam and no
            // longer leads to the jelly's view.
            var swallowed = view?.GetElement(board[1, 1].element);
            var (command, steps) = (new SprawlCottonCmd(board[1, 1]), 0);
            PlayedBoard.Engine.AddCommand(command);
            PlayedBoard.Engine.isStable = false;
            // Sixty steps make a second: 27 steps give 0.45 for one or two foamy neighbours, 12
            // give 0.2 for three and 9 give 0.15 for four.
            for (; !command.isDone; steps++) Step();
            Assert.True(board[1, 1].element!.isCottonCandy);
            if (view == null) return steps / 60f;

            Step();
            Assert.True(swallowed!.Object == null);
            Assert.Equal(board.Grid.cornerModel!.cornerItemID.Count, view.GetHolder(GridHolderType.Foams).Children.Count);
            return steps / 60f;
        }
    }

    [Fact]
    public void Foam_is_seen_also_where_the_camera_only_comes_later()
    {
        var board = new PlayedBoard("""
            . . . . f
            . . . . .
            """, Legend, more: "grid: { cameraRowCount: 2, cameraColCount: 3 }");
        Assert.NotNull(board.Watch().cornerItemGrid!.GetCornerView(new(1, 4)));
    }

    [Fact]
    public void Foam_on_a_belt_is_seen_where_it_goes()
    {
        var board = new PlayedBoard("""
            a c
            d e
            """, """
            a: { element: CottonCandy, conveyor: { outDirection: 4, inDirection: 1 } }, c: { element: Jelly, conveyor: { outDirection: 2, inDirection: 4 } },
            e: { element: Jelly, conveyor: { outDirection: 3, inDirection: 2 } }, d: { element: Jelly, conveyor: { outDirection: 1, inDirection: 3 } }
            """);
        var view = board.Watch();
        // Foam in cell (1, 0) has corner (2, 0) at its upper left. One move to the right puts it
        // into (1, 1), whose upper right corner is (2, 2).
        Assert.True(IsSeen(2, 0) && !IsSeen(2, 2));

        var command = new ConveyorMoveCmd(board.Grid.conveyorBelts!);
        PlayedBoard.Engine.AddCommand(command);
        PlayedBoard.Engine.isStable = false;
        PlayedBoard.Until(() => command.isDone, 1);
        Assert.True(IsSeen(2, 2) && !IsSeen(2, 0));

        bool IsSeen(int row, int col) => view.cornerItemGrid!.GetCornerView(new(row, col)) != null;
    }
}
