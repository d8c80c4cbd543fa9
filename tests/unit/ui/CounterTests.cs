/*
 * Checks the bar of counters: which of them are visible, which layer the bar lies in and what
 * numbers it shows. The constructor opens the packs, loads texts and settings and creates the user
 * before it clones the bar, which displays that user's values. Requests made with Show lie above
 * the one from SetBase, and the topmost decides. Shown and LayerAfter let time pass before they
 * read, so calling them also moves the game on.
 */
using Brisklume;

namespace UiTests;

/// <summary>The bar with lives, coins and stars.</summary>
public class CounterTests : BoxTest
{
    readonly UserInfo _bar;

    static UserModel User => GameManager.Instance!.User!;

    public CounterTests()
    {
        Assert.Null(GameConfig.Instance!.OpenPacks());
        LangConfig.Current.Init();
        CommonConfig.Instance.Init();
        Directory.CreateDirectory(Folders.Data);
        GameManager.Instance!.InitUser();
        _bar = Assets.Find<SceneObject>("UserInfo")!.Clone(Canvas).Get<UserInfo>()!;
    }

    /// <summary>
    /// Waits a second for changes to settle, then names the visible counters in a fixed order.
    /// </summary>
    string Shown()
    {
        Runner.Advance(1);
        return string.Join(' ', new[] { "Lives", "Coins", "Stars" }.Where(name => _bar.Object.Find(name + "/Content")!.ActiveSelf));
    }

    [Fact]
    public void It_shows_what_the_topmost_place_wants_and_what_something_flies_to()
    {
        UserInfoParams box = new() { showGold = true }, upper = new() { showHeart = true };
        Assert.Equal("", Shown());
        _bar.SetBase(new() { showHeart = true, showGold = true, showStar = true });
        Assert.Equal("Lives Coins Stars", Shown());
        _bar.Show(box);
        _bar.Show(upper);
        Assert.Equal("Lives", Shown());
        _bar.Show(box);
        _bar.Hide(box);
        Assert.Equal("Lives", Shown());
        // One star is on its way for two seconds. Its counter joins the wanted ones for that time
        // and goes again when it has landed.
        _bar.starPropertyView.AddDelayInfo(2, 1, false);
        Assert.Equal("Lives Stars", Shown());
        Runner.Advance(1.5);
        Assert.Equal("Lives", Shown());
        _bar.Reset();
        Assert.Equal("", Shown());

        Assets.Find<SceneObject>("UserInfo")!.Clone(Canvas);
        Step();
        // A second bar must not take the place of the first as the current one.
        Assert.Same(_bar, UserInfo.Current);
    }

    /// <summary>A tall box would otherwise have counters on its title.</summary>
    [Fact]
    public void Boxes_that_have_no_use_for_it_lie_over_it()
    {
        _bar.SetBase(new() { showGold = true });
        Ask("Leave?");
        // The alert asks for no counters, so the bar drops to the lower layer even though its base
        // still wants coins.
        Assert.Equal("HUD", LayerAfter(1));
        UserInfoParams box = new() { showGold = true };
        _bar.Show(box);
        Assert.Equal("Info", LayerAfter(0));
        _bar.Hide(box);
        Assert.Equal("HUD", LayerAfter(0));
        // Something in flight lifts the bar as well, here for one second, without a request from a
        // box.
        _bar.starPropertyView.AddDelayInfo(1, 1, false);
        Assert.Equal("Info", LayerAfter(0));
        Assert.Equal("HUD", LayerAfter(1.5));
        Click("Panel/Buttons/No");
        Assert.Equal("Info", LayerAfter(2));
        Assert.Empty(Errors);
    }

    string LayerAfter(double seconds)
    {
        Runner.Advance(seconds);
        Step();
        return _bar.Object.Parent!.Name;
    }

    /// <summary>Coins that were won count at once, but are seen only when they have landed.</summary>
    [Fact]
    public void Counters_wait_for_what_is_on_its_way()
    {
        _bar.SetBase(new() { showGold = true, showStar = true });
        var coins = _bar.goldPropertyView;
        var before = User.Cash;
        // The difference brings the balance to 1234 whatever the user started with.
        User.AddCash(1234 - before, TrackGotSource.LevelReward);
        Assert.Equal("1,234", coins.text.Content);
        coins.AddDelayInfo(1, 200, false);
        var held = coins.AddDelayInfo(float.MaxValue, 34, true);
        // 1234 less the 200 and the 34 still on their way is 1,000. The 200 count after a second;
        // the 34 have no end in practice and count when they are removed by hand.
        Assert.Equal("1,000", coins.text.Content);
        Runner.Advance(1.1);
        Assert.Equal("1,200", coins.text.Content);
        coins.RemoveDelayInfo(held);
        Assert.Equal("1,234", coins.text.Content);

        User.StarInfo.AddStar(100, TrackGotSource.PassLevel);
        // From 100 on the star counter stops giving the exact number.
        Assert.Equal("99+", _bar.starPropertyView.text.Content);
        Assert.Empty(Errors);
    }
}
