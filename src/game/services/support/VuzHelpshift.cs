namespace Brisklume;

/// <summary>Where the player finds answers, and how he writes to the makers. His letter stays among his own files.</summary>
public static class VuzHelpshift
{
    static PopupPanelManager? Boxes => PopupPanelManager.Current;

    public static void ShowFAQs() => Boxes?.ShowSupportBox("");

    /// <summary>Opens the answers at one of them.</summary>
    public static void ShowSingleFAQ(string article) => Boxes?.ShowSupportBox(article);

    /// <summary>There are so few questions that they all stand in one place.</summary>
    public static void ShowFAQSection(string section) => ShowFAQs();

    public static void ShowConversation() => Boxes?.ShowLetterBox();
}
