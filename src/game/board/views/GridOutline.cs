namespace Brisklume;

/// <summary>The round outline of a set of cells, also while a window cuts some of them. Cells that only touch at a corner stay apart.</summary>
/// <param name="outerRadius">How round it is where one cell reaches out.</param>
/// <param name="innerRadius">How round it is where three cells meet.</param>
sealed class GridOutline(float outerRadius, float innerRadius)
{
    const int StepsOfCorner = 6;

    /// <summary>Along the lower edge of a cell to the right, up its right edge, and so on: the way, and what lies outside.</summary>
    static readonly (GridPosition Ahead, GridPosition Outside)[] Sides =
        [(new(0, 1), new(-1, 0)), (new(1, 0), new(0, 1)), (new(0, -1), new(1, 0)), (new(-1, 0), new(0, -1))];

    public readonly record struct Point(Vector2 Place, Vector2 Outward);
    readonly record struct Corner(Vector2 Place, int Side, bool IsOuter, float Radius);

    readonly List<Corner> _corners = [];
    readonly HashSet<GridPosition> _passed = [];

    /// <summary>All closed lines, one after the other. The last point of each is the first one again.</summary>
    public List<Point> Points { get; } = [];

    /// <summary>Where each line ends among the points.</summary>
    public List<int> Ends { get; } = [];

    /// <param name="min">The lower left corner of the window that cuts the cells.</param>
    public void Trace(GridRange cells, Vector2 min, Vector2 max, Func<int, int, bool> isIn)
    {
        Points.Clear();
        Ends.Clear();
        _passed.Clear();
        for (var row = cells.minRow; row <= cells.maxRow; row++)
            for (var col = cells.minCol; col <= cells.maxCol; col++)
            {
                if (!isIn(row, col) || isIn(row - 1, col) || _passed.Contains(new(row, col))) continue;
                Walk(new(row, col), min, max, isIn);
                Round();
                Ends.Add(Points.Count);
            }
    }

    /// <summary>Goes around with the cells at the left hand, from the lower edge of one.</summary>
    void Walk(GridPosition start, Vector2 min, Vector2 max, Func<int, int, bool> isIn)
    {
        _corners.Clear();
        var (cell, side) = (start, 0);
        do
        {
            if (side == 0) _passed.Add(cell);
            var (ahead, outside) = Sides[side];
            var next = cell.Add(ahead.row, ahead.col);
            var beyond = next.Add(outside.row, outside.col);
            var (isOuter, isInner) = (!isIn(next.row, next.col), isIn(beyond.row, beyond.col));
            if (isOuter || isInner)
            {
                var corner = new Vector2(cell.col + (ahead.col + outside.col) * 0.5f, cell.row + (ahead.row + outside.row) * 0.5f);
                _corners.Add(new(Vector2.Clamp(corner, min, max), side, isOuter, isOuter ? outerRadius : innerRadius));
            }
            (cell, side) = isOuter ? (cell, (side + 1) % 4) : isInner ? (beyond, (side + 3) % 4) : (next, side);
        }
        while (cell != start || side != 0);
    }

    void Round()
    {
        var first = Points.Count;
        for (var i = 0; i < _corners.Count; i++)
        {
            var corner = _corners[i];
            var radius = corner.Radius * MathF.Min(Room(corner, _corners[(i + 1) % _corners.Count]), Room(corner, _corners[(i + _corners.Count - 1) % _corners.Count]));
            var (before, after) = (Vector(Sides[corner.Side].Outside), Vector(Sides[(corner.Side + (corner.IsOuter ? 1 : 3)) % 4].Outside));
            var bend = corner.IsOuter ? radius : -radius;
            var center = corner.Place - (before + after) * bend;
            for (var step = 0; step <= StepsOfCorner; step++)
            {
                var (sin, cos) = MathF.SinCos(MathF.PI / 2 * step / StepsOfCorner);
                var outward = before * cos + after * sin;
                Points.Add(new(center + outward * bend, outward));
            }
        }
        Points.Add(Points[first]);
    }

    /// <summary>Neighbours that are too close to each other are less round.</summary>
    static float Room(in Corner a, in Corner b) => MathF.Min(Vector2.Distance(a.Place, b.Place) / (a.Radius + b.Radius), 1);

    static Vector2 Vector(GridPosition step) => new(step.col, step.row);

    /// <summary>The corners of a rectangle around all of it.</summary>
    public (Vector2 min, Vector2 max) Bounds
    {
        get
        {
            var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
            foreach (var point in Points) (min, max) = (Vector2.Min(min, point.Place), Vector2.Max(max, point.Place));
            return (min, max);
        }
    }

    /// <summary>A band that follows it.</summary>
    /// <param name="edges">How far outside of the line each colour is; between them one goes over into the other.</param>
    public void DrawBand(DrawList list, in Matrix4x4 space, ReadOnlySpan<float> edges, ReadOnlySpan<uint> colors)
    {
        var first = 0;
        foreach (var end in Ends)
        {
            var corners = list.Mesh(Texture.White, (end - first) * Edges, Quads(end - first - 1));
            for (var i = 0; i < corners.Length; i++)
            {
                var (point, edge) = (Points[first + i / Edges], i % Edges);
                corners[i] = new() { Position = Vector3.Transform(new Vector3(point.Place + point.Outward * edges[edge], 0), space), Color = colors[edge], Uv = new(0.5f) };
            }
            first = end;
        }
    }

    const int Edges = 4;
    static ushort[] s_quads = [];

    /// <summary>One beside the other between the edges, for each step along the line.</summary>
    static ReadOnlySpan<ushort> Quads(int steps)
    {
        const int each = (Edges - 1) * 6;
        if (s_quads.Length < steps * each)
        {
            s_quads = new ushort[steps * 2 * each];
            for (var i = 0; i < s_quads.Length; i++)
            {
                var (quad, corner) = Math.DivRem(i % each, 6);
                s_quads[i] = (ushort)(i / each * Edges + quad + corner switch { 0 or 3 => 0, 1 => Edges, 2 or 4 => Edges + 1, _ => 1 });
            }
        }
        return s_quads.AsSpan(0, steps * each);
    }
}
