namespace Brisklume;

/// <summary>A sale for a season. It begins with an event of its own, which so far is in nobody's plan.</summary>
public sealed class PromotionFeature() : EventPromotion<PromotionFeature>(ActivityType.Apple_Feature_0801)
{
    [RowOf("IAP")] public const string IAP_KEY_GIFT = "com.quenlark.brisklume.summerprojectsale499";

    /// <summary>Before that it only waits at the side of the map.</summary>
    const int AutoPopupLevel = 18;

    protected override PopupPanelType GiftBoxType => PopupPanelType.CoinSaleFeatureGiftBoxPop;
    protected override string[] Products => [IAP_KEY_GIFT];

    public override bool ShowBox(string source, bool automatic) =>
        (!automatic || GameManager.Instance!.User!.CurrMaxLevel >= AutoPopupLevel) && base.ShowBox(source, automatic);
}
