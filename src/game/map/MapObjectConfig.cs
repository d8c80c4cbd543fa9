using WqKit;

namespace Brisklume;

[Unbuilt("the objects of the maps")]
public sealed class MapObjectConfig
{
    public static MapObjectConfig Current { get; private set; } = new();

    /// <summary>The rows as they stand in the table; none when it is missing.</summary>
    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Current = new() { Rows = ConfigTable.Read("ObjectConfig", "MapObjectConfig::Init") };
}
