using WqKit;

namespace Brisklume;

[Unbuilt("close-up dialogues")]
public sealed class CloseupConfig
{
    public static CloseupConfig Current { get; private set; } = new();

    /// <summary>The rows as they stand in the table; none when it is missing.</summary>
    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Current = new() { Rows = ConfigTable.Read("Closeup", "CloseupConfig::Init") };
}
