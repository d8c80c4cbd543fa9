using WqKit;

namespace Brisklume;

public enum WqPurchaseInitEvent { ManagerInit, ManagerInitSucc, ManagerInitFailed, PlatformInit, PlatformInitSucc, PlatformInitFailed }
public enum WqPurchasePurchaseEvent { Start, Succ, Cancel, Error }
public enum WqPurchaseResult { Succ, Failed, Cancel, ServerError, Invalid }

/// <summary>Where a purchase was started.</summary>
public enum PaySourceVia { None, AddFiveStep, BuyPropItem, EnergyBox, UserBar, SpeedUp, BuySkin, GiftBox, SaveMoneyActivityBox, BeachActivityBuyEnergyBox }

/// <summary>Whoever starts a purchase, and hears how it goes on while the game runs.</summary>
public interface WqPurchaseManagerPurchaseListener
{
    void OnPurchaseStarted(string id);
    void OnPurchaseFinished(string id, WqPurchaseResult result);
}

/// <summary>
/// The one door through which the game sells anything for money, one thing at a time. What has been paid for reaches the player exactly
/// once, whatever happens to the game meanwhile.
/// </summary>
public sealed partial class WqPurchaseManager : Component
{
    /// <summary>What has begun or failed to start, and in words why.</summary>
    public const string InitEvent = "WqPURCHASEMANAGER_Init_Event";

    /// <summary>What the store tells, of which product, and in words why.</summary>
    public const string PurchaseEvent = "WqPURCHASEMANAGER_Purchase_Event";

    /// <summary>Product, result and message of a purchase that has ended.</summary>
    public const string PurchaseFinished = "WqPURCHASEMANAGER_Purchase_Finished";

    /// <summary>The product that the player has just been given. What follows from that is saved together with it, so this is the moment in which a purchase counts.</summary>
    public const string PurchaseGranted = "WqPURCHASEMANAGER_Purchase_Granted";

    public const string DEFAULT_PRICEOFITEM_STRING = "", DEFAULT_PRICEOFITEM_CURRENCY = "USD";
    public const double DEFAULT_PRICEOFITEM_DOUBLE = 0;
    public const int DEFAULT_PRICEOFITEM_CENT = 0;

    static WqPurchaseManager? _instance;

    /// <summary>What the files of purchases are enciphered with.</summary>
    public string dataKey = Environment.GetEnvironmentVariable("BRISKLUME_PURCHASE_KEY") is { Length: > 0 } key ? key : "ZorvaLedgerKeeper";
    public string dataFile = "/wqpm.bin";
    public string wqIPurchasePlatfomPath = "WqPurchaseManager/WqIPurchasePlatformItem";
    public bool debugInfo;

    WqIPurchasePlatform? _purchasePlatform;

    /// <summary>A purchase is running.</summary>
    bool _lockPurchase;
    WqPurchaseManagerPurchaseListener? _currPurchaseListener;

    /// <summary>What is being bought, or was when the game ended, and where that was started.</summary>
    string _currPurchaseKey = "", _currPurchaseSourceVia = "";

    public static WqPurchaseManager? Instance => _instance.Alive();

    protected override void OnCreate()
    {
        if (Instance != null) Object.Destroy();
        else _instance = this;
    }

    /// <summary>Opens the store with all products of the tables.</summary>
    internal void Start()
    {
        debugInfo = true;
        var info = new WqIPurchasePlatformInfo();
        foreach (var item in IAPConfig.Current.items.Concat(SrDataConfig.Instance.GetIapList()))
            info.items[item.iapID] = new(item.iapID, item.defaultPrice, (WqIPurchasePlatformItemType)item.type);
        Init(info);
    }

    public void Init(WqIPurchasePlatformInfo info)
    {
        if (_purchasePlatform != null) return;
        TellInit(WqPurchaseInitEvent.ManagerInit);
        info.debugInfo = debugInfo;
        if (Assets.Find<SceneObject>(wqIPurchasePlatfomPath) is not { } template)
        {
            TellInit(WqPurchaseInitEvent.ManagerInitFailed, $"wqIPurchasePlatfomPath = {wqIPurchasePlatfomPath}, not exit!");
            return;
        }
        LoadData();
        LoadFinishedPurchases();
        var made = template.Clone(Object);
        if (made.Get<WqIPurchasePlatform>() is not { } platform)
        {
            made.Destroy();
            TellInit(WqPurchaseInitEvent.ManagerInitFailed, $"wqIPurchasePlatfomPath = {wqIPurchasePlatfomPath}, payPlatform == null!");
            return;
        }
        _purchasePlatform = platform;
        TellInit(WqPurchaseInitEvent.ManagerInitSucc);
        platform.onInit += OnPlatforInit;
        platform.onInitSucc += OnPlatforInitSucc;
        platform.onInitFailed += OnPlatforInitFailed;
        platform.onPurchaseCancelled += OnPurchaseCancelled;
        platform.onPurchaseError += OnPurchaseError;
        platform.onPurchaseFinished += OnPurchaseFinished;
        platform.onPurchaseStarted += OnPurchaseStarted;
        platform.Init(info);
    }

    static void TellInit(WqPurchaseInitEvent kind, string message = "")
    {
        Tracker.Track("purchaseInit", kind, message);
        EventManager.ExecuteEvent(InitEvent, kind, message);
    }

    // ---- buying

    /// <summary>Only one purchase runs at a time. False when it is refused, and then nobody is told anything.</summary>
    public bool PurchaseItem(string id, string source, WqPurchaseManagerPurchaseListener listener)
    {
        if (_lockPurchase || _purchasePlatform == null || id == "") return false;
        (_lockPurchase, _currPurchaseKey, _currPurchaseSourceVia) = (true, id, source);
        SaveData();
        _currPurchaseListener = listener;
        _purchasePlatform.PurchaseItem(id);
        return true;
    }

    /// <summary>Where the purchase of a product was started, if it is the one that runs.</summary>
    public string PurchaseSourceVia(string id) => id == _currPurchaseKey ? _currPurchaseSourceVia : "";

    public string PriceStringOfItem(string id) =>
        _purchasePlatform != null && id != "" ? _purchasePlatform.PriceStringOfItem(id) : DEFAULT_PRICEOFITEM_STRING;

    public bool PriceCentsAndCurrencyOfItem(string id, out int cents, out string currency)
    {
        if (_purchasePlatform != null && id != "") return _purchasePlatform.PriceCentsAndCurrencyOfItem(id, out cents, out currency);
        (cents, currency) = (DEFAULT_PRICEOFITEM_CENT, DEFAULT_PRICEOFITEM_CURRENCY);
        return false;
    }

    public double PriceDoubleOfItem(string id) =>
        _purchasePlatform != null && id != "" ? _purchasePlatform.PriceDoubleOfItem(id) : DEFAULT_PRICEOFITEM_DOUBLE;

    // ---- what the store tells

    void OnPlatforInit() => TellInit(WqPurchaseInitEvent.PlatformInit);
    void OnPlatforInitSucc() => TellInit(WqPurchaseInitEvent.PlatformInitSucc);
    void OnPlatforInitFailed(string message) => TellInit(WqPurchaseInitEvent.PlatformInitFailed, message);

    void OnPurchaseStarted(string id)
    {
        Tell(WqPurchasePurchaseEvent.Start, id);
        if (_currPurchaseListener is { } listener) new Action<string>(listener.OnPurchaseStarted).Tell(id);
    }

    void OnPurchaseCancelled(string id)
    {
        Tell(WqPurchasePurchaseEvent.Cancel, id);
        ResetPurchaseInfo(id, WqPurchaseResult.Cancel, "");
    }

    void OnPurchaseError(string id, string error)
    {
        Tell(WqPurchasePurchaseEvent.Error, id, error);
        Tracker.Track("shopFailed", PurchaseSourceVia(id), id, KeyOf(id), WqPurchaseResult.Failed, error);
        ResetPurchaseInfo(id, WqPurchaseResult.Failed, error);
    }

    /// <summary>What was bought is written down before anything else happens.</summary>
    bool OnPurchaseFinished(string id, Dictionary<string, string> details)
    {
        var isNoted = Keep(id, details);
        Tell(WqPurchasePurchaseEvent.Succ, id);
        ResetPurchaseInfo(id, WqPurchaseResult.Succ, "");
        return isNoted;
    }

    static void Tell(WqPurchasePurchaseEvent kind, string id, string message = "") => EventManager.ExecuteEvent(PurchaseEvent, kind, id, message);

    /// <summary>Everybody hears of the end of any purchase; only the one that runs is forgotten with it.</summary>
    public void ResetPurchaseInfo(string id, WqPurchaseResult result, string message)
    {
        EventManager.ExecuteEvent(PurchaseFinished, id, result, message);
        if (id != _currPurchaseKey) return;
        if (_currPurchaseListener is { } listener) new Action<string, WqPurchaseResult>(listener.OnPurchaseFinished).Tell(id, result);
        (_currPurchaseListener, _lockPurchase, _currPurchaseKey, _currPurchaseSourceVia) = (null, false, "", "");
        SaveData();
    }

    // ---- the purchase that runs, on the disk

    void LoadData()
    {
        var json = ReadFile(dataFile);
        (_currPurchaseKey, _currPurchaseSourceVia) = (json?.GetString("currPurchaseKey", "") ?? "", json?.GetString("currPurchaseSourceVia", "") ?? "");
    }

    void SaveData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("currPurchaseKey", _currPurchaseKey);
        json.Add("currPurchaseSourceVia", _currPurchaseSourceVia);
        WriteFile(dataFile, json);
    }

    bool WriteFile(string file, WqJSONObject json) => FileUtil.SafeWriteAllBytes(Folders.Data + file, WqXXTea.Encrypt(WqJSON.Serialize(json, true), dataKey));

    /// <summary>None when it is missing or can't be read.</summary>
    WqJSONObject? ReadFile(string file)
    {
        if (FileUtil.SafeReadAllBytes(Folders.Data + file) is not { Length: > 0 } bytes) return null;
        try { return StringUtil.DeserializeFromStringToWqJson(WqXXTea.DecryptToString(bytes, dataKey)); }
        catch (Exception e)
        {
            Log.Error(file + " can't be read", e);
            return null;
        }
    }
}
