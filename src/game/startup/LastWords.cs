using System.Globalization;

namespace Brisklume;

/// <summary>Why there is no game.</summary>
public enum Failure { NoFolder, NoGraphics, LostFiles, Crash }

/// <summary>What the player reads where nothing else can be shown. The program has these texts in itself: content may be what is lost.</summary>
public static class LastWords
{
    /// <summary>The player's own language, or the system's when the preferences can't be had.</summary>
    public static string Language
    {
        get
        {
            try { return LangConfig.Current.CurLangCode; }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return LangConfig.SystemLangCode; }
        }
    }

    /// <summary>What is wrong, and in another line what to do.</summary>
    public static string Of(Failure failure, string language, string place = "")
    {
        using var file = new StreamReader(typeof(LastWords).Assembly.GetManifestResourceStream($"failures/{language}.yaml")!);
        var lines = file.ReadToEnd().Split('\n');
        return string.Format(CultureInfo.InvariantCulture, Text("what") + "\n" + Text("do"), place);

        string Text(string part)
        {
            var key = $"failure.{failure}.{part}: ";
            return lines.First(line => line.StartsWith(key, StringComparison.Ordinal))[key.Length..].TrimEnd();
        }
    }
}
