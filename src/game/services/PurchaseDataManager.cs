/*
 * Keeps one shared instance of a carried section that adds no data.
 */
namespace Brisklume;

[Unbuilt("the history of purchases with their grades")]
public sealed class PurchaseDataManager : CarriedSection
{
    public static PurchaseDataManager Current { get; } = new();
}
