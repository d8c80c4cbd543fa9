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
        if (!isPlayingAnim) Write(Events.GetUserModel<LuckyStreakActivityUserModel>(type)?.lastStreakCount ?? 0);
    }

    void Write(int streak)
    {
        badge.SetActive(streak > 0);
        count.Content = $"{streak}";
        icon.Picture = Assets.Find<Picture>(streak > 0 ? LuckyStreakActivityController.GradeIcon(streak) : "Events/event_streak");
    }

    /// <summary>The player comes home from a level.</summary>
    public void ShowStreakCount(int before, int now)
    {
        if (before != now) Change(() => Write(before), () => Write(now), isMore: now > before);
    }
}
