/*
 * Checks how red carpets roll out, vanish with matched pieces and join into one drawn surface.
 * Boards come from text drawings read through `Legend`; `Hit` or a swap sets them going, and
 * `Settle` or a counted number of steps carries them on. Row 0 is the bottom line of a drawing.
 * The picture tests compare corner numbers, each built from the four cells that meet at a corner.
 */
using BoardTests;
using Brisklume;

namespace PieceTests;

/// <summary>Rolls lay a red carpet along their row.</summary>
public class CarpetTests : ContentTest
{
    const string Legend = """
        R: { element: RedCarpetRolls }, c: { element: Jelly Red, addition: RedCarpet }, J: { element: JamJar }, W: { element: { type: Waffle, hp: 3 } },
        i: { element: Jelly Blue, addition: IceLayer }, d: { element: Jelly Green, dyeRug: 2 }, P: { element: Jelly Blue, obstacle: Pretzel }
        """;

    static void Hit(PlayedBoard board, params ReadOnlySpan<int> cols)
    {
        foreach (var col in cols) PlayedBoard.Engine.EliminateCell(board[0, col], ElimSource.Undefined);
        PlayedBoard.Engine.isStable = false;
    }

    [Theory]
    [InlineData("g r R b y", "= = = = =")]
    [InlineData("g J R J y", ". . = . .")]      // blocked at both sides
    [InlineData("P W R b i", "= = = = .")]      // not under other layers
    [InlineData("- r R d y", ". = = . .")]      // nor on rugs
    [InlineData("R b g y R", "= = = = =")]      // two that meet
    [InlineData("J c R y R", ". = = = =")]      // over what lies there already
    public void Carpets_roll_out(string before, string after)
    {
        var board = new PlayedBoard(before, Legend);
        // Taken before the hit, so that the carpet already at column 1 in the last case can be
        // shown to be kept rather than replaced by a new object.
        var there = board[0, 1].addition;
        Hit(board, [.. Enumerable.Range(0, 5).Where(col => board[0, col]?.element?.type == ElementType.RedCarpetRolls)]);
        board.Settle();
        Assert.Equal(after, string.Join(' ', Enumerable.Range(0, 5).Select(col => board.Grid.GetCellAt(0, col)?.addition is { IsRedCarpet: true } ? '=' : '.')));
        if (there != null) Assert.Same(there, board[0, 1].addition);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_carpet_covers_seven_cells_in_a_second()
    {
        var board = new PlayedBoard("R g r b y g r b", Legend);
        Hit(board, 0);
        var (steps, laid) = (0, new List<float>());
        for (var col = 1; col < 8; col++)
        {
            // `steps` is not reset between columns, so each entry is the time since the hit. The
            // limit of 600 steps lets a carpet that never arrives fail the comparison instead of
            // looping forever.
            for (; board[0, col].addition == null && steps < 600; steps++) Step();
            laid.Add(steps / 60f);
        }
        // Neighbouring cells are 1/7 second apart: column 1 is due at about 0.33 s and column 7 at
        // about 1.19 s.
        for (var col = 1; col < 8; col++) Assert.Equal(0.26f + (2 * col - 1) / 14f, laid[col - 1], 0.05f);
    }

    [Fact]
    public void What_is_eliminated_takes_its_carpet_along()
    {
        var board = new PlayedBoard("""
            y b r b g
            c c g b c
            """, Legend, "RedCarpet: 5");
        // The swap brings the red piece down to column 2, which completes a match over columns 0
        // to 2. Two of those cells have carpet, so the target falls from 5 to 3, while the carpet
        // at column 4 is outside the match and stays.
        Assert.True(board.Swap(0, 2, 1, 2));
        Step((int)(GameConfig.SWAP_TIME * 60) + 1);
        Assert.Equal(3, board.Level.targets[0].GetRemainNum());
        Assert.Null(board[0, 0].addition);
        Assert.NotNull(board[0, 4].addition);
    }

    /// <summary>For each corner of the cells the number of its picture, the upper row first.</summary>
    [Fact]
    public void Carpets_run_together_and_come_in_by_halves()
    {
        var board = new PlayedBoard("""
            g b y
            c c g
            """, Legend);
        var view = board.Watch();
        var carpet = LevelController.current!.CurRedCarpetSmoothGrid;
        Assert.Equal("8 12 4\n2 3 1", Corners());

        var right = (RedCarpetAddition)view.GetAddition(board[0, 1].addition)!;
        right.BeginScroll();
        // A carpet that begins to scroll counts as absent, which leaves the numbers of the left
        // one alone. The second part then fills just its left corners, and `ScrollDown` the right
        // ones.
        Assert.Equal("8 4 0\n2 1 0", Corners());
        right.ScrollPart2(leftToRight: true);
        Assert.Equal("8 12 0\n2 3 0", Corners());
        right.ScrollDown();
        Assert.Equal("8 12 4\n2 3 1", Corners());

        Hit(board, 1);
        Step(2);
        Assert.Equal("8 4 0\n2 1 0", Corners());
        Assert.Empty(Errors);

        string Corners() => string.Join('\n', new[] { 1, 0 }.Select(row => string.Join(' ', Enumerable.Range(0, 3).Select(col => carpet.GetID(new(row, col))))));
    }

    /// <summary>Nobody who watches changes a game, and the two surfaces follow what lies there.</summary>
    [Fact]
    public void Games_with_foam_and_carpets_are_the_same_seen_and_unseen()
    {
        const string drawing = """
            . . . . . . .
            . R . f . . .
            . . . . . R .
            M . c c . . f
            . . R . . . .
            """;
        PlayedBoard.PlaySeenAndUnseen(static () => new(drawing, Legend + ", f: { element: CottonCandy }, M: { element: CottonCandyCreator }", "RedCarpet: 20, CottonCandy: 0"), static (board, view) =>
        {
            for (var row = 0; row <= 5; row++)
                for (var col = 0; col <= 7; col++)
                {
                    Assert.Equal(Around(cell => cell?.addition is { IsRedCarpet: true }), LevelController.current!.CurRedCarpetSmoothGrid.GetID(new(row, col)));
                    Assert.Equal(Around(cell => cell?.element is { isCottonCandy: true }) != 0, view.cornerItemGrid!.GetCornerView(new(row, col)) != null);

                    // Bits 1 and 2 stand for the cells left and right above the corner, 4 and 8
                    // for those below it. Corners on the rim also ask for cells outside the board,
                    // hence the nullable parameter.
                    int Around(Predicate<CellModel?> isCovered) => Enumerable.Range(0, 4).Sum(i => isCovered(board.Grid.GetCellAt(row - i / 2, col - 1 + i % 2)) ? 1 << i : 0);
                }
        });
        Assert.Empty(Errors);
    }
}
