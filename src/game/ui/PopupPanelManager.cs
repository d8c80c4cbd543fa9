using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>
/// Opens every box of the game. Templates are loaded one at a time, in the order of the requests, while its own object
/// lies over everything and takes the player's touches.
/// </summary>
public sealed partial class PopupPanelManager : Component, UICacheInfo, IEscape
{
    /// <summary>How dark the screen stays behind a box that is still loading.</summary>
    const float DimmedAlpha = 100f / 255;

    readonly List<PopupPanelAnimInfo> _popupPanelLoadInfoes = [];
    PopupPanelAnimInfo? _currLoadInfo;
    UIBoxOverlayInfo? _UIBoxOverlayInfo;
    ShowStartBoxReason _lastStartReason = ShowStartBoxReason.otherReason;

    public static PopupPanelManager? Current => UIManager.Instance?.GetCacheGameObject<PopupPanelManager>();

    UIHolderType UICacheInfo.HolderType => UIHolderType.Box;
    bool UICacheInfo.GlobalCache => true;
    SceneObject UICacheInfo.CacheGameObject => Object;

    protected override void OnCreate()
    {
        if (!UIManager.Instance!.AddCacheGameObject(this)) return;
        Object.Tag = EscapeTraverse.Tag;
        Reset();
    }

    /// <summary>While a box is on its way the back key does nothing.</summary>
    public bool CanEscape() => Object.ActiveSelf;

    public ShowStartBoxReason GetShowStartBoxReason() => _lastStartReason;

    /// <summary>A request for a box with everything at its default.</summary>
    static PopupPanelAnimInfo CreateDefaultPopupPanelAnimInfo(Box box) => new() { popupPanelType = box.Name, url = box.Template, trackV1 = box.Type };

    public void ShowBox(PopupPanelAnimInfo? info)
    {
        if (info == null) return;
        Tracker.Track("Dialog", info.trackV1, 1, "", info.trackV4);
        if (UIManager.Instance?.GetCacheGameObject(info.popupPanelType) is PopupPanel cached) Open(info, cached);
        else
        {
            _popupPanelLoadInfoes.Add(info);
            CheckLoadBox();
        }
        if (BlackBar.Current.Alive() is { IsShow: true }) SkipButton.Current.Alive()?.SetInteractable(false);
    }

    /// <summary>Forgets the boxes that are still to come: the scene changes.</summary>
    public void Reset()
    {
        _currLoadInfo = null;
        _popupPanelLoadInfoes.Clear();
        UpdateView();
    }

    void CheckLoadBox()
    {
        if (_currLoadInfo != null) return;
        UpdateView();
        if (_popupPanelLoadInfoes.Count == 0) return;
        _currLoadInfo = _popupPanelLoadInfoes[0];
        // The manager's own object may be away for a moment while scenes change, and its routines with it.
        UIManager.Instance?.StartRoutine(Load(_currLoadInfo));
    }

    IEnumerator Load(PopupPanelAnimInfo info)
    {
        SceneObject? template = null;
        if (AssetBundleManager.Instance is { } bundles && bundles.IsBundleAsset(info.url))
        {
            var loaded = false;
            bundles.LoadAssetAsync<SceneObject>(info.url, found => (template, loaded) = (found, true));
            yield return Wait.Until(() => loaded);
        }
        else
        {
            var preparing = Assets.Prepare(info.url);
            while (!preparing.IsCompleted) yield return null;
            if (info.url != "") template = AssetUtility.LoadAsset(info.url);
        }

        // Reading a template and making a box of it are each work enough for one frame. Between two scenes there is no canvas to show anything on.
        do yield return null;
        while (ReferenceEquals(info, _currLoadInfo) && UIManager.Instance?.GetHolderByType(UIHolderType.Box) == null);
        // Whoever asked may have gone with the scene, and another may be waiting now.
        if (ReferenceEquals(info, _currLoadInfo)) LoadFinished(info, template);
    }

    void LoadFinished(PopupPanelAnimInfo info, SceneObject? template)
    {
        try
        {
            // Another request for it may have been the first.
            if (UIManager.Instance?.GetCacheGameObject(info.popupPanelType) is PopupPanel cached) Open(info, cached);
            else if (template?.Get<PopupPanel>() == null)
                WqDebug.LogError($"[PopupPanelManager]LoadFinished: no box for {info.popupPanelType} at '{info.url}'");
            else
            {
                var box = template.Clone(UIManager.Instance!.GetHolderByType(UIHolderType.Box));
                UIManager.Instance.AddToHolder(UIHolderType.Box, box, false);
                Open(info, box.Get<PopupPanel>()!);
            }
        }
        finally
        {
            // A box that fails to open must not keep the others waiting.
            if (ReferenceEquals(info, _currLoadInfo)) _currLoadInfo = null;
            _popupPanelLoadInfoes.Remove(info);
            CheckLoadBox();
        }
    }

    static void Open(PopupPanelAnimInfo info, PopupPanel box)
    {
        try { box.ShowPopupPanel(info); }
        catch
        {
            // Half open it would lie over the game for good.
            box.Object.Destroy();
            throw;
        }
    }

    /// <summary>Blocks the screen while boxes are on their way, as dark as it already was.</summary>
    void UpdateView()
    {
        if (_popupPanelLoadInfoes.Count == 0)
        {
            Object.SetActive(false);
            return;
        }
        Object.SiblingIndex = int.MaxValue;
        _UIBoxOverlayInfo ??= Object.GetOrAdd<UIBoxOverlayInfo>();
        _UIBoxOverlayInfo.alphaValue = UIBoxOverlay.HasBox ? DimmedAlpha : 0;
        Object.SetActive(true);
    }
}
