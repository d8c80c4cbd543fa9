using WqKit;

namespace Brisklume;

// The downloads under way, looked after once a frame.
public sealed partial class AssetBundleManager
{
    /// <summary>Seconds without news after which a server counts as gone.</summary>
    const int DownloadTimeout = 15;

    /// <summary>After so many seconds without progress the other kind of downloader has its turn.</summary>
    const float Patience = 60;

    /// <summary>Seconds. Whoever hears of a failure begins anew at once, and neither a server nor a disk mends within a frame.</summary>
    const float RestAfterFailure = 5;

    const int Millionths = 1_000_000;

    readonly List<AssetDownloader> _assetDownloaders = [];

    /// <summary>What the downloaders hold in this frame, and which of them are free.</summary>
    readonly HashSet<AssetInfo> _downloadingAssets = [];
    readonly HashSet<AssetDownloader> _idleDownloaders = [];

    /// <summary>How much was there when a download failed beside others; -1 for none.</summary>
    long _bytesDownloadedWhenError = -1;

    int _lastDlProgressInt = -1;
    float _noDownloadTime, _restTime;

    /// <summary>The downloaders are web requests, not threads.</summary>
    bool _switchDownloader;

    void DownloadingMissingAssets()
    {
        if (_userMissingAssets.Count == 0 && (_onlyUserSpecified || _missingAssets.Count == 0))
        {
            StopDownloadMissingAssets(false);
            return;
        }
        _noDownloadTime += Clock.UnscaledDelta;
        _restTime -= Clock.UnscaledDelta;
        _downloadingAssets.Clear();
        _idleDownloaders.Clear();
        if (LookAtDownloaders() is not { } failed || !_isDownloadingMissingAssets) return;

        var list = Listed(_onlyUserSpecified);
        var (downloaded, total) = (Downloaded(list), Total(list));
        if (failed > 0 && !GoOnAfterFailure(failed, downloaded)) return;
        TellProgress(downloaded, total);
        // What has come in full still has to be looked through: a run that was killed may have left it so.
        if (_idleDownloaders.Count == _assetDownloaders.Count && list.TrueForAll(static a => a.exists))
        {
            FinishDownloads();
            return;
        }
        SizePool();
        GiveWork();
    }

    /// <summary>Counts those that failed for the network; none when the disk has ended everything.</summary>
    int? LookAtDownloaders()
    {
        var failed = 0;
        foreach (var downloader in _assetDownloaders)
        {
            downloader.Update();
            var (asset, error) = (downloader.Asset, downloader.Error);
            if (error != AssetDownloader.ErrorType.None)
            {
                Tell(asset!, error, downloader.ErrorMessage, $"{Environment.OSVersion}");
                EventManager.ExecuteEvent(DownloadMissingAssetFailed, error, asset!, downloader.ErrorMessage!);
                if (error == AssetDownloader.ErrorType.Disk)
                {
                    StopDownloadMissingAssets(false);
                    PutLast(asset!);
                    TellFailure(error);
                    return null;
                }
                failed++;
            }
            else if (downloader.IsComplete)
            {
                Tell(asset!, error);
                _priorMissingAssets.Remove(asset!);
                downloader.Reset();
                EventManager.ExecuteEvent(DownloadMissingAssetComplete, asset);
            }
            else if (downloader.IsDownloading) EventManager.ExecuteEvent(DownloadMissingAssetProgress, asset!);

            if (downloader.IsIdle) _idleDownloaders.Add(downloader);
            else if (downloader.Asset is { } held) _downloadingAssets.Add(held);
        }
        return failed;

        static void Tell(AssetInfo asset, AssetDownloader.ErrorType error, params ReadOnlySpan<object?> failure) =>
            Tracker.Track("abDownload", [asset.name, (int)error, NativeUtil.GetFreeDiskSpace(), asset.hash, asset.bytesDownloaded, .. failure]);
    }

    /// <summary>A bundle that is damaged on the server must not keep the others from coming.</summary>
    void PutLast(AssetInfo asset)
    {
        _priorMissingAssets.Remove(asset);
        foreach (var list in new[] { _userMissingAssets, _missingAssets })
            if (list.Remove(asset)) list.Add(asset);
    }

    /// <summary>As long as others get something through, those that failed try again. False when all is over.</summary>
    bool GoOnAfterFailure(int failed, long downloaded)
    {
        if (failed + _idleDownloaders.Count == _assetDownloaders.Count)
        {
            StopDownloadMissingAssets(false);
            if (_noDownloadTime > Patience)
            {
                _noDownloadTime = 0;
                _switchDownloader = !_switchDownloader;
                foreach (var downloader in _assetDownloaders) downloader.Quit();
                _assetDownloaders.Clear();
            }
            TellFailure(AssetDownloader.ErrorType.Network);
            return false;
        }
        if (_bytesDownloadedWhenError == -1) _bytesDownloadedWhenError = downloaded;
        else if (_bytesDownloadedWhenError != downloaded)
        {
            _bytesDownloadedWhenError = -1;
            foreach (var downloader in _assetDownloaders)
                if (downloader.Error != AssetDownloader.ErrorType.None) downloader.Start();
        }
        return true;
    }

    void TellFailure(AssetDownloader.ErrorType error)
    {
        _restTime = RestAfterFailure;
        EventManager.ExecuteEvent(DownloadMissingAssetsFailed, error);
    }

    void TellProgress(long downloaded, long total)
    {
        var millionths = total > 0 ? (int)(downloaded * Millionths / total) : Millionths;
        if (millionths == _lastDlProgressInt) return;
        if (_lastDlProgressInt != -1) _noDownloadTime = 0;
        _lastDlProgressInt = millionths;
        EventManager.ExecuteEvent(DownloadMissingAssetsProgress, total > 0 ? (float)((double)downloaded / total) : 1, Bytes(total));
    }

    void FinishDownloads()
    {
        _userMissingAssets.Clear();
        if (!_onlyUserSpecified) _missingAssets.Clear();
        StopDownloadMissingAssets(false);
        EventManager.ExecuteEvent(DownloadMissingAssetsComplete, _onlyUserSpecified);
    }

    void SizePool()
    {
        for (var i = _assetDownloaders.Count - 1; i >= 0 && _assetDownloaders.Count > _maxAssetDownloaders; i--)
        {
            if (!_idleDownloaders.Remove(_assetDownloaders[i])) continue;
            _assetDownloaders[i].Quit();
            _assetDownloaders.RemoveAt(i);
        }
        while (_assetDownloaders.Count < _maxAssetDownloaders)
            _assetDownloaders.Add(_switchDownloader ? new UWRAssetDownloader(null, DownloadTimeout) : new ThreadAssetDownloader(null, DownloadTimeout));
    }

    void GiveWork()
    {
        if (_restTime > 0) return;
        foreach (var downloader in _assetDownloaders)
        {
            if (!_idleDownloaders.Contains(downloader)) continue;
            if (!_isDownloadingMissingAssets || NextAsset() is not { } asset) return;
            downloader.StartNew(asset, DownloadTimeout);
            EventManager.ExecuteEvent(DownloadMissingAssetStart, asset);
            _downloadingAssets.Add(asset);
            _idleDownloaders.Remove(downloader);
        }
    }

    AssetInfo? NextAsset()
    {
        foreach (var asset in _priorMissingAssets)
            if (IsWaiting(asset) && (!_onlyUserSpecified || _userMissingAssets.Contains(asset))) return asset;
        return _userMissingAssets.Find(IsWaiting) ?? (_onlyUserSpecified ? null : _missingAssets.Find(IsWaiting));
    }

    bool IsWaiting(AssetInfo asset) => !asset.exists && !_downloadingAssets.Contains(asset);
}
