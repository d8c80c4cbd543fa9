/*
 * Holds the game-wide tuning values in static fields, so callers read them without an object. The
 * static constructor puts defaults in place before the first access; GameConfig then runs Init as
 * the first of its table readers, once the packs are open. Init passes each item's "value" to
 * InitCommonValue, which matches the key by name and overwrites one setting. An item that is
 * absent or can't be converted leaves its setting as it was, so readers need no check for a
 * missing table.
 */
using WqKit;

namespace Brisklume;

public static class CommonConfEnums
{
    /// <summary>
    /// Init looks the table up by entry 0, and the text comes from the enum member's name, so
    /// renaming that member changes which table is asked for.
    /// </summary>
    public static readonly string[] fileNames = [nameof(CommonConfEnumsFileEnum.CommonConf)];
}

public enum CommonConfEnumsFileEnum { CommonConf }

/// <summary>The settings that the table "CommonConf" may hold.</summary>
public enum CommonConfEnum
{
    /// <summary>
    /// A name listed here is not read by that alone: InitCommonValue needs a case for it, and
    /// ConfVersions and costEnergy, for example, have none.
    /// </summary>
    ConfVersions, diamondPriceOfFullEnergy, energyMax, recoverInterval, costEnergy, initCash, facebookConnectBoxDiamondAward,
    facebookConnectBoxAutoInterval, facebookConnectBoxAutoLevel, mapAutoBoxesOrder, cameraWaitTime, dailyBonuesEnableLevel,
    dailyBonusTimeFirstDayMinutes, dailybonusTimeIntervalMinutes, buildTimeCost, buildTimeLength, VisitingGeneratedRandomNameCount,
    VisitingGeneratedRandomLockSkinMaxCount, levelEndBonusGold, Appstore, GooglePlay, AmazonMarket, SamsungMarket,
    FirstPromotionComeOutLevel, FirstPromotionComeOutDay, FirstPromotionComeOutCoins, OtherPromotionComeOutLevel,
    OtherPromotionComeOutDay, OtherPromotionComeOutCoins, VideoAdsNewPlayerGroups, SRVersion_Appstore, SRVersion_GooglePlay,
}

/// <summary>Values that tune the whole game. What the table doesn't hold keeps its default.</summary>
public sealed class CommonConfig
{
    /// <summary>
    /// Carries no state of its own, since the settings are static; it only gives Init and
    /// InitCommonValue something to be called on.
    /// </summary>
    public static CommonConfig Instance { get; } = new();

    public static int diamondPriceOfFullEnergy, energyMax;

    /// <summary>Seconds in which one life comes back.</summary>
    public static int recoverInterval;

    public static int initCash, initStar, facebookConnectBoxDiamondAward;

    /// <summary>Seconds.</summary>
    public static float cameraWaitTime;

    public static int dailyBonuesEnableLevel, dailyBonusTimeFirstDayMinutes;

    /// <summary>What it costs to finish a build at once, for each step of <see cref="buildTimeLength"/>.</summary>
    public static List<int> buildTimeCost;

    /// <summary>Seconds that are left of a build, in ascending steps.</summary>
    public static List<int> buildTimeLength;

    public static int VisitingGeneratedRandomNameCount, VisitingGeneratedRandomLockSkinMaxCount, levelEndBonusGold;

    /// <summary>The version that the store offers.</summary>
    public static string GameVersion;

    public static int FirstPromotionComeOutLevel, FirstPromotionComeOutDay, FirstPromotionComeOutCoins,
        OtherPromotionComeOutDay, OtherPromotionComeOutCoins;
    public static List<int> VideoAdsNewPlayerGroups;
    public static string SRVersion;

    // These are read if a table has them, but they steer nothing.
    public static int facebookConnectBoxAutoInterval, dailybonusTimeIntervalMinutes, OtherPromotionComeOutLevel;
    public static HashSet<int> facebookConnectBoxAutoLevels;
    public static List<int> mapAutoBoxesOrder;

    /// <summary>The lowest of <see cref="facebookConnectBoxAutoLevels"/>; -1 without any.</summary>
    public static int facebookConnectBoxAutoShowLevelLimit;

    /// <summary>
    /// Being an explicit static constructor, it runs before any member is first used, so the lists
    /// are never null even if they are read before Init.
    /// </summary>
    static CommonConfig()
    {
        Reset();
        // Values from a table would otherwise outlast a run, because static fields live as long as
        // the process.
        Runner.Resetting += Reset;
    }

    static void Reset()
    {
        (energyMax, recoverInterval, VisitingGeneratedRandomNameCount, VisitingGeneratedRandomLockSkinMaxCount) = (5, 1800, 10, 2);
        (facebookConnectBoxDiamondAward, facebookConnectBoxAutoInterval, facebookConnectBoxAutoShowLevelLimit) = (90, 7200, -1);
        (facebookConnectBoxAutoLevels, mapAutoBoxesOrder, buildTimeCost, buildTimeLength, VideoAdsNewPlayerGroups) = ([], [], [], [], []);
        (GameVersion, SRVersion, cameraWaitTime) = ("", "", 0);
        diamondPriceOfFullEnergy = initCash = initStar = levelEndBonusGold = 0;
        dailyBonuesEnableLevel = dailyBonusTimeFirstDayMinutes = dailybonusTimeIntervalMinutes = 0;
        FirstPromotionComeOutLevel = FirstPromotionComeOutDay = FirstPromotionComeOutCoins = 0;
        OtherPromotionComeOutLevel = OtherPromotionComeOutDay = OtherPromotionComeOutCoins = 0;
    }

    /// <summary>
    /// A missing table comes back as null, which ForEach treats as no items. ForEach also catches
    /// conversion errors item by item, so one bad value is logged and the following keys are still
    /// read.
    /// </summary>
    public void Init() => ConfigTable.ForEach(ConfigTable.Read(CommonConfEnums.fileNames[0], "CommonConfig::Init"), "CommonConfig::Init", (key, item) =>
    {
        if (item.TryGet("value", out var value)) InitCommonValue(key, value);
    });

    /// <summary>
    /// Keys must match exactly, including case, and unknown ones are ignored. Most cases take the
    /// key from the field's own name, so renaming such a field also changes the key it is read
    /// from.
    /// </summary>
    public void InitCommonValue(string key, WqJSONObject value)
    {
        switch (key)
        {
            case nameof(diamondPriceOfFullEnergy): diamondPriceOfFullEnergy = value.i; break;
            case nameof(energyMax): energyMax = value.i; break;
            case nameof(recoverInterval): recoverInterval = value.i; break;
            case nameof(initCash): initCash = value.i; break;
            case nameof(facebookConnectBoxDiamondAward): facebookConnectBoxDiamondAward = value.i; break;
            case nameof(facebookConnectBoxAutoInterval): facebookConnectBoxAutoInterval = value.i; break;
            // The key is singular and the field plural, so the name comes from the enum. A list of
            // 12, 7, 12 becomes the set 12 and 7, with a limit of 7.
            case nameof(CommonConfEnum.facebookConnectBoxAutoLevel):
                facebookConnectBoxAutoLevels = [.. Integers(value)];
                // Min throws on an empty set, hence the check on the count.
                facebookConnectBoxAutoShowLevelLimit = facebookConnectBoxAutoLevels.Count > 0 ? facebookConnectBoxAutoLevels.Min() : -1;
                break;
            case nameof(mapAutoBoxesOrder): mapAutoBoxesOrder = Integers(value); break;
            // The table counts in milliseconds: 1500 becomes 1.5 seconds.
            case nameof(cameraWaitTime): cameraWaitTime = (float)(value.d * 0.001); break;
            case nameof(dailyBonuesEnableLevel): dailyBonuesEnableLevel = value.i; break;
            case nameof(dailyBonusTimeFirstDayMinutes): dailyBonusTimeFirstDayMinutes = value.i; break;
            case nameof(dailybonusTimeIntervalMinutes): dailybonusTimeIntervalMinutes = value.i; break;
            case nameof(buildTimeCost): buildTimeCost = Integers(value); break;
            case nameof(buildTimeLength): buildTimeLength = Integers(value); break;
            case nameof(VisitingGeneratedRandomNameCount): VisitingGeneratedRandomNameCount = value.i; break;
            case nameof(VisitingGeneratedRandomLockSkinMaxCount): VisitingGeneratedRandomLockSkinMaxCount = value.i; break;
            case nameof(levelEndBonusGold): levelEndBonusGold = value.i; break;
            // Of the store keys only this one is read; Appstore, AmazonMarket and SamsungMarket
            // fall through without effect.
            case nameof(CommonConfEnum.GooglePlay): GameVersion = value.s; break;
            case nameof(FirstPromotionComeOutLevel): FirstPromotionComeOutLevel = value.i; break;
            case nameof(FirstPromotionComeOutDay): FirstPromotionComeOutDay = value.i; break;
            case nameof(FirstPromotionComeOutCoins): FirstPromotionComeOutCoins = value.i; break;
            case nameof(OtherPromotionComeOutLevel): OtherPromotionComeOutLevel = value.i; break;
            case nameof(OtherPromotionComeOutDay): OtherPromotionComeOutDay = value.i; break;
            case nameof(OtherPromotionComeOutCoins): OtherPromotionComeOutCoins = value.i; break;
            case nameof(VideoAdsNewPlayerGroups): VideoAdsNewPlayerGroups = Integers(value); break;
            case nameof(CommonConfEnum.SRVersion_GooglePlay): SRVersion = value.s; break;
        }
    }

    /// <summary>
    /// A null element becomes 0 instead of being dropped, which keeps later elements at their
    /// index; costs and lengths are paired by index. The new list is complete before it is
    /// assigned, so a failure leaves the old one.
    /// </summary>
    static List<int> Integers(WqJSONObject value) => [.. (value.list ?? throw new FormatException("a list is needed")).Select(v => v?.i ?? 0)];

    /// <summary>Coins for finishing at once a build that has so many seconds left: those of the first longer step, else of the last.</summary>
    public static int GetBuildTimeCost(long secondsLeft)
    {
        // Also guards the last line, where Clamp would throw if the upper bound were -1.
        if (secondsLeft <= 0 || buildTimeCost.Count == 0) return 0;
        // The comparison is strict: with steps 60, 300, 900, exactly 60 seconds left falls into
        // step 1, and 59 into step 0. It relies on the ascending order.
        var step = buildTimeLength.FindIndex(length => length > secondsLeft);
        if (step < 0) step = buildTimeLength.Count - 1;
        // The two lists may differ in length. With three steps but costs 5 and 20, step 2 is cut
        // to index 1 and costs 20; without any steps, -1 is raised to 0 and the first cost
        // applies.
        return buildTimeCost[Math.Clamp(step, 0, buildTimeCost.Count - 1)];
    }
}
