using System.Collections;

namespace Brisklume;

/// <summary>Waits with the player for a part of the game that the store delivers later.</summary>
public sealed class DownloadPanel : Component
{
    /// <summary>What to fetch, and the pack that it comes in.</summary>
    public string assetLabel = "", packName = "";

    /// <summary>Called when the player goes on.</summary>
    [Runtime] public Action? callback;

    public Text percentDownload;
    public SceneObject continueBtn, cancelBtn;

    IAssetDownload? downloadAsyncTask;

    /// <summary>Shows a copy of this panel.</summary>
    public DownloadPanel Spawn(string assetLabel, string packname, Action? callback)
    {
        var panel = Object.Clone(Object.Parent).Get<DownloadPanel>()!;
        (panel.assetLabel, panel.packName, panel.callback) = (assetLabel, packname, callback);
        return panel;
    }

    protected override void OnStart() => StartRoutine(Start());

    IEnumerator Start()
    {
        IReadOnlyList<AssetPackInfo>? packs = null;
        AssetPacks.Service.GetState(packName, answer => packs = answer);
        while (packs == null) yield return null;
        ShowDone(packs is [{ status: AssetPackStatus.Completed }, ..]);
        if (continueBtn.ActiveSelf) yield break;

        percentDownload.Content = "0%";
        downloadAsyncTask = AssetPacks.Service.DownloadDependencies(assetLabel);
        while (!downloadAsyncTask.IsDone)
        {
            percentDownload.Content = $"{(int)(downloadAsyncTask.PercentComplete * 100)}%";
            yield return null;
        }
        percentDownload.Content = "100%";
        ShowDone(true);
    }

    void ShowDone(bool done)
    {
        continueBtn.SetActive(done);
        cancelBtn.SetActive(!done);
    }

    public void OnClickContinue()
    {
        Object.Destroy();
        callback?.Invoke();
    }

    public void OnClickCancel() => Object.Destroy();
}
