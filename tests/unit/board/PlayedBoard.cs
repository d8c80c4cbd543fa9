using System.Text;
using Brisklume;
using Packer;

namespace BoardTests;

/// <summary>A level that is played without a window, written like those of content/levels.</summary>
sealed class PlayedBoard
{
    readonly LevelController _controller = new SceneObject("level").Add<LevelController>();
    readonly Node? _legend;

    /// <param name="more">Further members of the level, such as "seed: { ... }".</param>
    public PlayedBoard(string drawing, string legend = "", string targets = "Jelly Pink: 9999", string colors = "Red, Blue, Green, Yellow", string more = "", int moves = 40)
    {
        var written = $"""
            moves: {moves}
            targets: {"{"} {targets} {"}"}
            colors: [{colors}]
            legend: {"{"} _: {"{}"}, {legend.ReplaceLineEndings(" ")} {"}"}
            board: |
              {drawing.ReplaceLineEndings("\n  ")}
            {more}
            """;
        var node = Node.Read("a played board", Encoding.UTF8.GetBytes(written));
        _legend = node["legend"];
        Level = new(LevelReader.ReadConfig(1, node, node), 0);
        _controller.Begin(Level);
    }

    public LevelModel Level { get; }
    public GridModel Grid => Engine.grid;
    public static Engine Engine => Engine.Instance;
    public CellModel this[int row, int col] => Grid.GetCellAt(row, col)!;

    /// <summary>Swaps a cell with its neighbour above or to the right. Whether that was allowed.</summary>
    public bool Swap(int row, int col, int otherRow, int otherCol) => _controller.DoSwap(this[row, col], this[otherRow, otherCol]);

    /// <summary>Lets the board play until it is settled. The seconds that it took.</summary>
    public float Settle(float atMost = 120)
    {
        for (var steps = 1; steps <= atMost * 60; steps++)
        {
            Runner.Step();
            if (Engine is { isStable: true, isRoundRunning: false } && !_controller.IsShuffling && steps > GameConfig.SWAP_TIME * 120 + 2) return steps / 60f;
        }
        Assert.Fail($"The board does not settle:\n{this}");
        return 0;
    }

    /// <summary>Goes on until something has happened.</summary>
    public static void Until(Func<bool> reached, float atMost = 60)
    {
        for (var steps = 0; !reached(); steps++)
        {
            Assert.True(steps < atMost * 60, "This never happens.");
            Runner.Step();
        }
    }

    /// <summary>Lets somebody watch. The view is there after the next step.</summary>
    public Grid Watch()
    {
        var place = new SceneObject("Board");
        Assets.Find<SceneObject>("Level/Effects")?.Clone(place);
        _controller.Show(place);
        Runner.Step();
        return _controller.currGridView!;
    }

    public void ShouldBe(string expected) => new DrawnBoard(Grid, _legend).ShouldBe(expected);
    public override string ToString() => new DrawnBoard(Grid, _legend).ToString();
}
