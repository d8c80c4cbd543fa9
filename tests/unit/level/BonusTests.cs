/*
 * Feeds BonusDataManager a small configuration and plays through its bonus levels, checking when
 * they open, that none repeats and which birds they bring.
 */
using Brisklume;
using PlayerTests;

namespace LevelPlayTests;

public class BonusTests : PlayerTest
{
    static BonusDataManager Bonus => BonusDataManager.Instance;

    [Fact]
    public void Bonus_levels_follow_the_last_main_level_and_each_brings_a_bird()
    {
        // Dodo is not a known bird. With weight 90 against 1 it would almost surely be drawn if it
        // weren't left out after the error.
        Write(0, ("levels", """{"levels":[{"id":1},{"id":100001},{"id":100002},{"id":100003}]}"""),
            ("BirdsWeights", """{"x":{"1":{"BirdsName":"peacock","Weights":1},"2":{"BirdsName":"Dodo","Weights":90}}}"""));
        Assert.Null(Config.OpenPacks());
        foreach (var (reader, read) in Config.Tables())
            if (reader is "levels" or nameof(BonusDataManager)) read();
        Assert.Contains(Errors, static error => error.Contains("Dodo"));
        Errors.Clear();

        var user = NewPlayer();
        Assert.False(Bonus.isBonus);
        // One level past the last main one opens the bonus.
        user.LevelStatus.Reset(LevelSetConfig.MaxOpenedLevel + 1);
        Assert.True(Bonus.isBonus);
        var played = new HashSet<int>();
        for (var i = 0; i < 3; i++)
        {
            var level = Bonus.GetBonusLevel();
            // Asking again gives the same level until it is passed.
            Assert.Equal((level, level), (Bonus.GetBonusLevel(), Bonus.levelStatus!.Level));
            played.Add(level);
            Bonus.PassBonusLevel(level);
            // Passing a level twice counts once: three birds in the end, not six.
            Bonus.PassBonusLevel(level);
        }
        Assert.Equal([100001, 100002, 100003], played.Order());
        Assert.Equal([BirdType.Peacock, BirdType.Peacock, BirdType.Peacock], Bonus.BonusBirds);
        Assert.Empty(Errors);
    }
}
