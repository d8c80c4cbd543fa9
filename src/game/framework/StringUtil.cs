using System.Globalization;

namespace WqKit;

/// <summary>Numbers, times and texts as the player reads them.</summary>
public static class StringUtil
{
    /// <summary>"1,234"; a number with more digits than the limit becomes the largest that has them, as in "999+".</summary>
    public static string FormatNum(int num, int limit)
    {
        if (num < 0 || limit < 1) return num.ToString(CultureInfo.InvariantCulture);
        if (limit < 10 && num >= Math.Pow(10, limit)) return ((long)Math.Pow(10, limit) - 1).ToString(CultureInfo.InvariantCulture) + "+";
        return num.ToString("N0", CultureInfo.InvariantCulture);
    }

    /// <summary>"X5", as on a badge.</summary>
    public static string FormatXNum(int num) => "X" + num.ToString(CultureInfo.InvariantCulture);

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
