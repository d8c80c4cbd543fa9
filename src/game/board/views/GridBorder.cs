namespace Brisklume;

/// <summary>A band along the outline of a board, in hundredths of a cell.</summary>
[Authored]
public sealed class GridBorderBand
{
    /// <summary>How far outside of the cells it begins and ends.</summary>
    public float from, to;

    /// <summary>Over this length it fades at its edges.</summary>
    public float soft;

    /// <summary>So far it is moved down, as what lies deeper and as shadows are.</summary>
    public float lower;

    public Color color = Color.White;
}

/// <summary>The frame around what is seen of a board. It follows the camera, also between cells.</summary>
public sealed class GridBorder : Drawable
{
    /// <summary>The lowest first.</summary>
    public GridBorderBand[] bands = [];

    readonly GridOutline _outline = new(outerRadius: 0.19f, innerRadius: 0.43f);
    Vector2? _traced;

    /// <summary>Traced anew after the camera has moved.</summary>
    GridOutline Outline
    {
        get
        {
            if (LevelController.current.Alive() is not { gridCamera.viewport: var window } || _traced == window.Min) return _outline;
            _traced = window.Min;
            _outline.Trace(window.range, window.Min, window.Max, window.IsCellValid);
            return _outline;
        }
    }

    /// <summary>The corners of a rectangle around all that is seen, in the world.</summary>
    public (Vector2 min, Vector2 max) borderRange =>
        Outline.Bounds is var (min, max) ? (Vector2.Transform(min, Object.World), Vector2.Transform(max, Object.World)) : default;

    /// <summary>How much is left of what stands over the frame: it fades from half a cell before the edge on.</summary>
    /// <param name="behind">So many cells behind the edge it is gone.</param>
    public static float AlphaAt(Vector3 at, Vector2 min, Vector2 max, float cell, float behind)
    {
        const float before = 0.5f;
        var outside = (Vector2.Abs(new Vector2(at.X, at.Y) - (min + max) / 2) - (max - min) / 2) / cell;
        return 1 - Math.Clamp((MathF.Max(outside.X, outside.Y) + before) / (before + behind), 0, 1);
    }

    protected override void Draw(DrawList list)
    {
        var outline = Outline;
        var pixel = 1 / (list.PixelsPerUnit * Object.World.M11);
        foreach (var band in bands)
        {
            var soft = MathF.Max(band.soft / 100, pixel) / 2;
            var (from, to) = (band.from / 100, band.to / 100);
            var middle = (from + to) / 2;
            var (clear, full) = (list.Pack(band.color.WithAlpha(0)), list.Pack(band.color * Color));
            outline.DrawBand(list, Matrix4x4.CreateTranslation(0, -band.lower / 100, 0) * Object.World,
                [from - soft, MathF.Min(from + soft, middle), MathF.Max(to - soft, middle), to + soft], [clear, full, full, clear]);
        }
    }
}
