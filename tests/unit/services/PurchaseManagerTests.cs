/*
 * A Store made by the test stands behind WqPurchaseManager: it notes what it is asked for and
 * reports errors, cancellations and sales when told to. Start builds a manager with or without
 * that store, and what the manager passes on is gathered in _told, both from the PurchaseFinished
 * event and from the listener that the test class itself is. Runner.Reset between two calls of
 * Start plays a restart. The last test leaves the store aside and looks up gifts in a small price
 * table.
 */
using Brisklume;
using WqKit;

namespace ServiceTests;

/// <summary>What the game makes of whatever a store tells it.</summary>
public sealed class PurchaseManagerTests : PlayerTests.PlayerTest, WqPurchaseManagerPurchaseListener
{
    const string Small = "shop.small", Large = "shop.large";

    /// <summary>
    /// Event and listener write into the same list, so their order is checked too.
    /// </summary>
    readonly List<string> _told = [];

    sealed class Store : WqIPurchasePlatform
    {
        public static Store? Current { get; private set; }
        public readonly List<string> Asked = [];

        protected override void OnCreate() => Current = this;
        public override void PurchaseItem(string id) => Asked.Add(id);
        public override string PriceStringOfItem(string id) => "2 shells";
        public void Fail(string id) => InvokeOnPurchaseError(id, "no shells");
        public void Cancel(string id) => InvokeOnPurchaseCancelled(id);
        /// <summary>
        /// The result says whether the manager has taken the sale; on false the store has to tell
        /// of it again.
        /// </summary>
        public bool Sell(string id) => InvokeOnPurchaseFinished(id, new() { [TransactionId] = "1" });
    }

    void WqPurchaseManagerPurchaseListener.OnPurchaseStarted(string id) => _told.Add("started " + id);
    void WqPurchaseManagerPurchaseListener.OnPurchaseFinished(string id, WqPurchaseResult result) => _told.Add($"listener {id} {result}");

    static WqPurchaseManager Start(bool hasStore = true)
    {
        var template = new SceneObject("store");
        template.Add<Store>();
        Assets.Add("A store", template);
        var manager = new SceneObject("purchases").Add<WqPurchaseManager>();
        // "No store" names an asset that was never added, so the manager finds no platform.
        manager.wqIPurchasePlatfomPath = hasStore ? "A store" : "No store";
        manager.Init(new());
        return manager;
    }

    /// <summary>
    /// Trim drops the space that an empty message leaves, as in "shop.large Cancel".
    /// </summary>
    void Listen() => EventManager.RegisterEvent<string, WqPurchaseResult, string>(WqPurchaseManager.PurchaseFinished, (id, result, message) => _told.Add($"{id} {result} {message}".Trim()));

    [Fact]
    public void One_purchase_runs_at_a_time_and_only_its_own_end_frees_the_way()
    {
        Listen();
        var manager = Start();
        var store = Store.Current!;
        // A second Init must keep the store it has, or a running purchase would lose its partner.
        manager.Init(new());
        Assert.Same(store, Store.Current);
        // The calls run from left to right: an empty id is refused, the small one starts, and the
        // large one is refused because the small one is still running.
        Assert.Equal((false, true, false), (manager.PurchaseItem("", "UserBar", this), manager.PurchaseItem(Small, "EnergyBox", this), manager.PurchaseItem(Large, "UserBar", this)));
        Assert.Equal([Small], store.Asked);

        // Nobody is buying the large one, so its end is announced but doesn't free the way; the
        // attempt two lines below is still refused.
        store.Cancel(Large);
        Assert.Equal(("EnergyBox", ""), (manager.PurchaseSourceVia(Small), manager.PurchaseSourceVia(Large)));
        Assert.False(manager.PurchaseItem(Large, "UserBar", this));
        store.Fail(Small);
        // The listener is told of its own purchase alone, and after the event.
        Assert.Equal([$"{Large} Cancel", $"{Small} Failed no shells", $"listener {Small} Failed"], _told);
        Assert.True(manager.PurchaseItem(Large, "UserBar", this));
    }

    [Fact]
    public void A_purchase_that_was_cut_off_is_known_until_the_store_tells_its_end()
    {
        // Left without an end on purpose, so that its source has to survive the restart.
        Start().PurchaseItem(Small, "SpeedUp", this);
        Runner.Reset();
        Listen();
        var manager = Start();
        Assert.Equal("SpeedUp", manager.PurchaseSourceVia(Small));
        Store.Current!.Sell(Small);
        Assert.Equal($"{Small} Succ", Assert.Single(_told));
        Assert.Equal("", manager.PurchaseSourceVia(Small));
        Runner.Reset();
        // Once the end was told, the source is forgotten for later starts too.
        Assert.Equal("", Start().PurchaseSourceVia(Small));
    }

    /// <summary>It isn't known yet what was sold, or the disk is full: the store tells of it again, and the player still has it once.</summary>
    [Fact]
    public void A_sale_is_left_to_the_store_until_it_has_been_noted()
    {
        var manager = Start();
        var store = Store.Current!;
        // No IAP table describes this id yet, so the manager can't know what to give and refuses.
        Assert.False(store.Sell(Small));
        Reload(("IAP", """{"x":{"small":{"GooglePlayIapId":"shop.small","value":199,"awards":[{"type":5,"num":7}]}}}"""));
        IAPConfig.Init();
        Assert.Empty(manager.Pending);

        // A directory where the file of finished sales belongs makes writing it fail, just as a
        // full disk would.
        var file = Directory.CreateDirectory(Folders.Data + manager.finishedFile);
        Assert.False(store.Sell(Small));
        file.Delete();
        Assert.True(store.Sell(Small));
        // Told three times and refused twice, the sale is pending once, with the seven from the
        // table.
        Assert.Equal(7, Assert.Single(Assert.Single(manager.Pending).Awards).num);
    }

    [Fact]
    public void Without_a_store_nothing_has_a_price_and_nothing_is_sold()
    {
        var manager = Start(hasStore: false);
        Assert.False(manager.PurchaseItem(Small, "UserBar", this));
        Assert.False(manager.PriceCentsAndCurrencyOfItem(Small, out var cents, out var currency));
        // Without a store the answers are empty or zero, and the currency falls back to USD.
        Assert.Equal(("", 0.0, 0, "USD"), (manager.PriceStringOfItem(Small), manager.PriceDoubleOfItem(Small), cents, currency));
        Assert.Empty(_told);
    }

    /// <summary>Gifts are sorted by what a player has spent; whoever is beyond the ends gets the nearest.</summary>
    [Theory]
    [InlineData(7, true, "5.2", "5.2", "5.2")]
    [InlineData(1, false, "2.1", "2.1", "2.1")]
    [InlineData(4, false, null, "5.1", "3.1")]
    [InlineData(3, false, "3.1", null, "2.1")]
    [InlineData(0, true, "0.1", "2.2", "2.2")]
    [InlineData(-1, true, "2.2", "0.1", "2.2")]
    public void Gifts_follow_the_grades(int grade, bool high, string? own, string? next, string? previous)
    {
        // The number before the dot is the grade; after it, 1 is low and 2 is high. Grade 4 is
        // missing inside the range, so asking for it gives null, while 7 lies beyond the end and
        // gets 5.2. Grade 0 has just 0.1, which is why it is found for high as well.
        string[] levels = ["0.1", "2.1", "2.2", "3.1", "3.2", "5.1", "5.2"];
        Reload(("IAP", Rows("""{"GooglePlayIapId":"s#","value":499,"awards":[{"type":5,"num":1}]}""")),
            ("DiamondPay", Rows("""{"SaleType":1,"iapKey":"#","PriceLevel":#,"IntervalTime":"600~1200"}""")));
        IAPConfig.Init();
        DiamondPayConfig.Init();
        var gifts = DiamondPayConfig.Current;
        Assert.Equal((own, next, previous), (gifts.GetPayGiftItemByGrace(grade, high)?.iapKey, gifts.GetPayGiftItemNextGrace(grade, high)?.iapKey,
            gifts.GetPayGiftItemPreviousGrace(grade, high)?.iapKey));
        // The text "600~1200" is split at the tilde into start and end.
        Assert.Equal((600, 1200), (gifts.Grade0GiftDiamondPayItem!.IntervalTimeStart, gifts.Grade0GiftDiamondPayItem.IntervalTimeEnd));
        Assert.Empty(Errors);

        // Puts the level in place of each #, so 3.1 gives a row with the key "3.1" and the id
        // "s3.1".
        string Rows(string row) => """{"x":{""" + string.Join(',', levels.Select(level => $"\"{level}\":{row.Replace("#", level, StringComparison.Ordinal)}")) + "}}";
    }
}
