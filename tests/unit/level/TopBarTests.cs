/*
 * Plays small drawn boards beside the bar from the level's scene and compares what the bar shows
 * with what the level counts. Play builds the board, clones the bar and hands it the targets, so
 * it must run before Bar is used. The bar lags behind the level, because things fly and digits
 * roll before a number changes, and tests let time pass before they compare. Moves are sent
 * straight to the panel or by event, without any play on the board.
 */
using BoardTests;
using Brisklume;
using WqKit;

namespace LevelPlayTests;

/// <summary>The bar beside a board, as the level's scene has it.</summary>
public class TopBarTests : ContentTest
{
    readonly SceneObject _ui;

    LevelTopBar Bar => LevelTopBar.Current!;

    /// <summary>
    /// The bar is cloned below this canvas, so both the camera and the canvas must stand before
    /// Play is called.
    /// </summary>
    public TopBarTests()
    {
        new SceneObject("Camera").Add<Camera>();
        _ui = new("UI");
        _ui.Add<Canvas>();
    }

    /// <summary>
    /// The order matters: the bar needs the canvas as its parent, and it exists as Bar only after
    /// the clone. Errors from setting up are thrown away at the end, so a later check for no errors
    /// covers just the play that follows.
    /// </summary>
    PlayedBoard Play(string drawing, string targets, string legend = "", int moves = 20)
    {
        var board = new PlayedBoard(drawing, legend, targets, moves: moves);
        board.Watch();
        Assets.Find<SceneObject>("Level/TopBar")!.Clone(_ui);
        Bar.SetTargets(board.Level.targets);
        Step();
        // No tables are read here.
        Errors.Clear();
        return board;
    }

    /// <summary>Some things fly to the bar, and from others nothing does; in the end each number says what is left.</summary>
    [Theory]
    [InlineData("Jelly Red: 60, Jelly Blue: 60, IceLayer: 30", "x: { element: Jelly, addition: { type: IceLayer, hp: 2 } }")]
    [InlineData("CupCake: 12, Waffle: 40, Stone: 12", "x: { element: CupCake }, w: { element: { type: Waffle, hp: 3 } }, s: { element: { type: Stone, hp: 2 } }")]
    [InlineData("Pretzel: 12, Container: 30, IceBlock: 20", "x: { element: Jelly, obstacle: { type: Pretzel, hp: 1 } }, w: { element: Jelly, obstacle: { type: Container, hp: 2 } }, s: { element: Jelly, obstacle: IceBlock }")]
    [InlineData("Bubble: 12, CottonCandy: 30, Tiles: 30", "x: { element: Jelly, obstacle: Bubble }, w: { element: CottonCandy }, s: { element: Jelly, addition: { type: Tiles, hp: 2 } }")]
    [InlineData("Jam: 40, ToyDuck: 2, MarkedJelly: 9", "x: { element: Jelly, Jam: true }, w: { addition: IceLayer, element: Jelly, collection: { type: ToyDuck, direction: 1, rowSpan: 1, colSpan: 1 } }, s: { element: MarkedJelly Red }")]
    [InlineData("Button: 12, RedCarpet: 40, RedCarpetRolls: 6", "x: { element: { type: Button, hp: 2 } }, w: { element: Jelly, addition: RedCarpet }, s: { element: RedCarpetRolls }")]
    public void Every_number_falls_to_what_is_left(string targets, string legend)
    {
        // The letters x, w and s get their meaning from the legend. A legend that leaves out w
        // gets plain jellies for w and s, since the drawing uses all three.
        var board = Play("""
            . . . . . . . .
            . . . . . . . .
            . x . w . s . .
            . x w . s . x .
            . . x s w x . .
            . x . w s . x .
            . . . . . . . .
            """, targets, legend.Contains("w:") ? legend : legend + ", w: { element: Jelly }, s: { element: Jelly }");
        var before = board.Level.targets.Select(t => t.GetRemainNum()).ToArray();
        // Makes up to 12 moves, taking the first possible swap and letting the board settle before
        // the next. It ends early when no swap is left.
        for (var i = 0; i < 12 && PlayedBoard.Engine.GetAllSwapablePairs(board.Grid.activeRange) is [var pair, ..]; i++)
        {
            board.Swap(pair.activeCell.row, pair.activeCell.col, pair.passiveCell.row, pair.passiveCell.col);
            board.Settle();
        }
        // Five seconds for the last things to land; before that the bar may still show more than
        // the level has left.
        Runner.Advance(5);
        Assert.Equal(board.Level.targets.Select(t => t.GetRemainNum()), Bar.requires.Select(r => r.num));
        // Equal numbers would prove little if nothing had been hit, so every target must also have
        // fallen below its count at the start.
        Assert.All(board.Level.targets.Zip(before), t => Assert.True(t.First.GetRemainNum() < t.Second, $"{t.First} was never hit"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_door_counts_once_it_has_opened_and_flown_here()
    {
        var board = Play("_ _ K r\nD _ b g", "Door: 1", "D: { element: { type: Door, hp: 1 } }, K: { element: Key Red }");
        // The cell at (1, 2) is the b right under the key. Removing it and marking the engine
        // unstable lets the key drop, which opens the door.
        PlayedBoard.Engine.EliminateCell(board[1, 2], ElimSource.Undefined);
        PlayedBoard.Engine.isStable = false;
        PlayedBoard.Until(() => board.Level.isComplete, 3);
        Runner.Advance(2);
        // The level is complete already, yet two seconds later the bar still asks for 1. It falls
        // to 0 within three more seconds, when the door has arrived.
        Assert.Equal(1, Bar.requires[0].num);
        Runner.Advance(3);
        Assert.Equal(0, Bar.requires[0].num);
        Assert.Empty(Errors);
    }

    /// <summary>Fewer moves are shown at once; more of them are counted up, with each carry on its way.</summary>
    [Fact]
    public void Moves_that_are_won_roll_in_digit_by_digit()
    {
        Play(". . . .\n. . . .\n. . . .", "Jelly Red: 9");
        Bar.ShowMoves();
        var panel = Bar.movesPanel;
        var rolls = new List<string>();
        panel.SetMoves(12);
        // Going from 12 to 8 takes effect without a roll, and the tens digit is hidden rather than
        // shown as 0.
        panel.SetMoves(8);
        Assert.False(panel.tensSpine.Object.ActiveSelf);
        // The listeners are added after the first two settings, so the list holds nothing but the
        // rolls that the events bring about.
        panel.onesSpine.Started += entry => rolls.Add(entry.Animation);
        panel.tensSpine.Started += entry => rolls.Add("tens " + entry.Animation);
        EventManager.ExecuteEvent(LevelTopBar.MOVES_START_UPDATE, 13);
        Runner.Advance(2);
        // From 8 to 13 the ones roll five times. The tens start their roll from nothing to 1 just
        // before the ones go from 9 to 0.
        Assert.Equal(["8_9", "tens x_1", "9_0", "0_1", "1_2", "2_3"], rolls);

        rolls.Clear();
        EventManager.ExecuteEvent(LevelTopBar.MOVES_START_UPDATE, 150);
        Runner.Advance(30);
        // The display stops at 99 although 150 was sent, so the last roll of the ones is from 98
        // to 99.
        Assert.Equal((99, "8_9"), (panel.currentMoves, rolls[^1]));
        Assert.Empty(Errors);
    }

    /// <summary>The thing is mended at half of all that is asked for, and a target is ticked off a second after its last one.</summary>
    [Fact]
    public void Progress_goes_by_all_targets_and_a_reached_one_is_ticked_off_once()
    {
        var board = Play(". . . .\n. . . .\n. . . .", "Jelly Red: 1, Jelly Blue: 3");
        var satisfied = 0;
        ModelBinder.BindProp(nameof(ModelPropKey.LevelTargetSatisfied), _ => satisfied++);
        board.Level.TryAddElimItemToTargets(ItemType.Element, (int)ElementType.Jelly, ElementColor.Red);
        // One red was asked for and this is the second. The number must stay at 0 instead of going
        // below it, and the target must not be reported as reached again.
        board.Level.TryAddElimItemToTargets(ItemType.Element, (int)ElementType.Jelly, ElementColor.Red);
        Step(2);
        // The number is 0 at once, but the tick is still to come; a little over a second later it
        // is there and the number is hidden. Blue still lacks all three and stays open.
        Assert.Equal((0, false, 1), (Bar.requires[0].num, Bar.requires[0].Completed, satisfied));
        Runner.Advance(1.1);
        Assert.Equal((true, false), (Bar.requires[0].Completed, Bar.requires[0].numLabel!.Object.ActiveSelf));
        Assert.False(Bar.requires[1].Completed);
    }
}
