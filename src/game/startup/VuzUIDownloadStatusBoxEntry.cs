/*
 * Keeps a map button in step with the download of missing assets. Between OnCreate and OnDestroy
 * it listens to the manager's four events for start, stop, failure and completion, and each
 * handler leads to UpdateView. That ignores what the events carry and reads the manager's state
 * afresh, so the order in which they come doesn't matter. A click checks the same state again
 * before it opens the box.
 */
using WqKit;

namespace Brisklume;

/// <summary>The map's button that tells of downloads and opens their box.</summary>
public sealed class VuzUIDownloadStatusBoxEntry : MapButtonEntry
{
    /// <summary>Its looks while something comes, and while nothing does.</summary>
    public SceneObject connectStatus, disconnectStatus;

    protected override void OnCreate()
    {
        base.OnCreate();
        EventManager.RegisterEvent<bool>(AssetBundleManager.DownloadMissingAssetsStart, OnStart);
        EventManager.RegisterEvent<bool>(AssetBundleManager.DownloadMissingAssetsStopped, OnStop);
        EventManager.RegisterEvent<AssetDownloader.ErrorType>(AssetBundleManager.DownloadMissingAssetsFailed, OnFailed);
        EventManager.RegisterEvent<bool>(AssetBundleManager.DownloadMissingAssetsComplete, OnComplete);
        UpdateView();
    }

    protected override void OnDestroy()
    {
        EventManager.UnregisterEvent<bool>(AssetBundleManager.DownloadMissingAssetsStart, OnStart);
        EventManager.UnregisterEvent<bool>(AssetBundleManager.DownloadMissingAssetsStopped, OnStop);
        EventManager.UnregisterEvent<AssetDownloader.ErrorType>(AssetBundleManager.DownloadMissingAssetsFailed, OnFailed);
        EventManager.UnregisterEvent<bool>(AssetBundleManager.DownloadMissingAssetsComplete, OnComplete);
    }

    void OnStart(bool onlyUserSpecified) => UpdateView();
    void OnStop(bool excludeUserSpecified) => UpdateView();
    void OnFailed(AssetDownloader.ErrorType error) => UpdateView();
    void OnComplete(bool onlyUserSpecified) => UpdateView();

    void UpdateView()
    {
        // Without a manager the button keeps the looks it had.
        if (AssetBundleManager.Instance is not { } bundles) return;
        if (bundles.IsMissingAssetsDownloadComplete()) Hide();
        else Show();
        connectStatus.SetActive(bundles.isDownloadingMissingAssets);
        disconnectStatus.SetActive(!bundles.isDownloadingMissingAssets);
    }

    protected override void OnClick()
    {
        // Comparing with false lets a missing manager count as complete: null != false is true, so
        // the button hides and no box opens.
        if (AssetBundleManager.Instance?.IsMissingAssetsDownloadComplete() != false)
        {
            Hide();
            return;
        }
        base.OnClick();
        PopupPanelManager.Current?.ShowResourcesDownloadBox();
    }
}
