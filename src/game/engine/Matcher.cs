namespace Brisklume;

/// <summary>Finds where pieces of one colour line up: in lines from three to five, in squares, and in what these form together.</summary>
public sealed partial class Matcher
{
    public const int MIN_MATCH_COUNT = 3, SPECIAL_MATCH_COUNT = 4, MAX_MATCH_COUNT = 5;

    /// <summary>Cells that an earlier match of the same search has taken.</summary>
    readonly HashSet<CellModel> _taken = [];

    readonly List<(int weight, CellModel cell)> _weights = [];
    int[] _hRuns = [], _vRuns = [], _squares = [];

    bool IsCellValidForMatch(CellModel cell) => cell is { isAvailable: true, isElimByMatch: true } && !_taken.Contains(cell);

    bool Joins(GridModel grid, int row, int col, ElementColor color) =>
        grid.GetActiveCellAt(row, col) is { } cell && cell.showedColor == color && IsCellValidForMatch(cell);

    /// <summary>How far the colour reaches to both sides of a cell; together no more than five are seen.</summary>
    (int near, int far) Reach(GridModel grid, CellModel cell, ElementColor color, int dRow, int dCol)
    {
        int near = 0, far = 0;
        for (var i = 1; i < MAX_MATCH_COUNT && 1 + near + far < MAX_MATCH_COUNT; i++)
        {
            if (near == i - 1 && Joins(grid, cell.row - i * dRow, cell.col - i * dCol, color)) near++;
            if (far == i - 1 && Joins(grid, cell.row + i * dRow, cell.col + i * dCol, color)) far++;
            if (near < i && far < i) break;
        }
        return (near, far);
    }

    /// <param name="targetPos">Where the special piece should be born: the cell of the swapped piece. Invalid for what falls into place.</param>
    public MatchInfo? GetMatchAt(GridModel grid, CellModel? cell, GridPosition targetPos)
    {
        if (cell == null || !IsCellValidForMatch(cell)) return null;
        var color = cell.showedColor;
        if (color == ElementColor.None) return null;
        var (left, right) = Reach(grid, cell, color, 0, 1);
        var (down, up) = Reach(grid, cell, color, 1, 0);
        var (hCount, vCount) = (1 + left + right, 1 + down + up);

        // A line of five leaves a shorter one across it alone, and of two the one that lies.
        var type = MatchType.None;
        if (hCount >= MIN_MATCH_COUNT && (vCount < MAX_MATCH_COUNT || hCount == MAX_MATCH_COUNT)) type |= MatchType.Horizontal;
        if (vCount >= MIN_MATCH_COUNT && hCount < MAX_MATCH_COUNT) type |= MatchType.Vertical;
        var shapes = new Shapes();
        if (type.HasFlag(MatchType.Horizontal)) shapes.Add(grid, MatchType.Horizontal, new(cell.row, cell.col - left, 1, hCount));
        if (type.HasFlag(MatchType.Vertical)) shapes.Add(grid, MatchType.Vertical, new(cell.row - down, cell.col, vCount, 1));
        if (hCount >= 2 && vCount >= 2 && CanMatchFourSquare(type, hCount, vCount))
            foreach (var diagonal in Engine.DIAGONAL_DIRECTIONS)
            {
                var square = GridRange.Get(cell.pos, cell.pos.Add((int)diagonal.Y, (int)diagonal.X));
                if (!IsFull(grid, square, color)) continue;
                shapes.Add(grid, MatchType.Foursquare, square);
                type |= MatchType.Foursquare;
            }
        return type == MatchType.None ? null : Join(grid, cell, targetPos, type, hCount, vCount, shapes);
    }

    static bool CanMatchFourSquare(MatchType lines, int hCount, int vCount) =>
        GameConfig.MATCH_FOURSQUARE && lines != (MatchType.Horizontal | MatchType.Vertical) && hCount < SPECIAL_MATCH_COUNT && vCount < SPECIAL_MATCH_COUNT;

    bool IsFull(GridModel grid, GridRange range, ElementColor color)
    {
        for (var row = range.minRow; row <= range.maxRow; row++)
            for (var col = range.minCol; col <= range.maxCol; col++)
                if (!Joins(grid, row, col, color)) return false;
        return true;
    }

    MatchInfo Join(GridModel grid, CellModel cell, GridPosition targetPos, MatchType type, int hCount, int vCount, Shapes shapes)
    {
        var (cells, common) = shapes.Join();
        if (cells.Count == 5 && type.HasFlag(MatchType.Foursquare) && SixthOfBlock(grid, cells) is { } sixth) cells.Add(sixth);
        if (cells.Count < SPECIAL_MATCH_COUNT) return new(cells);

        if (targetPos == GridPosition.invalid) targetPos = BirthPosition(cells[0].direction, common);
        if (CellToFormComplex(cells, targetPos) is not { } birth) return new(cells);
        var complex = FormComplex(type, hCount, vCount, cell.element!.color);
        complex.position = birth.pos;
        return new(cells, complex, birth);
    }

    /// <summary>A line of four fires across itself, one of five takes a colour; crossing lines blast, squares too.</summary>
    static ElementModel FormComplex(MatchType type, int hCount, int vCount, ElementColor color)
    {
        const MatchType both = MatchType.Horizontal | MatchType.Vertical;
        var (kind, count) = (type & both) switch
        {
            both => (BombType.Cross, 0),
            MatchType.Horizontal => (BombType.Vertical, hCount),
            MatchType.Vertical => (BombType.Horizontal, vCount),
            _ => (BombType.Square, 0),
        };
        if (count >= MAX_MATCH_COUNT) return ElementModel.CreateBomb(BombType.Color, color);
        return ElementModel.CreateBomb(count == MIN_MATCH_COUNT ? BombType.Square : kind, ElementColor.None);
    }

    /// <summary>What falls into place gives birth where pieces fall to, and at random across that.</summary>
    static GridPosition BirthPosition(Vector2 direction, GridRange range) => new(
        Along(direction.Y, range.minRow, range.rowSpan),
        Along(direction.X, range.minCol, range.colSpan));

    static int Along(float direction, int min, int span) =>
        span < 2 || direction < -0.5f ? min : direction > 0.5f ? min + span - 1 : min + Rng.Range(0, span - 1);

    /// <summary>The wanted cell if it can carry the special piece, else the last that can; a square bomb only when there is no other.</summary>
    static CellModel? CellToFormComplex(List<CellModel> cells, GridPosition wanted)
    {
        CellModel? fit = null, delayed = null;
        foreach (var cell in cells)
        {
            if (cell.CanDelayFormComplex) delayed = cell;
            if (!cell.CanCellFormComplex) continue;
            fit = cell;
            if (cell.pos == wanted) break;
        }
        return fit ?? delayed;
    }

    /// <summary>A square with a line beside it fills five cells of a block of six: the last one goes as well.</summary>
    CellModel? SixthOfBlock(GridModel grid, List<CellModel> cells)
    {
        var (minRow, maxRow) = (cells.Min(static c => c.row), cells.Max(static c => c.row));
        var (minCol, maxCol) = (cells.Min(static c => c.col), cells.Max(static c => c.col));
        foreach (var (row, col) in (ReadOnlySpan<(int, int)>)[(minRow, minCol), (minRow, maxCol), (maxRow, minCol), (maxRow, maxCol)])
            if (grid.GetActiveCellAt(row, col) is { matchable: true } corner && !cells.Contains(corner)
                && corner.showedColor == cells[0].showedColor && !_taken.Contains(corner))
                return corner;
        return null;
    }

    /// <summary>
    /// Every match that lies in a part of the board. Cells in which lines cross come first: so the best shapes win
    /// the cells that they share with others.
    /// </summary>
    public List<MatchInfo>? GetCollapseMatchInfos(GridModel grid, GridRange range)
    {
        Weigh(grid, range);
        if (_weights.Count == 0) return null;
        var matches = new List<MatchInfo>();
        foreach (var (_, cell) in _weights.OrderByDescending(static w => w.weight))
        {
            if (GetMatchAt(grid, cell, GridPosition.invalid) is not { } match) continue;
            _taken.UnionWith(match.matchCells);
            matches.Add(match);
        }
        _taken.Clear();
        return matches.Count == 0 ? null : matches;
    }

    void Weigh(GridModel grid, GridRange range)
    {
        _weights.Clear();
        var size = Math.Max(0, range.rowSpan * range.colSpan);
        if (_hRuns.Length < size) (_hRuns, _vRuns, _squares) = (new int[size], new int[size], new int[size]);
        Array.Clear(_hRuns);
        Array.Clear(_vRuns);
        Array.Clear(_squares);

        for (var i = 0; i < size; i++)
        {
            var (row, col) = (range.minRow + i / range.colSpan, range.minCol + i % range.colSpan);
            if (grid.GetActiveCellAt(row, col) is not { matchable: true, element: { } element }) continue;
            int hCount = 0, vCount = 0;
            if (_hRuns[i] == 0) hCount = MarkRun(_hRuns, i, 1, 0, 1);
            if (_vRuns[i] == 0) vCount = MarkRun(_vRuns, i, range.colSpan, 1, 0);
            var lines = (hCount > 0 ? MatchType.Horizontal : 0) | (vCount > 0 ? MatchType.Vertical : 0);
            if (_squares[i] == 0 && CanMatchFourSquare(lines, hCount, vCount) && Matches(row, col + 1) && Matches(row + 1, col) && Matches(row + 1, col + 1))
                _squares[i] = _squares[i + 1] = _squares[i + range.colSpan] = _squares[i + range.colSpan + 1] = 2;

            int MarkRun(int[] runs, int first, int stride, int dRow, int dCol)
            {
                var length = 1;
                while (length < MAX_MATCH_COUNT && Matches(row + length * dRow, col + length * dCol)) length++;
                if (length < MIN_MATCH_COUNT) return 0;
                for (var j = 0; j < length; j++) runs[first + j * stride] = length;
                return length;
            }

            bool Matches(int r, int c) => range.Contains(r, c) && grid.GetActiveCellAt(r, c)?.CanMatch(element.type, element.color) == true;
        }
        for (var i = 0; i < size; i++)
            if (_hRuns[i] + _vRuns[i] + _squares[i] is > 0 and var weight)
                _weights.Add((weight, grid.GetCellAt(range.minRow + i / range.colSpan, range.minCol + i % range.colSpan)!));
    }

    /// <summary>The shapes through one cell.</summary>
    struct Shapes
    {
        List<(MatchType type, GridRange range, CellModel[] cells)>? _found;

        public void Add(GridModel grid, MatchType type, GridRange range)
        {
            var cells = new CellModel[range.rowSpan * range.colSpan];
            for (var i = 0; i < cells.Length; i++) cells[i] = grid.GetCellAt(range.minRow + i / range.colSpan, range.minCol + i % range.colSpan)!;
            (_found ??= []).Add((type, range, cells));
        }

        /// <summary>All their cells, those of the largest first, and the part that all have in common.</summary>
        public readonly (List<CellModel> cells, GridRange common) Join()
        {
            if (_found is [var only]) return ([.. only.cells], only.range);
            var cells = new List<CellModel>();
            GridRange? common = null;
            foreach (var (_, range, own) in _found!.OrderByDescending(static s => s.cells.Length).ThenBy(static s => s.type))
            {
                common = common?.intersection(range) ?? range;
                foreach (var cell in own)
                    if (!cells.Contains(cell)) cells.Add(cell);
            }
            return (cells, common!.Value);
        }
    }
}
