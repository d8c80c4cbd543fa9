using System.Globalization;
using System.Text.RegularExpressions;

namespace WqKit;

/// <summary>A line of speech and when it is to be read.</summary>
public readonly record struct Subtitle(TimeSpan StartTime, TimeSpan EndTime, string Text);

/// <summary>
/// Reads subtitles: blocks of a number, "00:00:01,000-->00:00:02,500" without blanks, and the text up to an empty line.
/// What doesn't look so is skipped.
/// </summary>
public static partial class SubRipParser
{
    [GeneratedRegex(@"[0-9]+\r?\n(?<StartTime>([0-9]{2}:){2}[0-9]{2},[0-9]{3})-->(?<EndTime>([0-9]{2}:){2}[0-9]{2},[0-9]{3})\r?\n(?<Text>.+?(?=\r?\n\r?\n|$))", RegexOptions.Singleline)]
    private static partial Regex Block { get; }

    [GeneratedRegex("(?<Hours>[0-9]{2}):(?<Minutes>[0-9]{2}):(?<Seconds>[0-9]{2}),(?<Milliseconds>[0-9]{3})")]
    private static partial Regex TimeStamp { get; }

    public static Subtitle[] Parse(string text) =>
        [.. Block.Matches(text).Select(m => new Subtitle(ParseTimeSpan(m.Groups["StartTime"].Value), ParseTimeSpan(m.Groups["EndTime"].Value), m.Groups["Text"].Value))];

    /// <summary>Reads "hh:mm:ss,mmm"; logs and raises the failure of anything else.</summary>
    public static TimeSpan ParseTimeSpan(string text)
    {
        var stamp = TimeStamp.Match(text);
        try
        {
            return new(0, Number("Hours"), Number("Minutes"), Number("Seconds"), Number("Milliseconds"));
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            WqDebug.LogError($"SubRip Parse Error: \"{text}\" doesn't have valid {(e is FormatException ? "format" : "range")}.\nDetails:\n{e.Message}");
            throw;
        }

        int Number(string part) => int.Parse(stamp.Groups[part].ValueSpan, NumberStyles.None, CultureInfo.InvariantCulture);
    }
}
