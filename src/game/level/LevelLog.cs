using WqKit;

namespace Brisklume;

public enum LevelLogResult { Failed, Succ, QuitLevel, QuitApp, QuitLevelWithoutSwap }

/// <summary>How a level went.</summary>
[Unbuilt("counting moves, boosters, special pieces and cascades")]
public sealed class LevelLog : CarriedSection
{
    public LevelLog(int level)
    {
        Json = WqJSONObject.CreateDict();
        Json.Add("level", level);
    }

    public LevelLog(WqJSONObject json) => Json = json;

    public LevelLogResult result
    {
        get => (LevelLogResult)Json!.GetInt("result", 0);
        set => Json!.Set("result", (int)value);
    }
}
