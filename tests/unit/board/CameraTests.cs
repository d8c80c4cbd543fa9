/*
 * Flies a camera over boards wider than its window and checks its timing, its window, and how the
 * game moves on with it. The first tests drive a bare GridCamera with Step and count sixtieths of
 * a second. Later ones play whole boards in parts of 6 by 6 cells, where activeRange tells which
 * part is in play. The last test compares the area inside a traced outline with that of the
 * visible cells. Rows count from the bottom, so the last line of a drawing is row 0.
 */
using Brisklume;

namespace BoardTests;

/// <summary>The camera over boards that are larger than the screen, which nobody watches here.</summary>
public class CameraTests : StageTest
{
    static GridCamera NewCamera(GridModel grid, float scale = 1)
    {
        var camera = new SceneObject("camera").Add<GridCamera>();
        camera.Init(grid, scale);
        return camera;
    }

    /// <summary>Points over the 3rd, 11th and 23rd column.</summary>
    static GridModel NewLongBoard(string sequence = "") => new DrawnBoard(
        ". . 1 . . . . . . . 2 . . . . . . . . . . . 3 . .",
        "1: { element: Jelly, cameraTarget: 1 }, 2: { element: Jelly, cameraTarget: 2 }, 3: { element: Jelly, cameraTarget: 3 }",
        $"cameraRowCount: 1, cameraColCount: 4, cameraMoveSequenceLevelBegin: '{sequence}'").Grid;

    /// <summary>
    /// The points lie on columns 2, 10 and 22, and the flight starts at the first. The times fit an
    /// acceleration of 12 and a top speed of 10. Eight units peak at 9.8, below that speed, and
    /// take 2 * sqrt(8 / 12) = 1.633 s; twenty reach it and take 20 / 10 + 10 / 12 = 2.833 s. Both
    /// rates are in scaled units, so scale 0.5 makes it a flight of ten.
    /// </summary>
    [Theory]
    [InlineData(2, 1, 1.633f)]
    [InlineData(3, 1, 2.833f)]
    [InlineData(3, 0.5f, 1.833f)]
    [InlineData(1, 1, 0)]
    public void A_flight_takes_as_long_as_speeding_up_and_braking_need(int target, float scale, float seconds)
    {
        var grid = NewLongBoard();
        var camera = NewCamera(grid, scale);
        camera.LookAt(grid.cameraTargets[target]);
        var steps = 0;
        for (; camera.isMoving; steps++) Step();
        // Arrival is only seen on whole steps, hence up to one and a half steps more than the
        // exact time.
        Assert.InRange(steps / 60f, seconds, seconds + 1.5f / 60);
        Assert.Equal((grid.cameraTargets[target].pos * scale, target), (camera.Object.LocalPosition.AsVector2(), grid.cameraInfo.curCameraTarget));
    }

    /// <summary>
    /// The minus in the sequence marks the point to rest at. With a wait of one second, a single
    /// rest gives about 60 steps in which the centre stays exactly where it was; resting at the 2
    /// as well would add 60 each time. The start and completion events come once for the whole
    /// sequence, not for each point.
    /// </summary>
    [Fact]
    public void The_preview_rests_where_it_is_told_to_and_passes_the_other_points()
    {
        CommonConfig.cameraWaitTime = 1;
        var grid = NewLongBoard("1|2|-3|2|1");
        var camera = NewCamera(grid);
        var seen = new List<string>();
        camera.MoveStartEvent += () => seen.Add("starts");
        camera.MovingEvent += () => seen.Add($"{grid.cameraInfo.curCameraTarget}");
        camera.MoveCompleteEvent += () => seen.Add("is there");
        camera.LookAtSequenceExceptFirst(grid.cameraSequenceLevelBegin);
        var (rests, last) = (0, 0f);
        while (camera.isMoving)
        {
            Step();
            if (camera.viewport.centerX == last) rests++;
            last = camera.viewport.centerX;
        }
        // The wait time is static and would slow down later tests, so it goes back before an
        // assertion can end this one.
        CommonConfig.cameraWaitTime = 0;
        Assert.Equal("starts 2 3 2 1 is there", string.Join(' ', seen.Where((what, i) => i == 0 || what != seen[i - 1])));
        Assert.InRange(rests, 59, 62);
    }

    /// <summary>
    /// A cell reaches half a unit to each side of its whole number, and the window is 4 columns
    /// wide. Centre 2.75 sees 0.75 to 4.75, which touches columns 1 to 5, and the offset is the
    /// left edge plus a half: 1.25. A centre off by 0.001 still counts as 2.5, or a rounding error
    /// would add a fifth column. Centre 0 reaches past the board to column -2, which is in the
    /// range but not valid.
    /// </summary>
    [Theory]
    [InlineData(2.5f, 1, 4, 1)]
    [InlineData(2.501f, 1, 4, 1)]
    [InlineData(2.75f, 1, 5, 1.25f)]
    [InlineData(0, -2, 5, -1.5f)]
    public void Between_cells_the_window_touches_one_more(float center, int minCol, int colSpan, float offset)
    {
        var window = new GridViewport(NewLongBoard(), new(center, 0));
        Assert.Equal((new GridRange(0, minCol, 1, colSpan), offset), (window.range, window.offsetX));
        Assert.Equal(minCol >= 0, window.IsCellValid(0, minCol));
        Assert.False(window.IsCellValid(0, minCol + colSpan));
    }

    const string Notes = """
        N: { element: MusicNote }, E: { element: Jelly, isExit: true }, b: { element: Jelly, obstacle: Bubble }, C: { element: { type: Bomb, subType: Color, color: Purple } },
        1: { element: Jelly, cameraTarget: 1, cameraTargetOffset: 8 }, 2: { element: Jelly, cameraTarget: 2, cameraTargetOffset: 8 },
        3: { element: Jelly, cameraTarget: 3, cameraTargetOffset: 8 }
        """;

    /// <summary>
    /// Two parts, each with a note right above an exit. The goal is two notes, so the first part
    /// alone cannot complete the level. The bubble at row 4, column 3 and the colour bomb at row 3,
    /// column 0 show later whether the first part was left.
    /// </summary>
    internal static PlayedBoard NewBoardOfNotes(string sequence = "") => new("""
        . . . . . . . . . . . .
        . . . b . . . . . . . .
        C . 1 . . . . . 2 . . .
        . . . . . . . . . . . .
        N . . . . . N . . . . .
        E . . . . . E . . . . .
        """, Notes, "MusicNote: 2", more: $"keepBombsToNextBoard: true\ngrid: {{ cameraRowCount: 6, cameraColCount: 6, cameraMoveSequenceLevelBegin: '{sequence}' }}");

    /// <summary>The first part of the board has only one.</summary>
    internal static void LetNoteOut(PlayedBoard board)
    {
        // The note goes to the exit first; once the jelly has replaced it in row 1, that cell
        // could no longer supply it.
        Engine.ReplaceCellElement(board[0, 0], board[1, 0].element!);
        Engine.ReplaceCellElement(board[1, 0], ElementModel.CreateJelly(ElementColor.Red));
        Engine.Instance.isStable = false;
    }

    [Fact]
    public void When_all_is_done_where_it_looks_the_camera_flies_on_and_the_game_with_it()
    {
        var board = NewBoardOfNotes();
        var (first, second) = (new GridRange(0, 0, 6, 6), new GridRange(0, 6, 6, 6));
        Assert.Equal(first, board.Grid.activeRange);

        LetNoteOut(board);
        var seconds = board.Settle();
        // The flight over six columns alone takes 2 * sqrt(6 / 12) = 1.41 s, too short to reach
        // top speed.
        Assert.True(seconds > 1 + 2 * MathF.Sqrt(6f / 12), $"{seconds} s");
        Assert.Equal((second, 2), (board.Grid.activeRange, board.Grid.cameraInfo.curCameraTarget));
        Assert.Null(board[4, 3].obstacle);
        Assert.Single(board.Grid.AllCells(), c => c is { col: >= 6, element: { isBomb: true, subType: (int)BombType.Color } });

        Assert.NotNull(PlayedBoard.Engine.GetRandomSwapablePairs(board.Grid, second));
        Assert.False(board.Level.isComplete);
        Assert.Empty(Errors);
    }

    [Fact]
    public void After_the_preview_the_game_begins_where_it_ended()
    {
        var board = NewBoardOfNotes("2|1");
        Assert.Equal(6, board.Grid.activeRange.minCol);
        Assert.Equal(LevelPlayStep.None, LevelController.current!.PlayStep);
        PlayedBoard.Until(() => LevelController.current!.PlayStep == LevelPlayStep.Playing, atMost: 2);
        Assert.Equal(new GridRange(0, 0, 6, 6), board.Grid.activeRange);
        // Unlike after a real change of part, the bubble is still there: a preview that crosses
        // the board does not count as leaving a part.
        board.Settle();
        Assert.NotNull(board[4, 3].obstacle);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_robot_plays_a_long_board_from_part_to_part()
    {
        for (var seed = 1; seed <= 5; seed++)
        {
            Rng.Seed(seed);
            var board = new PlayedBoard("""
                . . . N . . . . . N . . . . . . N .
                . . . . . . . - . . . . . b . . . .
                . . 1 . . . . . 2 . . . . . 3 . . .
                . - . . . . . . . . - . . . . . . .
                . . . . . . . . . . . . . . . . . .
                E E E E E E E E E E E E E E E E E E
                """, Notes, "MusicNote: 3", more: "grid: { cameraRowCount: 6, cameraColCount: 6 }", moves: 60);
            // The condition also plays: each call makes a swap if the level takes one. It ends on
            // no moves left too, so a lost game fails at the assertion below and not by running
            // out of time.
            PlayedBoard.Until(() =>
            {
                if (LevelController.current!.IsOperatable()) LevelRobot.DoSimSwap(LevelController.current);
                return board.Level.isComplete || board.Level.moves == 0;
            }, atMost: 1800);
            Assert.Equal((true, new GridRange(0, 12, 6, 6)), (board.Level.isComplete, board.Grid.activeRange));
            Runner.Reset();
        }
        Assert.Empty(Errors);
    }

    /// <summary>It encloses exactly what is seen, also of cells that the window cuts.</summary>
    [Fact]
    public void The_outline_goes_around_all_cells_and_holes()
    {
        var (sharp, round) = (new GridOutline(0, 0), new GridOutline(0.19f, 0.43f));
        for (var seed = 1; seed <= 300; seed++)
        {
            Rng.Seed(seed);
            var cells = Enumerable.Range(0, 49).Where(_ => Rng.Value < 0.7f).ToHashSet();
            // The lower edge falls between -0.5 and 0.5 and the upper one between 5.5 and 6.5, so
            // the window cuts only the outermost cells and no size below becomes negative.
            var (min, max) = (new Vector2(Rng.Value, Rng.Value) - new Vector2(0.5f), new Vector2(5 + Rng.Value, 5 + Rng.Value) + new Vector2(0.5f));
            foreach (var outline in new[] { sharp, round })
                outline.Trace(new(0, 0, 7, 7), min, max, (row, col) => row is >= 0 and < 7 && col is >= 0 and < 7 && cells.Contains(row * 7 + col));

            var seen = cells.Sum(cell =>
            {
                var middle = new Vector2(cell % 7, cell / 7);
                var size = Vector2.Min(middle + new Vector2(0.5f), max) - Vector2.Max(middle - new Vector2(0.5f), min);
                return size.X * size.Y;
            });
            Assert.Equal(seen, AreaOf(sharp), 0.001f);
            // Rounding shifts the area a little at each corner, so the tolerance grows with the
            // number of points.
            Assert.Equal(seen, AreaOf(round), 0.04f * round.Points.Count / 7);
        }

        // Sums the cross products of neighbouring points and halves them: a unit square run
        // counterclockwise gives 2 / 2 = 1. Holes run the other way and subtract themselves.
        // Points of all loops lie in one list, and Ends holds the index where the next loop
        // begins, so the step between two loops is skipped. Each loop must repeat its first point
        // at its end, as no closing edge is added here.
        static float AreaOf(GridOutline outline)
        {
            var area = 0f;
            for (var i = 1; i < outline.Points.Count; i++)
                if (!outline.Ends.Contains(i)) area += outline.Points[i - 1].Place.X * outline.Points[i].Place.Y - outline.Points[i].Place.X * outline.Points[i - 1].Place.Y;
            return area / 2;
        }
    }
}
