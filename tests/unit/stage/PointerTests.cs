/*
 * Checks input from fed touches, keys, wheel and text up to what listeners and controls tell:
 * hits, clicks, buttons, toggles, sliders, text fields, scrolling lists, colliders and triggers.
 * The constructor sets up a camera and a canvas, and the helpers hang pictures on the canvas or
 * colliders in the world. Feeding alone does nothing: a Step has to follow before handlers are
 * called, and then Told returns what they wrote and empties the list. Positions go through At,
 * which counts from the middle of the screen, and 100 of its pixels are one unit of the world.
 */
namespace StageTests;

public class PointerTests : StageTest
{
    readonly SceneObject _canvas;
    readonly List<string> _told = [];

    public PointerTests()
    {
        new SceneObject("camera") { LocalPosition = new(0, 0, -50) }.Add<Camera>();
        _canvas = new("canvas");
        _canvas.Add<Canvas>().SortingLayer = "UI";
    }

    /// <summary>
    /// Only for parents on a canvas, since the child's Rect is taken for granted.
    /// </summary>
    SceneObject Child(SceneObject parent, string name, float width = 100, float height = 100, float x = 0, float y = 0)
    {
        var child = new SceneObject(name, parent);
        (child.Rect!.Width, child.Rect.Height, child.Rect.At) = (width, height, new(x, y));
        return child;
    }

    /// <summary>
    /// Unlike a bare Child it has an image, so the pointer can hit it and it hides what lies below.
    /// </summary>
    SceneObject Picture_(SceneObject parent, string name, float width = 100, float height = 100, float x = 0, float y = 0)
    {
        var child = Child(parent, name, width, height, x, y);
        child.Add<Image>();
        return child;
    }

    /// <summary>
    /// Subscribes before the test does, so a handler that the test adds later runs after the event
    /// has been written down.
    /// </summary>
    SceneObject Heard(SceneObject o)
    {
        var listener = PointerListener.Of(o);
        listener.Down += x => _told.Add(x.Name + " down");
        listener.Up += x => _told.Add(x.Name + " up");
        listener.Clicked += x => _told.Add(x.Name + " click");
        listener.Held += x => _told.Add(x.Name + " held");
        return o;
    }

    /// <summary>
    /// Stands in the world, not on the canvas, and its size is in units: a width of 2 covers 200
    /// pixels.
    /// </summary>
    SceneObject Thing(string name, float x, float z, Vector3 size)
    {
        var o = new SceneObject(name) { LocalPosition = new(x, 0, z) };
        o.Add<BoxCollider>().Size = size;
        return Heard(o);
    }

    string Told()
    {
        var all = string.Join(" ", _told);
        _told.Clear();
        return all;
    }

    /// <summary>A point of the screen, counted in design pixels from its middle.</summary>
    static Vector2 At(float x, float y = 0) => new(960 + x, 540 + y);

    /// <summary>
    /// One step for each phase, so a test can look at what happened between them.
    /// </summary>
    static void Touch(TouchPhase phase, float x, float y = 0, int finger = 0)
    {
        Input.FeedTouch(finger, phase, At(x, y));
        Step();
    }

    static void Tap(float x, float y = 0)
    {
        // Both phases are fed before any step, as from a quick finger; the two steps play them
        // out.
        Input.FeedTouch(0, TouchPhase.Began, At(x, y));
        Input.FeedTouch(0, TouchPhase.Ended, At(x, y));
        Step(2);
    }

    [Fact]
    public void The_topmost_thing_gets_the_tap_and_hides_the_rest()
    {
        Thing("far", 0, 5, new(20, 20, 0));
        Thing("near", 1, 2, new(2, 2, 0));
        var low = Heard(Picture_(_canvas, "low", 100, 100, -400));
        var high = Picture_(_canvas, "high", 50, 50, -400);
        // 300 is at x 3, past "near", which reaches from 0 to 2. 100 hits both and the nearer
        // wins. -370 lies on "low", just beside "high", which ends at -375.
        Tap(300);
        Tap(100);
        Tap(-370);
        Assert.Equal("far down far up far click near down near up near click low down low up low click", Told());

        // A picture without a listener hides what is below, in its own canvas and in the world.
        Tap(-400);
        Assert.Equal("", Told());
        Assert.True(Pointers.Over is { OnCanvas: true, Object.Name: "high" });

        // It passes the tap on to its parents, though, and need not take it at all.
        high.SetParent(low);
        Tap(-400);
        Assert.Equal("low down low up low click", Told());
        high.SetParent(_canvas);
        // Now the picture lets the touch through instead of hiding what is below, so "low" gets it
        // though it isn't a parent any more.
        high.Add<Group>().Touchable = false;
        Tap(-400);
        Assert.Equal("low down low up low click", Told());
        // With the whole canvas out of the way the world behind it is reached: "far" spans x -10
        // to 10.
        _canvas.Get<Canvas>()!.Touchable = false;
        Tap(-400);
        Assert.Equal("far down far up far click", Told());
        PointerListener.Of(Scenes.FindObject("far")!).Enabled = false;
        Tap(-400);
        Assert.Equal("", Told());
    }

    [Fact]
    public void What_is_drawn_on_top_is_met_first_whatever_it_is()
    {
        var near = Thing("map", 0, 0, new(4, 4, 0));
        var sprite = near.Add<Sprite>();
        var dark = Heard(Picture_(_canvas, "dark", 1000, 1000));
        var lifted = Heard(Picture_(dark, "lifted", 100, 100, 100));
        Heard(Picture_(_canvas, "cover", 1000, 1000));
        // "cover" is the last child, so it lies over "dark" and all that is in it, "lifted"
        // included.
        Tap(100);
        Assert.Equal("cover down cover up cover click", Told());

        var canvas = lifted.Add<Canvas>();
        (canvas.OwnOrder, canvas.SortingLayer) = (true, "Tutor");
        Tap(100);
        Assert.Equal("lifted down lifted up lifted click", Told());
        // A lower touch order lets a sprite of the same layer come first, although it belongs to
        // the world and not to a canvas.
        canvas.TouchOrder = -1;
        (sprite.SortingLayer, sprite.Order) = ("Tutor", 0);
        Tap(100);
        Assert.Equal("map down map up map click", Told());

        // drawn as part of a group it lies where the group does
        var group = near.Add<SortingGroup>();
        Tap(100);
        Assert.Equal("lifted down lifted up lifted click", Told());
        group.DestroyNow();

        // a camera that draws later lies above all that
        var second = new SceneObject("second") { LocalPosition = new(0, 0, -50) };
        // The depth of 1 makes this camera draw after the first, and what it sees is met before
        // the canvas and the lifted picture.
        second.Add<Camera>().Depth = 1;
        second.Get<Camera>()!.Sees = 1 << 5;
        Thing("front", 0, 0, new(1, 1, 0)).Layer = 5;
        Tap(30);
        Assert.Equal("front down front up front click", Told());
    }

    /// <summary>Things of a map: what is seen of them stands beside their collider, alone or as one group in a room.</summary>
    [Fact]
    public void Of_two_things_of_the_world_the_one_that_is_drawn_on_top_is_met()
    {
        var (sofa, lamp) = (NewThing("sofa", 2), NewThing("lamp", 1));
        Assert.Equal("sofa", Met());
        // Both have order 2 now, and among equals the one made later lies on top.
        lamp.GetInChildren<Sprite>()!.Order = 2;
        Assert.Equal("lamp", Met());

        var room = new SceneObject("room").Add<SortingGroup>();
        foreach (var thing in new[] { lamp, sofa }) thing.SetParent(room.Object);
        Assert.Equal("lamp", Met());
        (sofa.Add<SortingGroup>().Order, lamp.Add<SortingGroup>().Order) = (4, 3);
        // Inside the room the things' own groups decide, 4 over 3, whatever the orders of their
        // sprites are.
        Assert.Equal("sofa", Met());
        NewThing("cloud", 5);
        // The cloud's 5 is compared with the room's 0, not with the sofa's 4 inside it. Once the
        // room has 6, all in it lies above the cloud.
        Assert.Equal("cloud", Met());
        room.Order = 6;
        Assert.Equal("sofa", Met());

        static string Met() => PointerHit.Find(At(0)).Object!.Parent!.Name;

        static SceneObject NewThing(string name, int order)
        {
            var thing = new SceneObject(name);
            // Collider and sprite sit in different branches of the thing, so the order has to be
            // found by way of their common parent.
            new SceneObject("Collider", thing).Add<BoxCollider>();
            new SceneObject("1", new("Skins", thing)).Add<Sprite>().Order = order;
            return thing;
        }
    }

    [Fact]
    public void Sliding_off_does_not_click_and_holding_still_does()
    {
        Heard(Picture_(_canvas, "a"));
        Touch(TouchPhase.Began, 0);
        // 45 is still on the picture, which reaches to 50, so a second of waiting counts as
        // holding. 80 is off it, and the release there gives an up without a click.
        Touch(TouchPhase.Moved, 45);
        Runner.Advance(1);
        Touch(TouchPhase.Moved, 80);
        Touch(TouchPhase.Ended, 80);
        Assert.Equal("a down a held a up", Told());
        Touch(TouchPhase.Began, 0);
        // Leaving and coming back before the release clicks all the same.
        Touch(TouchPhase.Moved, 80);
        Touch(TouchPhase.Moved, 10);
        Touch(TouchPhase.Ended, 10);
        Assert.Equal("a down a up a click", Told());
        Touch(TouchPhase.Began, 0);
        Touch(TouchPhase.Cancelled, 0);
        Assert.Equal("a down a up", Told());

        Pointers.MayClick = _ => false;
        // The tap of finger 0 isn't let in at all. Finger 1 is, but MayClick takes its click away,
        // so only down and up are told.
        Pointers.Accepts = touch => touch.Finger == 1;
        Tap(0);
        Touch(TouchPhase.Began, 0, finger: 1);
        Touch(TouchPhase.Ended, 0, finger: 1);
        Assert.Equal("a down a up", Told());
    }

    [Fact]
    public void Handlers_may_destroy_what_they_are_called_for_and_fail()
    {
        var a = Heard(Picture_(_canvas, "a"));
        // The picture is gone before the click would come, so none is told.
        PointerListener.Of(a).Up += _ => a.DestroyNow();
        Tap(0);
        Assert.Equal("a down a up", Told());
        // The throwing handler is the second one, so "b down" is written first. Its failure is
        // reported once and takes neither the up nor the click away.
        PointerListener.Of(Heard(Picture_(_canvas, "b"))).Down += _ => throw new InvalidOperationException("on purpose");
        Tap(0);
        Assert.Equal("b down b up b click", Told());
        Assert.Single(Errors);
    }

    [Fact]
    public void A_button_shows_its_state_and_clicks_by_finger_key_and_code()
    {
        var box = Child(_canvas, "box", 500, 500);
        var button = Picture_(box, "button").Add<Button>();
        var (clicks, states) = (0, new List<ControlState>());
        button.Clicked += () => clicks++;
        button.Object.Add<Recorder>().States = states;

        Input.FeedPointer(At(0));
        Step();
        Touch(TouchPhase.Began, 0);
        Touch(TouchPhase.Moved, 60);
        Touch(TouchPhase.Moved, 0);
        Touch(TouchPhase.Ended, 0);
        // In turn: the pointer rests on it, the finger presses, slides off, comes back and lets
        // go. Just one click comes of all this.
        Assert.Equal([ControlState.Hovered, ControlState.Pressed, ControlState.Normal, ControlState.Pressed, ControlState.Hovered], states);
        Assert.Equal(1, clicks);

        Input.FeedKey(Key.Enter, true);
        // A key held over three steps clicks once. With the two calls from code and the finger's
        // click that makes four.
        Step(3);
        button.Click();
        Pointers.Click(button.Object);
        Assert.Equal(4, clicks);

        // A group above the button disables it for the finger as well as for Click from code.
        box.Add<Group>().Interactable = false;
        Assert.Equal(ControlState.Disabled, button.State);
        Tap(0);
        button.Click();
        Assert.Equal(4, clicks);
        box.Get<Group>()!.Enabled = false;
        // Switching the group off lifts its ban, and the button finds the pointer still resting on
        // it.
        Assert.Equal(ControlState.Hovered, button.State);
        button.Interactable = false;
        Assert.Equal(ControlState.Disabled, button.State);
    }

    sealed class Recorder : Component, IControlLook
    {
        public List<ControlState> States = [];
        public void Show(ControlState state, bool instant) => States.Add(state);
    }

    [Fact]
    public void The_pressed_face_sinks_and_comes_back_exactly()
    {
        var button = Picture_(_canvas, "button");
        var face = Child(button, "face");
        button.Add<Button>();
        button.Add<PressMotion>().Face = face;
        Touch(TouchPhase.Began, 0);
        Runner.Advance(0.1);
        Assert.Equal(-6, face.LocalPosition.Y, 3);
        Assert.Equal(0.97f, button.LocalScale.X, 3);
        Touch(TouchPhase.Ended, 0);
        var largest = 0f;
        // Twelve steps are a fifth of a second. The size is noted before each of them, so the loop
        // catches the swing above 1 before it settles at exactly 1.
        for (var i = 0; i < 12; i++, Step()) largest = Math.Max(largest, button.LocalScale.X);
        Assert.InRange(largest, 1.01f, 1.04f);
        Assert.Equal(0, face.LocalPosition.Y, 3);
        Assert.Equal(1, button.LocalScale.X, 3);
    }

    [Fact]
    public void A_look_is_put_on_and_taken_off_and_copies_know_what_is_below()
    {
        var button = Picture_(_canvas, "button").Add<Button>();
        var image = button.Get<Image>()!;
        (image.Color, image.Lower) = (Color.Parse("#ff0000"), Color.Parse("#00ff00"));
        // The look names a colour only, so the lower colour must stay green while it is on.
        button.Object.Add<StateLook>().Disabled = new() { Color = Color.Parse("#0000ff") };
        button.Interactable = false;
        Assert.Equal("#0000ffff #00ff00ff", $"{image.Color} {image.Lower}");
        // Copied while the look is on: the copy must know the red below it, or it would keep blue
        // as its own colour.
        var copy = button.Object.Clone(_canvas);
        copy.Get<Button>()!.Interactable = true;
        Assert.Equal("#ff0000ff #00ff00ff", $"{copy.Get<Image>()!.Color} {copy.Get<Image>()!.Lower}");
        button.Interactable = true;
        // Set while no look is on, so this is the new colour to return to, not the red remembered
        // from before.
        image.Color = Color.White;
        button.Interactable = false;
        button.Interactable = true;
        Assert.Equal(Color.White, image.Color);
    }

    [Fact]
    public void Toggles_tell_once_and_tabs_are_one_choice()
    {
        var told = new List<string>();
        var tabs = new[] { "a", "b", "c" }.Select((name, i) =>
        {
            var toggle = Picture_(_canvas, name, 90, 90, i * 100).Add<Toggle>();
            toggle.OneOfMany = true;
            toggle.Changed += on => told.Add(name + (on ? "+" : "-"));
            return toggle;
        }).ToArray();
        // Chosen silently, so the first thing told is its "a-" when b takes over. The second tap
        // on b changes nothing and tells nothing.
        tabs[0].Set(true, tell: false);
        Tap(100);
        Tap(100);
        tabs[2].On = true;
        Assert.Equal("a- b+ b- c+", string.Join(" ", told));
        Assert.Equal([false, false, true], tabs.Select(t => t.On));

        Runner.Advance(0.2);
        // Alone again, the toggle can be tapped off, which a tab can't.
        tabs[2].OneOfMany = false;
        (tabs[2].Knob, tabs[2].ShownOn) = (Child(tabs[2].Object, "knob"), [Child(tabs[2].Object, "on")]);
        Tap(200);
        Runner.Advance(0.2);
        Assert.Equal("a- b+ b- c+ c-", string.Join(" ", told));
        Assert.False(tabs[2].ShownOn[0].ActiveSelf);
        Assert.Equal(-48, tabs[2].Knob!.LocalPosition.X, 3);
    }

    [Fact]
    public void A_slider_follows_the_finger_at_once_and_keeps_within_its_bounds()
    {
        var slider = Picture_(_canvas, "slider", 220, 40).Add<Slider>();
        slider.Knob = Picture_(slider.Object, "knob", 20, 20);
        (slider.Max, slider.Whole) = (10, true);
        var told = new List<float>();
        slider.Changed += told.Add;
        Touch(TouchPhase.Began, -100);
        Touch(TouchPhase.Moved, -77);
        Touch(TouchPhase.Moved, -76);
        Touch(TouchPhase.Moved, 500, 300);
        Touch(TouchPhase.Ended, 500, 300);
        // The knob's middle travels from -100 to 100, 20 pixels for each whole value. -100 is 0
        // and no change, -77 and -76 both round to 1, and 500 is cut to 10, however far above the
        // slider the finger is.
        Assert.Equal([1, 10], told);
        Assert.Equal(100, slider.Knob.LocalPosition.X, 3);
        // Silent, but the knob must follow: -100 + 4 * 20 = -20.
        slider.Set(4, tell: false);
        Assert.Equal(2, told.Count);
        Assert.Equal(-20, slider.Knob.LocalPosition.X, 3);
    }

    [Fact]
    public void A_field_is_written_in_like_any_other()
    {
        var field = Picture_(_canvas, "field", 300, 60).Add<InputField>();
        field.MaxLength = 12;
        var (changed, ended) = (new List<string>(), new List<string>());
        field.Changed += changed.Add;
        field.Ended += ended.Add;
        // Nobody has the keyboard yet, so this text must not turn up in the field later.
        Type("lost");
        Tap(0);
        Assert.True(field.Editing);
        Type("Rose");
        Press(Key.Left);
        Input.FeedKey(Key.W, true);
        Step();
        // While a field is being written in, its keys are hidden from the rest of the program.
        Assert.False(Input.Pressed(Key.W));
        // Several code points that make one letter: a single Backspace has to remove them all.
        Type("👩‍🌾");
        Press(Key.Backspace);
        Press(Key.Home);
        Press(Key.Delete);
        Type("n");
        Assert.Equal("nose", field.Value);
        Assert.Equal(["Rose", "Ros👩‍🌾e", "Rose", "ose", "nose"], changed);

        // The cursor stands behind the "n", so this selects "ose". Cut and pasted twice it gives
        // "noseose".
        Press(Key.End, Key.Shift);
        Press(Key.X, Key.Control);
        Press(Key.V, Key.Control);
        Press(Key.V, Key.Control);
        Press(Key.A, Key.Control);
        Press(Key.C, Key.Control);
        Assert.Equal("noseose", Input.Clipboard);
        Press(Key.Right);
        // Seven letters are there and twelve allowed, so only the first five of these, " and ",
        // are taken.
        Type(" and more");
        Assert.Equal("noseose and ", field.Value);

        // The key that ends the writing is nobody else's.
        Input.FeedKey(Key.Back, true);
        Step();
        Assert.False(field.Editing || Input.Pressed(Key.Back));
        Assert.Equal(["noseose and "], ended);
        // An empty field ends like any other: touching outside tells Ended a second time.
        field.Set("", tell: false);
        field.Activate();
        Tap(500);
        Assert.Equal(2, ended.Count);

        static void Type(string text)
        {
            Input.FeedText(text);
            Step();
        }

        static void Press(Key key, Key? with = null)
        {
            // The modifier goes down before the key and up after it, so the field sees both
            // together.
            if (with is { } held) Input.FeedKey(held, true);
            Input.FeedKey(key, true);
            Step();
            Input.FeedKey(key, false);
            if (with is { } released) Input.FeedKey(released, false);
            Step();
        }
    }

    /// <summary>A field with nothing around it, which has the keyboard.</summary>
    InputField Written(string value, int maxLength = 0)
    {
        // The text is as wide as the field and starts at its left edge, so the first letter stands
        // at -150. Tests that tap on letters count from there.
        var field = Picture_(_canvas, "field", 300, 60).Add<InputField>();
        field.Text = Child(field.Object, "text", 300, 60).Add<Text>();
        (field.Text.Align, field.Text.Wrap, field.MaxLength, field.Value) = (TextAlign.Left, false, maxLength, value);
        (field.Cursor, field.Selection) = (Child(field.Object, "cursor", 4, 30), Child(field.Object, "selection"));
        field.Activate(select: false);
        return field;
    }

    /// <summary>Windows tells of AltGr as of Ctrl and Alt, whichever comes first.</summary>
    [Theory]
    [InlineData(Key.Control, Key.Alt)]
    [InlineData(Key.Alt, Key.Control)]
    public void AltGr_writes_letters_and_gives_no_orders(Key first, Key second)
    {
        var field = Written("Ma");
        Input.FeedKey(first, true);
        Input.FeedKey(second, true);
        Input.FeedKey(Key.A, true);
        // Ctrl and A are down, yet with Alt it must write the letter and not select everything.
        Input.FeedText("ł");
        Step();
        Input.FeedText("@");
        Step();
        Assert.Equal("Mał@", field.Value);
        Input.FeedKey(Key.Alt, false);
        Input.FeedKey(Key.A, false);
        Step();
        // Some systems call it a text when a key is pressed with Ctrl.
        Input.FeedKey(Key.A, true);
        // With Alt released it is Ctrl and A again: all is selected, and the text that comes with
        // the key is dropped instead of replacing it.
        Input.FeedText("a");
        Step();
        Assert.True(field.Selection!.Active);
        Assert.Equal("Mał@", field.Value);
        Input.FeedKey(Key.Control, false);
        Step();
        // However short, an order is an order.
        foreach (var down in new[] { true, false })
            foreach (var key in new[] { Key.Control, Key.X }) Input.FeedKey(key, down);
        Step();
        Assert.Equal("", field.Value);
    }

    [Fact]
    public void What_is_composed_is_seen_at_the_cursor_and_written_in_the_end()
    {
        var field = Written("Oh !", maxLength: 6);
        var changed = new List<string>();
        field.Changed += changed.Add;
        Input.FeedKey(Key.Left, true);
        Step();
        Compose("にほんご", 0, 4);
        // Eight letters are shown although six are allowed: the limit holds for what is written,
        // not for what is being composed.
        Assert.Equal(("Oh にほんご!", (3, 7), false), (field.Text!.Content, field.Text.Underlined, field.Selection!.Active));
        // The input method is busy with a part of it.
        Compose("日本語", 1, 2);
        // The part from 1 with length 2 lies at 4 to 6 of the shown text, as the composition
        // begins at 3. The selection marks it and the cursor stands at its end.
        Assert.True(field.Selection.Active);
        Assert.Equal(field.Text.CursorAt(6).X, field.Cursor!.LocalPosition.X, 0.1f);
        Assert.Equal(field.Text.CursorAt(6).X - field.Text.CursorAt(4).X, field.Selection.Rect!.Width, 0.1f);
        // Composing changes only what is shown; the value stays and nobody is told.
        Assert.Equal(("Oh !", 0), (field.Value, changed.Count));
        Compose("", 0, 0);
        Assert.Equal(("Oh !", (3, 3)), (field.Text.Content, field.Text.Underlined));

        // In the place of what is selected; and the key that ends it ends the writing, too.
        Input.FeedKey(Key.Shift, true);
        Input.FeedKey(Key.Home, true);
        Step();
        Compose("지", -1, -1);
        Assert.Equal("지!", field.Text.Content);
        // Shift and Home have selected "Oh ", so only "!" remains and five letters fit. The sixth
        // is dropped, and Enter in the same step ends the writing after the text has gone in.
        Input.FeedText("지구본과 별");
        Input.FeedKey(Key.Enter, true);
        Step();
        Assert.Equal(("지구본과 !", false), (field.Value, field.Editing));
        Assert.Equal(["지구본과 !"], changed);
    }

    /// <summary>The last syllable of a Korean name is being composed until something else happens.</summary>
    [Fact]
    public void Whoever_goes_on_elsewhere_has_written_what_he_sees()
    {
        var (field, dropped) = (Written("민"), 0);
        Input.DropComposition = () => dropped++;
        Compose("지", 1, 0);
        // Touching the start of the text first writes down the syllable behind 민, then moves the
        // cursor, and the input method is told once to drop its composition.
        Tap(-149);
        Assert.Equal(("민지", true, 1), (field.Value, field.Editing, dropped));
        Compose("김", 1, 0);
        Assert.Equal("김민지", field.Text!.Content);
        // A pause ends the composition, too, but the field goes on being written in.
        Runner.Pause(true);
        Runner.Pause(false);
        Step();
        Assert.Equal(("김민지", 2), (field.Value, dropped));
        Compose("!", 1, 0);
        Tap(500);
        Assert.Equal(("김!민지", false, 3), (field.Value, field.Editing, dropped));
        field.Activate();
        // Activate has selected the old name, so the new syllable replaces all of it when the
        // field is switched off.
        Compose("은", 1, 0);
        field.Interactable = false;
        Step();
        Assert.Equal(("은", false, 4), (field.Value, field.Editing, dropped));
        // Static, so it would otherwise live on beyond this test.
        Input.DropComposition = null;
    }

    /// <summary>Neither a finger nor the end of the room cuts through what is one letter for whoever writes it.</summary>
    [Fact]
    public void Letters_stay_whole()
    {
        const string family = "👩‍👧", accented = "e\u0301";
        var field = Written($"{family}{accented}", maxLength: 10);
        var width = field.Text!.Preferred().X;
        // Taps every 3 pixels along the text, so that some fall into the middle of a joined
        // letter. The inserted "a" shows whether the cursor went inside it.
        for (var x = -149f; x < -150 + width; x += 3)
        {
            Tap(x);
            Input.FeedText("a");
            Step();
            Assert.Contains(family, field.Value);
            Assert.Contains(accented, field.Value);
            field.Value = $"{family}{accented}";
        }
        field.Activate(select: false);
        // The two letters take 5 + 2 chars, which leaves 3. "!" fits, but the family needs 5 and
        // must be left out whole.
        Input.FeedText($"!{family}");
        Step();
        Assert.Equal($"{family}{accented}!", field.Value);
    }

    [Theory]
    [InlineData("Rose", Key.Left, "Ros-e")]
    [InlineData("وردة", Key.Right, "ورد-ة")]
    public void Arrows_go_where_they_point(string name, Key back, string written)
    {
        // The cursor starts behind the last letter. In a name that runs from right to left the
        // arrow that goes back is the right one.
        var field = Written(name);
        Input.FeedKey(back, true);
        Step();
        Input.FeedText("-");
        Step();
        Assert.Equal(written, field.Value);
    }

    static void Compose(string text, int start, int length)
    {
        Input.FeedComposition(text, start, length);
        Step();
    }

    /// <summary>There the system shows what else the keys may mean.</summary>
    [Fact]
    public void The_place_where_somebody_writes_is_known()
    {
        var field = Written("Rosehip");
        var width = field.Text!.Preferred().X;
        Assert.Equal(At(-150 + width).X, InputField.WrittenAt!.Value.Min.X, 1f);
        Compose("明美", -1, 0);
        // While composing, the place spans the composed text, from the end of "Rosehip" to the end
        // of what is shown.
        var (min, max) = InputField.WrittenAt.Value;
        Assert.Equal(At(-150 + width).X, min.X, 1f);
        Assert.Equal(At(-150 + field.Text.Preferred().X).X, max.X, 1f);
        Assert.True(min.Y < At(0).Y && max.Y > At(0).Y);
        field.Object.LocalPosition += new Vector3(0, 200, 0);
        // No step lies between the move and this check: the place must be worked out when asked,
        // not kept from before.
        Assert.Equal(min.Y + 200, InputField.WrittenAt.Value.Min.Y, 1f);
        Control.Focused = null;
        Assert.Null(InputField.WrittenAt);
    }

    [Fact]
    public void Lines_end_with_their_paper()
    {
        var field = Picture_(_canvas, "field", 300, 100).Add<InputField>();
        field.Text = Child(field.Object, "text", 300, 100).Add<Text>();
        (field.Text.Size, field.Text.BestFit, field.Text.MinSize) = (30, true, 20);
        Tap(0);
        // Each round offers a digit and a line break. From the third on nothing is taken, not even
        // the digit, because the text has to fit the height of 100 without going below size 20.
        for (var i = 1; i < 9; i++)
        {
            Input.FeedText($"{i}\n");
            Step();
        }
        Assert.Equal("1\n2\n", field.Value);
        Assert.Equal(field.Value, field.Text.Content);
    }

    [Fact]
    public void The_cursor_goes_where_the_finger_points_and_stays_in_sight()
    {
        var field = Picture_(_canvas, "field", 300, 60).Add<InputField>();
        var view = Child(field.Object, "view", 200, 50);
        field.Text = Child(view, "text", 200, 50).Add<Text>();
        (field.Text.Align, field.Text.Wrap) = (TextAlign.Left, false);
        (field.Cursor, field.Selection) = (Child(view, "cursor", 4, 30), Child(view, "selection"));
        field.Value = "Rosehip Lane";
        // The view is 200 wide, so the text begins at -100 and this touch stands just before the
        // first letter.
        Tap(-99);
        Assert.Equal(-100, field.Cursor.LocalPosition.X, 0.5f);
        Touch(TouchPhase.Began, -99);
        Touch(TouchPhase.Moved, -100 + field.Text.Preferred().X);
        Touch(TouchPhase.Ended, -100 + field.Text.Preferred().X);
        Assert.True(field.Selection.Active);
        Assert.Equal(field.Text.Preferred().X, field.Selection.Rect!.Width, 1f);

        // Replaces the selected text and is wider than the view, so the text has to slide until
        // the cursor is back at the right edge. Home slides it the other way.
        Input.FeedText("A much longer name than there is room for");
        Step();
        Assert.InRange(field.Cursor.LocalPosition.X, 90, 100);
        Input.FeedKey(Key.Home, true);
        Step();
        Assert.InRange(field.Cursor.LocalPosition.X, -100, -90);
        Control.Focused = null;
        // Without the keyboard the text returns to its own place and shows its beginning.
        Assert.Equal(0, field.Text.Object.LocalPosition.X, 0.1f);
    }

    (ScrollView View, SceneObject Content) List(SceneObject parent, float width = 300, float height = 1000)
    {
        var view = Picture_(parent, "view", 300, 400);
        view.Add<ClipArea>();
        var scroll = view.Add<ScrollView>();
        scroll.Content = Child(view, "content", width, height);
        var rect = scroll.Content.Rect!;
        // Anchored and held at its upper left corner, so the content's position is that corner: y
        // 200 at the start, half the view's height. Scrolling down makes it larger.
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new(0, 1);
        Step();
        return (scroll, scroll.Content);
    }

    [Fact]
    public void A_list_is_dragged_even_by_its_buttons_glides_on_and_comes_back_from_its_ends()
    {
        var (scroll, content) = List(_canvas);
        Assert.Equal(1, scroll.Position.Y);
        var scrolled = 0;
        scroll.Scrolled += _ => scrolled++;
        Heard(Picture_(content, "button", 200, 100, y: 400));

        // small movements click, larger ones drag and do not
        Touch(TouchPhase.Began, 0, 100);
        Touch(TouchPhase.Moved, 5, 105);
        Touch(TouchPhase.Ended, 5, 105);
        Assert.Equal("button down button up button click", Told());
        Assert.Equal(0, scrolled);
        Touch(TouchPhase.Began, 0, 100);
        Touch(TouchPhase.Moved, 0, 120);
        Touch(TouchPhase.Moved, 0, 150);
        Assert.Equal("button down button up", Told());
        // The first 20 pixels only decide that this is a drag; the content follows from there, so
        // 50 of movement shift it by 30.
        Assert.Equal(200 + 50 - 20, content.LocalPosition.Y, 1);
        Touch(TouchPhase.Ended, 0, 150);
        var released = content.LocalPosition.Y;
        Runner.Advance(0.3);
        Assert.True(content.LocalPosition.Y > released + 30);
        Assert.True(scrolled > 5);

        // far beyond the upper end it gives way less and less, and returns
        Touch(TouchPhase.Began, 0, 0);
        Touch(TouchPhase.Moved, 0, -20);
        Touch(TouchPhase.Moved, 0, -1000);
        // The finger goes down by 1000, but the content only by something between 50 and 300
        // beyond its end.
        Assert.InRange(content.LocalPosition.Y, 200 - 300, 200 - 50);
        Touch(TouchPhase.Ended, 0, -1000);
        Runner.Advance(2);
        Assert.Equal(200, content.LocalPosition.Y, 1);

        scroll.Position = new(0, 0.25f);
        // The content is 600 higher than the view, and 1 is the top. At 0.25 three quarters are
        // scrolled away: 200 + 450 = 650.
        Assert.Equal(650, content.LocalPosition.Y, 1);
        Step(5);
        Assert.Equal(0.25f, scroll.Position.Y, 3);
    }

    /// <summary>Whoever presses on a list that moves wants it to stop: what glides by isn't what he means. What stands beside it is.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nothing_is_clicked_that_glides_by(bool byWheel)
    {
        var (list, content) = List(_canvas, height: 5000);
        // Taller than the list itself, so it is under the finger wherever the gliding has come to.
        Heard(Picture_(content, "button", 300, 9000));
        Heard(Picture_(list.Object, "close", 40, 40, 120));
        Glide();
        // "close" belongs to the view and not to the moving content, so it can be clicked while
        // the list glides.
        Click(120);
        Assert.Equal("close down close up close click", Told());
        Glide();
        // This touch only stops the list; the same one on the resting list clicks.
        Click(0);
        Assert.Equal("", Told());
        var stopped = content.LocalPosition.Y;
        Step(5);
        Assert.Equal(stopped, content.LocalPosition.Y, 1);
        Click(0);
        Assert.Equal("button down button up button click", Told());

        void Glide()
        {
            if (byWheel)
            {
                Input.FeedPointer(At(0));
                Input.FeedWheel(-1);
                Step();
            }
            else
            {
                Touch(TouchPhase.Began, 0, 0);
                Touch(TouchPhase.Moved, 0, 20);
                Touch(TouchPhase.Moved, 0, 60);
                Touch(TouchPhase.Ended, 0, 60);
            }
            // Throws away what the dragging itself has told, so that the test sees the click
            // alone.
            Told();
        }

        static void Click(float x)
        {
            Touch(TouchPhase.Began, x);
            Touch(TouchPhase.Ended, x);
        }
    }

    [Fact]
    public void The_wheel_moves_the_innermost_list_that_has_room_and_else_pinches_the_world()
    {
        var (outer, _) = List(_canvas);
        var (inner, _) = List(outer.Content!, height: 500);
        // The outer content hangs by its upper left corner, so this puts the inner list right over
        // the visible part of the outer one.
        inner.Object.LocalPosition = new(150, -200, 0);
        Input.FeedPointer(At(0));
        Turn(-1);
        Assert.True(inner.Position.Y < 0.5f && outer.Position.Y == 1);
        // Lower than its view, the inner list has nothing to scroll, so the wheel goes on to the
        // outer one.
        inner.Content!.Rect!.Height = 100;
        Turn(-1);
        Assert.True(outer.Position.Y < 1);

        Input.FeedPointer(At(500));
        Input.FeedWheel(1);
        var (apart, most) = (0f, 0);
        for (var i = 0; i < 30; i++)
        {
            Step();
            most = Math.Max(most, Input.Touches.Count);
            // Beside the lists one turn of the wheel plays two fingers that move apart by 60 in
            // all and are lifted again within the 30 steps.
            if (Input.Touches.Count == 2) apart += Input.Touches[1].Moved.X - Input.Touches[0].Moved.X;
        }
        Assert.Equal((60, 2, 0), (apart, most, Input.Touches.Count));

        static void Turn(float turns)
        {
            Input.FeedWheel(turns);
            Runner.Advance(1);
        }
    }

    [Fact]
    public void Lists_in_lists_share_the_drag_by_its_direction()
    {
        var (outer, _) = List(_canvas);
        var (inner, _) = List(outer.Content!, width: 800, height: 400);
        (inner.Horizontal, inner.Vertical) = (true, false);
        inner.Object.LocalPosition = new(150, -200, 0);
        Step();
        // Mostly sideways, so the horizontal inner list takes it and the outer one doesn't move at
        // all, in spite of the 20 upwards. The next drag is the other way round.
        Drag(-100, 20);
        Assert.True(inner.Position.X > 0.1f && outer.Position.Y == 1);
        var before = inner.Position.X;
        Drag(20, 100);
        Assert.True(inner.Position.X == before && outer.Position.Y < 1);

        static void Drag(float x, float y)
        {
            Touch(TouchPhase.Began, 0);
            for (var i = 1; i <= 4; i++) Touch(TouchPhase.Moved, x * i / 4, y * i / 4);
            // The finger rests before it is lifted, so no glide adds to what the drag has moved.
            Runner.Advance(0.5);
            Touch(TouchPhase.Ended, x, y);
            Runner.Advance(1);
        }
    }

    [Fact]
    public void Rays_and_points_find_colliders_in_order()
    {
        var turned = Thing("turned", 0, 10, new(2, 2, 2));
        (turned.LocalAngles, turned.LocalScale) = (new(0, 45, 0), new(2, 1, 1));
        var flat = Thing("flat", 0, 20, new(4, 4, 0));
        flat.LocalScale = new(1, 1, 0);
        var disc = new SceneObject("disc") { LocalPosition = new(1, 0, 5) };
        disc.Add<CircleCollider>().Radius = 1;

        var hits = new List<RayHit>();
        Colliders.RayAll(Vector3.Zero, Vector3.UnitZ, 100, hits);
        Assert.Equal(["disc", "turned", "flat"], hits.Select(h => h.Object.Name));
        // The turned box is 1 deep on either side of its middle. At 45 degrees the ray through the
        // middle meets its face the square root of 2 earlier.
        Assert.Equal(10 - MathF.Sqrt(2), hits[1].Distance, 3);
        // "turned" is only 1 high on each side, so at y 1.5 just the flat one is left, although
        // its depth is scaled to nothing.
        Assert.Equal("flat", Colliders.At(new(0, 1.5f))!.Object.Name);
        Assert.Null(Colliders.At(new(-2.5f, 0)));
        flat.Layer = 3;
        Assert.Equal(flat, Colliders.Ray(Vector3.Zero, Vector3.UnitZ, layers: 1 << 3)!.Value.Object);
        // Starts behind everything: a ray must not find what lies at its back.
        Assert.Null(Colliders.Ray(new(0, 0, 21), Vector3.UnitZ));

        // What changes its shape or place is found where it is now, also below a parent that slants it.
        var area = new SceneObject("area", new("stretched") { LocalPosition = new(20, 0, 0), LocalScale = new(4, -1, 1) }) { LocalAngles = new(0, 0, 45) }.Add<BoxCollider>();
        area.Size = new(2, 1, 0);
        // Seen from the stretched and mirrored parent, (22.5, -0.5) is (0.625, 0.5). Turned back
        // by 45 degrees that is about (0.8, -0.09), inside a box of 2 by 1. The other point comes
        // to (0.09, -0.8) and fits only once the sides are swapped.
        Assert.True(Found(22.5f, -0.5f) && !Found(22.5f, 0.5f));
        area.Size = new(1, 2, 0);
        Assert.True(Found(22.5f, 0.5f) && !Found(22.5f, -0.5f));
        area.Object.Parent!.LocalPosition = new(30, 0, 0);
        Assert.True(Found(32.5f, 0.5f) && !Found(22.5f, 0.5f));
        var bay = new SceneObject("bay") { LocalPosition = new(40, 0, 0), LocalAngles = new(0, 180, 0), LocalScale = new(2, 1, 1) }.Add<PolygonCollider>();
        (bay.Offset, bay.Corners) = (new(1, 0, 0), [new(0, 0), new(4, 0), new(4, 4), new(2, 1), new(0, 4)]);
        // World x is 40 - 2 * (corner x + 1). So 34 is corner x 2, where the notch comes down to 1
        // and a height of 2 is outside. 38.5 is -0.25, just beside the shape.
        Assert.True(Found(37.5f, 1) && Found(31, 3) && !Found(34, 2) && !Found(38.5f, 1) && !Found(34, -0.1f));

        static bool Found(float x, float y) => Colliders.At(new(x, y)) != null;

        // One on a canvas covers its rectangle, and so all that lies behind it in the world.
        var cover = Child(_canvas, "cover");
        cover.Rect!.Fill();
        cover.Add<BoxCollider>();
        Assert.Equal(cover, Colliders.At(new(-2.5f, 0))!.Object);
        Assert.Equal(cover, Colliders.At(new(9.5f, 5.3f))!.Object);
        // Half as wide, it no longer reaches x 9.5, and the point is free at once.
        cover.Rect.Width /= 2;
        Assert.Null(Colliders.At(new(9.5f, 5.3f)));
        cover.SetActive(false);
        // With the cover asleep the nearest thing is the disc at 5, beyond the length of 4.
        Assert.Null(Colliders.Ray(Vector3.Zero, Vector3.UnitZ, 4));
    }

    sealed class Door : Component, IContact
    {
        public readonly List<string> Told = [];
        void IContact.Entered(Collider other) => Told.Add(other.Object.Name + " in");
        void IContact.Stays(Collider other) => Told.Add(other.Object.Name + " stays");
        void IContact.Left(Collider other) => Told.Add(other.Object.Name + " out");
    }

    [Fact]
    public void A_trigger_tells_who_comes_stays_and_goes()
    {
        var room = Thing("room", 0, 0, new(2, 2, 2));
        room.Get<Collider>()!.Trigger = true;
        room.LocalAngles = new(0, 0, 45);
        var door = room.Add<Door>();
        // Covers the room but is a trigger itself, and triggers don't tell of each other: its name
        // must never turn up.
        Thing("other", 0, 0, new(9, 9, 9)).Get<Collider>()!.Trigger = true;
        var cat = Thing("cat", 3, 0, new(1, 1, 1));
        var dog = Thing("dog", 1.8f, 0, new(1, 1, 1));
        Step();
        // Turned by 45 degrees, the room reaches 1.41 along x, and the dog's near side is at 1.3.
        Assert.Equal(["dog in"], door.Told);
        // Here only the upright boxes around both overlap. The cat's nearest corner (1.2, 1.2) is
        // still outside the slanted edge, so nothing may be told.
        cat.LocalPosition = new(1.7f, 1.7f, 0);
        Step();
        cat.LocalPosition = new(1, 1, 0);
        dog.DestroyNow();
        Step(2);
        // The cat now begins at z 1.5, and the room ends at 1: depth counts as well.
        cat.LocalPosition = new(1, 1, 2);
        Step();
        Assert.Equal(["dog in", "dog stays", "cat in", "dog out", "cat stays", "cat out"], door.Told);

        // Once the room is flat, a flat thing meets it at any depth; the leaf is 40 away.
        room.Get<BoxCollider>()!.Size = new(2, 2, 0);
        Thing("leaf", 0, 40, new(1, 1, 0));
        Step();
        Assert.Equal("leaf in", door.Told[^1]);
    }

    [Fact]
    public void Every_tap_of_a_quick_finger_is_seen_and_keys_repeat()
    {
        Heard(Picture_(_canvas, "a"));
        // Two whole taps are fed before any step. Their six phases are played out one after
        // another, so none of them is swallowed.
        for (var i = 0; i < 2; i++)
            foreach (var phase in new[] { TouchPhase.Began, TouchPhase.Moved, TouchPhase.Ended }) Input.FeedTouch(0, phase, At(0));
        Step(10);
        Assert.Equal("a down a up a click a down a up a click", Told());

        Input.FeedKey(Key.Left, true);
        var times = 0;
        for (var i = 0; i < 60; i++)
        {
            Step();
            if (Input.Repeats(Key.Left)) times++;
        }
        // Sixty steps are one second of holding the key.
        Assert.InRange(times, 10, 20);
        Touch(TouchPhase.Began, 0);
        // A pause lets go of all that is held: the touch ends with an up but no click, and the key
        // must be pressed anew.
        Runner.Pause(true);
        Runner.Pause(false);
        Step(2);
        Assert.False(Input.Held(Key.Left));
        Assert.Empty(Input.Touches);
        Assert.Equal("a down a up", Told());

        // Nor does anything stay held that the stage hadn't even seen yet.
        Input.FeedTouch(0, TouchPhase.Began, At(0));
        Input.FeedKey(Key.Left, true);
        Runner.Pause(true);
        Runner.Pause(false);
        Step(3);
        Assert.False(Input.Held(Key.Left));
        Assert.Empty(Input.Touches);
        Assert.Equal("a down a up", Told());
    }
}
