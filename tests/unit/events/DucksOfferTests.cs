/*
 * Follows the two duck gifts from the first offer to the end of the event. ComeHome puts what the
 * player meets on the map into a short string, and Buy pays for the gift that is on offer. The
 * steps build on each other, because each purchase and each day passed decides what the next
 * ComeHome returns.
 */
using Brisklume;

namespace EventTests;

/// <summary>What is for sale while ducklings hide.</summary>
public sealed class DucksOfferTests : EventTest
{
    protected override bool HasPeople => false;

    static PromotionFindDucks Nests => PromotionFindDucks.Instance;
    static string LastShown => Prefs.Get("PromotionFindDucks.LastAutoPopupDate", "");

    static T Open<T>() where T : PopupPanel
    {
        Until(static () => Find() is { IsShowingOrHiding: false });
        return Find()!;

        static T? Find() => UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<T>();
    }

    /// <summary>The picture of the gift that is offered, with a mark if its box opens by itself.</summary>
    static string ComeHome()
    {
        var before = LastShown;
        OrderActionManager.RegisterAction(PromotionManager.Instance);
        Runner.Advance(2.5);
        // A changed date in Prefs is the sign that the box came up by itself. It is closed here,
        // so that it isn't still open at the next visit.
        var shows = LastShown != before;
        if (shows) Open<FindDucksGiftBox>().Close();
        Runner.Advance(1.5);
        return (Nests.IsOpen ? Nests.CurrentGift!.icon : "") + (shows ? "!" : "");
    }

    static void Buy()
    {
        LocalStore.Answer = StoreAnswer.Yes;
        Nests.ShowBox("ClickBtn", false);
        Open<FindDucksGiftBox>().Purchase();
        Open<PurchasePromptBox>().OnContinue();
        Runner.Advance(4);
    }

    [Fact]
    public void First_the_ducklings_nest_is_offered_and_then_the_mothers()
    {
        EnterMapDuring(ActivityType.DailyEvent_Ducks);
        WatchAll();
        Assert.Equal("", ComeHome());
        PlayLevel(won: false);
        Assert.Equal("duck1!", ComeHome());
        // A second visit on the same day shows the gift without its box; a day later the box opens
        // again.
        Assert.Equal("duck1", ComeHome());
        Now = Clock.Now.AddDays(1);
        Assert.Equal("duck1!", ComeHome());
        Buy();
        Assert.Equal("duck2!", ComeHome());
        Buy();
        Assert.Equal("", ComeHome());

        Events.GetController(ActivityType.DailyEvent_Ducks, false)!.Close(true);
        Assert.False(Prefs.Has("PromotionFindDucks.PurchaseState"));
        Assert.Equal(499 + 1199, User.GetPurchaseRMCount(0, int.MaxValue));
        Assert.Empty(Errors);
    }
}
