using WqKit;

namespace Brisklume;

/// <summary>Rewards and rules that all levels share.</summary>
public sealed class LevelSetConfig
{
    const int LastLevel = 60;

    public static LevelSetConfig Current { get; } = new();

    readonly List<int> bombRewardList = [];

    /// <summary>Coins for a won level.</summary>
    public int PassLevelReward { get; private set; }

    /// <summary>Whether there are lessons at all.</summary>
    public bool OpenTutor { get; private set; } = true;

    /// <summary>The highest main level that is open in this build.</summary>
    public static int MaxOpenedLevel { get; set; } = LastLevel;

    /// <summary>Whether explosions set colour bombs off.</summary>
    public bool IsColorBombTirggerByBomb { get; set; }

    public static void Init()
    {
        Current.Reset();
        ConfigTable.ForEach(ConfigTable.Read("LevelSetConf", "LevelSetConfig::Init"), "LevelSetConfig::Init", static (name, setting) =>
        {
            if (setting.TryGet("Value", out var value)) Current.InitValue(name, value);
        });
    }

    void Reset()
    {
        bombRewardList.Clear();
        OpenTutor = true;
        MaxOpenedLevel = LastLevel;
    }

    void InitValue(string name, WqJSONObject value)
    {
        switch (name)
        {
            case "PassLevelReward": PassLevelReward = value.i; break;
            case "BombReward": bombRewardList.AddRange((value.list ?? []).Select(static v => v?.i ?? 0)); break;
            case "hintInterval": GameConfig.HINT_INTERVAL = value.i; break;
            case "OpenTutor": OpenTutor = value.i != 0; break;
            case "maxOpenedLevel": MaxOpenedLevel = value.i; break;
            case "IsColorBombTirggerByBomb": IsColorBombTirggerByBomb = value.i != 0; break;
        }
    }

    /// <summary>Coins for a special piece that is left when the level is won.</summary>
    public int GetBombReward(BombType type)
    {
        var index = type switch
        {
            BombType.Color => 0,
            BombType.Cross => 1,
            BombType.Horizontal or BombType.Vertical => 2,
            BombType.Square => 3,
            _ => -1,
        };
        return index >= 0 && index < bombRewardList.Count ? bombRewardList[index] : 0;
    }
}
