using WqKit;

namespace Brisklume;

/// <summary>A product that the pricing service may put on its wall of offers.</summary>
public sealed class SRIAP(WqJSONObject row) : IAPItem(row.GetString("IapKey", ""), row, "Contents")
{
    /// <summary>Seconds, as "from~to" or one number.</summary>
    public string IntervalTime { get; } = row.GetString("IntervalTime", "");

    /// <summary>Seconds for which an offer of it lasts.</summary>
    public int DurationTime => 3600;

    /// <summary>Where the service showed it last.</summary>
    public PaymentWallSlot? slot { get; private set; }

    public int Position => slot?.position ?? 0;
    public int Badge => int.TryParse(slot?.badge, out var badge) ? badge : 0;
    public string OriginalPrice => slot?.originalPrice ?? "";

    /// <summary>The same as a number in the currency of the store, which isn't the service's own; 0 when it isn't known.</summary>
    public double OriginalPriceDouble =>
        slot is { basePrice: > 0 } ? (WqPurchaseManager.Instance?.PriceDoubleOfItem(iapID) ?? 0) * slot.baseOriginalPrice / slot.basePrice : 0;

    public void SetSrData(PaymentWallSlot shown) => slot = shown;
}

/// <summary>Products whose prices a service may set.</summary>
public sealed class SrDataConfig
{
    const string Reader = "SrDataConfig::Init";

    readonly List<SRIAP> _srIapList = [];

    public static SrDataConfig Instance { get; private set; } = new();

    public static void Init()
    {
        Instance = new();
        ConfigTable.ForEach(ConfigTable.Read("SRIAP", Reader), Reader, static (_, row) =>
        {
            var item = new SRIAP(row);
            if (item.IsForSale(Reader)) Instance._srIapList.Add(item);
        });
    }

    public IReadOnlyList<SRIAP> GetIapList() => _srIapList;

    public SRIAP? GetIap(string id) => _srIapList.Find(item => item.iapID == id);

    /// <summary>The product of a slot, which remembers it.</summary>
    public SRIAP? GetIap(PaymentWallSlot slot)
    {
        var item = GetIap(slot.sku);
        item?.SetSrData(slot);
        return item;
    }
}
