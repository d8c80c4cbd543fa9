/*
 * Asks single cells what their layers allow, and changes those layers to see what is left. Most
 * questions go through Cell, which draws a fresh board of two cells for each symbol, so no answer
 * depends on an earlier one. The answers are strings of symbols, compared as a whole: a cell that
 * wrongly says yes fails a test just as one that wrongly says no. The other tests keep one board
 * or cell and follow it through several changes.
 */
using Brisklume;

namespace BoardTests;

public class CellModelTests : StageTest
{
    const string Legend = """
        s: { isShaft: true }, w: { element: { type: Waffle, hp: 2 } }, B: { element: { type: Bomb, subType: Square } },
        P: { element: Jelly Red, obstacle: Pretzel }, C: { element: Jelly Red, obstacle: Container }, c: { element: Jelly Red, obstacle: Chain },
        O: { element: Jelly Red, obstacle: Bubble }, I: { element: Jelly Red, addition: IceLayer }, M: { element: { type: MiceBox, hp: 2 } },
        i: { addition: { type: IceLayer, hp: 2 } }, t: { element: Statue }
        """;

    /// <summary>
    /// Answers are put together in this order, so the expected strings must list their symbols in
    /// it as well. A new symbol needs an entry in the legend and a place in each answer it belongs
    /// to.
    /// </summary>
    const string Symbols = "_srwBPCcOIMit";

    /// <summary>Below another one, since generators allow less.</summary>
    static CellModel Cell(char symbol) => new DrawnBoard($"r\n{symbol}", Legend)[0, 0];

    /// <summary>For each question the cells that say yes.</summary>
    [Theory]
    [InlineData(nameof(CellModel.swapable), "rBOI")]
    [InlineData(nameof(CellModel.moveable), "rBOI")]
    [InlineData(nameof(CellModel.matchable), "rPCcOI")]
    [InlineData(nameof(CellModel.isElimByMatch), "rPOI")]
    [InlineData(nameof(CellModel.isElimByBomb), "rwBPCOIMt")]
    [InlineData(nameof(CellModel.isSideElimByMatch), "wCM")]
    [InlineData(nameof(CellModel.isBlockMove), "wPCcMt")]
    [InlineData(nameof(CellModel.isBlockConveyor), "c")]
    [InlineData(nameof(CellModel.CanShuffle), "rI")]
    [InlineData(nameof(CellModel.CanBubbled), "rBI")]
    [InlineData(nameof(CellModel.CanHoney), "_rwBPCcOMt")]
    [InlineData(nameof(CellModel.CanCellFormComplex), "rOIt")]
    [InlineData(nameof(CellModel.CanDelayFormComplex), "B")]
    [InlineData(nameof(CellModel.CanHideMice), "M")]
    [InlineData(nameof(CellModel.isEmpty), "_i")]
    [InlineData(nameof(CellModel.isCompletelyEmpty), "_")]
    public void Layers_decide_what_may_happen_to_a_cell(string question, string yes)
    {
        // Looked up by name, so each question must be a public property that gives a bool; a
        // method would not be found.
        var ask = typeof(CellModel).GetProperty(question)!;
        Assert.Equal(yes, string.Concat(Symbols.Where(symbol => (bool)ask.GetValue(Cell(symbol))!)));
    }

    /// <summary>
    /// Empty cells and shafts take no booster at all. The chained jelly c is the one cell that
    /// tells Add5Moves from Spoon.
    /// </summary>
    [Theory]
    [InlineData(PropsType.Spoon, "rwBPCOIMit")]
    [InlineData(PropsType.Cross, "rPOI")]
    [InlineData(PropsType.ColorBomb, "rPOI")]
    [InlineData(PropsType.Add5Moves, "rwBPCcOIMit")]
    [InlineData(PropsType.None, "")]
    public void Boosters_work_on_some_cells(PropsType prop, string cells) =>
        Assert.Equal(cells, string.Concat(Symbols.Where(symbol => Cell(symbol).CanUseProp(prop))));

    [Fact]
    public void What_is_hit_wears_away_layer_by_layer()
    {
        var board = new DrawnBoard("P I i", "P: { element: Jelly Red, obstacle: { type: Pretzel, hp: 2 } }, I: { element: Jelly Red, addition: IceLayer }, i: { addition: { type: IceLayer, hp: 2 } }");
        board[0, 0].BreakObstacle();
        board[0, 1].CrushAddition();
        board[0, 2].CrushAddition();
        board.ShouldBe("1 r 2\n1 = Pretzel 1 on JellyRed\n2 = IceLayer 1");
        // The pretzel has one layer left, so the first blow removes it and the second finds no
        // obstacle. The jelly beneath must survive that.
        board[0, 0].BreakObstacle();
        board[0, 0].BreakObstacle();
        board[0, 2].CrushAddition();
        board.ShouldBe("r r _");

        // More of the same makes it thicker, another kind takes its place.
        Assert.Null(board[0, 2].AddAddition(AdditionType.IceLayer, 1));
        // AddAddition returns what lay there before: null on the bare cell, then this same object
        // twice. The second ice raises it from 1 to 2, which is drawn as i; honey replaces it and
        // hands it back.
        var ice = board[0, 2].addition;
        Assert.Same(ice, board[0, 2].AddAddition(AdditionType.IceLayer, 1));
        board.ShouldBe("r r i");
        Assert.Same(ice, board[0, 2].AddAddition(AdditionType.Honey, 1));
        Assert.Equal((AdditionType.Honey, new GridPosition(0, 2)), (board[0, 2].addition!.type, board[0, 2].addition!.position));
    }

    [Fact]
    public void A_cell_is_open_when_it_is_empty_unless_it_waits_or_is_locked()
    {
        var (full, empty) = (Cell('r'), Cell('_'));
        Assert.Equal((CellReceiveMode.Forbidden, CellReceiveMode.Allowable), (full.mode, empty.mode));

        // A piece that is eliminated leaves its cell closed and with the sound flag set, until the
        // reset on a stable board opens it.
        full.element!.hp = 0;
        full.OnEliminateElement();
        Assert.Equal((false, true, true), (full.HasElement, full.hasSoundFlag, full.isForbidReceive));
        full.ResetCellReceiveModeOnStable();
        Assert.True(full.isAllowReceive);

        empty.AddElement(ElementModel.CreateJelly(ElementColor.Red));
        // Cleared so that the check below can tell that plain removal, unlike elimination, does
        // not set it.
        empty.hasSoundFlag = false;
        empty.WaitToReceive();
        empty.RemoveElement();
        Assert.Equal((false, false, true), (empty.HasElement, empty.hasSoundFlag, empty.isWaitReceive));

        // Locks may be taken off before they are put on.
        full.RemoveOneRecieveLocker();
        // Locks are counted, and the count may go below zero: taking one off and putting one on
        // cancel out, and only the next one closes the cell.
        full.AddOneRecieveLocker();
        Assert.True(full.isAllowReceive);
        full.AddOneRecieveLocker();
        Assert.False(full.isAllowReceive);
    }

    /// <summary>
    /// The curtain is written at its lower left cell and covers three by three: row 2, column 2 is
    /// under it, row 3 and column 3 are not. Covered cells share one curtain object, so opening it
    /// at the middle cell frees the corner too. While closed, it keeps off the Spoon but lets the
    /// Cross work.
    /// </summary>
    [Fact]
    public void Closed_curtains_keep_their_pieces()
    {
        var board = new DrawnBoard("""
            r r r r
            r r r r
            r r r r
            R r r r
            """, "R: { element: Jelly Red, curtain: { isOpen: false } }");
        Assert.All([board[0, 0], board[2, 2]], cell => Assert.Equal((false, false, false, true), (cell.swapable, cell.CanShuffle, cell.CanUseProp(PropsType.Spoon), cell.CanUseProp(PropsType.Cross))));
        Assert.Equal((true, false), (board[3, 0].swapable, board[0, 3].HasCurtain));
        board[1, 1].curtain!.isOpen = true;
        Assert.True(board[2, 2].swapable);
    }
}
