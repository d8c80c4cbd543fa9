/*
 * Checks map things with behaviour of their own: looks put together from pieces, wishing trees,
 * switches, the name sign, the front door and the hedgehog's prints. Enter loads the map and
 * finishes the given tasks; Finish does so for one more in the middle of a test. Both set the
 * status without playing the task's scene and then refresh the views, so the things stand mended
 * at once. Thing fetches an object by its id, and the tests let time pass before they look at it.
 */
using Brisklume;
using StartupTests;
using TaskStatus = Brisklume.TaskStatus;

namespace MapTests;

/// <summary>Things of the home that answer in a way of their own.</summary>
public sealed class MapThingTests : LaunchTest
{
    /// <summary>
    /// The door test puts up its own guests, so no one else should open the door or catch a click.
    /// </summary>
    protected override bool HasPeople => false;

    static MapCamera Eye => VuzEnvController.current!.mapCamera;
    /// <summary>
    /// The cast fails at once if the id belongs to a thing of another kind.
    /// </summary>
    static T Thing<T>(string id) where T : MapObject => (T)MapManager.Current!.MapObjects[id];

    void Enter(params string[] finished)
    {
        EnterMap();
        Step(120);
        foreach (var task in finished) Finish(task);
    }

    static void Finish(string task)
    {
        Game.User!.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        MapManager.Current!.UpdateViews();
        Step(2);
    }

    /// <summary>Whichever of its looks comes first; and whoever chooses another one meanwhile sees all of that.</summary>
    [Fact]
    public void A_first_look_is_put_together_piece_by_piece()
    {
        Enter();
        var bench = Thing<MapEnviromentObject>("YardBench");
        // Finish isn't used here, because refreshing the views would show the look before
        // ShowChange can build it up.
        Game.User!.GetTaskInfo("T_EntranceFixBench").SetStatus(TaskStatus.Finish, false);
        bench.ShowChange();
        Runner.Advance(0.8);
        var first = bench.CurrSkin!;
        // In the middle of the change the whole picture is still off and its pieces stand in for
        // it.
        Assert.Equal((false, true), (first.Get<Sprite>()!.Enabled, first.Children.Count > 5));
        // Interrupts the building up with another look; going back must then find the first one
        // whole, with no piece left over.
        bench.SetSkin(4);
        Step(2);
        bench.RecoverSkin();
        Step(2);
        Assert.Same(first, bench.CurrSkin);
        Assert.Equal((true, 0), (first.Get<Sprite>()!.Enabled, first.Children.Count(static child => child.Name == "Piece")));
        bench.ShowChange();
        Step(2);
        // A second change of the same look isn't put together again, so the picture stays on.
        Assert.True(first.Get<Sprite>()!.Enabled);
        Assert.Empty(Errors);
    }

    /// <summary>After some visits it is another tree, and wherever on it the newest ribbon belongs, an upright window can show that place.</summary>
    [Theory]
    [InlineData("House", "WishTree", 30, 36, 48)]
    [InlineData("Island", "IslandWishTree", 30, 36, 48)]
    public void A_wishing_tree_grows_and_each_ribbon_finds_its_way(string map, string id, params int[] most)
    {
        Enter([.. TaskConfig.Current.items.Keys]);
        if (map != "House")
        {
            LoadingTips.Instance!.Show(true, () => VuzEnvController.current!.ChangeMap(map), LoadingAnimType.MapSwitchAnim);
            // While the maps change there may be none at all for a time, so the manager is checked
            // before its things.
            Until(() => MapManager.Current.Alive()?.MapObjects.ContainsKey(id) == true && !UIManager.IsCovered);
        }
        // Narrow and high, so a ribbon at the side of the tree is harder to bring into view than
        // in a wide window.
        Screen.Resize(1080, 1920);
        var (tree, model) = (Thing<MapWishingTree>(id), Game.User!.GetDataModel<WishingTreeModel>()!);
        var rows = WishingTreeModel.GetWishingTreeConfig(tree.wishTreeType)!.items;
        for (var form = 0; form < most.Length; form++)
        {
            // Goes through the numbers of taps at which a new ribbon appears. With minTaps 10,
            // tapsPerRibbon 5 and a most of 30 they are 10, 15 and so on up to 155, unless maxTaps
            // comes first.
            var ribbons = 0;
            foreach (var row in rows.Where(row => row.treeVersion == form))
                for (var taps = row.minTaps; taps < Math.Min(row.maxTaps, row.minTaps + most[form] * row.tapsPerRibbon); taps += row.tapsPerRibbon)
                {
                    (model.visitInfoDic[tree.wishTreeType], model.visitInfoAddDic[tree.wishTreeType]) = (taps, 1);
                    // The tree takes its form and ribbons from the model, so it is refreshed after
                    // the numbers are set and before the last sprite is looked up.
                    tree.RecoverSkin();
                    ribbons++;
                    Eye.ViewPosition(tree.CurrSkin!.GetAllInChildren<Sprite>(true).Last().Object.Position);
                    Step(2);
                    // The mark of a new visitor goes out once the ribbon has been seen. It stays
                    // if the edge of the map keeps the camera from getting there.
                    Assert.False(model.HasNewVisitorWishingTree(tree.wishTreeType), $"Ribbon {ribbons} of form {form} is out of reach.");
                }
            // The count runs over all rows of a form, so several rows together may not exceed its
            // limit either.
            Assert.Equal((form, true), (tree.CurrentSkinIndex!.Value, ribbons <= most[form]));
        }
        Assert.Empty(Errors);
    }

    static void Click(MapEnviromentObject thing)
    {
        // The view moves first and the point is worked out afterwards, since it shifts with the
        // camera.
        Eye.ViewPosition(thing.PointOf(default));
        Step(2);
        var at = Eye.camera.ToScreen(thing.PointOf(default));
        Input.FeedTouch(0, TouchPhase.Began, at);
        Step(2);
        Input.FeedTouch(0, TouchPhase.Ended, at);
        Step(2);
    }

    [Fact]
    public void Lamps_are_switched_and_the_piano_ends_by_itself()
    {
        Enter();
        var lamp = Thing<MapSwitchObject>("YardLamps");
        // The tasks for lamp and piano are still open here; once they are finished, both begin
        // with OffStill.
        Click(lamp);
        Assert.Equal("", lamp.CurrAnimName);
        foreach (var task in new[] { "T_EntranceLightLamp", "T_LivingRoomLetLightIn", "T_LivingRoomTunePiano" }) Finish(task);
        var piano = Thing<MapSwitchObject>("Piano");
        foreach (var thing in new[] { lamp, piano })
        {
            Assert.Equal("OffStill", thing.CurrAnimName);
            Click(thing);
            // One second is enough to get from the click through the movement to the still
            // picture.
            Runner.Advance(1);
            Assert.Equal("OnStill", thing.CurrAnimName);
        }
        // Other work in the house leaves it on.
        Finish("T_EntranceSweepPath");
        // Long enough for the piano to finish its piece, while the lamp waits for a second click.
        Runner.Advance(8);
        Assert.Equal(("OnStill", "OffStill"), (lamp.CurrAnimName, piano.CurrAnimName));
        Click(lamp);
        Runner.Advance(1);
        Assert.Equal("OffStill", lamp.CurrAnimName);
        Assert.Empty(Errors);
    }

    /// <summary>It has none before it is mended; then it follows each new name, and none is wider than the board.</summary>
    [Fact]
    public void The_sign_bears_the_players_name()
    {
        Enter();
        var sign = Thing<MapSign>("NameSign");
        Assert.Null(sign.Object.GetInChildren<Text>());
        Finish("T_EntranceMeettheNeighbors");
        var text = sign.Object.GetInChildren<Text>()!;
        foreach (var name in new[] { "Ida", "Maximilian-Alexander" })
        {
            Game.User!.SetObjectName("P0", name);
            Assert.Equal(name, text.Content);
            // The width as drawn is the text's own width times its scale, so a long name must be
            // made smaller: one 1.9 wide needs a scale of 0.5 or less. The lower bound makes sure
            // that something can be seen.
            Assert.InRange(text.Preferred().X * text.Object.LocalScale.X, 0.1f, 0.95f);
        }
    }

    [Fact]
    public void The_front_door_opens_for_people_only()
    {
        Enter("T_EntranceOpenDoor");
        var door = Thing<MapEnviromentObject>("FrontDoor").Object.GetInChildren<MapAutoDoorForSpine>()!.doors[0];
        // Puts a figure into the doorway and gives the door 1.5 seconds to answer. The guests
        // differ in nothing but the tag, so that alone decides whether it opens.
        SceneObject Guest(string tag)
        {
            var guest = new SceneObject(tag) { Tag = tag, Position = MapSpace.ToWorld(new(7.4f, 7.4f, 0)), Angles = MapSpace.Turn };
            guest.Add<BoxCollider>().Size = new(0.7f, 1.9f, 0);
            Runner.Advance(1.5);
            return guest;
        }
        Guest("Duck");
        // still_1 is the closed door and still_2 the open one; the duck stays in the doorway
        // during the rest of the test.
        Assert.Equal("still_1", door.Current()!.Animation);
        var first = Guest("Player");
        Assert.Equal("still_2", door.Current()!.Animation);
        var second = Guest("Player");
        // One of two leaves, and the door must stay open for the other.
        first.Position += new Vector3(9, 0, 0);
        Runner.Advance(1.5);
        Assert.Equal("still_2", door.Current()!.Animation);
        // Switched off on the spot instead of walking out, the last guest must count as gone too.
        second.SetActive(false);
        Runner.Advance(1.5);
        Assert.Equal("still_1", door.Current()!.Animation);
    }

    /// <summary>Its paws are muddy until the pond is clear. Prints that have faded are used again.</summary>
    [Fact]
    public void The_hedgehog_leaves_prints_as_long_as_the_pond_is_mud()
    {
        Enter();
        var prints = Thing<MapFootPrint>("HedgehogPrints").Object;
        Runner.Advance(30);
        var count = prints.Children.Count;
        Assert.InRange(count, 10, 80);
        Runner.Advance(120);
        // Two more minutes of walking would go far beyond 80 if faded prints weren't taken again.
        Assert.InRange(prints.Children.Count, count, 80);
        Finish("T_GardenClearPond");
        Runner.Advance(10);
        // The prints remain as objects and are merely transparent, so their colour is checked and
        // not their number.
        Assert.All(prints.Children, static print => Assert.Equal(0, print.Get<Sprite>()!.Color.A));
    }
}
