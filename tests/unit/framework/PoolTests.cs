/*
 * Checks the two object pools: the manager that keeps pools per place, and the simpler ObjectPool.
 * Each test of the first begins with a manager cloned from a configured template, which fills the
 * global pool at once; entering a place with OnSceneLoad then builds that place's pools over the
 * following frames. Counts and Idle read the result from the pools found in the scene. Instances
 * leave through Get or InstantiatePrefab and return through Release or PoolDestroy, at once or
 * after a delay.
 */
using Brisklume;
using WqKit;

namespace FrameworkTests;

public class PoolTests : StageTest
{
    sealed class Pools : GameObjectPoolManager
    {
        /// <summary>
        /// Real counts are set to the configured ones, so the numbers given to Configs are the
        /// numbers the tests expect.
        /// </summary>
        protected override void DynamicConfigPool()
        {
            foreach (var config in GetConfig(CurPlace)) config.countReal = config.countConfig;
        }
    }

    readonly Pools _pools;

    /// <summary>Two templates for the map, one of them for levels too, and one for everywhere.</summary>
    public PoolTests()
    {
        AddTemplate("map", PoolPlace.Map);
        AddTemplate("both", PoolPlace.Map | PoolPlace.Level);
        AddTemplate("global", PoolPlace.Global);
        Assets.Add("Pool/plain", SceneObject.NewTemplate("plain"));

        var template = SceneObject.NewTemplate("pools");
        // The configuration goes on the template before it is cloned, because the clone fills the
        // global pool from it straight away. The entries stand for map, level and global, in that
        // order.
        template.Add<Pools>().configArray =
            [Configs(("map", 2), ("both", 3)), Configs(("both", 1)), Configs(("global", 1))];
        _pools = template.Clone().Get<Pools>()!;
    }

    static void AddTemplate(string name, PoolPlace place)
    {
        var template = SceneObject.NewTemplate(name);
        // The marker names the places an instance belongs to; places are flags and can be
        // combined.
        template.Add<PooledObj>().place = place;
        Assets.Add("Pool/" + name, template);
    }

    static GameObjectPoolManager.ArrayWrapper Configs(params (string Name, int Count)[] all) => new()
    {
        array = [.. all.Select(c => new GameObjectPoolManager.PoolObjConfig { path = "Pool/" + c.Name, countConfig = c.Count })],
    };

    string Counts => $"{Idle("map")} {Idle("both")} {Idle("global")}";
    /// <summary>
    /// No pool gives -1, which differs from 0 for a pool with nothing idle.
    /// </summary>
    int Idle(string name) => Scenes.FindComponents<GameObjectPool>().Find(p => p.path == "Pool/" + name)?.countInactive ?? -1;

    [Fact]
    public void A_place_gets_its_pools_one_a_frame_and_keeps_them_until_another_is_entered()
    {
        Assert.Equal("-1 -1 1", Counts);
        _pools.OnSceneLoad(PoolPlace.Map);
        // The first of the two pools is built within the call, hence a progress of 0.5; the second
        // needs a frame.
        Assert.Equal((0.5f, "2 -1 1"), (_pools.preloadProgress, Counts));
        Step();
        Assert.Equal((1, "2 3 1"), (_pools.preloadProgress, Counts));

        _pools.Get("Pool/map");
        _pools.OnSceneLoad(PoolPlace.Map);
        // Entering the same place again neither refills the pool nor takes back what is out, so
        // map stays at 1.
        Assert.Equal((1, "1 3 1"), (_pools.preloadProgress, Counts));
        _pools.OnSceneLoad(PoolPlace.Level);
        Step();
        // The pool for both is not carried over with its 3 instances: the level asks for 1.
        Assert.Equal((1, "-1 1 1"), (_pools.preloadProgress, Counts));
        _pools.ClearExceptGlobal();
        Step();
        Assert.Equal("-1 -1 1", Counts);
    }

    [Fact]
    public void An_instance_goes_out_and_comes_back_once()
    {
        var first = AssetUtility.InstantiatePrefab("Pool/global")!;
        var second = AssetUtility.InstantiatePrefab("Pool/global")!;
        Assert.True(first.Active && second.Active && first != second);
        var child = AssetUtility.InstantiatePrefab("Pool/global")!;
        // A pooled object below another must go back on its own when its parent is returned, so
        // one PoolDestroy raises the idle count by 2.
        child.SetParent(first, false);
        ObjectPool.PoolDestroy(first);
        Assert.False(first.Active);
        Assert.Equal(2, Idle("global"));
        Assert.Empty(Errors);
        ObjectPool.PoolDestroy(first);
        // A second return is reported and leaves the count alone; otherwise two takers could get
        // the same instance.
        Assert.Equal((2, 1), (Idle("global"), Errors.Count));

        first.DestroyNow();
        // The pool has to pass over the destroyed instance and hand out the child, which did not
        // die with its former parent.
        Assert.Same(child, AssetUtility.InstantiatePrefab("Pool/global"));
        Assert.NotNull(AssetUtility.InstantiatePrefab("Pool/global"));
        // One preloaded and three made on demand give 4; the destroyed one still counts.
        Assert.Equal(4, Scenes.FindComponent<GameObjectPool>()!.countAll);
    }

    [Fact]
    public void What_was_stopped_shows_again_although_its_author_listed_nothing()
    {
        var template = SceneObject.NewTemplate("effect");
        template.Add<PooledObj>().place = PoolPlace.Level;
        SceneObject.NewTemplate("sparks", template).Add<Particles>();
        template.Add<Skeleton>();
        Assets.Add("Pool/effect", template);
        // The list passed here is used in place of the level's entry in configArray.
        _pools.OnSceneLoad(PoolPlace.Level, Configs(("effect", 1)).array);
        Step(2);

        var effect = _pools.Get("Pool/effect")!;
        effect.Object.StopParticle();
        effect.Get<Skeleton>()!.Enabled = false;
        _pools.Release(effect);
        Assert.Same(effect, _pools.Get("Pool/effect"));
        // Nothing was listed on the marker, so the pool itself must find the particles and
        // skeletons below an instance and start them again.
        Assert.True(effect.Object.GetInChildren<Particles>()!.Emitting && effect.Get<Skeleton>()!.Enabled);
    }

    [Fact]
    public void Taking_and_giving_back_allocates_nothing()
    {
        var before = 0L;
        for (var i = 0; i < 200; i++)
        {
            // The first hundred rounds let compilation and growing buffers settle; the second
            // hundred must not allocate a byte.
            if (i == 100) before = GC.GetAllocatedBytesForCurrentThread();
            ObjectPool.PoolDestroy(AssetUtility.InstantiatePrefab("Pool/global"));
        }
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void Whoever_takes_an_instance_has_it_awake_and_to_himself()
    {
        // Instances copy an inactive template here, so the pool has to activate them as it hands
        // them out.
        Assets.Find<SceneObject>("Pool/global")!.SetActive(false);
        var (kept, more) = (_pools.Get("Pool/global")!, _pools.Get("Pool/global")!);
        Assert.True(kept.Object.Active && more.Object.Active);

        _pools.Release(kept, 0.5f);
        // An immediate release cancels the delayed one. Otherwise the old delay would, half a
        // second later, take the object away from its next user.
        _pools.Release(kept);
        Assert.Same(kept, _pools.Get("Pool/global"));
        Runner.Advance(1);
        Assert.True(kept.Object.Active);

        // Nor has what went back with its level.
        _pools.Release(more, 0.5f);
        _pools.Release(more);
        Runner.Advance(1);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_delay_outlives_neither_the_object_nor_the_place()
    {
        var (first, second, third) = (_pools.Get("Pool/global")!, _pools.Get("Pool/global")!, _pools.Get("Pool/global")!);
        _pools.Release(first, 0.5f);
        _pools.Release(second, 0.5f);
        second.Object.DestroyNow();
        // A frame is a sixtieth of a second: 29 steps stay short of the 0.5 seconds, and two more
        // pass it.
        Step(29);
        Assert.True(first.Object.Active);
        Step(2);
        Assert.False(first.Object.Active);
        Assert.Equal(["delay release obj,but obj is null!0.5"], Errors);

        _pools.Release(third, 0.5f);
        // Entering a place drops the delays still pending, so the third object stays out even
        // after 40 steps.
        _pools.OnSceneLoad(PoolPlace.Map);
        Step(40);
        Assert.True(third.Object.Active);
    }

    [Fact]
    public void A_level_keeps_what_its_board_needs()
    {
        var json = """
            {"id":0,"startRow":0,"startCol":0,"rowSpan":2,"colSpan":3,
             "collections":[{"type":1,"direction":1,"row":0,"col":1,"rowSpan":1,"colSpan":1}],"cells":[
                null, {"element":{"type":3},"addition":{"type":1}}, {"element":{"type":3},"obstacle":{"type":1}},
                {"element":{"type":1,"color":8},"collection":{"type":1,"direction":1,"rowSpan":1,"colSpan":1}}, {"element":{"type":1,"color":2}}, {"element":{"type":33}}]}
            """;
        var level = new LevelConfig(WqJSON.Deserialize("""{"targets":[{"type":3,"subType":38},{"addition":{"type":5},"weight":2}]}""", false)!);
        // The counts come from the level's targets and the board together. The six cells fill two
        // rows of three, and the first is null, which counting must survive.
        var counts = VuzPoolsManager.CountLevel(level, new(WqJSON.Deserialize(json, false)!));
        // Sorting by ordinal order keeps the comparison independent of the order in which the
        // counts are stored.
        Assert.Equal("Cake 2, Default -1, Door -1, Ice 1, Invelop 2, MagicMirror 1, MarkedJelly -1, Pretzel 1, RedCarpet -1",
            string.Join(", ", counts.Select(c => $"{c.Key} {c.Value}").Order(StringComparer.Ordinal)));
    }

    sealed class Fragile : Component
    {
        static int _made;

        public Fragile()
        {
            // The first construction, on the template, succeeds; those made for the clones throw.
            // The counter is static and is not reset, so a second test using this class would fail
            // while building its template.
            if (_made++ > 0) throw new InvalidOperationException("on purpose");
        }
    }

    [Fact]
    public void A_template_that_fails_does_not_keep_the_loading_screen_up()
    {
        AddTemplate("fragile", PoolPlace.Level);
        Assets.Find<SceneObject>("Pool/fragile")!.Add<Fragile>();
        _pools.OnSceneLoad(PoolPlace.Level, Configs(("fragile", 1), ("map", 1)).array);
        Step(3);
        // The failure is reported once, counts as done, and does not stop the pool listed after
        // it.
        Assert.Equal((1, 1, 1), (_pools.preloadProgress, Idle("map"), Errors.Count));
    }

    [Fact]
    public void A_template_without_a_marker_is_pooled_with_a_complaint()
    {
        _pools.OnSceneLoad(PoolPlace.Level, Configs(("plain", 1), ("missing", 1)).array);
        Step(3);
        Assert.Equal((1, 1), (_pools.preloadProgress, Idle("plain")));
        // The missing prefab adds no error of its own while loading.
        Assert.Equal(["[Dorvek]pooled obj not contain pooledObj script:Pool/plain plain"], Errors);
        Assert.True(_pools.Get("Pool/plain")!.Object.Active);
        Assert.Null(_pools.Get("Pool/missing"));
    }
}

/// <summary>
/// Checks ObjectPool, which recognises its instances without a PooledObj on the template.
/// </summary>
public class ObjectPoolTests : StageTest
{
    /// <summary>
    /// One inactive child of the pool is not an idle instance and is taken off.
    /// </summary>
    static int Idle => ObjectPool.Instance!.Object.Children.Count(c => !c.Active) - 1;

    public ObjectPoolTests()
    {
        var template = SceneObject.NewTemplate("thing");
        template.Add<Skeleton>().Enabled = false;
        Assets.Add("ObjectPool/thing", template);
    }

    [Fact]
    public void Instances_are_known_without_a_marker()
    {
        ObjectPool.Preload("ObjectPool/thing", 2);
        ObjectPool.Preload("ObjectPool/thing", 5);
        Step(2);
        // The first Preload sets the size; asking for 5 later changes nothing.
        Assert.Equal(2, Idle);
        var (one, two, three) = (ObjectPool.GetGameObject("ObjectPool/thing")!, ObjectPool.GetGameObject("ObjectPool/thing")!, ObjectPool.GetGameObject("ObjectPool/thing")!);
        Assert.True(one.Active && one.Get<Skeleton>()!.Enabled);
        ObjectPool.RefillPool();
        var four = ObjectPool.GetGameObject("ObjectPool/thing")!;
        Step(2);
        // The refill aims at 2 again, but one is taken while it is under way, which leaves 1 and
        // must not pull four back in.
        Assert.Equal((1, true), (Idle, four.Active));
        ObjectPool.RefillPool();
        Step(2);
        Assert.Equal(2, Idle);

        var stranger = new SceneObject("stranger");
        two.SetParent(stranger);
        ObjectPool.Instance!.IPoolDestory(stranger, 0);
        ObjectPool.PoolObject(one, 0.1f);
        Assert.True(one.Active);
        Step(8);
        // A stranger to the pool is destroyed, while the pooled object below it is saved and
        // returned. Eight steps outlast the delay of 0.1 seconds, so the 2 idle ones become 4.
        Assert.True(stranger == null && !two.Active && !one.Active && three.Active);
        Assert.Equal(4, Idle);

        ObjectPool.Reset();
        Step();
        // With onlyPooled, an empty pool gives null instead of a new instance.
        Assert.Null(ObjectPool.GetGameObject("ObjectPool/thing", onlyPooled: true));
        ObjectPool.Preload("ObjectPool/none", 1);
        Assert.Equal(["DoLoad a null prefab: ObjectPool/none"], Errors);
    }
}
