/*
 * Checks how the booster table is read: rows are written as a PropConf table and opened as packs,
 * then PropConfig.Init has to run before PropConfig.Current is asked.
 */
using Brisklume;

namespace LevelPlayTests;

public sealed class PropConfigTests : StartupTests.ConfigTest
{
    [Fact]
    public void Boosters_open_with_their_level_and_the_first_row_counts()
    {
        Write(0, ("PropConf", """
            {"x":{"a":{"id":1,"type":1,"num":3,"price":90,"unlockLv":5,"initNum":2},"b":{"id":1,"type":1,"num":9,"price":1,"unlockLv":1,"initNum":9},
            "c":{"id":1,"type":2,"num":1,"price":10,"unlockLv":1,"initNum":3},"d":{"id":2,"type":2,"num":1,"price":10,"unlockLv":0,"initNum":0}}}
            """));
        Assert.Null(Config.OpenPacks());
        PropConfig.Init();
        var boosters = PropConfig.Current;
        Assert.Equal(new PropItem(1, 1, 3, 90, 5, 2), boosters.GetPropItemByEnum(StartPropType.Stripe));
        // The level passed in is one below the level that opens the booster: unlockLv 5 is closed
        // at 3 and open at 4, and unlockLv 1 is open at 0.
        Assert.Equal((false, true), (boosters.IsPropUnlock(StartPropType.Stripe, 3), boosters.IsPropUnlock(StartPropType.Stripe, 4)));
        Assert.Equal((true, false), (boosters.IsPropUnlock(PropsType.Spoon, 0), boosters.IsPropUnlock(PropsType.Cross, 999)));
        Assert.Equal((3, 0, 0), (boosters.GetPropInitNum(PropsType.Spoon), boosters.GetPropInitNum(PropsType.Add5Moves), boosters.GetPropInitNum(ElementColor.Red)));
    }
}
