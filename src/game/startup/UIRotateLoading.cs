using WqKit;

namespace Brisklume;

/// <summary>On a locked area of the map: turns while the area's art is on its way, and offers to load the map anew once it is there.</summary>
public sealed class UIRotateLoading : Component
{
    AreaItem? _mapItem;

    public SceneObject loadingView, finishedView;

    /// <summary>Degrees in a second, clockwise.</summary>
    public Vector3 loadingRotateSpeed = new(0, 0, 360);

    protected override void OnCreate()
    {
        UpdateView();
        EventManager.RegisterEvent<bool>(AssetBundleManager.DownloadMissingAssetsComplete, OnComplete);
        EventManager.RegisterEvent<float, int>(AssetBundleManager.DownloadMissingAssetsProgress, OnProgress);
        PointerListener.Of(Object).Clicked += OnClick;
    }

    protected override void OnDestroy()
    {
        EventManager.UnregisterEvent<bool>(AssetBundleManager.DownloadMissingAssetsComplete, OnComplete);
        EventManager.UnregisterEvent<float, int>(AssetBundleManager.DownloadMissingAssetsProgress, OnProgress);
    }

    /// <summary>The area that it lies on. Until it has one it stays as its author left it.</summary>
    public void InitAreaItem(AreaItem item) => _mapItem = item;

    public void UpdateView()
    {
        if (_mapItem == null) return;
        var here = MapManager.AreaResourceIsDownloaded;
        loadingView.SetActive(!here);
        finishedView.SetActive(here);
    }

    void OnComplete(bool onlyUserSpecified) => UpdateView();
    void OnProgress(float progress, int bytesTotal) => UpdateView();

    void OnClick(SceneObject clicked)
    {
        if (loadingView.ActiveSelf) PopupPanelManager.Current?.ShowResourcesDownloadBox();
        else GameManager.Instance?.ReloadingMapSceneWithAlert();
    }

    protected override void OnUpdate()
    {
        if (loadingView.ActiveSelf) loadingView.LocalAngles -= Clock.Delta * loadingRotateSpeed;
    }
}
