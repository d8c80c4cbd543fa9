namespace Brisklume;

/// <summary>
/// Lets the picture beside it repeat in strips that are larger than the picture's rectangle, which so shows a part of one only:
/// rows of a list have one background together. Where a corner lies in its strip is told by the red and green of its colour.
/// </summary>
public sealed class UIStripbg : Component, IMeshEffect
{
    /// <summary>Smaller values than the rectangle's own size change nothing.</summary>
    public int stripWidth = -1, stripHeight = -1, stripOffsetX, stripOffsetY;

    protected override void OnEnable() => Get<Image>()?.Effect = this;
    protected override void OnDisable() => Get<Image>()?.Effect = null;

    void IMeshEffect.Change(Span<Vertex> corners, Picture picture)
    {
        foreach (ref var corner in corners)
        {
            var color = corner.Color;
            ModifyMesh(new(ref corner));
            var place = new Vector2(corner.Color & 255, 255 - (corner.Color >> 8 & 255)) / 255;
            (corner.Uv, corner.Color) = (picture.UvMin + (picture.UvMax - picture.UvMin) * place, color);
        }
    }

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
