/*
 * Fills its GiftView from the gift passed as popup data and sells it through WqPurchaseManager,
 * which reports back to this box as the listener. The view's buttons call Purchase and Close. The
 * buy button's loading status marks a running purchase, and a finished one closes the box whatever
 * its result.
 */
namespace Brisklume;

/// <summary>Sells a gift that is offered for a while.</summary>
public sealed class GiftBox : PopupPanel, WqPurchaseManagerPurchaseListener
{
    GiftView _view;
    DiamondPayItem? payItem;

    IAPItem? iapItem => IAPConfig.Current.GetIAPItemByID(payItem?.iapId ?? "");
    bool Purchasing => _view.Button.status == UIButtonStatus.loading;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        // Data of another type gives null, and then the view isn't filled.
        payItem = popupPanelAnimInfo?.data as DiamondPayItem;
        _view = Object.GetInChildren<GiftView>()!;
        _view.Button.SetStatus(UIButtonStatus.enable);
        if (payItem != null && iapItem is { } product) _view.Show(payItem, product.awardItems);
        if (payItem?.srAdKey is { Length: > 0 } wall) ScientificRevenueManager.NotifyPaymentWallViewed(wall, popupPanelAnimInfo?.trackV4 ?? "");
    }

    public void Purchase()
    {
        // The loading check keeps a second click from starting another purchase.
        if (!Purchasing && !IsHiding && iapItem is { } product) WqPurchaseManager.Instance!.PurchaseItem(product.iapID, $"{PaySourceVia.GiftBox}", this);
    }

    public void OnPurchaseStarted(string id)
    {
        _view.Button.SetStatus(UIButtonStatus.loading);
        ScientificRevenueManager.makeAPurchase(payItem!.srAdKey, id);
    }

    public void OnPurchaseFinished(string id, WqPurchaseResult result)
    {
        PopupPanelManager.Current?.ShowPurchasePromptBox(new(result, id));
        if (result == WqPurchaseResult.Succ) ScientificRevenueManager.receivePurchaseSuccess(id);
        else ScientificRevenueManager.receivePurchaseAbort(id);
        // The box may be gone when the store answers: the prompt and reports above still run, but
        // the view mustn't be touched.
        if (this.Alive() == null) return;
        _view.Button.SetStatus(UIButtonStatus.enable);
        Close();
    }

    /// <summary>A store may need very long. What it sells reaches the player all the same.</summary>
    public void Close()
    {
        // Keeps a repeated call from reporting the wall as closed twice.
        if (IsHiding) return;
        if (payItem?.srAdKey is { Length: > 0 }) ScientificRevenueManager.NotifyPaymentWallClosed();
        PopupPanelManager.Current!.HideGiftBox(this);
    }

    public override void BoxOverlayClick()
    {
        // A click beside the box, or escape, is ignored during a purchase; a direct Close isn't.
        if (!Purchasing) Close();
    }

    public override bool CanEscape() => EscapeBy(BoxOverlayClick);
}
