/*
 * Breaks a piece that gives moves and queues coin flights on a small board, and checks when the
 * amount is credited against when the flight is over. Cells are broken or commands added through
 * the engine, which is then marked as not stable before the steps that do the work. The level's
 * counters are read at the point where the credit is due, so the number of steps in between is
 * part of each check.
 */
using BoardTests;
using Brisklume;

namespace PieceTests;

/// <summary>Moves and coins that lie on the board.</summary>
public class PrizeTests : ContentTest
{
    static PlayedBoard New() => new("""
        r b r b r b
        b 5 b r b r
        r b r b r b
        b r b r r b
        """, "5: { element: { type: AddStep, subType: 5 } }");

    /// <summary>They count at once, whatever flies; in the bonus at the end nobody needs them.</summary>
    [Theory]
    [InlineData(3, LevelPlayStep.Playing, 8)]
    [InlineData(97, LevelPlayStep.Playing, 99)]
    [InlineData(3, LevelPlayStep.JammingTime, 3)]
    public void A_piece_gives_its_moves_when_it_breaks(int before, LevelPlayStep step, int after)
    {
        // The piece gives 5: 3 becomes 8, while 97 stops at 99 instead of reaching 102. In
        // JammingTime the 3 stays as it is.
        var board = New();
        board.Level.moves = before;
        LevelController.current!.PlayStep = step;
        PlayedBoard.Engine.EliminateCell(board[2, 1], ElimSource.Bomb);
        PlayedBoard.Engine.isStable = false;
        Step(2);
        Assert.Equal(after, board.Level.moves);
        Assert.Empty(Errors);
    }

    [Fact]
    public void The_counter_goes_up_when_they_arrive()
    {
        var (board, told) = (New(), new List<int>());
        board.Watch();
        WqKit.EventManager.RegisterEvent<int>(LevelTopBar.MOVES_START_UPDATE, told.Add);
        PlayedBoard.Engine.EliminateCell(board[2, 1], ElimSource.Bomb);
        PlayedBoard.Engine.isStable = false;
        Step(50);
        // After 50 steps the top bar has heard nothing yet. By 150 it has been told once, with the
        // final count.
        Assert.Empty(told);
        Step(100);
        Assert.Equal([board.Level.moves], told);
        WqKit.EventManager.UnregisterEvent<int>(LevelTopBar.MOVES_START_UPDATE, told.Add);
        Assert.Empty(Errors);
    }

    /// <summary>The player has the coins at once, and the round waits until all of them have arrived.</summary>
    [Fact]
    public void Coins_are_earned_before_they_fly()
    {
        New();
        var flights = new[] { new FlyingCashCmd(2, 0, 0), new(3, 0, 1), new(4, 3, 3) };
        foreach (var flight in flights) PlayedBoard.Engine.AddCommand(flight);
        PlayedBoard.Engine.isStable = false;
        // 2 + 3 + 4 coins are counted as soon as the commands are added, before a single step has
        // run.
        Assert.Equal(9, LevelController.current!.EarnedCoins);
        Step(130);
        Assert.All(flights, flight => Assert.False(flight.isDone));
        Step(10);
        Assert.All(flights, flight => Assert.True(flight.isDone));
        Assert.Equal(9, LevelController.current.EarnedCoins);
    }
}
