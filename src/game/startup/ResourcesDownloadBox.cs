/*
 * Shows the state of the download of missing bundles and lets the player allow or stop it on
 * carrier data. While the box is open, events from the download and the network lead either to
 * UpdateView, which redraws everything from current figures, or to OnClose. The buttons transfer
 * nothing themselves: they set a flag on GameManager and redraw.
 */
using WqKit;

namespace Brisklume;

/// <summary>How far the downloads are, counted in groups of a few megabytes each, with a way to start or pause them.</summary>
public sealed class ResourcesDownloadBox : PopupPanel
{
    /// <summary>Megabytes.</summary>
    const float GROUP_SIZE = 3;

    /// <summary>What shows without a connection, and with one.</summary>
    public SceneObject disconnectView, downloadInfoView;
    public Text downloadSize, downloadCount;

    public ProgressBar downloadProgress;
    public SceneObject downloadStartButton, downloadPauseButton;

    /// <summary>
    /// Set once the box is destroyed, so that a late call to UpdateView doesn't touch its views.
    /// </summary>
    bool _isDestroyed;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        UpdateView();
        // UpdateView closes the box when nothing is missing. Registering after that could leave
        // the handlers in place once OnHideEffectStart has already taken them off.
        if (IsHiding) return;
        EventManager.RegisterEvent(GameManager.ResourceDownloadStatusChange, OnNetStatus);
        EventManager.RegisterEvent<AssetDownloader.ErrorType>(AssetBundleManager.DownloadMissingAssetsFailed, OnFailed);
        EventManager.RegisterEvent<float, int>(AssetBundleManager.DownloadMissingAssetsProgress, OnProgress);
        EventManager.RegisterEvent<bool>(AssetBundleManager.DownloadMissingAssetsComplete, OnComplete);
    }

    protected override void OnHideEffectStart()
    {
        StopListening();
        base.OnHideEffectStart();
    }

    protected override void OnDestroy()
    {
        _isDestroyed = true;
        // Repeated here for a box that is destroyed without having been hidden first.
        StopListening();
        base.OnDestroy();
    }

    void StopListening()
    {
        EventManager.UnregisterEvent(GameManager.ResourceDownloadStatusChange, OnNetStatus);
        EventManager.UnregisterEvent<AssetDownloader.ErrorType>(AssetBundleManager.DownloadMissingAssetsFailed, OnFailed);
        EventManager.UnregisterEvent<float, int>(AssetBundleManager.DownloadMissingAssetsProgress, OnProgress);
        EventManager.UnregisterEvent<bool>(AssetBundleManager.DownloadMissingAssetsComplete, OnComplete);
    }

    public void UpdateView()
    {
        if (AssetBundleManager.Instance is not { } bundles) return;
        var total = bundles.GetMissingAssetsBytesTotal();
        // A total of zero means that there is nothing to fetch, and it would also be the divisor
        // below. The cast there keeps the fraction: 3 of 12 bytes gives 0.25, where whole numbers
        // would give 0.
        if (total <= 0) OnClose();
        else UpdateView((float)bundles.GetMissingAssetsBytesDownloaded() / total, total);
    }

    public void UpdateView(float progress, int bytesTotal)
    {
        if (_isDestroyed || !GameManager.GameIsActive) return;
        disconnectView.SetActive(!NetworkStatus.IsConnectivity);
        downloadInfoView.SetActive(NetworkStatus.IsConnectivity);
        // Without a connection the figures and buttons stay as they were, hidden with their view.
        if (!NetworkStatus.IsConnectivity) return;

        var total = bytesTotal / 1024f / 1024;
        // Rounded up, so a last group that is only partly filled counts too. For 10 megabytes at
        // progress 0.5 there are 4 groups, and the texts read "5.0/10.0M" and "2/4".
        var groups = (int)MathF.Ceiling(total / GROUP_SIZE);
        var finished = progress >= 1;
        var done = finished ? total : total * progress;
        // The cast rounds down: at 0.99 of 4 groups it shows 3, and the fourth counts only when
        // all is finished.
        var current = finished ? groups : (int)(groups * progress);
        downloadSize.Content = string.Create(StringUtil.Figures, $"{done:F1}/{total:F1}M");
        downloadCount.Content = $"{current}/{groups}";
        downloadProgress.CurrValue = progress;

        var running = AssetBundleManager.Instance?.isDownloadingMissingAssets == true;
        downloadStartButton.SetActive(!finished && !running);
        // Pausing only withdraws the leave to use carrier data, so the button is not offered on
        // Wi-Fi; while a download runs there, neither button shows.
        downloadPauseButton.SetActive(!finished && running && NetworkStatus.ConnectType != NetworkStatusConnectType.Wifi);
    }

    void OnNetStatus() => UpdateView();
    void OnProgress(float progress, int bytesTotal) => UpdateView(progress, bytesTotal);
    void OnComplete(bool onlyUserSpecified) => OnClose();

    void OnFailed(AssetDownloader.ErrorType error)
    {
        // A disk error closes the box only if space is really short; any other failure just
        // redraws it, which brings back the start button if the download has stopped.
        if (error == AssetDownloader.ErrorType.Disk && !HasRoom())
        {
            PopupPanelManager.Current?.ShowNotEnoughStorageBox();
            OnClose();
        }
        else UpdateView();
    }

    /// <summary>
    /// Free space must be greater than the total, not merely equal to it. Without a bundle manager
    /// the total counts as 0.
    /// </summary>
    static bool HasRoom() => NativeUtil.GetFreeDiskSpace() > (AssetBundleManager.Instance?.GetMissingAssetsBytesTotal() ?? 0);

    public void OnStartClick()
    {
        // Checked before the flag is set, so a full disk leaves the player's earlier choice
        // unchanged.
        if (!HasRoom())
        {
            PopupPanelManager.Current?.ShowNotEnoughStorageBox();
            return;
        }
        GameManager.Instance!.CanDownloadAtCarrierData = true;
        UpdateView();
    }

    public void OnPauseClick()
    {
        GameManager.Instance!.CanDownloadAtCarrierData = false;
        UpdateView();
    }

    public void OnClose() => PopupPanelManager.Current?.HideResourcesDownloadBox(this);

    public override bool CanEscape() => EscapeBy(OnClose);
}
