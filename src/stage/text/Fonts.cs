using System.Globalization;
using HarfBuzzSharp;

namespace Stage;

/// <summary>
/// Finds the face for each letter. The game's own font comes with the stage and covers Latin, Greek and Cyrillic; for
/// other scripts the system is asked when the first letter of one turns up.
/// </summary>
static class Fonts
{
    static readonly FontFace?[] Own = new FontFace?[3];

    /// <summary>The system's fonts that were needed so far, by the writing that they were found for.</summary>
    static readonly Dictionary<string, List<FontFace>> Others = [];

    static readonly HashSet<int> Missing = [];
    static readonly HashSet<string> Reported = [];

    public static FontFace Of(int weight)
    {
        var cut = weight < 650 ? 0 : weight < 750 ? 1 : 2;
        return Own[cut] ??= FontFace.From((UnmanagedMemoryStream)typeof(Fonts).Assembly.GetManifestResourceStream($"fonts/{600 + cut * 100}.ttf")!);
    }

    /// <summary>Gives every letter its face.</summary>
    public static void Choose(Span<Letter> letters, List<TextStyle> styles, string language)
    {
        FontFace? last = null;
        for (var i = 0; i < letters.Length; i++)
        {
            ref var letter = ref letters[i];
            var own = Of(styles[letter.Style].Weight);
            int sign = letter.Char;
            if (sign < 0x300) letter.Face = own;
            else if (StaysWithLast(letter.Char)) letter.Face = last ?? own;
            else
            {
                if (char.IsHighSurrogate(letter.Char) && i + 1 < letters.Length && char.IsLowSurrogate(letters[i + 1].Char))
                    sign = char.ConvertToUtf32(letter.Char, letters[i + 1].Char);
                if (IsShared(letter.Char) && Neighbour(letters, i) is > 0 and var beside) letter.Face = Find(beside, own, language);
                else letter.Face = Find(sign, own, language);
            }
            last = letter.Face;
        }
    }

    /// <summary>Accents and what joins letters go with the letter that they stand on.</summary>
    static bool StaysWithLast(char c) =>
        char.IsLowSurrogate(c) || char.GetUnicodeCategory(c) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.Format;

    /// <summary>Punctuation that Latin and Chinese have in common, but each in its own width.</summary>
    static bool IsShared(char c) => c is '“' or '”' or '‘' or '’' or '…' or '—';

    /// <summary>The next sign on either side, if that is a Chinese or Japanese one.</summary>
    static int Neighbour(ReadOnlySpan<Letter> letters, int at)
    {
        for (var way = -1; way <= 1; way += 2)
        {
            var i = at + way;
            while (i >= 0 && i < letters.Length && IsShared(letters[i].Char)) i += way;
            if (i >= 0 && i < letters.Length && letters[i].Char is >= '\u3000' and < '\ua000' or >= '\uff00' and < '\uff60') return letters[i].Char;
        }
        return 0;
    }

    static FontFace Find(int sign, FontFace own, string language)
    {
        if (own.Has(sign)) return own;
        var writing = WritingOf(sign, language);
        if (!Others.TryGetValue(writing, out var known)) Others.Add(writing, known = []);
        foreach (var face in known)
            if (face.Has(sign)) return face;
        if (Missing.Contains(sign)) return own;
        if (SystemFonts.Find(sign, writing) is { } found)
        {
            known.Add(found);
            return found;
        }
        Missing.Add(sign);
        if (Reported.Add(writing)) Log.Warn($"This system has no font for U+{sign:X4} and perhaps for more of its script ({writing}); boxes stand in for such letters.");
        return own;
    }

    /// <summary>The language whose fonts have the sign in the right form, or else the name of its script.</summary>
    static string WritingOf(int sign, string language) => sign switch
    {
        >= 0x600 and < 0x780 or >= 0xfb50 and < 0xfe00 or >= 0xfe70 and < 0xff00 => "ar",
        >= 0x1100 and < 0x1200 or >= 0x3130 and < 0x3190 or >= 0xac00 and < 0xd7b0 => "ko",
        >= 0x3040 and < 0x3100 => "ja",
        >= 0x2e80 and < 0xa000 or >= 0xf900 and < 0xfb00 or >= 0xff00 and < 0xfff0 or >= 0x20000 and < 0x40000 =>
            language is "ja" or "ko" ? language : language is "zh" or "zh-Hant" ? "zh-Hant" : "zh-Hans",
        _ => UnicodeFunctions.Default.GetScript(sign).ToString(),
    };
}
