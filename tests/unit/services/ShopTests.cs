/*
 * Follows a purchase from the box where coins were lacking, through shop and till, to the coins on
 * the counter. A purchase is booked when the store says yes, while the counter at the top catches
 * up after the result box is confirmed, so the tests look at both. Layers gives the open boxes as
 * text and shows whether the player is back where he was. Where the store answers after a restart,
 * the files are saved and a NextRun on the same folder collects the coins.
 */
using Brisklume;

namespace ServiceTests;

public sealed class ShopTests : ShopTest
{
    /// <summary>
    /// The task whose building time the TimeSpeedUpBox offers to shorten; it has to be under
    /// construction before that box is opened.
    /// </summary>
    const string Task = "T_LivingRoomPaperWalls";

    /// <summary>Boxes that cost coins: how they open, and what is pressed there.</summary>
    static readonly Dictionary<string, (Action Open, Action Press)> Costly = new()
    {
        ["EnergyBox"] = (static () => Manager.ShowEnergyBox(new(), PopupPanelWayType.Normal), static () => Box<EnergyBox>().OnBuyClick()),
        ["PropBuyBox"] = (static () => Manager.ShowPropBuyBox(new((int)PropsType.Spoon, (int)SysteItemType.Prop), PopupPanelWayType.Normal), static () => Box<PropBuyBox>().OnBuyItem()),
        ["TimeSpeedUpBox"] = (static () => Manager.ShowTimeSpeedUpBox(Task, PopupPanelWayType.Normal, null), static () => Box<TimeSpeedUpBox>().OnSpeedUp()),
        ["AddFiveStep"] = (static () => Manager.ShowAdd5Box(false), static () => Box<AddFiveStep>().OnAdd5Moves()),
        ["Startbox"] = (static () => Manager.ShowStartBox(1, PopupPanelWayType.Normal, ShowStartBoxReason.otherReason), static () => UserInfo.Current!.OnGoldPlusClick()),
    };

    /// <summary>Presses what the player can't pay, and the button of a pack in the shop that opens.</summary>
    static void Lack(string where)
    {
        // Each of these presses must lead to the shop, or Box throws and names the layers that are
        // there instead.
        Costly[where].Press();
        Runner.Advance(1);
        Box<DiamondShopBox>().items[1].OnBuy();
        Runner.Advance(1);
    }

    /// <summary>Wherever the player lacked coins, there he is again, whatever came of it.</summary>
    [Theory]
    [InlineData("EnergyBox")]
    [InlineData("PropBuyBox")]
    [InlineData("TimeSpeedUpBox")]
    [InlineData("AddFiveStep")]
    [InlineData("Startbox")]
    public void The_player_comes_back_to_where_he_came_from(string where)
    {
        (User.CashBase, User.EnergyStatus.Energy) = (1, 0);
        // Set to building, with a start time of now, so that there is still time left to buy off.
        User.GetTaskInfo(Task).SetStatus(Brisklume.TaskStatus.Build, true);
        User.GetTaskInfo(Task).SBuildTime = WqKit.TimeUtil.GetUTCTimestamp(true);
        Costly[where].Open();
        Runner.Advance(3);
        var before = Layers();
        Lack(where);
        // Leaving the till without paying must also close the shop, with the one coin untouched.
        Box<TillBox>().OnClose();
        Runner.Advance(1.5);
        Assert.Equal((1, before), (User.Cash, Layers()));

        Lack(where);
        Box<TillBox>().OnBuy();
        Runner.Advance(1.5);
        var counter = UserInfo.Current!.goldPropertyView.text;
        // The 2700 coins are already booked on top of the 1, but the counter still shows the old
        // sum. The topmost box carries the "# ", so it is cut from the earlier text: "# A" becomes
        // "A # PurchasePromptBox".
        Assert.Equal((2701, "1", before[2..] + " # PurchasePromptBox"), (User.Cash, counter.Content, Layers()));
        Box<PurchasePromptBox>().OnContinue();
        // Pressed a second time while the box is still there, which must not add the coins twice.
        Box<PurchasePromptBox>().OnContinue();
        Runner.Advance(5);
        Assert.Equal((2701, "2,701", before), (User.Cash, counter.Content, Layers()));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_result_that_is_shown_again_gives_nothing_again()
    {
        BuyCoins();
        Box<TillBox>().OnBuy();
        Runner.Advance(1.5);
        Box<PurchasePromptBox>().OnContinue();
        Runner.Advance(5);
        // A successful result without a purchase behind it: the box may thank the player, but 500
        // + 2700 stays 3200 and the sum paid stays 499.
        Manager.ShowPurchasePromptBox(new(WqPurchaseResult.Succ, "com.quenlark.brisklume.coinpackage499"));
        Runner.Advance(1);
        Box<PurchasePromptBox>().OnContinue();
        Runner.Advance(5);
        Assert.Equal((3200, 499), (User.Cash, User.GetPurchaseRMCount(0, int.MaxValue)));
    }

    [Fact]
    public void A_store_that_fails_takes_and_gives_nothing_and_one_that_answers_late_still_gives()
    {
        LocalStore.Answer = StoreAnswer.Failure;
        BuyCoins();
        // A refusal comes without a till, so the result box is already open when BuyCoins returns.
        Assert.True(Box<PurchasePromptBox>().failedView.ActiveSelf);
        Box<PurchasePromptBox>().OnContinue();
        Runner.Advance(1);

        LocalStore.Answer = StoreAnswer.YesAfterRestart;
        BuyCoins();
        PressBackTwice();
        // The key for going back does not close a shop that waits for the store; its own close
        // button, pressed next, does.
        Assert.Equal((500, true, "# DiamondShop"), (User.Cash, DiamondShopBox.IsBuying, Layers()));
        Box<DiamondShopBox>().ClickClose();
        Runner.Advance(1);
        Assert.Equal("", Layers());
        // The open purchase has to be in the files, since the next run knows nothing but them.
        Game.SaveData();
        using var next = new NextRun(Folders.Data);
        Assert.Equal((3200, ""), (next.Coins, Layers()));
    }

    [Fact]
    public void Every_sale_is_told_once_with_its_price()
    {
        LocalStore.Answer = StoreAnswer.YesAfterRestart;
        BuyCoins();
        Game.SaveData();
        using var next = new NextRun(Folders.Data);
        Runner.Quit();
        // The sale is begun in one run and finished in the next, yet it is told once, and UserBar
        // shows that the place it started from outlasts the restart. Empty values are left out of
        // the text.
        Assert.Equal(["pay 2700 3200 4.99.USD UserBar com.quenlark.brisklume.coinpackage499", "attribution w1hx9o 4.99 USD"],
            Written(next.Files).Where(static json => json["action"]!.s is "pay" or "attribution")
                .Select(static json => string.Join(' ', new[] { "action", "v1", "v2", "v3", "v4", "v5" }.Select(key => json.GetString(key, "")).Where(static text => text != ""))));
    }

    /// <summary>A scene that ends takes the box along before the player has pressed its button.</summary>
    [Fact]
    public void Coins_are_counted_even_if_their_box_is_gone()
    {
        BuyCoins();
        Box<TillBox>().OnBuy();
        Runner.Advance(1.5);
        Box<PurchasePromptBox>().Object.Destroy();
        Runner.Advance(1);
        // Another box that shows the coins, to see that the counter has caught up although nobody
        // confirmed the result.
        Manager.ShowEnergyBox(new(), PopupPanelWayType.Normal);
        Runner.Advance(1);
        Assert.Equal("3,200", UserInfo.Current!.goldPropertyView.text.Content);
    }

    [Fact]
    public void The_enter_key_pays_and_takes_what_was_bought()
    {
        BuyCoins();
        // The first press pays at the till, the second confirms the result box that has opened by
        // then.
        Press(Key.Enter);
        Runner.Advance(1.5);
        Press(Key.Enter);
        Runner.Advance(5);
        Assert.Equal((3200, "", false), (User.Cash, Layers(), DiamondShopBox.IsBuying));
    }

    [Fact]
    public void Whoever_has_scrolled_sees_all_goods_when_the_window_turns()
    {
        Manager.ShowDiamondShopBox(new(PaySourceVia.UserBar, null, null, "Coins"), false);
        Runner.Advance(1);
        var shop = Box<DiamondShopBox>();
        shop.Rect_Gift.SetActive(true);
        Screen.Resize(1080, 1920);
        Runner.Advance(1);
        shop.scrollRect.Position = new(0, 0);
        Runner.Advance(1);
        // Makes sure that the goods really were scrolled away, or the check after the turn would
        // prove nothing.
        Assert.True(shop.Rect_Grid.Rect!.At.Y > 100);
        shop.Rect_Gift.SetActive(false);
        Screen.Resize(1920, 1080);
        Runner.Advance(1);
        // The wide window has room for all goods and no longer scrolls, so an offset left over
        // would keep some of them out of reach.
        Assert.Equal((false, default(Vector2)), (shop.scrollRect.Vertical, shop.Rect_Grid.Rect.At));
    }

    static void PressBackTwice()
    {
        for (var i = 0; i < 2; i++) Press(Key.Back);
        Runner.Advance(1);
    }
}
