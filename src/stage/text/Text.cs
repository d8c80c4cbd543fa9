using System.Numerics;
using System.Runtime.InteropServices;

namespace Stage;

public enum TextAlign { Left, Centre, Right }
public enum TextPlace { Top, Middle, Bottom }

/// <summary>
/// A text in any of the game's scripts: in its rectangle on a canvas, or free in the world around its own place. Understands
/// <c>&lt;color=#rrggbb&gt;</c>, <c>&lt;size=n&gt;</c> and <c>&lt;b&gt;</c>. Change its fields at will; it is laid out anew when it is next looked at.
/// </summary>
public sealed class Text : Drawable
{
    public string Content = "";

    /// <summary>Height of the letters in design pixels.</summary>
    public float Size = 32;

    /// <summary>Thickness of the letters: 600, 700 or 800.</summary>
    public int Weight = 700;

    public TextAlign Align = TextAlign.Centre;
    public TextPlace Place = TextPlace.Middle;

    /// <summary>Breaks lines at the rectangle's width.</summary>
    public bool Wrap = true;

    /// <summary>Shrinks the letters, down to <see cref="MinSize"/>, until all fits into the rectangle.</summary>
    public bool BestFit;
    public float MinSize = 24;

    /// <summary>A darker rim below the letters, as on buttons; clear for none.</summary>
    public Color Rim = Color.Clear;

    /// <summary>How far the rim reaches below the letters; 0 takes what suits their size.</summary>
    public float RimDepth;

    /// <summary>A line around the letters; clear for none.</summary>
    public Color Outline = Color.Clear;
    public float OutlineWidth = 3;

    /// <summary>Shows marks such as &lt;b&gt; as they are written: for what players type.</summary>
    public bool Plain;

    readonly TextLayout _layout = new();
    static readonly TextLayout Trial = new();
    (string, float, int, float, bool) _laidOut;
    bool _isLaidOut;
    (string, float, float, Vector2, bool) _fitted;
    float _fittedSize;

    // What was drawn last: letters are rasterised for one size in pixels, and kept while that size only passes by.
    float _raster, _lastScale;

    /// <summary>The size of the letters after fitting them in.</summary>
    public float ShownSize
    {
        get
        {
            if (!BestFit || Object.Rect is not { } rect) return Size;
            var wanted = (Content, Size, MinSize, rect.Size, Wrap);
            if (_fitted == wanted) return _fittedSize;
            _fitted = wanted;
            return _fittedSize = Fit(rect.Size);
        }
    }

    float Fit(Vector2 room)
    {
        if (Fits(Size)) return Size;
        var (small, large) = (Math.Min(MinSize, Size), Size);
        while (large - small > 0.5f)
        {
            var middle = (small + large) / 2;
            if (Fits(middle)) small = middle;
            else large = middle;
        }
        return small;

        bool Fits(float size)
        {
            Trial.Set(Content, size, Weight, Wrap ? room.X : float.PositiveInfinity, Plain);
            return Trial.Size.X <= room.X + 0.5f && Trial.Size.Y <= room.Y + 0.5f;
        }
    }

    TextLayout Layout
    {
        get
        {
            var width = Wrap && Object.Rect is { } rect ? rect.Size.X : float.PositiveInfinity;
            var wanted = (Content, ShownSize, Weight, width, Plain);
            if (_isLaidOut && _laidOut == wanted) return _layout;
            (_laidOut, _isLaidOut) = (wanted, true);
            _layout.Set(Content ?? "", wanted.Item2, Weight, width, Plain);
            return _layout;
        }
    }

    /// <summary>Size of the text on one line, or at the given width.</summary>
    public Vector2 Preferred(float width = float.PositiveInfinity)
    {
        Trial.Set(Content ?? "", Size, Weight, width, Plain);
        return Trial.Size;
    }

    /// <summary>The lines as they are laid out, without marks.</summary>
    public IReadOnlyList<string> Lines => [.. Layout.Lines.Select(line => Layout.Plain[line.Start..line.End])];

    // ---- for those who type into it

    /// <summary>Where the cursor stands before a character, from the object's own place.</summary>
    public Vector2 CursorAt(int index)
    {
        var layout = Layout;
        var line = layout.Lines.FindLast(l => l.Start <= index);
        var origin = Origin(layout);
        var x = line.RightToLeft ? 0 : line.Width;
        for (var i = 0; i < line.GlyphCount; i++)
        {
            var glyph = layout.Glyphs[line.FirstGlyph + i];
            if (glyph.Character != index) continue;
            x = glyph.X;
            if (line.RightToLeft) x = i + 1 < line.GlyphCount ? layout.Glyphs[line.FirstGlyph + i + 1].X : line.Width;
            break;
        }
        return origin + new Vector2(x + Indent(layout, line), line.Baseline + 0.36f * line.Size);
    }

    /// <summary>The character before which a cursor goes that is set at a point, given from the object's own place.</summary>
    public int IndexAt(Vector2 point)
    {
        var (best, distance) = (0, float.MaxValue);
        for (var i = 0; i <= Layout.Plain.Length; i++)
        {
            var away = CursorAt(i) - point;
            var d = MathF.Abs(away.X) + MathF.Abs(away.Y) * 100;
            if (d < distance) (best, distance) = (i, d);
        }
        return best;
    }

    // ---- placing and drawing

    /// <summary>The upper left of the text.</summary>
    Vector2 Origin(TextLayout layout)
    {
        var (min, max) = Object.Rect is { } rect ? (rect.Min, rect.Max) : default;
        var height = layout.Size.Y;
        return new(min.X, Place switch
        {
            TextPlace.Top => Object.Rect == null ? 0 : max.Y,
            TextPlace.Bottom => Object.Rect == null ? height : min.Y + height,
            _ => (min.Y + max.Y + height) / 2,
        });
    }

    float Indent(TextLayout layout, in TextLayout.Line line)
    {
        var room = (Object.Rect?.Size.X ?? 0) - line.Width;
        return Align switch { TextAlign.Left => 0, TextAlign.Right => room, _ => room / 2 };
    }

    protected override void Draw(DrawList list)
    {
        if (string.IsNullOrEmpty(Content) || Color.A <= 0) return;
        var layout = Layout;
        ref readonly var world = ref Object.World;
        var across = new Vector3(world.M11, world.M12, world.M13) * Pixel;
        var up = new Vector3(world.M21, world.M22, world.M23) * Pixel;
        var scale = up.Length() * list.PixelsPerUnit;
        if (scale <= 0 || !float.IsFinite(scale)) return;
        var pen = new Pen(list, world.Translation, across, up, Raster(scale), Origin(layout));

        if (Outline.A > 0) Letters(layout, pen, Outline, OutlineWidth, 0, true);
        if (Rim.A > 0) Letters(layout, pen, Rim, 0, RimDepth > 0 ? RimDepth : Math.Max(2, ShownSize * 0.05f), true);
        Letters(layout, pen, Color, 0, 0, false);
    }

    /// <summary>Letters that grow or shrink are stretched until they rest; then they are drawn sharp.</summary>
    float Raster(float scale)
    {
        var rests = MathF.Abs(scale - _lastScale) < 0.001f * scale;
        _lastScale = scale;
        if (rests || _raster <= 0 || scale > _raster * 1.7f || scale < _raster * 0.5f) _raster = scale;
        return _raster;
    }

    readonly record struct Pen(DrawList List, Vector3 Base, Vector3 Across, Vector3 Up, float Raster, Vector2 Origin);

    void Letters(TextLayout layout, in Pen pen, Color color, float stroke, float lower, bool plain)
    {
        var list = pen.List;
        var (raster, pixel) = (pen.Raster, 1 / pen.Raster);
        // Letters are set on whole pixels where the text stands straight and in its own size.
        var snaps = pen.Across.Y == 0 && pen.Up.X == 0 && MathF.Abs(pen.Up.Length() * list.PixelsPerUnit - raster) < 0.01f * raster;
        var snap = snaps ? list.PixelOffset(pen.Base) : default;
        var glyphs = CollectionsMarshal.AsSpan(layout.Glyphs);
        foreach (ref readonly var line in CollectionsMarshal.AsSpan(layout.Lines))
        {
            var left = pen.Origin.X + Indent(layout, line);
            for (var i = 0; i < line.GlyphCount; i++)
            {
                ref var glyph = ref glyphs[line.FirstGlyph + i];
                var x = (left + glyph.X) * raster + snap.X;
                var y = MathF.Round((pen.Origin.Y + glyph.Y) * raster + snap.Y);
                if (lower > 0) y -= MathF.Max(1, MathF.Round(lower * raster));
                var size = (int)(glyph.Size * raster * 4 + 0.5f);
                var shift = size < 160 ? (int)MathF.Floor((x - MathF.Floor(x)) * GlyphAtlas.Shifts) : 0;
                if (GlyphAtlas.Get(glyph.Face, glyph.Glyph, size, shift, (int)(stroke * raster * 4)) is not { } drawn) continue;
                x = MathF.Floor(x);
                var tint = plain ? color : layout.Styles[glyph.Style].Color is { } own ? own.WithAlpha(own.A * color.A) : color;
                if (list.Alpha < 1) tint = tint.WithAlpha(tint.A * list.Alpha);
                Quad(list, drawn, pen, tint, (x + drawn.Left - snap.X) * pixel, (y + drawn.Top - snap.Y) * pixel, drawn.Width * pixel, drawn.Height * pixel);
            }
        }
    }

    static void Quad(DrawList list, Glyph glyph, in Pen pen, Color color, float left, float top, float width, float height)
    {
        var quad = list.Quads(glyph.Page);
        var packed = color.Packed();
        var corner = pen.Base + pen.Across * left + pen.Up * (top - height);
        var (across, up) = (pen.Across * width, pen.Up * height);
        quad[0] = new() { Position = corner, Color = packed, Uv = new(glyph.U0, glyph.V1) };
        quad[1] = new() { Position = corner + up, Color = packed, Uv = new(glyph.U0, glyph.V0) };
        quad[2] = new() { Position = corner + up + across, Color = packed, Uv = new(glyph.U1, glyph.V0) };
        quad[3] = new() { Position = corner + across, Color = packed, Uv = new(glyph.U1, glyph.V1) };
    }
}
