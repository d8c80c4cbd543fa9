using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>Gives the player what he has bought, and shows it; or says that it didn't work. What is shown again is not given again.</summary>
public sealed class PurchasePromptBox : PopupPanel
{
    /// <summary>Until then players don't know all boosters of the summer chest.</summary>
    const int NewbieLevel = 17;

    public SceneObject failedView, succView;
    public Image succIcon;
    public UITextLanguage succName, failedTitle, failedDes, failedButton;

    /// <summary>Stands in place of the picture when it is what was bought, and bursts.</summary>
    [Authored] SaveMoneyPig _pig;

    /// <summary>The pattern for all that was in it.</summary>
    public SystemAwardItemView infoItem;

    readonly List<SystemAwardItemView> _rows = [];

    /// <summary>The counters wait for what the player hasn't taken yet.</summary>
    IReadOnlyList<Action> _holds = [];
    PurchasePromptBoxInfo? _info;
    bool _isFlying, _isBreaking;

    bool Succeeded => _info is { result: WqPurchaseResult.Succ, item: not null };

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        _isFlying = false;
        UpdateInfo(popupPanelAnimInfo?.data as PurchasePromptBoxInfo ?? new(WqPurchaseResult.Failed, item: null));
    }

    public void UpdateInfo(PurchasePromptBoxInfo info)
    {
        _info = info;
        succView.SetActive(Succeeded);
        failedView.SetActive(!Succeeded);
        enterButton = (Succeeded ? succView : failedView).GetInChildren<Button>();
        if (Succeeded) Give(info.item!);
        else foreach (var text in new[] { failedTitle, failedDes, failedButton }) text.langKeyTail = "failed";
    }

    void Give(IAPItem product)
    {
        var paid = WqPurchaseManager.Instance?.Grant(product, out _holds);
        succName.langKeyTail = product.iapKey;
        if (AssetUtility.CreateIconImage(product.icon, "IAPDefault") is { } picture) succIcon.Picture = picture;
        ShowRows(paid?.Awards ?? []);
        var coins = SystemAwardItem.GetAwardNum(paid?.Awards ?? [], SysteItemType.Diamond);
        var isPig = coins > 0 && product.iapKey == SaveMoneyActivityController.IAP_KEY;
        _pig.Object.SetActive(isPig);
        succIcon.Object.SetActive(!isPig);
        if (isPig) StartRoutine(Break(coins));
        else if (coins > 0) PlayCoins();
    }

    /// <summary>The player looks at the pig once more. Then there are only its coins.</summary>
    IEnumerator Break(int coins)
    {
        const float look = 0.7f;
        var (things, button) = (infoItem.Object.Parent!, enterButton!.Object);
        Show(false);
        _pig.Show(coins);
        yield return Wait.Seconds(look);
        PlayCoins();
        yield return Wait.Seconds(_pig.Break());
        Show(true);

        void Show(bool isBroken)
        {
            _isBreaking = !isBroken;
            things.SetActive(isBroken);
            button.SetActive(isBroken);
        }
    }

    static void PlayCoins()
    {
        if (GameManager.Instance!.isMapScene) SoundManager.PlayPurchaseCoins();
        else if (GameManager.Instance.isLevelScene) SoundManager.PlayPurchaseCoinsInLevel();
    }

    void ShowRows(IReadOnlyList<SystemAwardItem> awards)
    {
        foreach (var row in _rows)
            if (row != infoItem) row.Object.Destroy();
        _rows.Clear();
        infoItem.Object.SetActive(false);
        foreach (var (i, award) in awards.Index())
        {
            var row = i == 0 ? infoItem : infoItem.Object.Clone(infoItem.Object.Parent).Get<SystemAwardItemView>()!;
            row.Object.SetActive(true);
            row.UpdateView(award);
            row.Object.GetInChildren<FlyProp>(true)!.item = award;
            _rows.Add(row);
        }
    }

    /// <summary>What was bought flies to where it is counted. The box waits until the last coin has left it.</summary>
    public void OnContinue()
    {
        if (_isFlying || _isBreaking || IsHiding) return;
        _isFlying = true;
        Release();
        var waits = false;
        foreach (var row in _rows)
        {
            var flying = row.Object.GetInChildren<FlyProp>(true)!;
            var isCoins = flying.item?.type == SysteItemType.Diamond;
            waits |= isCoins;
            flying.Fly(isCoins ? Hide : null, null);
        }
        if (!waits) Hide();
    }

    void Hide()
    {
        if (this != null) PopupPanelManager.Current?.HidePurchasePromptBox(this, _info!);
    }

    /// <summary>Also when the box goes with its scene.</summary>
    protected override void OnDestroy()
    {
        base.OnDestroy();
        Release();
    }

    void Release()
    {
        foreach (var release in _holds) release();
        _holds = [];
    }

    protected override void OnHideEffectDone()
    {
        var product = Succeeded ? _info!.item!.iapID : "";
        base.OnHideEffectDone();
        if (product == PromotionAmazonGift.IAP_KEY_GIFT)
            PopupPanelManager.Current?.ShowAlert(PopupPanelType.Alert_AmazonGiftTip, new AlertInfo { content = LangConfig.Current.GetLangByKey("amazon_gift_card_success") }, AlertType.OK);
        if (product == PromotionFeature.IAP_KEY_GIFT && GameManager.Instance?.User?.CurrMaxLevel <= NewbieLevel) PopupPanelManager.Current?.ShowAlertOKItemAward();
    }

    public override bool CanEscape() => EscapeBy(OnContinue);
}
