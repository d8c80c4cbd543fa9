/*
 * Plays on the shipped map with fed touches, wheel and keys, and checks the camera, the repairs,
 * the boxes and the clicks on things. Each test begins with Enter; input is fed first and takes
 * effect in the following Step, so the order of the two matters throughout. Eye and At read the
 * running camera anew at each use, and Place and Drag join a touch with its steps. Places are
 * compared in world units, which ToWorld and ToScreen convert from and to pixels.
 */
using Brisklume;
using StartupTests;
using TaskStatus = Brisklume.TaskStatus;

namespace MapTests;

/// <summary>The home as it ships, in a running game.</summary>
public sealed class MapTests : LaunchTest
{
    static MapCamera Eye => VuzEnvController.current!.mapCamera;

    void Enter()
    {
        EnterMap();
        // Lets the map come to rest, since the tests take their first positions right after this.
        Step(120);
    }

    /// <summary>
    /// Moves the finger evenly, one event for each step. The last move already lies at the end, so
    /// the finger is lifted where it stood: 30 steps over 300 pixels make 10 pixels each.
    /// </summary>
    static void Drag(Vector2 from, Vector2 by, int steps)
    {
        Input.FeedTouch(0, TouchPhase.Began, from);
        Step();
        for (var i = 1; i <= steps; i++)
        {
            Input.FeedTouch(0, TouchPhase.Moved, from + by * i / steps);
            Step();
        }
        Input.FeedTouch(0, TouchPhase.Ended, from + by);
        Step();
    }

    [Fact]
    public void A_tasks_scene_repairs_its_things()
    {
        Enter();
        var path = (MapEnviromentObject)MapManager.Current!.MapObjects["YardPath"];
        Assert.Equal(-1, path.CurrentSkinIndex);
        Game.User!.GetTaskInfo("T_EntranceSweepPath").SetStatus(TaskStatus.Build, true);
        // The status alone mends nothing; the look must come from the scene played next.
        Assert.Equal(-1, path.CurrentSkinIndex);
        CutsceneManager.Current!.Play("Assets/Art/AbResources/Cutscence/Entrance/EntranceSweepPath.prefab", CutsceneStartType.Task);
        Assert.False(Eye.Operable);
        // The scene waits for clicks on its closeups, and the camera is given back when it is
        // over.
        Until(static () =>
        {
            Closeup.Current!.OnClick();
            return Eye.Operable;
        });
        Assert.InRange(path.CurrentSkinIndex!.Value, 1, 4);
        Assert.True(path.CurrSkin!.Active);
        Assert.Empty(Errors);
    }

    /// <summary>A closed way says so and leads nowhere; an open one leads to the island and back.</summary>
    [Fact]
    public void Postcards_take_the_player_to_other_maps()
    {
        Enter();
        // The first wait lets the world map open before a card is clicked; the second is short
        // enough to still catch the tip of a closed way.
        void Travel(string map)
        {
            PopupPanelManager.Current!.ShowWorldMap();
            Runner.Advance(4);
            Click($"Cards/{map}/Card");
            Runner.Advance(0.2);
        }
        Travel("Island");
        Assert.True(IsOffered("Island/Tip"));
        Assert.Equal(MapType.House, Game.User!.CurrentMap);
        PressBack();
        Runner.Advance(2);
        Assert.False(UIBoxOverlay.HasBox);

        // With all tasks finished the way to the island is open.
        foreach (var task in TaskConfig.Current.items.Keys) Game.User.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        foreach (var map in new[] { MapType.Island, MapType.House })
        {
            Travel($"{map}");
            // The new map counts as reached when the player is there, no box is left and the
            // camera obeys again.
            Until(() => Game.User.CurrentMap == map && !UIBoxOverlay.HasBox && Eye.Operable);
            Runner.Advance(3);
        }
        Assert.Empty(Errors);
    }

    /// <summary>The map follows the finger, glides on, and never shows what lies beyond it.</summary>
    [Fact]
    public void The_map_is_dragged_and_ends_softly()
    {
        Enter();
        var before = Eye.camera.Object.LocalPosition;
        Drag(new(900, 500), new(-300, 0), 30);
        var dragged = Eye.camera.Object.LocalPosition;
        // Size is half the height of the view in world units, so 300 pixels are 300 / Height of
        // twice that. The finger goes left and the camera right, hence the positive sign.
        Assert.Equal(300 / (float)Screen.Height * Eye.camera.Size * 2, dragged.X - before.X, 0.3);
        Step(90);
        Assert.True(Eye.camera.Object.LocalPosition.X > dragged.X + 0.3f);
        // Far more than the map is wide, so that the camera is pressed against the right edge.
        for (var i = 0; i < 20; i++) Drag(new(1500, 500), new(-1200, 0), 10);
        Step(120);
        // The camera's middle plus half the width of the view is the right edge of the picture; it
        // may not pass 20, with a little room for rounding.
        Assert.True(Eye.camera.Object.LocalPosition.X + Eye.camera.Size * Eye.camera.Aspect <= 20.001f);
    }

    [Fact]
    public void The_wheel_keeps_in_place_what_the_mouse_points_at()
    {
        Enter();
        var mouse = new Vector2(400, 300);
        Input.FeedPointer(mouse);
        Step();
        var before = Eye.camera.ToWorld(mouse);
        Input.FeedWheel(2);
        Step(60);
        Assert.True(Eye.camera.Size < MapCamera.cameraDefaultOrthographicSize);
        // Zooming has to shift the camera as well, or the place under the mouse would wander off.
        Assert.True(Vector3.Distance(before, Eye.camera.ToWorld(mouse)) < 0.05f);
        // Many more notches than needed, so that the size must stop at its upper limit of 8.5.
        Input.FeedWheel(-50);
        Step(300);
        Assert.Equal(8.5f, Eye.camera.Size);
    }

    /// <summary>However far a hand pulls the map over its edge: the same way back brings it back, and let go it returns without a jerk.</summary>
    [Fact]
    public void The_edge_gives_way_and_comes_back()
    {
        Enter();
        Vector2 start = new(1100, 500), far = new(-1050, 0);
        Place(0, TouchPhase.Began, start);
        List<float> way = [];
        // Out until 30 and back until 60, so steps 15 and 45 put the finger on the same spot.
        for (var i = 0; i <= 60; i++)
        {
            Place(0, TouchPhase.Moved, start + far * (i <= 30 ? i : 60 - i) / 30);
            way.Add(At.X);
        }
        Assert.True(way[30] > way[0] + 3);
        // The place of the map may depend on the finger alone: a pull that summed up its
        // resistance step by step would come back elsewhere.
        for (var i = 1; i < 30; i++) Assert.Equal(way[i], way[60 - i], 0.03);

        Place(0, TouchPhase.Moved, start + far);
        Place(0, TouchPhase.Ended, start + far);
        var (last, speed) = (At.X, 0f);
        for (var i = 0; i < 90; i++)
        {
            Step();
            // Bounds the change of speed and not the speed: after a step of 0.10 the next may be
            // 0.04 to 0.16. The first step after letting go is measured against a speed of 0.
            Assert.InRange(At.X - last - speed, -0.06f, 0.06f);
            (last, speed) = (At.X, At.X - last);
        }
        Assert.Equal(0, speed);
    }

    /// <summary>A mouse tells of itself more rarely than pictures are drawn, and may still throw the map.</summary>
    [Fact]
    public void A_drag_clicks_nothing_and_survives_boxes_and_the_wheel()
    {
        Enter();
        var clicks = 0;
        WqKit.EventManager.RegisterEvent<string>(MapManager.MAP_OBJECT_ON_CLICK, _ => clicks++);
        // The drag begins on a thing that can be clicked, or the count of clicks at the end would
        // prove nothing.
        var touched = Eye.camera.ToScreen(((MapEnviromentObject)MapManager.Current!.MapObjects["Fountain"]).PointOf(default));
        var below = Eye.camera.ToWorld(touched);
        Place(0, TouchPhase.Began, touched);
        // Two steps for each move, so every second picture has no news of the finger.
        for (var i = 1; i <= 10; i++) Place(0, TouchPhase.Moved, touched + new Vector2(-8 * i, 0), steps: 2);
        Assert.True(Vector3.Distance(below, Eye.camera.ToWorld(touched - new Vector2(80, 0))) < 0.1f);

        // The finger stays down from here on, through the wheel and the box, until it is lifted
        // near the end.
        Input.FeedWheel(1);
        Step(30);
        Assert.True(Eye.camera.Size < MapCamera.cameraDefaultOrthographicSize);
        PopupPanelManager.Current!.ShowSettingBox();
        Step(60);
        var before = At;
        // The finger moves on while the box is open, but the map has to stay where it is.
        Place(0, TouchPhase.Moved, touched + new Vector2(-300, 0));
        Assert.Equal(before, At);
        PressBack();
        Until(static () => Eye.Operable);
        Place(0, TouchPhase.Moved, touched + new Vector2(-310, 0));
        // Only the 10 pixels from -300 to -310 may count. If the way made under the box were
        // added, the map would jump by 230 pixels, from -80 to -310.
        Assert.InRange(At.X - before.X, 0.01f, 0.2f);
        for (var i = 1; i <= 10; i++) Place(0, TouchPhase.Moved, touched + new Vector2(-310 + 10 * i, 0), steps: 2);
        var let = At;
        Place(0, TouchPhase.Ended, touched + new Vector2(-210, 0));
        Step(60);
        // Lifted where it was last seen, the finger still throws the map: it went right, so the
        // camera glides left.
        Assert.True(At.X < let.X - 0.3f);
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void Two_fingers_hold_what_they_touch_and_keys_move_the_map_too()
    {
        Enter();
        Vector2 a = new(500, 400), b = new(900, 600);
        var (underA, underB) = (Eye.camera.ToWorld(a), Eye.camera.ToWorld(b));
        Place(0, TouchPhase.Began, a);
        Place(1, TouchPhase.Began, b);
        for (var i = 0; i < 40; i++)
        {
            // Both fingers are fed before the one step that Place takes, so the camera sees them
            // move together. They spread from about 447 to 609 pixels, which zooms in as well as
            // shifting the map.
            Input.FeedTouch(0, TouchPhase.Moved, a -= new Vector2(3, 1));
            Place(1, TouchPhase.Moved, b += new Vector2(1, 0));
        }
        Assert.True(Vector3.Distance(underA, Eye.camera.ToWorld(a)) < 0.2f && Vector3.Distance(underB, Eye.camera.ToWorld(b)) < 0.2f);
        var held = At;
        Place(0, TouchPhase.Ended, a);
        Place(1, TouchPhase.Ended, b, steps: 30);
        // Unlike a drag with one finger, this one must not glide on, so the places are compared
        // exactly.
        Assert.Equal(held, At);

        Input.FeedKey(Key.Left, true);
        Step(200);
        var edge = At.X;
        Step(20);
        // Twenty more steps with the key still held change nothing, which shows that the edge was
        // reached.
        Assert.Equal(edge, At.X, 0.001);
        Assert.True(edge < held.X - 2);
        Input.FeedKey(Key.Left, false);
        Input.FeedKey(Key.Minus, true);
        Step(200);
        Assert.Equal(8.5f, Eye.camera.Size);
    }

    /// <summary>A hurried hand hits the next button while the first still makes room for its panel.</summary>
    [Fact]
    public void Only_the_first_of_two_quick_clicks_counts()
    {
        Enter();
        Until(static () => Eye.Operable);
        var hud = Scenes.FindComponent<MapUINormal>()!;
        hud.OnHomeClick();
        Step(3);
        // Three steps after the first click its panel is still on the way, and these two must be
        // dropped, not kept for later.
        hud.OnPlayClick();
        hud.OnSettingClick();
        Runner.Advance(2);
        Assert.Equal(VuzEnvStatus.Task, VuzEnvController.current!.Status);
        PressBack();
        Runner.Advance(2);
        // A single step back leads to the bare map; a box opened by one of the dropped clicks
        // would still be there.
        Assert.Equal((VuzEnvStatus.Normal, false), (VuzEnvController.current.Status, UIBoxOverlay.HasBox));
    }

    [Fact]
    public void Whoever_likes_a_thing_comes_when_it_is_clicked()
    {
        Enter();
        foreach (var task in TaskConfig.Current.items.Keys.Where(static task => task.StartsWith("T_Entrance", StringComparison.Ordinal))) Game.User!.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        // Statuses set with false are followed by this call, so that the map shows the finished
        // tasks.
        MapManager.Current!.UpdateViews();
        // The search below tries points from 64 pixels left of this middle to 64 right of it, 8
        // apart, and takes the first at which the bench itself is hit.
        var middle = Eye.camera.ToScreen(((MapEnviromentObject)MapManager.Current.MapObjects["YardBench"]).PointOf(default));
        // Somebody may stand before it.
        var bench = Enumerable.Range(-8, 17).Select(i => middle + new Vector2(8 * i, 0)).First(static at => PointerHit.Find(at).Object?.GetInParents<MapEnviromentObject>()?.id == "YardBench");
        Place(0, TouchPhase.Began, bench);
        Place(0, TouchPhase.Ended, bench);
        // The click only calls somebody; the point is in action once they have come and begun.
        Until(static () => MapManager.Current!.GetPoint("P_C1_YardBench")!.IsAction);
    }

    /// <summary>A clip that the map doesn't hold is silent, whatever the table says.</summary>
    [Fact]
    public void All_things_are_heard_when_they_are_clicked()
    {
        Enter();
        // Gathers the ids instead of counting, so that a failure names the things whose sound is
        // missing.
        Assert.Empty(MapObjectConfig.Current.GetItemKeys().Select(static id => MapObjectConfig.Current.GetItem(id)!)
            .Where(static item => item.clickSound != "" && SoundManager.Instance!.GetCatchedAudioClip(item.clickSound) == null).Select(static item => item.id));
    }

    static Vector3 At => Eye.camera.Object.LocalPosition;

    /// <summary>
    /// Feeds one touch and lets the game run; with more than one step, the later ones bring no new
    /// event for the finger.
    /// </summary>
    static void Place(int finger, TouchPhase phase, Vector2 at, int steps = 1)
    {
        Input.FeedTouch(finger, phase, at);
        Step(steps);
    }

    [Fact]
    public void A_click_meets_the_thing_that_is_drawn_there()
    {
        Enter();
        // Nobody may stand before the things and catch the clicks. The loop runs over a copy, so
        // that leaving may change the collection.
        foreach (var who in MapManager.Current!.Charactors.Values.ToArray()) who.Leave();
        Runner.Advance(0.5);
        var clicked = new List<string>();
        WqKit.EventManager.RegisterEvent<string>(MapManager.MAP_OBJECT_ON_CLICK, clicked.Add);
        Click("Fountain", new(0, 0.4f));
        Click("Gate", new(-0.8f, 0.4f));
        // Beside the lamp's thin post there is only the lawn.
        Click("YardLamps", new(0.5f, 0.4f));
        // The joined text also checks the order, and that the click beside the lamp reported
        // nothing.
        Assert.Equal("Fountain Gate", string.Join(' ', clicked));

        // A tree isn't the player's, and the sofa's room is closed: both shake.
        var around = MapManager.Current!.Object.Find("Standing")!.Children;
        var tree = around.First(static o => o.Name.StartsWith("AppleTree", StringComparison.Ordinal));
        var sofa = MapManager.Current.Object.Find("LivingRoomLock/Sofa")!;
        Tap(tree.Position + Vector3.UnitY);
        // Shaking squeezes a thing for a moment, so its height is looked at while that is under
        // way.
        Assert.Contains(around, static o => o.LocalScale.Y < 1);
        Tap(sofa.Position + Vector3.UnitY / 2);
        Assert.True(sofa.LocalScale.Y < 1);

        // The camera moves first, for the point on the screen is only right for the view in which
        // it is touched. Six steps after the touch the shaking has begun but not ended.
        static void Tap(Vector3 at)
        {
            Eye.ViewPosition(at);
            Step();
            var seen = Eye.camera.ToScreen(at);
            Place(0, TouchPhase.Began, seen);
            Place(0, TouchPhase.Ended, seen, steps: 6);
        }

        static void Click(string thing, Vector2 beside)
        {
            // The offset is turned with the camera, so it runs along the picture and not the
            // ground: (-0.8, 0.4) is 0.8 to the left and 0.4 up as the player sees it.
            var at = Eye.camera.ToScreen(MapManager.Current!.MapObjects[thing].Object.Position + Vector3.Transform(new(beside, 0), Eye.Object.Rotation));
            Input.FeedTouch(0, TouchPhase.Began, at);
            Step();
            Input.FeedTouch(0, TouchPhase.Ended, at);
            Step(2);
        }
    }
}
