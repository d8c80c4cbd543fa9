using WqKit;

namespace Brisklume;

/// <summary>A place on the wall of offers that the pricing service fills.</summary>
/// <param name="sku">The product's id in the store.</param>
public sealed record PaymentWallSlot(int position, string badge, string originalPrice, string sku);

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
