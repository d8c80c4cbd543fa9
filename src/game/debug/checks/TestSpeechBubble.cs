namespace Brisklume;

/// <summary>Lets a maker read all that is said in speech bubbles: whoever speaks on the map says the chosen text instead of his own.</summary>
public sealed class TestSpeechBubble : Component
{
    /// <summary>What people say by themselves, and what things and events have to say.</summary>
    static readonly string[] Families = ["sb.", "answer."];
    const string OfEvents = ".says.";

    static TestSpeechBubble? _curr;
    public static TestSpeechBubble? Curr => _curr.Alive();

    public Text text;

    List<string>? _testBubbles;
    int _testBubbleIndex;

    public static bool IsTestBubbleKey => Curr is { _testBubbleIndex: >= 0 };

    /// <summary>The chosen text; empty for none.</summary>
    public static string TestBubbleKey => Curr is { _testBubbleIndex: >= 0 and var index } browser ? browser.Bubbles[index] : "";

    List<string> Bubbles => _testBubbles ??=
        [.. LangConfig.Current.LangKeys!.Keys.Where(static key => Array.Exists(Families, family => key.StartsWith(family, StringComparison.Ordinal)) || key.Contains(OfEvents, StringComparison.Ordinal))];

    protected override void OnCreate()
    {
        _curr = this;
        SetTestIndex(-1);
    }

    /// <summary>Below 0, and beyond the last, everybody says his own again.</summary>
    public void SetTestIndex(int index)
    {
        _testBubbleIndex = index >= 0 && index < Bubbles.Count ? index : -1;
        text.Content = $"Bubble:{_testBubbleIndex}/{_testBubbles?.Count ?? 0}";
    }

    /// <summary>The next one.</summary>
    public void TestBubbles() => SetTestIndex(_testBubbleIndex + 1);
}
