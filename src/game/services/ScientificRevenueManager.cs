namespace Brisklume;

/// <summary>
/// Where a service that sets prices for each player would hear what he gains, spends and buys, and bring its offers. This edition has none: nobody takes
/// part, nothing is reported, and all is sold at the prices of the tables.
/// </summary>
public static class ScientificRevenueManager
{
    /// <summary>Starts a session for players who take part.</summary>
    public static void Init() { }

    /// <summary>Reports the player's balances.</summary>
    public static void InitDate() { }

    /// <summary>Whether the player takes part.</summary>
    public static bool isSrUser => false;
    public static void SetIfSrUser(bool member) { }

    /// <summary>Reports one fact about the player.</summary>
    public static void SendKVPMsg(string key, int value) { }

    public static void NotifyIncrease(string id, int amount, TrackGotSource source) { }
    public static void NotifyReduce(string id, int amount, TrackGotSource source) { }
    public static void NotifyReduce(string id, int amount, UseCashSourceType source) { }

    /// <summary>The service's own offers in place of the game's; none while it has none.</summary>
    public static List<DiamondPayItem> GetPayMentList(string adKey) => [];

    public static void NotifyPaymentWallViewed(string adKey, string context) { }
    public static void NotifyPaymentWallClosed() { }
    public static void makeAPurchase(string adKey, string productId) { }
    public static void receivePurchaseSuccess(string productId) { }
    public static void receivePurchaseAbort(string productId) { }
}
