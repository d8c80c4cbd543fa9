using WqKit;

namespace Brisklume;

[Unbuilt("products with dynamic prices")]
public sealed class SrDataConfig
{
    public static SrDataConfig Instance { get; private set; } = new();

    /// <summary>The rows as they stand in the table; none when it is missing.</summary>
    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Instance = new() { Rows = ConfigTable.Read("SRIAP", "SrDataConfig::Init") };
}
