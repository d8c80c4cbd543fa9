/*
 * Checks building on the player's own map, once as a played story and once over the whole
 * configuration. The first test starts a build, follows the worker and the sign through a change
 * of map and a level, and moves the clock on until the task finishes by itself. The second
 * finishes the tasks one after another and looks at which map points are open after each. Both
 * write task statuses directly, and Finish brings the map up to date for the first.
 */
using Brisklume;
using StartupTests;
using WqKit;
using TaskStatus = Brisklume.TaskStatus;

namespace MapTests;

/// <summary>What goes on at home by itself: somebody builds, and what is built gets done.</summary>
public sealed class WorkTests : LaunchTest
{
    const string Task = "T_EntranceWakeFountain";

    static MapManager Map => MapManager.Current!;

    static void Finish(params IEnumerable<string> tasks)
    {
        foreach (var task in tasks) User.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        // The recorded changes of status are thrown away, so that the prepared tasks don't count
        // as news when the map refreshes.
        User.taskLastAndNewState.ClearTaskLastAndNewState();
        Map.UpdateViews();
    }

    static void CloseBoxes()
    {
        // Boxes may follow one another, so after each press of Back the game runs for two seconds
        // before the next look. The three seconds at the start give the first box time to appear.
        for (Runner.Advance(3); UIBoxOverlay.HasBox; Runner.Advance(2)) PressBack();
    }

    /// <summary>The clock runs out while the player is in a level. Coming home he sees the tick, and the fountain if he doesn't click.</summary>
    [Fact]
    public void Somebody_works_until_it_is_built_and_then_it_gets_done()
    {
        EnterMap();
        Finish("T_EntranceSweepPath", "T_EntranceOpenDoor", "T_EntranceGreetVisitor", "T_EntranceFixBench");
        User.GetTaskInfo(Task).SBuildTime = TimeUtil.GetUTCTimestamp(true);
        User.GetTaskInfo(Task).SetStatus(TaskStatus.Build, true);
        Map.UpdateViews();
        CloseBoxes();
        var (nell, fountain) = (Map.GetMapCharactorObject("C1")!, Map.MapObjects["Fountain"]);
        Until(() => nell.Action is "Hammer" or "Mend");
        var busy = 0;
        // Counts the steps in which she stands at the fountain's spot. At least 1500 of 1800 are
        // wanted, so she may be elsewhere for up to a sixth of the time.
        for (var i = 0; i < 1800; i++, Step()) busy += nell.Spot == fountain.Get<MapSpot>() ? 1 : 0;
        Assert.InRange(busy, 1500, 1800);
        // Nobody else calls her away, but the player can.
        var bench = Map.GetPoint("P_C1_YardBench")!;
        Assert.Equal((true, true), (bench.DisturbsWork, bench.CanAction(false)));
        var sign = Map.Object.GetAllInChildren<MapBuildingInfoObject>(true).Single(static sign => sign.id == Task);
        Assert.Equal((true, true, false), (sign.IsSeen, sign.building.ActiveSelf, sign.finished.ActiveSelf));

        // After a journey it floats there again.
        var place = sign.Object.Position;
        LoadingTips.Instance!.Show(true, static () => VuzEnvController.current!.ChangeMap("House"), LoadingAnimType.MapSwitchAnim);
        // The change of map destroys the old sign. Waiting for its end makes sure that the search
        // below finds the new one.
        Until(() => sign.Alive() == null && !UIManager.IsCovered);
        sign = Map.Object.GetAllInChildren<MapBuildingInfoObject>(true).Single(static sign => sign.id == Task);
        Until(() => sign.IsSeen);
        Assert.InRange(Vector3.Distance(place, sign.Object.Position), 0, 0.1f);
        CloseBoxes();

        Game.GotoLevelScene(1);
        Until(static () => Game.isLevelScene && !UIManager.IsCovered);
        var now = Clock.Now;
        // The clock now stands two minutes after the moment read above, which is past the end of
        // the build. It is moved inside the level, so the map meets a finished build on loading.
        Clock.Wall = () => now.AddMinutes(2);
        Game.GotoMapScene();
        Until(static () => Game.isMapScene && VuzEnvController.current.Alive() is { Status: VuzEnvStatus.Normal } && !UIManager.IsCovered);
        sign = Map.Object.GetAllInChildren<MapBuildingInfoObject>(true).Single(static sign => sign.id == Task);
        Assert.Equal((true, false, true), (sign.IsSeen, sign.building.ActiveSelf, sign.finished.ActiveSelf));
        // Nobody leads the camera away while the player looks at his home.
        var seen = Map.mapCamera!.camera.Object.LocalPosition;
        Runner.Advance(2);
        Assert.Equal(seen, Map.mapCamera.camera.Object.LocalPosition);
        // Nothing is clicked here: the sign's tick alone must lead to the finished task and its
        // cutscene, and the next task opens with it.
        Until(static () => User.GetTaskInfo(Task).Status == TaskStatus.Finish && VuzEnvController.current!.Status == VuzEnvStatus.Cutscene);
        Assert.Equal(TaskStatus.Active, User.GetTaskInfo("T_LivingRoomLetLightIn").Status);
        Assert.Empty(Errors);
    }

    /// <summary>At whatever time of the story: nobody stands at one spot for ever, and somebody works wherever something is built.</summary>
    [Fact]
    public void Everybody_has_places_to_go_to()
    {
        EnterMap();
        // Maps each map's name to the ids of its areas, because a point knows only its thing, and
        // the thing only its area.
        var maps = Enum.GetNames<MapType>().ToDictionary(static map => map, static map => AreaConfig.Current.items.Where(area => area.MapType == map).Select(static area => area.id).ToHashSet());
        var few = new List<string>();
        foreach (var task in TaskConfig.Current.items.Values)
        {
            if (task.buildTime > 0 && !MapPointConfig.Current.Items.Values.Any(point => point.build == task.id)) few.Add($"nobody builds {task.id}");
            // Statuses pile up from one round to the next, so each round shows the story just
            // after this task, with the earlier ones done.
            User.GetTaskInfo(task.id).SetStatus(TaskStatus.Finish, false);
            // Keeps the ordinary points that are open now and belong to no activity, and groups
            // them by character and map. A character with no point on a map forms no group there,
            // so nobody has to be on each map.
            var places = MapPointConfig.Current.Items.Values.Where(static point => point is { type: 0, activeActivity: ActivityType.Undefined } && point.IsActive(User))
                .GroupBy(point => (point.CharactorId, maps.First(map => map.Value.Contains(MapObjectConfig.Current.GetItem(point.ThingId)!.areaId)).Key));
            // Fewer than three places is too few. Gaps are collected instead of asserted at once,
            // so one run names them together.
            few.AddRange(places.Where(static own => own.Count() < 3).Select(own => $"{own.Key} after {task.id}"));
        }
        Assert.Empty(few);
    }
}
