using System.Collections;
using System.Globalization;
using Brisklume;

namespace WqKit;

/// <summary>
/// Keeps idle instances of templates that come up again and again, so that they are taken and given back in place of being
/// made and destroyed. What is pooled, and how many of it, is authored for each <see cref="PoolPlace"/>.
/// </summary>
public class GameObjectPoolManager : Component
{
    /// <summary>One pooled template of a place.</summary>
    [Authored]
    public sealed class PoolObjConfig
    {
        public string path = "";

        /// <summary>How many are kept, unless the manager knows better for the place at hand.</summary>
        public int countConfig = 5;
        public PoolObjectResource resource;
        public PoolGroup pGroup;

        [Runtime] public int countReal;
    }

    [Authored]
    public sealed class ArrayWrapper
    {
        public PoolObjConfig[] array = [];
    }

    /// <summary>What is pooled on the map, in levels and everywhere, in this order.</summary>
    public ArrayWrapper[] configArray = [];

    static readonly PoolPlace[] Places = [PoolPlace.Map, PoolPlace.Level, PoolPlace.Global];

    public static GameObjectPoolManager? instance
    {
        get => field.Alive() ?? (field = Scenes.FindComponent<GameObjectPoolManager>());
        private set;
    }

    /// <summary>How much of the current place's pools is filled. Whoever loads a scene waits for exactly 1.</summary>
    public float preloadProgress { get; private set; }

    protected PoolPlace CurPlace { get; private set; }

    readonly Dictionary<PoolPlace, PoolObjConfig[]> _poolConfig = [];
    readonly Dictionary<PoolPlace, SceneObject> _holders = [];
    readonly Dictionary<string, GameObjectPool> _pools = [];

    /// <summary>The pooled objects below those that are just being given back; each call uses the end of the list.</summary>
    readonly List<PooledObj> _found = [];

    /// <summary>Tells whether an object that is gone went with its scene.</summary>
    int _sceneChangeCount;

    protected override void OnCreate()
    {
        if (instance is { } other && !ReferenceEquals(other, this))
        {
            Object.Destroy();
            return;
        }
        instance = this;
        Object.Keep();
        Scenes.SceneLoaded += OnSceneLoaded;
        for (var i = 0; i < Places.Length; i++) _poolConfig[Places[i]] = i < configArray.Length ? configArray[i].array : [];
        CreateHolders();
        PreLoad(PoolPlace.Global);
    }

    protected override void OnDestroy() => Scenes.SceneLoaded -= OnSceneLoaded;

    void OnSceneLoaded(Scene scene) => _sceneChangeCount++;

    public void CreateHolders()
    {
        _holders.Clear();
        foreach (var place in Places) _holders[place] = CreateHolder(place);
    }

    public SceneObject CreateHolder(PoolPlace place) => new($"{place} pool{place}", Object) { Position = Vector3.Zero };

    public SceneObject GetHolder(PoolPlace place) => _holders[place];
    public PoolObjConfig[] GetConfig(PoolPlace place) => _poolConfig[place];

    public void AddPoolConfig(PoolPlace place, IReadOnlyList<PoolObjConfig>? neadAdded)
    {
        if (neadAdded is { Count: > 0 }) _poolConfig[place] = [.. _poolConfig.GetValueOrDefault(place, []), .. neadAdded];
    }

    // ---- filling

    /// <summary>
    /// The map or a level has been loaded: drops the pools that it doesn't need and fills its own, one a frame. The place that
    /// is already current keeps what it has.
    /// </summary>
    public void OnSceneLoad(PoolPlace place, IReadOnlyList<PoolObjConfig>? neadAdded = null)
    {
        AddPoolConfig(place, neadAdded);
        preloadProgress = 0;
        StopRoutines();
        if (place == CurPlace && !ForceRefreshReloadCurScene())
        {
            preloadProgress = 1;
            return;
        }
        CurPlace = place;
        DynamicConfigPool();
        DropPools(pool => (pool.place & place) == 0);
        StartRoutine(PreLoadSync(place));
    }

    /// <summary>Whether the pools are filled anew although the place stays the same.</summary>
    protected virtual bool ForceRefreshReloadCurScene() => false;

    /// <summary>Decides how many instances the new place keeps of each template.</summary>
    protected virtual void DynamicConfigPool() { }

    public void ClearExceptGlobal()
    {
        DropPools(pool => pool.place != PoolPlace.Global);
        preloadProgress = 1;
        CurPlace = PoolPlace.None;
    }

    void DropPools(Predicate<GameObjectPool> dropped)
    {
        foreach (var (path, pool) in _pools.ToArray())
        {
            if (pool != null && !dropped(pool)) continue;
            _pools.Remove(path);
            pool.Alive()?.Object.Destroy();
        }
    }

    /// <summary>Fills the pools of a place at once.</summary>
    public void PreLoad(PoolPlace place)
    {
        foreach (var config in GetConfig(place))
        {
            if (place == PoolPlace.Global) config.countReal = config.countConfig;
            PoolOneObjType(place, config);
        }
    }

    public IEnumerator PreLoadSync(PoolPlace place)
    {
        var configs = _poolConfig.GetValueOrDefault(place, []);
        if (configs.Length == 0) preloadProgress = 1;
        for (var i = 0; i < configs.Length; i++)
        {
            PoolOneObjType(place, configs[i]);
            preloadProgress = (i + 1f) / configs.Length;
            yield return null;
        }
    }

    /// <summary>Makes the pool of one template as large as its place needs it. One that fails costs only itself.</summary>
    public void PoolOneObjType(PoolPlace place, PoolObjConfig poolConfig)
    {
        try { Fill(place, poolConfig); }
        catch (Exception e) { Log.Error("Pooling " + poolConfig.path, e); }
    }

    void Fill(PoolPlace place, PoolObjConfig poolConfig)
    {
        var (path, count) = (poolConfig.path, poolConfig.countReal);
        if (_pools.TryGetValue(path, out var pool) && pool != null)
        {
            pool.CutOff(count);
            if (count < 1)
            {
                _pools.Remove(path);
                return;
            }
            pool.Object.SetParent(GetHolder(place), false);
        }
        else
        {
            if (count < 1 || LoadTemplate(poolConfig) is not { } template) return;
            pool = new SceneObject(path, GetHolder(place)).Add<GameObjectPool>();
            pool.Init(path, template.Get<PooledObj>() ?? MarkedTemplate(place, poolConfig, template, pool));
        }
        pool.PreLoad(count - pool.countInactive);
        _pools[path] = pool;
    }

    static SceneObject? LoadTemplate(PoolObjConfig config) => config.resource == PoolObjectResource.AssetsBundle
        ? AssetBundleManager.Instance?.LoadAsset<SceneObject>(config.path)
        : Assets.Find<SceneObject>(config.path);

    /// <summary>A template without a marker should have got one from its author; a copy that has one stands in for it, and is never handed out.</summary>
    static PooledObj MarkedTemplate(PoolPlace place, PoolObjConfig config, SceneObject template, GameObjectPool pool)
    {
        WqDebug.LogError($"[Dorvek]pooled obj not contain pooledObj script:{config.path} {template.Name}");
        var marker = template.Clone(pool.Object).Add<PooledObj>();
        (marker.place, marker.resource, marker.scriptIsDynamicAdded) = (place, config.resource, true);
        marker.Object.SetActive(false);
        return marker;
    }

    /// <summary>The current place's configs by family.</summary>
    public Dictionary<PoolGroup, List<PoolObjConfig>> GroupedPool()
    {
        var groups = Enum.GetValues<PoolGroup>().ToDictionary(g => g, _ => new List<PoolObjConfig>());
        foreach (var config in _poolConfig.GetValueOrDefault(CurPlace, [])) groups[config.pGroup].Add(config);
        return groups;
    }

    // ---- taking and giving back

    /// <summary>An instance of this template; none when it isn't pooled.</summary>
    public PooledObj? Get(string path) => _pools.TryGetValue(path, out var pool) && pool != null ? pool.Get() : null;

    /// <summary>The same for a template that is marked as pooled, but that nobody has foreseen here: what was needed once is needed again.</summary>
    public PooledObj Get(string path, PooledObj template)
    {
        var place = template.place == PoolPlace.Global ? PoolPlace.Global : (template.place & CurPlace) != 0 ? CurPlace : Array.Find(Places, p => (template.place & p) != 0);
        var pool = new SceneObject(path, _holders.GetValueOrDefault(place).Alive() ?? Object).Add<GameObjectPool>();
        pool.Init(path, template);
        _pools[path] = pool;
        return pool.Get();
    }

    public void Release(PooledObj obj)
    {
        if (obj.pool == null) WqDebug.LogError("obj pool is null:" + obj.Object.Name);
        else obj.pool.Release(obj);
    }

    /// <summary>Gives an instance back after a while, or destroys it when its pool is gone.</summary>
    public void Release(PooledObj? obj, float delay)
    {
        if (obj == null) return;
        if (delay <= 0) Finish(obj, obj.pool != null);
        else ReleaseLater(obj, delay, obj.pool != null, _sceneChangeCount);
    }

    void ReleaseLater(PooledObj obj, float delay, bool pooled, int scene)
    {
        var owner = obj.timesGivenBack;
        CallDelay(delay, () =>
        {
            if (obj == null)
            {
                var complaint = pooled ? "delay release obj,but obj is null!" : "[GameObjectPoolManager],delay destroy obj, but obj is null ";
                if (scene == _sceneChangeCount) WqDebug.LogError(complaint + delay.ToString(CultureInfo.InvariantCulture));
            }
            // Given back before, it may already be in other hands.
            else if (obj.timesGivenBack == owner) Finish(obj, pooled);
        });
    }

    void Finish(PooledObj obj, bool pooled)
    {
        if (pooled)
        {
            Release(obj);
            return;
        }
        obj.Object.SetParent(null);
        obj.Object.Destroy();
    }

    /// <summary>Gives an object back with every pooled one below it, and destroys what isn't pooled.</summary>
    public void Release(SceneObject? obj, float delay, bool checkChildren)
    {
        if (obj == null)
        {
            WqDebug.LogError("Dorvek错误：你想销毁的物体为空：" + delay);
            return;
        }
        if (checkChildren) ReleaseBelow(obj, delay);
        if (obj.Get<PooledObj>() is { } own) Release(own, delay);
        else obj.Destroy(delay);
    }

    void ReleaseBelow(SceneObject obj, float delay)
    {
        var first = _found.Count;
        obj.CollectInChildren(_found, inactive: true);
        var end = _found.Count;
        for (var i = first; i < end; i++)
            if (!ReferenceEquals(_found[i].Object, obj)) Release(_found[i].Object, delay, true);
        _found.RemoveRange(first, end - first);
    }

    /// <summary>Calls back after seconds of game time, or now; never, when another place is entered first.</summary>
    public void CallDelay(float time, Action func)
    {
        if (time <= 0) func();
        else After(time, func);
    }
}
