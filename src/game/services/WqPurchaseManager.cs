namespace Brisklume;

/// <summary>A product as the store's platform needs to know it.</summary>
public sealed record WqIPurchasePlatformItem(string productId, float defaultPrice, int productType);

/// <summary>All products, by their id in the store.</summary>
public sealed class WqIPurchasePlatformInfo
{
    public int version;
    public Dictionary<string, WqIPurchasePlatformItem> items = [];
}

public enum WqPurchaseResult { Succ, Failed, Cancel, ServerError, Invalid }

[Unbuilt("purchases through a store platform")]
public sealed class WqPurchaseManager : Component
{
    public bool debugInfo;

    /// <summary>Product, result and message of a purchase that has ended.</summary>
    public event Action<string, WqPurchaseResult, string>? PurchaseFinished;

    public void Init(WqIPurchasePlatformInfo info) { }

    internal void Finish(string productId, WqPurchaseResult result, string message) => PurchaseFinished.Tell(productId, result, message);
}
