/*
 * Gathers the texts of each language into a dictionary of dotted keys and writes them as JSON.
 * Make collects all files first, then takes the English keys as the common order: langConfKeys
 * maps each key to a number, and each langConf_ entry is an array with the text at that number.
 * Both must come from the same list of keys, or the game would show the wrong texts. Compare
 * reports translations that do not match the English text.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Packer;

/// <summary>
/// The texts of all languages: "texts/fr.yaml", or "texts/events/fr.yaml" and so on. English decides which there are, and
/// steps in where a translation is missing. What stands in "all.yaml" is the same in every language.
/// </summary>
sealed partial class Texts : Kind
{
    static readonly string[] Languages = ["en", "fr", "es", "ja", "ko", "pt", "ru", "de", "it", "zh", "ar", "tr", "cn"];

    public override string Folder => "texts";
    /// <summary>
    /// One group for all files, as Make needs the English texts beside every translation.
    /// </summary>
    public override string Group(string file) => Folder;

    public override void Make(Job job)
    {
        var all = Languages.ToDictionary(l => l, _ => new Dictionary<string, Node>());
        foreach (var file in job.Files)
        {
            var language = Path.GetFileName(file.Name);
            // A key that stands both in "all" and in a language file is reported as a duplicate,
            // whichever file comes first.
            if (all.TryGetValue(language, out var texts)) Collect(job, file.Yaml, "", texts);
            else if (language == "all") foreach (var each in all.Values) Collect(job, file.Yaml, "", each);
            else job.Report(file.Error(1, $"'{language}' is no language; there are {string.Join(", ", Languages)}."));
        }

        var english = all["en"];
        var keys = english.Keys.ToList();
        job.Entry("langConfKeys", Json.Write("keys", json =>
        {
            json.WriteStartObject();
            for (var i = 0; i < keys.Count; i++) json.WriteNumber(keys[i], i);
            json.WriteEndObject();
        }), job.Files[0].Yaml);

        var incomplete = new List<string>();
        foreach (var (language, texts) in all)
        {
            // English is compared with itself, too, which leaves just the test for whole braces to
            // find anything.
            Compare(job, texts, english);
            if (texts.Count < keys.Count) incomplete.Add($"{language} {keys.Count - texts.Count}");
            job.Entry("langConf_" + language, Json.Write("texts", json =>
            {
                json.WriteStartArray();
                foreach (var key in keys) json.WriteStringValue(texts.GetValueOrDefault(key, english[key]).Text);
                json.WriteEndArray();
            }), job.Files[0].Yaml);
        }
        if (incomplete.Count > 0) job.Say($"Texts not yet translated, of {keys.Count}: {string.Join(", ", incomplete)}.");
    }

    /// <summary>Groups of texts are a way to write less: "shop: { buy: ... }" is "shop.buy".</summary>
    static void Collect(Job job, Node node, string prefix, Dictionary<string, Node> texts)
    {
        foreach (var (name, key, value) in node.Members)
        {
            // With the prefix "shop.", a group "buy" that holds "title" ends up as
            // "shop.buy.title". Empty texts are left out below, so English steps in for them and
            // they count as not yet translated.
            if (value.IsMap) Collect(job, value, prefix + name + ".", texts);
            else if (value.IsList) job.Report(value.Error("A text is expected here."));
            // A translator has left it for later.
            else if (value.IsNull || string.IsNullOrWhiteSpace(value.Text)) continue;
            else if (!texts.TryAdd(prefix + name, value)) job.Report(key.Error($"The text '{prefix + name}' is already written at {texts[prefix + name].Place}."));
        }
    }

    /// <summary>The game fills in what the English text has places for: others would break it, and none may get lost.</summary>
    static void Compare(Job job, Dictionary<string, Node> texts, Dictionary<string, Node> english)
    {
        // At most one error is reported for a text. Places are compared as sets, so a translation
        // may reorder or repeat them: "{1} {0} {1}" matches "{0} {1}".
        foreach (var (key, text) in texts)
            if (!english.TryGetValue(key, out var original)) job.Report(text.Error($"There is no English text '{key}'."));
            else if (!IsWhole(text)) job.Report(text.Error("A place that the game fills in is written as {0}; here is a brace without its other, or something else between two."));
            else if (PlacesIn(text).Except(PlacesIn(original)).FirstOrDefault() is { } place) job.Report(text.Error($"The English text '{key}' has no {place}."));
            else if (PlacesIn(original).Except(PlacesIn(text)).FirstOrDefault() is { } lost) job.Report(text.Error($"The English text '{key}' also has {lost}."));
    }

    static bool IsWhole(Node text)
    {
        // Parse throws for a lone brace or for "{name}"; the comparison with null only turns its
        // result into a bool.
        try { return CompositeFormat.Parse(text.Text!) != null; }
        catch (FormatException) { return false; }
    }

    /// <summary>
    /// Only the number of a place counts, so "{0:N0}" and "{0}" are the same. Marks such as
    /// &lt;P1&gt; are compared as they stand.
    /// </summary>
    static IEnumerable<string> PlacesIn(Node text) => Place().Matches(text.Text!).Select(m => m.Groups[1].Success ? $"{{{m.Groups[1].Value}}}" : m.Value);

    [GeneratedRegex(@"\{(\d+)|<[PC]\d>")]
    private static partial Regex Place();
}
