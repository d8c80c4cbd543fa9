using System.Globalization;

namespace Stage;

/// <summary>How a stretch of a text is written.</summary>
/// <param name="Size">As a multiple of the text's own size.</param>
/// <param name="Color">None: the text's own.</param>
readonly record struct TextStyle(int Weight, float Size, Color? Color);

/// <summary>
/// Takes the marks out of a text: <c>&lt;color=...&gt;</c>, <c>&lt;size=...&gt;</c> and <c>&lt;b&gt;</c>, each up to its end mark. They may
/// cross each other. A value that makes no sense changes nothing, and whatever is no mark is shown as it is written.
/// </summary>
sealed class Marks
{
    const int Heavy = 800;

    enum Kind { Color, Size, Bold }

    readonly record struct Mark(Kind Kind, float Size, Color? Color);

    static readonly Dictionary<string, Color> Names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["red"] = Color.Parse("#d9694a"), ["green"] = Color.Parse("#3fa35a"), ["blue"] = Color.Parse("#3f7fc8"),
        ["yellow"] = Color.Parse("#f3b23c"), ["orange"] = Color.Parse("#f39a2c"), ["purple"] = Color.Parse("#8e4fb5"),
        ["white"] = Color.White, ["black"] = Color.Black, ["grey"] = Color.Parse("#808080"),
    };

    static readonly Dictionary<string, Color>.AlternateLookup<ReadOnlySpan<char>> ByName = Names.GetAlternateLookup<ReadOnlySpan<char>>();

    readonly List<Mark> _open = [];

    /// <summary>Fills both lists: the letters that are left, and the styles that they name by index.</summary>
    public void Read(string text, int weight, float size, bool plain, List<Letter> letters, List<TextStyle> styles)
    {
        letters.Clear();
        styles.Clear();
        _open.Clear();
        styles.Add(new(weight, 1, null));
        byte style = 0;
        for (var i = 0; i < text.Length; i++)
        {
            if (!plain && text[i] == '<' && Take(text.AsSpan(i), size) is > 0 and var length)
            {
                style = StyleNow(styles);
                i += length - 1;
            }
            else if (text[i] >= ' ' || text[i] is '\n' or '\t') letters.Add(new() { Char = text[i], Source = i, Style = style });
        }
    }

    /// <summary>Opens or closes what the mark at the beginning says; answers its length, or 0 when there is none.</summary>
    int Take(ReadOnlySpan<char> text, float size)
    {
        var end = text.IndexOf('>');
        if (end < 0) return 0;
        var mark = text[1..end];
        if (mark is "b") _open.Add(new(Kind.Bold, 0, null));
        else if (mark is "/b") Close(Kind.Bold);
        else if (mark is "/color") Close(Kind.Color);
        else if (mark is "/size") Close(Kind.Size);
        else if (mark.StartsWith("color=")) _open.Add(new(Kind.Color, 0, ColorOf(mark[6..])));
        else if (mark.StartsWith("size=")) _open.Add(new(Kind.Size, float.TryParse(mark[5..], CultureInfo.InvariantCulture, out var wanted) && size > 0 ? wanted / size : 0, null));
        else return 0;
        return end + 1;
    }

    static Color? ColorOf(ReadOnlySpan<char> value) =>
        value.StartsWith("#") ? Color.TryParse(value, out var color) ? color : null : ByName.TryGetValue(value, out color) ? color : null;

    void Close(Kind kind)
    {
        for (var i = _open.Count - 1; i >= 0; i--)
            if (_open[i].Kind == kind)
            {
                _open.RemoveAt(i);
                return;
            }
    }

    byte StyleNow(List<TextStyle> styles)
    {
        var style = styles[0];
        foreach (var mark in _open)
            style = mark.Kind switch
            {
                Kind.Bold => style with { Weight = Heavy },
                Kind.Size => mark.Size > 0 ? style with { Size = Math.Min(mark.Size, 20) } : style,
                _ => mark.Color != null ? style with { Color = mark.Color } : style,
            };
        var known = styles.IndexOf(style);
        if (known >= 0) return (byte)known;
        if (styles.Count > byte.MaxValue) return 0;
        styles.Add(style);
        return (byte)(styles.Count - 1);
    }
}
