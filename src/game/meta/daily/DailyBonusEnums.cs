/*
 * Order matters: index 0 is read as fixed days, 1 as cycle.
 */
namespace Brisklume;

public static class DailyBonusEnums
{
    public static readonly string[] fileNames = ["DailyBonusFixed", "DailyBonusCycle"];
}

public enum DailyBonusEnumsFileEnum { DailyBonusFixed, DailyBonusCycle }
