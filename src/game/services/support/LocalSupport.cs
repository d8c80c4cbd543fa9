using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>The game's own boxes. A letter stays among the player's files, so nobody writes back.</summary>
public sealed class LocalSupport : ISupport
{
    WqJSONObject _about = WqJSONObject.CreateDict();

    static PopupPanelManager? Boxes => PopupPanelManager.Current;

    /// <summary>All letters, in plain text beside the save, where the makers can be given them.</summary>
    public static string LettersFile => Path.Combine(Folders.Data, "words.txt");

    public bool HasNewMessage => false;
    public void ShowQuestions(string article) => Boxes?.ShowSupportBox(article);

    /// <summary>There are so few questions that they all stand in one place.</summary>
    public void ShowSection(string section) => ShowQuestions("");
    public void ShowConversation() => Boxes?.ShowRatingGameFeedbackBox();
    public void UpdateMetaData(WqJSONObject about) => _about = about;

    public bool Send(string letter)
    {
        var about = string.Join(", ", [$"level {_about.GetString("level", "")}", _about.GetString("devid", ""), .. _about.Texts("tags")]);
        try
        {
            File.AppendAllText(LettersFile, string.Create(CultureInfo.InvariantCulture, $"{Clock.Now:yyyy-MM-dd HH:mm}, {about}: {letter}{Environment.NewLine}"));
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("A letter can't be kept", e);
            return false;
        }
    }
}
