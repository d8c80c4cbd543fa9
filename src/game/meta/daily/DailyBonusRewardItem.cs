namespace Brisklume;

/// <summary>One of the five days: behind the player, today, or still to come.</summary>
public sealed class DailyBonusRewardItem : Component
{
    public Text title, count;
    public SceneObject todayMark, closed, tick;

    /// <summary>What was in that day's chest, or will be.</summary>
    public Image reward;

    public void Show(int day, int today, SystemAwardItem? award)
    {
        title.Content = LangConfig.Current.GetLangByKey("daily.day", day);
        todayMark.SetActive(day == today);
        tick.SetActive(day < today);
        var known = day != today && award != null;
        closed.SetActive(!known);
        reward.Object.SetActive(known);
        count.Object.SetActive(known);
        if (!known) return;
        reward.Picture = AssetUtility.CreateSystemItem(award!.type, award.subType);
        count.Content = award.numToString;
    }
}
