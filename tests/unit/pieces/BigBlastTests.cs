/*
 * Sets up boards where one swap or one blast sets off more than itself, and counts what is left.
 * Gifts builds the boards with gifts, the other tests write their own. Each test swaps or hits,
 * lets the board settle, and then looks at special pieces, targets or cells. Positions are row and
 * column, and rows count from the bottom, so in three rows the top one is 2.
 */
using BoardTests;
using Brisklume;

namespace PieceTests;

/// <summary>Pieces that bring more than their own blast: gifts, firework pillows, the big bomb.</summary>
public class BigBlastTests : ContentTest
{
    /// <summary>
    /// Counts cells and not pieces, which is the same for a bomb that fills one cell.
    /// </summary>
    static int Count(PlayedBoard board, BombType kind) => board.Grid.AllCells().Count(cell => cell.element is { isBomb: true } bomb && bomb.subType == (int)kind);

    static PlayedBoard Gifts(params string[] rows) => PlayedBoard.Closed(string.Join('\n', rows),
        "R: { element: Gift Red }, C: { element: { type: Bomb, subType: Color } }, S: { element: { type: Stone, hp: 2 } }", "Stone: 9", "gifts: [Vertical]");

    /// <summary>The special piece is born beside the gift, which can't carry one.</summary>
    [Theory]
    [InlineData("r r _ r", 1)]
    [InlineData("R r _ r", 2)]
    [InlineData("r r _ R", 2)]
    [InlineData("R r C r", 2)]
    public void A_special_piece_made_of_a_gift_brings_another(string row, int made)
    {
        // The '_' is the gap in the row of reds, filled with a green jelly. The swap brings down
        // the red above it, which makes four in a line.
        var board = Gifts("y b r b y b", $"{row.Replace('_', 'g')} y b", "b y b y b y");
        Assert.True(board.Swap(2, 2, 1, 2));
        board.Settle();
        // The line of four makes one vertical piece, and the gift in it adds the other.
        Assert.Equal(made, Count(board, BombType.Vertical));
        Assert.Empty(Errors);
    }

    /// <summary>What a colour bomb has claimed would stay locked for good.</summary>
    [Fact]
    public void What_a_gift_brings_lies_where_nobody_has_claimed_the_piece()
    {
        var board = Gifts("y b r b y b", "R r g r y b", "b y b y b y");
        // A piece that is its own locker counts as claimed. Beside the reds only the corner (0, 0)
        // and the cell of the swap (2, 2) stay free, so the gift has to find one of these.
        foreach (var cell in board.Grid.AllCells())
            if (cell is { row: 0, col: > 0 } or { row: 1, col: > 3 } or { row: 2, col: not 2 }) cell.element!.elimLocker = cell.element;
        Assert.True(board.Swap(2, 2, 1, 2));
        board.Settle();
        // Exactly two special pieces, the one from the line and the one from the gift, and neither
        // is claimed.
        Assert.Equal([false, false], board.Grid.AllCells().Select(static cell => cell.element).OfType<ElementModel>().Where(static piece => piece.isBomb).Select(static piece => piece.isElimLocked));
    }

    [Theory]
    [InlineData("_ F F y b y", 3, 0)]
    [InlineData("_ F F F b y", 4, 4)]
    public void Four_firework_pillows_go_off_together(string row, int pillows, int cakes)
    {
        var board = PlayedBoard.Closed($"""
            c c c c c c
            F b y b g b
            {row.Replace('_', 'g')}
            b y b y b g
            """, "F: { element: Jelly MagicMirror }, c: { element: CupCake }, S: { element: { type: Stone, hp: 2 } }", "Jelly MagicMirror: 9, CupCake: 9");
        // Brings the pillow in row 2 down to the start of the line.
        Assert.True(board.Swap(2, 0, 1, 0));
        board.Settle();
        // A line of four goes off in the columns of all four.
        Assert.Equal([9 - pillows, 9 - cakes], board.Level.targets.Select(static target => target.GetRemainNum()));
        Assert.Empty(Errors);
    }

    /// <summary>It stays where it is, matches don't harm it, and of a blast each of its cells counts.</summary>
    [Fact]
    public void The_big_bomb_takes_the_whole_board_with_the_eighth_hit()
    {
        var board = new PlayedBoard("""
            c r b r b c
            b y _ _ y r
            r b Q _ b y
            y b y r y b
            c y b y b c
            """, "Q: { element: { type: Bomb, subType: BigBomb2x2, hp: 8 } }, c: { element: CupCake }", "CupCake: 9");
        board.Watch();
        var bomb = board[2, 2].element!;
        // One piece fills four cells, and (2, 2) is its lower left one.
        Assert.Same(bomb, board[3, 3].element);
        for (var hits = 1; hits < 4; hits++)
        {
            board.Hit(ElimSource.Bomb, (2, 2), (3, 3));
            board.Settle();
            // Each blast covers two of its cells and takes 2 of 8 hp. The cakes must stay
            // untouched until the last one.
            Assert.Equal((8 - 2 * hits, new GridPosition(2, 2), 9), (bomb.hp, bomb.position, board.Level.targets[0].GetRemainNum()));
        }
        board.Hit(ElimSource.Bomb, (2, 2), (3, 3));
        board.Settle();
        // The fourth blast ends it, and all four cakes in the corners go: 9 - 4 = 5.
        Assert.Equal((0, 5), (bomb.hp, board.Level.targets[0].GetRemainNum()));
        Assert.All(board.Grid.AllCells(), static cell => Assert.NotNull(cell.element));
        Assert.Empty(Errors);
    }
}
