namespace Brisklume;

/// <summary>The gift of a season.</summary>
public sealed class CoinSaleFeatureGiftBoxPop : GiftBox
{
    protected override void Hide() => PopupPanelManager.Current!.HideSaleFeatureGiftBoxUI(this, PopupPanelCloseType.Close);
}
