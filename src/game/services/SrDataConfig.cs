/*
 * Holds the products of the "SRIAP" table. Init replaces the instance, so a list fetched before it
 * stays as it was.
 */
namespace Brisklume;

/// <summary>Products whose prices a service may set.</summary>
[Unbuilt("the service's own offers")]
public sealed class SrDataConfig
{
    List<IAPItem> _srIapList = [];

    public static SrDataConfig Instance { get; private set; } = new();

    public List<IAPItem> GetIapList() => _srIapList;

    public static void Init() => Instance = new() { _srIapList = IAPItem.ReadAll("SRIAP", "SrDataConfig::Init") };
}
