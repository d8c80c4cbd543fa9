using System.Collections;
using WqKit;

namespace Brisklume;

// Bundles in memory, and what is taken out of them.
public sealed partial class AssetBundleManager
{
    readonly Dictionary<string, LoadedAssetBundle> _loadedBundles = [];

    /// <summary>Who waits for a scene or an asset, by its full path. The first of them starts the load.</summary>
    readonly Dictionary<string, List<Action<bool, SceneLoad?>>> _loadingScenes = [];
    readonly Dictionary<string, List<(Delegate Callback, Action<bool> Tell)>> _loadingAssets = [];

    // ---- bundles

    /// <summary>Loads a bundle behind all that it needs, and puts a tag on each; none as soon as one can't be read.</summary>
    public LoadedAssetBundle? LoadAssetBundle(string bundleName, string? tag)
    {
        LoadedAssetBundle? loaded = null;
        foreach (var name in WithDependencies(bundleName))
        {
            loaded = _loadedBundles.GetValueOrDefault(name) ?? Keep(name, OpenBundle(name));
            if (loaded == null) return null;
            loaded.AddTag(tag);
        }
        return loaded;
    }

    /// <summary>The same file by file in the background. Whoever waits for it looks afterwards whether the bundle is there.</summary>
    public IEnumerator LoadAssetBundleAsync(string bundleName, string? tag)
    {
        foreach (var name in WithDependencies(bundleName))
        {
            if (!_loadedBundles.TryGetValue(name, out var loaded))
            {
                var opening = Background.Run(() => OpenBundle(name));
                yield return Wait.Until(() => opening.IsCompleted);
                // Another routine may have been faster.
                loaded = _loadedBundles.GetValueOrDefault(name) ?? Keep(name, opening.Result);
                if (loaded == null) yield break;
            }
            loaded.AddTag(tag);
        }
    }

    Bundle? OpenBundle(string name)
    {
        if (!IsFileName(name))
        {
            WqDebug.LogError("[ABM] This is no name of a bundle: " + name);
            return null;
        }
        var file = GetLocalAssetFile(name);
        try { return new(file); }
        catch (Exception e)
        {
            Log.Error("[ABM] Opening " + file, e);
            return null;
        }
    }

    LoadedAssetBundle? Keep(string name, Bundle? bundle)
    {
        if (bundle == null) return null;
        Assets.Mount(bundle);
        return _loadedBundles[name] = new(name, bundle);
    }

    /// <summary>Lets a bundle go, whoever still needs it. What was loaded from it may be forgotten along with it. False when it isn't loaded.</summary>
    public bool UnloadBundle(string bundleName, bool unloadAllLoadedObjects)
    {
        if (!_loadedBundles.Remove(GetBundleName(true, bundleName)!, out var loaded)) return false;
        Assets.Unmount(loaded.bundle, unloadAllLoadedObjects);
        return true;
    }

    /// <summary>Takes a tag off all bundles, and lets those go that nobody else needs. A tag is also the path of a scene or asset, unless it is a custom one.</summary>
    public void UnloadBundlesByTag(string tag, bool unloadAllLoadedObjects, bool isCustomTag = false)
    {
        if (!isCustomTag) tag = GetBundleAssetFullPath(tag) is var path && path != tag ? path : GetBundleScenePath(tag);
        foreach (var (name, loaded) in _loadedBundles)
        {
            if (!loaded.RemoveTag(tag) || !loaded.unloadable) continue;
            _loadedBundles.Remove(name);
            Assets.Unmount(loaded.bundle, unloadAllLoadedObjects);
        }
    }

    public void UnloadAssetsByTag(string tag, bool isCustomTag = false) => UnloadBundlesByTag(tag, true, isCustomTag);

    static string TagOr(string? tag, string path) => string.IsNullOrEmpty(tag) ? path : tag;

    // ---- scenes

    public void LoadScene(string sceneName, string? tag = null)
    {
        var path = GetBundleScenePath(sceneName);
        if (GetSceneBundleName(path, true) is { } bundle && LoadAssetBundle(bundle, TagOr(tag, path)) != null) Scenes.Load(path);
    }

    /// <summary>
    /// Loads a scene in the background and calls back with success. A scene that is held back comes along, to be let begin later.
    /// </summary>
    public void LoadSceneAsync(string sceneName, bool allowSceneActivation, Action<bool, SceneLoad?>? onLoadDone, string? tag = null)
    {
        var path = GetBundleScenePath(sceneName);
        if (!_loadingScenes.TryGetValue(path, out var waiting)) _loadingScenes[path] = waiting = [];
        var first = waiting.Count == 0;
        onLoadDone ??= static (_, _) => { };
        if (!waiting.Contains(onLoadDone)) waiting.Add(onLoadDone);
        if (first) StartRoutine(DoLoadSceneAsync(path, allowSceneActivation, tag));
    }

    IEnumerator DoLoadSceneAsync(string scenePath, bool allowSceneActivation, string? tag)
    {
        var bundle = GetSceneBundleName(scenePath, true);
        if (bundle != null) yield return LoadAssetBundleAsync(bundle, TagOr(tag, scenePath));
        if (bundle == null || !_loadedBundles.ContainsKey(bundle))
        {
            yield return null;
            OnLoadSceneAsyncDone(scenePath, false, null);
            yield break;
        }
        var load = Scenes.LoadAsync(scenePath);
        load.MayBegin = allowSceneActivation;
        if (allowSceneActivation) yield return load;
        yield return null;
        OnLoadSceneAsyncDone(scenePath, true, allowSceneActivation ? null : load);
    }

    void OnLoadSceneAsyncDone(string scenePath, bool success, SceneLoad? operation)
    {
        if (!_loadingScenes.Remove(scenePath, out var waiting)) return;
        foreach (var callback in waiting) callback.Tell(success, operation);
    }

    // ---- assets

    /// <summary>
    /// An asset out of its bundle, which stays loaded under the tag, or else the asset's path. For a component that of the
    /// template at this path, for a texture that of the picture.
    /// </summary>
    public T? LoadAsset<T>(string assetPath, string? tag = null) where T : class
    {
        var path = GetBundleAssetFullPath(assetPath);
        var bundle = GetAssetBundleName(path, true);
        var loaded = bundle != null && LoadAssetBundle(bundle, TagOr(tag, path)) != null;
        var asset = loaded ? Find<T>(path) : null;
        if (asset == null) WqDebug.LogErrorFormat("[ABM] Load asset failed!\n{0}({1}) : {2}", bundle, loaded, path);
        return asset;
    }

    /// <summary>Components come with their templates, textures with their pictures.</summary>
    static Type KindOf<T>() => typeof(T).IsAssignableTo(typeof(Component)) ? typeof(SceneObject) : typeof(T) == typeof(Texture) ? typeof(Picture) : typeof(T);

    static T? Find<T>(string path) where T : class => Assets.Find(path, KindOf<T>()) switch
    {
        T asset => asset,
        SceneObject template => template.Get<T>(),
        Picture picture => picture.Texture as T,
        _ => null,
    };

    /// <summary>The same in the background. Everybody who asks meanwhile is told at once.</summary>
    public void LoadAssetAsync<T>(string assetPath, Action<T?> onLoadDone, string? tag = null) where T : class
    {
        var path = GetBundleAssetFullPath(assetPath);
        if (!_loadingAssets.TryGetValue(path, out var waiting)) _loadingAssets[path] = waiting = [];
        var first = waiting.Count == 0;
        if (!waiting.Exists(w => w.Callback.Equals(onLoadDone))) waiting.Add((onLoadDone, loaded => onLoadDone(loaded ? Find<T>(path) : null)));
        if (first) StartRoutine(DoLoadAssetAsync<T>(path, tag));
    }

    IEnumerator DoLoadAssetAsync<T>(string assetFullPath, string? tag) where T : class
    {
        var bundle = GetAssetBundleName(assetFullPath, true);
        if (bundle != null) yield return LoadAssetBundleAsync(bundle, TagOr(tag, assetFullPath));
        var loaded = bundle != null && _loadedBundles.ContainsKey(bundle);
        if (loaded)
        {
            var preparing = Assets.Prepare(assetFullPath, KindOf<T>());
            do yield return null;
            while (!preparing.IsCompleted);
        }
        OnLoadAssetAsyncDone(assetFullPath, loaded ? Find<T>(assetFullPath) : null, bundle, loaded);
    }

    void OnLoadAssetAsyncDone(string assetFullPath, object? asset, string? bundleName, bool bundleLoaded)
    {
        if (asset == null) WqDebug.LogErrorFormat("[ABM] Load asset async failed!\n{0}({1}) : {2}", bundleName, bundleLoaded, assetFullPath);
        if (!_loadingAssets.Remove(assetFullPath, out var waiting)) return;
        foreach (var (_, tell) in waiting) tell.Tell(bundleLoaded);
    }
}
