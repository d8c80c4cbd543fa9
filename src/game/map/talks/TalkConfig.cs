using WqKit;

namespace Brisklume;

[Unbuilt("dialogue lines")]
public sealed class TalkConfig
{
    public static TalkConfig Current { get; private set; } = new();

    /// <summary>The rows as they stand in the table; none when it is missing.</summary>
    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Current = new() { Rows = ConfigTable.Read("TalkConfig", "TalkConfig::Init") };
}
