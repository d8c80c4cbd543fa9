/*
 * Checks how gifts turn into looks, and how the gifts for stars keep pace with the tasks.
 * User.Unwrap decides what a surprise becomes and User.GetAward hands it over, in this order, so
 * later surprises depend on what was given before. The first two tests work on the user's data
 * alone, while the last one plays the task view and its bar on the map.
 */
using Brisklume;
using StartupTests;
using TaskStatus = Brisklume.TaskStatus;

namespace MetaTests;

/// <summary>Looks that only gifts bring.</summary>
public sealed class GiftTests : LaunchTest
{
    static void Finish(string task) => User.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);

    /// <summary>As they are unwrapped, and given.</summary>
    static string Take(params string[] gift)
    {
        var awards = User.Unwrap(gift.Select(static code => new SystemAwardItem(code, TrackGotSource.Cheat)));
        User.GetAward(awards);
        return string.Join(' ', awards.Select(static award => award.type == SysteItemType.Skin ? award.subType : award.num));
    }

    [Fact]
    public void A_surprise_is_always_something_new_for_a_thing_that_stands()
    {
        Launch();
        const string coins = "Diamond-0-100", surprise = "Skin-Surprise-1";
        // Nothing has been built that a look could be for, so the surprise becomes 200 coins, and
        // these are joined with the other 100 into one award.
        Assert.Equal("300", Take(coins, surprise));
        Finish("T_EntranceFixBench");
        Finish("T_EntranceGreetVisitor");
        User.GetSkinStatus("Mailbox").GotSkin(4, TrackGotSource.Cheat, false);
        // The mailbox already has its look, which leaves one for the bench. One of the two
        // surprises brings it and the other turns into 200 coins.
        Assert.Equal("300 YardBench_4", Take(coins, surprise, surprise));
        Assert.Equal((true, true, false), (User.GetSkinStatus("YardBench").IsOwnSkin(4), User.GetSkinStatus("YardBench").HasNewSkins, User.IsLockSkin("YardBench", 4)));
        Assert.Equal("300", Take(surprise, coins));
        Assert.Empty(Errors);
    }

    /// <summary>Whoever opens every fifth chest and frees the castles meanwhile finds something new in each, too.</summary>
    [Fact]
    public void Every_third_gift_for_stars_holds_a_look_and_the_last_one_is_full_with_the_last_task()
    {
        Launch();
        var (stars, chests, opened, looks) = (User.StarInfo, 0, new List<bool>(), new List<string>());
        foreach (var task in TaskConfig.Current.items.Values)
        {
            stars.ReduceStar(task.starCost, UseStarSourceType.Task);
            Finish(task.id);
            // The gift is read anew in each round, because GetGift moves on to the next one. One
            // task may fill several gifts, or none.
            for (GiftListItem gift; stars.ReduceCount >= (gift = GiftListConfig.Current.GetItem(stars.GiftIndex)!).star; stars.GetGift(gift.star)) opened.Add(Open(gift.awardItems));
            // One chest for each 25 stars spent: at 50 the quotient 2 exceeds the 1 chest opened
            // so far. The second condition is always true and is there to count.
            if (stars.StarSpent / 25 > chests && chests++ >= 0) Assert.True(Open(VuzDailyBonusConfig.Current.GetAwardAtDay(VuzDailyBonusModel.CYCLE_COUNT)!.awailableItems));
            if (task.id == "T_BathroomMoveFrog") Assert.All(Enumerable.Range(0, 3), castle => Assert.True(Open(BeachActivityConfig.Current.GetAwards(castle))));
        }
        Assert.Equal(Enumerable.Range(1, 12).Select(static gift => gift % 3 == 0), opened);
        // No stars are left over, so the last task filled the last gift exactly, and no look came
        // twice.
        Assert.Equal((0, looks.Count), (stars.ReduceCount, looks.Distinct().Count()));

        bool Open(IEnumerable<SystemAwardItem> gift)
        {
            var awards = User.Unwrap(gift);
            User.GetAward(awards);
            // OfType drops awards whose subtype is missing or isn't a string, so coins don't count
            // as repeated looks.
            looks.AddRange(awards.Select(static award => award.subType).OfType<string>());
            return awards.Exists(static award => award.type == SysteItemType.Skin);
        }
    }

    /// <summary>The bar above the tasks goes with its last gift, and comes back when there is something to do again.</summary>
    [Fact]
    public void Stars_are_counted_as_long_as_there_is_something_to_spend_them_on()
    {
        Launch();
        User.SetEventIsPlayed("Arrival");
        foreach (var task in TaskConfig.Current.items.Keys) Finish(task);
        (User.StarInfo.GiftIndex, User.StarInfo.ReduceCount) = (11, GiftListConfig.Current.GetItem(11)!.star);
        PressPlay();
        VuzEnvController.current!.Status = VuzEnvStatus.Task;
        Until(static () => Box<OpenGiftView>() != null);
        Until(static () =>
        {
            // The gift takes a changing number of clicks, so the stage is clicked whenever it is
            // offered until the box is gone.
            if (IsOffered("OpenGiftView/Stage")) Click("OpenGiftView/Stage");
            return Box<OpenGiftView>() == null;
        });
        AssertBar(false);
        Reopen();
        AssertBar(false);
        User.GetTaskInfo("T_EntranceFixBench").SetStatus(TaskStatus.Active, false);
        Reopen();
        AssertBar(true);
        Assert.Empty(Errors);

        static void Reopen()
        {
            PressBack();
            Until(static () => VuzEnvController.current!.Status == VuzEnvStatus.Normal);
            VuzEnvController.current!.Status = VuzEnvStatus.Task;
        }

        static void AssertBar(bool shown)
        {
            Runner.Advance(2);
            // The status is checked along with the bar, as a closed task view would hide the bar
            // as well.
            Assert.Equal((VuzEnvStatus.Task, shown), (VuzEnvController.current!.Status, Scenes.FindComponent<MapUIGift>()!.text.Object.Active));
        }
    }
}
