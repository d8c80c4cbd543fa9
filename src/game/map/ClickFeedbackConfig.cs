using WqKit;

namespace Brisklume;

[Unbuilt("what map objects answer to a click")]
public sealed class ClickFeedbackConfig
{
    public static ClickFeedbackConfig Current { get; private set; } = new();

    /// <summary>The rows as they stand in the table; none when it is missing.</summary>
    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Current = new() { Rows = ConfigTable.Read("ClickFeedbackConfig", "ClickFeedbackConfig::Init") };
}
