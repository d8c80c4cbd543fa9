/*
 * Holds one sale as five plain values: a new record copies them from the product, a saved one
 * reads them back by the keys that SerializeToJson writes.
 */
using WqKit;

namespace Brisklume;

/// <summary>One purchase for money.</summary>
public sealed record PurchaseRecord(long Time, int Level, int Price, string IapId, string IapKey)
{
    public const string PurchaseRecordUpdateEvent = "PurchaseRecordUpdate";

    /// <summary>
    /// The cast drops any fraction of the price: 499.9 is kept as 499.
    /// </summary>
    public PurchaseRecord(IAPItem product, int level)
        : this(TimeUtil.GetUTCTimestamp(true), level, (int)product.defaultPrice, product.iapID, product.iapKey) { }

    /// <summary>
    /// A missing key gives 0 or "", so an incomplete entry still loads.
    /// </summary>
    public PurchaseRecord(WqJSONObject json)
        : this(json.GetLong("time", 0), json.GetInt("level", 0), json.GetInt("price", 0),
            json.GetString("iapId", ""), json.GetString("iapKey", "")) { }

    public WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("time", Time);
        json.Add("level", Level);
        json.Add("price", Price);
        json.Add("iapId", IapId);
        json.Add("iapKey", IapKey);
        return json;
    }
}
