using WqKit;

namespace Brisklume;

/// <summary>How the store answers whoever wants to buy something.</summary>
public enum StoreAnswer { AskPlayer, Yes, No, Failure, YesAfterRestart }

/// <summary>
/// A desktop has no store, so the game has a till of its own. It asks before it sells, and in this edition nothing is charged. Like any other
/// store it keeps what it has sold until the game has taken note of it, and tells of that again when the game has ended in between.
/// </summary>
public sealed class LocalStore : WqIPurchasePlatform
{
    /// <summary>For trying out what happens to a purchase.</summary>
    public static StoreAnswer Answer { get; set; }

    /// <summary>Sales of which the game doesn't know yet: transactions with their products.</summary>
    readonly OrderedDictionary<string, string> _sold = [];

    /// <summary>What the player is being asked about.</summary>
    string _asked = "";

    static LocalStore() => Runner.Resetting += static () => Answer = StoreAnswer.AskPlayer;

    static string SoldFile => Folders.Data + "/till.db";

    protected override void OnCreate() => Scenes.SceneLoaded += OnSceneLoaded;
    protected override void OnDestroy() => Scenes.SceneLoaded -= OnSceneLoaded;

    public override void Init(WqIPurchasePlatformInfo info)
    {
        base.Init(info);
        InvokeOnInit();
        foreach (var (transaction, product) in StringUtil.DeserializeFromStringToWqJson(FileUtil.SafeReadAllText(SoldFile))?.dict ?? [])
            _sold[transaction] = product?.s ?? "";
        InvokeOnInitSucc();
        // Everybody who wants to hear of a purchase should be there.
        if (_sold.Count > 0) StartRoutine(TellOfSales());
    }

    System.Collections.IEnumerator TellOfSales()
    {
        yield return Wait.Until(static () => GameManager.Instance is { isLaunched: true });
        foreach (var transaction in _sold.Keys.ToArray()) HandOver(transaction);
    }

    public override void PurchaseItem(string id)
    {
        InvokeOnPurchaseStarted(id);
        if (!_info.items.ContainsKey(id)) InvokeOnPurchaseError(id, "The store has no " + id);
        else if (Answer != StoreAnswer.AskPlayer) Finish(id, Answer);
        else if (PopupPanelManager.Current is not { } boxes) Finish(id, StoreAnswer.No);
        else
        {
            _asked = id;
            boxes.ShowTillBox(new(id, PriceStringOfItem(id), OnAnswered));
        }
    }

    void OnAnswered(bool yes)
    {
        if (_asked is not { Length: > 0 } id) return;
        _asked = "";
        Finish(id, yes ? StoreAnswer.Yes : StoreAnswer.No);
    }

    /// <summary>A question that went with its scene is never answered.</summary>
    void OnSceneLoaded(Scene scene) => OnAnswered(false);

    void Finish(string id, StoreAnswer answer)
    {
        if (answer == StoreAnswer.No) InvokeOnPurchaseCancelled(id);
        else if (answer == StoreAnswer.Failure) InvokeOnPurchaseError(id, "The store gave no answer");
        else
        {
            var transaction = $"{TimeUtil.GetUTCTimestamp(false)}-{Rng.Range(0, int.MaxValue):x}";
            _sold.Add(transaction, id);
            SaveSold();
            if (answer == StoreAnswer.Yes) HandOver(transaction);
        }
    }

    void HandOver(string transaction)
    {
        if (!InvokeOnPurchaseFinished(_sold[transaction], new() { [TransactionId] = transaction })) return;
        _sold.Remove(transaction);
        SaveSold();
    }

    void SaveSold()
    {
        var json = WqJSONObject.CreateDict();
        foreach (var (transaction, product) in _sold) json.Add(transaction, product);
        FileUtil.SafeWriteAllText(SoldFile, WqJSON.Serialize(json, true));
    }

    // ---- prices

    internal static string PriceText(int cents) => LangConfig.Current.GetLangByKey("shop.price", cents / 100, $"{cents % 100:00}");

    public override string PriceStringOfItem(string id) => PriceCentsAndCurrencyOfItem(id, out var cents, out _) ? PriceText(cents) : "";

    public override bool PriceCentsAndCurrencyOfItem(string id, out int cents, out string currency)
    {
        var known = _info.items.TryGetValue(id, out var item);
        (cents, currency) = ((int)(item?.defautPrice ?? 0), WqPurchaseManager.DEFAULT_PRICEOFITEM_CURRENCY);
        return known;
    }

    public override double PriceDoubleOfItem(string id) => PriceCentsAndCurrencyOfItem(id, out var cents, out _) ? cents / 100.0 : 0;
}
