/*
 * Photographs the download boxes in each state by holding a download in the middle. ShootAll opens
 * a local port that takes connections but sends no reply, and a temporary folder; ShootBoxes fills
 * the folder with a list of assets and a partly loaded file, starts the download and opens the
 * boxes while it changes the state between them. The order of those steps decides what each
 * picture shows. Asset packs are replaced by SlowPacks, which stays at the same progress.
 */
using System.Net;
using System.Net.Sockets;
using Brisklume;

/// <summary>The boxes and buttons that tell of downloads, while a server that never answers keeps one going.</summary>
static class Downloads
{
    /// <summary>
    /// 7.5 MiB, or 7864320 bytes.
    /// </summary>
    const int Size = 7 * 1024 * 1024 + 512 * 1024;

    [Page]
    static void DownloadsInLandscape(Page page) => ShootAll(page, "en");

    [Page(Width = 540, Height = 960)]
    static void DownloadsUpright(Page page) => ShootAll(page, "de");

    [Page(Width = 400, Height = 240)]
    static void DownloadsInASmallWindow(Page page) => ShootAll(page, "ru");

    static void ShootAll(Page page, string language)
    {
        Boxes.Begin(page, language);
        // Port 0 lets the system pick a free one, which LocalEndpoint then supplies for the
        // address. Nothing accepts or answers, so a request keeps waiting.
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        var folder = Directory.CreateTempSubdirectory("downloads");
        try
        {
            ShootBoxes(page, $"http://{silent.LocalEndpoint}/", folder.FullName);
        }
        finally
        {
            // The manager goes before the folder, so that a running download does not still use
            // files being deleted. Being in finally, both happen even when a picture fails.
            AssetBundleManager.Instance!.Object.DestroyNow();
            folder.Delete(true);
        }
    }

    static void ShootBoxes(Page page, string server, string folder)
    {
        var bundles = AssetBundleManager.Instance!;
        var boxes = PopupPanelManager.Current!;
        Directory.CreateDirectory(Path.Combine(folder, "Current"));
        File.WriteAllText(Path.Combine(folder, "Current/x-assets.json.txt"), $$"""{"assets":[{"name":"x-toys.ab","size":{{Size}},"hash":"0"}]}""");
        File.WriteAllText(Path.Combine(folder, "Current/x-dependencies.json.txt"), "{}");
        // The name is the asset's with its hash 0 put before the ending. Its length is 3145728
        // bytes, two fifths of Size, so the download starts at 40 percent.
        File.WriteAllBytes(Path.Combine(folder, "Current/x-toys.0.ab"), new byte[Size / 5 * 2]);
        var ready = false;
        // Init reports through the callback, so page time has to run until it does; the download
        // must not start earlier.
        bundles.Init("x", "x", server, folder, _ => ready = true);
        while (!ready) page.Pass(0.02);
        bundles.DownloadMissingAssets(true, "toys.ab");

        // Taken before IsConnectActive is set. The same box then serves for three pictures, and
        // the state around it makes the difference.
        Shoot("offline", boxes.ShowResourcesDownloadBox);
        TimeManager.Instance!.IsConnectActive = true;
        Shoot("running", boxes.ShowResourcesDownloadBox);
        bundles.StopDownloadMissingAssets(false);
        Shoot("waiting", boxes.ShowResourcesDownloadBox);
        Shoot("full", boxes.ShowNotEnoughStorageBox);
        Shoot("ready", boxes.ShowAreaResourcesReadyBox);

        // Replaced before the panel is spawned, so the panel already meets the slow service.
        AssetPacks.Service = new SlowPacks();
        var panel = Assets.Find<SceneObject>("DownloadPanel")!.Clone(UIManager.Instance!.GetHolderByType(UIHolderType.Info));
        panel.Get<DownloadPanel>()!.Spawn("toys", "toys", null);
        panel.Destroy();
        page.Pass(0.2);
        page.Shoot("pack");

        // Works like Boxes.Show: each action must open a PopupPanel in the Box holder, which is
        // destroyed after its picture.
        void Shoot(string name, Action show)
        {
            show();
            page.Pass(1.2);
            page.Shoot(name);
            UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<PopupPanel>()!.Object.Destroy();
            page.Pass(0.5);
        }
    }

    /// <summary>What lies on the map: the entry at its side, running and not, and the marks on locked areas.</summary>
    [Page(Width = 960, Height = 240)]
    static void DownloadMarks(Page page)
    {
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        for (var i = 0; i < 2; i++)
        {
            var entry = Assets.Find<SceneObject>("MapButtons/DownloadStatus")!.Clone(new SceneObject("Row", canvas)).Get<VuzUIDownloadStatusBoxEntry>()!;
            entry.Show();
            // Round 0 shows the connected entry and the loading mark, round 1 the disconnected
            // entry and the finished mark. They stand side by side, the entries at -720 and -520,
            // the marks at 8 and 12.
            entry.connectStatus.SetActive(i == 0);
            entry.disconnectStatus.SetActive(i == 1);
            entry.Object.Rect!.At = new(-720 + 200 * i, 0);
            var mark = Assets.Find<SceneObject>("MapButtons/AreaLoading")!.Clone().Get<UIRotateLoading>()!;
            mark.loadingView.SetActive(i == 0);
            mark.finishedView.SetActive(i == 1);
            mark.Object.Position = new(8 + 4 * i, 0, 0);
        }
        page.Pass(0.1);
    }

    /// <summary>Has brought a third.</summary>
    sealed class SlowPacks : IAssetPackService, IAssetDownload
    {
        /// <summary>
        /// Fixed answers, so however much time the page passes, the download neither ends nor moves
        /// on.
        /// </summary>
        public bool IsDone => false;
        public float PercentComplete => 0.34f;
        public void GetState(string packName, Action<IReadOnlyList<AssetPackInfo>> answer) => answer([new(packName, AssetPackStatus.Downloading)]);
        public void Download(string packName, Action<AssetPackInfo> changed) { }
        public string? GetLocation(string packName) => null;
        public void AskForMobileData(Action<bool> allowed) => allowed(false);
        public IAssetDownload DownloadDependencies(string label) => this;
    }
}
