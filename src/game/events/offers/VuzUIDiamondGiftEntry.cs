/*
 * Ties a promotion entry to the shared instance of PromotionDaily.
 */
namespace Brisklume;

public sealed class VuzUIDiamondGiftEntry : PromotionEntry
{
    protected override Promotion Promotion => PromotionDaily.Instance;
}
