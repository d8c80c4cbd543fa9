/*
 * Puts the streak at stake into the prompt's icon and text, and leaves both alone if there is no
 * streak controller.
 */
namespace Brisklume;

/// <summary>Warns that a row of wins will end.</summary>
public sealed class LuckyStreakPomptAddFive : ActivityQuitPrompt
{
    public Image icon;
    public UITextLanguage text;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        if (ActivityManager.Find<LuckyStreakActivityController>() is not { } streaks) return;
        // The count from before the level is needed, because OnLevelStart has already set the
        // saved one to 0.
        var streak = streaks.GetStreakCount(true);
        icon.Picture = Assets.Find<Picture>(LuckyStreakActivityController.GradeIcon(streak));
        text.arg = LangConfig.Current.IsArabic() ? $"{streak}" : $"<color=#FC3F05>{streak}</color>";
        text.Refresh();
    }

    protected override void Hide() => PopupPanelManager.Current?.HideLuckyStreakPomptAddFive(this);
}
