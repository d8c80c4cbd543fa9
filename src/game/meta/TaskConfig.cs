using WqKit;

namespace Brisklume;

[Unbuilt("renovation tasks")]
public sealed class TaskConfig
{
    public static TaskConfig Current { get; private set; } = new();

    /// <summary>The rows as they stand in the table; none when it is missing.</summary>
    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Current = new() { Rows = ConfigTable.Read("TaskConfig", "TaskConfig::Init") };
}
