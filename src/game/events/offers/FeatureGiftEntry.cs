/*
 * Binds the entry to PromotionFeature, reading Instance anew on each access.
 */
namespace Brisklume;

public sealed class FeatureGiftEntry : PromotionEntry
{
    protected override Promotion Promotion => PromotionFeature.Instance;
}
