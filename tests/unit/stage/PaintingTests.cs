/*
 * Checks what the painter draws for a camera and in which order: layers, orders, depth, groups,
 * canvases, masks, colours and parts of pictures. Sprites get a texture that bears their own name,
 * so Painted can paint into the shared draw list and read the order back from its batches as one
 * string. Where colours or corners matter, the tests look at the vertices of that list instead.
 * The last test shuffles a tree at random and compares what was drawn with a simple rule of its
 * own.
 */
namespace StageTests;

public class PaintingTests : StageTest
{
    readonly Camera _camera;
    readonly DrawList _list = new();

    /// <summary>
    /// The camera stands at z -50 and looks towards growing z, so a larger z is farther away and is
    /// drawn earlier.
    /// </summary>
    public PaintingTests() => _camera = new SceneObject("camera") { LocalPosition = new(0, 0, -50) }.Add<Camera>();

    static Sprite NewSprite(string name, float z = 0, SceneObject? parent = null, string layer = "Default", int order = 0)
    {
        var sprite = new SceneObject(name, parent) { LocalPosition = new(0, 0, z) }.Add<Sprite>();
        // A texture for each sprite keeps them in separate batches; with a shared one the names
        // couldn't be told apart.
        sprite.Picture = new() { Texture = new(4, 4) { Name = name } };
        (sprite.SortingLayer, sprite.Order) = (layer, order);
        return sprite;
    }

    /// <summary>The names of all that is drawn, the lowest first.</summary>
    string Painted()
    {
        Painter.Paint(_camera, _list);
        var names = new List<string>();
        foreach (var batch in _list.Batches) names.Add(batch.Texture.Name + (batch.Mask.Mode == MaskMode.None ? "" : $"({batch.Mask.Mode} {batch.Mask.Mark})"));
        return string.Join(" ", names);
    }

    sealed class Broken : Drawable
    {
        protected override void Draw(DrawList list) => throw new InvalidOperationException("on purpose");
    }

    [Fact]
    public void Layer_decides_before_order_and_order_before_distance()
    {
        // Each sprite would win by the weaker rule: "top" is far away with order -40 but in the
        // upper layer, "board" is nearest with order 20 but in the lowest. "near" and "far" differ
        // by a hundred-thousandth only.
        NewSprite("top", z: 40, layer: "AboveGrid", order: -40);
        NewSprite("near", z: -16.00001f);
        NewSprite("far", z: -16);
        NewSprite("lifted", z: 9, order: 1);
        NewSprite("board", z: -20, layer: "Grid", order: 20);
        Assert.Equal("board far near lifted top", Painted());
    }

    [Fact]
    public void What_lies_out_of_sight_is_left_out()
    {
        Screen.Resize(1280, 720);
        // Turned by 90 degrees, the camera's wide side lies along the world's y. So y 10 is still
        // seen at the edge, while x 6 is already out.
        _camera.Object.LocalAngles = new(0, 0, 90);
        foreach (var (name, x, y) in new[] { ("in", 0, 0), ("edge", 0, 10), ("far", 0, 11), ("above", 6, 0), ("turned", 0, -10) }) NewSprite(name).Object.Position = new(x, y, 0);
        Scenes.FindObject("turned")!.LocalAngles = new(0, 0, 45);
        Assert.Equal("in edge turned", Painted());
        // A photo may be wider than the window.
        Painter.Paint(_camera, _list, aspect: 3);
        // The wider aspect brings in "far" as the fourth and leaves the height as it was, so
        // "above" stays out.
        Assert.Equal(4, _list.Batches.Length);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Things_at_one_depth_keep_their_places_whatever_comes_and_goes(bool grouped)
    {
        var all = "abcdefghijklmnopqrstuvwxyz".Select(name => NewSprite($"{name}")).ToList();
        var group = grouped ? new SceneObject("group").Add<SortingGroup>() : null;
        if (grouped) all.ForEach(sprite => sprite.Object.SetParent(group!.Object));
        // Sleeping, waking and getting a new parent must not change the order among equals: a
        // comes back to the front, and e stays between d and f though it now hangs below z.
        all[1].Object.DestroyNow();
        all[0].Object.SetActive(false);
        Assert.Equal("c d e f g h i j k l m n o p q r s t u v w x y z", Painted());
        all[0].Object.SetActive(true);
        all[4].Object.SetParent(all[25].Object);
        Assert.Equal("a c d e f g h i j k l m n o p q r s t u v w x y z", Painted());
    }

    /// <summary>On a board a hundredth of a thousandth decides, whatever the camera's place.</summary>
    [Theory]
    [InlineData(50)]
    [InlineData(-50)]
    public void The_finest_steps_of_depth_are_told_apart(float z)
    {
        _camera.Object.LocalPosition = new(0, 0, -200);
        var board = new SceneObject("board") { LocalPosition = new(0, 0, z) };
        // 7 and 60 have no common divisor, so each number from 0 to 59 comes once, but out of
        // order. The camera is 150 or 250 away, where neighbouring floats lie 0.000015 apart:
        // depths counted from the camera would run together.
        for (var i = 0; i < 60; i++) NewSprite($"{i * 7 % 60}", z: i * 7 % 60 * -0.00001f, parent: board);
        Assert.Equal(string.Join(" ", Enumerable.Range(0, 60)), Painted());
    }

    [Fact]
    public void Masks_are_written_where_they_stand_and_unseen_or_broken_things_are_left_out()
    {
        // Depth puts window, hole and inside in this order, so the mark is written before it is
        // asked for. "other" is on a layer that the camera doesn't see, and the broken one costs
        // one error but nobody else's picture.
        NewSprite("inside", z: 1).Mask = new(MaskMode.Inside, 2);
        NewSprite("window", z: 3).Mask = new(MaskMode.Write, 2);
        NewSprite("hole", z: 2).Mask = new(MaskMode.Write, 0);
        NewSprite("other").Object.Layer = 3;
        new SceneObject("broken").Add<Broken>();
        _camera.Sees = ~(1 << 3);
        Assert.Equal("window(Write 2) hole(Write 0) inside(Inside 2)", Painted());
        Assert.Single(Errors);
    }

    [Fact]
    public void Cameras_draw_in_the_order_that_they_are_given()
    {
        var (map, sky) = (new SceneObject("map").Add<Camera>(), new SceneObject("sky").Add<Camera>());
        (sky.Depth, map.Depth) = (-1, 2);
        Assert.Equal([sky, _camera, map], Camera.InOrder);
        _camera.Depth = 3;
        Assert.Equal([sky, map, _camera], Camera.InOrder);
        sky.Object.SetActive(false);
        Assert.Equal(map, Camera.Main);
    }

    [Fact]
    public void A_group_is_drawn_as_one_and_sorts_within()
    {
        var cat = new SceneObject("cat");
        var group = cat.Add<SortingGroup>();
        var tail = NewSprite("tail", z: 5, cat);
        NewSprite("hat", z: 6, cat, order: 3);
        NewSprite("body", parent: cat);
        NewSprite("dog", z: 1);
        // The group takes its place by the cat's own z 0, in front of the dog at 1, though the
        // tail at 5 alone would lie behind it. Within the group the usual order holds.
        Assert.Equal("dog tail body hat", Painted());
        group.Order = -1;
        Assert.Equal("tail body hat dog", Painted());
        group.Enabled = false;
        Assert.Equal("tail dog body hat", Painted());
        group.Enabled = true;
        tail.Object.SetParent(null);
        // Sleeping and waking makes the group gather its members anew, and the tail that has left
        // must not come back into it.
        cat.SetActive(false);
        cat.SetActive(true);
        Assert.Equal("body hat tail dog", Painted());
        group.DestroyNow();
        Assert.Equal("tail dog body hat", Painted());
    }

    [Fact]
    public void What_a_group_or_canvas_says_of_its_look_holds_for_all_in_it()
    {
        var cat = new SceneObject("cat");
        var (group, inner) = (cat.Add<SortingGroup>(), new SceneObject("head", cat).Add<SortingGroup>());
        NewSprite("body", z: 1, parent: cat).Color = new(1, 1, 1, 0.5f);
        NewSprite("eye", parent: inner.Object).Mask = new(MaskMode.Inside, 3);
        (group.Color, group.Mask, inner.Light) = (new(1, 0, 0), new(MaskMode.Outside, 2), 1);
        Assert.Equal("body(Outside 2) eye(Inside 3)", Painted());
        // One entry for each quad. The body's half alpha is multiplied into its red, the eye
        // inherits the outer group's red, and the light of the inner group adds a second quad with
        // the same red and no alpha.
        Assert.Equal([0x80000080, 0xff0000ff, 0x000000ff], Colors());

        var canvas = new SceneObject("canvas").Add<Canvas>();
        (canvas.InWorld, canvas.Light, canvas.Color) = (true, 1, new(0, 1, 0));
        cat.SetActive(false);
        var faded = new SceneObject("faded", canvas.Object);
        // This group stands beside the image, not above it, so its half alpha must not show in the
        // colours.
        faded.Add<Group>().Alpha = 0.5f;
        faded.Add<Canvas>().OwnOrder = true;
        new SceneObject("image", canvas.Object).Add<Image>();
        Painted();
        Assert.Equal([0xff00ff00, 0x0000ff00], Colors());

        IEnumerable<uint> Colors()
        {
            for (var i = 0; i < _list.Vertices.Length; i += 4) yield return _list.Vertices[i].Color;
        }
    }

    [Fact]
    public void A_picture_can_be_shown_in_part_and_cut_from_a_sheet()
    {
        // 100 x 100 design pixels with empty edges of 20 on the left and 10 below; the rest covers all of the texture.
        var sheet = new Picture { Texture = new(8, 9), Min = new(20, 10), Max = new(100, 100) };
        var sprite = NewSprite("sprite");
        (sprite.Picture, sprite.ShownFrom, sprite.ShownTo) = (sheet, new(0, 0.1f), new(0.6f, 0.55f));
        // Shown are x 0 to 60 and y 10 to 55, and the picture begins at x 20. Counted from the
        // middle at 50 that gives -0.3 to 0.1 and -0.4 to 0.05. The texture covers 80 by 90, of
        // which this is half each way.
        Check((-0.3f, -0.4f, 0.1f, 0.05f), (0, 0.5f, 0.5f, 1));

        (sprite.Picture, sprite.ShownFrom, sprite.ShownTo) = (sheet.Cut(60, 0, 40, 55), Vector2.Zero, Vector2.One);
        // The cut is 40 by 55 with its middle at (80, 27.5). Its lowest 10 are empty, hence -0.175
        // below but 0.275 above.
        Check((-0.2f, -0.175f, 0.2f, 0.275f), (0.5f, 0.5f, 1, 1));

        void Check((float, float, float, float) place, (float, float, float, float) uv)
        {
            Painter.Paint(_camera, _list);
            var (low, high) = (_list.Vertices[0], _list.Vertices[2]);
            Assert.Equal(place, (Round(low.Position.X), Round(low.Position.Y), Round(high.Position.X), Round(high.Position.Y)));
            Assert.Equal(uv, (Round(low.Uv.X), Round(high.Uv.Y), Round(high.Uv.X), Round(low.Uv.Y)));
        }

        static float Round(float x) => MathF.Round(x, 4);
    }

    /// <summary>Whatever happens to a tree, each of its sprites is drawn once, or not at all when it or its canvas is switched off.</summary>
    [Fact]
    public void Everything_finds_whoever_draws_it()
    {
        // A fixed seed, so a failure comes back in the same round.
        var random = new Random(5);
        var sprites = new List<Sprite>();
        SceneObject Any() => sprites[random.Next(sprites.Count)].Object;
        for (var i = 0; i < 3000; i++)
        {
            if (sprites.Count < 12) sprites.Add(NewSprite($"{i}", parent: sprites.Count > 3 ? Any() : null));
            var (o, other) = (Any(), Any());
            switch (random.Next(9))
            {
                // An object can't go below itself or its own descendants; such a draw just does
                // nothing in this round.
                case 0 when !ReferenceEquals(o, other) && !other.IsBelow(o): o.SetParent(other, random.Next(2) == 0); break;
                case 1: o.SetParent(null); break;
                case 2: o.SetActive(!o.ActiveSelf); break;
                case 3: o.GetOrAdd<SortingGroup>().Enabled ^= true; break;
                case 4: o.Get<SortingGroup>()?.DestroyNow(); break;
                case 5: o.GetOrAdd<Canvas>().Enabled ^= true; break;
                case 6: o.GetOrAdd<Canvas>().OwnOrder ^= true; break;
                case 7: o.Get<Canvas>()?.DestroyNow(); break;
                case 8 when i % 3 == 0: o.DestroyNow(); break;
            }
            // Destroying one object takes the sprites below it along, so more than one may have to
            // go.
            sprites.RemoveAll(s => s.Destroyed);
            var drawn = Painted().Split(' ', StringSplitOptions.RemoveEmptyEntries);
            Assert.Equal(sprites.Where(IsShown).Select(s => s.Object.Name).Order(), drawn.Order());
        }
        Assert.Empty(Errors);

        static bool IsShown(Sprite sprite)
        {
            // The nearest canvas that orders for itself or is switched off decides. A live one
            // without its own order is passed over, as the one above it draws its content.
            for (var o = sprite.Object; o is not null && sprite.Live; o = o.Parent)
                if (o.Get<Canvas>() is { } canvas && (canvas.OwnOrder || !canvas.Live)) return canvas.Live;
            return sprite.Live;
        }
    }
}
