using WqKit;

namespace Brisklume;

[Unbuilt("what a level supplies to a player who keeps failing")]
public sealed class LevelSupplyConfig
{
    public static LevelSupplyConfig Current { get; private set; } = new();

    /// <summary>The rows as they stand in the table; none when it is missing.</summary>
    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Current = new() { Rows = ConfigTable.Read("LevelSupply", "LevelSupplyConfig::Init") };
}
