/*
 * Runs offers tied to events through their life: shown, opened by themselves, bought and gone.
 * ComeHome and Buy take the offer as an argument, so the same steps serve the ducks, the gift card
 * and the season's gift. Begin starts a sale on top of the event chosen by EnterMapDuring, and the
 * level set afterwards decides how the season's gift presents itself.
 */
using Brisklume;

namespace EventTests;

/// <summary>What is for sale as long as an event is on.</summary>
public sealed class EventOfferTests : EventTest
{
    protected override bool HasPeople => false;

    /// <summary>
    /// Joins the dates of two offers, so a change in either one tells ComeHome that a box came up
    /// by itself.
    /// </summary>
    static string LastShown => Prefs.Get("PromotionFindDucks.LastAutoPopupDate", "") + Prefs.Get("PromotionFeature.LastAutoPopupDate", "");

    /// <summary>The picture of the gift that is offered, with a mark if its box opens by itself.</summary>
    static string ComeHome(Promotion offer)
    {
        var before = LastShown;
        OrderActionManager.RegisterAction(PromotionManager.Instance);
        Runner.Advance(2.5);
        var shows = LastShown != before;
        // Waits for the box that has announced itself and closes it, so that the next visit starts
        // with a clear map.
        if (shows) AwaitBox<GiftBox>().Close();
        Runner.Advance(1.5);
        return (offer.IsOpen ? offer.CurrentGift!.icon : "") + (shows ? "!" : "");
    }

    static void Buy(Promotion offer)
    {
        LocalStore.Answer = StoreAnswer.Yes;
        // Opens the box as a click on its button would, buys, and closes the prompt that follows.
        // The store's answer has to be set before.
        offer.ShowBox("ClickBtn", false);
        AwaitBox<GiftBox>().Purchase();
        AwaitBox<PurchasePromptBox>().OnContinue();
        Runner.Advance(4);
    }

    [Fact]
    public void First_the_ducklings_nest_is_offered_and_then_the_mothers()
    {
        EnterMapDuring(ActivityType.DailyEvent_Ducks);
        WatchAll();
        Assert.Equal("", ComeHome(PromotionFindDucks.Instance));
        PlayLevel(won: false);
        Assert.Equal("duck1!", ComeHome(PromotionFindDucks.Instance));
        Assert.Equal("duck1", ComeHome(PromotionFindDucks.Instance));
        // On the next day he isn't welcomed with what he has closed already.
        Now = Clock.Now.AddDays(1);
        Assert.Equal("duck1", ComeHome(PromotionFindDucks.Instance));
        // A new day alone isn't enough for the box to open; the player must also come out of a
        // level. The gift itself is on offer either way.
        Game.LastSceneType = SceneType.LevelScene;
        Assert.Equal("duck1!", ComeHome(PromotionFindDucks.Instance));
        Buy(PromotionFindDucks.Instance);
        // The second gift opens its box on the same day, although the first has already done so.
        Assert.Equal("duck2!", ComeHome(PromotionFindDucks.Instance));
        Buy(PromotionFindDucks.Instance);
        Assert.Equal("", ComeHome(PromotionFindDucks.Instance));

        Events.GetController(ActivityType.DailyEvent_Ducks, false)!.Close(true);
        Assert.False(Prefs.Has("PromotionFindDucks.PurchaseState"));
        Assert.Equal(499 + 1199, User.GetPurchaseRMCount(0, int.MaxValue));
        Assert.Empty(Errors);
    }

    void Begin(ActivityType sale)
    {
        var now = Clock.Now.ToUnixTimeSeconds();
        // The sale began 10 seconds ago, so it is on as soon as it is read. In this kind of string
        // single braces belong to the JSON and double ones insert a value.
        Events.UpdateActivitiesInfo(WqKit.WqJSON.Deserialize($$"""[{"activityID":9,"type":"{{sale}}","startAt":{{now - 10}},"endAt":{{now + 99999}},"duration":-1}]""", true));
    }

    /// <summary>It waits at the side of the map until the player asks for it, and the card itself comes by mail.</summary>
    [Fact]
    public void A_gift_card_comes_in_a_letter()
    {
        EnterMapDuring(ActivityType.DailyEvent_Balloon_A);
        WatchAll();
        Begin(ActivityType.feature_promotion_amazon);
        User.LevelStatus.Reset(30);
        // No mark here: the card is on offer, but neither date has changed.
        Assert.Equal("giftcard", ComeHome(PromotionAmazonGift.Instance));
        Buy(PromotionAmazonGift.Instance);
        // The letter must be there, with 1100 in it, before the alert is confirmed.
        Assert.Equal(1100, MailManager.current.GetMailData(PromotionAmazonGift.Letter)?.systemAwardItem?.num);
        AwaitBox<Alert>().onBtEnsure();
        Runner.Advance(2);
        Assert.Equal("", ComeHome(PromotionAmazonGift.Instance));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_season_has_one_gift_for_those_who_know_the_game()
    {
        EnterMapDuring(ActivityType.DailyEvent_Balloon_A);
        WatchAll();
        Begin(ActivityType.Apple_Feature_0801);
        // At level 12 the gift is offered quietly, at level 30 its box opens by itself. Once
        // bought it is gone, and no second gift follows as with the ducks.
        User.LevelStatus.Reset(12);
        Assert.Equal("treasurechest2", ComeHome(PromotionFeature.Instance));
        User.LevelStatus.Reset(30);
        Assert.Equal("treasurechest2!", ComeHome(PromotionFeature.Instance));
        Buy(PromotionFeature.Instance);
        Assert.Equal("", ComeHome(PromotionFeature.Instance));
    }
}
