using WqKit;

namespace Brisklume;

[Unbuilt("the daily sale of coins")]
public sealed class PromotionDaily : CarriedSection
{
    const string CostCoinKey = "DiamondGift_CostCoin";

    public static PromotionDaily Instance { get; } = new();

    /// <summary>An offer is running, and its pictures are there.</summary>
    public bool CanShow => false;
    public DiamondPayItem? CurrentGift => null;

    /// <summary>Seconds; -1 without an offer.</summary>
    public int GetCurrentGiftLeftTime() => -1;

    /// <summary>Coins spent since the current offer.</summary>
    public int CostCoins
    {
        get => Json is { isDict: true } ? Json.GetInt(CostCoinKey, 0) : 0;
        set
        {
            if (Json is not { isDict: true }) Json = WqJSONObject.CreateDict();
            Json.Set(CostCoinKey, value);
        }
    }
}
