/*
 * Checks the ready-made effects: the jelly pop and the flight along a curve. The actions are run
 * on real objects for a number of steps, sixty to the second, while the control points are
 * computed directly and compared with hand-made geometry.
 */
using WqKit;

namespace FrameworkTests;

public class EffectUtilTests : StageTest
{
    static void Near(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"{expected} {actual}");

    [Fact]
    public void A_jelly_pops_in_to_its_own_size()
    {
        var o = new SceneObject("o") { LocalScale = new(2, 3, 4) };
        var landed = false;
        o.RunAction(EffectUtil.CreateJellyPopAction(o, 0.5f, new WqCallFunc(() => landed = true)));
        Step(30);
        // During the half second of delay the object is kept at scale zero, so it isn't seen
        // before it pops in.
        Near(default, o.LocalScale);
        Step(13);
        // The overshoot is relative to the object's own size: 2 * 1.1 and 3 * 1.05. The z scale
        // becomes 1, whatever it was before.
        Near(new(2.2f, 3.15f, 1), o.LocalScale);
        Step(30);
        Near(new(2, 3, 1), o.LocalScale);
        Assert.True(landed);
        Assert.Equal(2 * 0.6586f, EffectUtil.CreateJellyAction(o, 0, 2).Duration, 0.0001f);
    }

    [Theory]
    [InlineData(10, 0, 90, 0.5f, true, 0, 5)]
    [InlineData(10, 0, 90, 0.5f, false, 0, -5)]
    [InlineData(10, 0, 90, -0.25f, true, 0, -2.5f)]
    [InlineData(10, 0, 90, 7, true, 0, 10)]
    [InlineData(10, 0.1f, 0, 1, true, 10.0005f, 0)] // the way's own angle counts in whole degrees
    [InlineData(0, 0, 30, 1, true, 0, 0)]
    public void A_flight_bends_to_one_side(float endX, float endY, int angle, float ratio, bool left, float x, float y)
    {
        var start = new Vector3(1, 1, 7);
        // Both ends of each range are the same, which leaves nothing to chance and makes the two
        // control points equal. A ratio of 7 counts as 1, and a negative one bends to the other
        // side. The way (10, 0.1) rises by 0.57 degrees, which is cut to 0, so its point lies
        // straight along x.
        EffectUtil.BesizeControlPos(start, start + new Vector3(endX, endY, 0), new(angle, angle, ratio, ratio), out var one, out var two, left);
        Near(new(1 + x, 1 + y, 0), one);
        Assert.Equal(one, two);
    }

    [Fact]
    public void A_flight_ends_where_the_world_says()
    {
        // The parent is shifted and scaled so that local and world places differ: world (9, 4) is
        // local (2, 2) here. The z of the goal is dropped.
        var parent = new SceneObject("parent") { LocalPosition = new(5, 0, 0), LocalScale = new(2, 2, 1) };
        var o = new SceneObject("o", parent);
        o.RunAction(EffectUtil.CreateBesizeAction(parent, o.Position, new(9, 4, 3), 0.8f, new(30, 50, -0.3f, -0.2f), new(30, 40, 0.4f, 0.5f)));
        Step(50);
        Near(new(9, 4, 0), o.Position);
    }
}
