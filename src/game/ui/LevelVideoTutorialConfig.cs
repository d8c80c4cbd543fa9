using WqKit;

namespace Brisklume;

[Unbuilt("videos that introduce blockers")]
public sealed class LevelVideoTutorialConfig
{
    public static LevelVideoTutorialConfig Current { get; private set; } = new();

    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Current = new() { Rows = ConfigTable.Read("LevelVideoTutorial", "LevelVideoTutorialConfig::Init") };
}
