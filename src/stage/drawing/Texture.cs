using System.Numerics;

namespace Stage;

/// <summary>Pixels that the window keeps on the graphics card: RGBA, alpha multiplied in, top row first.</summary>
public sealed class Texture : Asset
{
    /// <summary>No side is longer: every graphics card takes that, and a damaged size costs no memory.</summary>
    public const int LargestSide = 8192;

    readonly Blob? _packed;

    public Texture(int width, int height, byte[]? pixels = null)
    {
        if (!Fits(width, height)) throw new ArgumentOutOfRangeException(nameof(width), $"A texture cannot have {width} x {height} pixels.");
        (Width, Height) = (width, height);
        Pixels = pixels ?? new byte[width * height * 4];
    }

    /// <summary>A texture of a bundle, whose pixels are read when somebody draws it.</summary>
    internal Texture(int width, int height, Blob packed)
    {
        if (!Fits(width, height) || packed.Length != Stage.Mipmaps.Length(width, height)) throw new InvalidDataException("The size does not fit the pixels.");
        (Width, Height, _packed) = (width, height, packed);
        Mipmaps = true;
    }

    public static bool Fits(int width, int height) => width is > 0 and <= LargestSide && height is > 0 and <= LargestSide;

    public int Width { get; }
    public int Height { get; }

    /// <summary>After writing to it, call <see cref="Touch()"/>. Behind those of a bundle's texture are its smaller copies.</summary>
    public byte[] Pixels { get => field ??= Unpack(); private set; }

    /// <summary>Begins to read the pixels on other threads: they will soon be drawn.</summary>
    public void ReadAhead()
    {
        if (Assets.ReadsAhead) _packed?.Prepare();
    }

    /// <summary>For the window, once all is on the card: what can be read again need not stay in memory.</summary>
    public void Release()
    {
        if (_packed != null) Pixels = null!;
    }

    /// <summary>The pixels with all smaller copies behind them.</summary>
    public byte[] PixelsWithMipmaps => _packed != null ? Pixels : Stage.Mipmaps.Add(Pixels, Width, Height);

    byte[] Unpack()
    {
        try
        {
            return _packed!.Take();
        }
        catch (Exception e)
        {
            Log.Error($"Texture {Name} cannot be read", e);
            return new byte[_packed!.Length];
        }
    }

    /// <summary>Smaller copies for drawing it reduced; not for what changes all the time.</summary>
    public bool Mipmaps { get; init; }

    /// <summary>Repeats beyond its edges instead of ending there.</summary>
    public bool Repeats { get; init; }

    /// <summary>The area that has changed since the window last took it: x, y, width, height.</summary>
    public (int X, int Y, int Width, int Height) Dirty { get; set; }

    /// <summary>For the window: its own handle to what it keeps on the graphics card.</summary>
    public object? Handle
    {
        get;
        set
        {
            field = value;
            if (_shown) return;
            _shown = true;
            Shown.Add(new(this));
        }
    }

    bool _shown;

    /// <summary>For the window: the step in which it was drawn last.</summary>
    public long DrawnAt { get; set; }

    /// <summary>All that have ever been on the card, as long as anybody else holds on to them.</summary>
    static readonly List<WeakReference<Texture>> Shown = [];

    /// <summary>All that are on the graphics card now.</summary>
    public static List<Texture> OnCard
    {
        get
        {
            var all = new List<Texture>();
            Shown.RemoveAll(static known => !known.TryGetTarget(out _));
            foreach (var known in Shown)
                if (known.TryGetTarget(out var texture) && texture.Handle is not null) all.Add(texture);
            return all;
        }
    }

    /// <summary>Takes it off the graphics card until somebody draws it again.</summary>
    public void Unload()
    {
        (Handle as IDisposable)?.Dispose();
        Handle = null;
        _packed?.Forget();
    }

    /// <summary>The same for all that nobody has drawn since that step.</summary>
    internal static void UnloadUnseen(long step)
    {
        foreach (var texture in OnCard)
            if (texture.DrawnAt < step) texture.Unload();
    }

    public void Touch() => Touch(0, 0, Width, Height);

    public void Touch(int x, int y, int width, int height)
    {
        if (Dirty is { Width: > 0 } d)
        {
            var (right, bottom) = (Math.Max(d.X + d.Width, x + width), Math.Max(d.Y + d.Height, y + height));
            (x, y) = (Math.Min(d.X, x), Math.Min(d.Y, y));
            (width, height) = (right - x, bottom - y);
        }
        Dirty = (x, y, width, height);
    }

    /// <summary>One white pixel, for plain coloured areas.</summary>
    public static readonly Texture White = NewWhite();

    static Texture NewWhite()
    {
        var white = new Texture(4, 4) { Name = "white" };
        Array.Fill(white.Pixels, (byte)255);
        white.Touch();
        return white;
    }
}

/// <summary>
/// A picture: a part of a texture, with its size in design pixels and its origin. 100 design pixels are one unit of the
/// world. Empty edges may have been cut off: <see cref="Min"/> and <see cref="Max"/> bound what is left.
/// </summary>
public sealed class Picture : Asset
{
    public const float PixelsPerUnit = 100;

    public Texture Texture { get; init; } = Texture.White;

    /// <summary>Of the whole picture, in design pixels.</summary>
    public Vector2 Size { get; init; } = new(100);

    /// <summary>The origin as a fraction of the size, from the lower left.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>The part that holds pixels, in design pixels from the lower left of the whole.</summary>
    public Vector2 Min { get; init; }
    public Vector2 Max { get; init; } = new(100);

    /// <summary>Texture coordinates of that part: (left, top) and (right, bottom).</summary>
    public Vector2 UvMin { get; init; }
    public Vector2 UvMax { get; init; } = Vector2.One;

    /// <summary>Widths in design pixels that keep their size when the picture is stretched: left, bottom, right, top.</summary>
    public Vector4 Border { get; init; }

    /// <summary>Where it is drawn, in units of the world from its origin: what somebody touches. Pictures that nobody touches have none.</summary>
    public Vector2[] Outline { get; init; } = [];

    /// <summary>A rectangle of it as a picture of its own, with the origin in its middle: a piece of a sheet. In design pixels from the lower left.</summary>
    public Picture Cut(float x, float y, float width, float height)
    {
        var corner = new Vector2(x, y);
        Cut(corner, corner + new Vector2(width, height), out var min, out var max, out var uvMin, out var uvMax);
        return new() { Name = Name, Texture = Texture, Size = new(width, height), Min = min - corner, Max = max - corner, UvMin = uvMin, UvMax = uvMax };
    }

    /// <summary>Finds what between two corners holds pixels, and where these are in the texture; false when there are none.</summary>
    internal bool Cut(Vector2 from, Vector2 to, out Vector2 min, out Vector2 max, out Vector2 uvMin, out Vector2 uvMax)
    {
        (min, max) = (Vector2.Clamp(from, Min, Max), Vector2.Clamp(to, Min, Max));
        var (low, high) = ((min - Min) / (Max - Min), (max - Min) / (Max - Min));
        uvMin = new(UvMin.X + (UvMax.X - UvMin.X) * low.X, UvMax.Y + (UvMin.Y - UvMax.Y) * high.Y);
        uvMax = new(UvMin.X + (UvMax.X - UvMin.X) * high.X, UvMax.Y + (UvMin.Y - UvMax.Y) * low.Y);
        return max.X > min.X && max.Y > min.Y;
    }

    public static readonly Picture White = new() { Name = "white", Texture = Texture.White, UvMin = new(0.25f), UvMax = new(0.75f) };
}
