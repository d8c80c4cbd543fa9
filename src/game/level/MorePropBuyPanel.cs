namespace Brisklume;

/// <summary>Offers a booster to a player who has lost a level several times. The level ends when it has closed.</summary>
public sealed class MorePropBuyPanel : PropSaleBox
{
    protected override void Hide(PopupPanelWayType way, PopupPanelCloseType close) => PopupPanelManager.Current?.HideMorePropBuyBox(this, _info, way, close);

    protected override void OnHideEffectDone()
    {
        // To the shop it goes only for a while.
        var ends = popupPanelAnimInfo?.wayType == PopupPanelWayType.Normal;
        base.OnHideEffectDone();
        if (ends) LevelController.current.Alive()?.OnMorePropBuyBoxHide();
    }
}
