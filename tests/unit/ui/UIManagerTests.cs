using Brisklume;

namespace UiTests;

public class UIManagerTests : StageTest
{
    sealed class Part : Component, UICacheInfo
    {
        public bool outlives;
        public Action? moved;

        public UIHolderType HolderType => UIHolderType.Info;
        public bool GlobalCache => outlives;
        public SceneObject CacheGameObject => Object;

        /// <summary>
        /// Runs inside whatever call reparents the object, so a test can call back into the manager
        /// midway through a move.
        /// </summary>
        protected override void OnParentChanged() => moved?.Invoke();
    }

    sealed class Answer : Component, IEscape
    {
        public bool takes;
        public Action? asked;

        public bool CanEscape()
        {
            asked!();
            return takes;
        }
    }

    static UIManager Ui => UIManager.Instance!;

    static Canvas NewCanvas(params string[] children)
    {
        var canvas = new SceneObject("canvas").Add<Canvas>();
        foreach (var child in children) _ = new SceneObject(child, canvas.Object);
        return canvas;
    }

    /// <summary>
    /// A leaf gives just its name, so an empty layer looks like any other childless object.
    /// </summary>
    static string Tree(SceneObject o) => o.Children.Count == 0 ? o.Name : $"{o.Name}({string.Join(' ', o.Children.ToArray().Select(Tree))})";

    /// <summary>
    /// HUD decides what happens to existing children. Without one, they all go into a new HUD, even
    /// a child named Box, and a new Box is made beside it. With one, "a" stays directly on the
    /// canvas and the layers are put in order after it.
    /// </summary>
    [Theory]
    [InlineData("canvas(HUD(a b) Box Info Effect)", "a", "b")]
    [InlineData("canvas(a HUD Box Info Effect)", "Box", "a", "HUD")]
    [InlineData("canvas(HUD(Box a) Box Info Effect)", "Box", "a")]
    public void Canvases_get_four_layers_and_keep_those_that_they_have(string expected, params string[] children)
    {
        var canvas = NewCanvas(children);
        Ui.SetCanvas(canvas);
        Assert.Equal(expected, Tree(canvas.Object));
        Assert.Equal(canvas.Object.Rect!.Size, Ui.GetHolderByType(UIHolderType.Effect)!.Rect!.Size);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_exists_once_goes_along_to_the_next_canvas_if_it_outlives_its_scene(bool outlives)
    {
        var first = NewCanvas();
        Ui.SetCanvas(first);
        var part = new SceneObject("part").Add<Part>();
        part.outlives = outlives;
        Assert.True(Ui.AddCacheGameObject(part));
        var copy = new SceneObject("copy").Add<Part>();
        // The second Part is refused because one of its type is already held.
        Assert.False(Ui.AddCacheGameObject(copy));
        Step();
        Assert.Equal((true, "canvas(HUD Box Info(part) Effect)"), (copy.Destroyed, Tree(first.Object)));

        // The reset comes while the first canvas still stands, so that a part that outlives it is
        // not destroyed along with it.
        Ui.ResetUIHierarchy();
        Assert.Null(Ui.GetHolderByType(UIHolderType.Info));
        first.Object.Destroy();
        Step();
        var second = NewCanvas();
        Ui.SetCanvas(second);
        Assert.Same(outlives ? part : null, Ui.GetCacheGameObject<Part>());
        Assert.Equal($"canvas(HUD Box Info{(outlives ? "(part)" : "")} Effect)", Tree(second.Object));

        // Without a farewell to the one before, a canvas takes its place all the same. Others may come just then.
        part.moved = () => Ui.AddCacheGameObject<UICacheInfo>(new SceneObject("late").Add<Part>());
        var third = NewCanvas();
        Ui.SetCanvas(third);
        Assert.Same(third.Object, Ui.GetHolderByType(UIHolderType.Box)!.Parent);
    }

    [Fact]
    public void The_back_key_is_offered_from_above_until_somebody_takes_it()
    {
        var asked = "";
        foreach (var (name, takes) in new[] { ("a", true), ("b", true), ("c", false), ("d", true) })
        {
            var o = new SceneObject(name) { Tag = EscapeTraverse.Tag };
            var answer = o.Add<Answer>();
            (answer.takes, answer.asked) = (takes, () => asked += name);
            o.SetActive(name != "d");
        }
        Assert.True(EscapeTraverse.CanEscape());
        // Later objects are asked first. d is inactive and is passed over, c declines, b accepts,
        // and a is not reached.
        Assert.Equal("cb", asked);
    }
}
