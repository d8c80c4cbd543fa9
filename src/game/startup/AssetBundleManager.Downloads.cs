/*
 * Bookkeeping for fetching absent bundles, built on three lists that reading the list of bundles
 * fills or empties. A request resolves names to absent bundles and adds them to the asked-for
 * list; starting then raises a flag and sends an event, but touches no downloader itself. Stopping
 * makes running downloaders quit. The questions about progress read either the asked-for list or
 * the full one, by default the one that the current mode selects.
 */
using WqKit;

namespace Brisklume;

// What is to be fetched, and in which order.
public sealed partial class AssetBundleManager
{
    public const string DownloadMissingAssetsStart = "AssetBundleManager.DownloadMissingAssetsStart";
    /// <summary>
    /// Carries whether asked-for downloads were spared, while the start event carries whether only
    /// those are wanted.
    /// </summary>
    public const string DownloadMissingAssetsStopped = "AssetBundleManager.DownloadMissingAssetsStopped";
    public const string DownloadMissingAssetsFailed = "AssetBundleManager.DownloadMissingAssetsFailed";
    public const string DownloadMissingAssetsProgress = "AssetBundleManager.DownloadMissingAssetsProgress";
    public const string DownloadMissingAssetsComplete = "AssetBundleManager.DownloadMissingAssetsComplete";
    public const string DownloadMissingAssetStart = "AssetBundleManager.DownloadMissingAssetStart";
    public const string DownloadMissingAssetProgress = "AssetBundleManager.DownloadMissingAssetProgress";
    public const string DownloadMissingAssetComplete = "AssetBundleManager.DownloadMissingAssetComplete";
    public const string DownloadMissingAssetFailed = "AssetBundleManager.DownloadMissingAssetFailed";

    /// <summary>All that is missing; what somebody has asked for; and what shall come first, the latest wish in front.</summary>
    List<AssetInfo> _missingAssets = [];
    readonly List<AssetInfo> _userMissingAssets = [], _priorMissingAssets = [];

    bool _isDownloadingMissingAssets, _onlyUserSpecified = true;
    int _maxAssetDownloaders = 2;

    public bool isDownloadingMissingAssets => _isDownloadingMissingAssets;

    /// <summary>How many bundles are fetched side by side.</summary>
    public int maxAssetDownloaders
    {
        get => _maxAssetDownloaders;
        // Zero or a negative number becomes 1, so downloading can't be throttled to a halt here.
        set => _maxAssetDownloaders = Math.Max(1, value);
    }

    /// <summary>Fetches only what somebody has asked for.</summary>
    public bool onlyUserSpecified
    {
        get => _onlyUserSpecified;
        set
        {
            if (value == _onlyUserSpecified) return;
            // Has to be set before the stop below, which reads this field to decide whether
            // anything is left to fetch.
            _onlyUserSpecified = value;
            if (value) StopDownloadMissingAssets(true);
        }
    }

    /// <summary>Asks for all that is missing for these assets or bundles; false when nothing is.</summary>
    public bool DownloadMissingAssets(bool isBundle, params string[] assetNames)
    {
        // Needed bundles are included, and unknown names are skipped, so false is no proof that a
        // name exists.
        var missing = GetMissingAssets(isBundle, assetNames);
        if (missing.Length == 0) return false;
        foreach (var asset in missing)
            if (!_userMissingAssets.Contains(asset)) _userMissingAssets.Add(asset);
        // While a download is running this changes nothing but the mode; the new entries simply
        // join the list.
        StartDownloadMissingAssets();
        return true;
    }

    /// <summary>Moves what is missing for these to the front, without asking for it.</summary>
    public void SetMissingAssetsHighestPriority(bool isBundle, params string[] assetNames)
    {
        var missing = GetMissingAssets(isBundle, assetNames);
        // Removing first keeps entries unique: with a, b, c listed and c, d missing, the result is
        // c, d, a, b.
        _priorMissingAssets.RemoveAll(missing.Contains);
        _priorMissingAssets.InsertRange(0, missing);
    }

    public void StartDownloadMissingAssets() => StartDownloadMissingAssets(_onlyUserSpecified);

    public void StartDownloadMissingAssets(bool onlyUserSpecified)
    {
        // Goes through the property, so narrowing the mode also stops other downloads, and the
        // mode is kept even if nothing starts.
        this.onlyUserSpecified = onlyUserSpecified;
        // With nothing asked for and five bundles missing, the narrow mode returns here and the
        // wide one starts.
        if (_isDownloadingMissingAssets || _userMissingAssets.Count == 0 && (onlyUserSpecified || _missingAssets.Count == 0)) return;
        _isDownloadingMissingAssets = true;
        _lastDlProgressInt = -1;
        EventManager.ExecuteEvent(DownloadMissingAssetsStart, onlyUserSpecified);
    }

    /// <summary>Ends all downloads, or all but those that somebody has asked for. What has come is kept for the next time.</summary>
    public void StopDownloadMissingAssets(bool excludeUserSpecified)
    {
        if (!_isDownloadingMissingAssets) return;
        // Sparing the asked-for downloads leaves the flag up, since they go on.
        _isDownloadingMissingAssets = excludeUserSpecified;
        var stopped = false;
        foreach (var downloader in _assetDownloaders)
        {
            // A downloader without an asset has nothing to break off and doesn't count as stopped.
            if (downloader.Asset is not { } asset || excludeUserSpecified && _userMissingAssets.Contains(asset)) continue;
            downloader.Quit();
            stopped = true;
        }
        if (_missingAssets.Count == 0 || _onlyUserSpecified && _userMissingAssets.Count == 0)
            foreach (var downloader in _assetDownloaders) downloader.Quit();
        // Only downloads broken off in the first loop lead to the event; quitting in the second
        // doesn't.
        if (!stopped) return;
        _bytesDownloadedWhenError = -1;
        EventManager.ExecuteEvent(DownloadMissingAssetsStopped, excludeUserSpecified);
    }

    // ---- how far it is

    List<AssetInfo> Listed(bool onlyUserSpecified) => onlyUserSpecified ? _userMissingAssets : _missingAssets;

    public int GetMissingAssetsCount() => GetMissingAssetsCount(_onlyUserSpecified);
    public int GetMissingAssetsCount(bool onlyUserSpecified) => Listed(onlyUserSpecified).Count;

    public int GetMissingAssetsCountDownloaded() => GetMissingAssetsCountDownloaded(_onlyUserSpecified);
    public int GetMissingAssetsCountDownloaded(bool onlyUserSpecified) => Listed(onlyUserSpecified).Count(static a => a.exists);

    public int GetMissingAssetsBytesTotal() => GetMissingAssetsBytesTotal(_onlyUserSpecified);
    public int GetMissingAssetsBytesTotal(bool onlyUserSpecified) => Bytes(Total(Listed(onlyUserSpecified)));

    public int GetMissingAssetsBytesDownloaded() => GetMissingAssetsBytesDownloaded(_onlyUserSpecified);
    public int GetMissingAssetsBytesDownloaded(bool onlyUserSpecified) => Bytes(Downloaded(Listed(onlyUserSpecified)));

    public float GetMissingAssetsDownloadProgress() => GetMissingAssetsDownloadProgress(_onlyUserSpecified);
    /// <summary>
    /// Sizes 100 and 300, with the first there and 60 bytes of the second, give 160 / 400 = 0.4. An
    /// empty list counts as done, which also avoids dividing by zero.
    /// </summary>
    public float GetMissingAssetsDownloadProgress(bool onlyUserSpecified) =>
        Listed(onlyUserSpecified) is var list && Total(list) is > 0 and var total ? (float)((double)Downloaded(list) / total) : 1;

    public bool IsMissingAssetsDownloadComplete() => IsMissingAssetsDownloadComplete(_onlyUserSpecified);
    /// <summary>
    /// Asks for an empty list, so it stays false while finished bundles are still listed, even at
    /// progress 1.
    /// </summary>
    public bool IsMissingAssetsDownloadComplete(bool onlyUserSpecified) => Listed(onlyUserSpecified).Count == 0;

    static long Total(List<AssetInfo> assets)
    {
        // Sizes are whole numbers of 32 bits whose sum may exceed that range, hence the long.
        var sum = 0L;
        foreach (var asset in assets) sum += asset.size;
        return sum;
    }

    static long Downloaded(List<AssetInfo> assets)
    {
        var sum = 0L;
        // A bundle that is there counts in full, whatever its byte counter says.
        foreach (var asset in assets) sum += asset.exists ? asset.size : asset.bytesDownloaded;
        return sum;
    }

    /// <summary>Callers count in whole numbers of 2 GB at most.</summary>
    static int Bytes(long sum) => (int)Math.Min(sum, int.MaxValue);
}
