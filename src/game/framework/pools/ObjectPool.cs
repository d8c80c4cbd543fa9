using System.Collections;
using Brisklume;

namespace WqKit;

/// <summary>
/// Where the game gives back what it is done with (<see cref="PoolDestroy"/>), and a second, simpler pool: it keeps instances
/// of built-in templates by path, for as long as the run lasts, and knows them without a marker of their own.
/// </summary>
public sealed class ObjectPool : Singleton<ObjectPool>
{
    /// <summary>An inactive copy of each template, from which instances are cloned.</summary>
    readonly Dictionary<string, SceneObject> _prefabDict = [];

    /// <summary>The idle instances.</summary>
    readonly Dictionary<string, HashSet<SceneObject>> _poolDict = [];

    /// <summary>Where an instance came from, by its id.</summary>
    readonly Dictionary<int, string> _pathDict = [];

    /// <summary>How often an instance has been given back, by its id: tells whether it still belongs to the same owner.</summary>
    readonly Dictionary<int, int> _returns = [];

    /// <summary>How many were preloaded, and are there again after a refill.</summary>
    readonly Dictionary<string, int> _prefabNum = [];

    /// <summary>Gives an object back to the scene object pools, with all pooled objects below it. The layer isn't used.</summary>
    public static void PoolDestroy(SceneObject? obj, float delay = 0, string sortingLayer = "") => AssetUtility.PoolDestroy(obj, delay, true);

    public static void Preload(string path, int count) => Instance?.IPreload(path, count);
    public static void RefillPool() => Instance?.InstanceRefill();
    public static void Reset() => Instance?.Ireset();

    /// <summary>An instance ready to use, taken from the pool or new; it stays under the pool until it is moved.</summary>
    public static SceneObject? GetGameObject(string path, bool onlyPooled = false)
    {
        var found = Instance?.IGetGameObject(path, onlyPooled);
        if (found == null) return null;
        foreach (var skeleton in found.GetAllInChildren<Skeleton>()) skeleton.Enabled = true;
        return found;
    }

    /// <summary>Gives an instance back after a while, at the earliest in the next frame.</summary>
    public static void PoolObject(SceneObject obj, float delay)
    {
        if (Instance is { } pool) pool.StartRoutine(pool.DoPool(obj, delay));
    }

    // ---- filling

    public void IPreload(string path, int count)
    {
        var template = CheckAndAddToPrefabDict(path);
        if (!_poolDict.TryAdd(path, [])) return;
        DoLoad(template, count, path, true);
    }

    public SceneObject? CheckAndAddToPrefabDict(string path)
    {
        if (_prefabDict.TryGetValue(path, out var known)) return known;
        if (Assets.Find<SceneObject>(path) is not { } template) return null;
        var copy = template.Clone(Object);
        copy.SetActive(false);
        return _prefabDict[path] = copy;
    }

    public void DoLoad(SceneObject? curPrefab, int count, string path, bool preLoad)
    {
        if (curPrefab == null)
        {
            WqDebug.LogError("DoLoad a null prefab: " + path);
            return;
        }
        if (preLoad) _prefabNum[path] = count;
        for (; count > 0; count--)
        {
            var made = curPrefab.Clone(Object);
            _pathDict.TryAdd(made.Id, path);
            if (_poolDict.TryGetValue(path, out var idle)) idle.Add(made);
        }
    }

    public void InstanceRefill()
    {
        foreach (var (path, count) in _prefabNum.ToArray())
            if (_poolDict.TryGetValue(path, out var idle) && idle.Count < count)
                DoLoad(CheckAndAddToPrefabDict(path), count - idle.Count, path, false);
    }

    public void Ireset()
    {
        foreach (var template in _prefabDict.Values) template.Alive()?.Destroy();
        foreach (var instance in _poolDict.Values.SelectMany(idle => idle)) instance.Alive()?.Destroy();
        _prefabDict.Clear();
        _pathDict.Clear();
        _returns.Clear();
        _poolDict.Clear();
        _prefabNum.Clear();
    }

    // ---- taking and giving back

    public SceneObject? IGetGameObject(string path, bool onlyPooled)
    {
        SceneObject? found = null;
        if (_poolDict.TryGetValue(path, out var idle) && idle.Count > 0)
        {
            found = idle.FirstOrDefault(o => o is { Destroyed: false, ActiveSelf: false });
            if (found != null) idle.Remove(found);
            else found = GenGameObject(path);
        }
        if (found == null && !onlyPooled) found = CheckAndAddToPrefabDict(path)?.Clone(Object);
        if (found == null) return null;
        _pathDict.TryAdd(found.Id, path);
        found.LocalPosition = Vector3.Zero;
        found.SetActive(true);
        return found;
    }

    public SceneObject? GenGameObject(string path) => Assets.Find<SceneObject>(path)?.Clone();

    IEnumerator DoPool(SceneObject obj, float delay)
    {
        var owner = TimesGivenBack(obj);
        yield return delay > 0 ? Wait.Seconds(delay) : null;
        if (TimesGivenBack(obj) == owner) IPoolObject(obj);
    }

    int TimesGivenBack(SceneObject obj) => _returns.GetValueOrDefault(obj.Id);

    public void IPoolObject(SceneObject? obj)
    {
        if (obj == null) return;
        if (_pathDict.TryGetValue(obj.Id, out var path) && _poolDict.TryGetValue(path, out var idle))
        {
            obj.SetActive(false);
            obj.SetParent(Object, false);
            obj.StopParticle();
            idle.Add(obj);
            _returns[obj.Id] = TimesGivenBack(obj) + 1;
        }
        else obj.Destroy();
    }

    /// <summary>Gives an instance back after a while. What isn't one is destroyed, after its children went the same way.</summary>
    public void IPoolDestory(SceneObject? obj, float delay, int nodeCount = 0, string sortingLayer = "")
    {
        if (obj == null) return;
        if (_pathDict.ContainsKey(obj.Id))
        {
            if (delay > 0) StartRoutine(DelayPoolObject(obj, delay, sortingLayer));
            else PoolNow(obj, sortingLayer);
            return;
        }
        if (nodeCount == 0)
            foreach (var child in obj.Children.ToArray()) IPoolDestory(child, delay, 1);
        obj.Destroy(delay);
    }

    IEnumerator DelayPoolObject(SceneObject obj, float delay, string sortingLayer)
    {
        var owner = TimesGivenBack(obj);
        yield return Wait.Seconds(delay);
        if (obj != null && TimesGivenBack(obj) == owner) PoolNow(obj, sortingLayer);
    }

    void PoolNow(SceneObject obj, string sortingLayer)
    {
        obj.SetActive(false);
        obj.SetParent(Object, false);
        if (sortingLayer != "") WqExtension.SetSortingLayer(obj, sortingLayer);
        PoolObject(obj, 0);
    }
}
