using WqKit;

namespace Brisklume;

[Unbuilt("what live events hide and show on the maps")]
public sealed class MapConfig
{
    public static MapConfig Current { get; private set; } = new();

    /// <summary>The rows as they stand in the table; none when it is missing.</summary>
    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Current = new() { Rows = ConfigTable.Read("MapConfig", "MapConfig::Init") };
}
