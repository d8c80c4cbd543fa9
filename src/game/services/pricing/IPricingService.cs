namespace Brisklume;

/// <summary>What a pricing service learns first.</summary>
/// <param name="advertisingId">Stands for the player, and nobody can find out from it who he is.</param>
/// <param name="language">As in "en-US".</param>
/// <param name="spent">All that he has ever paid.</param>
public sealed record PricingSession(string advertisingId, string language, bool isNewPlayer, decimal spent);

/// <summary>Why something became more.</summary>
public enum PricingGain { Gift, Win }

/// <summary>A place on a wall of offers.</summary>
/// <param name="badge">"1" for the popular one, "2" for the best value.</param>
/// <param name="originalPrice">What it usually costs, as the player should see it.</param>
/// <param name="sku">The product's id in the store.</param>
/// <param name="basePrice">What it costs, and usually costs, in the service's own currency.</param>
public sealed record PaymentWallSlot(int position, string badge, string originalPrice, string sku, double basePrice = 0, double baseOriginalPrice = 0);

/// <summary>
/// A service that sets prices for each player: it hears what he has, gains, spends and buys, and fills walls with offers for him.
/// Only players who take part have a session.
/// </summary>
public interface IPricingService
{
    void Start(PricingSession session);
    void Stop();

    void Tell(string fact, string value);
    void AddTag(string tag);
    void RemoveTag(string tag);

    /// <summary>How much the player has of something, and how that changes.</summary>
    void TellBalance(string code, int amount);
    void TellIncrease(string code, int amount, PricingGain reason);
    void TellDecrease(string code, int amount, string reason);

    /// <summary>The offers on a wall; none for one that it doesn't know. They may change at any time.</summary>
    IReadOnlyList<PaymentWallSlot> GetSlots(string adKey);
    void TellWallViewed(string adKey, string context);
    void TellWallClosed();

    /// <param name="adKey">The wall on which the product stands; empty for none.</param>
    void TellPurchaseStarted(string adKey, string productId);
    void TellPurchased(string productId, decimal price, string currency);
    void TellPurchaseAborted(string productId);
}
