using WqKit;

namespace Brisklume;

// The makers see how long texts can get.
public sealed partial class LangConfig
{
    /// <summary>Every text is the longest of its translations, until a language is read again.</summary>
    public void LoadLongest()
    {
        var languages = ActiveLang.Select(code => LoadLangJson("langConf_" + code)?.list).OfType<List<WqJSONObject?>>().ToList();
        _langJsonData = [.. Enumerable.Range(0, languages.Max(static texts => texts.Count)).Select(i => languages.Select(texts => texts.ElementAtOrDefault(i)).MaxBy(WidthOf))];
    }

    /// <summary>Chinese, Japanese and Korean signs are twice as wide as others.</summary>
    static int WidthOf(WqJSONObject? text) => text is { isNull: false } ? text.s.Sum(static letter => letter >= '\u1100' ? 2 : 1) : 0;
}
