/*
 * Binds the entry to PromotionFindDucks, reading Instance anew on each access.
 */
namespace Brisklume;

public sealed class FindDucksGiftEntry : PromotionEntry
{
    protected override Promotion Promotion => PromotionFindDucks.Instance;
}
