using WqKit;

namespace Brisklume;

/// <summary>Something that the store sells for money.</summary>
/// <param name="iapID">Its id in the store.</param>
/// <param name="defaultPrice">In hundredths, until the store tells the price.</param>
public class IAPItem(string iapKey, string iapID, float defaultPrice, int type)
{
    readonly List<SystemAwardItem> _awardItems = [];

    public string iapKey { get; } = iapKey;
    public string iapID { get; } = iapID;
    public float defaultPrice { get; } = defaultPrice;
    public int type { get; } = type;

    /// <summary>Its picture, by name.</summary>
    public string icon { get; private init; } = "";
    public string desKey { get; private init; } = "";

    /// <summary>What the buyer gets. The piggy bank holds what has been saved in it.</summary>
    public IReadOnlyList<SystemAwardItem> awardItems =>
        iapKey == SaveMoneyActivityController.IAP_KEY ? SaveMoneyActivityController.AwardItems : _awardItems;

    public IAPItem(string iapKey, WqJSONObject row, string awards = "awards")
        : this(iapKey, row.GetString("GooglePlayIapId", ""), row.GetInt("value", 0), row.GetInt("type", 0))
    {
        icon = row.GetString("icon", "");
        desKey = row.GetString("desKey", iapID);
        _awardItems = SystemAwardItem.ReadList(row.Get(awards));
    }

    /// <summary>Without an id in the store it is not for sale, and nobody pays for nothing.</summary>
    internal bool IsForSale(string reader)
    {
        if (iapID == "") return false;
        if (_awardItems.Count > 0) return true;
        WqDebug.LogError($"{reader}: {iapKey} has nothing in it.");
        return false;
    }
}
