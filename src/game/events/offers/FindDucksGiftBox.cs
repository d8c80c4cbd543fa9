namespace Brisklume;

/// <summary>A nest full of coins, while ducks hide on the maps.</summary>
public sealed class FindDucksGiftBox : GiftBox
{
    protected override void Hide() => PopupPanelManager.Current!.HideFindDucksGiftBox(this, PopupPanelCloseType.Close);
}
