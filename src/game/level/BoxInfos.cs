namespace Brisklume;

/// <summary>A booster that is for sale.</summary>
[Unbuilt("the box in which boosters are bought")]
public record PropBuyInfo(SysteItemType type, object itemId)
{
    public string SystemId => UserModel.GetSystemId(type, itemId);
}

/// <summary>A booster that the player is given.</summary>
[Unbuilt("the box in which boosters are claimed")]
public sealed record PropClaimInfo(SysteItemType type, object itemId) : PropBuyInfo(type, itemId);

[Unbuilt("the box from which a level starts")]
public static class LevelStart
{
    /// <summary>The player tries the same level again.</summary>
    public static bool IsRetry { get; set; }
}
