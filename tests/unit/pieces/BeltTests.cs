/*
 * Draws boards with conveyor belts as text, moves the belts and compares the drawings or the
 * models. New turns a drawing into a PlayedBoard and hands back a draw function that writes the
 * board in the same letters. Run makes one move with a ConveyorMoveCmd and returns the look at its
 * end, so most tests are New, Run and a comparison. Rows of the board count from the bottom, while
 * New walks its drawing from the top.
 */
using BoardTests;
using Brisklume;

namespace PieceTests;

public class BeltTests : ContentTest
{
    /// <summary>
    /// What a letter puts into a cell, in the board's own notation. New also searches these texts
    /// to get back from a cell to its letter, so two letters must not have the same one.
    /// </summary>
    static readonly Dictionary<char, string> Contents = new()
    {
        ['_'] = "", ['r'] = "element: Jelly Red", ['b'] = "element: Jelly Blue", ['g'] = "element: Jelly Green", ['y'] = "element: Jelly Yellow",
        ['t'] = "element: Jelly Red, addition: Tiles", ['T'] = "addition: Tiles", ['i'] = "element: Jelly Blue, addition: { type: IceLayer, hp: 2 }",
        ['h'] = "element: Jelly Green, addition: Honey", ['H'] = "addition: Honey", ['C'] = "element: Jelly Red, addition: Cloud",
        ['R'] = "element: Jelly Red, addition: Honey", ['p'] = "element: Jelly Blue, obstacle: Pretzel", ['j'] = "element: Jelly Green, Jam: true",
        ['d'] = "element: Jelly Yellow, dyeRug: 1", ['c'] = "element: Jelly Red, obstacle: Chain", ['B'] = "element: Button", ['W'] = "element: Waffle",
        ['L'] = "element: { type: Lock, color: Blue }", ['M'] = "element: { type: Table, hp: 3 }", ['A'] = "element: { type: AntiqueBox, hp: 2 }, addition: IceLayer",
    };

    /// <summary>The letter of each cell's content and the way of its belt: "r> bv". What leaves at '}' comes in again at '{', both to the right.</summary>
    static PlayedBoard New(string drawing, out Func<string> draw, string more = "")
    {
        var rows = drawing.Split('\n').Select(row => row.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToArray();
        var symbols = new Dictionary<string, char>();
        // Each different cell text gets one sign of its own, counted up from U+0100. A repeated
        // text leaves the count as it is, so the signs have no gaps.
        for (var row = 0; row < rows.Length; row++)
            for (var col = 0; col < rows[row].Length; col++)
                symbols.TryAdd(Cell(row, col), (char)('\u0100' + symbols.Count));
        var board = new PlayedBoard(string.Join('\n', rows.Select((cells, row) => string.Join(' ', cells.Select((_, col) => symbols[Cell(row, col)])))),
            string.Join(", ", symbols.Select(s => $"{s.Value}: {{ {s.Key} }}")), more: more);
        // The way back from sign to letter. Comparing up to ", conveyor" keeps 'r' from matching a
        // cell of 't', whose text begins the same but goes on with an addition.
        var letters = symbols.ToDictionary(s => s.Value, s => Contents.First(c => s.Key.StartsWith(c.Value + (c.Value == "" ? "conveyor" : ", conveyor")) || s.Key == c.Value).Key);
        // Signs become letters, and whatever else the board writes stays, such as the digits and
        // their explanations for mixtures that have no letter.
        draw = () => string.Concat(board.ToString().Select(c => letters.GetValueOrDefault(c, c)));
        return board;

        string Cell(int row, int col)
        {
            var cell = rows[row][col];
            var content = Contents[cell[0]];
            if (cell.Length == 1) return content;
            // Looks for the neighbour whose arrow points into this cell: the left one with > or {,
            // the right one with <, the one below with ^, the one above with v. Off the board
            // ElementAtOrDefault gives null. Where nobody feeds the belt, '>' is assumed.
            var from = new[] { (0, -1, ">{"), (0, 1, "<"), (1, 0, "^"), (-1, 0, "v") }.FirstOrDefault(side =>
                rows.ElementAtOrDefault(row + side.Item1)?.ElementAtOrDefault(col + side.Item2) is { Length: 2 } before && side.Item3.Contains(before[1])).Item3 ?? ">";
            // Both directions tell the way of travel: in "r> bv" the second cell is entered to the
            // right (4) and left downwards (2). '}' and '{' carry the same id, which ties the exit
            // to the entrance.
            return $"{content}{(content == "" ? "" : ", ")}conveyor: {{ outDirection: {Way(cell[1])}, inDirection: {(cell[1] == '{' ? 4 : Way(from[0]))}, teleInId: {(cell[1] == '}' ? 1 : 0)}, teleOutId: {(cell[1] == '{' ? 1 : 0)} }}";
        }

        static int Way(char arrow) => arrow switch { '^' => 1, 'v' => 2, '<' => 3, _ => 4 };
    }

    /// <summary>How the board looks when all belts have moved on, and nothing has fallen yet.</summary>
    static string Run(PlayedBoard board, Func<string> draw)
    {
        var after = "";
        var command = new ConveyorMoveCmd(board.Grid.conveyorBelts!);
        // Drawn at the very moment the move is done, because the engine may let pieces fall before
        // Until returns.
        command.DoneEvent += _ => after = draw();
        PlayedBoard.Engine.AddCommand(command);
        PlayedBoard.Engine.isStable = false;
        PlayedBoard.Until(() => command.isDone, 0.2f);
        return after;
    }

    /// <summary>
    /// In the fourth case the second tile can't go onto the honey and stays, so the first finds its
    /// place taken and stays too. The ice has a free way and travels with its blue jelly.
    /// </summary>
    [Theory]
    [InlineData("""
        r> bv
        g^ _<
        """, """
        g r
        _ b
        """)]
    [InlineData("""
        r> p> jv
        d^ W< i<
        """, """
        d r p
        W i j
        """)]
    // Honey and dust stay where they are, and what lies in them changes.
    [InlineData("""
        r> h> rv
        b^ g< C<
        """, """
        b 1 g
        g r C
        1 = JellyRed on Honey on Conveyor
        """)]
    // A layer that finds honey before it stays as well; the others travel.
    [InlineData("""
        t> t> hv
        b^ i< g<
        """, """
        1 t 2
        i g g
        1 = JellyBlue on Tiles 1 on Conveyor
        2 = JellyRed on Honey on Conveyor
        """)]
    // Out at one side of the board, and in at the other.
    [InlineData("r{ b> t> g}", "g r b t")]
    public void A_belt_moves_on_what_lies_there(string before, string after)
    {
        var board = New(before, out var draw);
        // A raw string takes the line endings of its source, while the board writes plain line
        // feeds.
        Assert.Equal(after.ReplaceLineEndings("\n"), Run(board, draw));
        Assert.Empty(Errors);
    }

    /// <summary>Once in each round that a swap began; never where something holds a belt fast.</summary>
    [Fact]
    public void Free_belts_move_after_a_swap()
    {
        var board = New("""
            r> bv g> cv b> Lv _> _v y> Wv
            g^ y< r^ b< r^ g< M^ _< b^ r<
            y y r y g b r g b g
            """, out _);
        // The round without a swap comes first and moves nothing, so these pieces serve for both
        // comparisons.
        var before = Pieces();
        for (var booster = 1; booster >= 0; booster--)
        {
            PlayedBoard.Engine.round.isUsedPropThisRound = booster == 1;
            PlayedBoard.Engine.round.isSwapDoneThisRound = booster == 0;
            PlayedBoard.Engine.isStable = false;
            var seconds = board.Settle();
            Assert.Equal(booster == 0, seconds > ConveyorMoveCmd.CONVEYOR_MOVE_START_DELAY + 1 / 6f);
            var moved = Pieces().Zip(before).Count(pair => pair.First != pair.Second);
            // Of five rings with four cells each, the first and the last run: 4 + 4 = 8 cells
            // change. The chain, the lock and the table hold theirs fast, but the waffle travels.
            Assert.Equal(booster == 0 ? 8 : 0, moved);
        }

        ElementModel?[] Pieces() => [.. board.Grid.AllCells().Select(cell => cell.element)];
    }

    /// <summary>Somebody watches: all is seen where it lies, and nothing is left over.</summary>
    [Fact]
    public void What_travels_is_seen_where_it_lies()
    {
        var board = New("""
            r> p> jv W y b
            d^ W< i< W b y
            W{ j> t> W} y y
            """, out var draw);
        var view = board.Watch();
        var shown = Views();
        // Seven moves take the ring of six once round and one cell on, and the ring of four three
        // cells on, so no piece ends where it began.
        for (var i = 0; i < 7; i++) Run(board, draw);
        Step();
        Assert.Equal(shown, Views());
        // A view lies at its column and row, and only additions are masked by the grid.
        foreach (var (item, itemView) in view.items)
            Assert.Equal((item.col, item.row, item is AdditionModel), (itemView.Object.LocalPosition.X, itemView.Object.LocalPosition.Y, itemView.isGridMasked));
        foreach (var cell in board.Grid.AllCells())
            if (cell.hasJam) Assert.Equal(new(cell.col, cell.row, 0), view.GetJamView(cell)!.Object.LocalPosition);
        Assert.Empty(Errors);

        // Sorted names for each layer: the order of the views doesn't matter, but a lost or
        // doubled one does.
        string Views() => string.Join("\n", view.Object.Children.Where(layer => layer.Children.Count > 0).Select(layer => $"{layer.Name}: {string.Join(' ', layer.Children.Select(o => o.Name).Order())}"));
    }

    /// <summary>Tiles that a belt moves on uncover a toy only where none follow, and cover it where they come to lie.</summary>
    [Fact]
    public void Belts_give_no_toy_away()
    {
        var board = New("""
            t> tv y
            t^ r< b
            """, out var draw, "grid: { collections: [{ type: 2, direction: 1, row: 0, col: 0, rowSpan: 2, colSpan: 2 }, { type: 2, direction: 1, row: 0, col: 0, rowSpan: 1, colSpan: 1 }] }");
        Run(board, draw);
        var toy = Assert.Single(board.Grid.collections);
        // The single cell at the bottom left loses its tile and gets none, so the small toy is
        // gone. The large one lost that cell and gained the one to its right, and still has three.
        Assert.Equal((2, 3), (toy.rowSpan, toy.cellPos.Count));
        // ToArray, because crushing may change the list that is being walked.
        foreach (var cell in toy.cellPos.ToArray()) PlayedBoard.Engine.CrushAddition(board.Grid.GetCellAt(cell)!.addition!, collect: true);
        Assert.Empty(board.Grid.collections);
    }

    /// <summary>A box takes what it hides along, ice and all; only its end brings that to light.</summary>
    [Fact]
    public void An_antique_travels_in_its_box()
    {
        var board = New("""
            A> bv y
            g^ r< b
            """, out var draw, "grid: { collections: [{ type: 4, direction: 1, row: 1, col: 0, rowSpan: 1, colSpan: 1 }] }");
        Run(board, draw);
        var antique = Assert.Single(board.Grid.collections);
        // Row 1 is the upper row: the box went from column 0 to column 1 there, and the antique's
        // own position, the new cell and the old cell must agree on it.
        Assert.Equal((antique, new(1, 1), null), (board[1, 1].collectionModel, antique.pos, board[1, 0].collectionModel));
        // Two hits, as many as the box has hp.
        for (var hit = 0; hit < 2; hit++) PlayedBoard.Engine.EliminateCell(board[1, 1], ElimSource.Undefined);
        Assert.Empty(board.Grid.collections);
    }
}
