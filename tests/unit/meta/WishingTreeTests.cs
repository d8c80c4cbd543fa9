/*
 * Checks which form of the tree and which ribbon a number of taps leads to.
 */
using Brisklume;
using PlayerTests;

namespace MetaTests;

public sealed class WishingTreeTests : PlayerTest
{
    /// <summary>Taps of visitors, the tree's form and its last ribbon.</summary>
    [Theory]
    [InlineData(0, "1:0")]
    [InlineData(49, "1:4")]
    [InlineData(50, "1:5")]
    [InlineData(51, "1:5")]
    [InlineData(99, "1:9")]
    [InlineData(101, "2:0")]
    [InlineData(126, "2:1")]
    [InlineData(200, "")]
    public void A_tree_gets_ribbons(int taps, string expected)
    {
        Reload(("WishingTreeConf", """{"x":{"1":{"MaxTaps":"50","TreeVersion":1,"TapsPerRibbon":10},"2":{"MaxTaps":"100","TreeVersion":1,"TapsPerRibbon":10},"3":{"MaxTaps":"200","TreeVersion":2,"TapsPerRibbon":25}}}"""));
        HouseWishTreeConfig.Current.Init();
        // RibbonOf counts from where the tree's version starts, not its row: 99 gives 99 / 10 = 9,
        // and 126 gives (126 - 100) / 25 = 1. At 200, the last MaxTaps, no row is left.
        var row = HouseWishTreeConfig.Current.GetCurTreeConfigItem(taps);
        Assert.Equal(expected, row == null ? "" : $"{row.treeVersion}:{row.RibbonOf(taps)}");
    }
}
