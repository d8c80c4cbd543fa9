using BoardTests;
using Brisklume;

namespace PieceTests;

/// <summary>What leaves the board, rises, floats or runs by itself.</summary>
public class MoverTests : ContentTest
{
    const string Legend = """
        S: { element: TrainStation }, W: { element: Waffle }, "|": { isShaft: true },
        N: { element: MusicNote }, O: { element: MusicNote, obstacle: Bubble, isExit: true }, P: { element: MusicNote, obstacle: Pretzel, isExit: true }, e: { isExit: true },
        c: { element: Climber Red }, C: { element: Climber Blue }, t: { element: Climber Red, obstacle: Pretzel },
        i: { element: Jelly Red, teleId: 1 }, I: { element: Climber Red, teleId: 1 }, x: { element: Jelly Red, teleId: 2 }, X: { element: Climber Red, teleId: 2 },
        j: { element: BubbleNozzle }, J: { element: { type: BubbleNozzle, hp: 100 } }, R: { element: Jelly Red, obstacle: Bubble }, B: { element: Jelly Blue, obstacle: Bubble },
        f: { element: Jelly Red, nozzle: { position: 3 } }, F: { element: Jelly Blue, nozzle: { position: 3 } },
        4: { element: { type: MiceBox, hp: 4 } }, 1: { element: { type: MiceBox, hp: 1 } }
        """;

    static PlayedBoard Board(string drawing, string targets = "Jelly Pink: 9999") => PlayedBoard.Closed(drawing, Legend, targets);

    /// <summary>A bubble around it pops; what holds it fast keeps it.</summary>
    [Theory]
    [InlineData("W N W\nW N W\nW e W", "W _ W\nW _ W\nW e W", 2)]
    [InlineData("W N W\nW r W\nW O W", "W _ W\nW N W\nW 1 W\n1 = JellyRed on Exit", 1)]
    [InlineData("W N W\nW P W", "W N W\nW P W", 0)]
    public void Notes_leave_through_exits(string before, string after, int left)
    {
        var board = Board(before, "MusicNote: 9");
        PlayedBoard.Engine.isStable = false;
        board.Settle();
        Assert.Equal(after, board.Rows);
        Assert.Equal(left, board.Level.targets[0].numElim);
        Assert.Empty(Errors);
    }

    static void EndRound(PlayedBoard board)
    {
        PlayedBoard.Engine.round.isSwapDoneThisRound = true;
        PlayedBoard.Engine.isStable = false;
        board.Settle();
    }

    /// <summary>A board below a wall, into which nothing falls either.</summary>
    static PlayedBoard Walled(string drawing, string more = "")
    {
        var rows = drawing.Split('\n');
        var walls = string.Join(", ", Enumerable.Range(0, rows[0].Split(' ').Length).Select(col => $"\"{2 * col}\": {{ isSteady: true }}"));
        return new(drawing, Legend, more: $"grid: {{ {more} borders: {{ \"{2 * rows.Length - 1}\": {{ {walls} }} }} }}");
    }

    [Theory]
    [InlineData("r\nc\nW", "c\nr\nW")]
    [InlineData("r\nc\nC\nW", "c\nC\nr\nW")]
    [InlineData("r\n|\nc", "c\n|\nr")]
    [InlineData("i -\n- X", "I -\n- x")]
    [InlineData("c\nC\nb", "_\nC\nb")]
    [InlineData("W\nc", "W\nc")]
    [InlineData("r\nt", "r\nt")]
    public void Balloons_rise_after_a_move_and_leave_at_the_top(string before, string after)
    {
        var board = Walled(before);
        EndRound(board);
        Assert.Equal(after, board.ToString());
        Assert.Empty(Errors);
    }

    /// <summary>Three for each nozzle; two nozzles may aim at the same piece.</summary>
    [Theory]
    [InlineData("J r b W", "j R B W")]
    [InlineData("J r J", "j R j")]
    [InlineData("J W c", "j W c")]
    public void Nozzles_wrap_pieces_into_bubbles(string before, string after)
    {
        var board = Board(before);
        PlayedBoard.Engine.isStable = false;
        board.Settle();
        Assert.Equal(after, board.Rows);
        Assert.False(board[0, 0].element!.isReadyToTrigger);
        Assert.Empty(Errors);
    }

    /// <summary>As many as the board may have at once.</summary>
    [Fact]
    public void Nozzles_beside_the_board_push_bubbles_in()
    {
        var board = Walled("W W\nf F\nF f", "maxActiveBubbleNum: 3,");
        var bubbles = board.Grid.AllCells().Where(static cell => cell.HasBubble);
        EndRound(board);
        Assert.Equal(3, bubbles.Count());
        EndRound(board);
        Assert.Equal(3, bubbles.Count());
        Assert.Empty(Errors);
    }

    /// <summary>Hits a cell on a board of houses, where "m" marks those with a mouse, and later another one.</summary>
    static PlayedBoard Startle(string drawing, string mice, ElimSource source, GridPosition first, GridPosition? later)
    {
        var rows = mice.Split('\n');
        var hidden = from row in Enumerable.Range(0, rows.Length) from col in Enumerable.Range(0, rows[0].Length)
                     where rows[^(row + 1)][col] == 'm' select $"{{ type: 3, direction: 1, row: {row}, col: {col}, rowSpan: 1, colSpan: 1 }}";
        var board = new PlayedBoard(drawing, Legend, "Mice: 9", more: $"grid: {{ collections: [{string.Join(", ", hidden)}] }}");
        PlayedBoard.Engine.EliminateCell(board[first.row, first.col], source);
        PlayedBoard.Engine.isStable = false;
        Step(15);
        if (later is { } second) PlayedBoard.Engine.EliminateCell(board[second.row, second.col], ElimSource.Bomb);
        board.Settle();
        return board;
    }

    static string Mice(PlayedBoard board) => string.Join('\n', board.Grid.cells.Reverse().Select(static row => string.Concat(row.Select(static cell => cell!.HasMice ? 'm' : '.'))));

    /// <summary>To a house beside its own with room, or else home again; without any house it is caught.</summary>
    [Theory]
    [InlineData("4 4 4", "m..", ElimSource.Bomb, 0, null, ".m.", 0)]
    [InlineData("4 4 4", "mm.", ElimSource.Bomb, 0, null, "mm.", 0)]
    [InlineData("4 W 4", "m..", ElimSource.Bomb, 0, null, "m..", 0)]
    [InlineData("1 4 W", "m..", ElimSource.Bomb, 0, null, ".m.", 0)]
    [InlineData("1 W 4", "m..", ElimSource.Bomb, 0, null, "...", 1)]
    [InlineData("4 4 4", "m..", ElimSource.Spoon, 0, null, "...", 1)]
    [InlineData("1 1 W", "m..", ElimSource.Bomb, 0, 1, "...", 1)]
    [InlineData("4 1 W", "m..", ElimSource.Bomb, 0, 1, "m..", 0)]
    [InlineData("1 W W", "m..", ElimSource.Bomb, 0, 0, "...", 1)]
    public void A_startled_mouse_looks_for_another_house(string houses, string before, ElimSource source, int hit, int? later, string after, int caught)
    {
        var board = Startle(houses, before, source, new(0, hit), later is { } col ? new(0, col) : null);
        Assert.Equal(after, Mice(board));
        Assert.Equal(caught, board.Level.targets[0].numElim);
        Assert.Equal(before.Count('m'.Equals) - caught, board.Grid.collections.Count);
        Assert.All(board.Grid.cells[0], static cell => Assert.Equal(MouseState.Empty, cell!.mouseState));
        Assert.Empty(Errors);
    }

    /// <summary>A mouse that has only just slipped into a house is hit again: it comes out as large as it was, and what is caught reaches the bar.</summary>
    [Theory]
    [InlineData("4 1 W", 0)]
    [InlineData("1 1 W", 1)]
    public void A_mouse_may_be_startled_while_it_hides(string houses, int caught)
    {
        var board = new PlayedBoard(houses, Legend, "Mice: 9", more: "grid: { collections: [{ type: 3, direction: 1, row: 0, col: 0, rowSpan: 1, colSpan: 1 }] }");
        var mouse = board.Watch().GetCollection(board.Grid.collections[0])!;
        var size = mouse.Object.LocalScale;
        PlayedBoard.Engine.EliminateCell(board[0, 0], ElimSource.Bomb);
        PlayedBoard.Engine.isStable = false;
        for (var steps = 0; !board[0, 1].HasMice && steps < 60; steps++) Step();
        Step(5);
        PlayedBoard.Engine.EliminateCell(board[0, 1], ElimSource.Bomb);
        Step(15);
        Assert.True(mouse.Object.Active);
        Assert.Equal(size, mouse.Object.LocalScale);
        board.Settle();
        Step(240);
        Assert.Equal((caught, caught == 1), (board.Level.targets[0].numElim, mouse.Alive() == null));
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(0.1f, 2, "FlyMob_path_u")]
    [InlineData(2, 2, "FlyMob_path_ru")]
    [InlineData(-3, 0, "FlyMob_path_m")]
    [InlineData(1, -2, "FlyMob_path_rd")]
    [InlineData(0, -1, "FlyMob_path_d")]
    public void Moths_climb_in_another_way_than_they_sink(float x, float y, string path) => Assert.Equal(path, FlyMobActionCmd.PathFor(new(x, y)));

    /// <summary>Nobody puts moths on a board, but there they could live.</summary>
    [Fact]
    public void A_moth_takes_the_place_of_a_piece()
    {
        var board = new PlayedBoard("M W r", "M: { element: FlyMob Red }, W: { element: Waffle }");
        PlayedBoard.Engine.AddCommand(new FlyMobActionCmd(board[0, 0].element!, board[0, 0], board[0, 2]));
        PlayedBoard.Engine.isStable = false;
        board.Settle();
        Assert.Equal("FlyMobRed", board[0, 2].element!.name);
        Assert.Empty(Errors);
    }

    /// <summary>Whatever is on its way then goes back to where it can be used again.</summary>
    [Fact]
    public void A_level_can_be_left_while_they_move()
    {
        for (var steps = 0; steps < 120; steps += 10)
        {
            var board = new PlayedBoard("c r J 4 N\nW c b 4 e", Legend, "Mice: 1, MusicNote: 1", more: "grid: { collections: [{ type: 3, direction: 1, row: 0, col: 3, rowSpan: 1, colSpan: 1 }] }");
            board.Watch();
            var engine = PlayedBoard.Engine;
            engine.AddCommand(new MoveClimberCmd([board[1, 1], board[0, 1]]));
            engine.AddCommand(new ExitClimberCmd(board[1, 0]));
            engine.EliminateCell(board[0, 3], ElimSource.Bomb);
            engine.isStable = false;
            Step(steps);
            board.Leave(viewsFirst: true);
            PlayedBoard.CheckPools();
        }
        Assert.Empty(Errors);
    }
}
