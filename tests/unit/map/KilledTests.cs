/*
 * Restarts a hurried player's game at awkward moments and checks that the new start holds the same
 * things as before. The first test restarts from inside the condition that Play asks before each
 * step, so one long run can be cut off many times. The other two set something or start a chapter,
 * call Restart and then read User or CutsceneManager again.
 */
using Brisklume;
using TaskStatus = Brisklume.TaskStatus;

namespace MapTests;

/// <summary>A program may be killed in any moment.</summary>
public sealed class KilledTests : HurriedPlayer
{
    static string Owned => $"{User.StarInfo.Star} stars, {User.StarInfo.ReduceCount} for gift {User.StarInfo.GiftIndex}, {User.Cash} coins, " +
                           $"{(User.EnergyStatus.IsUnLimitEnergy ? "many" : "few")} lives, chest {User.dailybonus.dayIndex}, {User.GetTasks(TaskStatus.Finish).Count} done";

    /// <summary>The things that are repaired, and their looks.</summary>
    static HashSet<string> Repaired => [.. MapManager.Current!.MapObjects.Values.OfType<MapEnviromentObject>().Where(static thing => thing.CurrentSkinIndex >= 0).Select(static thing => $"{thing.id} {thing.CurrentSkinIndex}")];

    /// <summary>Killed so many steps after each thing that was paid or given.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(45)]
    [InlineData(200)]
    [InlineData(700)]
    [InlineData(int.MaxValue)]
    public void Nothing_is_lost_and_nothing_given_twice(int after)
    {
        Enter();
        User.StarInfo.AddStar(4, TrackGotSource.PassLevel);
        Step(2);
        var (known, since) = (Owned, 0);
        Play(20000, () =>
        {
            // Counts the steps since the last change, for Play asks this before each one; a change
            // sets it back to 0.
            since = Owned == known ? since + 1 : 0;
            known = Owned;
            // Equal and not "at least", so one change brings one restart; int.MaxValue is out of
            // reach within 20000 steps and leaves the run whole.
            if (since == after)
            {
                var repaired = Repaired;
                Restart();
                Assert.Equal(known, Owned);
                // What was repaired before must still be there with its look, while the new start
                // may show more.
                Assert.Subset(Repaired, repaired);
            }
            return User is { StarInfo.GiftIndex: 1, dailybonus.dayIndex: 2 };
        });
        Assert.Equal("0 stars, 0 for gift 1, 700 coins, many lives, chest 2, 4 done", Owned);
        Assert.Empty(Errors);
    }

    /// <summary>Whatever the player sets is saved at once; when that fails, as with a full disk, a little later.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_is_set_is_saved(bool fails)
    {
        Enter();
        Step(2);
        // A portrait from 1 to 15 that differs from the present one: 3 gives 4, and 15 gives 1.
        var (inTheWay, portrait) = (Path.Combine(Player, "user.db_temp"), User.avataId % 15 + 1);
        // A directory of that name keeps the file from being written.
        if (fails) Directory.CreateDirectory(inTheWay);
        User.SetObjectName("P0", "Ida");
        User.avataId = portrait;
        User.MusicEnabled = false;
        User.AddCompletedTutorialId(777);
        User.GetAward(new("Skin-Mailbox_4-1", TrackGotSource.DailyBonus), TrackGotSource.DailyBonus);
        Step(2);
        Assert.Equal(fails, Errors.Count > 0);
        if (fails)
        {
            Directory.Delete(inTheWay, true);
            // Nothing is set anew here, so the save has to be tried again by itself.
            Step(400);
        }
        Restart();
        Assert.Equal(("Ida", portrait, false, true, true), (User.GetObjectName("P0"), User.avataId, User.MusicEnabled, User.IsCompletedTutorialId(777), User.GetSkinStatus("Mailbox").IsOwnSkin(4)));
        Errors.Clear();
    }

    [Fact]
    public void A_chapter_of_the_story_that_was_cut_off_comes_again_but_only_once()
    {
        const string chapter = "E_EntranceWelcome";
        Enter();
        User.GetTaskInfo("T_EntranceSweepPath").SetStatus(TaskStatus.Finish, true);
        for (var i = 0; i < 2; i++)
        {
            Play(3000, IsOn);
            Assert.True(IsOn());
            if (i == 0) Restart();
        }
        CutsceneManager.Current!.Get(chapter)!.Skip();
        Step(2);
        Restart();
        // Play stops as soon as the chapter is on, so one look afterwards covers all 1500 steps.
        Play(1500, IsOn);
        Assert.False(IsOn());

        static bool IsOn() => CutsceneManager.Current?.Has(chapter) == true;
    }
}
