/*
 * Holds the shop's products, an empty list until Init reads the "IAP" table into a whole new
 * instance.
 */
namespace Brisklume;

/// <summary>The products of the shop.</summary>
[Unbuilt("looking products up")]
public sealed class IAPConfig
{
    public static IAPConfig Current { get; private set; } = new();

    public List<IAPItem> items { get; private init; } = [];

    public static void Init() => Current = new() { items = IAPItem.ReadAll("IAP", "IAPConfig::Init") };
}
