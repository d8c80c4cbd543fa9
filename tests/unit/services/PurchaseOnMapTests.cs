using Brisklume;

namespace ServiceTests;

/// <summary>The whole game, from the button beside the coins to the next start.</summary>
public sealed class PurchaseOnMapTests : MapTests.HurriedPlayer
{
    protected override bool HasPeople => false;

    static void BuyCoins()
    {
        Until(static () => UserInfo.Current is { goldPlusView.Active: true } && !UIBoxOverlay.HasBox && !Game.HasLoadingScene);
        Runner.Advance(2);
        Click(UserInfo.Current!.goldPlusView);
        AwaitBox<DiamondShopBox>().items[1].OnBuy();
    }

    /// <summary>The map is loaded anew, as after a change of language, while the player is at the till.</summary>
    [Fact]
    public void A_question_that_went_with_its_scene_keeps_nobody_from_buying()
    {
        Enter();
        BuyCoins();
        AwaitBox<TillBox>();
        Game.GotoMapScene();
        BuyCoins();
        AwaitBox<TillBox>().OnBuy();
        AwaitBox<PurchasePromptBox>();
        Assert.Equal(3200, User.Cash);
        Assert.Empty(Errors);
    }

    [Fact]
    public void What_was_bought_before_the_program_ended_is_there_at_the_next_start()
    {
        Enter();
        LocalStore.Answer = StoreAnswer.YesAfterRestart;
        BuyCoins();
        Step(5);
        End();
        Launch();
        var result = AwaitBox<PurchasePromptBox>();
        Assert.Equal(3200, User.Cash);
        Click("Done/Take");
        Until(() => result == null);
        Runner.Advance(1);
        Click("PlayButton");
        Until(static () => Game.isMapScene);
        Assert.Equal(3200, User.Cash);
        Assert.Empty(Errors);
    }
}
