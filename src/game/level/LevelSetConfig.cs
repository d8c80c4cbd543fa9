using WqKit;

namespace Brisklume;

[Unbuilt("rewards and rules that all levels share")]
public sealed class LevelSetConfig
{
    public static LevelSetConfig Current { get; private set; } = new();

    public WqJSONObject? Rows { get; private set; }

    /// <summary>The highest main level that is open in this build.</summary>
    public static int MaxOpenedLevel { get; private set; } = 60;

    public static void Init()
    {
        Current = new() { Rows = ConfigTable.Read("LevelSetConf", "LevelSetConfig::Init") };
        if (Current.Rows is { isDict: true } rows && rows.TryGet("maxOpenedLevel", out var row)) MaxOpenedLevel = row.GetInt("Value", 60);
    }
}
