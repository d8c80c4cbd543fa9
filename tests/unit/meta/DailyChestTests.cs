/*
 * Checks when the daily chest opens and what it holds, with two small reward tables in place of
 * the game's own. The constructor loads the tables before a test makes its player; a test then
 * sets Now and calls Open, which checks, claims and returns the content as text. The chest's state
 * lives in the player, so passing Text(user) to NewPlayer acts as a restart.
 */
using Brisklume;
using PlayerTests;

namespace MetaTests;

public sealed class DailyChestTests : PlayerTest
{
    /// <summary>
    /// These rewards are for the first two days only; from the third chest on the cycle below takes
    /// over, at its own third day.
    /// </summary>
    const string Fixed = """{"x":{"1":{"DayIndex":1,"Reward":[{"type":5,"num":100}]},"2":{"DayIndex":2,"Reward":[{"type":2,"subType":"Spoon","num":1}]}}}""";
    /// <summary>
    /// Day 4 has two rows. The one with weight 0 must not be drawn, so the chest holds 4 and not 9.
    /// </summary>
    const string Round = """
        {"x":{"1":{"DayIndex":1,"Reward":[{"type":5,"num":1}]},"2":{"DayIndex":2,"Reward":[{"type":5,"num":2}]},"3":{"DayIndex":3,"Reward":[{"type":5,"num":3}]},
        "4":{"DayIndex":4,"Weight":0,"Reward":[{"type":5,"num":9}]},"4b":{"DayIndex":4,"Weight":2,"Reward":[{"type":5,"num":4}]},"5":{"DayIndex":5,"Reward":[{"type":5,"num":5}]}}}
        """;

    static VuzDailyBonusModel Chest => GameManager.Instance!.User!.dailybonus;

    public DailyChestTests()
    {
        Reload(("DailyBonusFixed", Fixed), ("DailyBonusCycle", Round));
        VuzDailyBonusConfig.Init();
        CommonConfig.dailyBonuesEnableLevel = 1;
    }

    /// <summary>What today's chest held, taken as the box does it.</summary>
    static string Open()
    {
        if (!Chest.Check()) return "-";
        var rewards = VuzDailyBonusConfig.Current.GetAwardAtDay(Chest.dayIndex)!.awailableItems.ToList();
        // The days before have shown it.
        var promised = VuzDailyBonusConfig.Current.GetCertainAward(Chest.dayIndex)!;
        // The chest may hold more than was promised, but not less: the same type and subtype, with
        // at least the same number.
        Assert.Contains(rewards, award => award.type == promised.type && Equals(award.subType, promised.subType) && award.num >= promised.num);
        Chest.Claim(rewards);
        return string.Join('+', rewards.Select(static award => award.type == SysteItemType.Diamond ? $"{award.num}" : $"{award.subType}"));
    }

    /// <summary>Each day is looked at twice, and the game starts anew in between.</summary>
    [Fact]
    public void Thirty_days_bring_thirty_chests()
    {
        var user = NewPlayer();
        var got = new List<string>();
        for (var day = 0; day < 30; day++)
        {
            // Even days are looked at one hour after noon and odd days ten hours after, so the
            // gaps alternate between 33 and 15 hours. A rule of 24 hours between chests would fail
            // here.
            Now = Noon.AddDays(day).AddHours(1 + day % 2 * 9);
            got.Add(Open());
            Assert.Equal("-", Open());
            user = NewPlayer(Text(user));
        }
        Assert.Equal("100 Spoon 3 4 5 1 2 3 4 5", string.Join(' ', got[..10]));
        Assert.Equal((30, 31), (got.Count(static what => what != "-"), Chest.dayIndex));
        // After thirty chests the index is 31, the first day of the cycle again. Days 1 and 2 must
        // now show 1 and 2 from the cycle, not the 100 and the Spoon.
        Assert.Equal([1, 2, 3, 4, 5], Enumerable.Range(1, 5).Select(static day => Chest.GetReward(day)![0].num));
    }

    /// <summary>Hours from the first chest, and whether there is another one.</summary>
    [Theory]
    [InlineData("14- 15+ 20-", "the day turns at three")]
    [InlineData("-48- 0- 15+", "a clock that was set back gives nothing, and takes nothing")]
    [InlineData("24+ 0- 12- 39+", "nothing twice after a look at tomorrow")]
    [InlineData("9000+ 48- 72+ 96+", "a year ahead by mistake")]
    [InlineData("9000+ 9024+ 0- 15- 39- 63+ 87+", "nothing twice after a look at next year")]
    public void A_chest_a_day(string looks, string why)
    {
        NewPlayer();
        Now = Noon.AddMinutes(1);
        Assert.Equal("100", Open());
        foreach (var look in looks.Split(' '))
        {
            Now = Noon.AddHours(int.Parse(look[..^1]));
            // The last character is the expectation and the rest the hours: "15+" is 15 hours
            // after noon, three at night, with a chest due. Open also claims, so each look builds
            // on the ones before.
            Assert.True(look[^1] == '+' == (Open() != "-"), $"{why}: {look}");
        }
    }

    /// <summary>The game was installed while the clock was a year ahead.</summary>
    [Fact]
    public void A_wrong_clock_at_the_first_start_puts_nothing_off()
    {
        Now = Noon.AddYears(1);
        var user = NewPlayer();
        Now = Noon;
        // The player is loaded again from his save with the clock set right, so a date from next
        // year is still in it.
        NewPlayer(Text(user));
        Now = Noon.AddMinutes(1);
        Assert.Equal("100", Open());
    }

    [Fact]
    public void The_first_chest_waits_for_its_level_and_its_time()
    {
        (CommonConfig.dailyBonuesEnableLevel, CommonConfig.dailyBonusTimeFirstDayMinutes) = (5, 0);
        NewPlayer();
        Assert.False(Chest.Check());
        (CommonConfig.dailyBonuesEnableLevel, CommonConfig.dailyBonusTimeFirstDayMinutes) = (1, 60);
        // The same player is checked after the settings change, so level and wait are read at each
        // check. With a wait of 60 minutes, 50 are too few and 61 enough.
        Now = Noon.AddMinutes(50);
        Assert.False(Chest.Check());
        Now = Noon.AddMinutes(61);
        Assert.True(Chest.Check());
    }
}
