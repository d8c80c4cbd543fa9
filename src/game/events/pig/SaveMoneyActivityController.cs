using WqKit;

namespace Brisklume;

public enum SaveMoneyState { NotReachMininum, ReceiveMininumButNotFull, Full }

/// <summary>A pig that saves ten coins for each one won in levels. Whoever breaks it gets them, and pays for that. Its box introduces it, not a scene.</summary>
public sealed class SaveMoneyActivityController : ActivityController
{
    /// <summary>The product that breaks it, and the pack of coins that stands beside it in the shop.</summary>
    [RowOf("IAP")] public const string IAP_KEY = "com.quenlark.brisklume.savingpot499", IAP_KEY_TARGET = "com.quenlark.brisklume.coinpackage499";

    public const int REWARD_TIMES = 10, MONEY_FULL = 6000;

    /// <summary>Nobody gets less, and nobody is asked whether he is sure from here on.</summary>
    public const int MONEY_MININUM = 3000;

    const string LANGUAGE_KEY_BUY_CONFIRM = "DailyEvent_SaveMoney_Ensure", REWARD_PANEL = "Assets/Art/AbResources/Activity/DailyEventSaveMoney/SaveMoneyActivityLvRewardUI.prefab";

    readonly SaveMoneyActivityUserModel _userModel = new();

    /// <summary>None while there is no such event.</summary>
    public static SaveMoneyActivityController? Current =>
        ActivityManager.Find<SaveMoneyActivityController>();

    public static IAPItem? Product => IAPConfig.Current.GetIAPItemByKey(IAP_KEY);

    /// <summary>What the pig pays: also the last one, when its purchase took longer than the event.</summary>
    public static IReadOnlyList<SystemAwardItem> AwardItems => [new(SysteItemType.Diamond, 0, Math.Clamp(SavedMoney, MONEY_MININUM, MONEY_FULL))];

    static int SavedMoney => Current?._userModel.money
        ?? ActivityManager.Instance?.GetLastCloseUserModel<SaveMoneyActivityUserModel>(ActivityType.DailyEvent_SaveMoney)?.money ?? 0;

    public override ActivityType GetActivityType() => ActivityType.DailyEvent_SaveMoney;
    public override SaveMoneyActivityUserModel GetUserModel() => _userModel;

    // ---- its coins

    public int GetMoney() => Math.Clamp(_userModel.money, 0, MONEY_FULL);
    public int GetLastMoney() => Math.Clamp(_userModel.lastMoney, 0, MONEY_FULL);

    public SaveMoneyState GetSaveMoneyState() => GetMoney() switch
    {
        MONEY_FULL => SaveMoneyState.Full,
        >= MONEY_MININUM => SaveMoneyState.ReceiveMininumButNotFull,
        _ => SaveMoneyState.NotReachMininum,
    };

    /// <summary>What it says, by the end of the text's key.</summary>
    public string Mood => GetSaveMoneyState() switch { SaveMoneyState.Full => "full", SaveMoneyState.NotReachMininum => "hungry", _ => "ready" };

    public override bool GetIsShowAwardsInLevel() => IsRunning && IsMainOrBonusLevel;

    public override void OnLevelStart() => _userModel.lastMoney = _userModel.money;

    /// <summary>It gets them together with the player, one bomb of the bonus after the other.</summary>
    void OnLevelWinGotCoin(int coins)
    {
        if (!GetIsShowAwardsInLevel()) return;
        LevelReward = REWARD_PANEL;
        Save(coins);
    }

    public override void OnLevelComplete()
    {
        if (LevelReward != "") Tell(_userModel.money - _userModel.lastMoney);
    }

    /// <summary>The coins of the level have been doubled.</summary>
    void OnLevelWinGotCoinAD(int coins)
    {
        if (!GetIsShowAwardsInLevel()) return;
        Save(coins);
        Tell(coins * REWARD_TIMES);
    }

    void Save(int coins)
    {
        _userModel.AddMoney(coins * REWARD_TIMES, updateLastMoney: false);
        Changed();
    }

    void Tell(int saved) => Tracker.Track("gotPiggyCoin", saved, _userModel.money);

    // ---- breaking it

    /// <summary>Goes on at once, or when the player is sure although it could hold more.</summary>
    /// <param name="source">Where he has asked for it.</param>
    public void BreakSavePot(PaySourceVia source, Action ensure, Action cancel)
    {
        Tell("Break");
        if (GetSaveMoneyState() != SaveMoneyState.NotReachMininum) ensure();
        else PopupPanelManager.Current?.ShowConfirmBox(new()
        {
            content = LangConfig.Current.GetLangByKey(LANGUAGE_KEY_BUY_CONFIRM, StringUtil.FormatNum(MONEY_MININUM, 6), StringUtil.FormatNum(MONEY_FULL, 6)),
            num = MONEY_MININUM,
            icon = AssetUtility.CreateSystemItem(SysteItemType.Diamond, null),
            onEnsure = () => Answer("Ensure", ensure),
            onCancel = () => Answer("Cancel", cancel),
            onClose = () => Answer("Cancel", cancel),
        });

        void Answer(string action, Action then)
        {
            Tell(action);
            then();
        }

        void Tell(string action) => Tracker.Track("piggyClick", action, GetSaveMoneyState(), source);
    }

    void OnPurchaseGranted(IAPItem product)
    {
        if (product.iapKey == IAP_KEY && !_userModel.isClosed) _userModel.isCompleted = true;
    }

    // ---- its time

    protected override void Start()
    {
        base.Start();
        Tracker.Track("openPiggyBank");
    }

    public override void Init()
    {
        EventManager.RegisterEvent<int>(LevelController.LEVEL_WIN_GOT_COIN, OnLevelWinGotCoin);
        EventManager.RegisterEvent<int>(LevelController.LEVEL_WIN_GOT_COIN_AD, OnLevelWinGotCoinAD);
        EventManager.RegisterEvent<IAPItem>(WqPurchaseManager.PurchaseGranted, OnPurchaseGranted);
    }

    public override void OnClosed()
    {
        EventManager.UnregisterEvent<int>(LevelController.LEVEL_WIN_GOT_COIN, OnLevelWinGotCoin);
        EventManager.UnregisterEvent<int>(LevelController.LEVEL_WIN_GOT_COIN_AD, OnLevelWinGotCoinAD);
        EventManager.UnregisterEvent<IAPItem>(WqPurchaseManager.PurchaseGranted, OnPurchaseGranted);
        _userModel.isCloseCutsceneFinished = true;
        base.OnClosed();
    }

    /// <summary>Its box opens once by itself, after all that other events have to show, for it names a price. Before that it saves nothing.</summary>
    public override bool CheckFinalMapSceneAutoShow(MapType map)
    {
        if (map is not (MapType.House or MapType.Island) || _userModel is not { isClosed: false, hasAutoPopup: false, timeLeft: > 0 } || ActivityManager.Instance!.HasOneArrived) return false;
        // Whoever has been offered something, and travels to the other map, has seen a price already.
        if (!OrderActionManager.HasRegister(PromotionManager.Instance)) return false;
        ActivityManager.Instance.HasOneArrived = _userModel.hasAutoPopup = _userModel.isOpenCutsceneTriggered = _userModel.isOpenCutsceneFinished = true;
        Changed();
        CheckUnlockCharacters();
        PopupPanelManager.Current?.ShowSaveMoneyActivityBox(true);
        // Other prices wait until the player comes home again.
        OrderActionManager.UnRegisterAction(PromotionManager.Instance);
        EventManager.ExecuteEvent(ActivityManager.EVT_ACTIVITY_START_CUTSCENE_FINISH, GetActivityType());
        UpdateViews();
        return true;
    }

    public override void OnEntryClicked() => PopupPanelManager.Current?.ShowSaveMoneyActivityBox(false);
}
