using System.Globalization;
using System.Text;

namespace Stage;

/// <summary>
/// Tells for each character of a paragraph whether it runs to the left or to the right: by the rules of the bidirectional
/// algorithm, without its explicit marks, which no text of ours needs.
/// </summary>
static class Bidi
{
    enum Kind : byte { Left, Right, Arabic, Number, ArabicNumber, NumberSeparator, CommonSeparator, Mark, Neutral }

    public static bool IsRightToLeft(char c) => KindOf(c) is Kind.Right or Kind.Arabic;

    public static bool HasRightToLeft(ReadOnlySpan<char> text)
    {
        foreach (var c in text)
            if (c >= 0x590 && IsRightToLeft(c)) return true;
        return false;
    }

    static Kind KindOf(char c) => c switch
    {
        >= '0' and <= '9' => Kind.Number,
        '+' or '-' or '%' or '$' or '€' or '#' => Kind.NumberSeparator,
        ',' or '.' or ':' or '/' or '\u00a0' => Kind.CommonSeparator,
        < 'A' => Kind.Neutral,
        >= '\u0660' and <= '\u0669' => Kind.ArabicNumber,
        >= '\u0590' and <= '\u05ff' or >= '\u07c0' and <= '\u085f' or >= '\ufb1d' and <= '\ufb4f' => Kind.Right,
        >= '\u0600' and <= '\u07bf' or >= '\u0860' and <= '\u08ff' or >= '\ufb50' and <= '\ufdff' or >= '\ufe70' and <= '\ufeff' =>
            CharUnicodeInfo.GetUnicodeCategory(c) == UnicodeCategory.NonSpacingMark ? Kind.Mark : Kind.Arabic,
        _ => CharUnicodeInfo.GetUnicodeCategory(c) switch
        {
            UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark => Kind.Mark,
            UnicodeCategory.UppercaseLetter or UnicodeCategory.LowercaseLetter or UnicodeCategory.TitlecaseLetter or
                UnicodeCategory.OtherLetter or UnicodeCategory.ModifierLetter or UnicodeCategory.Surrogate or UnicodeCategory.LetterNumber => Kind.Left,
            _ => Kind.Neutral,
        },
    };

    /// <summary>Even levels run to the right, odd ones to the left. Answers the paragraph's own level.</summary>
    public static byte Levels(ReadOnlySpan<char> text, Span<byte> levels)
    {
        Span<Kind> kinds = text.Length <= 512 ? stackalloc Kind[text.Length] : new Kind[text.Length];
        byte own = 0;
        var found = false;
        for (var i = 0; i < text.Length; i++)
        {
            kinds[i] = KindOf(text[i]);
            if (found || kinds[i] is not (Kind.Left or Kind.Right or Kind.Arabic)) continue;
            found = true;
            own = (byte)(kinds[i] == Kind.Left ? 0 : 1);
        }
        ResolveNumbers(kinds, own);
        ResolveNeutrals(kinds, own);
        for (var i = 0; i < text.Length; i++)
            levels[i] = kinds[i] switch
            {
                Kind.Right => 1,
                Kind.Left => (byte)(own == 0 ? 0 : 2),
                _ => 2,
            };
        return own;
    }

    /// <summary>Numbers behind Arabic letters count as Arabic, and take their separators along.</summary>
    static void ResolveNumbers(Span<Kind> kinds, byte own)
    {
        var strong = own == 0 ? Kind.Left : Kind.Right;
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] == Kind.Mark) kinds[i] = i == 0 ? strong : kinds[i - 1];
            if (kinds[i] is Kind.Left or Kind.Right or Kind.Arabic) strong = kinds[i];
            else if (kinds[i] == Kind.Number && strong == Kind.Arabic) kinds[i] = Kind.ArabicNumber;
        }
        for (var i = 1; i + 1 < kinds.Length; i++)
            if (kinds[i] is Kind.CommonSeparator or Kind.NumberSeparator && kinds[i - 1] == kinds[i + 1] &&
                (kinds[i - 1] == Kind.Number || kinds[i - 1] == Kind.ArabicNumber && kinds[i] == Kind.CommonSeparator)) kinds[i] = kinds[i - 1];
        for (var i = 0; i < kinds.Length; i++)
            if (kinds[i] == Kind.NumberSeparator && (i > 0 && kinds[i - 1] == Kind.Number || NextIs(kinds, i, Kind.Number))) kinds[i] = Kind.Number;
        strong = own == 0 ? Kind.Left : Kind.Right;
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] is Kind.CommonSeparator or Kind.NumberSeparator) kinds[i] = Kind.Neutral;
            if (kinds[i] == Kind.Arabic) kinds[i] = Kind.Right;
            if (kinds[i] is Kind.Left or Kind.Right) strong = kinds[i];
            else if (kinds[i] == Kind.Number && strong == Kind.Left) kinds[i] = Kind.Left;
        }
    }

    static bool NextIs(ReadOnlySpan<Kind> kinds, int i, Kind kind)
    {
        while (i < kinds.Length && kinds[i] == Kind.NumberSeparator) i++;
        return i < kinds.Length && kinds[i] == kind;
    }

    /// <summary>What stands between two pieces of one direction takes it; else the paragraph's.</summary>
    static void ResolveNeutrals(Span<Kind> kinds, byte own)
    {
        var paragraph = own == 0 ? Kind.Left : Kind.Right;
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] != Kind.Neutral) continue;
            var end = i;
            while (end < kinds.Length && kinds[end] == Kind.Neutral) end++;
            var before = i == 0 ? paragraph : Strong(kinds[i - 1]);
            var after = end == kinds.Length ? paragraph : Strong(kinds[end]);
            kinds[i..end].Fill(before == after ? before : paragraph);
            i = end - 1;
        }
        static Kind Strong(Kind kind) => kind == Kind.Left ? Kind.Left : Kind.Right;
    }

    /// <summary>Turns runs, given by their levels in the order of reading, into the order in which they are seen.</summary>
    public static void Reorder<T>(Span<T> runs, ReadOnlySpan<byte> levels)
    {
        byte highest = 0;
        foreach (var level in levels) highest = Math.Max(highest, level);
        Span<byte> at = stackalloc byte[levels.Length];
        levels.CopyTo(at);
        for (var level = highest; level > 0; level--)
            for (var i = 0; i < runs.Length; i++)
            {
                if (at[i] < level) continue;
                var end = i;
                while (end < runs.Length && at[end] >= level) end++;
                runs[i..end].Reverse();
                at[i..end].Reverse();
                i = end;
            }
    }
}
