using Brisklume;

namespace ServiceTests;

public sealed class ShopTests : ShopTest
{
    /// <summary>Presses what the player can't pay, and the button of a pack in the shop that opens.</summary>
    static void Lack(string where)
    {
        if (where == "EnergyBox") Box<EnergyBox>().OnBuyClick();
        else if (where == "PropBuyBox") Box<PropBuyBox>().OnBuyItem();
        else UserInfo.Current!.OnGoldPlusClick();
        Runner.Advance(1);
        Box<DiamondShopBox>().items[1].OnBuy();
        Runner.Advance(1);
    }

    /// <summary>Wherever the player lacked coins, there he is again, whatever came of it.</summary>
    [Theory]
    [InlineData("EnergyBox")]
    [InlineData("PropBuyBox")]
    [InlineData("Startbox")]
    public void The_player_comes_back_to_where_he_came_from(string where)
    {
        (User.CashBase, User.EnergyStatus.Energy) = (10, 0);
        if (where == "EnergyBox") Manager.ShowEnergyBox(new(), PopupPanelWayType.Normal);
        else if (where == "PropBuyBox") Manager.ShowPropBuyBox(new((int)PropsType.Spoon, (int)SysteItemType.Prop), PopupPanelWayType.Normal);
        else Manager.ShowStartBox(1, PopupPanelWayType.Normal, ShowStartBoxReason.otherReason);
        Runner.Advance(1);
        Lack(where);
        Box<TillBox>().OnClose();
        Runner.Advance(1.5);
        Assert.Equal((10, "# " + where), (User.Cash, Layers()));

        Lack(where);
        Box<TillBox>().OnBuy();
        Runner.Advance(1.5);
        var counter = UserInfo.Current!.goldPropertyView.text;
        Assert.Equal((2710, "10", where + " # PurchasePromptBox"), (User.Cash, counter.Content, Layers()));
        Box<PurchasePromptBox>().OnContinue();
        Box<PurchasePromptBox>().OnContinue();
        Runner.Advance(5);
        Assert.Equal((2710, "2,710", "# " + where), (User.Cash, counter.Content, Layers()));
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
        Assert.True(Box<PurchasePromptBox>().failedView.ActiveSelf);
        Box<PurchasePromptBox>().OnContinue();
        Runner.Advance(1);

        LocalStore.Answer = StoreAnswer.YesAfterRestart;
        BuyCoins();
        PressBackTwice();
        Assert.Equal((500, true, "# DiamondShop"), (User.Cash, DiamondShopBox.IsBuying, Layers()));
        Game.SaveData();
        using var next = new NextRun(Folders.Data);
        Assert.Equal((3200, ""), (next.Coins, Layers()));
    }

    static void PressBackTwice()
    {
        for (var i = 0; i < 2; i++) Press(Key.Back);
        Runner.Advance(1);
    }
}
