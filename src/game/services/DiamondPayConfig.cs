using WqKit;

namespace Brisklume;

[Unbuilt("what coins buy")]
public sealed class DiamondPayConfig
{
    public static DiamondPayConfig Current { get; private set; } = new();

    /// <summary>The rows as they stand in the table; none when it is missing.</summary>
    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Current = new() { Rows = ConfigTable.Read("DiamondPay", "DiamondPayConfig::Init") };
}
