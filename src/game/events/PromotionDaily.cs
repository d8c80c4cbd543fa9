using WqKit;

namespace Brisklume;

[Unbuilt("the daily sale of coins")]
public sealed class PromotionDaily : CarriedSection
{
    const string CostCoinKey = "DiamondGift_CostCoin";

    public static PromotionDaily Instance { get; } = new();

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
