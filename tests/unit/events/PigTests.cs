/*
 * Checks the savings event, where each coin earned in a level puts ten by and a purchase pays them
 * out. The tests enter the map during the event, let WatchAll deal with what comes up, and fill
 * the pig through WinCoins. Then they read its figures after each level, or go through its boxes
 * to the till. Two bounds rule the amounts: a purchase pays at least 3000, and no more than 6000
 * is saved.
 */
using Brisklume;
using WqKit;

namespace EventTests;

public sealed class PigTests : EventTest
{
    const ActivityType Type = ActivityType.DailyEvent_SaveMoney;

    static SaveMoneyActivityController Pig => SaveMoneyActivityController.Current!;

    /// <summary>The bonus of a won level brings them, some at a time. It isn't over yet.</summary>
    static void WinCoins(params int[] coins)
    {
        Game.CurrLevelStatus = User.LevelStatus;
        Events.OnLevelStart();
        var level = new SceneObject("level").Add<LevelController>();
        foreach (var some in coins) level.Earn(some);
        level.Object.DestroyNow();
    }

    [Fact]
    public void It_saves_ten_coins_for_each_and_pays_within_bounds()
    {
        EnterMapDuring(Type);
        WatchAll();
        Assert.True(IsOffered("Pig/Content"));
        // Each row goes on from the one before: 274 coins add 2740 to 250 and make 2990, one more
        // reaches 3000 and changes the state, and 500 on top of 4500 would make 9500 but stop at
        // 6000. The third value is the sum before this level.
        foreach (var (coins, money, last, state, pays) in new[]
        {
            (25, 250, 0, SaveMoneyState.NotReachMininum, 3000), (274, 2990, 250, SaveMoneyState.NotReachMininum, 3000), (1, 3000, 2990, SaveMoneyState.ReceiveMininumButNotFull, 3000),
            (150, 4500, 3000, SaveMoneyState.ReceiveMininumButNotFull, 4500), (500, 6000, 4500, SaveMoneyState.Full, 6000), (1, 6000, 6000, SaveMoneyState.Full, 6000),
        })
        {
            // Earning in two parts shows that the last sum is kept by level, not by earning; a
            // single coin is split into 0 and 1.
            WinCoins(coins / 3, coins - coins / 3);
            Assert.Equal((money, last, state, pays), (Pig.GetMoney(), Pig.GetLastMoney(), Pig.GetSaveMoneyState(), SaveMoneyActivityController.AwardItems[0].num));
        }
        Assert.Single(Events.TakeLevelRewards());
        Assert.Empty(Errors);
    }

    /// <summary>Too early one is asked first. Then it pays once, and has gone.</summary>
    [Fact]
    public void It_is_broken_once()
    {
        EnterMapDuring(Type);
        WatchAll();
        // 100 coins save 1000, which is below 3000, so Buy asks first. The cash is read after
        // this, to leave the level itself out of the sum.
        WinCoins(100);
        var coins = User.Cash;
        PopupPanelManager.Current!.ShowSaveMoneyActivityBox(false);
        Runner.Advance(1);
        Box<SaveMoneyActivityBox>()!.Buy();
        Runner.Advance(1);
        Box<ConfirmBox>()!.onBtCancel();
        Runner.Advance(1);
        Assert.Null(Box<TillBox>());
        Box<SaveMoneyActivityBox>()!.Buy();
        Runner.Advance(1);
        Assert.Contains("3,000", Box<ConfirmBox>()!.txtMessage.Content);
        Box<ConfirmBox>()!.onBtEnsure();
        Runner.Advance(1);
        Box<TillBox>()!.OnBuy();
        Runner.Advance(1);
        // Nobody misses how it bursts.
        Box<PurchasePromptBox>()!.OnContinue();
        Runner.Advance(1.5);
        Assert.Equal((coins + 3000, ActivityStatus.Closed), (User.Cash, Events.GetActivityStatus(Type)));
        Box<PurchasePromptBox>()!.OnContinue();
        Runner.Advance(4);
        Assert.Null(Box<SaveMoneyActivityBox>());
        Assert.False(IsOffered("Pig/Content"));
        WatchAll();
        Assert.Equal(coins + 3000, User.Cash);
        Assert.Empty(Errors);
    }

    /// <summary>The event ends while the player stands at the till.</summary>
    [Fact]
    public void It_pays_what_it_has_saved_though_it_has_gone_meanwhile()
    {
        EnterMapDuring(Type);
        WatchAll();
        // 500 coins save 5000, past the minimum, so Buy leads straight to the till.
        WinCoins(500);
        var coins = User.Cash;
        PopupPanelManager.Current!.ShowSaveMoneyActivityBox(false);
        AwaitBox<SaveMoneyActivityBox>().Buy();
        var till = AwaitBox<TillBox>();
        Now = Clock.Now.AddDays(6);
        Runner.Advance(3);
        Events.Controllers.Clear();
        till.OnBuy();
        AwaitBox<PurchasePromptBox>();
        Assert.Equal(coins + 5000, User.Cash);
        Assert.Empty(Errors);
    }
}
