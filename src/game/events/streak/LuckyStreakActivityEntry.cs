using System.Collections;

namespace Brisklume;

/// <summary>Its badge has the number of levels won in a row.</summary>
public sealed class LuckyStreakActivityEntry : ActivityEntry
{
    public Image icon = null!;
    public SceneObject badge = null!;
    public Text count = null!;

    public override void UpdateView()
    {
        base.UpdateView();
        if (!isPlayingAnim) Write(Events.GetUserModel<LuckyStreakActivityUserModel>(type)?.streakCount ?? 0);
    }

    void Write(int streak)
    {
        badge.SetActive(streak > 0);
        count.Content = $"{streak}";
        if (streak > 0) icon.Picture = Assets.Find<Picture>(LuckyStreakActivityController.GradeIcon(streak));
    }

    /// <summary>The player comes home from a level: the number changes before his eyes.</summary>
    public void ShowStreakCount(int before, int now)
    {
        if (state == State.Showing && before != now && !isPlayingAnim) StartRoutine(Change(before, now));
    }

    IEnumerator Change(int before, int now)
    {
        isPlayingAnim = true;
        Write(before);
        yield return Wait.Seconds(0.9f);
        Write(now);
        if (GetContent() is { } content && AssetUtility.CreateCurveTemplate("button_Breathe") is { } breath)
        {
            breath.target = content;
            breath.info.loop = false;
            breath.isExecute = true;
        }
        if (now > before) SoundManager.MapLevelButtonOn();
        yield return Wait.Seconds(0.7f);
        isPlayingAnim = false;
    }
}
