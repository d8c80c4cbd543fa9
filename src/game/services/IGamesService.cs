namespace Brisklume;

/// <summary>The platform's service that knows who plays, and keeps achievements.</summary>
public interface IGamesService
{
    bool IsSignedIn { get; }

    /// <summary>Tells whether it succeeded, and in words why not.</summary>
    void SignIn(Action<bool, string> answer);

    /// <summary>Hands over all achievements by their ids, and whether the player has them.</summary>
    void LoadAchievements(Action<IReadOnlyDictionary<string, bool>> answer);

    void CompleteAchievement(string id);

    void ShowAchievements();
}
