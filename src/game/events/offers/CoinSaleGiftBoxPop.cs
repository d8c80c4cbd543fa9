namespace Brisklume;

/// <summary>The gift of these days.</summary>
public sealed class CoinSaleGiftBoxPop : GiftBox
{
    protected override void Hide() => PopupPanelManager.Current!.HideSaleGiftBoxUI(this, PopupPanelCloseType.Close);
}
