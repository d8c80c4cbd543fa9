/*
 * Shows a pack with its price and sells it for coins. OnShowEffectStart looks up the row in
 * PropConfig that OnBuyItem later charges and pays out. A purchase or a close goes through Leave,
 * which calls GoOn and then the subclass's Hide; the way to the shop calls Hide directly, so GoOn
 * is left out.
 */
using WqKit;

namespace Brisklume;

/// <summary>Sells a pack of a booster. Who lacks the coins is led to the shop, which brings the box back.</summary>
public abstract class PropSaleBox : PropBox
{
    public UITextLanguagePropName buyName;
    public Text buttonText;

    PropItem? _propPayItem;

    /// <summary>What it was opened for.</summary>
    protected PropBuyInfo _info { get; private set; } = new(0, 0);

    protected abstract void Hide(PopupPanelWayType way, PopupPanelCloseType close);

    /// <summary>Opens what comes after it.</summary>
    protected virtual void GoOn() { }

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        _info = popupPanelAnimInfo?.data as PropBuyInfo ?? new(0, 0);
        _propPayItem = PropConfig.Current.GetPropPayItem(_info.id, _info.type);
        // A missing row or a kind ShowProp doesn't know closes the box at once. _info is set
        // before that, since GoOn and Hide read it.
        if (_propPayItem == null || !ShowProp(_info.id, _info.type, _propPayItem.num))
        {
            WqDebug.LogError($"[{GetType().Name}] init info = {_info.DebugLog()}");
            OnClose();
            return;
        }
        buttonText.Content = StringUtil.FormatNum(_propPayItem.price, 6);
    }

    /// <summary>
    /// ShowProp ends up here, so the name beside the purchase follows the title.
    /// </summary>
    protected override void SetProp(StartPropType prop)
    {
        base.SetProp(prop);
        buyName.SetProp(prop);
    }

    protected override void SetProp(PropsType prop)
    {
        base.SetProp(prop);
        buyName.SetProp(prop);
    }

    public void OnBuyItem()
    {
        // While the box hides, another tap buys nothing.
        if (IsHiding || _propPayItem is not { } item || GameManager.Instance?.User is not { } user) return;
        if (user.Cash < item.price)
        {
            // Only if the shop has opened does this box give way; otherwise it stays.
            if (PopupPanelManager.Current?.ShowDiamondShopBox(new DiamondShopBoxInfo(PaySourceVia.BuyPropItem, _info, GetType(), "Coins"), false) == true)
                Hide(PopupPanelWayType.Recover, PopupPanelCloseType.Goto);
            return;
        }
        user.ReduceCash(item.price, UseCashSourceType.PropBuy, _info.SystemId);
        if (item.type == (int)SysteItemType.StartProp) user.AddStartProp((StartPropType)item.id, item.num, TrackGotSource.PropBuyBox);
        else user.AddProp((PropsType)item.id, item.num, TrackGotSource.PropBuyBox);
        Leave(PopupPanelCloseType.OK);
    }

    public void OnClose() => Leave(PopupPanelCloseType.Close);

    void Leave(PopupPanelCloseType close)
    {
        if (IsHiding) return;
        GoOn();
        Hide(PopupPanelWayType.Normal, close);
    }

    public override bool CanEscape() => EscapeBy(OnClose);
}
