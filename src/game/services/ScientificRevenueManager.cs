namespace Brisklume;

/// <summary>Reports what the player gains and spends to a service that sets prices by it. Nobody takes part yet.</summary>
[Unbuilt("dynamic prices")]
public static class ScientificRevenueManager
{
    /// <summary>Starts a session for players who take part.</summary>
    public static void Init() { }

    /// <summary>Reports the player's balances.</summary>
    public static void InitDate() { }

    /// <summary>Whether the player takes part.</summary>
    public static void SetIfSrUser(bool member) { }

    /// <summary>Reports one fact about the player.</summary>
    public static void SendKVPMsg(string key, int value) { }

    public static void NotifyIncrease(string id, int amount, TrackGotSource source) { }
    public static void NotifyReduce(string id, int amount, TrackGotSource source) { }
    public static void NotifyReduce(string id, int amount, UseCashSourceType source) { }
}
