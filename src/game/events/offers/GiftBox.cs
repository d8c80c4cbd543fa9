namespace Brisklume;

/// <summary>Shows a gift that is offered for a while: what is in it, what it costs, and how much less that is than usual.</summary>
public abstract class GiftBox : PopupPanel, WqPurchaseManagerPurchaseListener
{
    public UITextLanguage Title, PriceOff;
    public Image Icon;
    public Text Price, OriginalPrice, Gold;

    /// <summary>What it usually costs, crossed out, with the saving beside it.</summary>
    public SceneObject Saving;

    /// <summary>What is in it beside the coins.</summary>
    public SystemAwardItemView[] Items = [];

    [Authored] UIButtonStatusHandle _button;

    protected DiamondPayItem? payItem { get; private set; }

    /// <summary>Where it was opened from.</summary>
    protected string sourse => popupPanelAnimInfo?.trackV4 ?? "";

    IAPItem? iapItem => IAPConfig.Current.GetIAPItemByID(payItem?.iapId ?? "");
    bool Purchasing => _button.status == UIButtonStatus.loading;

    protected abstract void Hide();

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        payItem = popupPanelAnimInfo?.data as DiamondPayItem;
        _button.SetStatus(UIButtonStatus.enable);
        UpdateView();
    }

    public void UpdateView()
    {
        if (payItem == null || iapItem is not { } product) return;
        Title.langKeyTail = payItem.iapKey;
        Icon.Picture = AssetUtility.CreateIconImage(payItem.icon, "IAPDefault");
        Price.Content = payItem.Price;
        OriginalPrice.Content = payItem.GetOriginalPriceString();
        var (price, original) = (WqPurchaseManager.Instance!.PriceDoubleOfItem(product.iapID), payItem.GetOriginalPriceDouble());
        Saving.SetActive(price > 0 && original > price);
        if (Saving.ActiveSelf) PriceOff.arg = $"{Math.Ceiling((original - price) / original * 100)}";
        ShowAwards(product.awardItems);
    }

    void ShowAwards(IReadOnlyList<SystemAwardItem> awards)
    {
        Gold.Content = awards.FirstOrDefault(static award => award.type == SysteItemType.Diamond)?.numToString ?? "";
        SystemAwardItem[] others = [.. awards.Where(static award => award.type != SysteItemType.Diamond)];
        for (var i = 0; i < Items.Length; i++)
        {
            Items[i].Object.SetActive(i < others.Length);
            if (i < others.Length) Items[i].UpdateView(others[i]);
        }
    }

    // ---- buying

    public void Purchase()
    {
        if (!Purchasing && !IsHiding && iapItem is { } product) WqPurchaseManager.Instance!.PurchaseItem(product.iapID, $"{PaySourceVia.GiftBox}", this);
    }

    public virtual void OnPurchaseStarted(string id) => _button.SetStatus(UIButtonStatus.loading);

    public virtual void OnPurchaseFinished(string id, WqPurchaseResult result)
    {
        PopupPanelManager.Current?.ShowPurchasePromptBox(new(result, id));
        if (this.Alive() == null) return;
        _button.SetStatus(UIButtonStatus.enable);
        Close();
    }

    /// <summary>A store may need very long. What it sells reaches the player all the same.</summary>
    public void Close()
    {
        if (!IsHiding) Hide();
    }

    public override void BoxOverlayClick()
    {
        if (!Purchasing) Close();
    }

    public override bool CanEscape() => EscapeBy(BoxOverlayClick);
}
