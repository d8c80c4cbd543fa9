/*
 * Binds the entry to PromotionAmazonGift, reading Instance anew on each access.
 */
namespace Brisklume;

public sealed class AmazonGiftEntry : PromotionEntry
{
    protected override Promotion Promotion => PromotionAmazonGift.Instance;
}
