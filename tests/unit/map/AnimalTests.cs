/*
 * Watches the birds, butterflies, bees and the hedgehog on the home map while the clock is moved
 * by hand. Enter brings the player to the map and lets it settle, and All then finds the animals
 * below the current map. Tests touch an animal, pause the map or change the bonus data, and follow
 * positions, colliders and drawing order. A bird's collider tells its state: it is on while the
 * bird sits and off while it flies.
 */
using Brisklume;
using StartupTests;
using WqKit;
using TaskStatus = Brisklume.TaskStatus;

namespace MapTests;

/// <summary>The small animals of the home as it ships.</summary>
public sealed class AnimalTests : LaunchTest
{
    protected override bool HasPeople => false;

    static MapCamera Eye => VuzEnvController.current!.mapCamera;
    /// <summary>
    /// Passing true takes in inactive objects too; a paused map turns its animals off, and they
    /// still have to be found. The list belongs to the map that is current at the time of the call.
    /// </summary>
    static List<T> All<T>() where T : class => MapManager.Current!.Object.GetAllInChildren<T>(true);

    void Enter()
    {
        EnterMap();
        Step(120);
    }

    /// <summary>Minutes of their lives: they get about, and only who sets off allocates anything.</summary>
    [Fact]
    public void They_live_by_themselves()
    {
        Enter();
        Assert.Equal((3, 3, 0), (All<MapBird>().Count, All<MapButterfly>().Count, All<MapBee>().Count));
        // More animals come with a home that is further along: with all tasks finished and the
        // views updated, butterflies go from 3 to 5 and bees from 0 to 5.
        foreach (var task in TaskConfig.Current.items.Keys) Game.User!.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        MapManager.Current!.UpdateViews();
        Step(2);
        Assert.Equal((3, 5, 5), (All<MapBird>().Count, All<MapButterfly>().Count, All<MapBee>().Count));
        var animals = All<MapSortingOrderItem>();
        var seen = animals.ToDictionary(static animal => animal, static _ => new HashSet<Vector3>());
        // Looks at every animal 600 times, 15 frames apart, which makes 9000 frames. Each must
        // have been seen at more than three different places.
        for (var i = 0; i < 600; i++)
        {
            Step(15);
            foreach (var animal in animals) seen[animal].Add(animal.Object.Position);
        }
        Assert.All(animals, animal => Assert.True(seen[animal].Count > 3, animal.Object.Path));
        Assert.Empty(Errors);

        long Allocated()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            Runner.Advance(60);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
        // The first run is thrown away, so that what is allocated just once does not count. The
        // second is measured with the animals and the third without them.
        Allocated();
        var with = Allocated();
        Scenes.FindObject(MapManager.Current!.Object.Path + "/Animals")!.SetActive(false);
        Step(60);
        // Only the upper bound matters: animals may add up to 16,000 bytes in 60 seconds, and a
        // run without them may well come out higher, which gives a negative difference.
        Assert.InRange(with - Allocated(), long.MinValue, 16_000);
    }

    /// <summary>Whoever is startled on the ground flies to another place, and can't be touched before it has landed.</summary>
    [Fact]
    public void A_touched_bird_flies_away()
    {
        Enter();
        var bird = All<MapBird>()[0];
        var touched = bird.Get<Collider>()!;
        // A bird in the air has its collider off, so the test waits for one that sits before it
        // aims. The camera then moves there, as the touch goes through a point on the screen.
        Until(() => touched.Enabled);
        Eye.ViewPosition(bird.Object.Position);
        Step(2);
        var before = bird.Object.Position;
        Input.FeedTouch(0, TouchPhase.Began, Eye.camera.ToScreen(before));
        Step(2);
        Assert.False(touched.Enabled);
        Assert.NotEqual(before, bird.Object.Position);
        Assert.Equal(MapSpace.Air, bird.spine.Order);
        // Kept while the bird is in flight, to show on landing that its place in the picture has
        // changed. Its drawing order then goes from that of the air back to the one for where it
        // sits.
        var pictured = bird.way.Position;
        Until(() => touched.Enabled);
        Assert.NotEqual(pictured, bird.way.Position);
        Assert.Equal(bird.CurrOrder, bird.spine.Order);
    }

    /// <summary>Behind a box nobody is seen; afterwards all go on where they were.</summary>
    [Fact]
    public void They_rest_while_the_map_does()
    {
        Enter();
        var birds = All<MapBird>();
        MapManager.Current!.SetPause(true);
        // Half a second is enough for them to vanish. From then on five seconds must not move any
        // bird along its way, and after the pause they are back in full colour.
        Runner.Advance(0.5);
        Assert.All(All<MapAnimal>(), static animal => Assert.False(animal.Object.Active));
        var places = birds.ConvertAll(static bird => bird.way.Position);
        Runner.Advance(5);
        Assert.Equal(places, birds.ConvertAll(static bird => bird.way.Position));
        MapManager.Current.SetPause(false);
        Runner.Advance(0.5);
        Assert.All(birds, static bird => Assert.Equal((true, 1f), (bird.Object.Active, bird.spine.Color.A)));
    }

    /// <summary>It comes out where the player looks, and when it is touched it runs home without a rest.</summary>
    [Fact]
    public void The_hedgehog_comes_where_one_looks_and_runs_home()
    {
        Enter();
        var hedgehog = All<MapTerrestrialAnimal>()[0];
        foreach (var path in hedgehog.pathes)
        {
            Eye.ViewPosition(MapSpace.ToWorld(path.cameraPos));
            // Sends it home in case it is out on an earlier path, so that its next appearance
            // belongs to the path the camera looks at now.
            hedgehog.OnPointerDown();
            Until(() => hedgehog.IsHide);
            Until(() => !hedgehog.IsHide);
            Assert.InRange(Vector3.Distance(MapSpace.ToWorld(path.points[0].pos), hedgehog.Object.Position), 0, 0.1f);
            Assert.True(hedgehog.Object.Active);
            Runner.Advance(6);
            hedgehog.OnPointerDown();
            var steps = 0;
            // The count goes up each time Until asks, and the comparison with 0 is there just to
            // fit it into the condition. The run home has to end within 360 askings.
            Until(() => ++steps > 0 && hedgehog.IsHide);
            Assert.InRange(steps, 1, 360);
        }
    }

    /// <summary>Birds of bonus levels come one by one and stay; once there are new levels they leave, and the player is paid.</summary>
    [Fact]
    public void Birds_come_for_bonus_levels_and_leave_after_them()
    {
        Enter();
        var bonus = BonusDataManager.Instance;
        var area = MapManager.Current!.bonusLevelMapAnimalArea!;
        // Replaces the bonus data with a number of birds and the highest level known to it, as if
        // the server had sent them.
        void Load(int birds, int maxLevel) => bonus.DeserializeFromJson(
            WqJSON.Deserialize($$"""{"birdsData":{"6":{{birds}}},"maxLevel":{{maxLevel}},"gameBonusBoxState":2}""", omitError: false), UserDataDeserializeType.ServerOverride);
        Load(2, LevelSetConfig.MaxOpenedLevel);
        // Two birds are loaded and one bonus level is passed, which makes three. At the first
        // check one of them is still flying in with its collider off; at the second all have
        // settled.
        bonus.PassBonusLevel(bonus.GetBonusLevel());
        for (var visit = 0; visit < 2; visit++)
        {
            bonus.CheckBonusState();
            Assert.Equal(3, area.MapBirds.Count);
            Assert.Equal(visit == 0 ? 1 : 0, area.MapBirds.Count(static bird => !bird.Get<Collider>()!.Enabled));
            Runner.Advance(20);
        }
        Assert.All(area.MapBirds, static bird => Assert.True(bird.Get<Collider>()!.Enabled));
        // They are still there after a journey.
        foreach (var map in new[] { MapType.Island, MapType.House })
        {
            LoadingTips.Instance!.Show(true, () => VuzEnvController.current!.GotoMap(null, map), LoadingAnimType.MapSwitchAnim);
            Until(() => Game.User!.CurrentMap == map && !UIManager.IsCovered);
            Runner.Advance(1);
            Assert.Equal(3, MapManager.Current!.bonusLevelMapAnimalArea!.MapBirds.Count);
        }
        // Another map brings its own area, so the one from before the journey must not be used any
        // longer.
        area = MapManager.Current!.bonusLevelMapAnimalArea!;
        // A highest level one below the last opened one means that new levels have come. The bonus
        // data loses its birds at once, while those on the map take time to fly off.
        Load(2, LevelSetConfig.MaxOpenedLevel - 1);
        bonus.CheckBonusState();
        Assert.Empty(bonus.BonusBirds);
        Until(() => area.MapBirds.Count == 0);
        Assert.Empty(Errors);
    }
}
