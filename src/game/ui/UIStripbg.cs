namespace Brisklume;

/// <summary>
/// Tells for each corner of a striped background where within its repeating strip it lies: in the red and green of its
/// colour, from which the strips are drawn.
/// </summary>
public sealed class UIStripbg : Component
{
    /// <summary>Smaller values than the rectangle's own size change nothing.</summary>
    public int stripWidth = -1, stripHeight = -1, stripOffsetX, stripOffsetY;

    /// <summary>Colours the corners of a shape, given in the object's own space.</summary>
    public void ModifyMesh(Span<Vertex> vertices)
    {
        var size = Object.Rect?.Size ?? Vector2.One;
        var (width, height) = (MathF.Max(size.X, stripWidth), MathF.Max(size.Y, stripHeight));
        foreach (ref var vertex in vertices)
        {
            var u = Part((vertex.Position.X + stripOffsetX % width) / width + 0.5f);
            var v = Part((vertex.Position.Y + stripOffsetY % height) / height + 0.5f);
            vertex.Color = Byte(u) | Byte(v) << 8 | Full(vertex.Color, 16) | Full(vertex.Color, 24);
        }
    }

    /// <summary>What is left of whole strips; the far edge of one counts as full, not as empty.</summary>
    static float Part(float value)
    {
        var part = value - MathF.Truncate(value);
        return Math.Clamp(part == 0 ? value : part, 0, 1);
    }

    static uint Byte(float share) => (uint)MathF.Round(share * 255);
    static uint Full(uint color, int shift) => (color >> shift & 255) != 0 ? 255u << shift : 0;
}
