namespace Brisklume;

/// <summary>Where a label of the makers' panel stands.</summary>
[Flags]
public enum CheatPages { None = 0, Launch = 1, Map = 2, Level = 4, All = Launch | Map | Level }

/// <summary>One thing that the makers' panel does.</summary>
/// <param name="Text">On its button, and marks may colour it.</param>
/// <param name="Press">Does it with what is written in the panel's field. The panel shows what it answers: why it can't do it now, or what there is to know.</param>
public sealed record CheatLabel(string Text, CheatPages Pages, Func<string, string?> Press)
{
    public CheatLabel(string text, CheatPages pages, Action<string> press) : this(text, pages, argument =>
    {
        press(argument);
        return null;
    }) { }

    /// <summary>The text without its marks.</summary>
    public string Name { get; } = System.Text.RegularExpressions.Regex.Replace(Text, "<.*?>", "");
}
