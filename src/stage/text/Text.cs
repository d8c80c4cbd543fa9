using System.Numerics;

namespace Stage;

public enum TextAlign
{
    Left, Centre, Right,
    /// <summary>Where its reader begins: at the right if the text runs to the left.</summary>
    Start,
}

public enum TextPlace { Top, Middle, Bottom }

/// <summary>
/// A text in any of the game's scripts: in its rectangle on a canvas, or free in the world around the object's origin. It
/// takes letters in reading order, Arabic too, and understands <c>&lt;color=#rrggbb&gt;</c> or a colour's name,
/// <c>&lt;size=n&gt;</c> and <c>&lt;b&gt;</c>. Change its fields at will; it is laid out anew when it is next looked at.
/// Sizes and places that it tells are those of the object's own space.
/// </summary>
public sealed partial class Text : Drawable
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

    /// <summary>Shows marks such as &lt;b&gt; as they are written: for what players type.</summary>
    public bool Plain;

    /// <summary>The code of its own language, for a text that isn't in <see cref="Language"/>.</summary>
    public string OwnLanguage = "";

    /// <summary>A darker rim below the letters, as on buttons; clear for none.</summary>
    public Color Rim = Color.Clear;

    /// <summary>How far the rim reaches below the letters, in design pixels; 0 takes what suits their size.</summary>
    public float RimDepth;

    /// <summary>A line around the letters, for texts on a lively background; clear for none.</summary>
    public Color Outline = Color.Clear;
    public float OutlineWidth = 3;

    /// <summary>Only so many letters show, each in its final place, for a text that is being told; below 0: all.</summary>
    [Runtime] public int ShownLetters = -1;

    /// <summary>The letters between these indices have a line below them.</summary>
    [Runtime] public (int Start, int End) Underlined;

    /// <summary>
    /// The code of the language that the player reads. Chinese, Japanese and Korean write some signs differently, and an Arabic
    /// text runs to the left even if it begins with a foreign name. "zh" is traditional, "cn" simplified Chinese.
    /// </summary>
    public static string Language { get; set; } = "en";

    /// <summary>Whether a text has letters that run to the left.</summary>
    public static bool HasRightToLeft(string text) => Bidi.HasRightToLeft(text);

    /// <summary>All that the shapes of the letters depend on.</summary>
    readonly record struct Wording(string Content, int Weight, float Size, bool Plain, string Language);

    /// <summary>All that the places of the letters depend on.</summary>
    readonly record struct Setting(Vector2 Min, Vector2 Size, float Em, float SmallestEm, TextAlign Align, TextPlace Place, bool Wrap);

    static readonly List<TextLine> Measured = [];

    readonly Typeset _typeset = new();
    readonly List<TextLine> _lines = [];
    readonly List<SetGlyph> _glyphs = [];
    Wording _wording;
    Setting _setting;

    /// <summary>The size of the letters that came out, in the object's own space.</summary>
    float _em;

    /// <summary>Rises with each change of the letters or their places.</summary>
    int _edition;

    /// <summary>The size of the letters after fitting them in, in design pixels.</summary>
    public float ShownSize
    {
        get
        {
            Arrange();
            return _em / Pixel;
        }
    }

    /// <summary>Size of the text on one line, or at the given width.</summary>
    public Vector2 Preferred(float width = float.PositiveInfinity)
    {
        Read();
        Break(Wrap ? width / (Size * Pixel) : float.PositiveInfinity, Measured);
        return SizeOf(Measured);
    }

    /// <summary>Size at the given width for what grows with its text: Japanese phrases have all the lines that they need to stay whole.</summary>
    /// <param name="narrow">As narrow as it can be without more lines.</param>
    public Vector2 Comfortable(float width, bool narrow = false)
    {
        Read();
        var ems = Wrap ? width / (Size * Pixel) : float.PositiveInfinity;
        var phrases = Break(ems, Measured, room: float.PositiveInfinity);
        if (narrow && Measured.Count > 1) _typeset.Break(Balanced(ems, phrases, Measured), Measured, phrases);
        return SizeOf(Measured);
    }

    Vector2 SizeOf(List<TextLine> lines)
    {
        var (em, width) = (Size * Pixel, 0f);
        foreach (var line in lines) width = MathF.Max(width, line.Width);
        return new Vector2(width, HeightOf(lines)) * em;
    }

    static float HeightOf(List<TextLine> lines)
    {
        var height = 0f;
        foreach (var line in lines) height += line.Size;
        return height * Typeset.LineHeight;
    }

    /// <summary>The lines as they are laid out, with their marks.</summary>
    public IReadOnlyList<string> Lines
    {
        get
        {
            Arrange();
            var lines = new string[_lines.Count];
            for (var i = 0; i < lines.Length; i++)
                lines[i] = Content[SourceOf(i == 0 ? 0 : _lines[i].Start)..SourceOf(_lines[i].Next)].TrimEnd();
            return lines;
        }
    }

    int SourceOf(int letter) => letter == 0 ? 0 : letter < _typeset.Letters.Length ? _typeset.Letters[letter].Source : Content.Length;

    /// <summary>Where a cursor stands in front of the letter with this index: in the middle of its line.</summary>
    public Vector2 CursorAt(int index)
    {
        Arrange();
        var letters = _typeset.Letters;
        var letter = 0;
        while (letter < letters.Length && letters[letter].Source < index) letter++;
        var line = 0;
        while (line + 1 < _lines.Count && _lines[line].Next <= letter) line++;
        return CornerOf(line) + new Vector2(CursorIn(_lines[line], letter), -_lines[line].Size * Typeset.LineHeight / 2) * _em;
    }

    /// <summary>The index of the letter that a cursor set at this point would stand in front of.</summary>
    public int IndexAt(Vector2 local)
    {
        Arrange();
        var line = 0;
        while (line + 1 < _lines.Count && CornerOf(line + 1).Y > local.Y) line++;
        var x = (local.X - CornerOf(line).X) / _em;
        var best = _lines[line].Start;
        for (var i = best + 1; i <= _lines[line].End; i++)
            if (MathF.Abs(CursorIn(_lines[line], i) - x) < MathF.Abs(CursorIn(_lines[line], best) - x)) best = i;
        return best < _typeset.Letters.Length ? _typeset.Letters[best].Source : Content.Length;
    }

    /// <summary>The edge at which reading comes to a letter; behind the last one, the edge at which it leaves that.</summary>
    float CursorIn(in TextLine line, int letter)
    {
        var letters = _typeset.Letters;
        if (line.Start == line.End) return 0;
        var behind = letter >= line.End;
        ref readonly var at = ref letters[behind ? line.End - 1 : letter];
        var spaces = 0f;
        for (var i = line.End; i < letter && i < letters.Length; i++) spaces += letters[i].Width;
        return at.Level % 2 == 0 ? at.X + (behind ? at.Width + spaces : 0) : at.X + (behind ? -spaces : at.Width);
    }

    void Read()
    {
        var wording = new Wording(Content ?? "", Weight, Size, Plain, OwnLanguage == "" ? Language : OwnLanguage);
        if (wording == _wording) return;
        _wording = wording;
        _setting = default;
        _typeset.Read(wording.Content, Weight, Size, Plain, wording.Language);
    }

    /// <summary>Brings lines and places up to date.</summary>
    void Arrange()
    {
        Read();
        var rect = Canvas is null ? null : Object.Rect;
        var em = Size * Pixel;
        var setting = new Setting(rect?.Min ?? default, rect?.Size ?? default, em, BestFit && rect != null ? MathF.Min(MinSize * Pixel, em) : em, Align, Place, Wrap && rect != null);
        if (setting == _setting) return;
        _setting = setting;
        _edition++;
        _em = FindSize();
        var phrases = BreakForRoom();
        if (Align == TextAlign.Centre && _setting.Wrap && _lines.Count > 1) _typeset.Break(Balanced(Width, phrases, _lines), _lines, phrases);
        _typeset.Place(_lines, _glyphs);
    }

    /// <summary>Of its rectangle, for letters of the size that came out.</summary>
    float Width => _setting.Wrap ? _setting.Size.X / _em : float.PositiveInfinity;

    /// <summary>A Japanese word that is cut is hard to read: before that its letters get a little smaller, if they may.</summary>
    /// <returns>Whether phrases stay whole.</returns>
    bool BreakForRoom()
    {
        const float smallest = 0.84f;
        var largest = _em;
        do
            if (Break(Width, _lines, _setting.Size.Y / _em)) return true;
        while (IsJapanese && --_em >= MathF.Max(largest * smallest, _setting.SmallestEm));
        _em = largest;
        return Break(Width, _lines);
    }

    bool IsJapanese => _wording.Language == "ja";

    /// <summary>Phrases stay whole where that takes no more lines; Japanese ones also where there is room for more.</summary>
    /// <param name="room">As high as lines may get, in ems.</param>
    /// <returns>Whether they do.</returns>
    bool Break(float width, List<TextLine> lines, float room = 0)
    {
        const float slack = 0.01f;
        _typeset.Break(width, lines);
        var count = lines.Count;
        if (count == 1 || _typeset.Break(width, lines, phrases: true) && (lines.Count == count || IsJapanese && HeightOf(lines) <= room + slack)) return true;
        _typeset.Break(width, lines);
        return false;
    }

    /// <summary>The narrowest width that takes no more lines: in the middle, lines look best when they are of about one length.</summary>
    float Balanced(float width, bool phrases, List<TextLine> lines)
    {
        var (narrow, wide, count) = (width / 2, width, lines.Count);
        while (wide - narrow > 0.1f)
        {
            var middle = (narrow + wide) / 2;
            if (_typeset.Break(middle, lines, phrases) && lines.Count == count) wide = middle;
            else narrow = middle;
        }
        return wide;
    }

    /// <summary>The largest size, by whole pixels below the wanted one, at which all fits.</summary>
    float FindSize()
    {
        if (Fits(_setting.Em)) return _setting.Em;
        var (small, large) = (0, (int)MathF.Ceiling(_setting.Em - _setting.SmallestEm));
        while (small < large)
        {
            var less = (small + large) / 2;
            if (Fits(_setting.Em - less)) large = less;
            else small = less + 1;
        }
        return MathF.Max(_setting.Em - large, _setting.SmallestEm);
    }

    bool Fits(float em)
    {
        if (em <= _setting.SmallestEm) return true;
        var width = _setting.Size.X / em;
        if (!_typeset.Break(_setting.Wrap ? width : float.PositiveInfinity, _lines)) return false;
        foreach (var line in _lines)
            if (line.Width > width + 0.001f) return false;
        return HeightOf(_lines) * em <= _setting.Size.Y + 0.5f;
    }

    /// <summary>The upper left corner of a line.</summary>
    Vector2 CornerOf(int index)
    {
        var (above, height) = (0f, 0f);
        for (var i = 0; i < _lines.Count; i++)
        {
            if (i < index) above += _lines[i].Size;
            height += _lines[i].Size;
        }
        var free = _setting.Size - new Vector2(_lines[index].Width, height * Typeset.LineHeight) * _em;
        var x = Align switch { TextAlign.Left => 0, TextAlign.Centre => free.X / 2, TextAlign.Start when !HasRightToLeft(_wording.Content) => 0, _ => free.X };
        var y = Place switch { TextPlace.Top => 0, TextPlace.Middle => free.Y / 2, _ => free.Y };
        return _setting.Min + new Vector2(x, _setting.Size.Y - y - above * Typeset.LineHeight * _em);
    }
}
