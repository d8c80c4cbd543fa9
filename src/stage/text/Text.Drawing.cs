using System.Numerics;
using System.Runtime.InteropServices;

namespace Stage;

public sealed partial class Text
{
    /// <summary>How many steps something stands still before it counts as resting.</summary>
    const int Pause = 8;

    readonly record struct Quad(Vector2 Min, Vector2 Max, Vector2 UvMin, Vector2 UvMax);

    /// <summary>Signs that follow each other on one page and in one colour.</summary>
    record struct Stretch(Texture Page, byte Style, int Start, int Count);

    /// <summary>All that the quads depend on: the setting, the atlas, the pixels for one unit of the object's own space, the outline's width, and how many letters show.</summary>
    readonly record struct Basis(int Edition, int Atlas, float Scale, float Outline, int Shown);

    readonly List<Quad> _quads = [];
    readonly List<Stretch> _stretches = [];

    /// <summary>Those before this one are the outline.</summary>
    int _firstLetter;
    Basis _basis;

    (float Scale, Vector2 Offset) _seen;
    long _movedAt = long.MinValue;

    /// <summary>Draws a letter that nobody sees. The first of a run takes a while, and so none that matters has to wait.</summary>
    public static void GetReady()
    {
        var text = SceneObject.NewTemplate("text").Add<Text>();
        text.Content = "a";
        text.Draw(new());
    }

    protected override void Draw(DrawList list)
    {
        if (Color.A <= 0 || !(Size > 0) || string.IsNullOrEmpty(Content)) return;
        Arrange();
        ref readonly var world = ref Object.World;
        var (across, up) = (new Vector3(world.M11, world.M12, world.M13), new Vector3(world.M21, world.M22, world.M23));
        var scale = up.Length() * list.PixelsPerUnit;
        if (!(scale > 0) || !float.IsFinite(scale)) return;

        var rests = Rests(scale, list.PixelOffset(world.Translation));
        var basis = new Basis(_edition, GlyphAtlas.Edition, rests ? scale : PassingScale(scale), Outline.A > 0 ? OutlineWidth * Pixel : 0, ShownLetters);
        if (basis != _basis) MakeQuads(basis);

        var origin = world.Translation;
        if (rests && across.Y == 0 && up.X == 0)
            origin += (new Vector3(MathF.Round(_seen.Offset.X), MathF.Round(_seen.Offset.Y), 0) - new Vector3(_seen.Offset, 0)) / list.PixelsPerUnit;
        var letters = CollectionsMarshal.AsSpan(_stretches);
        if (_firstLetter > 0) Write(list, letters[.._firstLetter], origin, across, up, Outline);
        letters = letters[_firstLetter..];
        if (Rim.A > 0)
        {
            var depth = (RimDepth > 0 ? RimDepth * Pixel : 0.07f * _em) * basis.Scale;
            Write(list, letters, origin - up * (MathF.Max(1, MathF.Round(depth)) / basis.Scale), across, up, Rim);
        }
        Write(list, letters, origin, across, up, null);
        if (Underlined.End > Underlined.Start) Underline(list);
    }

    void Underline(DrawList list)
    {
        const float depth = 0.22f, thickness = 0.09f;
        for (var i = 0; i < _lines.Count; i++)
        {
            var (left, right) = (float.PositiveInfinity, float.NegativeInfinity);
            foreach (ref readonly var letter in _typeset.Letters[_lines[i].Start.._lines[i].End])
                if (letter.Source >= Underlined.Start && letter.Source < Underlined.End)
                    (left, right) = (MathF.Min(left, letter.X), MathF.Max(right, letter.X + letter.Width));
            if (left >= right) continue;
            var foot = CornerOf(i) - new Vector2(0, (_lines[i].Size * Typeset.Foot + depth) * _em);
            list.Add(Object.World, Picture.White, foot + new Vector2(left * _em, 0), foot + new Vector2(right, thickness) * _em, Color);
        }
    }

    /// <summary>Letters at rest stand on whole pixels; in motion that would make them jump.</summary>
    bool Rests(float scale, Vector2 offset)
    {
        if (MathF.Abs(scale - _seen.Scale) > 0.0005f * scale || Vector2.DistanceSquared(offset, _seen.Offset) > 0.0004f)
        {
            // Whatever comes into being at an odd size is probably popping in.
            var isNew = _seen.Scale == 0;
            _movedAt = isNew && (Canvas is null || MathF.Abs(scale - Canvas.Top.ScaleFactor) < 0.001f) ? long.MinValue : Clock.Frame;
            _seen = (scale, offset);
        }
        return _movedAt == long.MinValue || Clock.Frame - _movedAt >= Pause;
    }

    /// <summary>
    /// While it grows or shrinks, a text is drawn from letters of a size that is there already or will be needed in the end, and
    /// else from one out of few, so that it does not fill the atlas.
    /// </summary>
    float PassingScale(float scale)
    {
        if (Serves(_basis.Scale)) return _basis.Scale;
        if (Canvas is not null && Serves(Canvas.Top.ScaleFactor)) return Canvas.Top.ScaleFactor;
        return MathF.Pow(1.5f, MathF.Ceiling(MathF.Log(scale, 1.5f)));

        bool Serves(float other) => other > scale * 0.8f && other < scale * 2;
    }

    void MakeQuads(in Basis basis)
    {
        _basis = basis;
        _quads.Clear();
        _stretches.Clear();
        if (basis.Outline > 0) AddQuads(basis, basis.Outline * basis.Scale);
        _firstLetter = _stretches.Count;
        AddQuads(basis, 0);
    }

    void AddQuads(in Basis basis, float stroke)
    {
        var scale = basis.Scale;
        var first = _stretches.Count;
        var (line, corner) = (-1, Vector2.Zero);
        foreach (ref readonly var glyph in CollectionsMarshal.AsSpan(_glyphs))
        {
            if (basis.Shown >= 0 && glyph.Letter >= basis.Shown) continue;
            if (glyph.Line != line) corner = CornerOf(line = glyph.Line) - new Vector2(0, _lines[line].Size * Typeset.Foot * _em);
            var x = (corner.X + glyph.X * _em) * scale;
            var size = _typeset.Styles[glyph.Style].Size * _em * scale;
            var enlarged = MathF.Max(1, size / GlyphAtlas.LargestSize);
            var picture = GlyphAtlas.Get(glyph.Face, glyph.Id, size / enlarged, stroke / enlarged, ref x);
            if (picture.Page is null) continue;
            var foot = new Vector2(x, MathF.Round((corner.Y + glyph.Y * _em) * scale));
            var style = stroke > 0 ? (byte)0 : glyph.Style;
            if (_stretches.Count > first && _stretches[^1] is var last && last.Style == style && ReferenceEquals(last.Page, picture.Page))
                _stretches[^1] = last with { Count = last.Count + 1 };
            else _stretches.Add(new(picture.Page, style, _quads.Count, 1));
            _quads.Add(new((foot + picture.Min * enlarged) / scale, (foot + picture.Max * enlarged) / scale, picture.UvMin, picture.UvMax));
        }
    }

    /// <summary>Writes signs in one colour, or each in its own.</summary>
    void Write(DrawList list, ReadOnlySpan<Stretch> stretches, Vector3 origin, Vector3 across, Vector3 up, Color? all)
    {
        var quads = CollectionsMarshal.AsSpan(_quads);
        foreach (ref readonly var stretch in stretches)
        {
            var color = all ?? _typeset.Styles[stretch.Style].Color;
            var packed = list.Pack(color is { } other ? other.WithAlpha(other.A * Color.A) : Color);
            var corners = list.Quads(stretch.Page, stretch.Count);
            for (var i = 0; i < stretch.Count; i++)
            {
                ref readonly var quad = ref quads[stretch.Start + i];
                var (left, right) = (origin + across * quad.Min.X, origin + across * quad.Max.X);
                var (low, high) = (up * quad.Min.Y, up * quad.Max.Y);
                corners[i * 4] = new() { Position = left + low, Color = packed, Uv = new(quad.UvMin.X, quad.UvMax.Y) };
                corners[i * 4 + 1] = new() { Position = left + high, Color = packed, Uv = quad.UvMin };
                corners[i * 4 + 2] = new() { Position = right + high, Color = packed, Uv = new(quad.UvMax.X, quad.UvMin.Y) };
                corners[i * 4 + 3] = new() { Position = right + low, Color = packed, Uv = quad.UvMax };
            }
        }
    }
}
