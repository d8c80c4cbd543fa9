namespace Brisklume;

/// <summary>
/// On a desktop nobody sets prices, so whoever takes part finds sample offers on the walls. What is told here is kept among the events of this installation.
/// </summary>
public sealed class LocalPricingService : IPricingService
{
    const string Products = "com.quenlark.brisklume.sr_01_";

    /// <summary>Drawn once in a session: prices don't change while the player looks away.</summary>
    readonly Dictionary<string, PaymentWallSlot[]> _walls = [];

    /// <summary>Numbers the reports, so that the same twice is two.</summary>
    int _reports;

    public void Start(PricingSession session)
    {
        Write("start", session.language, session.isNewPlayer, session.spent);
        Fill(ScientificRevenueManager.DEFAULT_ADKEY, 2, 3, 4, 5, 6, 7);
        Fill(ScientificRevenueManager.PROMO_ADKEY, 20);
        Fill(ScientificRevenueManager.NEWNEIGHBOR_ADKEY, 18);
    }

    /// <summary>The last one of several is worth most, and any other one the popular one.</summary>
    void Fill(string adKey, params int[] products)
    {
        var popular = Rng.Range(0, products.Length - 1);
        _walls[adKey] = [.. products.Select((product, i) => Draw(Products + product, i + 1, products.Length == 1 ? "" : i == products.Length - 1 ? "2" : i == popular ? "1" : ""))];
    }

    /// <summary>Whatever is crossed out is more than the price.</summary>
    static PaymentWallSlot Draw(string product, int position, string badge)
    {
        var price = (int)(SrDataConfig.Instance.GetIap(product)?.defaultPrice ?? 0);
        var usual = (int)(price * Rng.Range(1.4f, 2)) / 100 * 100 + 99;
        return new(position, badge, LocalStore.PriceText(usual), product, price / 100.0, usual / 100.0);
    }

    public IReadOnlyList<PaymentWallSlot> GetSlots(string adKey) => _walls.GetValueOrDefault(adKey, []);

    void Write(params ReadOnlySpan<object?> values) => Tracker.Track("pricing", [_reports++, .. values]);

    public void Stop() => Write("stop");
    public void Tell(string fact, string value) => Write("fact", fact, value);
    public void AddTag(string tag) => Write("tag", tag);
    public void RemoveTag(string tag) => Write("untag", tag);
    public void TellBalance(string code, int amount) => Write("balance", code, amount);
    public void TellIncrease(string code, int amount, PricingGain reason) => Write("increase", code, amount, reason);
    public void TellDecrease(string code, int amount, string reason) => Write("decrease", code, amount, reason);
    public void TellWallViewed(string adKey, string context) => Write("viewed", adKey, context);
    public void TellWallClosed() => Write("closed");
    public void TellPurchaseStarted(string adKey, string productId) => Write("buys", productId, adKey);
    public void TellPurchased(string productId, decimal price, string currency) => Write("bought", productId, price, currency);
    public void TellPurchaseAborted(string productId) => Write("aborted", productId);
}
