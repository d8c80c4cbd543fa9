using Brisklume;
using WqKit;

namespace ServiceTests;

/// <summary>What was played is played again, from nothing but its record.</summary>
public sealed class RecordTests : StartupTests.LaunchTest
{
    static GamePlayTracker Tracker => GamePlayTracker.Instance;
    static LevelController Level => LevelController.current!;

    /// <summary>In its scene, with special pieces that were brought along, the mallet, a tap and swaps that do nothing; then by the rules alone.</summary>
    [Theory]
    [InlineData(8), InlineData(23), InlineData(41), InlineData(66), InlineData(90)]
    public void A_recorded_level_ends_on_the_same_board(int level)
    {
        EnterMap();
        Game.User!.LevelStatus.Reset(level);
        Game.SelectedStartPropDict[StartPropType.Stripe] = 1;
        Game.GotoLevelScene(level);
        Until(() => !Game.HasLoadingScene && LevelController.current != null);
        Until(() => Level.IsOperatable() && !Engine.Instance.isRoundRunning);
        for (var move = 0; move < 12 && Level.PlayStep == LevelPlayStep.Playing; move++)
        {
            // How long somebody thinks makes no difference.
            Runner.Advance(move % 4);
            if (move == 3) Engine.Instance.UseProps(PropsType.Spoon, MiddleOf(Engine.Instance.grid));
            else if (move != 5 || Engine.Instance.grid.GetSortedBombs() is not [var bomb, ..] || !Engine.Instance.TriggerBombByClick(bomb)) LevelRobot.DoSimSwap(Level);
            Until(() => Level.IsOperatable() || Level.PlayStep != LevelPlayStep.Playing);
        }
        Tracker.UploadGamePlayTrack(GameResult.Quit);
        var record = FileUtil.SafeReadAllText(Path.Combine(Folders.Data, "lastLevel.json"));
        Assert.True(Tracker.ParseJSONData(WqJSON.Deserialize(record, false)));
        var (boards, operations) = (Tracker.ReplayDataGridState, Tracker.ReplayDataOperation);
        Assert.Contains(operations, static o => o.OperType == OperationType.Placed);

        Replay(operations);
        Assert.Equal(operations.Select(Told), Tracker.ReplayDataOperation.Select(Told));
        Assert.Equal(boards.Select(static b => Convert.ToHexString(System.Runtime.InteropServices.MemoryMarshal.AsBytes(b.State))),
            Tracker.ReplayDataGridState.Select(static b => Convert.ToHexString(System.Runtime.InteropServices.MemoryMarshal.AsBytes(b.State))));
        Assert.Equal(boards[^1].targets, Tracker.ReplayDataGridState[^1].targets);
        Assert.Empty(Errors);

        static OperationItem Told(OperationItem operation) => operation with { time = 0 };
    }

    static CellModel MiddleOf(GridModel grid)
    {
        var cells = new List<CellModel>();
        foreach (var cell in new ActiveCellWalk(grid))
            if (cell.CanUseProp(PropsType.Spoon)) cells.Add(cell);
        return cells[cells.Count / 2];
    }

    static void Replay(List<OperationItem> operations)
    {
        Level.Object.DestroyNow();
        var controller = new SceneObject("Again").Add<LevelController>();
        Tracker.StartTrackGamePlay(Tracker.Level, Tracker.seedId, Tracker.Chance);
        controller.Begin(new(GameConfig.Instance!.GetLevel(Tracker.Level)!, Tracker.seedId));
        if (Engine.Instance.isStable) Engine.Instance.isStable = false;
        for (var next = 0; next < operations.Count;)
        {
            Until(() => controller.IsOperableBasically && !Engine.Instance.isRoundRunning);
            var range = Engine.Instance.grid.activeRange;
            CellModel At(int row, int col) => Engine.Instance.grid.GetCellAt(row + range.minRow, col + range.minCol)!;
            var o = operations[next++];
            switch (o.OperType)
            {
                case OperationType.Swap: controller.DoSwap(At(o.r1, o.c1), At(o.r2, o.c2)); break;
                case OperationType.Booster: Engine.Instance.UseProps(o.propIdx, Engine.Instance.grid.GetCellAt(o.r1, o.c1)!); break;
                case OperationType.Tap: Engine.Instance.TriggerBombByClick(At(o.r1, o.c1)); break;
                case OperationType.Placed:
                    for (next--; next < operations.Count && operations[next] is { OperType: OperationType.Placed } placed; next++)
                        LevelController.Place(At(placed.r1, placed.c1), ElementModel.CreateBomb((BombType)placed.r2, ElementColor.None), placed.c2);
                    Engine.Instance.isStable = false;
                    break;
            }
        }
        Until(() => controller.IsOperableBasically || controller.PlayStep != LevelPlayStep.Playing);
    }
}
