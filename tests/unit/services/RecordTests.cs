/*
 * Plays a level with a fixed mix of moves, reads the record back from disk and replays it through
 * the replay scene's own buttons. The tracker is the shared state: parsing fills its lists of
 * boards and operations, and those same lists are compared again once the replay has run to its
 * end. In between, stepping forward and going back are checked by the text of the current move.
 * Coins, stars, lives, level and mallets are compared before and after, since a replay must cost
 * the player nothing.
 */
using Brisklume;
using WqKit;

namespace ServiceTests;

/// <summary>What was played is played again, from nothing but its record.</summary>
public sealed class RecordTests : StartupTests.LaunchTest
{
    static GamePlayTracker Tracker => GamePlayTracker.Instance;
    /// <summary>
    /// Looked up at each use because going back and starting again load the scene anew; a
    /// controller kept in a variable would be a stale one.
    /// </summary>
    static LevelController Level => LevelController.current!;

    /// <summary>With special pieces that were brought along, the mallet, a tap, swaps that do nothing and the makers' shuffle; some of them to their end. The player has nothing of seeing it again.</summary>
    [Theory]
    [InlineData(2, 50), InlineData(8, 12), InlineData(23, 12), InlineData(41, 12), InlineData(66, 12), InlineData(90, 12)]
    public void A_recorded_level_ends_on_the_same_board(int level, int moves)
    {
        EnterMap();
        Game.User!.LevelStatus.Reset(level);
        Game.SelectedStartPropDict[StartPropType.Stripe] = 1;
        Game.GotoLevelScene(level);
        Until(() => !Game.HasLoadingScene && LevelController.current != null);
        Until(() => Level.IsOperatable() && !Engine.Instance.isRoundRunning);
        // With 12 moves this makes one shuffle, one use of the mallet and ten swaps. Move 5 taps
        // the first special piece instead of swapping, if the board has one and it accepts the
        // tap. A level that ends early stops the loop.
        for (var move = 0; move < moves && Level.PlayStep == LevelPlayStep.Playing; move++)
        {
            // How long somebody thinks makes no difference.
            Runner.Advance(move % 4);
            if (move == 1) Level.CheatShuffle();
            else if (move == 3) Engine.Instance.UseProps(PropsType.Spoon, MiddleOf(Engine.Instance.grid));
            else if (move != 5 || Engine.Instance.grid.GetSortedBombs() is not [var bomb, ..] || !Engine.Instance.TriggerBombByClick(bomb)) LevelRobot.DoSimSwap(Level);
            Until(() => Level.IsOperatable() || Level.PlayStep != LevelPlayStep.Playing);
        }
        Tracker.UploadGamePlayTrack(GameResult.Quit);
        var record = FileUtil.SafeReadAllText(Path.Combine(Folders.Data, "lastLevel.json"));
        Assert.True(Tracker.ParseJSONData(WqJSON.Deserialize(record, false)));
        // The tracker's properties are read again after the replay, so what they hold now is kept
        // for the comparison.
        var (boards, operations) = (Tracker.ReplayDataGridState, Tracker.ReplayDataOperation);
        Assert.Contains(operations, static o => o.OperType == OperationType.Placed);

        Game.GotoMapScene();
        Until(static () => !Game.HasLoadingScene);
        // Taken after the level was left, so what playing it cost is already gone and a later
        // difference can come from the replay alone.
        var had = Belongings();
        Game.SelectedStartPropDict[StartPropType.Stripe] = 1;
        Assert.Null(ReplayScene.Open());
        var replay = ReplayScene.Instance!;
        Until(static () => LevelController.current is { isReplay: true } level && level.level!.costMoves > 0);
        // One move, which waits for the next, however long its cascade is.
        var (first, before) = (Move(), "");
        for (var i = 0; i < 2 && !replay.IsOver; i++)
        {
            // After two steps the replay stands at its third move and this holds the text of the
            // second, which is where Back has to lead.
            before = Move();
            Press("Step");
            Until(() => Move() != before);
            var shown = Move();
            Until(static () => Level.IsOperableBasically && !Engine.Instance.isRoundRunning || Level.level!.isComplete);
            Runner.Advance(3);
            Assert.Equal(shown, Move());
            // Two marks lie on the board for each possible swap, so 7 pairs need 14 marks. A
            // completed level is not checked for them.
            if (!Level.level!.isComplete) Assert.Equal(Engine.Instance.GetAllSwapablePairs(Engine.Instance.grid.activeRange)!.Count * 2, Marks()!.Children.Count);
        }
        Press("Back");
        Until(static () => !Game.HasLoadingScene && Marks() != null);
        Assert.Equal(before, Move());
        // Pressed again on the way there, it goes back one more.
        Press("Back");
        Until(static () => !Game.HasLoadingScene);
        Press("Back");
        Until(static () => Marks() != null);
        // The two further presses of Back went from the second move to before the first, so one
        // step has to show the first again.
        Press("Step");
        Until(() => Move() == first);
        Press("Play");
        Until(() => replay.IsOver);
        Runner.Advance(3);
        Assert.Null(replay.DiffersSince);
        Assert.Equal(operations.Select(Told), Tracker.ReplayDataOperation.Select(Told));
        Assert.Equal(boards.Select(static b => Convert.ToHexString(System.Runtime.InteropServices.MemoryMarshal.AsBytes(b.State))),
            Tracker.ReplayDataGridState.Select(static b => Convert.ToHexString(System.Runtime.InteropServices.MemoryMarshal.AsBytes(b.State))));
        Assert.Equal(boards[^1].targets, Tracker.ReplayDataGridState[^1].targets);
        // The record stays whole when its replay is left.
        Press("Again");
        Until(static () => !Game.HasLoadingScene);
        Press("Close");
        Until(static () => Game.IsActiveMapScene);
        Assert.Null(ReplayScene.Instance);
        Assert.Equal(had, Belongings());
        Assert.Equal(1, Game.SelectedStartPropDict[StartPropType.Stripe]);
        Assert.Equal(boards.Count, Tracker.ReplayDataGridState.Count);
        Assert.Empty(Errors);

        void Press(string button) => Click(replay.Object.Find($"Panel/{button}/Label")!);
        // The text without its last word, so "a b c" gives "a b". A text with no space would
        // throw.
        string Move() => replay.operationText.Content[..replay.operationText.Content.LastIndexOf(' ')];
        static SceneObject? Marks() => LevelController.current?.currGridView?.GetHolder(GridHolderType.Guides).Find("Swaps");
        // Works on a copy with the time set to zero, because the replay does not keep the player's
        // pace.
        static OperationItem Told(OperationItem operation) => operation with { time = 0 };
    }

    static (int, int, int, int, int) Belongings() =>
        (Game.User!.Cash, Game.User.StarInfo.Star, Game.User.EnergyStatus.Energy, Game.User.LevelStatus.Level, Game.User.GetProp(PropsType.Spoon));

    static CellModel MiddleOf(GridModel grid)
    {
        var cells = new List<CellModel>();
        foreach (var cell in new ActiveCellWalk(grid))
            if (cell.CanUseProp(PropsType.Spoon)) cells.Add(cell);
        // Of 9 usable cells this takes the one at index 4. A board without any would throw.
        return cells[cells.Count / 2];
    }
}
