using Brisklume;

namespace BoardTests;

public class LevelBoardTests : StageTest
{
    /// <summary>Each board of each level that ships, as the game reads it.</summary>
    [Fact]
    public void All_levels_have_boards_on_which_pieces_fall()
    {
        var config = GameConfig.Instance!;
        var complete = false;
        config.LoadComplete += () => complete = true;
        config.Load();
        for (var i = 0; i < 10000 && !complete; i++)
        {
            // Tables come from another thread.
            if (i > 100) Thread.Sleep(1);
            Step();
        }
        var levels = config.levelIdList.Concat(config.GetBonusLevelList().Select(level => level.id)).ToList();
        Assert.NotEmpty(levels);
        foreach (var id in levels)
        {
            LoadingScene.LoadLevelSeeds(id);
            Assert.All(config.GetLevel(id)!.seeds!, seed => Assert.All(seed.grids, conf =>
            {
                var board = new DrawnBoard(GridModel.Create(conf));
                board.Grid.SetRandomCollection(seed.collR);
                board.Grid.ResetCellCollections();
                Assert.True(board.Grid.heads.Exists(head => head.generatorEnable), $"Nothing comes into level {id}:\n{board}\n\n{board.Streams()}");
            }));
        }
        Assert.Empty(Errors);
    }
}
