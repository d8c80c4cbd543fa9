using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>
/// The bundles of downloadable art: finds out from two manifests which are on the device, loads them with what they need,
/// keeps them for as long as somebody's tag is on them, and fetches missing ones from the server. Each bundle exists in
/// variants, told apart by the letter of a policy in front of its name; callers leave that letter out.
/// </summary>
public sealed partial class AssetBundleManager : Singleton<AssetBundleManager>
{
    public const string BUNDLE_RESOURCES_FOLDER = "/AbResources/";
    public const string ASSETS_JSON_FILE_NAME = "assets.json.txt";
    public const string DEPENDENCIES_JSON_FILE_NAME = "dependencies.json.txt";

    /// <summary>With nothing else configured, bundles come from a server on this machine.</summary>
    const string DevelopmentServer = "http://127.0.0.1:8000/" + GameConfig.platform + "/";

    string _defaultPolicyName = GameConfig.AB_DEFAULT_POLICY, _policyName = GameConfig.AB_DEFAULT_POLICY;
    string _serverAssetsUrl = DevelopmentServer;
    string _localAssetsPath = "";
    Action<int>? _onInited;

    /// <summary>The variant to fall back on, and the one in use.</summary>
    public string defaultPolicyName => _defaultPolicyName;
    public string policyName => _policyName;

    public string platform => GameConfig.platform;

    /// <summary>The folder on the server; ends in "/". An empty text changes nothing.</summary>
    public string serverAssetsUrl
    {
        get => _serverAssetsUrl;
        set
        {
            if (!string.IsNullOrEmpty(value)) _serverAssetsUrl = value.EndsWith('/') ? value : value + "/";
        }
    }

    /// <summary>Where downloads are kept. An empty text changes nothing.</summary>
    public string localAssetsPath
    {
        get => _localAssetsPath;
        set
        {
            if (!string.IsNullOrEmpty(value)) (_localAssetsPath, _currentAssetsPath) = (value, null);
        }
    }

    protected override void OnCreate()
    {
        _localAssetsPath = Path.Combine(Folders.Data, "Assets");
        StartRoutine(CheckFastFollowAndDemandPacks());
    }

    protected override void OnUpdate()
    {
        if (_isDownloadingMissingAssets) DownloadingMissingAssets();
    }

    protected override void OnDestroy()
    {
        foreach (var downloader in _assetDownloaders) downloader.Quit();
        foreach (var loaded in _loadedBundles.Values) Assets.Unmount(loaded.bundle);
        base.OnDestroy();
    }

    /// <summary>
    /// Reads the manifests in the background and calls back once: with 0, or 1 when the list of bundles is missing or
    /// damaged, or 2 when that of their contents is. Until then nothing is found.
    /// </summary>
    public void Init(string defaultPolicyName, string policyName, string? serverAssetsUrl, string? localAssetsPath, Action<int>? onInited)
    {
        (_defaultPolicyName, _policyName, _onInited) = (defaultPolicyName, policyName, onInited);
        this.serverAssetsUrl = serverAssetsUrl!;
        this.localAssetsPath = localAssetsPath!;
        StartRoutine(DoInit());
    }

    IEnumerator DoInit()
    {
        StopDownloadMissingAssets(false);
        (_assets, _dependencies) = (null, null);
        WqJSONObject? json = null;
        yield return LoadLocalJsonFile(GetLocalAssetFile($"{_policyName}-{ASSETS_JSON_FILE_NAME}"), read => json = read);
        if (json != null) yield return ReadAssets(json);
        if (_assets == null)
        {
            InvokeOnInited(1);
            yield break;
        }
        yield return LoadLocalJsonFile(GetLocalAssetFile($"{_policyName}-{DEPENDENCIES_JSON_FILE_NAME}"), ReadDependencies);
        InvokeOnInited(_dependencies == null ? 2 : 0);
    }

    void InvokeOnInited(int code)
    {
        var callback = _onInited;
        _onInited = null;
        callback?.Invoke(code);
    }
}
