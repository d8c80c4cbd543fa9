/*
 * Builds the list of products from the IAP table, leaving out rows that aren't for sale, and finds
 * them by key or store id.
 */
namespace Brisklume;

/// <summary>All that is sold for money.</summary>
public sealed class IAPConfig
{
    const string Reader = "IAPConfig::Init";

    public static IAPConfig Current { get; private set; } = new();

    public List<IAPItem> items { get; } = [];

    public static void Init()
    {
        // Set before the rows are read, since the callback adds to Current; calling Init again
        // starts from an empty list.
        Current = new();
        ConfigTable.ForEach(ConfigTable.Read("IAP", Reader), Reader, static (key, row) =>
        {
            var item = new IAPItem(key, row);
            if (item.IsForSale(Reader)) Current.items.Add(item);
        });
    }

    public IAPItem? GetIAPItemByKey(string key) => items.Find(item => item.iapKey == key);

    /// <summary>Also finds what only the pricing service sells.</summary>
    public IAPItem? GetIAPItemByID(string id) => items.Find(item => item.iapID == id) ?? SrDataConfig.Instance.GetIap(id);

    public static string? GetIAPIDByItem(IAPItem? item) => item?.iapID;
}
