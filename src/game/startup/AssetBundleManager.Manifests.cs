using System.Collections;
using WqKit;

namespace Brisklume;

// Which bundles there are, what is in them, and which of them are on the device.
public sealed partial class AssetBundleManager
{
    string? _currentAssetsPath;
    Dictionary<string, AssetInfo>? _assets;
    HashSet<string> _packAssets = [];
    WqJSONObject? _dependencies;

    /// <summary>Full paths by their short forms.</summary>
    readonly Dictionary<string, string> _scenePaths = [], _abResPaths = [];

    // ---- files

    /// <summary>The copy that was downloaded, or would be; without a name the folder of all of them.</summary>
    public string GetCurrentAssetFile(string? name)
    {
        if (_currentAssetsPath == null)
        {
            _currentAssetsPath = Path.Combine(_localAssetsPath, "Current");
            try { Directory.CreateDirectory(_currentAssetsPath); }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Error("Nothing can be downloaded to " + _currentAssetsPath, e); }
        }
        return string.IsNullOrEmpty(name) ? _currentAssetsPath : Path.Combine(_currentAssetsPath, name);
    }

    /// <summary>The copy that ships with the game.</summary>
    public string GetPackAssetFile(string name) => Path.Combine(Folders.Content, "AssetBundles", name);

    public string GetLocalAssetFile(string name) => GetCurrentAssetFile(name) is var current && File.Exists(current) ? current : GetPackAssetFile(name);

    /// <summary>On the server a name also tells the content: the hash stands before its ending.</summary>
    public string GetServerAssetFile(string name, string hash) =>
        name.LastIndexOf('.') is var dot and >= 0 ? $"{_serverAssetsUrl}{name[..dot]}.{hash}{name[dot..]}" : $"{_serverAssetsUrl}{name}.{hash}";

    /// <summary>Whether there is a copy as the manifest wants it.</summary>
    public bool LocalAssetExists(string name, string hash) => _packAssets.Contains(name) || IsCurrent(name, hash);

    bool IsCurrent(string name, string hash)
    {
        var file = GetCurrentAssetFile(name);
        try { return File.Exists(file) && (hash == "" || WqSecurity.Md5File(file) == hash); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("Reading " + file, e);
            return false;
        }
    }

    /// <summary>Manifests may come from anywhere, and what they name becomes files: these must stay in their folder.</summary>
    static bool IsFileName(string name) =>
        name.Length is > 0 and < 200 && name.Trim('.', ' ') != "" && !name.AsSpan().ContainsAny("/\\:*?\"<>|") && !name.Any(char.IsControl);

    /// <summary>Reads a local file in the background; none when it is missing or no JSON.</summary>
    public static IEnumerator LoadLocalJsonFile(string file, Action<WqJSONObject?> onLoaded) =>
        LoadLocalFile(file, bytes => onLoaded(bytes == null ? null : StringUtil.DeserializeFromStringToWqJson(FileUtil.ByteArrToString(bytes))));

    public static IEnumerator LoadLocalFile(string file, Action<byte[]?> onLoaded)
    {
        var request = new WebRequest(AssetManager.GetFileURL(file));
        yield return request;
        onLoaded(request.Succeeded ? request.Bytes : null);
    }

    // ---- manifests

    /// <summary>Takes over the list of all bundles. Their digests take a while, so another thread goes through it.</summary>
    IEnumerator ReadAssets(WqJSONObject json)
    {
        if (json.Get("assets")?.list is not { } entries)
        {
            WqDebug.LogError("[ABM] The list of bundles has no entries.");
            yield break;
        }
        GetCurrentAssetFile(null);
        var reading = Background.Run(() => ReadAssets(entries));
        yield return Wait.Until(() => reading.IsCompleted);
        if (reading.Exception is { InnerException: { } failure })
        {
            Log.Error("[ABM] Reading the list of bundles", failure);
            yield break;
        }
        (_assets, _packAssets, _missingAssets) = reading.Result;
        _userMissingAssets.Clear();
        _priorMissingAssets.Clear();
    }

    (Dictionary<string, AssetInfo>, HashSet<string>, List<AssetInfo>) ReadAssets(List<WqJSONObject?> entries)
    {
        var (assets, pack, missing, pending) = (new Dictionary<string, AssetInfo>(entries.Count), new HashSet<string>(), new List<AssetInfo>(), new HashSet<string>());
        foreach (var entry in entries)
        {
            if (ReadAsset(entry, pack) is not { } asset || !assets.TryAdd(asset.name, asset))
            {
                WqDebug.LogError("[ABM] A damaged entry in the list of bundles: " + entry?.Get("name"));
                continue;
            }
            if (asset.exists) continue;
            missing.Add(asset);
            pending.Add(Path.GetFileName(asset.downloadFile));
        }
        CleanCache(assets, pack, pending);
        return (assets, pack, missing);
    }

    AssetInfo? ReadAsset(WqJSONObject? entry, HashSet<string> pack)
    {
        var (asset, ships) = (new AssetInfo(), false);
        try
        {
            (asset.name, asset.size, asset.hash) = (entry!.GetString("name", ""), entry.GetInt("size", -1), entry.GetString("hash", ""));
            ships = entry.GetBool("pack", false);
        }
        catch (Exception e) when (e is NullReferenceException or OverflowException or FormatException or InvalidCastException) { return null; }
        var name = asset.name;
        if (!IsFileName(name) || asset.size <= 0 || !asset.hash.All(char.IsAsciiLetterOrDigit)) return null;

        if (ships) pack.Add(name);
        asset.exists = ships || IsCurrent(name, asset.hash);
        asset.localFile = ships ? GetPackAssetFile(name) : GetCurrentAssetFile(name);
        if (!asset.exists)
        {
            asset.serverFile = GetServerAssetFile(name, asset.hash);
            asset.downloadFile = GetCurrentAssetFile(asset.serverFile[(asset.serverFile.LastIndexOf('/') + 1)..]);
        }
        asset.EnsureBytesDownloaded();
        return asset;
    }

    /// <summary>Old bundles go, and those that ship with the game by now. What is half downloaded stays.</summary>
    void CleanCache(Dictionary<string, AssetInfo> assets, HashSet<string> pack, HashSet<string> pending)
    {
        foreach (var file in CachedFiles())
        {
            var name = Path.GetFileName(file);
            if (pending.Contains(name) || IsManifest(name) || !pack.Contains(name) && assets.GetValueOrDefault(name) is { exists: true }) continue;
            try { File.Delete(file); }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Error("An old bundle stays: " + file, e); }
        }
    }

    /// <summary>All files of the cache; none where it could not be made, which costs nothing that ships with the game.</summary>
    string[] CachedFiles()
    {
        var folder = GetCurrentAssetFile(null);
        try { return Directory.Exists(folder) ? Directory.GetFiles(folder) : []; }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("Old bundles stay in " + folder, e);
            return [];
        }
    }

    /// <summary>Newer manifests may lie beside the bundles that they came with.</summary>
    static bool IsManifest(string name) => name.EndsWith("-" + ASSETS_JSON_FILE_NAME) || name.EndsWith("-" + DEPENDENCIES_JSON_FILE_NAME);

    void ReadDependencies(WqJSONObject? json)
    {
        if (json is not { isDict: true }) return;
        _dependencies = json;
        _scenePaths.Clear();
        _abResPaths.Clear();
        foreach (var path in Paths("scenes")) _scenePaths[path[(path.LastIndexOf('/') + 1)..]] = path;
        foreach (var path in Paths("assets"))
        {
            var folder = path.LastIndexOf(BUNDLE_RESOURCES_FOLDER, StringComparison.Ordinal);
            if (folder < 0) continue;
            var dot = path.IndexOf('.', path.LastIndexOf('/'));
            _abResPaths[path[(folder + BUNDLE_RESOURCES_FOLDER.Length)..(dot < 0 ? path.Length : dot)]] = path;
        }

        IEnumerable<string> Paths(string member) => json.Get(member)?.dict?.Keys ?? Enumerable.Empty<string>();
    }

    // ---- names

    /// <summary>The whole path of a scene or asset that is asked for in short; any other text as it is.</summary>
    public string GetBundleScenePath(string sceneName) => _scenePaths.GetValueOrDefault(sceneName, sceneName);
    public string GetBundleAssetFullPath(string assetPath) => _abResPaths.GetValueOrDefault(assetPath, assetPath);

    /// <summary>The bundle that holds an asset or a scene, or none.</summary>
    public string? GetAssetBundleName(string assetPath, bool isFullPath) =>
        _dependencies?.Get("assets")?.Get(isFullPath ? assetPath : GetBundleAssetFullPath(assetPath))?.o as string;

    public string? GetSceneBundleName(string sceneName, bool isPath) =>
        _dependencies?.Get("scenes")?.Get(isPath ? sceneName : GetBundleScenePath(sceneName))?.o as string;

    public bool IsBundleAsset(string assetName) => GetBundleName(false, assetName) != null;

    /// <summary>A bundle's whole name, by its own name or by something that is in it.</summary>
    public string? GetBundleName(bool isBundle, string assetName) => isBundle
        ? $"{_policyName}-{assetName}" is var own && _assets?.ContainsKey(own) == true ? own : $"{_defaultPolicyName}-{assetName}"
        : GetAssetBundleName(assetName, false) ?? GetSceneBundleName(assetName, false);

    public AssetInfo? GetAssetInfo(bool isBundle, string assetName) => GetBundleName(isBundle, assetName) is { } name ? _assets?.GetValueOrDefault(name) : null;

    /// <summary>A bundle behind all others that it needs.</summary>
    IEnumerable<string> WithDependencies(string bundleName)
    {
        foreach (var needed in _dependencies?.Get("bundles")?.Get(bundleName)?.list ?? [])
            if (needed?.o is string name) yield return name;
        yield return bundleName;
    }

    /// <summary>The bundles that are not on the device, but needed for these assets or bundles.</summary>
    public AssetInfo[] GetMissingAssets(bool isBundle, params string[] assetNames)
    {
        var missing = new List<AssetInfo>();
        foreach (var assetName in assetNames)
        {
            if (GetAssetInfo(isBundle, assetName) is not { } asset) continue;
            foreach (var name in WithDependencies(asset.name))
                if (_assets!.GetValueOrDefault(name) is { exists: false } needed && !missing.Contains(needed)) missing.Add(needed);
        }
        return [.. missing];
    }

    /// <summary>Always no. Whoever asks goes on at once with what is there, so no part of the game ever waits for a download.</summary>
    public bool HasMissingAssets(bool isBundle, params string[] assetNames) => false;
}
