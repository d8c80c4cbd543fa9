using BoardTests;
using Brisklume;

namespace PieceTests;

/// <summary>What leaves the board, rises, floats or runs by itself.</summary>
public class MoverTests : StageTest
{
    const string Legend = """
        S: { element: TrainStation }, W: { element: Waffle }, "|": { isShaft: true },
        N: { element: MusicNote }, O: { element: MusicNote, obstacle: Bubble, isExit: true }, P: { element: MusicNote, obstacle: Pretzel, isExit: true }, e: { isExit: true },
        c: { element: Climber Red }, C: { element: Climber Blue }, t: { element: Climber Red, obstacle: Pretzel },
        i: { element: Jelly Red, teleId: 1 }, I: { element: Climber Red, teleId: 1 }, x: { element: Jelly Red, teleId: 2 }, X: { element: Climber Red, teleId: 2 },
        j: { element: BubbleNozzle }, J: { element: { type: BubbleNozzle, hp: 100 } }, R: { element: Jelly Red, obstacle: Bubble }, B: { element: Jelly Blue, obstacle: Bubble },
        f: { element: Jelly Red, nozzle: { position: 3 } }, F: { element: Jelly Blue, nozzle: { position: 3 } }
        """;

    /// <summary>Nothing falls in from above.</summary>
    static PlayedBoard Board(string drawing, string targets = "Jelly Pink: 9999") =>
        new(string.Join(' ', Enumerable.Repeat('S', drawing.Split('\n')[0].Split(' ').Length)) + "\n" + drawing, Legend, targets);

    static string Rows(PlayedBoard board) => string.Join('\n', board.ToString().Split('\n').Skip(1));

    /// <summary>A bubble around it pops; what holds it fast keeps it.</summary>
    [Theory]
    [InlineData("W N W\nW N W\nW e W", "W _ W\nW _ W\nW e W", 2)]
    [InlineData("W N W\nW r W\nW O W", "W _ W\nW N W\nW 1 W\n1 = JellyRed on Exit", 1)]
    [InlineData("W N W\nW P W", "W N W\nW P W", 0)]
    public void Notes_leave_through_exits(string before, string after, int left)
    {
        var board = Board(before, "MusicNote: 9");
        PlayedBoard.Engine.isStable = false;
        board.Settle();
        Assert.Equal(after, Rows(board));
        Assert.Equal(left, board.Level.targets[0].numElim);
        Assert.Empty(Errors);
    }

    static void EndRound(PlayedBoard board)
    {
        PlayedBoard.Engine.round.isSwapDoneThisRound = true;
        PlayedBoard.Engine.isStable = false;
        board.Settle();
    }

    /// <summary>A board below a wall, into which nothing falls either.</summary>
    static PlayedBoard Walled(string drawing, string more = "")
    {
        var rows = drawing.Split('\n');
        var walls = string.Join(", ", Enumerable.Range(0, rows[0].Split(' ').Length).Select(col => $"\"{2 * col}\": {{ isSteady: true }}"));
        return new(drawing, Legend, more: $"grid: {{ {more} borders: {{ \"{2 * rows.Length - 1}\": {{ {walls} }} }} }}");
    }

    [Theory]
    [InlineData("r\nc\nW", "c\nr\nW")]
    [InlineData("r\nc\nC\nW", "c\nC\nr\nW")]
    [InlineData("r\n|\nc", "c\n|\nr")]
    [InlineData("i -\n- X", "I -\n- x")]
    [InlineData("c\nC\nb", "_\nC\nb")]
    [InlineData("W\nc", "W\nc")]
    [InlineData("r\nt", "r\nt")]
    public void Balloons_rise_after_a_move_and_leave_at_the_top(string before, string after)
    {
        var board = Walled(before);
        EndRound(board);
        Assert.Equal(after, board.ToString());
        Assert.Empty(Errors);
    }

    /// <summary>Three for each nozzle; two nozzles may aim at the same piece.</summary>
    [Theory]
    [InlineData("J r b W", "j R B W")]
    [InlineData("J r J", "j R j")]
    [InlineData("J W c", "j W c")]
    public void Nozzles_wrap_pieces_into_bubbles(string before, string after)
    {
        var board = Board(before);
        PlayedBoard.Engine.isStable = false;
        board.Settle();
        Assert.Equal(after, Rows(board));
        Assert.False(board[0, 0].element!.isReadyToTrigger);
        Assert.Empty(Errors);
    }

    /// <summary>As many as the board may have at once.</summary>
    [Fact]
    public void Nozzles_beside_the_board_push_bubbles_in()
    {
        var board = Walled("W W\nf F\nF f", "maxActiveBubbleNum: 3,");
        var bubbles = board.Grid.cells.SelectMany(static row => row).Where(static cell => cell!.HasBubble);
        EndRound(board);
        Assert.Equal(3, bubbles.Count());
        EndRound(board);
        Assert.Equal(3, bubbles.Count());
        Assert.Empty(Errors);
    }
}
