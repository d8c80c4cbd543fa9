using Brisklume;

namespace BoardTests;

public class BoardViewTests : StageTest
{
    readonly IAssetSource[] _content = Assets.MountContent();

    public override void Dispose()
    {
        base.Dispose();
        foreach (var source in _content) Assets.Unmount(source);
        GC.SuppressFinalize(this);
    }

    static PlayedBoard NewBoard(int seed)
    {
        var board = RandomBoardTests.NewBoard(seed);
        Assets.Find<SceneObject>("Pools")!.Clone();
        return board;
    }

    /// <summary>Nobody who watches changes a game, and nothing of it is lost to sight or left behind.</summary>
    [Fact]
    public void A_game_is_the_same_seen_and_unseen()
    {
        for (var seed = 1; seed <= 40; seed++)
        {
            var unseen = Play(NewBoard(seed), null);
            var board = NewBoard(seed);
            Assert.Equal(unseen, Play(board, board.Watch()));
        }
        Assert.Empty(Errors);

        static string Play(PlayedBoard board, Grid? view)
        {
            Rng.Seed(7);
            for (var swaps = 0; swaps < 12; swaps++)
            {
                if (PlayedBoard.Engine.GetRandomSwapablePairs(board.Grid, board.Grid.activeRange) is not { } pair) break;
                board.Swap(pair.activeCell.row, pair.activeCell.col, pair.passiveCell.row, pair.passiveCell.col);
                board.Settle();
                // What has burst is still seen for a moment, and a board without a move is dealt anew.
                Step(60);
                board.Settle();
                if (view != null) CheckViews(board, view);
            }
            return board.ToString();
        }
    }

    static void CheckViews(PlayedBoard board, Grid view)
    {
        var shown = new HashSet<ItemModel>();
        foreach (var cell in board.Grid.cells.SelectMany(row => row).OfType<CellModel>().Where(cell => cell.available))
            foreach (var item in new ItemModel?[] { cell.element, cell.obstacle is { type: ObstacleType.Chain } ? null : cell.obstacle, cell.addition })
            {
                if (item == null || !shown.Add(item)) continue;
                if (!view.items.TryGetValue(item, out var seen) || seen.Object is not { Active: true } o) Assert.Fail($"{item} can't be seen\n{board}");
                else if (o.LocalPosition.X != item.col || o.LocalPosition.Y != item.row) Assert.Fail($"{item} is seen at {o.LocalPosition}\n{board}");
            }
        var left = view.items.Keys.Except(shown).ToList();
        if (left.Count > 0) Assert.Fail($"{left[0]} is still seen, and {left.Count - 1} more\n{board}");
    }
}
