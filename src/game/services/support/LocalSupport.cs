namespace Brisklume;

/// <summary>The game's own boxes. A letter stays among the player's files, so nobody writes back.</summary>
public sealed class LocalSupport : ISupport
{
    static PopupPanelManager? Boxes => PopupPanelManager.Current;

    public bool HasNewMessage => false;
    public void ShowQuestions(string article) => Boxes?.ShowSupportBox(article);

    /// <summary>There are so few questions that they all stand in one place.</summary>
    public void ShowSection(string section) => ShowQuestions("");
    public void ShowConversation() => Boxes?.ShowLetterBox();
}
