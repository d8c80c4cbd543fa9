namespace Brisklume;

/// <summary>A booster that is for sale, and which box comes back when that of the sale closes.</summary>
/// <param name="id">Its number within its kind.</param>
/// <param name="type">Its kind: 1 or 2, as in the table of boosters.</param>
public sealed record PropBuyInfo(int id, int type, Type? backType = null)
{
    public string SystemId => UserModel.GetSystemId((SysteItemType)type, id);
    public string DebugLog() => $"[PropBuyInfo][{id},{type},{backType}]";
}

/// <summary>A booster that has just been opened to the player, who has so many of it.</summary>
public sealed record PropClaimInfo(int id, int type, int num)
{
    public string SystemId => UserModel.GetSystemId((SysteItemType)type, id);
}
