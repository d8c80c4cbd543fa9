using BoardTests;
using Brisklume;

namespace PieceTests;

/// <summary>What leaves the board, rises, floats or runs by itself.</summary>
public class MoverTests : StageTest
{
    const string Legend = """
        S: { element: TrainStation }, W: { element: Waffle },
        N: { element: MusicNote }, O: { element: MusicNote, obstacle: Bubble, isExit: true }, P: { element: MusicNote, obstacle: Pretzel, isExit: true }, e: { isExit: true }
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
}
