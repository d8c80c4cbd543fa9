using SkiaSharp;

namespace Stage;

/// <summary>A drawn letter: where it lies in its page, and where that goes, in pixels from its place on the line, y up.</summary>
sealed class Glyph
{
    public required Texture Page { get; init; }
    public float U0, V0, U1, V1, Left, Top, Width, Height;
}

/// <summary>
/// Letters drawn at the very size in which they are shown. When too many pages have filled up, all are thrown away at
/// once between two pictures, and texts ask for their letters anew.
/// </summary>
static class GlyphAtlas
{
    const int PageSize = 1024, MaxPages = 8, Gap = 1;

    readonly record struct Key(FontFace Face, uint Glyph, int Size, byte Shift, byte Stroke);

    static readonly Dictionary<Key, Glyph?> Known = [];
    static readonly List<Texture> Pages = [];
    static int _x, _y, _row;

    /// <summary>Grows when all letters have been thrown away.</summary>
    public static int Generation { get; private set; }

    /// <summary>Steps of a pixel in which letters can begin.</summary>
    public const int Shifts = 4;

    /// <summary>Called before a picture is drawn.</summary>
    public static void Tidy()
    {
        if (Pages.Count <= MaxPages) return;
        Known.Clear();
        Pages.Clear();
        Generation++;
    }

    /// <summary>
    /// The letter in quarters of a pixel of size, begun some quarters of a pixel to the right, its outline grown by some
    /// quarters; none for a blank.
    /// </summary>
    public static Glyph? Get(FontFace face, uint glyph, int size, int shift, int stroke)
    {
        var key = new Key(face, glyph, size, (byte)shift, (byte)Math.Min(stroke, 255));
        if (Known.TryGetValue(key, out var known)) return known;
        return Known[key] = Draw(key);
    }

    static Glyph? Draw(Key key)
    {
        using var font = new SKFont(key.Face.Typeface, key.Size / 4f) { Subpixel = true, Hinting = SKFontHinting.None, Embolden = key.Face.Embolden };
        using var path = font.GetGlyphPath((ushort)key.Glyph);
        if (path == null || path.IsEmpty) return null;
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        var stroke = key.Stroke / 4f;
        if (stroke > 0)
            (paint.Style, paint.StrokeWidth, paint.StrokeJoin) = (SKPaintStyle.StrokeAndFill, stroke * 2, SKStrokeJoin.Round);
        var shift = key.Shift / (float)Shifts;
        var bounds = path.TightBounds;
        var left = (int)MathF.Floor(bounds.Left + shift - stroke) - 1;
        var top = (int)MathF.Floor(bounds.Top - stroke) - 1;
        var width = (int)MathF.Ceiling(bounds.Right + shift + stroke) + 1 - left;
        var height = (int)MathF.Ceiling(bounds.Bottom + stroke) + 1 - top;
        if (width > PageSize || height > PageSize) return null;

        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            canvas.Translate(shift - left, -top);
            canvas.DrawPath(path, paint);
        }
        var (page, x, y) = Place(width, height);
        Copy(bitmap, page, x, y);
        const float unit = 1f / PageSize;
        return new Glyph
        {
            Page = page, U0 = x * unit, V0 = y * unit, U1 = (x + width) * unit, V1 = (y + height) * unit,
            Left = left, Top = -top, Width = width, Height = height,
        };
    }

    /// <summary>Room in rows, each as high as the highest letter in it.</summary>
    static (Texture, int, int) Place(int width, int height)
    {
        if (_x + width > PageSize) (_x, _y, _row) = (0, _y + _row + Gap, 0);
        if (Pages.Count == 0 || _y + height > PageSize)
        {
            Pages.Add(new Texture(PageSize, PageSize) { Name = "letters" });
            (_x, _y, _row) = (0, 0, 0);
        }
        var at = (Pages[^1], _x, _y);
        _x += width + Gap;
        _row = Math.Max(_row, height);
        return at;
    }

    static void Copy(SKBitmap bitmap, Texture page, int x, int y)
    {
        var from = bitmap.GetPixelSpan();
        for (var row = 0; row < bitmap.Height; row++)
        {
            var line = from.Slice(row * bitmap.RowBytes, bitmap.Width);
            var to = page.Pixels.AsSpan(((y + row) * PageSize + x) * 4, bitmap.Width * 4);
            for (var i = 0; i < line.Length; i++) to.Slice(i * 4, 4).Fill(line[i]);
        }
        page.Touch(x, y, bitmap.Width, bitmap.Height);
    }
}
