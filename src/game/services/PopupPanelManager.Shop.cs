/*
 * Opens and closes the boxes around buying: shop, gift offer, till, purchase result and video
 * advertisements. Each Show method has a Hide counterpart that names the same entry of Boxes. Most
 * entries are used with their fixed type, while the gift and the purchase prompt get theirs at run
 * time, so hiding has to find that type again. The purchase prompt also fills its animation info
 * by hand, to carry the store id and an exit callback.
 */
using WqKit;

namespace Brisklume;

public sealed partial class PopupPanelManager
{
    static partial class Boxes
    {
        public static readonly Box PurchasePromptBox = new(PopupPanelType.Default, "Popup/PurchasePromptBox");
        public static readonly Box DiamondShopBox = new(PopupPanelType.DiamondShop, "Popup/DiamondShop");
        public static readonly Box TillBox = new(PopupPanelType.Default, "Popup/TillBox");
        public static readonly Box AlertNoAds = new(PopupPanelType.Alert_NoAds, "Popup/Alert_NoAds");
        public static readonly Box VideoAdsRewardBox = new(PopupPanelType.VideoAdsRewardBox, "Popup/VideoAdsRewardBox");
        public static readonly Box GiftBox = new(PopupPanelType.CoinSaleGiftBox, "Popup/GiftBox");
    }

    public void ShowNoVideoAdsBox() => Show(Boxes.AlertNoAds);
    public void HideNoVideoAdsBox(PopupPanel box) => Hide(box, Boxes.AlertNoAds);
    public void ShowVideoAdsRewardBox() => Show(Boxes.VideoAdsRewardBox);
    public void HideVideoAdsRewardBox(PopupPanel box) => Hide(box, Boxes.VideoAdsRewardBox);
    public void ShowTillBox(TillBoxInfo info) => Show(Boxes.TillBox, info);
    public void HideTillBox(PopupPanel box) => Hide(box, Boxes.TillBox);
    public void HideDiamondShopBox(PopupPanel box) => Hide(box, Boxes.DiamondShopBox);

    /// <summary>Opens the shop, and tells how often that happens.</summary>
    public bool ShowDiamondShopBox(DiamondShopBoxInfo data, bool automatic)
    {
        Analytics.LogEvent("open_shop", ("version", Device.AppVersion), ("network_state", Device.HasNetwork ? 1 : 0),
            ("uuid", Device.Id), ("region", Device.Region));
        Show(Boxes.DiamondShopBox, data);
        return true;
    }

    /// <summary>Without a price from the store there is nothing to offer; a player who asked is told why.</summary>
    public bool ShowGiftBox(PopupPanelType type, DiamondPayItem item, string source, bool automatic)
    {
        if (item.PriceAvailable)
        {
            // The with expression makes a copy, so the shared GiftBox entry keeps its own type
            // whatever type is shown here.
            Show(Boxes.GiftBox with { Type = type }, item, key: source);
            return true;
        }
        if (!automatic) ShowNetworkDisconnectivityBox();
        return false;
    }

    /// <summary>
    /// The type chosen on opening is read back from the box's own animation info, which must be set
    /// by then.
    /// </summary>
    public void HideGiftBox(PopupPanel box) => Hide(box, Boxes.GiftBox with { Type = box.popupPanelAnimInfo!.trackV1 });

    /// <summary>
    /// Null means that the result has no prompt: Cancel, or a value outside the enum. Both callers
    /// stop on it before they build any animation info.
    /// </summary>
    static PopupPanelType? PromptType(PurchasePromptBoxInfo data) => data.result switch
    {
        WqPurchaseResult.Succ => PopupPanelType.PurchasePromptBox_Succ,
        WqPurchaseResult.Failed => PopupPanelType.PurchasePromptBox_Failed,
        WqPurchaseResult.ServerError => PopupPanelType.PurchasePromptBox_ServerError,
        WqPurchaseResult.Invalid => PopupPanelType.PurchasePromptBox_Invalid,
        _ => null,
    };

    public void ShowPurchasePromptBox(PurchasePromptBoxInfo data)
    {
        // Cancel has no prompt type either; leaving here keeps an ordinary cancellation out of the
        // error log below.
        if (data.result == WqPurchaseResult.Cancel) return;
        if (PromptType(data) is not { } type)
        {
            WqDebug.LogError("ShowPurchasePromptBox type = " + data.result);
            return;
        }
        var info = CreateDefaultPopupPanelAnimInfo(Boxes.PurchasePromptBox);
        (info.trackV1, info.data, info.trackV4) = (type, data, data.storeId);
        ShowBox(info);
    }

    public void HidePurchasePromptBox(PopupPanel box, PurchasePromptBoxInfo data)
    {
        if (PromptType(data) is not { } type)
        {
            WqDebug.LogError("HidePurchasePromptBox type = " + data.result);
            return;
        }
        var info = CreateDefaultPopupPanelAnimInfo(Boxes.PurchasePromptBox);
        (info.trackV1, info.trackV3, info.trackV4) = (type, PopupPanelCloseType.OK, data.storeId);
        // A missing exitEvent gives null, and null == true is false, so only a handler that itself
        // returns true makes this condition true.
        info.wayType = WayOut(box, () => data.exitEvent?.Invoke(data.parameter) == true);
        box.HidePopupPanel(info);
    }
}
