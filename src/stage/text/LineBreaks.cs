namespace Stage;

/// <summary>
/// Finds where lines may begin: behind spaces and hyphens, and between the signs of Chinese and Japanese, but for what those
/// never set at the beginning or the end of a line. Korean keeps its words whole.
/// </summary>
static class LineBreaks
{
    const string NeverFirst = "、。，．・：；？！゛゜ヽヾゝゞ々ー’”）〕］｝〉》」』】〗°′″℃％‰…‥—～〜"
        + "ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ" + ",.:;!?)]}%»";
    const string NeverLast = "‘“（〔［｛〈《「『【〖￥＄£([{$#«";

    /// <summary>What is seldom the end of a Japanese phrase, though a sign follows: "お手紙", "受け取る", "まん中".</summary>
    const string GoesOn = "おごきぎしじちびみりえけげせねべめれん";

    public static void Find(Span<Letter> letters, string language)
    {
        for (var i = 1; i < letters.Length; i++)
        {
            letters[i].BeginsLine = MayBegin(letters, i);
            letters[i].BeginsPhrase = letters[i].BeginsLine
                && (letters[i - 1].IsSpace ? !IsAlone(letters, i - 2) : EndsPhrase(letters[i - 1].Char, letters[i].Char, language));
        }
    }

    /// <summary>A word of one letter, which looks forgotten at the end of a line.</summary>
    static bool IsAlone(ReadOnlySpan<Letter> letters, int at) =>
        at >= 0 && char.IsLetter(letters[at].Char) && (at == 0 || letters[at - 1].IsSpace || letters[at - 1].Char == '\n');

    /// <summary>Chinese and Japanese have no spaces. Punctuation ends a phrase; Japanese ones also end with hiragana, and most begin with something else.</summary>
    static bool EndsPhrase(char before, char first, string language) => char.IsPunctuation(before) || char.IsPunctuation(first) || language switch
    {
        "ja" => before == 'を' || IsHiragana(before) && !IsHiragana(first) && !GoesOn.Contains(before),
        "zh" or "cn" => false,
        _ => true,
    };

    static bool IsHiragana(char c) => c is > '\u3040' and < '\u30a0';

    static bool MayBegin(ReadOnlySpan<Letter> letters, int at)
    {
        var (before, first) = (letters[at - 1], letters[at].Char);
        if (letters[at].IsSpace || char.IsLowSurrogate(first)) return false;
        if (before.IsSpace) return !HoldsBack(letters, at);
        if (before.Char is '-' or '\u2010' or '–' or '—') return at > 1 && char.IsLetter(letters[at - 2].Char) && char.IsLetter(first);
        if (!IsSign(before.Char) && !IsSign(first)) return false;
        return !NeverFirst.Contains(first) && !NeverLast.Contains(before.Char) && first is not ('\u00a0' or '\u2060') && before.Char is not ('\u00a0' or '\u2060');
    }

    /// <summary>Spaces that do not end a word: in "1 250", and in French before "!" or within quotes.</summary>
    static bool HoldsBack(ReadOnlySpan<Letter> letters, int at)
    {
        if (at < 2 || letters[at - 1].Char != ' ') return false;
        var (before, first) = (letters[at - 2].Char, letters[at].Char);
        if (first is '!' or '?' or ':' or ';' or '»' or '%' || before == '«') return true;
        return char.IsAsciiDigit(before) && at + 2 < letters.Length
            && char.IsAsciiDigit(first) && char.IsAsciiDigit(letters[at + 1].Char) && char.IsAsciiDigit(letters[at + 2].Char);
    }

    /// <summary>Chinese and Japanese signs, their punctuation, and letters as wide as these.</summary>
    static bool IsSign(char c) =>
        c is >= '\u2e80' and < '\u3130' or >= '\u3190' and < '\ua4d0' or >= '\uf900' and < '\ufb00' or >= '\ufe30' and < '\ufe50' or >= '\uff00' and < '\uffa0'
        || char.IsHighSurrogate(c);
}
