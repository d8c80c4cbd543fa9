namespace Packer;

/// <summary>Finds the outline of what is drawn, so that a click meets the thing and not the empty corners around it.</summary>
static class Silhouette
{
    /// <summary>Pixels of one column, how dense they must be to count, and by how much the outline may miss them.</summary>
    const int Column = 8;
    const uint Dense = 0x60;
    const float Tolerance = 4;

    /// <summary>Corners in the world's units, seen from the picture's origin. Between its highest and its lowest pixel a column counts as filled.</summary>
    public static Vector2[] Of(DrawnPicture picture)
    {
        var (above, below) = (new List<Vector2>(), new List<Vector2>());
        var used = picture.Used;
        for (var x = used.Left; x < used.Right; x += Column)
        {
            var (top, bottom) = (int.MaxValue, -1);
            for (var y = used.Top; y < used.Bottom; y += 2)
                if (IsDense(Pixels.Row(picture.Bitmap, y), x, Math.Min(x + Column, used.Right))) (top, bottom) = (Math.Min(top, y), y + 2);
            if (bottom < 0) continue;
            var right = Math.Min(x + Column, used.Right);
            above.Add(new(x, top));
            above.Add(new(right, top));
            below.Add(new(x, bottom));
            below.Add(new(right, bottom));
        }
        below.Reverse();
        return [.. Simplify(above).Concat(Simplify(below)).Select(ToWorld)];

        Vector2 ToWorld(Vector2 pixel)
        {
            var design = new Vector2(pixel.X - used.Left, used.Bottom - pixel.Y) / picture.Request.Scale + picture.Min;
            return (design - new Vector2(picture.Request.Box.Width, picture.Request.Box.Height) * picture.Request.Pivot) / Picture.PixelsPerUnit;
        }
    }

    static bool IsDense(Span<uint> row, int from, int to)
    {
        for (var x = from; x < to; x++)
            if (row[x] >> 24 > Dense) return true;
        return false;
    }

    /// <summary>Leaves out corners that the line between the others nearly meets.</summary>
    static IEnumerable<Vector2> Simplify(List<Vector2> line)
    {
        if (line.Count < 3) return line;
        var (farthest, distance) = (0, 0f);
        var along = Vector2.Normalize(line[^1] - line[0]);
        for (var i = 1; i < line.Count - 1; i++)
        {
            var from = line[i] - line[0];
            var away = MathF.Abs(from.X * along.Y - from.Y * along.X);
            if (away > distance) (farthest, distance) = (i, away);
        }
        return distance <= Tolerance ? [line[0], line[^1]] : Simplify(line[..(farthest + 1)]).Concat(Simplify(line[farthest..]).Skip(1));
    }
}
