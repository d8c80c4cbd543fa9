using System.Numerics;
using SkiaSharp;

namespace Stage;

/// <summary>The picture of a sign: where it lies on its page, and its edges in pixels from the foot of the sign, y up.</summary>
readonly record struct GlyphPicture(Texture? Page, Vector2 Min, Vector2 Max, Vector2 UvMin, Vector2 UvMax);

/// <summary>
/// Keeps pictures of all signs that were drawn so far, each in the very size in which it is shown. When there are too many
/// pages, it starts anew between two pictures of the screen; whoever kept signs looks at <see cref="Edition"/> and asks again.
/// </summary>
static class GlyphAtlas
{
    public const int Side = 1024, MaxPages = 8;

    /// <summary>In pixels. Ask for no more, and enlarge what you get.</summary>
    public const float LargestSize = 400;

    /// <summary>Small signs are kept in this many places between two pixels, so that they stand evenly.</summary>
    const int Places = 4;

    /// <summary>Above this size nobody sees where between two pixels a sign begins.</summary>
    const float PlacedSize = 60;

    /// <summary>Rises when all pictures given out before are void.</summary>
    public static int Edition { get; private set; }

    /// <summary>How many signs are there.</summary>
    public static int Count => Pictures.Count;

    public static bool Holds(Texture page) => All.Exists(p => ReferenceEquals(p.Texture, page));

    readonly record struct Key(int Face, ushort Glyph, short Quarters, byte Place, byte Stroke);

    static readonly Dictionary<Key, GlyphPicture> Pictures = [];
    static readonly List<Page> All = [];

    static readonly SKPaint Fill = new() { Color = SKColors.White, IsAntialias = true };
    static readonly SKPaint Around = new() { Color = SKColors.White, IsAntialias = true, Style = SKPaintStyle.StrokeAndFill, StrokeJoin = SKStrokeJoin.Round };

    /// <summary>Called before a picture of the screen is drawn. Old pages are left as they are, for whoever still shows them.</summary>
    public static void Tidy()
    {
        if (All.Count <= MaxPages) return;
        Edition++;
        Pictures.Clear();
        foreach (var page in All) page.Close();
        All.Clear();
    }

    /// <summary>A sign in the size of this many pixels, with a line of some pixels around it.</summary>
    /// <param name="x">Where it stands; is moved to where the pixels of its picture meet those of the screen.</param>
    public static GlyphPicture Get(FontFace face, ushort glyph, float size, float stroke, ref float x)
    {
        var quarters = Math.Max(1, (int)MathF.Round(size * 4));
        var place = 0;
        if (size < PlacedSize)
        {
            place = (int)MathF.Round((x - MathF.Floor(x)) * Places);
            x = MathF.Floor(x) + place / Places;
            place %= Places;
        }
        else x = MathF.Round(x);
        var key = new Key(face.Id, glyph, (short)quarters, (byte)place, (byte)MathF.Min(MathF.Round(stroke * 4), 255));
        if (!Pictures.TryGetValue(key, out var picture)) Pictures[key] = picture = Draw(face, key);
        return picture;
    }

    static GlyphPicture Draw(FontFace face, Key key)
    {
        var size = key.Quarters / 4f;
        using var path = face.Outline(key.Glyph, size);
        if (path is null or { IsEmpty: true }) return default;
        var stroke = key.Stroke / 4f;
        var paint = stroke > 0 ? Around : Fill;
        paint.StrokeWidth = stroke * 2;
        var edge = 1 + stroke;
        var bounds = path.Bounds;
        var shift = (float)key.Place / Places;
        var (left, top) = ((int)MathF.Floor(bounds.Left + shift - edge), (int)MathF.Floor(bounds.Top - edge));
        var (width, height) = ((int)MathF.Ceiling(bounds.Right + shift + edge) - left, (int)MathF.Ceiling(bounds.Bottom + edge) - top);
        if (width > Side || height > Side) return default;
        var page = Room(width, height, out var x, out var y);
        page.Draw(path, x - left + shift, y - top, paint);
        page.Texture.Touch(x, y, width, height);
        return new(page.Texture, new(left, -top - height), new(left + width, -top),
            new Vector2(x, y) / Side, new Vector2(x + width, y + height) / Side);
    }

    static Page Room(int width, int height, out int x, out int y)
    {
        foreach (var page in All)
            if (page.Take(width, height, out x, out y)) return page;
        All.Add(new());
        All[^1].Take(width, height, out x, out y);
        return All[^1];
    }

    /// <summary>A texture that is filled in rows, each with signs of about its height.</summary>
    sealed class Page
    {
        readonly byte[] _pixels = GC.AllocateArray<byte>(Side * Side * 4, pinned: true);
        readonly SKSurface _surface;
        readonly List<(int Y, int Height, int Used)> _rows = [];
        int _filled;

        public Texture Texture { get; }

        public unsafe Page()
        {
            Texture = new(Side, Side, _pixels) { Name = "letters" };
            fixed (byte* pixels = _pixels)
                _surface = SKSurface.Create(new SKImageInfo(Side, Side, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)pixels, Side * 4);
        }

        public void Draw(SKPath path, float x, float y, SKPaint paint)
        {
            var canvas = _surface.Canvas;
            canvas.SetMatrix(SKMatrix.CreateTranslation(x, y));
            canvas.DrawPath(path, paint);
        }

        public bool Take(int width, int height, out int x, out int y)
        {
            var best = -1;
            for (var i = 0; i < _rows.Count; i++)
                if (_rows[i].Height >= height && _rows[i].Used + width <= Side && (best < 0 || _rows[i].Height < _rows[best].Height)) best = i;
            if (Side - _filled >= height && (best < 0 || _rows[best].Height * 3 / 4 > height))
            {
                best = _rows.Count;
                _rows.Add((_filled, Math.Min(height + 3 & ~3, Side - _filled), 0));
                _filled += _rows[best].Height;
            }
            (x, y) = (0, 0);
            if (best < 0) return false;
            var row = _rows[best];
            (x, y) = (row.Used, row.Y);
            _rows[best] = row with { Used = x + width };
            return true;
        }

        public void Close() => _surface.Dispose();
    }
}
