using System.Text;
using Brisklume;
using Packer;
using WqKit;

namespace BoardTests;

/// <summary>A level that is played without a window, written like those of content/levels.</summary>
sealed class PlayedBoard
{
    readonly LevelController _controller = new SceneObject("level").Add<LevelController>();
    readonly Node _written;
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
        (_written, _legend) = (node, node["legend"]);
        Level = new(LevelReader.ReadConfig(1, node, node), 0);
        _controller.Begin(Level);
    }

    /// <summary>Nothing falls in from above: there is a row of the legend's S.</summary>
    public static PlayedBoard Closed(string drawing, string legend, string targets, string more = "") =>
        new(string.Join(' ', Enumerable.Repeat('S', drawing.Split('\n')[0].Split(' ').Length)) + "\n" + drawing, legend, targets, more: more);

    public LevelModel Level { get; }

    /// <summary>Whether the packer would take it.</summary>
    public bool IsSound
    {
        get
        {
            var (level, seeds) = LevelReader.Read(1, _written, _written);
            try { LevelCheck.Run(level, seeds, _written); }
            catch (ContentException) { return false; }
            return true;
        }
    }

    public GridModel Grid => Engine.grid;
    public static Engine Engine => Engine.Instance;
    public CellModel this[int row, int col] => Grid.GetCellAt(row, col)!;

    /// <summary>Swaps a cell with its neighbour above or to the right. Whether that was allowed.</summary>
    public bool Swap(int row, int col, int otherRow, int otherCol) => _controller.DoSwap(this[row, col], this[otherRow, otherCol]);

    public void Hit(params ReadOnlySpan<(int Row, int Col)> cells) => Hit(ElimSource.Undefined, cells);

    /// <summary>Hits pieces at once; the board then has to settle.</summary>
    public void Hit(ElimSource source, params ReadOnlySpan<(int Row, int Col)> cells)
    {
        foreach (var (row, col) in cells) Engine.EliminateCell(this[row, col], source);
        Engine.isStable = false;
    }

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

    SceneObject? _place;

    /// <summary>Lets somebody watch, also what flies over the board. That needs a <see cref="ContentTest"/>.</summary>
    public Grid Watch()
    {
        if (GameObjectPoolManager.instance.Alive() == null) Assets.Find<SceneObject>("Pools")!.Clone();
        _place = new("Board");
        _place.Add<AnimCurveManager>();
        Assets.Find<SceneObject>("Level/Effects")!.Clone(_place);
        _controller.Show(_place);
        Runner.Step();
        return _controller.currGridView!;
    }

    /// <summary>The level is left, whatever is going on there, and nothing of it comes back.</summary>
    public void Leave(bool viewsFirst = false)
    {
        if (viewsFirst) _place!.DestroyNow();
        _controller.Object.DestroyNow();
        if (!viewsFirst) _place!.DestroyNow();
        Engine.Object.DestroyNow();
        Runner.Advance(3.5);
        Assert.False(Engine.IsInstantiated);
    }

    /// <summary>Plays some games, each by itself and with somebody who watches. That changes nothing.</summary>
    /// <param name="check">What is seen, whenever the board has settled.</param>
    public static void PlaySeenAndUnseen(Func<PlayedBoard> make, Action<PlayedBoard, Grid> check)
    {
        for (var seed = 1; seed <= 12; seed++) Assert.Equal(Play(seed, seen: false), Play(seed, seen: true));

        string Play(int seed, bool seen)
        {
            Runner.Reset();
            Rng.Seed(seed);
            WqRandom.Randomize(seed);
            var board = make();
            var view = seen ? board.Watch() : null;
            for (var swaps = 0; swaps < 12 && Engine.GetRandomSwapablePairs(board.Grid, board.Grid.activeRange) is { } pair; swaps++)
            {
                board.Swap(pair.activeCell.row, pair.activeCell.col, pair.passiveCell.row, pair.passiveCell.col);
                // What has burst is still seen for a moment, and a board without a move is dealt anew.
                board.Settle();
                Runner.Advance(2);
                board.Settle();
                if (view != null) check(board, view);
            }
            return board.ToString();
        }
    }

    /// <summary>What a board was made of can be used again.</summary>
    public static void CheckPools() =>
        Assert.All(GameObjectPoolManager.instance!.Object.GetAllInChildren<GameObjectPool>(inactive: true), static pool => Assert.True(pool.countActive == 0, pool.path));

    /// <summary>A closed one as it was drawn.</summary>
    public string Rows => string.Join('\n', ToString().Split('\n').Skip(1));

    public void ShouldBe(string expected) => new DrawnBoard(Grid, _legend).ShouldBe(expected);
    public override string ToString() => new DrawnBoard(Grid, _legend).ToString();
}
