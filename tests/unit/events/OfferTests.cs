using Brisklume;
using Xunit.Abstractions;

namespace EventTests;

/// <summary>Gifts that are offered for a while, to somebody who comes home every six hours by a clock of these tests.</summary>
public sealed class OfferTests : ServiceTests.ShopTest
{
    readonly ITestOutputHelper _output;
    readonly DateTimeOffset _arrival;
    DateTimeOffset _now;

    static PromotionDaily Daily => PromotionDaily.Instance;
    static bool IsBoxOpen => Holder.GetInChildren<GiftBox>() != null;

    public OfferTests(ITestOutputHelper output)
    {
        _output = output;
        _now = _arrival = DateTimeOffset.FromUnixTimeSeconds(User.InstallTime);
        Clock.Wall = () => _now;
        User.CashBase = 300;
    }

    /// <summary>The gift whose box opens by itself; empty for none.</summary>
    string ComeHome(double day)
    {
        _now = _arrival.AddDays(day);
        OrderActionManager.RegisterAction(PromotionManager.Instance);
        OrderActionManager.ExecuteActions();
        Runner.Advance(1.5);
        if (!IsBoxOpen) return "";
        var (gift, saving) = (Daily.CurrentGift!.iapKey, Box<GiftBox>().Object.GetInChildren<GiftView>()!.PriceOff.arg);
        var share = 1 - WqPurchaseManager.Instance!.PriceDoubleOfItem(gift) / Daily.CurrentGift.GetOriginalPriceDouble();
        Assert.True(int.Parse(saving) <= share * 100, $"{gift} saves {share:P1}, and says {saving} %");
        Box<GiftBox>().BoxOverlayClick();
        Runner.Advance(1.5);
        Assert.Equal("", Layers());
        return gift[(gift.LastIndexOf('.') + 1)..];
    }

    void Buy()
    {
        LocalStore.Answer = StoreAnswer.Yes;
        Daily.ShowBox("ClickBtn", false);
        Runner.Advance(1);
        for (var i = 0; i < 2; i++) Box<GiftBox>().Purchase();
        Runner.Advance(1.5);
        Box<PurchasePromptBox>().OnContinue();
        Runner.Advance(5);
    }

    /// <summary>
    /// Thirteen weeks of two levels a day, in the last six of which nothing is spent. Whoever never pays is seldom asked, and for less once he saves.
    /// Whoever buys the first gifts finds a larger one each time, until he stops.
    /// </summary>
    [Theory]
    [InlineData(0, "gift199 gift499 gift99", 14)]
    [InlineData(4, "gift199 gift499 gift999 gift1999 gift499 gift99", 11)]
    public void Offers_go_up_after_buying_and_down_after_saving(int buys, string ladder, int count)
    {
        var offers = new List<(double Day, string Gift)>();
        for (var day = 0.0; day < 91; day += 0.25)
        {
            User.LevelStatus.Reset(1 + (int)(day * 2));
            if (day % 1 == 0 && day < 50) User.ReduceCash(Math.Clamp(User.Cash - 300, 1, 600), UseCashSourceType.PropBuy);
            if (day == 50) User.CashBase = 300;
            if (ComeHome(day) is not { Length: > 0 } gift) continue;
            offers.Add((day, gift));
            _output.WriteLine($"day {day,5}: {gift} (level {User.CurrMaxLevel}, {User.Cash} coins, {Daily.CostCoins} spent)");
            if (offers.Count > buys) continue;
            Buy();
            _output.WriteLine($"day {day,5}: bought");
        }
        Assert.Equal(ladder, string.Join(' ', offers.Where((offer, i) => i == 0 || offer.Gift != offers[i - 1].Gift).Select(static offer => offer.Gift)));
        Assert.Equal(count, offers.Count);
        Assert.All(offers.Zip(offers.Skip(1)), static pair => Assert.True(pair.Second.Day - pair.First.Day > 2));
        Assert.Empty(Errors);
    }

    [Fact]
    public void An_offer_opens_once_whatever_happens_to_the_game_and_its_clock()
    {
        User.LevelStatus.Reset(40);
        Assert.Equal("", ComeHome(2.9));
        Assert.Equal("gift199", ComeHome(10));
        var (left, save) = (Daily.GetCurrentGiftLeftTime(), User.SerializeToJson(UserDataSerializeType.Local));
        Daily.Reset();
        User.DeserializeFromJson(save, UserDataDeserializeType.Local);
        Assert.Equal(left, Daily.GetCurrentGiftLeftTime());
        Assert.Equal("", ComeHome(10.5));

        // The clock was ahead, and is right now.
        Assert.Equal("", ComeHome(5));
        Assert.Equal(left, Daily.GetCurrentGiftLeftTime());
        Assert.Equal("gift99", ComeHome(9.1));
    }

    /// <summary>Also when the player has chosen another language since the gift came.</summary>
    [Fact]
    public void Both_prices_are_written_alike()
    {
        User.LevelStatus.Reset(40);
        ComeHome(10);
        Assert.Equal(("$1.99", "$4.99"), (Daily.CurrentGift!.Price, Daily.CurrentGift.GetOriginalPriceString()));
        LangConfig.Current.CurLangCode = "de";
        Assert.Equal(("1,99\u00a0$", "4,99\u00a0$"), (Daily.CurrentGift.Price, Daily.CurrentGift.GetOriginalPriceString()));
    }

    /// <summary>Who enters the shop finds the new gift there, and is left in peace with it at home.</summary>
    [Fact]
    public void The_shop_shows_a_new_offer_without_a_box()
    {
        User.LevelStatus.Reset(40);
        _now = _arrival.AddDays(10);
        Manager.ShowDiamondShopBox(new(PaySourceVia.UserBar, null, null, "Coins"), false);
        Runner.Advance(1);
        Assert.True(Box<DiamondShopBox>().Rect_Gift.ActiveSelf);
        Assert.False(IsBoxOpen);
        Box<DiamondShopBox>().ClickClose();
        Runner.Advance(1.5);
        Assert.Equal("", ComeHome(10.1));
        Assert.True(Daily.IsOpen);

        // Something else was bought.
        LocalStore.Answer = StoreAnswer.Yes;
        BuyCoins();
        Assert.True(Daily.IsOpen);
    }
}
