using WqKit;

namespace Brisklume;

/// <summary>The game's bundles. So far all of them ship with the game, so nothing is ever missing or downloaded.</summary>
[Unbuilt("manifests, the cache, loading by tag, and downloads")]
public sealed class AssetBundleManager : Singleton<AssetBundleManager>
{
    public const string DownloadMissingAssetsFailed = "AssetBundleManager.DownloadMissingAssetsFailed";

    public int maxAssetDownloaders { get; set; } = 2;
    public bool isDownloadingMissingAssets => false;

    public void Init(string defaultPolicyName, string policyName, string serverAssetsUrl, string? localAssetsPath, Action<int> onInited) => onInited(0);

    public bool HasMissingAssets(bool isBundle, params string[] names) => false;
    public AssetInfo[] GetMissingAssets(bool isBundle, params string[] names) => [];
    public void SetMissingAssetsHighestPriority(bool isBundle, params string[] names) { }
    public bool DownloadMissingAssets(bool isBundle, params string[] names) => false;
    public void StartDownloadMissingAssets(bool onlyUserSpecified) { }
    public void StopDownloadMissingAssets(bool excludeUserSpecified) { }
}

/// <summary>One bundle of the manifest.</summary>
public sealed class AssetInfo
{
    public string name = "";
    public int size, bytesDownloaded;
}

[Unbuilt("fetching bundles")]
public abstract class AssetDownloader
{
    public enum ErrorType { None, Network, Disk }
}
