using WqKit;

namespace Brisklume;

[Unbuilt("points where characters act")]
public sealed class MapPointConfig
{
    public static MapPointConfig Current { get; private set; } = new();

    /// <summary>The rows as they stand in the table; none when it is missing.</summary>
    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Current = new() { Rows = ConfigTable.Read("MapPointConfig", "MapPointConfig::Init") };
}
