namespace Brisklume;

/// <summary>Who opened the shop, and the box that comes back with its data when it closes.</summary>
/// <param name="adKey">The wall of the pricing service that takes the place of the game's own packs.</param>
public sealed class DiamondShopBoxInfo(PaySourceVia paySourceVia, object? data, Type? backType, string adKey)
{
    public PaySourceVia paySourceVia { get; } = paySourceVia;
    public object? data { get; } = data;
    public Type? backType { get; } = backType;
    public string adKey { get; } = adKey;

    /// <summary>The packs of coins on sale. A wall that isn't full doesn't count.</summary>
    public IReadOnlyList<DiamondPayItem> shopItemList { get; } =
        ScientificRevenueManager.isSrUser && ScientificRevenueManager.GetPayMentList(adKey) is var wall && wall.Count == DiamondPayConfig.Current.diamondPayItems.Count
            ? wall : DiamondPayConfig.Current.diamondPayItems;
}
