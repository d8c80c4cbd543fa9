using BoardTests;
using Brisklume;
using WqKit;

namespace LevelPlayTests;

/// <summary>The bar beside a board, as the level's scene has it.</summary>
public class TopBarTests : StageTest
{
    readonly IAssetSource[] _content = Assets.MountContent();
    readonly SceneObject _ui = new("UI");

    LevelTopBar Bar => LevelTopBar.Current!;

    public TopBarTests()
    {
        new SceneObject("Camera").Add<Camera>();
        Assets.Find<SceneObject>("Pools")!.Clone();
        new SceneObject("Curves").Add<AnimCurveManager>();
        Assets.Find<SceneObject>("Level/Effects")!.Clone();
        _ui.Add<Canvas>();
    }

    public override void Dispose()
    {
        base.Dispose();
        foreach (var source in _content) Assets.Unmount(source);
    }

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
    public void Every_number_falls_to_what_is_left(string targets, string legend)
    {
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
        for (var i = 0; i < 12 && PlayedBoard.Engine.GetAllSwapablePairs(board.Grid.activeRange) is [var pair, ..]; i++)
        {
            board.Swap(pair.activeCell.row, pair.activeCell.col, pair.passiveCell.row, pair.passiveCell.col);
            board.Settle();
        }
        Runner.Advance(5);
        Assert.Equal(board.Level.targets.Select(t => t.GetRemainNum()), Bar.requires.Select(r => r.num));
        Assert.All(board.Level.targets.Zip(before), t => Assert.True(t.First.GetRemainNum() < t.Second, $"{t.First} was never hit"));
        Assert.Empty(Errors);
    }
}
