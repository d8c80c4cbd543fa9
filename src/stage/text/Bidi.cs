using System.Globalization;

namespace Stage;

/// <summary>
/// The order in which letters of both directions stand beside each other, by the rules of the Unicode standard (annex 9).
/// Marks of direction count; embeddings and isolates, which no text of the game needs, are passed over.
/// </summary>
static class Bidi
{
    enum Kind : byte
    {
        Left, Right, Arabic,
        Digit, ArabicDigit, Sign, Currency, Separator,
        Accent, Neutral, Invisible,
    }

    static Kind[] _kinds = new Kind[256];

    /// <summary>Whether any letter of the text runs to the left.</summary>
    public static bool HasRightToLeft(ReadOnlySpan<char> text)
    {
        foreach (var c in text)
            if (c >= 0x590 && KindOf(c) is Kind.Right or Kind.Arabic) return true;
        return false;
    }

    /// <summary>Gives each letter its level, paragraph by paragraph.</summary>
    /// <param name="rightFirst">A paragraph with any letter that runs to the left does so as a whole, whatever its first letter.</param>
    public static void Resolve(Span<Letter> letters, bool rightFirst)
    {
        if (_kinds.Length < letters.Length) _kinds = new Kind[letters.Length * 2];
        var kinds = _kinds.AsSpan(0, letters.Length);
        var plain = true;
        for (var i = 0; i < kinds.Length; i++)
        {
            kinds[i] = KindOf(letters[i].Char);
            plain &= kinds[i] is not (Kind.Right or Kind.Arabic or Kind.ArabicDigit);
        }
        if (plain) return;
        for (var start = 0; start < letters.Length;)
        {
            var end = start;
            while (end < letters.Length && letters[end].Char != '\n') end++;
            Resolve(letters[start..end], kinds[start..end], rightFirst);
            start = end + 1;
        }
    }

    static void Resolve(Span<Letter> letters, Span<Kind> kinds, bool rightFirst)
    {
        var first = kinds.IndexOfAny(Kind.Left, Kind.Right, Kind.Arabic);
        var toLeft = first >= 0 && kinds[first] != Kind.Left || rightFirst && kinds.IndexOfAny(Kind.Right, Kind.Arabic) >= 0;
        var outer = toLeft ? Kind.Right : Kind.Left;
        ResolveDigits(kinds, outer);
        ResolveBrackets(letters, kinds, outer);
        ResolveNeutrals(kinds, outer);
        for (var i = 0; i < kinds.Length; i++)
            letters[i].Level = (byte)(kinds[i] switch
            {
                Kind.Right => 1,
                Kind.Left => toLeft ? 2 : 0,
                _ => 2,
            });
    }

    /// <summary>What digits are, and what belongs to them, depends on the letters before them.</summary>
    static void ResolveDigits(Span<Kind> kinds, Kind outer)
    {
        var (before, strong) = (outer, outer);
        for (var i = 0; i < kinds.Length; i++)
        {
            ref var kind = ref kinds[i];
            if (kind is Kind.Accent or Kind.Invisible) kind = before;
            if (kind is Kind.Left or Kind.Right or Kind.Arabic) strong = kind;
            if (kind == Kind.Digit && strong == Kind.Arabic) kind = Kind.ArabicDigit;
            before = kind;
        }
        for (var i = 1; i + 1 < kinds.Length; i++)
            if (kinds[i - 1] == kinds[i + 1] && (kinds[i] == Kind.Separator && kinds[i - 1] is Kind.Digit or Kind.ArabicDigit || kinds[i] == Kind.Sign && kinds[i - 1] == Kind.Digit))
                kinds[i] = kinds[i - 1];
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] != Kind.Currency) continue;
            var end = i;
            while (end < kinds.Length && kinds[end] == Kind.Currency) end++;
            var ofNumber = i > 0 && kinds[i - 1] == Kind.Digit || end < kinds.Length && kinds[end] == Kind.Digit;
            kinds[i..end].Fill(ofNumber ? Kind.Digit : Kind.Neutral);
            i = end - 1;
        }
        strong = outer;
        foreach (ref var kind in kinds)
        {
            if (kind is Kind.Sign or Kind.Separator) kind = Kind.Neutral;
            if (kind == Kind.Arabic) kind = Kind.Right;
            if (kind is Kind.Left or Kind.Right) strong = kind;
            if (kind == Kind.Digit && strong == Kind.Left) kind = Kind.Left;
        }
    }

    const string Opening = "([{", Closing = ")]}";

    /// <summary>Both brackets of a pair take the direction of what is between them, where that agrees with what is around.</summary>
    static void ResolveBrackets(ReadOnlySpan<Letter> letters, Span<Kind> kinds, Kind outer)
    {
        for (var i = 0; i < letters.Length; i++)
        {
            var bracket = Opening.IndexOf(letters[i].Char);
            if (bracket < 0 || kinds[i] != Kind.Neutral) continue;
            var (depth, end) = (1, i + 1);
            for (; end < letters.Length; end++)
            {
                if (letters[end].Char == Opening[bracket]) depth++;
                else if (letters[end].Char == Closing[bracket] && --depth == 0) break;
            }
            if (end == letters.Length) continue;
            var (same, other) = (false, false);
            foreach (var kind in kinds[(i + 1)..end])
            {
                if (kind == Kind.Neutral) continue;
                if (DirectionOf(kind) == outer) same = true;
                else other = true;
            }
            if (!same && !other) continue;
            if (!same) same = Before(kinds, i, outer) == outer;
            kinds[i] = kinds[end] = same ? outer : outer == Kind.Left ? Kind.Right : Kind.Left;
        }
    }

    static Kind Before(ReadOnlySpan<Kind> kinds, int at, Kind outer)
    {
        while (--at >= 0)
            if (kinds[at] != Kind.Neutral) return DirectionOf(kinds[at]);
        return outer;
    }

    /// <summary>What stands between two letters of one direction joins them; anything else goes with the paragraph.</summary>
    static void ResolveNeutrals(Span<Kind> kinds, Kind outer)
    {
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] != Kind.Neutral) continue;
            var end = i;
            while (end < kinds.Length && kinds[end] == Kind.Neutral) end++;
            var before = i > 0 ? DirectionOf(kinds[i - 1]) : outer;
            var after = end < kinds.Length ? DirectionOf(kinds[end]) : outer;
            kinds[i..end].Fill(before == after ? before : outer);
            i = end - 1;
        }
    }

    /// <summary>Towards what stands beside them, numbers count as letters that run to the left.</summary>
    static Kind DirectionOf(Kind kind) => kind == Kind.Left ? Kind.Left : Kind.Right;

    /// <summary>Puts the parts of a line, given in reading order, into the order in which they stand from left to right.</summary>
    public static void Reorder(Span<(int Run, byte Level)> parts)
    {
        var highest = 0;
        foreach (var part in parts) highest = Math.Max(highest, part.Level);
        for (var level = highest; level > 0; level--)
            for (var i = 0; i < parts.Length; i++)
            {
                var end = i;
                while (end < parts.Length && parts[end].Level >= level) end++;
                parts[i..end].Reverse();
                i = end;
            }
    }

    static Kind KindOf(char c)
    {
        if (c < 0x80)
        {
            if (char.IsAsciiLetter(c)) return Kind.Left;
            if (char.IsAsciiDigit(c)) return Kind.Digit;
            return c switch { '+' or '-' => Kind.Sign, '#' or '$' or '%' => Kind.Currency, ',' or '.' or ':' or '/' => Kind.Separator, _ => Kind.Neutral };
        }
        switch (c)
        {
            case '\u200e': return Kind.Left;
            case '\u200f': return Kind.Right;
            case '\u061c': return Kind.Arabic;
            case '\u00a0' or '\u202f' or '\u060c': return Kind.Separator;
            case '\u066a' or '\u00b0' or '\u2030': return Kind.Currency;
            case >= '\u0660' and <= '\u0669' or '\u066b' or '\u066c': return Kind.ArabicDigit;
            case >= '\u06f0' and <= '\u06f9': return Kind.Digit;
        }
        switch (char.GetUnicodeCategory(c))
        {
            case UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark: return Kind.Accent;
            case UnicodeCategory.Format: return Kind.Invisible;
            case UnicodeCategory.CurrencySymbol: return Kind.Currency;
        }
        if (c is >= '\u0590' and < '\u0600' or >= '\u07c0' and < '\u0860' or >= '\ufb1d' and < '\ufb50') return Kind.Right;
        if (c is >= '\u0600' and < '\u07c0' or >= '\u0860' and < '\u0900' or >= '\ufb50' and < '\ufe00' or >= '\ufe70' and < '\ufeff') return Kind.Arabic;
        return char.IsLetterOrDigit(c) || char.IsSurrogate(c) || char.GetUnicodeCategory(c) == UnicodeCategory.SpacingCombiningMark ? Kind.Left : Kind.Neutral;
    }
}
