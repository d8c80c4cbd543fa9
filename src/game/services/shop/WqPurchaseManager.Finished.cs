using WqKit;

namespace Brisklume;

/// <summary>Something that has been paid for.</summary>
/// <param name="Transaction">The store's name for the sale.</param>
/// <param name="Awards">What was in it at that moment.</param>
public sealed record FinishedPurchase(string Transaction, string ProductId, IReadOnlyList<SystemAwardItem> Awards);

// What has been paid for is written down before the running purchase is forgotten, and crossed out once the save with its goods is on the disk.
// The save knows which sales are in it, so that neither can be doubled by a game that ends in between.
public sealed partial class WqPurchaseManager
{
    public string finishedFile = "/wqpmFinished.bin";

    readonly List<FinishedPurchase> _finished = [];

    static UserModel? User => GameManager.Instance?.User;

    /// <summary>What the player has paid for and not received yet. What is no longer for sale waits until it is again.</summary>
    public IEnumerable<FinishedPurchase> Pending => _finished.Count == 0 ? []
        : _finished.Where(static purchase => User?.HasReceived(purchase.Transaction) != true && IAPConfig.Current.GetIAPItemByID(purchase.ProductId) != null);

    /// <summary>Whether the sale is on the disk. One of something that nobody knows is left to the store until the tables have it.</summary>
    bool Keep(string id, Dictionary<string, string> details)
    {
        var transaction = details.GetValueOrDefault(WqIPurchasePlatform.TransactionId) ?? $"{id}@{TimeUtil.GetUTCTimestamp(false)}";
        if (User?.HasReceived(transaction) == true) return true;
        if (!_finished.Exists(purchase => purchase.Transaction == transaction))
        {
            if (IAPConfig.Current.GetIAPItemByID(id) is not { } product) return false;
            _finished.Add(new(transaction, id, [.. product.awardItems.Select(static award => new SystemAwardItem(award))]));
            TellOfSale(_finished[^1]);
        }
        return SaveFinishedPurchases();
    }

    static string? KeyOf(string product) => IAPConfig.Current.GetIAPItemByID(product)?.iapKey;

    /// <summary>Once for each sale, whenever the store tells of it.</summary>
    void TellOfSale(FinishedPurchase purchase)
    {
        PriceCentsAndCurrencyOfItem(purchase.ProductId, out var cents, out var currency);
        var coins = SystemAwardItem.GetAwardNum(purchase.Awards, SysteItemType.Diamond, null);
        Tracker.Track("pay", coins, (User?.Cash ?? 0) + coins, cents / 100m, currency, PurchaseSourceVia(purchase.ProductId), purchase.ProductId, KeyOf(purchase.ProductId));
        AdjustHelper.Purchase(cents / 100m, currency);
    }

    /// <summary>Gives the player what he has paid for, and saves it with all that follows from it. None when there is nothing of this product to be had.</summary>
    /// <param name="holds">The counters wait until these are called.</param>
    public FinishedPurchase? Grant(IAPItem product, out IReadOnlyList<Action> holds)
    {
        holds = [];
        if (User is not { } user || Pending.FirstOrDefault(purchase => purchase.ProductId == product.iapID) is not { } paid) return null;
        holds = OpenGiftView.GrantUnseen(paid.Awards, TrackGotSource.IAP);
        user.AddPurchaseRecord(product);
        user.userPaid();
        user.userPaid1();
        user.Receive(paid.Transaction);
        if (product.iapID == PromotionAmazonGift.IAP_KEY_GIFT) MailManager.current.AddLocalMail(PromotionAmazonGift.Letter);
        EventManager.ExecuteEvent(PurchaseGranted, product);
        GameManager.Instance!.SaveData();
        return paid;
    }

    /// <summary>The player's save is on the disk.</summary>
    internal void OnSaved()
    {
        if (_finished.RemoveAll(static purchase => User?.HasReceived(purchase.Transaction) == true) > 0) SaveFinishedPurchases();
    }

    bool SaveFinishedPurchases() => WriteFile(finishedFile, SaveWriter.List(_finished.Select(static purchase =>
    {
        var json = WqJSONObject.CreateDict();
        json.Add("transaction", purchase.Transaction);
        json.Add("product", purchase.ProductId);
        json.Add("awards", SaveWriter.List(purchase.Awards.Select(static award => award.SerializeToJson())));
        return json;
    })));

    void LoadFinishedPurchases()
    {
        _finished.Clear();
        foreach (var json in ReadFile(finishedFile)?.list ?? [])
            if (json is { isDict: true }) _finished.Add(new(json.GetString("transaction", ""), json.GetString("product", ""), SystemAwardItem.ReadList(json.Get("awards"))));
    }
}
