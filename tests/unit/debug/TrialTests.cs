/*
 * Tries the makers' workbenches inside the running game. Each test opens one by its label, lets
 * the game run a moment so that it is there, and then clicks, drags or types as a maker would.
 * What happened is read from the scene itself and from the bench's answer or the notes. Clicks are
 * aimed by turning places of the world into screen points with the main camera, so the scene has
 * to be ready before.
 */
using Brisklume;

namespace DebugTests;

/// <summary>What makers try out in the running game.</summary>
public sealed class TrialTests : MakersTest
{
    /// <summary>Nobody stands in the way of a click.</summary>
    protected override bool HasPeople => false;

    /// <summary>
    /// Buttons are found by their text, and the first match is clicked. First throws when the
    /// chosen thing doesn't offer such a trial.
    /// </summary>
    static void Choose(string trial) =>
        Scenes.FindComponent<SkeletonAnimationTest>()!.Object.GetAllInChildren<Button>().First(button => button.Object.GetInChildren<Text>()!.Content == trial).Click();

    [Fact]
    public void A_thing_that_is_clicked_tries_on_its_looks()
    {
        LetIn();
        EnterMap();
        var bench = (MapEnviromentObject)MapManager.Current!.MapObjects["YardBench"];
        Press("Skeleton Animation Test");
        Runner.Advance(0.1);
        // The click chooses the thing; the trials below then act on it.
        ClickAt(Camera.Main!.ToScreen(bench.PointOf(default)));
        Choose("Skin_2");
        Assert.Equal(2, bench.CurrentSkinIndex);
        // The watcher has to be added before the thing is hidden, or the note about being disabled
        // would be missing.
        Choose("LifeCycleTest");
        Choose("Show / hide");
        Assert.Contains("LifeCycleTest YardBench: disabled", Cheat.Current!.notes.Content);
        Assert.False(bench.Object.ActiveSelf);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_piece_on_the_board_plays_its_animations()
    {
        LetIn();
        EnterMap();
        Game.GotoLevelScene(12);
        UntilLevelBegins();
        var level = LevelController.current!;
        // Cells are asked for by row and column, but places on the grid by x and y, so cell (2, 3)
        // lies at (3, 2).
        var cell = level.level!.currGrid!.GetActiveCellAt(2, 3)!;
        Press("Skeleton Animation Test");
        Runner.Advance(0.1);
        ClickAt(Camera.Main!.ToScreen(level.gridsHolder!.ToWorld(new(3, 2, 0))));
        var skeleton = level.currGridView!.GetElement(cell.element)!.Object.GetInChildren<Skeleton>()!;
        // The list of trials is built from the skeleton's own animations, so any name taken from
        // it has a button.
        var animation = skeleton.Animations[^1];
        Choose("Anim_" + animation);
        Assert.Equal(animation, skeleton.Current()!.Animation);
        Assert.Empty(Errors);
    }

    /// <summary>As the map's list has it: the middle of the thing and how much room it takes on the floor.</summary>
    [Theory]
    [InlineData("", 0), InlineData("0.3", 0.3f)]
    public void The_floor_is_measured_in_the_units_of_the_map(string argument, float height)
    {
        LetIn();
        EnterMap();
        Press("Transform Image", argument);
        Runner.Advance(0.1);
        Vector2 At(float x, float y) => Camera.Main!.ToScreen(MapSpace.ToWorld(new(x, y, height)));
        // From (8, 12) to (11, 10) the middle is (9.5, 11) and the size 3 by 2. The second corner
        // has the smaller y, so the size must not depend on the direction of the drag.
        Drag(At(8, 12), At(11, 10));
        Assert.Equal(FormattableString.Invariant($"at: [9.5, 11, {height}], size: [3, 2]"), Scenes.FindComponent<EditorTransformImage>()!.answer.Content);
    }

    /// <summary>
    /// Two pieces divided by a comma still make one path. A way that can't be used draws no path
    /// and leaves an explanation in the answer instead.
    /// </summary>
    [Theory]
    [InlineData("30 50 -0.3 -0.2, 30 40 0.4 0.5", 1), InlineData("30 50 -0.3 -0.2", 1), InlineData("50 30 0 1", 0), InlineData("30 50 0", 0), InlineData("GoldFlyCurve", 0)]
    public void Something_flies_where_a_maker_clicks(string way, int paths)
    {
        LetIn();
        EnterMap();
        Press("Besize Path Test");
        Runner.Advance(0.1);
        var test = Scenes.FindComponent<BesizePathTest>()!;
        test.way.Value = way;
        ClickAt(new(Screen.Width * 0.6f, Screen.Height * 0.7f));
        Assert.Equal((paths, paths == 0), (test.paths.Children.Count, test.answer.Content != ""));
        if (paths == 0) return;
        var flyer = test.ground.Children.Last();
        // The flyer needn't stop at its goal, so the smallest distance during 60 steps counts. It
        // has to come within a pixel of the click.
        var nearest = float.PositiveInfinity;
        for (var i = 0; i < 60; i++)
        {
            Step();
            nearest = MathF.Min(nearest, Vector2.Distance(new(Screen.Width * 0.6f, Screen.Height * 0.7f), Camera.Main!.ToScreen(flyer.Position)));
        }
        Assert.Equal(0, nearest, 1f);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Tiles_lie_side_by_side_from_where_a_maker_clicks()
    {
        // Tiles come in growing squares from the corner: 00, then 10 11 01 around it, then 12 02.
        // A third row would follow the same way but is cut off, as there are only two.
        Assert.Equal("00 10 11 01 12 02", string.Join(' ', TestFloorAnim.InSquares(2, 3).Select(static tile => $"{tile.Row}{tile.Column}")));
        LetIn();
        Launch();
        Press("Test Floor Anim");
        Runner.Advance(0.1);
        var test = Scenes.FindComponent<TestFloorAnim>()!;
        test.size.Value = "3 x 2";
        ClickAt(new(300, 300));
        // The first child of the ground isn't a tile.
        var tiles = test.ground.Children.Skip(1).ToArray();
        Assert.Equal(6, tiles.Length);
        // The third tile lies one row and one column from the first, so their distance equals a
        // tile's size in both directions only if there is neither gap nor overlap.
        Assert.Equal(tiles[0].Rect!.Size, (tiles[2].LocalPosition - tiles[0].LocalPosition).AsVector2());
        Input.FeedKey(Key.B, true);
        Runner.Advance(0.25);
        // A quarter of a second after the key, half of the six tiles have turned red.
        Assert.Equal(3, tiles.Count(static tile => tile.Get<Image>()!.Color == new Color(1, 0, 0, 1)));
        test.picture.Value = "Nothing";
        // An unknown picture takes the earlier tiles away, lays none and says why.
        test.Lay();
        Assert.Equal((0, "there is no picture Nothing"), (test.Count, test.answer.Content));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Texts_that_are_too_long_are_found()
    {
        LetIn();
        Launch();
        var label = Scenes.FindObject("PlayButton")!.GetInChildren<UITextLanguage>()!;
        var english = label.textStr;
        Press("Check Multi Lang");
        // The first press puts longer texts in place of the real ones, and the last press of this
        // test brings the English back.
        Assert.True(label.textStr.Length > english.Length);
        Press("Check Lang Config");
        Runner.Advance(1.1);
        // The text still fits, so it stays visible. Twenty times the English doesn't: it becomes
        // transparent, and its path is noted so that a maker can find it.
        Assert.Equal(1, label.text.Color.A);
        label.textStr = string.Join(' ', Enumerable.Repeat(english, 20));
        Runner.Advance(1.1);
        Assert.Equal(0, label.text.Color.A);
        Assert.Contains(label.text.Object.Path, Cheat.Current!.notes.Content);
        Press("Check Multi Lang");
        Assert.Equal(english, label.textStr);
    }
}
