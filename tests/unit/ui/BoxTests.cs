/*
 * Follows boxes from the request to PopupPanelManager through arrival and departure, and checks
 * their order, the darkness, the animations, caching and failures. Open requests a Plain from a
 * template that the constructor registers, while Kept is put into the cache of UIManager and
 * outlives its departure. Events and callbacks are collected in _told; Told compares and empties
 * it, so a check covers what happened since the one before. Many checks stand just before or after
 * the end of an animation, so a changed duration shows up here.
 */
using Brisklume;
using WqKit;

namespace UiTests;

public class BoxTests : BoxTest
{
    readonly List<string> _told = [];

    /// <summary>A box with nothing in it.</summary>
    class Plain : PopupPanel
    {
        /// <summary>
        /// Leaves a trace in the name, by which a test can tell which of several boxes got the
        /// touch.
        /// </summary>
        public override void BoxOverlayClick() => Object.Name += " touched";

        protected override void OnShowEffectStart()
        {
            base.OnShowEffectStart();
            // A request with a string as data makes the box fail while it opens, after the base
            // class has done its part.
            if (popupPanelAnimInfo!.data is string fault) throw new InvalidOperationException(fault);
        }

        protected override void OnHideEffectStart()
        {
            base.OnHideEffectStart();
            // The same for leaving, chosen by trackV4 of the current request.
            if (popupPanelAnimInfo!.trackV4 == "broken") throw new InvalidOperationException();
        }

        /// <summary>
        /// The runtime type gives the name, so a Kept closes under its own name and not as Plain.
        /// </summary>
        public void Close(PopupPanelWayType way) => HidePopupPanel(new() { popupPanelType = GetType().Name, wayType = way });
    }

    /// <summary>One that stays for the next time.</summary>
    sealed class Kept : Plain, UICacheInfo
    {
        UIHolderType UICacheInfo.HolderType => UIHolderType.Box;
        bool UICacheInfo.GlobalCache => false;
        SceneObject UICacheInfo.CacheGameObject => Object;
    }

    public BoxTests()
    {
        // Tests expect an opened box to be called "Plain", so this name must not simply be taken
        // over with its ending.
        var template = SceneObject.NewTemplate("Plain(Clone)");
        template.AddRect();
        template.Add<Plain>();
        Assets.Add("Popup/Plain", template);
    }

    /// <summary>
    /// One step has to be enough for onLoadDone. If the box did not open, the result is null in
    /// spite of the return type.
    /// </summary>
    Plain Open(PopupPanelWayType way = PopupPanelWayType.Normal)
    {
        Plain? opened = null;
        Manager.ShowBox(new() { popupPanelType = nameof(Plain), url = "Popup/Plain", wayType = way, onLoadDone = box => opened = (Plain)box });
        Step();
        return opened!;
    }

    void Listen()
    {
        EventManager.RegisterEvent<string>("UI_VIEW_SHOW_START", name => _told.Add($"{name} comes"));
        EventManager.RegisterEvent<string>("UI_VIEW_SHOW_FINISHED", name => _told.Add($"{name} is there"));
    }

    /// <summary>
    /// Compares in order and then empties the list. Without arguments it states that nothing has
    /// happened since the last call.
    /// </summary>
    void Told(params string[] expected)
    {
        Assert.Equal(expected, _told);
        _told.Clear();
    }

    [Fact]
    public void Boxes_come_one_after_the_other_and_leave_by_the_back_key_with_the_darkness_below_the_top_one()
    {
        // Notes the layers at each change of the darkness, which later shows the order of escape
        // events and departures.
        EventManager.RegisterEvent(UIBoxOverlay.UIBoxOverlayInfoChangedEvent, () => _told.Add(Layers()));
        foreach (var name in new[] { "a", "b", "c" }) Ask(name, () => _told.Add($"escape {name}"));
        // Nothing opens in the frame of the request, but the darkness is already there.
        Assert.Equal("# PopupPanelManager", Layers());
        Assert.True(EscapeTraverse.CanEscape()); // the key is swallowed
        Step();
        Assert.Equal("# a PopupPanelManager", Layers());
        Step(2);
        // One box has come with each step, and the darkness has moved up to lie directly below the
        // topmost.
        Assert.Equal("a b # c", Layers());
        Runner.Advance(1);
        Assert.Equal(100 / 255f, UIBoxOverlay.Current!.Get<Image>()!.Color.A, 4);
        // Drops what was noted while the boxes came, so that the list below holds their departure
        // alone.
        _told.Clear();

        for (var left = 3; left > 0; left--)
        {
            Assert.True(EscapeTraverse.CanEscape());
            Assert.True(EscapeTraverse.CanEscape()); // while it goes, a second key does nothing
            Runner.Advance(0.46);
            // The time covers one departure. HasBox stays true after c and b have left and turns
            // false after a, when left is 1.
            Assert.Equal(left > 1, UIBoxOverlay.HasBox);
        }
        // Each escape event comes before the layers change. The last "#" is the darkness alone,
        // which needs another moment to fade.
        Told("escape c", "a # b", "escape b", "# a", "escape a", "#");
        Runner.Advance(0.12);
        Assert.Equal("", Layers());
        Assert.False(EscapeTraverse.CanEscape());
        Assert.Empty(Errors);
    }

    [Fact]
    public void Boxes_that_cannot_open_do_not_keep_the_others_waiting()
    {
        // Three ways to fail: a request without a url, a url without a template, and a box that
        // throws while it opens. The alert behind them must still come.
        Manager.ShowBox(new() { popupPanelType = "Nothing" });
        Manager.ShowBox(new() { popupPanelType = "Missing", url = "Popup/Missing" });
        Manager.ShowBox(new() { popupPanelType = "Broken", url = "Popup/Plain", data = "broken" });
        Ask("a");
        Step(5);
        Assert.Equal("# a", Layers());
        Assert.Contains("[PopupPanelManager]LoadFinished: no box for Missing at 'Popup/Missing'", Errors);
        Assert.Contains(Errors, e => e.Contains("broken"));
    }

    [Fact]
    public void Every_box_has_a_template_with_its_class()
    {
        foreach (var field in typeof(PopupPanelManager.Boxes).GetFields())
        {
            var box = (PopupPanelManager.Box)field.GetValue(null)!;
            // A missing template or panel gives null here, which differs from the field name and
            // so fails the test with the name of the box.
            Assert.Equal(field.Name, Assets.Find<SceneObject>(box.Template)?.Get<PopupPanel>()?.GetType().Name);
        }
    }

    [Fact]
    public void What_was_asked_for_before_the_scene_changed_never_comes_and_what_is_asked_for_meanwhile_waits_for_the_canvas()
    {
        Ask("old");
        // Reset drops the waiting "old". "new" is asked for when the canvas is on its way out, so
        // it has to wait until SetCanvas names the next one.
        Manager.Reset();
        UIManager.Instance!.ResetUIHierarchy();
        Canvas.Destroy();
        Ask("new");
        Step(5);
        // While no canvas is there, the darkness must not be drawn on a live one.
        Assert.False(UIBoxOverlay.Current!.Get<Image>()!.Live && UIBoxOverlay.Current.Get<Image>()!.Canvas!.Live);

        UIManager.Instance.SetCanvas(new SceneObject("next").Add<Canvas>());
        Step(2);
        Assert.Equal("# new", Layers());
    }

    [Fact]
    public void A_box_comes_like_a_jelly_and_is_gone_for_good_when_it_has_left()
    {
        Listen();
        var box = Open();
        box.OnHideDone += () => _told.Add("has left");
        Told("Plain comes");
        Assert.True(box.IsShowing);
        Assert.True(box.Object.LocalScale.X < 0.5f);
        // At 0.83 seconds the box is still arriving, and two steps later it is there, which pins
        // down the length of the animation.
        Runner.Advance(0.83);
        Told();
        Step(2);
        Told("Plain is there");
        Assert.Equal(Vector3.One, box.Object.LocalScale);

        box.Close(PopupPanelWayType.Normal);
        Runner.Advance(0.43);
        Told();
        // Closing again shortly before the end must neither start the departure anew nor report it
        // twice.
        box.Close(PopupPanelWayType.Normal);
        Step(2);
        Told("has left");
        Assert.True(box.Destroyed);
    }

    [Fact]
    public void A_box_that_closes_by_itself_once_it_is_there_leaves_once_even_if_the_player_was_faster()
    {
        var box = Open();
        // The box is closed before it has fully arrived, so this second wish to close must not
        // lead to a second departure.
        box.OnShowDone += () => box.Close(PopupPanelWayType.Normal);
        box.OnHideDone += () => _told.Add("has left");
        box.Close(PopupPanelWayType.Normal);
        Runner.Advance(1);
        Told("has left");
    }

    /// <summary>
    /// The first pair is where the box starts, the second where it ends up when it leaves. Up and
    /// down pass through the window; left and right go back to the side they came from.
    /// </summary>
    [Theory]
    [InlineData(PopupPanelWayType.SLIDE_UP, 0, -1920, 0, 1920)]
    [InlineData(PopupPanelWayType.SLIDE_DOWN, 0, 1920, 0, -1920)]
    [InlineData(PopupPanelWayType.SLIDE_LEFT, 1920, 0, 1920, 0)]
    [InlineData(PopupPanelWayType.SLIDE_RIGHT, -1920, 0, -1920, 0)]
    public void A_box_slides_in_beyond_its_place_and_out_of_sight_however_small_the_window_is(PopupPanelWayType way, float x, float y, float toX, float toY)
    {
        // The window is 960 high, yet the distances stay 1920, so they do not depend on its size
        // in pixels.
        Screen.Resize(540, 960);
        Step();
        var box = Open(way);
        var from = new Vector3(x, y, 0);
        Assert.Equal(from, box.Object.LocalPosition);
        var beyond = 0f;
        for (var i = 0; i < 41; i++)
        {
            Step();
            // Measures how far the box has gone past its place. Coming from (0, -1920) and
            // standing at (0, 80), the product is -80 and beyond becomes 80.
            beyond = MathF.Max(beyond, -Vector3.Dot(box.Object.LocalPosition, Vector3.Normalize(from)));
        }
        Assert.InRange(beyond, 60, 100);
        Assert.Equal((Vector3.Zero, false), (box.Object.LocalPosition, box.IsShowing));

        var left = Vector3.Zero;
        // Read inside the callback, since the box does not outlive its departure.
        box.OnHideDone += () => left = box.Object.LocalPosition;
        box.Close(way);
        Runner.Advance(0.32);
        Assert.Equal(new(toX, toY, 0), left);
    }

    [Fact]
    public void A_box_that_exists_once_comes_back_at_once_even_while_it_leaves()
    {
        Listen();
        var box = new SceneObject("Kept").Add<Kept>();
        Assert.True(UIManager.Instance!.AddCacheGameObject(box));
        box.OnHideDone += () => _told.Add("has left");
        for (var i = 0; i < 2; i++)
        {
            // No url is given: the box is found in the cache by its type name, and it shows at
            // once without a step.
            Manager.ShowBox(new() { popupPanelType = nameof(Kept), wayType = PopupPanelWayType.Recover });
            Assert.True(box.IsShowing);
            Runner.Advance(0.32);
            box.Close(PopupPanelWayType.Recover);
            // Two steps are too short for the departure, so the second round calls the box back
            // while it is leaving.
            Step(2);
        }
        // Being called back ends the first departure, which is why "has left" stands before the
        // second arrival. The second departure is still running here.
        Told("Kept comes", "Kept is there", "has left", "Kept comes", "Kept is there");
        Runner.Advance(0.2);
        // The cached box is switched off instead of destroyed, and its alpha is back at 1 for the
        // next time.
        Assert.Equal((false, false, 1f), (box.Destroyed, box.Object.Active, box.Get<Group>()!.Alpha));
    }

    [Fact]
    public void A_box_leaves_even_when_what_it_asks_and_does_at_its_end_fails()
    {
        var (box, asked) = (Open(), 0);
        Runner.Advance(1);
        // The condition is true at each call, so the question counts itself and then throws; the
        // other branch just gives the lambda its result type.
        var message = new SendMessageInfo(default, "broken", _ => ++asked > 0 ? throw new InvalidOperationException() : true, null, null);
        for (var i = 0; i < 2; i++) Manager.HideSendMessageBox(box, message, PopupPanelCloseType.OK);
        Runner.Advance(0.6);
        // Asked once although the box was hidden twice, and the failure kept neither the box nor
        // the darkness.
        Assert.Equal((1, true, false), (asked, box.Destroyed, UIBoxOverlay.HasBox));
    }

    [Fact]
    public void What_is_in_a_corner_stays_there_when_the_window_changes_before_the_box_leaves()
    {
        var box = new SceneObject("Kept");
        box.AddRect().Fill();
        var corner = new SceneObject("corner", box);
        (corner.AddRect().AnchorMin, corner.Rect!.AnchorMax) = (Vector2.One, Vector2.One);
        // The object is inactive while Kept is added, so mainContent is set before the component
        // becomes active.
        box.SetActive(false);
        var kept = box.Add<Kept>();
        kept.mainContent = corner;
        box.SetActive(true);
        UIManager.Instance!.AddCacheGameObject(kept);
        Manager.ShowBox(new() { popupPanelType = nameof(Kept), wayType = PopupPanelWayType.SLIDE_UP });
        Runner.Advance(1);
        // The corner is anchored to the upper right and moves with the window. A place remembered
        // from the arrival would now be wrong, as would a scale other than the new 0.8.
        Screen.Resize(Screen.Width + 300, Screen.Height);
        corner.LocalScale = new(0.8f, 0.8f, 1);
        Step();
        var place = corner.LocalPosition;
        kept.Close(PopupPanelWayType.SLIDE_UP);
        Runner.Advance(1);
        Manager.ShowBox(new() { popupPanelType = nameof(Kept) });
        Runner.Advance(1);
        Assert.Equal(0, Vector3.Distance(place, corner.LocalPosition), 0.01f);
        Assert.Equal(0.8f, corner.LocalScale.X, 0.0001f);
    }

    /// <summary>Such as a letter, which is as long as its words.</summary>
    [Fact]
    public void What_grows_while_the_box_opens_still_fits_into_the_window()
    {
        var template = SceneObject.NewTemplate("Long");
        template.AddRect().Fill();
        var paper = new SceneObject("paper", template);
        paper.AddRect().Resize(new(100, 100));
        paper.Add<FitParent>();
        template.Add<Plain>().mainContent = paper;
        Assets.Add("Popup/Long", template);
        Plain? box = null;
        // The paper grows from 100 to 9000 only after loading, so a scale worked out once from the
        // template would be too large.
        Manager.ShowBox(new() { popupPanelType = "Long", url = "Popup/Long", onLoadDone = opened => (box = (Plain)opened).mainContent!.Rect!.Resize(new(100, 9000)) });
        Runner.Advance(2);
        var content = box!.mainContent!;
        // The lower bound rules out a paper that fits because it was scaled down to nothing.
        Assert.InRange(content.LocalScale.Y * content.Rect!.Height, 1, content.Parent!.Rect!.Height);
    }

    [Fact]
    public void A_box_may_be_opened_again_by_who_hears_that_it_has_left_and_listeners_that_fail_harm_nobody()
    {
        var box = new SceneObject("Kept").Add<Kept>();
        UIManager.Instance!.AddCacheGameObject(box);
        // Each call makes a new request, so the comparison by reference below can tell the second
        // from the first.
        PopupPanelAnimInfo Request() => new() { popupPanelType = nameof(Kept), onLoadDone = _ => throw new InvalidOperationException() };
        box.OnShowDone += () => throw new InvalidOperationException();
        box.OnHideDone += () => throw new InvalidOperationException();
        Manager.ShowBox(Request());
        Runner.Advance(1);
        Assert.False(box.IsShowing);

        var again = Request();
        // Added after a listener that throws, so it is reached only if that failure is caught for
        // each listener by itself.
        box.OnHideDone += () => Manager.ShowBox(again);
        box.Close(PopupPanelWayType.Normal);
        Runner.Advance(0.5);
        // The box was asked for in the middle of its own departure, and the rest of that departure
        // must not replace the new request.
        Assert.Equal((true, true), (box.IsShowing, ReferenceEquals(again, box.popupPanelAnimInfo)));
    }

    [Fact]
    public void A_touch_beside_a_box_reaches_the_topmost_one_only()
    {
        Touch();
        var (lower, upper) = (Open(), Open());
        // A darkness that cannot be seen still has to take touches beside the box.
        upper.uiBoxOverlayInfo.alphaValue = 0;
        UIBoxOverlay.StaticUpdateView();
        // The second half of a double click that opened it.
        Touch();
        // A touch so soon after the opening is ignored, so the name has no trace yet.
        Assert.Equal("Plain", upper.Object.Name);
        Runner.Advance(0.5);
        Touch();
        Assert.Equal(("Plain", "Plain touched"), (lower.Object.Name, upper.Object.Name));
        Runner.Advance(0.5);
        Assert.Equal(0, UIBoxOverlay.Current!.Get<Image>()!.Color.A);

        static void Touch()
        {
            Input.FeedTouch(0, TouchPhase.Began, new(5, 5));
            Step();
            Input.FeedTouch(0, TouchPhase.Ended, new(5, 5));
            Step();
        }
    }
}
