using System.Runtime.InteropServices;
using HarfBuzzSharp;

namespace Stage;

/// <summary>A line of a text: its letters without the spaces at its end, and where the next one begins.</summary>
readonly record struct TextLine(int Start, int End, int Next, float Width, float Size);

/// <summary>A sign that stands in its place: from the left end of its line, and from the line's own height.</summary>
readonly record struct SetGlyph(FontFace Face, ushort Id, byte Style, int Letter, int Line, float X, float Y);

/// <summary>
/// A text that is shaped once and can then be set into lines of any width. Everything is measured in ems of the text's own
/// size, so that it serves all sizes.
/// </summary>
sealed class Typeset
{
    /// <summary>From line to line.</summary>
    public const float LineHeight = 1.36f;

    /// <summary>From the top of a line to the foot of its letters: capitals stand in the middle.</summary>
    public const float Foot = 1.037f;

    /// <summary>Forgives what is lost when a width goes from one unit to another.</summary>
    const float Slack = 0.001f;

    readonly record struct Run(int Start, int End, int FirstGlyph, int LastGlyph);
    readonly record struct Glyph(ushort Id, int Letter, float X, float Y, float Advance);

    static readonly Marks Marks = new();
    static readonly HarfBuzzSharp.Buffer Buffer = new();
    static readonly List<(int Run, byte Level)> Parts = [];
    static char[] _chars = new char[256];

    readonly List<Letter> _letters = [];
    readonly List<TextStyle> _styles = [];
    readonly List<Run> _runs = [];
    readonly List<Glyph> _glyphs = [];

    public ReadOnlySpan<Letter> Letters => CollectionsMarshal.AsSpan(_letters);
    public IReadOnlyList<TextStyle> Styles => _styles;

    public void Read(string text, int weight, float size, bool plain, string language)
    {
        Marks.Read(text, weight, size, plain, _letters, _styles);
        _runs.Clear();
        _glyphs.Clear();
        var letters = CollectionsMarshal.AsSpan(_letters);
        Bidi.Resolve(letters, rightFirst: language == "ar");
        LineBreaks.Find(letters, language);
        Fonts.Choose(letters, _styles, language);
        if (_chars.Length < letters.Length) _chars = new char[letters.Length * 2];
        for (var i = 0; i < letters.Length; i++) _chars[i] = letters[i].Char == '\t' ? ' ' : letters[i].Char;
        for (var start = 0; start < letters.Length;)
        {
            var end = start + 1;
            while (end < letters.Length && BelongTogether(letters[start], letters[end])) end++;
            if (letters[start].Char != '\n') Shape(letters, start, end, language);
            start = end;
        }
    }

    static bool BelongTogether(in Letter a, in Letter b) =>
        ReferenceEquals(a.Face, b.Face) && a.Level == b.Level && a.Style == b.Style && a.Char != '\n' && b.Char != '\n';

    void Shape(Span<Letter> letters, int start, int end, string language)
    {
        var (face, scale) = (letters[start].Face, _styles[letters[start].Style].Size);
        Buffer.ClearContents();
        Buffer.AddUtf16(_chars.AsSpan(0, letters.Length), start, end - start);
        Buffer.Direction = letters[start].Level % 2 == 0 ? Direction.LeftToRight : Direction.RightToLeft;
        Buffer.Language = LanguageOf(language);
        Buffer.GuessSegmentProperties();
        face.Shape(Buffer);

        scale *= face.Unit;
        var first = _glyphs.Count;
        var infos = Buffer.GetGlyphInfoSpan();
        var places = Buffer.GetGlyphPositionSpan();
        for (var i = start; i < end; i++) letters[i].Joined = true;
        for (var i = 0; i < infos.Length; i++)
        {
            var letter = (int)infos[i].Cluster;
            var advance = places[i].XAdvance * scale;
            _glyphs.Add(new((ushort)infos[i].Codepoint, letter, places[i].XOffset * scale, places[i].YOffset * scale, advance));
            letters[letter].Joined = false;
            letters[letter].Width += advance;
        }
        ShareWidths(letters[start..end]);
        _runs.Add(new(start, end, first, _glyphs.Count));
    }

    /// <summary>Letters that became one sign get equal parts of it, for cursors to stand between.</summary>
    static void ShareWidths(Span<Letter> letters)
    {
        for (var i = 0; i < letters.Length;)
        {
            var end = i + 1;
            while (end < letters.Length && letters[end].Joined) end++;
            var width = letters[i].Width / (end - i);
            for (; i < end; i++) letters[i].Width = width;
        }
    }

    static (string Name, Language Value) _language = ("", null!);

    static Language LanguageOf(string name)
    {
        if (_language.Name != name) _language = (name, new(name));
        return _language.Value;
    }

    /// <summary>Sets the text into lines of this width.</summary>
    /// <returns>False when a word had to be cut or is wider than that.</returns>
    /// <param name="phrases">Lines begin only where a phrase does.</param>
    public bool Break(float width, List<TextLine> lines, bool phrases = false)
    {
        lines.Clear();
        var whole = true;
        for (var start = 0; start <= _letters.Count; start = lines[^1].Next) lines.Add(NextLine(start, width + Slack, phrases, ref whole));
        return whole;
    }

    TextLine NextLine(int start, float width, bool phrases, ref bool whole)
    {
        var letters = Letters;
        var (pen, shown, end) = (0f, 0f, start);
        var (breakAt, shownThere, endThere) = (0, 0f, 0);
        for (var i = start; i < letters.Length; i++)
        {
            ref readonly var letter = ref letters[i];
            if (letter.Char == '\n') return Line(start, end, i + 1, shown);
            if ((phrases ? letter.BeginsPhrase : letter.BeginsLine) && i > start) (breakAt, shownThere, endThere) = (i, shown, end);
            pen += letter.Width;
            if (letter.IsSpace) continue;
            if (pen > width)
            {
                if (breakAt > 0) return Line(start, endThere, breakAt, shownThere);
                whole = false;
                if (i > start && !letter.Joined) return Line(start, i, i, shown);
            }
            (shown, end) = (pen, i + 1);
        }
        return Line(start, end, letters.Length + 1, shown);
    }

    TextLine Line(int start, int end, int next, float width)
    {
        var size = start < end ? 0 : _styles[0].Size;
        for (var i = start; i < end; i++) size = MathF.Max(size, _styles[_letters[i].Style].Size);
        return new(start, end, next, width, size);
    }

    /// <summary>Puts the signs of all lines into their places, and tells the letters theirs.</summary>
    public void Place(List<TextLine> lines, List<SetGlyph> glyphs)
    {
        glyphs.Clear();
        for (var i = 0; i < lines.Count; i++)
        {
            var line = lines[i];
            Parts.Clear();
            for (var r = 0; r < _runs.Count; r++)
                if (_runs[r].Start < line.End && _runs[r].End > line.Start) Parts.Add((r, _letters[_runs[r].Start].Level));
            Bidi.Reorder(CollectionsMarshal.AsSpan(Parts));
            var pen = 0f;
            foreach (var part in Parts) Place(_runs[part.Run], line, i, ref pen, glyphs);
        }
    }

    void Place(in Run run, in TextLine line, int lineIndex, ref float pen, List<SetGlyph> glyphs)
    {
        var (start, end) = (Math.Max(run.Start, line.Start), Math.Min(run.End, line.End));
        var letters = CollectionsMarshal.AsSpan(_letters);
        var (face, style, toLeft) = (letters[start].Face, letters[start].Style, letters[start].Level % 2 == 1);
        var x = pen;
        for (var i = 0; i < end - start; i++)
        {
            ref var letter = ref letters[toLeft ? end - 1 - i : start + i];
            letter.X = x;
            x += letter.Width;
        }
        for (var i = run.FirstGlyph; i < run.LastGlyph; i++)
        {
            var glyph = _glyphs[i];
            if (glyph.Letter < start || glyph.Letter >= end) continue;
            glyphs.Add(new(face, glyph.Id, style, glyph.Letter, lineIndex, pen + glyph.X, glyph.Y));
            pen += glyph.Advance;
        }
    }
}
