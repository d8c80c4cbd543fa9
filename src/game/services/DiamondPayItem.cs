namespace Brisklume;

/// <summary>Something that the shop sells for money.</summary>
[Unbuilt("products and their prices")]
public sealed class DiamondPayItem
{
    /// <summary>Whether the store has told the price.</summary>
    public bool PriceAvailable => false;
}

/// <summary>How a purchase ended, and which box comes back after it.</summary>
[Unbuilt("the box that tells the result of a purchase")]
public sealed record PurchasePromptBoxInfo(WqPurchaseResult result, string storeId, Func<object?, bool>? exitEvent, object? parameter);

/// <summary>Where a purchase was started.</summary>
public enum PaySourceVia { None, AddFiveStep, BuyPropItem, EnergyBox, UserBar, SpeedUp, BuySkin, GiftBox, SaveMoneyActivityBox, BeachActivityBuyEnergyBox }

/// <summary>Which box opened the shop, and comes back with its data.</summary>
/// <param name="adKey">The tab that opens.</param>
[Unbuilt("the shop")]
public sealed record DiamondShopBoxInfo(PaySourceVia paySourceVia, object? data, Type? backType, string adKey);
