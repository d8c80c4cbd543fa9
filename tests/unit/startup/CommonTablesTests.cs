/*
 * Checks how the common settings and the forbidden words behave once read, and what a build costs
 * by its length. Tests that read a table write it into the pack of group 0 and open the packs
 * before they call Init, which takes its rows from there. Settings land in static members of
 * CommonConfig, so the tests assign their own starting values first.
 */
using Brisklume;

namespace StartupTests;

public class CommonTablesTests : ConfigTest
{
    [Fact]
    public void OneWrongSettingCostsOnlyItself()
    {
        Write(0, ("CommonConf", """
            {"x":{"energyMax":{"value":"many"},"cameraWaitTime":{"value":1500},"buildTimeLength":{"value":5},"GooglePlay":{"value":"1.2"},
            "facebookConnectBoxAutoLevel":{"value":[30,12,45]},"unknown":{"value":1},"initCash":{}},"y":{"initCash":{"value":7}}}
            """));
        Assert.Null(Config.OpenPacks());
        (CommonConfig.energyMax, CommonConfig.initCash) = (5, 3);
        CommonConfig.Instance.Init();
        // energyMax and initCash keep the 5 and 3 set above, since "many" is no number and {} has
        // no value. 1500 becomes 1.5, and the 7 in the second object, y, is ignored.
        Assert.Equal((5, 1.5f, "1.2", 3), (CommonConfig.energyMax, CommonConfig.cameraWaitTime, CommonConfig.GameVersion, CommonConfig.initCash));
        Assert.Equal([12, 30, 45], CommonConfig.facebookConnectBoxAutoLevels.Order());
        // The limit is the smallest of 30, 12 and 45, not the first.
        Assert.Equal(12, CommonConfig.facebookConnectBoxAutoShowLevelLimit);
        Assert.Contains("CommonConfig::Init: Config should has only one object.", Errors);
        Assert.Equal(3, Errors.Count);
    }

    [Fact]
    public void TheFirstLongerStepTellsWhatABuildCosts()
    {
        (CommonConfig.buildTimeLength, CommonConfig.buildTimeCost) = ([60, 600, 3600], [1, 5, 20]);
        // A step must be longer than the time, not equal: 60 costs the 5 of step 600. From 3600 on
        // no step is longer and the last cost holds; zero or less is free.
        Assert.Equal([0, 0, 1, 5, 5, 20, 20], new long[] { -5, 0, 30, 60, 599, 3600, long.MaxValue }.Select(CommonConfig.GetBuildTimeCost));
    }

    [Theory]
    [InlineData("Sinbad", false, true)]
    [InlineData("so BAD", false, false)]
    [InlineData("bad_9", false, false)]
    [InlineData("Anna", true, true)]
    [InlineData("mein Übel!", false, false)]
    [InlineData("a.b", false, false)]
    [InlineData("axb", true, true)]
    [InlineData("", true, true)]
    public void NamesWithForbiddenWordsAreReplaced(string name, bool kept, bool keptWithBounds)
    {
        // Words are taken literally, so "a.b" doesn't forbid "axb"; the empty word forbids
        // nothing, and the row that is a bare 7 is passed over. With bounds "Sinbad" is kept, but
        // the underscore in "bad_9" ends a word.
        Write(0, ("SwearWords", """{"x":{"1":{"EN":"Bad","DE":"ÜBEL"},"2":{"EN":"a.b"},"3":{"EN":""},"4":7}}"""));
        Assert.Null(Config.OpenPacks());
        var filter = SwearWordsConfig.Current;
        filter.Init();
        Assert.Equal(kept ? name : filter.NameFilter_Replace, filter.SwearWordsFilter(name));
        Assert.Equal(keptWithBounds ? name : filter.NameFilter_Replace, filter.SwearWordsFilter_beta(name));
    }
}
