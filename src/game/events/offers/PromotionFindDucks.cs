namespace Brisklume;

/// <summary>While ducks hide on the maps, their nests are for sale: first the duckling's, then the mother's.</summary>
public sealed class PromotionFindDucks() : EventPromotion<PromotionFindDucks>(ActivityType.DailyEvent_Ducks)
{
    [RowOf("IAP")] public const string IAP_KEY_BABY_GIFT = "com.quenlark.brisklume.littleduck499", IAP_KEY_MAMA_GIFT = "com.quenlark.brisklume.motherduck1199";

    protected override PopupPanelType GiftBoxType => PopupPanelType.FindDucksGiftBox;
    protected override string[] Products => [IAP_KEY_BABY_GIFT, IAP_KEY_MAMA_GIFT];

    /// <summary>Nobody is offered anything before he has played a level in the event.</summary>
    protected override bool IsReady => ActivityManager.Instance?.GetUserModel<FindDucksActivityUserModel>(ActivityType.DailyEvent_Ducks)?.isOncePlayedLevel == true;
}
