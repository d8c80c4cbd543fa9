using SkiaSharp;

namespace Packer;

/// <summary>How a picture is cut out and what it tells the game about itself; all lengths in design pixels.</summary>
sealed record PictureRequest
{
    public required string Path { get; init; }
    public required Node At { get; init; }

    /// <summary>The group to lift out; none: the whole drawing.</summary>
    public string? Id { get; init; }

    /// <summary>The picture's own rectangle. What lies outside of it, such as a shadow, is drawn as well.</summary>
    public required Box Box { get; init; }

    /// <summary>Pixels for one design pixel.</summary>
    public float Scale { get; init; } = 2;

    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>Left, bottom, right, top.</summary>
    public Vector4 Border { get; init; }

    /// <summary>Cuts at the box, for what joins its neighbours without a gap.</summary>
    public bool Cut { get; init; }

    public IReadOnlyCollection<string> Without { get; init; } = [];

    public DrawnPicture Draw(Drawing drawing)
    {
        // Room for shadows and glows. What does not fit into it was never meant to be part of the picture.
        var around = Cut ? 0 : MathF.Ceiling(MathF.Max(40, MathF.Max(Box.Width, Box.Height) * 0.25f) / 4) * 4;
        var area = Box.Grow(around);
        var bitmap = drawing.Draw(Id, area, Scale, Without);
        var used = new SKRectI(0, 0, bitmap.Width, bitmap.Height);
        if (!Cut)
        {
            // One clear pixel stays on each side, so that a soft edge ends softly.
            used = Pixels.Used(bitmap);
            used = SKRectI.Intersect(used, new(1, 1, bitmap.Width - 1, bitmap.Height - 1));
            used.Inflate(1, 1);
            // Whole steps from the box on, so that its edges stay sharp in the reduced copies of the page.
            (used.Left, used.Top) = (used.Left & ~3, used.Top & ~3);
        }
        var (left, top) = (used.Left / Scale - around, used.Top / Scale - around);
        var size = new Vector2(used.Width, used.Height) / Scale;
        var min = new Vector2(left, Box.Height - top - size.Y);
        return new(this, bitmap, used, min, min + size);
    }
}

/// <summary>A picture on its way to a texture: the used part of a bitmap, and where that part lies in the picture, from the lower left.</summary>
sealed record DrawnPicture(PictureRequest Request, SKBitmap Bitmap, SKRectI Used, Vector2 Min, Vector2 Max)
{
    public Vector2[] Outline { get; init; } = [];
}
