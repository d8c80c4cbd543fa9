/*
 * Checks what a player owns and how it is counted: the texts that serve as keys, the counts of
 * props, coins, mixed rewards and the record of purchases. Each test changes a fresh UserModel and
 * compares the counts and, where it matters, the notices gathered by Count, the logged Errors or
 * the purchase times, which follow the Now that the test sets.
 */
using Brisklume;
using WqKit;

namespace PlayerTests;

public sealed class ItemTests : PlayerTest
{
    /// <summary>
    /// A number and its enum value give the same key. A number without a name stays a number, as 77
    /// does, and Energy with 0 or Diamond with null becomes None.
    /// </summary>
    [Theory]
    [InlineData(SysteItemType.Prop, 1, "Prop-Spoon")]
    [InlineData(SysteItemType.Prop, PropsType.Spoon, "Prop-Spoon")]
    [InlineData(SysteItemType.StartProp, StartPropType.Stripe, "StartProp-Stripe")]
    [InlineData(SysteItemType.AutoStartProp, 1, "AutoStartProp-Line")]
    [InlineData(SysteItemType.Prop, 77, "Prop-77")]
    [InlineData(SysteItemType.Skin, "Sofa_2", "Skin-Sofa_2")]
    [InlineData(SysteItemType.Energy, 0, "Energy-None")]
    [InlineData(SysteItemType.Diamond, null, "Diamond-None")]
    public void Items_are_counted_by_texts(SysteItemType type, object? subType, string id) => Assert.Equal(id, UserModel.GetSystemId(type, subType));

    /// <summary>
    /// A known type with an unknown subtype keeps the type and gives null; without a known type,
    /// the type falls to its default.
    /// </summary>
    [Theory]
    [InlineData("Prop-Spoon", SysteItemType.Prop, PropsType.Spoon)]
    [InlineData("Skin-Sofa_2", SysteItemType.Skin, "Sofa_2")]
    [InlineData("Energy-None", SysteItemType.Energy, 0)]
    [InlineData("Prop-Rocket", SysteItemType.Prop, null)]
    [InlineData("Rocket", default(SysteItemType), null)]
    [InlineData("", default(SysteItemType), null)]
    public void Such_a_text_tells_its_item(string id, SysteItemType type, object? subType)
    {
        UserModel.GetTypeBySystemId(id, out var readType, out var readSubType);
        Assert.Equal((type, subType), (readType, readSubType));
    }

    [Fact]
    public void Counts_may_fall_below_nothing_but_are_shown_as_nothing()
    {
        var user = NewPlayer();
        var (props, startProps) = (Count(ModelPropKey.UserProps), Count(ModelPropKey.UserStartProps));
        Assert.Equal((2, 0, 3), (user.GetProp(PropsType.Spoon), user.GetProp(PropsType.Cross), user.GetStartProp(StartPropType.Stripe)));
        // 2 - 5 = -3 is stored, and GetProp tells it only when asked with false; the shown counts
        // stop at 0.
        user.ReduceProp(PropsType.Spoon, 5, TrackGotSource.none);
        Assert.Equal((0, -3, 0), (user.GetProp(PropsType.Spoon), user.GetProp(PropsType.Spoon, false), user.PropsValue(true)["Prop-Spoon"]));
        Assert.Equal((1, 0), (props(), startProps()));
        Assert.True(user.SyncIsDirty);

        user.ReduceStartProp(StartPropType.Stripe, 0, TrackGotSource.none);
        Assert.Empty(Errors);
        // Taking 0 or adding -1 is logged as an error and notifies nobody, while the start props
        // above accept a 0 in silence.
        user.ReduceProp(PropsType.Spoon, 0, TrackGotSource.none);
        user.AddProp(PropsType.Spoon, -1, TrackGotSource.none);
        Assert.Equal(["Shouldn't be positive", "Shouldn't be negtive"], Errors);
        Assert.Equal((1, 0), (props(), startProps()));
    }

    [Fact]
    public void Coins_never_fall_below_nothing()
    {
        var user = NewPlayer();
        var cash = Count(ModelPropKey.UserCash);
        user.AddCash(-900, TrackGotSource.Cheat);
        Assert.Equal((0, 1), (user.Cash, cash()));
        user.AddCash(100, TrackGotSource.IAP);
        // The cash stops at 0, but the full 130 count as spent, not just the 100 that were there.
        user.ReduceCash(130, UseCashSourceType.PropBuy);
        Assert.Equal((0, 130), (user.Cash, PromotionDaily.Instance.CostCoins));
    }

    [Fact]
    public void Rewards_of_every_kind_arrive()
    {
        var user = NewPlayer();
        user.EnergyStatus.Energy = 1;
        user.GetAward(
        [
            new(SysteItemType.StartProp, StartPropType.Square, 2), new(SysteItemType.Prop, PropsType.Cross, 3), new(SysteItemType.Prop, null, 1),
            new(SysteItemType.Energy, 0, 2), new(SysteItemType.Diamond, 0, 70), new(SysteItemType.Star, 0, 4),
            new(SysteItemType.Skin, "Door_1", 1), new(SysteItemType.AutoStartProp, AutoStartPropType.Line, 1),
        ]);
        user.GetAward(null, TrackGotSource.none);
        Assert.Equal((2, 3, 3), (user.GetStartProp(StartPropType.Square), user.GetProp(PropsType.Cross), user.EnergyStatus.Energy));
        // 500 + 70 coins. The five counts are Spoon and Stripe, which a new player has, and the
        // three awarded here; the prop without a subtype adds none.
        Assert.Equal((570, 4, 1, 5), (user.Cash, user.StarInfo.Star, user.GetSkinStatus("Door").CurrSkin, user.PropsValue(true).Count));
    }

    [Fact]
    public void Purchases_are_remembered()
    {
        var user = NewPlayer("""{"dataVersion":8,"levelStatus":{"level":49}}""");
        Assert.Equal((false, -1, null), (user.HasPurchased, user.GetPurchaseKeyLastTime("Small"), user.GetExpensivestPurchaseRecord(0, int.MaxValue)));
        var start = (int)Noon.ToUnixTimeSeconds();
        foreach (var (key, price) in ((string, float)[])[("Small", 199.9f), ("Large", 999), ("Other", 999), ("Small", 199)])
        {
            user.AddPurchaseRecord(new IAPItem(key, "shop." + key, price, 0));
            Now = Noon.AddSeconds(Clock.Now.Subtract(Noon).TotalSeconds + 10);
        }
        // Large and Other cost the same, 10 and 20 seconds after the start. The earlier one wins
        // until the range begins behind it.
        Assert.Equal("Large", user.GetExpensivestPurchaseRecord(start, start + 40));
        Assert.Equal("Other", user.GetExpensivestPurchaseRecord(start + 11, start + 40));
        Assert.Null(user.GetExpensivestPurchaseRecord(0, start - 1));
        // Both ends of the range count, and the fraction of the price is lost: 199.9 at the start
        // and 999 ten seconds later give 1198.
        Assert.Equal((199 + 999, start + 30), (user.GetPurchaseRMCount(start, start + 10), user.GetPurchaseKeyLastTime("Small")));
        // A purchase made in level 49 is before level 50 but not before 49.
        Assert.Equal((false, true), (user.UserPaidBeforeLevel(49), user.UserPaidBeforeLevel(50)));

        user.userPaid();
        Assert.Equal((true, false), (user.adsPaid, user.adsPaid1));
        var late = NewPlayer("""{"dataVersion":8,"levelStatus":{"level":49},"adsPaid":false}""");
        late.LevelStatus.IsPass = true;
        late.userPaid();
        late.userPaid1();
        Assert.Equal((false, true), (late.adsPaid, late.adsPaid1));
    }
}
