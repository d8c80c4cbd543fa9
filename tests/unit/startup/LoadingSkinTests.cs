/*
 * Checks when entering a level gives the loading screen another skin, judged by the level's plays
 * and seconds and by the stored skin and change counter. The test sets these, enters the level and
 * compares, then returns to the map, which must leave both alone.
 */
namespace StartupTests;

/// <summary>The loading screen has a look of its own for each player, which changes with the hours played.</summary>
public sealed class LoadingSkinTests : LaunchTest
{
    /// <summary>
    /// The counter follows spans of 72000 s, rounded up: 150000 s are 2.08 spans and give 3, while
    /// 101 spans give 1 again.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 2, 5, false, 1)]
    [InlineData(3, 5000, 2, 1, true, 1)]
    [InlineData(3, 5000, -1, 1, false, 1)]
    [InlineData(3, 150000, 2, 1, false, 3)]
    [InlineData(3, 99 * 72000, 2, 1, false, 99)]
    [InlineData(3, 101 * 72000, 2, 1, false, 1)]
    public void A_level_keeps_it_for_twenty_hours(int plays, long seconds, int skin, int changes, bool kept, int changesAfter)
    {
        EnterMap();
        var (record, status) = (Game.User!.LevelStatus, Game.User.loadingTipsStatus);
        (record.PlayCount, record.PlayTime) = (plays, seconds);
        (status.SkinIndex, status.SkinChangedTimes) = (skin, changes);
        Game.GotoLevelScene(record.Level);
        Assert.Equal((kept, changesAfter), (status.SkinIndex == skin, status.SkinChangedTimes));
        Assert.InRange(status.SkinIndex, 1, 4);

        Until(() => !Game.HasLoadingScene);
        (skin, status.SkinChangedTimes) = (status.SkinIndex, 0);
        Game.GotoMapScene();
        Assert.Equal((skin, 0), (status.SkinIndex, status.SkinChangedTimes));
    }
}
