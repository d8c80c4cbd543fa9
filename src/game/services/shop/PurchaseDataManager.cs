/*
 * Records each purchase as a value with its price, time and level, and holds these in one list for
 * the whole game, which is written to JSON and read back in the same order.
 */
using WqKit;

namespace Brisklume;

/// <summary>A purchase with its price, as the history keeps it.</summary>
/// <param name="price">In hundredths.</param>
/// <param name="time">UTC seconds.</param>
public readonly record struct PurchaseHostoryItem(string IAPId, int grade, int price, int time, int level)
{
    /// <summary>
    /// Price, time and level are those of this moment. Without a purchase manager the price is 0,
    /// without a user the level is 0.
    /// </summary>
    public PurchaseHostoryItem(string IAPId) : this(IAPId, 1, (int)((WqPurchaseManager.Instance?.PriceDoubleOfItem(IAPId) ?? 0) * 100),
        (int)TimeUtil.GetUTCTimestamp(true), GameManager.Instance?.User?.LevelStatus.Level ?? 0) { }

    /// <summary>
    /// The keys must match those of SerializeToJson; a missing one gives 0 or an empty id.
    /// </summary>
    public PurchaseHostoryItem(WqJSONObject json)
        : this(json.GetString("IAPId", ""), json.GetInt("grade", 0), json.GetInt("price", 0), json.GetInt("time", 0), json.GetInt("level", 0)) { }

    public double priceDouble => price / 100.0;

    public WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("price", price);
        json.Add("time", time);
        json.Add("level", level);
        json.Add("IAPId", IAPId);
        json.Add("grade", grade);
        return json;
    }
}

/// <summary>The history of purchases with their prices. The save carries it along.</summary>
public sealed class PurchaseDataManager
{
    readonly List<PurchaseHostoryItem> _hostory = [];

    public static PurchaseDataManager Current { get; } = new();

    /// <summary>
    /// This is the live list, not a copy, so later records and a Reset show in it.
    /// </summary>
    public IReadOnlyList<PurchaseHostoryItem> GetPurchaseHostory() => _hostory;
    public void RecordPurchase(PurchaseHostoryItem item) => _hostory.Add(item);
    public void Reset() => _hostory.Clear();

    public WqJSONObject SerializeToJson() => SaveWriter.List(_hostory.Select(static item => item.SerializeToJson()));

    public void DeserializeFromJson(WqJSONObject? json)
    {
        // Without a list the present history stays; with one it is replaced, not extended.
        if (json?.list is not { } items) return;
        Reset();
        foreach (var item in items)
            if (item is { isDict: true }) _hostory.Add(new(item));
    }
}
