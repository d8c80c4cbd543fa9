using System.Globalization;
using System.Text;

namespace Stage;

/// <summary>How a piece of a text looks where its marks differ from the text's own look.</summary>
readonly record struct TextStyle(Color? Color, float Size, int Weight);

/// <summary>
/// Takes the marks out of a text: <c>&lt;color=#rrggbb&gt;</c> or a colour's name, <c>&lt;size=n&gt;</c>, <c>&lt;b&gt;</c>, each with
/// its closing mark. What is no such mark stays text.
/// </summary>
static class TextMarkup
{
    static readonly Dictionary<string, Color> Names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["red"] = Color.Parse("#d9694a"), ["green"] = Color.Parse("#3fa35a"), ["blue"] = Color.Parse("#3f7fc8"),
        ["yellow"] = Color.Parse("#f3b23c"), ["orange"] = Color.Parse("#f39a2c"), ["purple"] = Color.Parse("#8e4fb5"),
        ["white"] = Color.White, ["black"] = Color.Black, ["grey"] = Color.Parse("#808080"),
    };

    /// <summary>Appends the plain text, and for each of its characters the index of its style.</summary>
    public static void Read(string content, float size, int weight, bool verbatim, StringBuilder plain, List<byte> styleOf, List<TextStyle> styles)
    {
        styles.Add(new(null, size, weight));
        if (verbatim || !content.Contains('<'))
        {
            plain.Append(content);
            for (var i = 0; i < content.Length; i++) styleOf.Add(0);
            return;
        }
        var open = new Stack<(string Name, byte Style)>();
        byte current = 0;
        for (var i = 0; i < content.Length; i++)
        {
            if (content[i] == '<' && content.IndexOf('>', i) is var end and > 0 && TryApply(content.AsSpan(i + 1, end - i - 1)))
            {
                i = end;
                continue;
            }
            plain.Append(content[i]);
            styleOf.Add(current);
        }

        bool TryApply(ReadOnlySpan<char> mark)
        {
            if (mark is ['/', .. var closing])
            {
                if (!open.TryPeek(out var last) || !closing.Equals(last.Name, StringComparison.OrdinalIgnoreCase)) return false;
                current = open.Pop().Style;
                return true;
            }
            var equals = mark.IndexOf('=');
            var name = equals < 0 ? mark : mark[..equals];
            var value = equals < 0 ? default : mark[(equals + 1)..];
            var style = styles[current];
            switch (name)
            {
                case "b" or "B": style = style with { Weight = 800 }; break;
                case "color" when Color.TryParse(value, out var color) || Names.TryGetValue(value.ToString(), out color): style = style with { Color = color }; break;
                case "size" when float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var points): style = style with { Size = points }; break;
                default: return false;
            }
            if (styles.Count == byte.MaxValue) return false;
            open.Push((name.ToString(), current));
            current = (byte)styles.Count;
            styles.Add(style);
            return true;
        }
    }
}
