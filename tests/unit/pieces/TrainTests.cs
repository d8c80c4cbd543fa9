/*
 * Plays the train with the engine running: tickets are set on the model or matched on the board,
 * and the board settles before the result is read. The track is the bottom row, so its cells are
 * board[0, column], and carriages are compared by their columns with the head first. Collecting
 * the train is the goal of the level, which ties its arrival to the target's count and to the
 * level's completion.
 */
using BoardTests;
using Brisklume;

namespace PieceTests;

public class TrainTests : StageTest
{
    const string Legend = """
        T: { element: TrainCarriage, roadNode: { entrySide: 8, exitSide: 16 } },
        =: { element: Jelly, roadNode: { entrySide: 8, exitSide: 16 } },
        X: { element: Jelly, obstacle: { type: Pretzel, hp: 3 }, roadNode: { entrySide: 8, exitSide: 16 } },
        A: { element: TrainStation, roadNode: { entrySide: 8, exitSide: 16 } },
        k: { element: TrainTicket }
        """;

    static PlayedBoard Play(string track) => new($"""
        r b r b r b r b
        b r k r b r b r
        r b r r k r r b
        {track}
        """, Legend, "TrainCarriage: 1");

    /// <summary>
    /// Two carriages at the start of the track read "1 0", and after three rolls "4 3".
    /// </summary>
    static string Carriages(PlayedBoard board) => string.Join(' ', board.Grid.trainModel.trainCarriages.Select(static carriage => carriage.col));

    /// <summary>What was in the way lies behind it. Tickets that can't be used are lost.</summary>
    [Theory]
    [InlineData("T T = = = = = A", 3, "4 3")]
    [InlineData("T T = = X = = A", 5, "3 2")]
    public void It_rolls_one_cell_for_each_ticket_until_something_blocks_it(string track, int tickets, string expected)
    {
        var board = Play(track);
        // The jelly ahead of the head must be remembered before anything moves. Each roll puts
        // what was in front behind the last carriage, so this one ends in column 0.
        var (train, inTheWay) = (board.Grid.trainModel, board[0, 2].element);
        // In the second case the Pretzel at column 4 stops the head at 3: two of the five tickets
        // are used and the other three are lost.
        train.ticketCount = tickets;
        PlayedBoard.Engine.isStable = false;
        board.Settle();
        Assert.Equal((expected, 0), (Carriages(board), train.ticketCount));
        Assert.Same(inTheWay, board[0, 0].element);
        Assert.Empty(train.lockedCells);
        Assert.False(board[0, 0].isDropLocked);
        Assert.Empty(Errors);
    }

    [Fact]
    public void In_the_station_it_is_collected_once()
    {
        var board = Play("T T = = = = = A");
        board.Grid.trainModel.ticketCount = 9;
        PlayedBoard.Engine.isStable = false;
        PlayedBoard.Until(() => board.Level.isComplete);
        board.Settle();
        Assert.True(board.Grid.trainModel is { collected: true, IsActive: false, lockedCells.Count: 0 });
        // The two carriages count as one train. Column 6, where the head stopped before the
        // station, has been filled with a jelly again.
        Assert.Equal((1, "JellyBlue"[..5]), (board.Level.targets[0].numElim, board[0, 6].element!.name[..5]));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_ticket_that_is_matched_beside_brings_it_on()
    {
        var board = Play("T T = = = = = A");
        // Either swap lines up three reds in row 1 beside the ticket: the first in columns 4 to 6,
        // the second in 2 to 4.
        Assert.True(board.Swap(1, 3, 1, 4) || board.Swap(1, 4, 1, 5));
        board.Settle();
        Assert.NotEqual("1 0", Carriages(board));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_mallet_takes_the_whole_train()
    {
        var board = Play("T T = = = = = A");
        // The mallet hits only the head at column 1, yet the carriage at column 0 goes with it and
        // the target counts 1.
        PlayedBoard.Engine.UseProps(PropsType.Spoon, board[0, 1]);
        board.Settle();
        Assert.Equal(1, board.Level.targets[0].numElim);
        Assert.All(new[] { board[0, 0], board[0, 1] }, cell => Assert.NotEqual(ElementType.TrainCarriage, cell.element?.type));
        Assert.Empty(Errors);
    }
}
