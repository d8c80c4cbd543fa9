namespace Brisklume;

/// <summary>Which counters of the bar at the top a place wants to see.</summary>
[Authored]
public sealed class UserInfoParams
{
    public bool showHeart, showHeartPlus, showGold, showGoldPlus, showStar;
}

/// <summary>The bar with the player's coins, stars and lives. It goes by whoever asked last.</summary>
[Unbuilt("the counters themselves")]
public sealed class UserInfo : Component, UICacheInfo
{
    readonly List<UserInfoParams> _shown = [];

    public static UserInfo? Current => UIManager.IsInstantiated ? UIManager.Instance!.GetCacheGameObject<UserInfo>() : null;

    UIHolderType UICacheInfo.HolderType => UIHolderType.Info;
    bool UICacheInfo.GlobalCache => true;
    SceneObject UICacheInfo.CacheGameObject => Object;

    protected override void OnCreate() => UIManager.Instance!.AddCacheGameObject(this);

    /// <summary>Somebody wants to see the player's counters, and there is a player.</summary>
    public bool IsActive => _shown is [.., { showHeart: true } or { showGold: true } or { showStar: true }] && GameManager.Instance?.User != null;

    /// <summary>Days, hours, or from one hour down minutes and seconds.</summary>
    public static string FormatUnlimitedTime(int seconds)
    {
        const int hour = 3600, day = 24 * hour;
        return seconds > day ? LangConfig.Current.GetLangByKey("timeDisplay.days", (seconds + day - 1) / day)
            : seconds > hour ? LangConfig.Current.GetLangByKey("timeDisplay.hours", (seconds + hour - 1) / hour)
            : string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{seconds / 60:00}:{seconds % 60:00}");
    }

    public void Show(UserInfoParams wanted) => _shown.Add(wanted);
    public void Hide(UserInfoParams wanted) => _shown.Remove(wanted);
    public void Reset() => _shown.Clear();
}
