/*
 * Hides through the panel manager's HideAmazonGiftBox, with close type Close.
 */
namespace Brisklume;

/// <summary>The gift card.</summary>
public sealed class AmazonGiftBox : GiftBox
{
    protected override void Hide() => PopupPanelManager.Current!.HideAmazonGiftBox(this, PopupPanelCloseType.Close);
}
