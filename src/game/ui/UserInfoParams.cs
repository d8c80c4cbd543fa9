namespace Brisklume;

/// <summary>Which counters of the bar at the top a place wants to see, and which of them can be pressed.</summary>
[Authored]
public sealed class UserInfoParams
{
    public bool showHeart, showHeartPlus, showGold, showGoldPlus, showStar;

    public bool IsActive => showHeart || showGold || showStar;
}
