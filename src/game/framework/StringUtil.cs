using System.Globalization;

namespace WqKit;

/// <summary>Numbers, times and texts as the player reads them.</summary>
public static class StringUtil
{
    static readonly NumberFormatInfo _english = Write(",", "."), _german = Write(".", ","), _french = Write("\u00a0", ",");

    static NumberFormatInfo Write(string thousands, string parts) => new() { NumberGroupSeparator = thousands, NumberDecimalSeparator = parts };

    /// <summary>How the player's language writes numbers.</summary>
    public static NumberFormatInfo Figures => Text.Language switch
    {
        "de" or "es" or "it" or "pt" or "tr" => _german,
        "fr" or "ru" => _french,
        _ => _english,
    };

    /// <summary>"1,234", or "1.234" where the player's language writes it so.</summary>
    public static string FormatNum(int num) => num.ToString("N0", Figures);

    /// <summary>The same; a number with more digits than the limit becomes the largest that has them, as in "999+".</summary>
    public static string FormatNum(int num, int limit) =>
        limit is > 0 and < 10 && num >= Math.Pow(10, limit) ? FormatNum((int)Math.Pow(10, limit) - 1) + "+" : FormatNum(num);

    /// <summary>"X5", as on a badge.</summary>
    public static string FormatXNum(int num) => "X" + num.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// A number within a text. Arabic counts in three ways, and its texts name them all: "{0:two days;# days;# of a day}" for 2, 3 to 10 and more.
    /// </summary>
    public readonly record struct Count(int Number) : IFormattable
    {
        public string ToString(string? format, IFormatProvider? provider)
        {
            var figures = FormatNum(Number);
            return format?.Split(';') is [var two, var few, var many] ? (Number == 2 ? two : Number % 100 is >= 3 and <= 10 ? few : many).Replace("#", figures) : figures;
        }
    }

    /// <summary>"05:59"; from one hour on "01:05:59".</summary>
    public static string FormatTime(int seconds)
    {
        var time = string.Create(CultureInfo.InvariantCulture, $"{seconds % 3600 / 60:00}:{seconds % 60:00}");
        return seconds < 3600 ? time : string.Create(CultureInfo.InvariantCulture, $"{seconds / 3600:00}:{time}");
    }

    public static string ProgressString(float fraction) => ((int)(fraction * 100)).ToString(CultureInfo.InvariantCulture) + "%";

    /// <summary>Cuts a text that is too long, and says so with three points.</summary>
    public static string FormatString(string text, int figureLimit) =>
        text.Length <= figureLimit ? text : figureLimit > 3 ? text[..(figureLimit - 3)] + "..." : "...";

    public static int TryParseString(string? text, int fallback) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : fallback;

    public static string? GetRandomValue(IReadOnlyList<string>? texts) => texts is { Count: > 0 } ? texts[Rng.Range(0, texts.Count)] : null;

    /// <summary>None for any text that can't be read.</summary>
    public static WqJSONObject? DeserializeFromStringToWqJson(string? text)
    {
        if (string.IsNullOrEmpty(text)) return null;
        try { return WqJSON.Parser.Parse(text, true); }
        catch (WqJSONException) { return null; }
    }
}
