using System.Text.RegularExpressions;

namespace Brisklume;

public static class SwearWordsConfigEnums
{
    public static readonly string[] fileNames = [nameof(SwearWordsConfigEnumsFileEnum.SwearWords)];
}

public enum SwearWordsConfigEnumsFileEnum { SwearWords }

/// <summary>Replaces names of other players that hold a forbidden word.</summary>
public sealed class SwearWordsConfig
{
    static SwearWordsConfig? _current;

    public static SwearWordsConfig Current => _current ??= new();

    /// <summary>The language columns of the table.</summary>
    public static readonly string[] activeLang = ["DE", "EN", "ES", "IT", "JP", "KR", "PT", "RU"];

    /// <summary>What a refused name becomes, in the language of the start.</summary>
    public string NameFilter_Replace { get; } = LangConfig.Current.GetLangByKey("NameFilter_Replace");

    public HashSet<string> SwearENSet { get; } = [];
    public HashSet<string> SwearSet { get; } = [];

    static SwearWordsConfig() => Runner.Resetting += static () => _current = null;

    public void Init()
    {
        const string reader = "SwearWordsConfig:Init";
        ConfigTable.ForEach(ConfigTable.Read(SwearWordsConfigEnums.fileNames[0], reader), reader, (_, item) =>
        {
            foreach (var lang in activeLang)
                if (item.GetString(lang, "") is { Length: > 0 } word) (lang == "EN" ? SwearENSet : SwearSet).Add(word.ToLowerInvariant());
        });
    }

    /// <summary>The name, or its replacement when a forbidden word stands anywhere in it.</summary>
    public string SwearWordsFilter(string name) => Filter(name, static (_, _) => true);

    /// <summary>The same, but English words must stand by themselves.</summary>
    public string SwearWordsFilter_beta(string name) => Filter(name, static (name, word) =>
        Regex.IsMatch(name, $"(^|[^a-z]){Regex.Escape(word)}([^a-z]|$)"));

    string Filter(string name, Func<string, string, bool> countsInEnglish)
    {
        if (string.IsNullOrEmpty(name)) return name;
        var lower = name.ToLowerInvariant();
        var refused = SwearENSet.Any(word => lower.Contains(word, StringComparison.Ordinal) && countsInEnglish(lower, word)) ||
                      SwearSet.Any(word => lower.Contains(word, StringComparison.Ordinal));
        return refused ? NameFilter_Replace : name;
    }
}
