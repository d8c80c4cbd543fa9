/*
 * Plays a UIElementEffect on simulated time and reads what it does to its view. The constructor
 * builds an element from a template, with a Content child as the view, and a callback that writes
 * how each action finished into _log. Tests start an action, move the clock with Runner.Advance,
 * then compare the view's scale, place or angle and the order of the log. Some tests build an
 * object of their own without a Content child; there the effect works on the object itself.
 */
using WqKit;

namespace FrameworkTests;

public class UIElementEffectTests : StageTest
{
    readonly UIElementEffect _element;
    readonly SceneObject _view;
    readonly List<string> _log = [];

    public UIElementEffectTests()
    {
        // All is set on the template before Clone, so the element under test starts with these
        // values. The view's design scale is 2, not 1, which tells a return to the design from a
        // plain reset to one.
        var template = SceneObject.NewTemplate("element");
        template.Add<Button>();
        SceneObject.NewTemplate("Content", template).LocalScale = new(2, 2, 1);
        var element = template.Add<UIElementEffect>();
        (element.activeChange, element.autoHideTimeLength) = (true, 2);
        element.showAction = template.Add<UIElementEffectPendantJellyPopAction>();
        _element = template.Clone().Get<UIElementEffect>()!;
        // The callback gets true when an action was cut short and false when it ran to its end.
        _element.actionFinishCallback = interrupted => _log.Add(interrupted ? "interrupted" : "done");
        _view = _element.Object.Find("Content")!;
    }

    [Fact]
    public void It_comes_breathes_and_leaves_by_itself()
    {
        Assert.False(_view.Active);
        var breathe = _element.Object.Add<UIElementEffectStableAction>();
        // A delay of 10 seconds outlasts the 2 seconds after which the element hides, so breathing
        // can't finish by itself and has to be interrupted.
        breathe.delayTime = 10;
        _element.breatheAction = breathe;

        // ShowAnim returns the length of the show action in seconds, and the waits below are
        // reckoned from it. The view is active at once but starts at scale zero, and the element
        // can't be selected until the action is over.
        var length = _element.ShowAnim();
        Assert.Equal(0.6586f, length, 0.001f);
        Assert.True(_view.Active && _element.IsShowAction && !_element.IsSelectable());
        Assert.Equal(Vector3.Zero, _view.LocalScale);
        Runner.Advance(length + 0.1);
        Assert.True(_element.IsBreatheAction && _element.IsSelectable());
        Assert.Equal(new(2, 2, 1), _view.LocalScale);
        // The 2 seconds of autoHideTimeLength have run out, so hiding has begun, but the view
        // stays active until the hide action ends as well.
        Runner.Advance(2);
        Assert.True(_element.IsHideAction && _view.Active);
        Runner.Advance(1.1);
        Assert.False(_view.Active || _element.IsHideAction);
        // The show action finished, breathing was cut off by the hiding, and the hide action
        // finished.
        Assert.Equal(["done", "interrupted", "done"], _log);
    }

    [Fact]
    public void It_shrinks_under_the_pointer_and_grows_back()
    {
        _element.OnDown(_element.Object);
        Runner.Advance(0.2);
        // Pressing takes the view to 0.85 of its design scale, here 2 * 0.85 = 1.7. OnUp doesn't
        // make it jump: the scale is still 1.7 right after the call and reaches 2 within 0.15
        // seconds.
        Assert.Equal(1.7f, _view.LocalScale.X, 0.001f);
        _element.OnUp(_element.Object);
        Assert.Equal(1.7f, _view.LocalScale.X, 0.001f);
        Runner.Advance(0.15);
        Assert.Equal(2, _view.LocalScale.X, 0.001f);
        // An element that can't be selected ignores OnDown, and its Button becomes unusable with
        // it.
        _element.SetSelectable(false);
        _element.OnDown(_element.Object);
        Assert.False(_element.IsDownAction || _element.Get<Button>()!.Usable);
    }

    [Fact]
    public void What_is_pressed_stays_at_its_anchor_and_grows_back_even_if_the_release_goes_unheard()
    {
        var canvas = new SceneObject("canvas");
        canvas.Add<Canvas>();
        // Both anchors lie at (1, 1), so a wider screen moves the object while it is held down.
        var o = new SceneObject("corner", canvas);
        (o.AddRect().AnchorMin, o.Rect!.AnchorMax) = (Vector2.One, Vector2.One);
        o.Add<Button>();
        var element = o.Add<UIElementEffect>();
        Press();
        Screen.Resize(Screen.Width + 400, Screen.Height);
        Step();
        // The place is read after the resize and before the release. If the effect put back the
        // position it had when the press began, the object would land where the corner used to be.
        var place = o.LocalPosition;
        element.OnUp(o);
        Runner.Advance(0.2);
        Assert.Equal((place, Vector3.One), (o.LocalPosition, o.LocalScale));

        Press();
        // No OnUp follows here. Taking away selectability has to end the press by itself, and the
        // scale grows back over time.
        element.SetSelectable(false);
        Runner.Advance(0.2);
        Assert.Equal(Vector3.One, o.LocalScale);
        element.SetSelectable(true);
        Press();
        // An inactive object gets no further time to animate, so the scale has to be whole
        // immediately, without an Advance.
        o.SetActive(false);
        Assert.Equal(Vector3.One, o.LocalScale);

        void Press()
        {
            element.OnDown(o);
            Runner.Advance(0.2);
            Assert.Equal(0.85f, o.LocalScale.X, 0.001f);
        }
    }

    [Fact]
    public void A_button_with_a_press_motion_of_its_own_has_only_that_one()
    {
        var o = new SceneObject("o");
        // PressMotion shrinks the object to 0.97, while the effect's own press would take it to
        // 0.85. Reading exactly 0.97 after both were told of the press shows that the effect left
        // the scale alone.
        var motion = o.Add<PressMotion>();
        o.Add<Button>();
        var element = o.Add<UIElementEffect>();
        element.showAction = o.Add<UIElementEffectFadeInAction>();
        // The second round also checks the first: had ShowAnim taken the pressed scale of 0.97 for
        // the design, the object would not come back to 1.
        for (var i = 0; i < 2; i++)
        {
            motion.Show(ControlState.Pressed, false);
            element.OnDown(o);
            Runner.Advance(0.2);
            Assert.Equal(0.97f, o.LocalScale.X, 0.0001f);
            // The button is shown anew in the middle of a press, or released.
            if (i == 0) element.ShowAnim();
            else element.OnUp(o);
            motion.Show(ControlState.Normal, false);
            Runner.Advance(0.4);
            Assert.Equal(1, o.LocalScale.X, 0.0001f);
        }
    }

    [Fact]
    public void It_can_be_shown_before_it_was_ever_active()
    {
        var hidden = new SceneObject("hidden");
        // Switched off before the components are added, so none of them has been active when
        // ShowAnim is called.
        hidden.SetActive(false);
        var element = hidden.Add<UIElementEffect>();
        (element.activeChange, element.showAction) = (true, hidden.Add<UIElementEffectPendantJellyPopAction>());
        Runner.Advance(element.ShowAnim() + 0.1);
        Assert.Equal((true, Vector3.One), (hidden.Active, hidden.LocalScale));
    }

    [Fact]
    public void An_interruption_puts_the_view_back_and_its_listener_may_go_on()
    {
        _element.hideAction = _element.Object.Add<UIElementEffectPendantSwayHideAction>();
        _element.actionFinishCallback = interrupted =>
        {
            // IsHideAction is logged from inside the callback: the interrupted action still counts
            // as running when its listener hears of it.
            _log.Add($"{interrupted} {_element.IsHideAction}");
            // Starting a new action from within the callback must survive the rest of StopEffect,
            // so IsShowAction is true after it returns.
            if (interrupted) _element.ShowAnim();
        };
        _element.HideAnim();
        Runner.Advance(0.2);
        Assert.NotEqual(0, _view.LocalAngles.Z, 1f);
        _element.StopEffect();
        Assert.Equal(0, _view.LocalAngles.Z, 0.01f);
        Assert.True(_element.IsShowAction);
        // One second is enough for the show action but less than the 2 seconds until the element
        // hides, so the log has no third entry.
        Runner.Advance(1);
        Assert.Equal(["True True", "False False"], _log);
    }

    [Fact]
    public void A_row_comes_piece_by_piece_and_stands_as_designed_when_interrupted()
    {
        var pieces = new[] { "a", "b", "hidden", "c" }.Select(name => new SceneObject(name, _view)).ToArray();
        // A piece that is switched off beforehand takes no turn and is not switched on by the
        // action.
        pieces[2].SetActive(false);
        _element.showAction = _element.Object.Add<UIElementEffectInTurnAction>();
        // After a quarter of the whole length the pieces are at different stages, and sorting by
        // falling scale gives the order in which they came.
        Runner.Advance(_element.ShowAnim() / 4);
        Assert.Equal(["a", "b", "c"], pieces.Where(p => p.ActiveSelf).OrderByDescending(p => p.LocalScale.X).Select(p => p.Name));
        Assert.True(pieces[3].LocalScale.X < 0.95f);
        _element.StopEffect();
        // Interruption leads to the finished look, not to the state at the start: full scale for
        // each piece, and full alpha for the last one, which had come least far.
        Assert.All(pieces, p => Assert.Equal(1, p.LocalScale.X, 0.0001f));
        Assert.Equal(1, pieces[3].Get<Group>()!.Alpha);
        Runner.Advance(_element.ShowAnim() + 0.1);
        Assert.Equal(["interrupted", "done"], _log);
    }

    [Fact]
    public void A_curve_can_play_and_nothing_can_be_nothing()
    {
        var template = SceneObject.NewTemplate("curve");
        template.Add<CurveTemplate>().animX = Curve.Linear(0, 0, 1, 1);
        Assets.Add("CurveTemplate/element", template);
        new SceneObject("pools").Add<GameObjectPoolManager>();

        var curve = _element.Object.Add<UIElementEffectCurveTemplateAction>();
        (curve.name, curve.info.distanceX, curve.info.duration, _element.showAction) = ("element", 8, 0.5f, curve);
        Assert.Equal(0.5f, _element.ShowAnim());
        Runner.Advance(0.25);
        Assert.Equal(4, _view.LocalPosition.X, 0.01f);
        _element.StopEffect();
        // An interrupted curve goes back to its start, while one that has run out, as below,
        // leaves the view at its end, 8.
        Assert.Equal(0, _view.LocalPosition.X);
        _element.ShowAnim();
        Runner.Advance(0.6);
        Assert.Equal(8, _view.LocalPosition.X, 0.01f);

        // A curve that can't be found gives length 0 and one error, but the show still counts as
        // done, or the element would remain unselectable.
        curve.name = "missing";
        Assert.Equal(0, _element.ShowAnim());
        Assert.True(_element.IsSelectable());
        Assert.Single(Errors);
        // Cleared so that the last check speaks for the empty action alone, which has to finish
        // without an error.
        Errors.Clear();

        _element.showAction = _element.Object.Add<UIElementEffectNoneAction>();
        Assert.Equal(0, _element.ShowAnim());
        Assert.True(_element.IsSelectable());
        Assert.Equal(["interrupted", "done", "done", "done"], _log);
        Assert.Empty(Errors);
    }
}
