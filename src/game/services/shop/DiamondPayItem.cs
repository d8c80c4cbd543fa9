using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>An offer of the shop: a pack of coins, or a gift. What is in it, and its price, are those of its product.</summary>
public sealed class DiamondPayItem
{
    public string iapKey { get; private set; } = "";

    /// <summary>The product's id in the store.</summary>
    public string iapId { get; private set; } = "";

    /// <summary>The wall of the pricing service on which it stands; empty for the game's own offers.</summary>
    public string srAdKey { get; private set; } = "";

    public IReadOnlyList<SystemAwardItem> awardItems { get; private set; } = [];

    /// <summary>Its place among the packs of coins.</summary>
    public int order { get; private set; }

    /// <summary>The coins in it, unless the table says another number.</summary>
    public int num { get; private set; }
    public string icon { get; private set; } = "";

    /// <summary>1 for the popular one, 2 for the best value.</summary>
    public int special { get; private set; }

    /// <summary>The product whose price is shown crossed out.</summary>
    public string originalPriceIapId { get; private set; } = "";

    /// <summary>The gift is offered while the player has fewer coins.</summary>
    public int ComeOutCoins { get; private set; }

    /// <summary>For players who have spent so much, and which of the two gifts for them: 0 the lower, 1 the higher.</summary>
    public int Grade { get; private set; }
    public int GradeLevel { get; private set; }

    /// <summary>Seconds for which a gift is offered.</summary>
    public int DurationTime { get; private set; }

    /// <summary>Seconds of rest before the next one; the end is not reached.</summary>
    public int IntervalTimeStart { get; private set; }
    public int IntervalTimeEnd { get; private set; }

    /// <summary>What the pricing service says that it usually costs.</summary>
    string _originalPriceStr = "";
    double _originalPriceDouble;

    /// <summary>For whoever reads it from the save.</summary>
    public DiamondPayItem() { }

    public DiamondPayItem(WqJSONObject row)
    {
        iapKey = row.GetString("iapKey", "");
        order = row.GetInt("order", 0);
        icon = row.GetString("icon", "");
        special = row.GetInt("special", 0);
        originalPriceIapId = row.GetString("DiscountRate", "");
        DurationTime = row.GetInt("DurationTime", 0);
        var level = row.GetFloat("PriceLevel", 0);
        Grade = (int)MathF.Floor(level);
        if (row.GetInt("SaleType", 0) == (int)DiamondPayConfig.SaleType.GradeGift)
        {
            ComeOutCoins = row.GetInt("ComeOutCoins", 0);
            SetIntervalTime(row.GetString("IntervalTime", ""));
            GradeLevel = (int)MathF.Floor(level * 10) % 10 - 1;
        }
        if (IAPConfig.Current.GetIAPItemByKey(iapKey) is { } product) (awardItems, iapId) = (product.awardItems, product.iapID);
        num = row.GetInt("num", GetAwardNum(SysteItemType.Diamond));
    }

    /// <summary>An offer on the wall of the pricing service.</summary>
    public DiamondPayItem(string srAdKey, SRIAP product)
    {
        this.srAdKey = srAdKey;
        (iapKey, iapId, icon, awardItems) = (product.iapKey, product.iapID, product.icon, product.awardItems);
        (order, special, DurationTime) = (product.Position, product.Badge, product.DurationTime);
        (_originalPriceStr, _originalPriceDouble) = (product.OriginalPrice, product.OriginalPriceDouble);
        SetIntervalTime(product.IntervalTime);
        Grade = GradeLevel = -1;
        num = GetAwardNum(SysteItemType.Diamond);
    }

    /// <summary>Whether the store has told the price.</summary>
    public bool PriceAvailable => Price != "";

    public string Price => WqPurchaseManager.Instance?.PriceStringOfItem(iapId) ?? "";

    /// <summary>Asked anew each time: the player may speak another language by now.</summary>
    public string GetOriginalPriceString() => originalPriceIapId == "" ? _originalPriceStr : WqPurchaseManager.Instance?.PriceStringOfItem(originalPriceIapId) ?? "";

    public double GetOriginalPriceDouble() => originalPriceIapId == "" ? _originalPriceDouble : WqPurchaseManager.Instance?.PriceDoubleOfItem(originalPriceIapId) ?? 0;

    public int GetAwardNum(SysteItemType type, object? subType = null) => SystemAwardItem.GetAwardNum(awardItems, type, subType);

    public int GetIntervalTime() => Rng.Range(IntervalTimeStart, IntervalTimeEnd);

    /// <param name="text">"600~1200", or "900" for both bounds. What can't be read changes nothing.</param>
    public void SetIntervalTime(string text)
    {
        var bounds = text.Split('~');
        if (bounds.Length > 2) return;
        if (TryRead(bounds[0], out var start)) IntervalTimeStart = start;
        if (TryRead(bounds[^1], out var end)) IntervalTimeEnd = end;
    }

    static bool TryRead(string text, out int seconds) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out seconds);

    public WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("order", order);
        json.Add("iapKey", iapKey);
        json.Add("iapId", iapId);
        json.Add("icon", icon);
        json.Add("special", special);
        json.Add("originalPriceIapId", originalPriceIapId);
        json.Add("originalPriceStr", _originalPriceStr);
        json.Add("originalPriceDouble", _originalPriceDouble);
        json.Add("DurationTime", DurationTime);
        json.Add("IntervalTimeStart", IntervalTimeStart);
        json.Add("IntervalTimeEnd", IntervalTimeEnd);
        json.Add("Grade", Grade);
        json.Add("GradeLevel", GradeLevel);
        json.Add("srAdKey", srAdKey);
        json.Add("awardItems", SaveWriter.List(awardItems.Select(static award => award.SerializeToJson())));
        return json;
    }

    public void DeserializeFromJson(WqJSONObject json)
    {
        order = json.GetInt("order", 0);
        iapKey = json.GetString("iapKey", "");
        iapId = json.GetString("iapId", "");
        icon = json.GetString("icon", "");
        special = json.GetInt("special", 0);
        originalPriceIapId = json.GetString("originalPriceIapId", "");
        _originalPriceStr = json.GetString("originalPriceStr", "");
        _originalPriceDouble = json.GetDouble("originalPriceDouble", 0);
        DurationTime = json.GetInt("DurationTime", 0);
        IntervalTimeStart = json.GetInt("IntervalTimeStart", 0);
        IntervalTimeEnd = json.GetInt("IntervalTimeEnd", 0);
        Grade = json.GetInt("Grade", 0);
        GradeLevel = json.GetInt("GradeLevel", 0);
        srAdKey = json.GetString("srAdKey", "");
        awardItems = SystemAwardItem.ReadList(json.Get("awardItems"));
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"order:{order}, iapKey:{iapKey}, iapId:{iapId}, icon:{icon}, special:{special}, originalPriceIapId:{originalPriceIapId}, " +
        $"originalPriceStr:{_originalPriceStr}, DurationTime:{DurationTime}, IntervalTimeStart:{IntervalTimeStart}, " +
        $"IntervalTimeEnd:{IntervalTimeEnd}, Grade:{Grade}, GradeLevel:{GradeLevel}, srAdKey:{srAdKey}");
}
