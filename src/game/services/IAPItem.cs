using WqKit;

namespace Brisklume;

/// <summary>Something that the store sells for money.</summary>
/// <param name="iapID">Its id in the store.</param>
/// <param name="defaultPrice">In hundredths, until the store tells the price.</param>
[Unbuilt("pictures, descriptions and rewards")]
public sealed record IAPItem(string iapKey, string iapID, float defaultPrice, int type)
{
    /// <summary>Rows without an id in the store are not for sale.</summary>
    internal static List<IAPItem> ReadAll(string table, string reader)
    {
        var all = new List<IAPItem>();
        ConfigTable.ForEach(ConfigTable.Read(table, reader), reader, (key, row) =>
        {
            if (row.GetString("GooglePlayIapId", "") is { Length: > 0 } id)
                all.Add(new(row.GetString("IapKey", key), id, row.GetInt("value", 0), row.GetInt("type", 0)));
        });
        return all;
    }
}
