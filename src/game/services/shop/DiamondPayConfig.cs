/*
 * Init reads the DiamondPay table into a new catalogue, where Add files each row by its SaleType:
 * coin packs, feature gifts and activity gifts in lists, graded gifts in pairs. Callers then ask
 * Current for a list, for the gift of a grade or its neighbour, or for the item with a given
 * iapKey. Init replaces Current, so whoever keeps the old one keeps the old offers.
 */
using WqKit;

namespace Brisklume;

/// <summary>The offers of the shop, by what they are.</summary>
public sealed class DiamondPayConfig
{
    /// <summary>
    /// The table holds these as numbers, Coins being 0, so their order must stay.
    /// </summary>
    internal enum SaleType { Coins, GradeGift, FeatureGift, ActivityGift }

    const string Reader = "DiamondPayConfig::Init";

    public static DiamondPayConfig Current { get; private set; } = new();

    /// <summary>The packs of coins, in their order.</summary>
    public List<DiamondPayItem> diamondPayItems { get; private set; } = [];
    public List<DiamondPayItem> featureGiftItems { get; } = [];
    public List<DiamondPayItem> activityGiftItems { get; } = [];

    /// <summary>For players who have never bought anything.</summary>
    public DiamondPayItem? Grade0GiftDiamondPayItem { get; private set; }

    /// <summary>The lower and the higher gift for those who have spent more.</summary>
    public OrderedDictionary<int, DiamondPayItem?[]> GradeGiftDiamondPayItems { get; } = [];
    /// <summary>
    /// Both bounds start reversed, so that a first grade of 3 makes them 3 and 3. Without grades
    /// the clamp ends at int.MaxValue, which has no gifts, and the lookup gives null.
    /// </summary>
    public int maxGrade { get; private set; } = int.MinValue;
    public int minGrade { get; private set; } = int.MaxValue;

    public static void Init()
    {
        Current = new();
        // A row without a SaleType gets -1, which no branch of Add takes, so it joins no list.
        ConfigTable.ForEach(ConfigTable.Read("DiamondPay", Reader), Reader, static (key, row) => Current.Add(key, new(row), (SaleType)row.GetInt("SaleType", -1)));
        Current.diamondPayItems = [.. Current.diamondPayItems.OrderBy(static item => item.order)];
    }

    void Add(string key, DiamondPayItem item, SaleType type)
    {
        if (item.iapId == "") WqDebug.LogError($"{Reader}: nobody sells {item.iapKey} of {key}.");
        else if (type == SaleType.Coins) diamondPayItems.Add(item);
        else if (type == SaleType.FeatureGift) featureGiftItems.Add(item);
        else if (type == SaleType.ActivityGift) activityGiftItems.Add(item);
        else if (type == SaleType.GradeGift) AddGradeGift(key, item);
    }

    void AddGradeGift(string key, DiamondPayItem item)
    {
        if (item.Grade == 0) Grade0GiftDiamondPayItem = item;
        else if (item.GradeLevel is 0 or 1)
        {
            if (!GradeGiftDiamondPayItems.TryGetValue(item.Grade, out var gifts)) GradeGiftDiamondPayItems.Add(item.Grade, gifts = new DiamondPayItem?[2]);
            // A later row of the same grade and level replaces the earlier one; a level without a
            // row stays null.
            gifts[item.GradeLevel] = item;
            (minGrade, maxGrade) = (Math.Min(minGrade, item.Grade), Math.Max(maxGrade, item.Grade));
        }
        else WqDebug.LogError($"{Reader}: the PriceLevel of {key} ends neither in 1 nor in 2.");
    }

    /// <summary>The gift of a grade, or of the nearest end of the grades when it lies beyond.</summary>
    public DiamondPayItem? GetPayGiftItemByGrace(int grade, bool high) => grade == 0 ? Grade0GiftDiamondPayItem
        : GradeGiftDiamondPayItems.GetValueOrDefault(Math.Max(Math.Min(grade, maxGrade), minGrade))?[high ? 1 : 0];

    /// <summary>
    /// With grades 1 to 5, 0 leads to 1, and 5 stays at 5.
    /// </summary>
    public DiamondPayItem? GetPayGiftItemNextGrace(int grade, bool high) => GetPayGiftItemByGrace(grade < maxGrade ? grade + 1 : maxGrade, high);
    /// <summary>
    /// With the same grades 3 leads to 2, but 1 stays at 1 and doesn't fall to the gift of grade 0.
    /// </summary>
    public DiamondPayItem? GetPayGiftItemPreviousGrace(int grade, bool high) => GetPayGiftItemByGrace(grade > minGrade ? grade - 1 : minGrade, high);

    IEnumerable<DiamondPayItem?> GradeGifts => GradeGiftDiamondPayItems.Values.SelectMany(static gifts => gifts).Prepend(Grade0GiftDiamondPayItem);

    /// <summary>
    /// If two items share a key, the first in this order wins.
    /// </summary>
    public DiamondPayItem? GetPayItem(string iapKey) =>
        diamondPayItems.Concat(GradeGifts).Concat(featureGiftItems).Concat(activityGiftItems).FirstOrDefault(item => item?.iapKey == iapKey);

    /// <summary>For the makers: gifts follow each other as fast as this says.</summary>
    public void Cheat_ScaleColdDownTime(string text)
    {
        if (GameManager.Instance?.IsCheat != true) return;
        foreach (var item in GradeGifts) item?.SetIntervalTime(text == "" ? "99" : text);
    }
}
