namespace Brisklume;

/// <summary>How a purchase of a product has ended.</summary>
/// <param name="exitEvent">Told the parameter when the box goes, and answers whether another box comes back in its place.</param>
public sealed record PurchasePromptBoxInfo(WqPurchaseResult result, IAPItem? item, Func<object?, bool>? exitEvent = null, object? parameter = null)
{
    public PurchasePromptBoxInfo(WqPurchaseResult result, string storeId, Func<object?, bool>? exitEvent = null, object? parameter = null)
        : this(result, IAPConfig.Current.GetIAPItemByID(storeId), exitEvent, parameter) { }

    public string storeId => item?.iapID ?? "";
}
