namespace Brisklume;

/// <summary>While ducks hide on the maps, their nests are for sale: first the duckling's, then the mother's.</summary>
public sealed class PromotionFindDucks() : EventPromotion<PromotionFindDucks>(ActivityType.DailyEvent_Ducks)
{
    public const string IAP_KEY_BABY_GIFT = "com.quenlark.brisklume.littleduck499", IAP_KEY_MAMA_GIFT = "com.quenlark.brisklume.motherduck1199";

    /// <summary>Nobody is offered anything before he has played a level in the event.</summary>
    static bool HasPlayed => ActivityManager.Instance?.GetUserModel<FindDucksActivityUserModel>(ActivityType.DailyEvent_Ducks)?.isOncePlayedLevel == true;

    protected override string ProductAfter(int purchases) => purchases switch
    {
        0 when HasPlayed => IAP_KEY_BABY_GIFT,
        1 => IAP_KEY_MAMA_GIFT,
        _ => "",
    };

    public override bool ShowBox(string source, bool automatic) => PopupPanelManager.Current?.ShowFindDucksGiftBox(CurrentGift!, source, automatic) == true;
}
