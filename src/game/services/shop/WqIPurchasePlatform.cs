namespace Brisklume;

public enum WqIPurchasePlatformItemType { Consumable, NonConsumable, Subscription }

/// <summary>A product as the store's platform needs to know it.</summary>
/// <param name="key">Its id in the store.</param>
/// <param name="defautPrice">In hundredths.</param>
public sealed record WqIPurchasePlatformItem(string key, float defautPrice, WqIPurchasePlatformItemType type);

/// <summary>All products, by their id in the store.</summary>
public sealed class WqIPurchasePlatformInfo
{
    public bool debugInfo;
    public int version;
    public readonly Dictionary<string, WqIPurchasePlatformItem> items = [];
}

/// <summary>
/// A store that takes money. It ends each purchase by telling exactly once that it was cancelled, failed or finished, maybe only after the
/// game has been started again. Whatever it has sold it keeps, and tells of it again at the next start, until the game has answered that it has noted the sale.
/// </summary>
public abstract class WqIPurchasePlatform : Component
{
    /// <summary>By this a store names the sale in its details, so that the same one is never taken for two.</summary>
    public const string TransactionId = "transactionId";

    protected WqIPurchasePlatformInfo _info { get; private set; } = new();

    public event Action? onInit, onInitSucc;
    public event Action<string>? onInitFailed, onPurchaseStarted, onPurchaseCancelled;
    public event Action<string, string>? onPurchaseError;
    public event Func<string, Dictionary<string, string>, bool>? onPurchaseFinished;

    public virtual void Init(WqIPurchasePlatformInfo info) => _info = info;
    public virtual void PurchaseItem(string id) { }

    /// <summary>The price as the player should see it; empty while the store hasn't told it.</summary>
    public virtual string PriceStringOfItem(string id) => WqPurchaseManager.DEFAULT_PRICEOFITEM_STRING;

    public virtual bool PriceCentsAndCurrencyOfItem(string id, out int cents, out string currency)
    {
        (cents, currency) = (WqPurchaseManager.DEFAULT_PRICEOFITEM_CENT, WqPurchaseManager.DEFAULT_PRICEOFITEM_CURRENCY);
        return false;
    }

    public virtual double PriceDoubleOfItem(string id) => WqPurchaseManager.DEFAULT_PRICEOFITEM_DOUBLE;

    protected void InvokeOnInit() => onInit?.Invoke();
    protected void InvokeOnInitSucc() => onInitSucc?.Invoke();
    protected void InvokeOnInitFailed(string message) => onInitFailed?.Invoke(message);
    protected void InvokeOnPurchaseStarted(string id) => onPurchaseStarted?.Invoke(id);
    protected void InvokeOnPurchaseCancelled(string id) => onPurchaseCancelled?.Invoke(id);
    protected void InvokeOnPurchaseError(string id, string error) => onPurchaseError?.Invoke(id, error);

    /// <summary>Whether the game has noted the sale, so that the store may forget it.</summary>
    protected bool InvokeOnPurchaseFinished(string id, Dictionary<string, string> details) => onPurchaseFinished?.Invoke(id, details) == true;
}
