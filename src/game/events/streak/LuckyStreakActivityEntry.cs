namespace Brisklume;

/// <summary>Its badge has the number of levels won in a row.</summary>
public sealed class LuckyStreakActivityEntry : ActivityEntry
{
    public Image icon;
    public SceneObject badge;
    public Text count;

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

    /// <summary>The player comes home from a level.</summary>
    public void ShowStreakCount(int before, int now)
    {
        if (before != now) Change(() => Write(before), () => Write(now), isMore: now > before);
    }
}
