using System.Collections;

namespace Brisklume;

/// <summary>A desktop has no games service, so achievements are kept on this device and shown in a box of the game.</summary>
public sealed class LocalGamesService : IGamesService
{
    public bool IsSignedIn { get; private set; }

    public static IEnumerable<string> AllAchievements => [.. VexaSocial.EventAchievementIds, .. AchievementConfig.Current.taskConditionAchievementIds.Keys];

    public static bool Has(string id) => PlayerPrefsUtils<LocalGamesService>.Get(id) != null;

    public void SignIn(Action<bool, string> answer)
    {
        IsSignedIn = true;
        answer(true, "");
    }

    public void LoadAchievements(Action<IReadOnlyDictionary<string, bool>> answer) => answer(AllAchievements.ToDictionary(static id => id, Has));

    public void CompleteAchievement(string id)
    {
        PlayerPrefsUtils<LocalGamesService>.Set(id, true);
        GameManager.Instance?.StartRoutine(Tell(id));
    }

    /// <summary>
    /// One after the other, while the player is at home and looks at nothing else. Whatever he opens isn't covered; what he had no time to read comes again.
    /// </summary>
    static IEnumerator Tell(string id)
    {
        const float shown = 3, read = 1.5f;
        for (var time = 0f; time < read;)
        {
            yield return Wait.Until(static () => IsHomeIdle && PromptInfo.Current is { Object.ActiveSelf: false });
            PromptInfo.Current!.ShowPrompt(LangConfig.Current.GetLangByKey("achievements.got", LangConfig.Current.GetLangByKey("achievements.name." + id)), 0);
            for (time = 0; time < shown && IsHomeIdle; time += Clock.Delta) yield return null;
            PromptInfo.Current?.PromptFinished();
        }
    }

    static bool IsHomeIdle => GameManager.Instance is { IsActiveMapScene: true } && VuzEnvController.IsIdle;

    public void ShowAchievements() => PopupPanelManager.Current?.ShowAchievementsBox();
}
