/*
 * Checks actions that change how sprites look, call back or remove their object. Where only a
 * given progress matters, Show starts an action by hand and sets that progress; where frames
 * matter, the object runs the action and Step moves the stage on. The sprites sit on children of
 * one root object, so the tests also show how far an action reaches down.
 */
using WqKit;

namespace FrameworkTests;

public class LookActionTests : StageTest
{
    readonly SceneObject _o;

    public LookActionTests() => _o = new("o");

    Sprite AddSprite(string name = "sprite") => new SceneObject(name, _o).Add<Sprite>();

    /// <summary>
    /// The state is not handed to the object to run, so time is progress from 0 to 1, not seconds.
    /// </summary>
    static void Show(SceneObject o, WqFiniteTimeAction action, float time) => action.StartAction(o).Update(time);

    [Fact]
    public void A_fade_reaches_all_sprites_but_ends_at_a_group()
    {
        var (sprite, grouped) = (AddSprite(), AddSprite("grouped"));
        var group = grouped.Object.Add<Group>();
        Show(_o, new WqFadeIn(1), 0.25f);
        // The group takes the fade for its own sprite, whose colour keeps an alpha of 1.
        Assert.Equal((0.25f, 1, 0.25f), (sprite.Color.A, grouped.Color.A, group.Alpha));
        Show(grouped.Object, new WqFadeTo(1, 0.5f), 0.5f);
        // Halfway from the present 0.25 to 0.5 gives 0.375.
        Assert.Equal(0.375f, group.Alpha);
        Show(_o, new WqSpineFadeOut(1), 0.25f);
        Assert.Equal((0.75f, 0.75f, 0.75f), (sprite.Color.A, grouped.Color.A, group.Alpha));
        Show(_o, new WqFadeTo(1, 1), 0);
        // The root has no sprite or group of its own, and the fade starts from 0, not from the
        // 0.75 its child shows.
        Assert.Equal(0, sprite.Color.A);
    }

    [Fact]
    public void Tints_make_opaque_and_hiding_outlasts_showing()
    {
        var sprite = AddSprite();
        var o = sprite.Object;
        sprite.Color = new(0, 0, 1, 0.5f);
        Show(o, new WqTintTo(1, 1, 1, 1), 0.5f);
        Assert.Equal(new Color(0.5f, 0.5f, 1), sprite.Color);
        var by = new WqTintBy(1, 0.5f, 0, -0.5f);
        Show(o, by, 1);
        Show(o, by.Reverse(), 1);
        Assert.Equal(new Color(0.5f, 0.5f, 1), sprite.Color);

        sprite.Enabled = false;
        o.RunActions(new WqHide(), new WqShow());
        Step(3);
        // Showing enables the sprite but does not bring back the alpha that hiding took.
        Assert.Equal((true, 0), (sprite.Enabled, sprite.Color.A));
        new WqToggleVisibility().StartAction(o);
        Assert.False(sprite.Enabled);
    }

    [Fact]
    public void A_blink_ends_as_it_began()
    {
        var sprite = AddSprite();
        var state = sprite.Object.RunAction(new WqBlink(1, 2))!;
        var seen = "";
        // Two blinks in one second last 0.5 each, hidden in the first half: 0.55 is 0.05 into the
        // second blink, so off, and 0.8 is 0.3 into it, so on.
        foreach (var time in new[] { 0, 0.2f, 0.3f, 0.45f, 0.55f, 0.8f })
        {
            state.Update(time);
            seen += sprite.Enabled ? "on " : "off ";
        }
        Assert.Equal("off off on on off on ", seen);
        Step(62);
        Assert.True(sprite.Enabled);
    }

    [Fact]
    public void Callbacks_come_once_and_in_time()
    {
        var calls = new List<object?>();
        var call = new WqCallFunc(() => calls.Add(_o.LocalPosition.X));
        _o.RunActions(new WqMoveBy(0.3f, Vector3.UnitX), call, new WqCallFuncN(calls.Add), new WqCallFuncO(calls.Add, "o"),
            new WqCallFuncND((o, d) => calls.AddRange([o, d]), 7));
        Step(25);
        Assert.Equal([1f, _o, "o", _o, 7], calls);
        _o.RunAction(call);
        Step();
        Assert.Equal(6, calls.Count);
    }

    [Fact]
    public void Objects_are_removed_at_once_or_later()
    {
        var (now, later) = (AddSprite().Object, AddSprite().Object);
        now.RunAction(new WqRemoveSelf());
        later.RunAction(new WqDestroy(0.5f));
        Step();
        // The variable still holds a reference, so this relies on a destroyed object comparing
        // equal to null.
        Assert.True(now == null && later != null);
        Step(31);
        Assert.True(later == null);
    }
}
