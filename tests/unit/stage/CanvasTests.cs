/*
 * Checks how rectangles on a canvas are placed, arranged and drawn. The constructor makes a camera
 * and a bare object, and each test adds the Canvas itself before it hangs children below with
 * Child. Geometry is compared either in the units of the canvas or, after Painter has filled the
 * shared draw list, in pixels of the screen. Layouts and the canvas itself are brought up to date
 * by Step, so tests that depend on them step before they compare.
 */
namespace StageTests;

public class CanvasTests : StageTest
{
    readonly Camera _camera;
    readonly SceneObject _canvas;
    readonly DrawList _list = new();

    public CanvasTests()
    {
        // The camera stands off the origin, so a canvas that didn't follow it would give wrong
        // places.
        _camera = new SceneObject("camera") { LocalPosition = new(3, 2, -50) }.Add<Camera>();
        _canvas = new("canvas");
    }

    /// <summary>
    /// Rect is used at once, without a check for null. The tests therefore add the Canvas before
    /// the first child.
    /// </summary>
    SceneObject Child(SceneObject parent, string name = "child", float width = 100, float height = 100, float x = 0, float y = 0)
    {
        var child = new SceneObject(name, parent);
        (child.Rect!.Width, child.Rect.Height, child.Rect.At) = (width, height, new(x, y));
        return child;
    }

    static void Near(Vector2 expected, Vector2 actual, float by = 0.01f) =>
        Assert.True(Vector2.Distance(expected, actual) < by, $"{expected} expected, but {actual}");

    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.001f, $"{expected} expected, but {actual}");

    /// <summary>All corners of the picture drawn last, as they come out on the screen.</summary>
    (Vector2 Min, Vector2 Max) Painted()
    {
        Painter.Paint(_camera, _list);
        // If nothing is drawn the limits stay crossed, so this is of use only when there is
        // something to see.
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var vertex in _list.Vertices)
        {
            // Vertices are in world units, and the camera turns them into pixels.
            var at = _camera.ToScreen(vertex.Position);
            (min, max) = (Vector2.Min(min, at), Vector2.Max(max, at));
        }
        return (min, max);
    }

    /// <summary>
    /// The design is 1920 x 1080, or 1080 x 1920 in an upright window. With -1 all of it stays in
    /// sight: 1440 x 1080 is scaled by 0.75, which makes the canvas 1440 high. With 1 the height of
    /// the design is kept, with 0 its width: 2560 x 1080 gives 1080 * 1920 / 2560 = 810.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, -1, 1920, 1080)]
    [InlineData(1440, 1080, -1, 1920, 1440)]
    [InlineData(2560, 1080, -1, 2560, 1080)]
    [InlineData(1440, 1080, 1, 1440, 1080)]
    [InlineData(2560, 1080, 0, 1920, 810)]
    [InlineData(540, 960, -1, 1080, 1920)]
    public void The_canvas_fills_every_window_and_all_of_the_design_is_in_sight(int width, int height, float match, float canvasWidth, float canvasHeight)
    {
        _canvas.Add<Canvas>().Match = match;
        // A rectangle without size at the upper right anchor is the corner itself, so it must land
        // on the last pixel of the window.
        var corner = Child(_canvas, width: 0, height: 0);
        corner.Rect!.AnchorMin = corner.Rect.AnchorMax = Vector2.One;
        Screen.Resize(width, height);
        Step();
        Near(new(canvasWidth, canvasHeight), _canvas.Rect!.Size);
        Near(new(width, height), _camera.ToScreen(corner.Position));

        // and it follows its camera in the same step in which that moves
        _camera.Size = 8;
        _camera.Object.LocalPosition = new(-7, 1, -40);
        Step();
        Near(new(width, height), _camera.ToScreen(corner.Position));
        // The canvas takes x and y from its camera and stands 5 in front of it: -40 + 5.
        Near(new(-7, 1, -35), _canvas.Position);
    }

    [Fact]
    public void A_stretched_rectangle_keeps_its_margins_wherever_it_goes()
    {
        _canvas.Add<Canvas>();
        var panel = Child(_canvas, "panel", 400, 300);
        // Pivots away from the middle show that margins are counted from the edges.
        panel.Rect!.Pivot = new(0, 1);
        var inner = Child(panel, "inner");
        inner.Rect!.Pivot = new(0.2f, 0.7f);
        inner.Rect.Fill(left: 10, bottom: 20, right: 30, top: 40);
        CheckMargins(inner);
        panel.Rect.Resize(new(600, 200));
        CheckMargins(inner);
        CheckMargins(panel.Clone(_canvas).Find("inner")!);

        var wide = Child(_canvas, "wide", 1000, 800, x: 50);
        var (place, size) = (inner.Position, inner.Rect.Size);
        // Keeping the world place is the default: position and size stay, and the margins change
        // instead.
        inner.SetParent(wide);
        Near(place, inner.Position);
        Near(size, inner.Rect.Size);
        inner.SetParent(panel, keepWorld: false);
        // The margins are set anew, because the move before has altered them. The next move,
        // without keeping the world place, has to carry them over to the wide parent.
        inner.Rect.Fill(10, 20, 30, 40);
        inner.SetParent(wide, keepWorld: false);
        CheckMargins(inner);

        static void CheckMargins(SceneObject o)
        {
            // Min and Max are counted from a rectangle's own pivot, so the local position has to
            // be added before comparing with the parent's edges.
            var (rect, parent, at) = (o.Rect!, o.Parent!.Rect!, new Vector2(o.LocalPosition.X, o.LocalPosition.Y));
            Near(new(10, 20), at + rect.Min - parent.Min);
            Near(new(30, 40), parent.Max - at - rect.Max);
        }
    }

    [Fact]
    public void An_object_moved_by_hand_stays_there_when_its_parent_grows()
    {
        _canvas.Add<Canvas>();
        var panel = Child(_canvas, "panel", 400, 300);
        var badge = Child(panel, "badge", 20, 20, x: -5, y: -5);
        badge.Rect!.AnchorMin = badge.Rect.AnchorMax = Vector2.One;
        badge.LocalPosition += new Vector3(-10, 0, 0);
        panel.Rect!.Width = 500;
        // The right edge moves from 200 to 250, and the badge keeps its distance from it: 5 from
        // the start and 10 moved by hand.
        Near(new Vector3(250 - 15, 150 - 5, 0), badge.LocalPosition);
    }

    /// <summary>
    /// The pixels reach beyond the 60 x 60 that count for the layout: 10 to the left and right, 20
    /// below, and nothing above.
    /// </summary>
    static readonly Picture Frame = new() { Size = new(60), Min = new(-10, -20), Max = new(70, 60), Border = new(20, 25, 20, 25), Texture = new(80, 80) };

    [Fact]
    public void A_nine_slice_keeps_its_border_and_lets_its_shadow_reach_out()
    {
        _canvas.Add<Canvas>();
        var image = Child(_canvas, "image", 300, 200).Add<Image>();
        image.Picture = Frame;
        var (min, max) = Painted();
        // The middle of the screen is 960, 540. Half the image is taken off, and then the shadow
        // outside of it.
        Near(new(960 - 150 - 10, 540 - 100 - 20), min);
        Near(new(960 + 150 + 10, 540 + 100), max);
        Assert.Equal(9 * 4, _list.Vertices.Length);
        // The first patch is the lower left corner with the shadow around it: 30 x 45 pixels of the picture, unstretched.
        var patch = _list.Vertices[..4].ToArray();
        Near(new(30, 45), _camera.ToScreen(patch[2].Position) - _camera.ToScreen(patch[0].Position));
        // The texture is counted from its top, so 45 pixels above its lower edge is 1 - 45 / 80.
        Near(new(30 / 80f, 1 - 45 / 80f), patch[2].Uv);

        // Hollow leaves out the middle patch alone, so the outline stays the same with eight
        // patches.
        image.Hollow = true;
        Assert.Equal((min, max), Painted());
        Assert.Equal(8 * 4, _list.Vertices.Length);

        image.Object.Rect!.Resize(new(20, 200));
        (min, max) = Painted();
        // Two borders of 20 don't fit into a width of 20, so they shrink by half, and the shadow
        // with them, from 10 to 5 on each side.
        Near(new(20 + 2 * 5), new(max.X - min.X));
    }

    /// <summary>
    /// The image is 200 x 100. A quarter of a circle covers one quarter of it, 100 x 50, and half a
    /// circle one half. At 0.95 the missing piece no longer changes the outline, so the full size
    /// is expected.
    /// </summary>
    [Theory]
    [InlineData(FillMode.Horizontal, 0.25f, 50, 100)]
    [InlineData(FillMode.Vertical, 0.25f, 200, 25)]
    [InlineData(FillMode.Radial, 0.25f, 100, 50)]
    [InlineData(FillMode.Radial, 0.5f, 100, 100)]
    [InlineData(FillMode.Radial, 0.95f, 200, 100)]
    [InlineData(FillMode.Horizontal, 1, 200, 100)]
    public void A_filled_image_shows_its_share(FillMode mode, float fill, float width, float height)
    {
        _canvas.Add<Canvas>();
        var image = Child(_canvas, "image", 200, 100).Add<Image>();
        (image.FillMode, image.Fill) = (mode, fill);
        var (min, max) = Painted();
        Near(new(width, height), max - min);
        // An empty image must give no vertices at all, not quads without area.
        image.Fill = 0;
        Painter.Paint(_camera, _list);
        Assert.Equal(0, _list.Vertices.Length);
    }

    [Fact]
    public void Canvases_draw_in_tree_order_and_a_lifted_one_at_its_own_place()
    {
        _canvas.Add<Canvas>().SortingLayer = "UI";
        var names = new Dictionary<Texture, string>();
        SceneObject Picture_(SceneObject parent, string name)
        {
            var o = Child(parent, name);
            // A texture of its own for each picture keeps batches from being merged, and lets a
            // batch be named by its texture.
            o.Add<Image>().Picture = new() { Texture = new(1, 1) };
            names[o.Get<Image>()!.Picture!.Texture] = name;
            return o;
        }
        string Order()
        {
            Painter.Paint(_camera, _list);
            return string.Join(" ", _list.Batches.ToArray().Select(b => names[b.Texture]));
        }
        var a = Picture_(_canvas, "a");
        Picture_(a, "a1");
        Picture_(_canvas, "b");
        var world = new SceneObject("w").Add<Sprite>();
        world.Picture = new() { Texture = new(1, 1) };
        names[world.Picture.Texture] = "w";
        Assert.Equal("w a a1 b", Order());

        // With its own order, a canvas takes everything below it along: a1 moves together with a.
        // Tutor is drawn after UI, Grid before the world.
        var lifted = a.Add<Canvas>();
        (lifted.OwnOrder, lifted.SortingLayer) = (true, "Tutor");
        Assert.Equal("w b a a1", Order());
        lifted.SortingLayer = "Grid";
        Assert.Equal("a a1 w b", Order());
        // A disabled canvas hides what is below it. Only when it is destroyed does the outer
        // canvas draw these again, at their old place.
        lifted.Enabled = false;
        Assert.Equal("w b", Order());
        lifted.DestroyNow();
        Assert.Equal("w a a1 b", Order());

        // Without a canvas above it, a1 is drawn with the world, so before the canvas.
        a.Find("a1")!.SetParent(null);
        Assert.Equal("w a1 a b", Order());
    }

    [Fact]
    public void Groups_fade_and_areas_clip_what_is_below_them()
    {
        _canvas.Add<Canvas>();
        var panel = Child(_canvas, "panel", 400, 400);
        panel.Add<Group>().Alpha = 0.5f;
        var view = Child(panel, "view", 200, 200);
        view.Add<ClipArea>();
        var inner = Child(view, "inner", 200, 200, x: 150);
        inner.Add<ClipArea>();
        inner.Add<Group>().Alpha = 0.5f;
        Child(inner, "image", 1000, 1000).Add<Image>();
        Painter.Paint(_camera, _list);
        // Nested areas clip to what they share: the view spans -100 to 100 and the inner one 50 to
        // 250, which leaves 50 to 100.
        var clip = _list.Batches[0].Clip!;
        Near(new(960 + 50, 540 - 100), _camera.ToScreen(clip.Min));
        Near(new(960 + 100, 540 + 100), _camera.ToScreen(clip.Max));
        // Alpha is the top byte, and groups multiply: 0.5 * 0.5 * 255 is 63.75, rounded to 64.
        Assert.Equal(64u, _list.Vertices[0].Color >> 24);
    }

    [Fact]
    public void A_steady_canvas_allocates_nothing()
    {
        _canvas.Add<Canvas>();
        var panel = Child(_canvas, "panel", 400, 400);
        panel.Add<Layout>();
        panel.Add<ClipArea>();
        for (var i = 0; i < 20; i++)
        {
            var item = Child(panel, "item");
            item.Add<Image>().Picture = Frame;
            item.Add<Button>();
        }
        // With the pointer above the panel, the search for what lies under it is measured too.
        Input.FeedPointer(new(960, 540));
        // The first frames may allocate, while lists grow to their size. After that, not a single
        // byte is allowed.
        Frames(5);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(20);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Frames(int count)
        {
            while (count-- > 0)
            {
                Step();
                Painter.Paint(_camera, _list);
            }
        }
    }

    [Fact]
    public void Layouts_arrange_what_is_there_and_fit_around_it()
    {
        _canvas.Add<Canvas>();
        var column = Child(_canvas, "column", 300, 10);
        var layout = column.Add<Layout>();
        (layout.Spacing, layout.Padding, layout.FitHeight, layout.Align) = (new(0, 16), new(10, 20, 30, 40), true, TextAlign.Left);
        var (a, b, c) = (Child(column, "a", 50, 60), Child(column, "b", 80, 20), Child(column, "c", 50, 30));
        // Stretched to its parent, it is neither arranged nor counted in the height.
        Child(column, "ground").Rect!.Fill();
        b.SetActive(false);
        Step();
        // Inactive b takes neither room nor spacing. Padding goes left, bottom, right, top, so 40
        // is above and 20 below.
        Assert.Equal(40 + 60 + 16 + 30 + 20, column.Rect!.Height);
        Near(Corner(column) + new Vector2(10, -40), Corner(a));
        Near(Corner(column) + new Vector2(10, -40 - 60 - 16), Corner(c));

        // a row in the column, which grows before the column is arranged
        b.SetActive(true);
        var row = b.Add<Layout>();
        (row.Way, row.FitWidth, row.FitHeight) = (LayoutWay.Right, true, true);
        Child(b, "b1", 30, 70);
        var b2 = Child(b, "b2", 40, 50);
        Step();
        Near(new(70, 70), b.Rect!.Size);
        // The row is 70 high and b2 only 50, so it is centred, 10 below the upper edge.
        Near(Corner(b) + new Vector2(30, -10), Corner(b2));
        Near(Corner(column) + new Vector2(10, -40 - 60 - 16 - 70 - 16), Corner(c));

        // whoever moves a child in between is not disturbed
        a.LocalPosition += new Vector3(5, 0, 0);
        Step(2);
        // Arranging again keeps what was added by hand: 10 of padding and 5 of the move.
        Near(Corner(column) + new Vector2(15, -40), Corner(a));

        var grid = Child(_canvas, "grid", 250, 100);
        (grid.Add<Layout>().Way, grid.Get<Layout>()!.Spacing, grid.Get<Layout>()!.FitHeight) = (LayoutWay.Grid, new(10, 10), true);
        var cells = Enumerable.Range(0, 5).Select(i => Child(grid, "cell" + i, 70, 40)).ToArray();
        Step();
        // Three cells of 70 with two gaps take 230 of the 250, a fourth wouldn't fit. Five cells
        // make two rows: 40 + 10 + 40.
        Assert.Equal(90, grid.Rect!.Height);
        // The 20 left over are shared by both sides, so the second column starts at 10 + 80.
        Near(Corner(grid) + new Vector2(10 + 80, -50), Corner(cells[4]));

        // The upper left corner, in the parent's coordinates. For the three that hold others their
        // own position is taken off again, so that it can be compared with the corners of their
        // children.
        static Vector2 Corner(SceneObject o) => new Vector2(o.LocalPosition.X + o.Rect!.Min.X, o.LocalPosition.Y + o.Rect.Max.Y) +
            (o.Name is "column" or "grid" or "b" ? -new Vector2(o.LocalPosition.X, o.LocalPosition.Y) : default);
    }

    [Fact]
    public void A_pill_grows_with_its_text()
    {
        _canvas.Add<Canvas>();
        var pill = Child(_canvas, "pill", 10, 40);
        var layout = pill.Add<Layout>();
        (layout.Way, layout.FitWidth, layout.Padding) = (LayoutWay.Right, true, new(12, 0, 12, 0));
        var label = Child(pill, "label", 10, 40);
        var text = label.Add<Text>();
        (text.Content, text.Wrap) = ("3", false);
        label.Add<FitText>().MaxWidth = 150;
        label.Get<FitText>()!.MinWidth = 28;
        Step();
        // "3" is narrower than MinWidth, so 28 counts, with 12 of padding on each side.
        Assert.Equal(28 + 24, pill.Rect!.Width);
        text.Content = "Level 30";
        Step();
        Assert.Equal(MathF.Ceiling(text.Preferred().X) + 24, pill.Rect.Width);
        (text.Content, text.Wrap) = ("A longer text that needs some lines", true);
        Step();
        // Wrapping starts at MaxWidth, so the pill stops growing in width and the label grows in
        // height.
        Assert.InRange(pill.Rect.Width, 100, 150 + 24);
        Assert.True(label.Rect!.Height > 2 * text.Size);
    }

    /// <summary>
    /// Adds a sibling whenever a control shows its state, and so changes the tree while the control
    /// is going through it.
    /// </summary>
    sealed class Growing : Component, IControlLook
    {
        public void Show(ControlState state, bool instant) => new SceneObject("more", Object.Parent);
    }

    [Fact]
    public void Whoever_hears_of_a_change_may_change_the_tree()
    {
        _canvas.Add<Canvas>();
        var list = Child(_canvas, "list");
        var first = Child(list, "first");
        (first.Rect!.AnchorMax, Child(list, "last").Rect!.AnchorMax) = (Vector2.One, Vector2.One);
        // The new child joins the list while its children are being resized. "last" must still get
        // its turn.
        first.Rect.Resized += () => new SceneObject("more", list);
        list.Rect!.Width = 200;
        Assert.Equal((3, 200f), (list.Children.Count, list.Find("last")!.Rect!.Width));

        var (a, b) = (Child(list, "a").Add<Toggle>(), Child(list, "b").Add<Toggle>());
        (a.OneOfMany, b.OneOfMany) = (true, true);
        a.On = true;
        // Turning b on turns a off, and a destroys itself on hearing that, in the middle of the
        // switch.
        a.Changed += _ => a.Object.DestroyNow();
        b.On = true;
        Assert.True(a.Object.Destroyed && b.On);

        // The button on the list shows its state to the looks below it, and this one adds to the
        // list at that moment.
        first.Add<Growing>();
        list.Add<Button>().Interactable = false;
        Assert.Empty(Errors);
        Assert.Equal(ControlState.Disabled, list.Get<Button>()!.State);
    }
}
