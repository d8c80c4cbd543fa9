using WqKit;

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

    /// <summary>Goes along with all that the player writes from now on.</summary>
    /// <param name="about">The "level" that he has reached, "fbid" and "devid" that stand for him, and perhaps "tags".</param>
    void UpdateMetaData(WqJSONObject about);

    /// <summary>Takes a letter that was written in the game's own box. False when it couldn't.</summary>
    bool Send(string letter);
}
