using WqKit;

namespace Brisklume;

[Unbuilt("story events")]
public sealed class EventConfig
{
    public static EventConfig Current { get; private set; } = new();

    /// <summary>The rows as they stand in the table; none when it is missing.</summary>
    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Current = new() { Rows = ConfigTable.Read("EventConfig", "EventConfig::Init") };
}
