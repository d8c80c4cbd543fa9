/*
 * Membership is set and then fixed by ScientificRevenueManager.Init, after which the tests buy,
 * spend or look at offers and compare prices and reports. The reports to the pricing service are
 * read from the written events, which Reports gathers after ending the run. Members get walls and
 * offers from the service, others the usual shop and no reports. LocalPricingService is also tried
 * alone, over many sessions, for sensible prices.
 */
using Brisklume;

namespace ServiceTests;

/// <summary>Players for whom a service sets the prices, and all others.</summary>
public sealed class PricingTests : ShopTest
{
    static PromotionDaily Daily => PromotionDaily.Instance;

    static void Begin(bool member)
    {
        // Must come before Init: a membership that is set afterwards doesn't count until the next
        // start.
        ScientificRevenueManager.SetIfSrUser(member);
        ScientificRevenueManager.Init();
    }

    /// <summary>What the service was told, in its order.</summary>
    static string[] Reports()
    {
        // Quitting comes first because it adds the closing "stop" to the reports. The run is over
        // after this call, so what a test does in the game has to come before it.
        Runner.Quit();
        // Joins v2 to v5 and leaves out empty ones, which gives lines such as "increase Coins 10
        // Win".
        return [.. Written().Where(static json => json.GetString("action", "") == "pricing")
            .Select(static json => string.Join(' ', Enumerable.Range(2, 4).Select(i => json.GetString($"v{i}", "")).Where(static value => value != "")))];
    }

    /// <summary>A maker decides before the server does, and what comes while the player is at home counts from the next start on.</summary>
    [Theory]
    [InlineData(-1, false)]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void Who_takes_part_is_settled_before_the_player_comes_home(int cheat, bool member)
    {
        Runner.Advance(1);
        Prefs.Set(ScientificRevenueManager.CheatMembership, cheat);
        GameServerHelper.Instance!.GetIfSrUser(Device.Id);
        // Gives the server's answer time to arrive before Init settles the matter. Of the three
        // cheats, 1 alone makes a member.
        Runner.Advance(1);
        // The shop is never empty, however little the service has.
        Assert.Equal(DiamondPayConfig.Current.diamondPayItems, new DiamondShopBoxInfo(PaySourceVia.UserBar, null, null, "Coins").shopItemList);
        ScientificRevenueManager.Init();
        Assert.Equal((member, member ? 6 : 0), (ScientificRevenueManager.isSrUser, ScientificRevenueManager.GetPayMentList("Coins").Count));

        ScientificRevenueManager.SetIfSrUser(!member);
        // The opposite is told after Init, so the running game keeps its answer and the one after
        // Reset takes the new one.
        Assert.Equal(member, ScientificRevenueManager.isSrUser);
        Runner.Reset();
        Assert.Equal(!member, ScientificRevenueManager.isSrUser);
    }

    [Fact]
    public void The_service_hears_what_a_player_gains_and_spends()
    {
        Begin(member: true);
        User.AddCash(10, TrackGotSource.LevelReward);
        // Equal gains are reported one by one, not as a sum of 20.
        User.AddCash(10, TrackGotSource.LevelReward);
        User.AddProp(PropsType.Spoon, 2, TrackGotSource.DailyBonus);
        // Coins from a purchase must not show up as an increase; the exact list below has no line
        // for these 1000.
        User.AddCash(1000, TrackGotSource.IAP);
        User.ReduceCash(90, UseCashSourceType.AddFiveMoves);
        User.EnergyStatus.ReduceEnergy(1);
        var reports = Reports();
        Assert.Equal("start en-US 1 0", reports[0]);
        Assert.Contains("fact Level 0", reports);
        Assert.Contains("balance Coins 500", reports);
        // Skips what comes before the first increase, then compares everything up to "stop", so an
        // additional report would fail as well.
        Assert.Equal("increase Coins 10 Win, increase Coins 10 Win, increase Prop-Spoon 2 Gift, decrease Coins 90 AddFiveMoves, decrease Energys 1 PassLevel, stop",
            string.Join(", ", reports.SkipWhile(static report => !report.StartsWith("increase", StringComparison.Ordinal))));
    }

    [Fact]
    public void Nothing_is_told_of_anybody_else()
    {
        Begin(member: false);
        User.ReduceCash(90, UseCashSourceType.AddFiveMoves);
        BuyCoins();
        // The usual price holds here, while a member pays 3.99 for the coins he buys through the
        // same BuyCoins.
        Assert.Equal("$4.99", WqPurchaseManager.Instance!.PriceStringOfItem(DiamondPayConfig.Current.diamondPayItems[1].iapId));
        Assert.Empty(Reports());
    }

    /// <summary>The shop sells what stands on the wall, and it reaches the player also when he takes part no more after the program was killed.</summary>
    [Fact]
    public void A_member_buys_at_prices_of_his_own()
    {
        Begin(member: true);
        BuyCoins();
        Box<TillBox>().OnBuy();
        Runner.Advance(1.5);
        Box<PurchasePromptBox>().OnContinue();
        Runner.Advance(5);
        // 500 coins at the start and 2700 bought make 3200; the 399 are cents.
        Assert.Equal((3200, 399), (User.Cash, User.GetPurchaseRMCount(0, int.MaxValue)));

        // From here on the sale isn't settled in this run, so the second "buys" below has neither
        // "closed" nor "bought" after it.
        LocalStore.Answer = StoreAnswer.YesAfterRestart;
        BuyCoins();
        Game.SaveData();
        // The filter asks for "bu" and "bought" rather than a mere b, which would let "balance"
        // through.
        Assert.Equal("viewed Coins UserBar, buys com.quenlark.brisklume.sr_01_3 Coins, closed, bought com.quenlark.brisklume.sr_01_3 3.99 USD, viewed Coins UserBar, buys com.quenlark.brisklume.sr_01_3 Coins",
            string.Join(", ", Reports().Where(static report => report[0] is 'v' or 'c' || report.StartsWith("bu", StringComparison.Ordinal) || report.StartsWith("bought", StringComparison.Ordinal))));
        using var next = new NextRun(Folders.Data);
        // The second purchase arrives once in the next run: 3200 + 2700 = 5900 coins, and 2 × 399
        // = 798 cents.
        Assert.Equal((5900, 798, false), (next.Coins, next.Bought, next.HasMore));
        Assert.Empty(next.Errors);
    }

    /// <summary>Whatever the sample draws, it says nothing foolish about prices.</summary>
    [Fact]
    public void Every_crossed_out_price_is_above_the_price()
    {
        var service = new LocalPricingService();
        for (var session = 0; session < 50; session++)
        {
            // Each start is a new session, so the prices are checked over 50 of them.
            service.Start(new("", "en-US", true, 0));
            foreach (var (wall, products) in new[] { ("Coins", 6), ("DailyPromo", 1), ("NewNeighborDeal", 1), ("unknown", 0) })
            {
                var slots = service.GetSlots(wall);
                Assert.Equal(products, slots.Count);
                // A price of 2.00 may be crossed out at 2.40 to 5.60. The unknown wall has no
                // slots and passes with nothing to compare.
                Assert.All(slots, static slot => Assert.InRange(slot.baseOriginalPrice / slot.basePrice, 1.2, 2.8));
                // Where a wall has several products, two carry a badge, "1" before "2"; a single
                // product has none.
                Assert.Equal(products > 1 ? "1 2" : "", string.Join(' ', slots.Select(static slot => slot.badge).Where(static badge => badge != "")));
            }
        }
    }

    /// <summary>The first offer is one for new neighbours, and those after it change from day to day. Each says how much is saved, also after the next start.</summary>
    [Fact]
    public void A_member_is_offered_what_the_service_offers()
    {
        // The clock starts at the installation, so the days added below are the player's age.
        var now = DateTimeOffset.FromUnixTimeSeconds(User.InstallTime);
        Clock.Wall = () => now;
        User.LevelStatus.Reset(40);
        Begin(member: true);
        now = now.AddDays(1);
        Assert.False(Daily.CheckToOpen(PromotionCheckPoint.MapScene).IsOpen);
        now = now.AddDays(2);
        Assert.Equal(new PromotionCheckResult(true, true), Daily.CheckToOpen(PromotionCheckPoint.MapScene));
        // Closed after one day, open after three, and then for an hour.
        Assert.Equal(("NewNeighborDeal", 3600), (Daily.CurrentGift!.srAdKey, Daily.GetCurrentGiftLeftTime()));
        var usual = Daily.CurrentGift.GetOriginalPriceDouble();
        Assert.InRange(usual, 1, 2);
        Game.SaveData();
        // Forgetting the offer and loading the user again plays the next start, so the price below
        // can come from nothing but what was saved.
        Daily.Reset();
        Game.InitUser();
        // Adding 0.5 before the cast rounds to the nearest cent; otherwise a product just under
        // 199 would be cut to 198.
        Assert.Equal((usual, LocalStore.PriceText((int)(usual * 100 + 0.5))), (Daily.CurrentGift!.GetOriginalPriceDouble(), Daily.CurrentGift.GetOriginalPriceString()));

        now = now.AddHours(2);
        // The hour is over, and the next offer isn't due yet. Three days later it is, now from
        // another wall.
        Assert.False(Daily.CheckToOpen(PromotionCheckPoint.MapScene).IsOpen);
        now = now.AddDays(3);
        Assert.True(Daily.CheckToOpen(PromotionCheckPoint.DiamondShop).IsOpen);
        Assert.Equal("DailyPromo", Daily.CurrentGift!.srAdKey);
        Assert.Empty(Errors);
    }
}
