/*
 * Tests how a won reward flies as icons from its source to the counter in the bar. The constructor
 * puts a cloned bar and an icon with a FlyProp on the canvas. Each flying test then sets the item,
 * calls Fly, and moves time on with Step or Runner.Advance, so the flight can be looked at
 * halfway. What is in the air is read from FlyPropsManager, and what the counter still holds back
 * from its DelayInfo.
 */
using Brisklume;

namespace UiTests;

/// <summary>Icons of rewards on their way to the counters.</summary>
public class FlyPropTests : BoxTest
{
    readonly UserInfo _bar;
    readonly FlyProp _prop;

    public FlyPropTests()
    {
        _bar = Assets.Find<SceneObject>("UserInfo")!.Clone(Canvas).Get<UserInfo>()!;
        var icon = new SceneObject("icon", Canvas) { LocalPosition = new(300, -200, 0) };
        icon.Add<Image>();
        _prop = icon.Add<FlyProp>();
    }

    /// <summary>What flies now.</summary>
    static SceneObject[] Icons => [.. FlyPropsManager.current!.Object.Children.ToArray().Where(o => o.Name == "propHolder").Select(o => o.Children[0])];

    /// <summary>
    /// The parts add up to the sum won, and the last one takes the remainder: 100 is seven times 12
    /// and then 16, and 3 is three zeros and then 3.
    /// </summary>
    [Theory]
    [InlineData(100, "12 12 12 12 12 12 12 16")]
    [InlineData(10, "2 2 2 4")]
    [InlineData(3, "0 0 0 3")]
    [InlineData(1, "1")]
    [InlineData(0, "0")]
    public void Coins_share_what_was_won(int diamonds, string coins) => Assert.Equal(coins, string.Join(' ', FlyPropsManager.CoinsOf(diamonds)));

    [Fact]
    public void A_star_flies_to_its_counter_which_waits_for_it()
    {
        // Both callbacks append to one string, so their order is checked as well as their coming.
        var told = "";
        _prop.item = new(SysteItemType.Star, null, 2);
        _prop.Fly(() => told += "copied ", () => told += "arrived");
        var flying = Assert.Single(Icons);
        Assert.Equal(("copied ", true), (told, Vector3.Distance(_prop.Object.Position, flying.Position) < 0.01f));
        Assert.Equal(2, Assert.Single(_bar.starPropertyView.DelayInfo).Value);
        var last = default(Vector3);
        while (told == "copied ")
        {
            // Taken before each step, because the icon is gone once its arrival is told.
            last = flying.Position;
            Step();
        }
        Assert.InRange(Vector3.Distance(last, _bar.starIcon.Position), 0, 0.6f);
        Step(2);
        Assert.Empty(Icons);
        Assert.Empty(_bar.starPropertyView.DelayInfo);
        Assert.True(_prop.Object.Active);
        Assert.Empty(Errors);
    }

    [Fact]
    public void What_has_no_counter_shrinks_into_the_corner()
    {
        _prop.item = new(SysteItemType.Skin, "chair", 1);
        _prop.customFlyTime = 0.5f;
        _prop.Fly();
        // With a flight of half a second, 29 steps leave the icon just short of its end, and three
        // more remove it.
        Step(29);
        var flying = Assert.Single(Icons);
        Assert.InRange(flying.LocalScale.X, 0.05f, 0.2f);
        Assert.InRange(Vector3.Distance(flying.Position, Camera.Main!.ToWorld(new(Screen.Width, 0), 5)), 0, 1.5f);
        Step(3);
        Assert.Empty(Icons);
    }

    [Fact]
    public void Coins_go_one_after_the_other()
    {
        var item = new SystemAwardItem(SysteItemType.Diamond, null, 10);
        _prop.item = item;
        _prop.Fly();
        Step(2);
        Assert.Single(Icons);
        Step(19);
        // The award itself still says 10, although its coins were split into four icons.
        Assert.Equal((4, 10), (Icons.Length, item.num));
        Assert.Equal([2, 2, 2, 4], _bar.goldPropertyView.DelayInfo.Select(d => d.Value));
        Runner.Advance(2);
        Assert.Empty(Icons);
    }

    [Fact]
    public void One_that_jumps_out_waits_before_it_flies()
    {
        var place = new SceneObject("place", Canvas) { LocalPosition = new(-100, 100, 0) };
        var jumper = new SceneObject("icon", Canvas) { LocalPosition = new(300, -200, 0) }.Add<FlyPropJumpOut>();
        (jumper.item, jumper.jumpOutTarget, jumper._jumpCurve) = (new(SysteItemType.Energy, null, 1), place, Curve.Linear(0, 0, 1, 1));
        var arrived = false;
        jumper.Fly(null, () => arrived = true);
        Runner.Advance(1.5);
        Assert.InRange(Vector3.Distance(place.Position, Assert.Single(Icons).Position), 0, 0.01f);
        Runner.Advance(1.5);
        Assert.True(arrived);
        Assert.Empty(Icons);
    }
}
