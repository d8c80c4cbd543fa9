namespace Brisklume;

/// <summary>A gift card, as dear as it is large. Its event is in nobody's plan so far, and it never opens by itself.</summary>
public sealed class PromotionAmazonGift() : EventPromotion<PromotionAmazonGift>(ActivityType.feature_promotion_amazon)
{
    [RowOf("IAP")] public const string IAP_KEY_GIFT = "com.quenlark.brisklume.amazongiftcard4999";

    /// <summary>Brings the card.</summary>
    [RowOf("localMails")] public const string Letter = "Localmail_GiftCard";

    protected override PopupPanelType GiftBoxType => PopupPanelType.AmazonGiftBox;
    protected override string[] Products => [IAP_KEY_GIFT];

    public override bool ShowBox(string source, bool automatic) => !automatic && base.ShowBox(source, automatic);
}
