namespace Brisklume;

/// <summary>Answers players' questions, and takes what they write to the makers.</summary>
public interface ISupport
{
    /// <summary>Somebody has written back, and the player hasn't read it.</summary>
    bool HasNewMessage { get; }

    /// <param name="article">The answer that is open; empty for none.</param>
    void ShowQuestions(string article);
    void ShowSection(string section);
    void ShowConversation();
}
