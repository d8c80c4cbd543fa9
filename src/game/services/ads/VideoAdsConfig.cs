using WqKit;

namespace Brisklume;

/// <summary>The tables of the groups of players; a group's number is its place here.</summary>
public static class VideoAdsEnums
{
    public static readonly string[] fileNames = ["VideoAdsConfig", "VideoAdsConfig_a", "VideoAdsConfig_b"];
}

/// <summary>Where, how often and for what a group of players may watch films.</summary>
public sealed class VideoAdsConfig
{
    /// <summary>The levels before which a purchase is remembered as early.</summary>
    public const int UNLOCK_LEVEL = 50, UNLOCK_LEVEL1 = 114;

    /// <summary>One for each group; none before the tables are read.</summary>
    public static List<VideoAdsConfig> confList { get; private set; } = [];

    /// <summary>Days in which a new player is left alone.</summary>
    public readonly int unlockDays = 7;

    /// <summary>Whether who has bought something early is left alone, too.</summary>
    public readonly bool neadRecordPay = true;

    /// <summary>After so many hours all films can be watched again.</summary>
    public readonly float coldDownTimeHours = 20;

    /// <summary>Films in this time, all together and at each place. None: they are never offered there.</summary>
    public readonly int totalShowCountMax = 10, taskShowCountMax = 3, energyShowCountMax = 3, levelWinShowCountMax = 1, buildingSpeedUpCountMax = 4;
    public readonly bool addFiveAdsOpen = true;

    /// <summary>What a film is worth.</summary>
    public readonly int taskCoinsReward = 50;
    public readonly float buildingSpeedUpHours = 1, levelWinCoinsTimes = 2;

    /// <summary>The levels from which on they are offered.</summary>
    public readonly int taskUnlockLevel = UNLOCK_LEVEL, energyUnlockLevel = UNLOCK_LEVEL, LevelWinUnlockLevel = UNLOCK_LEVEL,
        buildingSpeedUpUnlockLevel = UNLOCK_LEVEL, AddFiveUnlockLevel = UNLOCK_LEVEL1;
    public readonly int minUnlockLevel;

    public VideoAdsConfig() { }

    public VideoAdsConfig(WqJSONObject? settings)
    {
        if (settings == null) return;
        unlockDays = Int("unlockDays", 0);
        taskUnlockLevel = Int("taskUnlockLevel", taskUnlockLevel);
        energyUnlockLevel = Int("energyUnlockLevel", energyUnlockLevel);
        LevelWinUnlockLevel = Int("LevelWinUnlockLevel", LevelWinUnlockLevel);
        buildingSpeedUpUnlockLevel = Int("buildingSpeedUpUnlockLevel", buildingSpeedUpUnlockLevel);
        AddFiveUnlockLevel = Int("AddFiveUnlockLevel", AddFiveUnlockLevel);
        minUnlockLevel = new[] { taskUnlockLevel, energyUnlockLevel, LevelWinUnlockLevel, buildingSpeedUpUnlockLevel, AddFiveUnlockLevel }.Min();
        neadRecordPay = Bool("neadRecordPay");
        coldDownTimeHours = Float("coldDownTimeHours");
        totalShowCountMax = Int("totalShowCountMax", 0);
        taskShowCountMax = Int("taskShowCountMax", 0);
        taskCoinsReward = Int("taskCoinsReward", 0);
        energyShowCountMax = Int("energyShowCountMax", 0);
        levelWinShowCountMax = Int("levelWinShowCountMax", 0);
        buildingSpeedUpCountMax = Int("buildingSpeedUpCountMax", 0);
        buildingSpeedUpHours = Float("buildingSpeedUpHours");
        levelWinCoinsTimes = Float("levelWinCoinsTimes");
        addFiveAdsOpen = Bool("addFiveAdsOpen");

        int Int(string key, int otherwise) => settings.Get(key)?.GetInt("Value", 0) ?? otherwise;
        float Float(string key) => settings.Get(key)?.GetFloat("Value", 0) ?? 0;
        bool Bool(string key) => settings.Get(key)?.GetBool("Value", false) ?? false;
    }

    /// <summary>That of the player's group.</summary>
    public static VideoAdsConfig Current =>
        GameManager.IsInstantiated && GameManager.Instance?.User is { } user ? confList.ElementAtOrDefault(user.videoAdsModel.adsConfigIndex) ?? new() : new();

    public int unlockDaysSeconds => unlockDays * 86400;
    public int coldDownTimeSecs => (int)(coldDownTimeHours * 3600);
    public int buildingSpeedUpSecs => (int)(buildingSpeedUpHours * 3600);

    public static void Init() => confList = [.. VideoAdsEnums.fileNames.Select(static table => new VideoAdsConfig(ConfigTable.Read(table, "VideoAdsConfig::Init")))];
}
