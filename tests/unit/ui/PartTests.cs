/*
 * Checks bars, fades, overlays, texts, buttons, scrolling, drawing order and screen placement on
 * small scenes that are built in code. New and NewCanvas make the objects, and the tests fill in
 * the fields that a scene would otherwise bring. Step moves the game on by frames and
 * Runner.Advance by seconds, after which the values are read back from the components. Callbacks
 * write into _told, so its order shows which of them ran and when.
 */
using Brisklume;
using WqKit;
using WqKit.UI;

namespace UiTests;

/// <summary>The small parts that screens and boxes are made of.</summary>
public class PartTests : StageTest
{
    readonly List<string> _told = [];

    /// <summary>
    /// The rect comes before the component, so T finds it there from the start. Without a parent
    /// the object is a root of the scene.
    /// </summary>
    static T New<T>(string name = "o", SceneObject? parent = null) where T : Component, new()
    {
        var o = new SceneObject(name, parent);
        o.AddRect();
        return o.Add<T>();
    }

    /// <summary>
    /// No rect is added here because the canvas has one of its own; the overlay test reads its
    /// size.
    /// </summary>
    static SceneObject NewCanvas()
    {
        var canvas = new SceneObject("canvas");
        canvas.Add<Canvas>();
        return canvas;
    }

    // ---- bars

    [Theory]
    [InlineData(0.999f, "99%")]
    [InlineData(7, "100%")]
    [InlineData(-1, "0%")]
    public void A_bar_shows_whole_percent_of_its_range(float value, string shown)
    {
        var bar = New<ProgressBar>();
        (bar.fillImage, bar.progressText) = (New<Image>(), New<Text>());
        // The percentage is cut and not rounded: 0.999 gives "99%", so "100%" appears only when
        // the bar is full. The fill keeps the exact value, held between 0 and 1.
        bar.SetValueImmedia(value);
        Assert.Equal((Math.Clamp(value, 0, 1), shown), (bar.fillImage.Fill, bar.progressText.Content));
    }

    /// <summary>
    /// With invokeFinishImmedia the callback runs inside SetValueImmedia, otherwise it waits for a
    /// later step. Setting 1 again on a full bar must not tell it a second time in either case.
    /// </summary>
    [Fact]
    public void A_bar_tells_once_that_it_is_full()
    {
        foreach (var atOnce in new[] { true, false })
        {
            var bar = New<ProgressBar>();
            (bar.invokeFinishImmedia, bar.finishedCallback) = (atOnce, () => _told.Add("full"));
            bar.SetValueImmedia(0.3f);
            bar.SetValueImmedia(1);
            Assert.Equal(atOnce ? 1 : 0, _told.Count);
            Step();
            bar.SetValueImmedia(1);
            Step(2);
            Assert.Single(_told);
            _told.Clear();
        }
    }

    [Fact]
    public void A_bar_climbs_in_steps_and_never_back()
    {
        var bar = New<ProgressBar>();
        bar.progressType = ProgressType.Step;
        bar.SetValueTween(0.12f, () => _told.Add("there"));
        // A step adds 0.05 and the last one is cut at the goal, so 0.12 is reached by 0.05, 0.1,
        // 0.12. The callback runs with that last step and not before.
        foreach (var value in new[] { 0.05f, 0.1f, 0.12f })
        {
            Assert.Empty(_told);
            Step();
            Assert.Equal(value, bar.CurrValue, 5);
        }
        // A goal below the present value leaves the bar at 0.12, yet its callback still runs, so
        // whoever waits for it can go on.
        bar.SetValueTween(0.1f, () => _told.Add("no way back"));
        Step(5);
        Assert.Equal(["there", "no way back"], _told);
        Assert.Equal(0.12f, bar.CurrValue, 5);
    }

    /// <summary>
    /// The filling is moved by the part that is missing: (0.25 - 1) * 200 = -150 across, or (0.25 -
    /// 1) * 40 = -30 upright. The other coordinate keeps what it had, 7 or 3.
    /// </summary>
    [Theory]
    [InlineData(MaskedProgressBar.Direction.Horizontal, -150, 7)]
    [InlineData(MaskedProgressBar.Direction.Vertical, 3, -30)]
    public void A_masked_bar_slides_its_filling_in(MaskedProgressBar.Direction direction, float x, float y)
    {
        var template = SceneObject.NewTemplate("bar");
        var filling = SceneObject.NewTemplate("filling", template).Add<Image>();
        filling.Object.AddRect().Resize(new(200, 40));
        filling.Object.Rect!.At = new(3, 7);
        // The fields are set on the template, so the clone already has them when it starts and
        // places its filling without a step.
        var masked = template.Add<MaskedProgressBar>();
        (masked.fillImage, masked.direction, masked.currValue) = (filling, direction, 0.25f);
        Assert.Equal(new Vector2(x, y), template.Clone().Find("filling")!.Rect!.At);
    }

    // ---- fades

    [Fact]
    public void A_fade_that_is_replaced_tells_its_end_and_one_begun_by_that_is_not_lost()
    {
        var fade = New<ImageFade>();
        fade.image = New<Image>();
        Step(30);
        // The callback begins a new fade on the same object while the old one is ending. The old
        // one must not clear away that new fade as it finishes.
        fade.FadeOutAnim(() =>
        {
            _told.Add("out");
            fade.FadeInAnim(() => _told.Add("in"), false);
        });
        // A second fade out during the first is refused: it returns false and its callback is
        // dropped.
        Assert.False(fade.FadeOutAnim(() => _told.Add("never")));
        Runner.Advance(0.12);
        Assert.Equal(["out"], _told);
        Runner.Advance(0.32);
        Assert.Equal(["out", "in"], _told);
        Assert.Equal(1, fade.image.Color.A);

        var group = New<CanvasGroupFade>();
        group.FadeInAnim(() => _told.Add("group in"));
        // Fading in starts from 0 at once, before a step has passed, and the group has found its
        // canvasGroup by itself.
        Assert.Equal(0, group.canvasGroup!.Alpha);
        group.FadeInAnim(() => _told.Add("never"));
        Runner.Advance(0.15);
        Assert.Equal(0.5f, group.canvasGroup.Alpha, 0.05f);
        // At half its way the fade in is replaced by the opposite one. It still tells "group in",
        // ahead of "group out", so a waiting caller is not left hanging.
        group.FadeOutAnim(() => _told.Add("group out"));
        Runner.Advance(0.12);
        Assert.Equal(["out", "in", "group in", "group out"], _told);
    }

    /// <summary>
    /// The overlay multiplies its colour into the picture: (0.5, 1, 1) times (1, 0.5, 1, 0.5) gives
    /// (0.5, 0.5, 1, 0.5). Without a picture it adds one that takes the colour as it is.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_overlay_covers_its_parent_with_its_colour_and_leaves_a_picture_that_was_there(bool hasPicture)
    {
        var overlay = New<ModalOverlay>("overlay", NewCanvas());
        overlay.color = new(1, 0.5f, 1, 0.5f);
        if (hasPicture) overlay.Object.Add<Image>().Color = new(0.5f, 1, 1);
        Step();
        var image = overlay.Get<Image>()!;
        Assert.Equal((new Color(hasPicture ? 0.5f : 1, 0.5f, 1, 0.5f), overlay.Object.Parent!.Rect!.Size), (image.Color, overlay.Object.Rect!.Size));
        overlay.enabled = false;
        Assert.False(image.Enabled || overlay.Get<BoxCollider>()!.Enabled);
        overlay.Destroy();
        Step();
        // Only what the overlay added goes with it: its own image and the collider. An image that
        // was there before lives on.
        Assert.Equal((!hasPicture, true), (image.Destroyed, overlay.Object.Get<BoxCollider>() == null));
    }

    // ---- texts and buttons

    [Fact]
    public void A_loading_text_grows_by_dots_and_begins_again()
    {
        var text = New<Text>();
        text.Content = "Loading";
        text.Object.Add<TextAddStringCycleEffect>();
        var seen = new List<string>();
        // Each look comes 0.31 seconds after the last and finds one dot more. After three dots the
        // text is bare again, which takes five looks to see.
        for (var i = 0; i < 5; i++)
        {
            seen.Add(text.Content);
            Runner.Advance(0.31);
        }
        Assert.Equal(["Loading", "Loading.", "Loading..", "Loading...", "Loading"], seen);
    }

    [Fact]
    public void A_text_shrinks_until_its_lines_fit()
    {
        var text = New<Text>("text", NewCanvas());
        text.Object.Rect!.Resize(new(400, 60));
        text.Wrap = false;
        // Two lines at size 40 are higher than 60, so the size must drop. The lower bound of 40 on
        // the height catches a text that shrinks further than it needs to.
        TextUtil.SetContentWithAdjustFont(text, "one\ntwo", checkH: true, checkW: false, defaultFontSize: 40);
        Assert.InRange(text.Size, 18, 39);
        Assert.InRange(text.Preferred().Y, 40, 60);
        // The same text component goes back to 40, so fitting begins at the default size and not
        // at the one left by the last call.
        TextUtil.SetContentWithAdjustFont(text, "one", true, true, 40);
        Assert.Equal(40, text.Size);
    }

    /// <summary>
    /// Without a view for the disabled status the ordinary button stays visible and only stops
    /// being interactable, which the last case calls "on greyed".
    /// </summary>
    [Theory]
    [InlineData(UIButtonStatus.enable, true, "on")]
    [InlineData(UIButtonStatus.disenable, true, "off")]
    [InlineData(UIButtonStatus.loading, true, "busy")]
    [InlineData(UIButtonStatus.disenable, false, "on greyed")]
    public void A_button_shows_its_status(UIButtonStatus status, bool hasOffView, string shown)
    {
        var (on, off, busy) = (New<Button>("on"), New<Image>("off").Object, New<Image>("busy").Object);
        var handle = New<UIButtonStatusHandle>();
        (handle.enableView, handle.disenableView, handle.loadingView) = (on.Object, hasOffView ? off : null, busy);
        off.SetActive(false);
        // The handle is switched off, cloned and switched on again, so the clone starts with its
        // views already set. Those views lie outside the handle, so the clone still points to the
        // same three objects.
        handle.Object.SetActive(false);
        handle = handle.Object.Clone().Get<UIButtonStatusHandle>()!;
        handle.Object.SetActive(true);
        handle.SetStatus(status);
        Step();
        // Live keeps a button that is hidden behind the off view from being called greyed as well.
        Assert.Equal(shown, string.Join(' ', new[] { on.Object, off, busy }.Where(o => o.Active).Select(o => o.Name)) + (on is { Live: true, Interactable: false } ? " greyed" : ""));
        // One step turns the loading view by -6 degrees, which reads as 354. In the other statuses
        // it does not turn.
        Assert.Equal(status == UIButtonStatus.loading ? 354 : 0, busy.LocalAngles.Z, 2);
    }

    [Fact]
    public void Strips_repeat_and_their_far_edge_counts_as_full()
    {
        var strip = New<UIStripbg>();
        strip.Object.Rect!.Resize(new(100, 50));
        var corners = new Vertex[] { At(-50, -25), At(0, 0), At(50, 25) };
        strip.ModifyMesh(corners);
        // The colours given to the corners are overwritten by their place in the strip: 00 at the
        // near edge, 80 in the middle, ff at the far edge. Plain repeating would bring the far
        // edge back to 00.
        Assert.Equal([0xffff0000, 0xffff8080, 0xffffffff], corners.Select(c => c.Color));

        // A row that is half as wide as a strip shows its middle.
        var camera = new SceneObject("camera") { Position = new(0, 0, -50) }.Add<Camera>();
        strip.Object.SetParent(NewCanvas(), false);
        strip.Object.Add<Image>().Picture = new();
        strip.Enabled = false;
        (strip.Enabled, strip.stripWidth) = (true, 200);
        var list = new DrawList();
        Painter.Paint(camera, list);
        // A row of 100 in a strip of 200 leaves 50 on either side, so it runs from 50 / 200 = 0.25
        // to 150 / 200 = 0.75.
        Assert.Equal([0.25f, 0.25f, 0.75f, 0.75f], list.Vertices.ToArray().Select(v => MathF.Round(v.Uv.X, 2)));

        static Vertex At(float x, float y) => new() { Position = new(x, y, 0), Color = 0x01020304 };
    }

    // ---- scrolling

    static (ScrollHelper, ScrollView) NewScroller()
    {
        // The view is 100 by 100 and the content 300 by 300, so 200 are left to scroll in each
        // direction. The content is resized only after SetContent, which is what fills
        // helper.content.
        var view = New<ScrollView>("view", NewCanvas());
        view.Object.Rect!.Resize(new(100, 100));
        var holder = New<Group>("holder", view.Object).Object;
        (view.Content, view.Horizontal) = (holder, true);
        var helper = new ScrollHelper(view, holder);
        helper.SetContent(New<Image>("content").Object, false);
        helper.content!.Rect!.Resize(new(300, 300));
        return (helper, view);
    }

    [Fact]
    public void Scrolling_keeps_to_the_elastic_rectangle()
    {
        var (helper, view) = NewScroller();
        helper.elasticRect = (new(20, 0), new(300, 200));
        Assert.Equal((-0.1f, 1f, -1f, 1f), (helper.minHPos, helper.maxHPos, helper.minVPos, helper.maxVPos));
        // The position is brought back between the limits in x and y, while z passes through
        // unchanged.
        Assert.Equal(new Vector3(1, -0.5f, 9), helper.GetCorrectedContentPos(new(5, -5, 9)));
        // -0.2 lies below minHPos, and the view reads -0.1 straight afterwards, with no step
        // needed to correct it.
        view.Position = new(-0.2f, 0.5f);
        Assert.Equal(-0.1f, view.Position.X, 4);

        helper.elasticRect = (default, new(100, 100)); // as large as the view: nowhere to go
        Assert.Equal((0, 1), (helper.minHPos, helper.maxHPos));
        // A rectangle with a side as small as 0.5 counts as none: the holder shrinks to nothing
        // and the content goes to the origin.
        helper.elasticRect = (default, new(0.5f, 100));
        Assert.Equal((Vector2.Zero, Vector3.Zero), (helper.contentHolder.Rect!.Size, helper.content!.LocalPosition));
    }

    /// <summary>
    /// The moves run one after the other, to 50 in the first half second and to -50 in the second.
    /// At 0.3 seconds the holder is therefore near 30.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_player_can_take_over_from_scrolling_by_itself_if_that_is_allowed(bool interruptable)
    {
        var (helper, view) = NewScroller();
        helper.elasticRect = (default, new(300, 300));
        helper.AutoScrollAction(interruptable, new WqMoveTo(0.5f, new(50, 0, 0)), new WqMoveTo(0.5f, new(-50, 0, 0)));
        Runner.Advance(0.3);
        Assert.InRange(helper.contentHolder.LocalPosition.X, 20, 40);
        // Setting the position stands for the player's hand. If interruption is allowed the moves
        // end and the holder stays in the middle, at 0; otherwise they run on to -50.
        view.Position = new(0.5f, 0.5f);
        Runner.Advance(1);
        Assert.Equal(interruptable ? 0 : -50, helper.contentHolder.LocalPosition.X, 2);
    }

    // ---- drawing order

    [Fact]
    public void The_order_of_drawing_follows_the_tree()
    {
        var roots = new[] { "a", "b", "c" }.Select(name => new SceneObject(name)).ToArray();
        for (var i = 0; i < 3; i++) _ = new SceneObject($"b{i}", roots[1]);
        var group = roots[1].Children[2].Add<UISortingOrderGroup>();
        var (sprite, own) = (group.Object.Add<Sprite>(), new SceneObject("own", group.Object).Add<Sprite>());
        group.Object.Add<UISortingOrder>();
        own.Object.Add<UISortingOrder>().Order = 5;
        Step(2);
        // Each level of the tree has a tenth of the range above it, in whole numbers: 32767 / 10 =
        // 3276 and 3276 / 10 = 327. The second root and its third child give 2 * 3276 + 3 * 327 =
        // 7533, and the object with Order 5 lies 5 above its group.
        Assert.Equal((7533, 7533, 7538), (group.Order, sprite.Order, own.Order));
        group.Object.SiblingIndex = 0;
        Step();
        // As first child the group has 2 * 3276 + 327 = 6879, and what belongs to it moves along.
        Assert.Equal((6879, 6884), (sprite.Order, own.Order));

        for (var i = 0; i < 12; i++) new SceneObject("more", group.Object).Add<UISortingOrder>();
        group.CheckAndUpdateUISortingOrders();
        // With twelve more children the range is split by 19 and no longer by 10, so the shares
        // get smaller: 2 * 1724 + 90 = 3538.
        Assert.Equal(2 * (32767 / 19) + 32767 / 19 / 19, group.Order);
    }

    // ---- the shape of the screen

    [Fact]
    public void Placements_follow_the_turn_of_the_screen_also_of_what_was_switched_off()
    {
        Screen.Resize(1080, 1920);
        var canvas = NewCanvas();
        TransformInfo NewInfo()
        {
            var o = new SceneObject("o", canvas);
            // Switched off before the component is added, so nothing is placed until both sets of
            // properties are filled in.
            o.SetActive(false);
            var info = o.Add<TransformInfo>();
            info.propertiesPortrait.anchoredPosition = new(0, 7);
            info.propertiesLandscape.anchoredPosition = new(7, 0);
            return info;
        }
        var (on, off) = (NewInfo(), NewInfo());
        on.Object.SetActive(true);
        Assert.Equal(new(7, 0), on.Object.Rect!.At); // until its first step the game takes the screen for wide
        Step();
        Assert.Equal(new(0, 7), on.Object.Rect.At);
        // This one was off during the step that noticed the upright screen. It takes the right
        // placement as it is switched on, without a step.
        off.Object.SetActive(true);
        Assert.Equal(new(0, 7), off.Object.Rect!.At);
        off.Object.SetActive(false);
        Screen.Resize(1920, 1080);
        Step();
        // The turn reaches only what is active; the other keeps its upright place for as long as
        // it is off.
        Assert.Equal((new(7, 0), new(0, 7)), (on.Object.Rect.At, off.Object.Rect.At));
    }

    [Fact]
    public void Only_where_there_is_a_notch_do_things_keep_away_from_it()
    {
        Screen.Resize(2436, 1125);
        foreach (var notch in new[] { false, true })
        {
            new SceneObject("manager").Add<IphoneXAdapterManager>();
            IphoneXAdapterManager.isIphoneX = notch;
            var bounds = New<IphoneXAdapterBounds>().Object.Rect!;
            Step();
            // With a notch, 132 of 2436 are kept free on the left and on the right (2436 - 132 =
            // 2304), and 63 of 1125 at the bottom, but nothing at the top. Without one the anchors
            // stay at the middle.
            Assert.Equal(notch ? new Vector2(132 / 2436f, 63 / 1125f) : new(0.5f), bounds.AnchorMin);
            Assert.Equal(notch ? new Vector2(2304 / 2436f, 1) : new(0.5f), bounds.AnchorMax);
        }
    }

    /// <summary>
    /// A camera of size 5 sees 10 units in height and 17.78 in width. A picture of 400 by 300 is 4
    /// by 3 units and needs 17.78 / 4 = 4.444 and 10 / 3 = 3.333; the larger is taken for both
    /// axes. For 300 by 100 the height decides, with 10.
    /// </summary>
    [Theory]
    [InlineData(400, 300, 4.444f)]
    [InlineData(300, 100, 10)]
    public void A_background_covers_every_view(int width, int height, float scale)
    {
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Size = 5;
        var background = new SceneObject("background").Add<Sprite>();
        background.Picture = new() { Size = new(width, height) };
        background.Object.Add<BackgroundAdapter>();
        // The adapter works on this event, so it must be sent after the picture and the adapter
        // are in place.
        EventManager.ExecuteEvent(CameraAdapter.CAMERA_ADAPTOR_SIZE_CHANGED, camera);
        Assert.Equal(scale, background.Object.LocalScale.X, 2);
    }

    /// <summary>
    /// Full stretches each axis by its own factor and so bends the picture. Min and Max take the
    /// smaller or the larger factor for both and keep its shape.
    /// </summary>
    [Theory]
    [InlineData(FitterPattern.Full, 4.444f, 3.333f)]
    [InlineData(FitterPattern.Min, 3.333f, 3.333f)]
    [InlineData(FitterPattern.Max, 4.444f, 4.444f)]
    public void A_background_fits_the_view_by_its_rule(FitterPattern rule, float x, float y)
    {
        new SceneObject("camera").Add<Camera>().Size = 5;
        var background = new SceneObject("background").Add<Sprite>();
        background.Picture = new() { Size = new(400, 300) };
        background.Object.Add<UIBackgroundAdjustor>().fitter = rule;
        Step();
        Assert.Equal((x, y), (MathF.Round(background.Object.LocalScale.X, 3), MathF.Round(background.Object.LocalScale.Y, 3)));
    }
}
