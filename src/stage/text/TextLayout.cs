using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using HarfBuzzSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Stage;

/// <summary>A letter in its place: x and y of its pen in design pixels, from the upper left of the text, y up.</summary>
readonly record struct PlacedGlyph(FontFace Face, uint Glyph, float Size, float X, float Y, byte Style, int Character);

/// <summary>
/// A text broken into lines and shaped, in design pixels. Lines are broken in the order of reading; within a line, runs of
/// different direction are then put into the order in which they are seen.
/// </summary>
sealed class TextLayout
{
    /// <summary>Of the letters' size: how far a line reaches above and below its base line. Capitals then stand in the middle.</summary>
    public const float Ascent = 1, Descent = 0.286f, LineHeight = Ascent + Descent;

    public readonly record struct Line(int Start, int End, int FirstGlyph, int GlyphCount, float Width, float Size, float Baseline, bool RightToLeft);

    readonly record struct Run(int Start, int End, FontFace Face, byte Style, byte Level);

    public readonly List<PlacedGlyph> Glyphs = [];
    public readonly List<Line> Lines = [];
    public readonly List<TextStyle> Styles = [];
    public Vector2 Size { get; private set; }
    public string Plain { get; private set; } = "";

    readonly StringBuilder _plain = new();
    readonly List<byte> _styleOf = [];
    readonly List<Run> _runs = [];
    readonly Buffer _buffer = new();
    byte[] _levels = [];

    /// <summary>Advances of the characters, for breaking lines.</summary>
    float[] _advances = [];

    public void Set(string content, float size, int weight, float width, bool plain)
    {
        Glyphs.Clear();
        Lines.Clear();
        Styles.Clear();
        _plain.Clear();
        _styleOf.Clear();
        TextMarkup.Read(content, size, weight, plain, _plain, _styleOf, Styles);
        Plain = _plain.ToString();
        if (_levels.Length < Plain.Length) (_levels, _advances) = (new byte[Plain.Length * 2], new float[Plain.Length * 2]);

        var (y, widest) = (0f, 0f);
        for (var start = 0; start <= Plain.Length;)
        {
            var end = Plain.IndexOf('\n', start);
            if (end < 0) end = Plain.Length;
            SetParagraph(start, end, width, ref y, ref widest);
            start = end + 1;
        }
        Size = new(widest, -y);
    }

    void SetParagraph(int start, int end, float width, ref float y, ref float widest)
    {
        var own = Bidi.Levels(Plain.AsSpan(start, end - start), _levels.AsSpan(start, end - start));
        if (float.IsFinite(width) && end > start) Measure(start, end);
        do
        {
            var lineEnd = float.IsFinite(width) ? Break(start, end, width) : end;
            var visible = lineEnd;
            while (visible > start && Plain[visible - 1] == ' ') visible--;
            AddLine(start, visible, own, ref y, ref widest);
            start = lineEnd;
        } while (start < end);
    }

    /// <summary>Cuts a piece of text where face, style or direction change.</summary>
    void FindRuns(int start, int end)
    {
        _runs.Clear();
        for (var i = start; i < end;)
        {
            var length = char.IsSurrogatePair(Plain, i) ? 2 : 1;
            var codepoint = length == 2 ? char.ConvertToUtf32(Plain, i) : Plain[i];
            var style = _styleOf[i];
            if (_runs.Count > 0 && _runs[^1] is var last && last.Style == style && last.Level == _levels[i] && Suits(last.Face, codepoint, style))
                _runs[^1] = last with { End = i + length };
            else _runs.Add(new(i, i + length, Fonts.For(codepoint, Styles[style].Weight), style, _levels[i]));
            i += length;
        }
    }

    /// <summary>Blanks and joiners stay with the letters before them, so that no word falls apart.</summary>
    bool Suits(FontFace face, int codepoint, byte style) =>
        codepoint is ' ' or 0x200c or 0x200d or (>= 0xfe00 and <= 0xfe0f) || ReferenceEquals(face, Fonts.For(codepoint, Styles[style].Weight));

    void Shape(in Run run)
    {
        _buffer.ClearContents();
        _buffer.AddUtf16(Plain.AsSpan(), run.Start, run.End - run.Start);
        _buffer.GuessSegmentProperties();
        _buffer.Direction = (run.Level & 1) != 0 ? Direction.RightToLeft : Direction.LeftToRight;
        run.Face.Shaper.Shape(_buffer);
    }

    /// <summary>How wide each character is, in the order of reading.</summary>
    void Measure(int start, int end)
    {
        Array.Clear(_advances, start, end - start);
        FindRuns(start, end);
        foreach (ref var run in CollectionsMarshal.AsSpan(_runs))
        {
            Shape(run);
            var scale = Styles[run.Style].Size / run.Face.UnitsPerEm;
            var infos = _buffer.GetGlyphInfoSpan();
            var positions = _buffer.GetGlyphPositionSpan();
            for (var i = 0; i < infos.Length; i++) _advances[infos[i].Cluster] += positions[i].XAdvance * scale;
        }
    }

    /// <summary>The end of a line that begins here: behind the last word that fits, or within one that is wider than the line.</summary>
    int Break(int start, int end, float width)
    {
        var (used, lastBreak) = (0f, start);
        for (var i = start; i < end; i++)
        {
            if (i > start && MayBreakBefore(i)) lastBreak = i;
            used += _advances[i];
            if (used <= width + 0.01f || Plain[i] == ' ') continue;
            if (lastBreak > start) return lastBreak;
            return Math.Max(i, start + (char.IsHighSurrogate(Plain[start]) ? 2 : 1));
        }
        return end;
    }

    const string NeverFirst = "、。，．！？：；）］｝〉》」』】〕…ー・々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ,.!?:;)]}%";
    const string NeverLast = "（［｛〈《「『【〔([{";

    bool MayBreakBefore(int i)
    {
        var (before, here) = (Plain[i - 1], Plain[i]);
        if (here == ' ' || char.IsLowSurrogate(here)) return false;
        if (before is ' ' or '-' or '\u200b' or '/') return before != '-' || !char.IsDigit(here);
        return (IsIdeograph(before) || IsIdeograph(here)) && !NeverFirst.Contains(here) && !NeverLast.Contains(before);
    }

    static bool IsIdeograph(char c) => c is >= '\u3000' and <= '\u30ff' or >= '\u3400' and <= '\u9fff' or >= '\uf900' and <= '\ufaff' or >= '\uff00' and <= '\uffef';

    void AddLine(int start, int end, byte own, ref float y, ref float widest)
    {
        var size = Styles[start < _styleOf.Count ? _styleOf[start] : 0].Size;
        for (var i = start; i < end; i++) size = Math.Max(size, Styles[_styleOf[i]].Size);
        var (x, first, baseline) = (0f, Glyphs.Count, y - Ascent * size);
        FindRuns(start, end);
        var runs = CollectionsMarshal.AsSpan(_runs);
        Span<byte> levels = runs.Length <= 256 ? stackalloc byte[runs.Length] : new byte[runs.Length];
        for (var i = 0; i < runs.Length; i++) levels[i] = runs[i].Level;
        Bidi.Reorder(runs, levels);
        foreach (ref var run in runs)
        {
            Shape(run);
            var letters = Styles[run.Style].Size;
            var scale = letters / run.Face.UnitsPerEm;
            var infos = _buffer.GetGlyphInfoSpan();
            var positions = _buffer.GetGlyphPositionSpan();
            for (var i = 0; i < infos.Length; i++)
            {
                Glyphs.Add(new(run.Face, infos[i].Codepoint, letters, x + positions[i].XOffset * scale, baseline + positions[i].YOffset * scale,
                    run.Style, (int)infos[i].Cluster));
                x += positions[i].XAdvance * scale;
            }
        }
        Lines.Add(new(start, end, first, Glyphs.Count - first, x, size, baseline, own == 1));
        y -= LineHeight * size;
        widest = Math.Max(widest, x);
    }
}
