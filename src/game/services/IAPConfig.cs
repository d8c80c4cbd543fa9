using WqKit;

namespace Brisklume;

[Unbuilt("products of the shop")]
public sealed class IAPConfig
{
    public static IAPConfig Current { get; private set; } = new();

    /// <summary>The rows as they stand in the table; none when it is missing.</summary>
    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Current = new() { Rows = ConfigTable.Read("IAP", "IAPConfig::Init") };
}
