/*
 * Runs the levels that ship through the real loading code and plays them without a person.
 * ReadLevels has to come first, since it fills the tables that the other calls read, and
 * LoadLevelSeeds has to run for a level before its boards are used. The tests then check that
 * every board can be built and refilled, that its cells can be touched, that a bonus comes to an
 * end, and that more moves can be paid for. Errors collects messages across levels, so it is
 * checked after each one.
 */
using Brisklume;

namespace BoardTests;

public class LevelBoardTests : StageTest
{
    /// <summary>Each board of each level that ships, as the game reads it; then the robot plays it, once, to its end.</summary>
    [Fact]
    public void All_levels_can_be_played()
    {
        foreach (var id in ReadLevels())
        {
            LoadingScene.LoadLevelSeeds(id);
            var config = GameConfig.Instance!.GetLevel(id)!;
            Assert.All(config.seeds!, seed => Assert.All(seed.grids, conf =>
            {
                var board = new DrawnBoard(GridModel.Create(conf));
                // The collections are drawn before the cells are told of them, in the same order
                // as in the grid's own tests.
                board.Grid.SetRandomCollection(seed.collR);
                board.Grid.ResetCellCollections();
                // Without one head that generates, nothing would refill the board.
                Assert.True(board.Grid.heads.Exists(head => head.generatorEnable), $"Nothing comes into level {id}:\n{board}\n\n{board.Streams()}");
            }));
            Play(config);
            // Checked inside the loop, so that the message names the level that caused it.
            Assert.True(Errors.Count == 0, $"Level {id}: {string.Join('\n', Errors)}");
        }
    }

    /// <summary>Wherever the camera looks, a finger reaches every cell that is seen.</summary>
    [Fact]
    public void Each_visible_cell_of_every_level_can_be_touched()
    {
        var content = Assets.MountContent();
        var touched = 0;
        foreach (var id in ReadLevels())
        {
            LoadingScene.LoadLevelSeeds(id);
            var controller = new SceneObject("level").Add<LevelController>();
            controller.Begin(new(GameConfig.Instance!.GetLevel(id)!, 0));
            var place = new SceneObject("board");
            controller.Show(place);
            var (board, eye) = (controller.currGridView!, new SceneObject("eye").Add<Camera>());
            foreach (var point in controller.level!.currGrid!.cameraTargets.Values)
            {
                eye.Object.Position = new(point.pos, -50);
                var seen = point.cellRangeBelongToThisPoint;
                for (var cell = 0; cell < seen.rowSpan * seen.colSpan; cell++)
                {
                    // Counts through the cells row by row: with five columns, cell 7 is one row up
                    // and two columns to the right.
                    var (row, col) = (seen.minRow + cell / seen.colSpan, seen.minCol + cell % seen.colSpan);
                    if (!board.model.IsVisibleAt(row, col)) continue;
                    // One cell is one unit wide, with the column as x and the row as y. The point
                    // goes from the board to the world, from there to the screen, and must meet
                    // the collider again.
                    Assert.True(board.toucher!.ColliderTouched(eye.ToScreen(board.Object.ToWorld(new(col, row, 0)))), $"Level {id} can't be touched at {row}, {col}");
                    touched++;
                }
            }
            // Clears the level away at once, or its board would still stand there when the next
            // one is touched.
            foreach (var o in new[] { place, eye.Object, controller.Object }) o.DestroyNow();
        }
        // Keeps the test from passing when hardly any cell was visible and the loops had nothing
        // to check.
        Assert.True(touched > 5000);
        foreach (var source in content) Assets.Unmount(source);
    }

    /// <summary>Everything special goes off, and what falls in may match again: here it once did so for ever. Few have to be cut short.</summary>
    [Theory]
    [InlineData(45)]
    [InlineData(104)]
    public void The_bonus_of_a_hundred_wins_ends_by_itself(int id)
    {
        ReadLevels();
        LoadingScene.LoadLevelSeeds(id);
        // Only won games count towards the hundred, since a lost one brings no bonus; so more than
        // a hundred may be played.
        for (var (wins, cut) = (0, 0); wins < 100;)
        {
            var play = LevelPlay.Of(GameConfig.Instance!.GetLevel(id)!, static controller => new AttentivePlayer(controller).Move, withBonus: true);
            if (play.Needed != LevelPlay.Never) wins++;
            if (play.Bonus > LevelController.LongestBonus) cut++;
            // Checked after each game, so it stops at the sixth that is cut short.
            Assert.InRange(cut, 0, 5);
        }
    }

    /// <summary>Whoever is a move short in an early level can afford to go on, and ten wins pay for it again.</summary>
    [Fact]
    public void Five_more_moves_are_within_reach()
    {
        ReadLevels();
        var price = AddMovesConfig.Instance.GetAddMovesData(1)!.Cost;
        // The price has to be above zero, within the cash a player starts with, and no more than
        // ten rewards.
        Assert.InRange(price, 1, CommonConfig.initCash);
        Assert.InRange(price, 1, 10 * LevelSetConfig.Current.PassLevelReward);
    }

    List<int> ReadLevels()
    {
        var config = GameConfig.Instance!;
        var complete = false;
        // Listens before loading begins, so that the end can't be missed.
        config.LoadComplete += () => complete = true;
        config.Load();
        // Gives up after 10000 steps. The first hundred run without a pause, the later ones leave
        // the other thread a millisecond each.
        for (var i = 0; i < 10000 && !complete; i++)
        {
            // Tables come from another thread.
            if (i > 100) Thread.Sleep(1);
            Step();
        }
        List<int> levels = [.. config.AllLevelIds];
        Assert.NotEmpty(levels);
        return levels;
    }

    static void Play(LevelConfig config)
    {
        var controller = new SceneObject("level").Add<LevelController>();
        var ended = false;
        // Has to be in place before Begin, as the loop below runs until this is set.
        controller.Ended += _ => ended = true;
        controller.Begin(new(config, 0));
        PlayedBoard.Until(() =>
        {
            // The robot moves only when the board accepts a move; in between, time simply goes on.
            if (controller.IsOperatable()) LevelRobot.DoSimSwap(controller);
            return ended;
        }, atMost: 1800);
        // When a level is over, each active cell must be free again. A lock that was left behind
        // would stop pieces from falling or being hit. The grid is read before the controller is
        // destroyed.
        foreach (var cell in new ActiveCellWalk(Engine.Instance.grid))
            Assert.False(cell.isReciveLocked || cell.isDropLocked || cell.element is { isElimLocked: true }, $"Level {config.id} has left {cell.pos} locked.");
        controller.Object.DestroyNow();
    }
}
