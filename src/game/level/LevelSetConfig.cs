using WqKit;

namespace Brisklume;

[Unbuilt("rewards and rules that all levels share")]
public sealed class LevelSetConfig
{
    const int LastLevel = 60;

    public static LevelSetConfig Current { get; private set; } = new();

    public WqJSONObject? Rows { get; private set; }

    /// <summary>The highest main level that is open in this build.</summary>
    public static int MaxOpenedLevel { get; private set; } = LastLevel;

    /// <summary>Whether explosions set colour bombs off.</summary>
    public bool IsColorBombTirggerByBomb { get; set; }

    public static void Init()
    {
        Current = new() { Rows = ConfigTable.Read("LevelSetConf", "LevelSetConfig::Init") };
        MaxOpenedLevel = Current.Rows?.Get("maxOpenedLevel")?.GetInt("Value", LastLevel) ?? LastLevel;
    }
}
