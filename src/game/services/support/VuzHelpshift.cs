namespace Brisklume;

/// <summary>Where the player finds answers, and how he writes to the makers.</summary>
public static class VuzHelpshift
{
    static VuzHelpshift() => Runner.Resetting += static () => Service = new LocalSupport();

    public static ISupport Service { get; set; } = new LocalSupport();

    public static bool hasNewMessage => Service.HasNewMessage;

    /// <summary>Whoever has got an answer wants to read it.</summary>
    public static void ShowFAQs()
    {
        if (hasNewMessage) ShowConversation();
        else Service.ShowQuestions("");
    }

    /// <summary>Opens the answers at one of them.</summary>
    public static void ShowSingleFAQ(string article) => Service.ShowQuestions(article);
    public static void ShowFAQSection(string section) => Service.ShowSection(section);
    public static void ShowConversation() => Service.ShowConversation();
}
