/*
 * Checks UserModel.UpdateJson, which brings a save to version 8 in place and takes only the steps
 * that its dataVersion still lacks; a save without that number is treated as the oldest. The first
 * test looks at one key for each case, the second loads a whole old save as a player, and the
 * third covers versions that are newer or can't be read.
 */
using Brisklume;
using WqKit;

namespace PlayerTests;

public sealed class MigrationTests : PlayerTest
{
    /// <summary>What a save of each version becomes.</summary>
    [Theory]
    [InlineData("""{"levelStatus":{"level":12},"starInfo":{"base":3,"variation":4}}""", "starInfo", """{"base":7,"variation":4,"starSpent":5}""")]
    [InlineData("""{"starInfo":{"base":3}}""", "starInfo", """{"base":3,"starSpent":-3}""")]
    [InlineData("""{"props":{"10001":2,"20003":1,"odd":4,"90000":1},"propsVariation":{"20003":2,"20001":5}}""", "props",
        """{"StartProp-Stripe":2,"Prop-ColorBomb":3,"odd":4,"BeachActivityEnergy-None":1,"Prop-Spoon":5}""")]
    [InlineData("""{"offlinelevelLog":{"usedProps":{"20004":1}}}""", "offlinelevelLog", """{"usedProps":{"Prop-Add5Moves":1}}""")]
    [InlineData("""{"offlinelevelLog":{}}""", "offlinelevelLog", "{}")]
    [InlineData("""{"skins":{"Sofa":{"ownSkins":[1]},"Lamp":{"ownSkins":[]}}}""", "skins",
        """{"Sofa":{"ownSkins":[1],"unlockedSkins":[0,1,2]},"Lamp":{"ownSkins":[]}}""")]
    [InlineData("""{"dataVersion":1,"levelStatus":{"playCount":2},"playCountVariation":3}""", "levelStatus", """{"playCount":5}""")]
    [InlineData("""{"dataVersion":1,"cash":100,"cashVariation":-30}""", "cash", "70")]
    [InlineData("""{"dataVersion":1,"props":{"20001":2,"Prop-Spoon":1}}""", "props", """{"Prop-Spoon":1}""")]
    [InlineData("""{"dataVersion":2,"energyStatus":{"lastEnergyTime":1000000}}""", "energyStatus", """{"lastEnergyTime":992800,"lastUnLimitEnergyTime":0}""")]
    [InlineData("""{"dataVersion":2}""", "adsPaid", "true")]
    [InlineData("""{"dataVersion":2,"adsPaid":false}""", "adsPaid", "false")]
    [InlineData("""{"dataVersion":3,"tasksUpdate":{"x":1}}""", "tasksUpdate", "null")]
    [InlineData("""{"dataVersion":4,"tasksUpdate":{"x":1},"curLangCode":"de"}""", "curLangCode", "null")]
    [InlineData("""{"dataVersion":5,"characterInfos":{}}""", "characterInfos",
        """{"updateJson":true,"update_event_json_tag":true,"update_event_correct_tag":true}""")]
    [InlineData("""{"dataVersion":7,"characterInfos":{}}""", "characterInfos", """{"update_event_correct_tag":true}""")]
    [InlineData("""{"dataVersion":5}""", "characterInfos", "null")]
    public void Old_saves_are_brought_up_to_date(string old, string key, string expected)
    {
        // Rows worth tracing: base becomes 3 + 4 = 7 and starSpent is the level less that sum, 12
        // - 7 = 5, or 0 - 3 = -3 without a level. lastEnergyTime goes back by 7200 seconds, from
        // 1000000 to 992800. Where Prop-Spoon exists already, it wins over the old number 20001.
        var (json, language) = (Json(old), LangConfig.Current.CurLangCode);
        Assert.True(UserModel.UpdateJson(json));
        Assert.Equal((8, expected), (json.GetInt("dataVersion", 0), WqJSON.Serialize(json.Get(key), false)));
        // The update drops curLangCode from the save, but called like this it must leave the
        // running language alone.
        Assert.Equal(language, LangConfig.Current.CurLangCode);

        // A second run must change nothing, or sums such as 100 - 30 = 70 could be taken twice.
        var once = WqJSON.Serialize(json, false);
        UserModel.UpdateJson(json);
        Assert.Equal(once, WqJSON.Serialize(json, false));
    }

    [Fact]
    public void A_player_of_the_first_version_has_everything()
    {
        var user = NewPlayer("""
            {"levelStatus":{"level":12,"playCount":1},"playCountVariation":1,"starInfo":{"base":3,"variation":4},"cash":100,"cashVariation":50,
            "props":{"10001":2,"20001":1},"propsVariation":{"20001":2},"skins":{"Sofa":{"ownSkins":[3],"currSkin":3}},
            "energyStatus":{"energy":3,"lastEnergyTime":1714824000},"curLangCode":"de","tasks":{"T_Sweep":{"status":3}}}
            """);
        // Value and variation are summed: 1 + 1 plays, 3 + 4 stars, 100 + 50 coins and, below, 1 +
        // 2 spoons.
        Assert.Equal((12, 2, 7, 5, 150), (user.LevelStatus.Level, user.LevelStatus.PlayCount, user.StarInfo.Star, user.StarInfo.StarSpent, user.Cash));
        Assert.Equal((2, 3), (user.GetStartProp(StartPropType.Stripe), user.GetProp(PropsType.Spoon)));
        Assert.Equal((3, false), (user.GetSkinStatus("Sofa").CurrSkin, user.IsLockSkin("Sofa", 0)));
        // Loading the player, unlike the bare update above, does set the language from the save.
        Assert.Equal((true, true, "de"), (user.adsPaid, user.IsActive("T_Sweep"), LangConfig.Current.CurLangCode));
        user.EnergyStatus.RecoverLife(false);
        Assert.Equal((3, 1800), (user.EnergyStatus.Energy, user.EnergyStatus.lastEnergyCount));
    }

    /// <summary>A newer save, or one that doesn't say what it is, is not changed by old updates.</summary>
    [Theory]
    [InlineData("""{"dataVersion":9,"curLangCode":"de"}""", true, 9)]
    [InlineData("""{"dataVersion":"many","cash":5,"cashVariation":5}""", false, 8)]
    public void Updates_run_only_on_old_saves(string save, bool whole, int version)
    {
        var json = Json(save);
        Assert.Equal(whole, UserModel.UpdateJson(json, true));
        // Version 9 is left as it is. The unreadable one is stamped 8 without the steps being run,
        // so its cash stays 5 and isn't summed to 10.
        Assert.Equal(version, json.GetInt("dataVersion", 0));
        Assert.Equal(whole ? -1 : 5, json.GetInt("cash", -1));
    }
}
