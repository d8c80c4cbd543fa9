namespace Brisklume;

/// <summary>One of the five days: behind the player, today, or still to come.</summary>
public sealed class DailyBonusRewardItem : Component
{
    public Text title = null!;
    public SceneObject todayMark = null!, closed = null!, tick = null!;

    /// <summary>What was in that day's chest.</summary>
    public Image reward = null!;

    public void Show(int day, int today, IReadOnlyList<SystemAwardItem>? rewards)
    {
        title.Content = LangConfig.Current.GetLangByKey("daily.day", day);
        todayMark.SetActive(day == today);
        tick.SetActive(day < today);
        var known = day < today && rewards is { Count: > 0 };
        closed.SetActive(!known);
        reward.Object.SetActive(known);
        if (known) reward.Picture = AssetUtility.CreateSystemItem(rewards![0].type, rewards[0].subType);
    }
}
