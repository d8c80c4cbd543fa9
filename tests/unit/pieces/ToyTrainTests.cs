/*
 * Drives the train model directly on boards drawn from a line of letters and a legend. The model
 * finds its track and carriages from the drawing, and the tests then spend tickets on it or look
 * at the order it has found. Rolling swaps the contents of cells and locks them, and the locks
 * stay until they are cleared explicitly.
 */
using BoardTests;

namespace PieceTests;

public class ToyTrainTests : StageTest
{
    const string Track = "roadNode: { entrySide: 8, exitSide: 16 }";

    const string Legend = $$"""
        T: { element: TrainCarriage, {{Track}} }, S: { element: TrainStation, {{Track}} }, 1: { element: Jelly Red, {{Track}} },
        2: { element: Jelly Blue, {{Track}} }, x: { element: Jelly Green, obstacle: Pretzel, {{Track}} }, W: { element: Waffle, {{Track}} }, =: { {{Track}} }
        """;

    /// <summary>What was in its way is behind it then.</summary>
    [Theory]
    [InlineData("T T 1 2 = = S", 2, "r b T T _ _ S", false)]
    [InlineData("T T 1 2 = = S", 9, "r b _ _ T T S", true)]
    [InlineData("T T 1 x = = S", 9, "r T T x _ _ S", false)]
    [InlineData("T T W = = = S", 9, "T T W _ _ _ S", false)]
    public void A_train_rolls_a_cell_for_each_ticket_until_something_blocks_it(string before, int tickets, string after, bool arrives)
    {
        var board = new DrawnBoard(before, Legend);
        var train = board.Grid.trainModel;
        train.ticketCount = tickets;
        // Each call rolls one cell and returns false once the train can't go on. With 9 tickets
        // and a Pretzel two cells ahead of the head it rolls once, and the unused tickets are gone
        // as well.
        while (train.MoveTrainFordwardOneCell()) { }
        board.ShouldBe(after);
        Assert.Equal((arrives, 0), (train.win, train.ticketCount));
        // Carriages and their cells are parallel lists, so both must be shifted together on each
        // roll.
        Assert.Equal(train.trainCarriages, train.trainCarriagesCells.Select(cell => cell.element));

        // While it is on its way, nothing falls there.
        Assert.All(train.lockedCells, cell => Assert.True(cell.isReciveLocked && cell.isDropLocked));
        // Once the locks are gone, a cell may receive only if it is empty.
        train.ClearLockedCells();
        Assert.All(board.Grid.cells[0], cell => Assert.Equal((false, false, !cell!.HasElement), (cell.isReciveLocked, cell.isDropLocked, cell.isAllowReceive)));
    }

    [Fact]
    public void The_head_is_the_carriage_nearest_to_the_station()
    {
        // The gap at column 5 cuts off the T at column 6, so the train has three carriages,
        // counted from the head at column 2.
        var train = new DrawnBoard("T T T = S . T", Legend).Grid.trainModel;
        Assert.Equal([1, 2, 3], train.trainCarriages.Select(carriage => carriage.subType));
        Assert.Equal((2, 1), (train.GetTrainHeadCell()!.col, train.trainTracks[^1].element!.subType));
    }

    [Fact]
    public void A_track_may_go_round()
    {
        // Each exit meets the entry of the next cell: 2 to 4 from a to b, 16 to 8 on to c, 4 to 2
        // down to d, and 8 to 16 back to a. The search has to stop after these 4 cells.
        var train = new DrawnBoard("b c\na d", """
            a: { roadNode: { entrySide: 16, exitSide: 2 } }, b: { roadNode: { entrySide: 4, exitSide: 16 } },
            c: { roadNode: { entrySide: 8, exitSide: 4 } }, d: { element: Jelly, roadNode: { entrySide: 2, exitSide: 8 } }
            """).Grid.trainModel;
        Assert.Equal((4, false, 0), (train.trainTracks.Count, train.IsActive, train.trainTracks[^1].element!.subType));
    }
}
