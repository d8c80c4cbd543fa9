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
        Step(120);
    }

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
        Assert.Equal(-1, path.CurrentSkinIndex);
        CutsceneManager.Current!.Play("Assets/Art/AbResources/Cutscence/Entrance/EntranceSweepPath.prefab", CutsceneStartType.Task);
        Assert.False(Eye.Operable);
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

        foreach (var task in TaskConfig.Current.items.Keys) Game.User.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        foreach (var map in new[] { MapType.Island, MapType.House })
        {
            Travel($"{map}");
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
        Assert.Equal(300 / (float)Screen.Height * Eye.camera.Size * 2, dragged.X - before.X, 0.3);
        Step(90);
        Assert.True(Eye.camera.Object.LocalPosition.X > dragged.X + 0.3f);
        for (var i = 0; i < 20; i++) Drag(new(1500, 500), new(-1200, 0), 10);
        Step(120);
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
        Assert.True(Vector3.Distance(before, Eye.camera.ToWorld(mouse)) < 0.05f);
        Input.FeedWheel(-50);
        Step(300);
        Assert.Equal(8.5f, Eye.camera.Size);
    }

    [Fact]
    public void A_click_meets_the_thing_that_is_drawn_there()
    {
        Enter();
        var clicked = new List<string>();
        WqKit.EventManager.RegisterEvent<string>(MapManager.MAP_OBJECT_ON_CLICK, clicked.Add);
        Click("Fountain", new(0, 0.4f));
        Click("Gate", new(-0.8f, 0.4f));
        // Beside the lamp's thin post there is only the lawn.
        Click("YardLamps", new(0.5f, 0.4f));
        Assert.Equal("Fountain Gate", string.Join(' ', clicked));

        static void Click(string thing, Vector2 beside)
        {
            var at = Eye.camera.ToScreen(MapManager.Current!.MapObjects[thing].Object.Position + Vector3.Transform(new(beside, 0), Eye.Object.Rotation));
            Input.FeedTouch(0, TouchPhase.Began, at);
            Step();
            Input.FeedTouch(0, TouchPhase.Ended, at);
            Step(2);
        }
    }
}
