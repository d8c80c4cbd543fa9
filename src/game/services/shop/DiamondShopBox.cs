using WqKit;

namespace Brisklume;

/// <summary>
/// Sells coins, and the gift of the day when there is one. Whoever lacked coins comes here and goes back to the box that he came from.
/// </summary>
public sealed class DiamondShopBox : PopupPanel
{
    const int Packs = 6;

    /// <summary>How wide and high the shop may get, in design pixels. A gift makes it wider.</summary>
    const float WidthCap = 1550, WidthCapWithGift = 1730, HeightCap = 1560;

    /// <summary>The packs of coins, in their order.</summary>
    public DiamondShopItem[] items = [];

    /// <summary>Shows the packs that have made room for offers.</summary>
    public SceneObject MoreBtn;

    /// <summary>All that is sold; in it the gift and the packs; and the shop around them.</summary>
    public SceneObject Rect_Grid, Rect_Gift, Rect_Normail, BgRect;
    public ScrollView scrollRect;

    [Authored] DiamondShopItem _shopItemGift;

    /// <summary>What the shop needs around its goods.</summary>
    [Authored] Vector2 _around;

    /// <summary>Somebody is paying.</summary>
    public static bool IsBuying { get; internal set; }

    DiamondShopBoxInfo? _info;
    bool _foldUI = true;

    static DiamondShopBox() => Runner.Resetting += static () => IsBuying = false;

    /// <summary>The card that breaks the piggy bank. It stands before the packs while its event runs.</summary>
    [Authored] DiamondShopItemSavePot _savingPotItem;

    /// <summary>Keeps the second place of that card free.</summary>
    [Authored] SceneObject _savingPotItem_0;

    static bool savingPot => SaveMoneyActivityController.Current is { IsRunning: true };

    static DiamondPayItem? Gift => PromotionDaily.Instance is { IsOpen: true, CurrentGift: { } gift } ? gift : null;

    /// <summary>Offers come first; the other packs wait behind a button.</summary>
    bool FoldUI => _foldUI && (Gift != null || savingPot);

    protected override void OnCreate()
    {
        base.OnCreate();
        Rect_Gift.SetActive(false);
    }

    protected override void OnEnable() => DeviceOrientationInfo.instance.orientationChanged += Arrange;
    protected override void OnDisable() => DeviceOrientationInfo.instance.orientationChanged -= Arrange;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        _info = popupPanelAnimInfo?.data as DiamondShopBoxInfo;
        ScientificRevenueManager.NotifyPaymentWallViewed(_info?.adKey ?? "", $"{_info?.paySourceVia}");
        PromotionManager.Instance?.CheckToOpen(PromotionCheckPoint.DiamondShop);
        UpdateList();
    }

    public void UpdateList()
    {
        if (_info is not { shopItemList.Count: > 0 })
        {
            WqDebug.LogError("[DiamondShopBox] diamondPayConfig == null || _info.shopItemList == null");
            return;
        }
        var shown = !FoldUI ? Packs : Gift != null && savingPot ? 1 : 3;
        // Beside the piggy bank stands what the same money buys.
        DiamondPayItem[] packs = [.. _info.shopItemList.OrderByDescending(static pack => savingPot && pack.iapKey == SaveMoneyActivityController.IAP_KEY_TARGET).Take(shown)];
        for (var i = 0; i < items.Length; i++)
        {
            items[i].Object.SetActive(i < packs.Length);
            if (i < packs.Length) items[i].UpdateDiamondPayItem(this, packs[i], _info.paySourceVia);
        }
        _savingPotItem.Object.SetActive(savingPot);
        _savingPotItem_0.SetActive(savingPot);
        if (savingPot) _savingPotItem.InitSavePot(this, SaveMoneyActivityController.Current!, _info.paySourceVia);
        MoreBtn.SetActive(packs.Length < Math.Min(Packs, _info.shopItemList.Count));
        Rect_Gift.SetActive(Gift != null);
        if (Gift != null) _shopItemGift.UpdateDiamondPayItem(this, Gift, _info.paySourceVia);
        Arrange(Screen.Landscape);
    }

    /// <summary>In a wide window two rows beside the gift, in an upright one two columns below it.</summary>
    internal void Arrange(bool wide)
    {
        var cards = Rect_Normail.Children.ToArray().Count(static card => card.ActiveSelf);
        var packs = Rect_Normail.Get<Layout>()!;
        packs.Columns = wide ? (cards + 1) / 2 : 2;
        _savingPotItem_0.SiblingIndex = wide ? packs.Columns : 1;
        _savingPotItem.Spread(wide, packs.Spacing);
        var goods = Rect_Grid.Get<Layout>()!;
        goods.Way = wide ? LayoutWay.Right : LayoutWay.Down;
        goods.Arrange();
        var size = Rect_Grid.Rect!.Size + _around;
        var cap = new Vector2(Rect_Gift.ActiveSelf ? WidthCapWithGift : WidthCap, HeightCap);
        // What can't be scrolled any more would stay where it was scrolled to.
        scrollRect.Position = new(0, 1);
        (scrollRect.Horizontal, scrollRect.Vertical) = (size.X > cap.X, size.Y > cap.Y);
        BgRect.Rect!.Resize(Vector2.Min(size, cap));
    }

    public void UnFold()
    {
        var folded = FoldUI;
        _foldUI = false;
        if (folded) UpdateList();
    }

    // ---- buying

    /// <summary>Nothing else can be bought meanwhile.</summary>
    public void StartBuy(DiamondShopItem item)
    {
        IsBuying = true;
        SetButtons(UIButtonStatus.disenable);
        item.SetButton(UIButtonStatus.loading);
    }

    public void FinishedBuy()
    {
        ClickClose();
        SetButtons(UIButtonStatus.enable);
    }

    void SetButtons(UIButtonStatus status)
    {
        foreach (var item in items) item.SetButton(status);
        _shopItemGift.SetButton(status);
        _savingPotItem.SetButton(status);
    }

    // ---- going

    /// <summary>A store may need very long. What it sells reaches the player all the same.</summary>
    public void ClickClose()
    {
        if (IsHiding) return;
        ScientificRevenueManager.NotifyPaymentWallClosed();
        BringBack(PopupPanelManager.Current!);
        PopupPanelManager.Current!.HideDiamondShopBox(this);
    }

    /// <summary>The player goes on where he found that he had too few coins.</summary>
    void BringBack(PopupPanelManager boxes)
    {
        switch (_info?.data)
        {
            case EnergyBoxInfo lives when _info.backType == typeof(EnergyBox): boxes.ShowEnergyBox(lives, PopupPanelWayType.Recover); break;
            case PropBuyInfo prop when _info.backType == typeof(PropBuyBox): boxes.ShowPropBuyBox(prop, PopupPanelWayType.Recover); break;
            case PropBuyInfo prop when _info.backType == typeof(MorePropBuyPanel): boxes.ShowMorePropBuyBox(prop, PopupPanelWayType.Recover); break;
            case string task when _info.backType == typeof(TimeSpeedUpBox): boxes.ShowTimeSpeedUpBox(task, PopupPanelWayType.Recover, null); break;
        }
    }

    public override bool CanEscape() => EscapeBy(() =>
    {
        if (!IsBuying) ClickClose();
    });
}
