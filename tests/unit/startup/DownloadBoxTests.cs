using System.Net;
using System.Net.Sockets;
using Brisklume;
using UiTests;
using WqKit;

namespace StartupTests;

/// <summary>What players see of downloads, with toys of 7.5 MB that are missing and a server that never answers.</summary>
public sealed class DownloadBoxTests : BoxTest
{
    const int Megabyte = 1024 * 1024;

    readonly string _root = Directory.CreateTempSubdirectory("boxes").FullName;

    /// <summary>
    /// Port 0 lets the system pick a free one. Connections are taken up by the listener's queue but
    /// never accepted, so a request just hangs.
    /// </summary>
    readonly TcpListener _server = new(IPAddress.Loopback, 0);

    static AssetBundleManager Bundles => AssetBundleManager.Instance!;

    public DownloadBoxTests()
    {
        _server.Start();
        Folders.Data = _root;
        var cache = Directory.CreateDirectory(Path.Combine(_root, "Assets/Current")).FullName;
        // The manager is asked for "toys.ab", while the manifest's names begin with the policy
        // given to Init, here "x-".
        File.WriteAllText(Path.Combine(cache, "x-assets.json.txt"), $$"""{"assets":[{"name":"x-toys.ab","size":{{15 * Megabyte / 2}},"hash":"0"}]}""");
        File.WriteAllText(Path.Combine(cache, "x-dependencies.json.txt"), "{}");
        var code = -1;
        Bundles.Init("x", "x", $"http://{_server.LocalEndpoint}/", null, answer => code = answer);
        // The answer takes real time to come, hence the sleep in each turn; after 3000 turns the
        // code is still -1 and the assertion fails.
        for (var i = 0; i < 3000 && code < 0; i++)
        {
            Thread.Sleep(1);
            Step();
        }
        Assert.Equal(0, code);
        // Without this the views would depend on whether a connection has been noticed.
        TimeManager.Instance!.IsConnectActive = true;
    }

    public override void Dispose()
    {
        base.Dispose();
        _server.Dispose();
        Directory.Delete(_root, true);
    }

    static ResourcesDownloadBox? Open()
    {
        Manager.ShowResourcesDownloadBox();
        // Frames have to pass before the box can be found. Null means that it has closed again.
        Step(3);
        return Holder.GetInChildren<ResourcesDownloadBox>();
    }

    static string Buttons(ResourcesDownloadBox box) => $"{(box.downloadStartButton.ActiveSelf ? "start" : "")}{(box.downloadPauseButton.ActiveSelf ? "pause" : "")}";

    [Fact]
    public void With_nothing_to_fetch_the_box_closes_at_once()
    {
        Manager.ShowResourcesDownloadBox();
        Runner.Advance(1);
        // Inactive objects are searched too, so a box that is merely hidden would be found.
        Assert.Null(Holder.GetInChildren<ResourcesDownloadBox>(inactive: true));
        Assert.False(UIBoxOverlay.HasBox);
        Assert.Empty(Errors);
        // Must not throw: a closed box that still listened would be updated here.
        EventManager.ExecuteEvent(AssetBundleManager.DownloadMissingAssetsProgress, 0.5f, Megabyte);
    }

    [Theory]
    [InlineData(0.4f, 7.5, "3.0/7.5M 1/3 0.40 start")]
    [InlineData(0.99f, 0.5, "0.5/0.5M 0/1 0.99 start")]
    [InlineData(1, 0.5, "0.5/0.5M 1/1 1.00 ")]
    public void Groups_of_three_megabytes_are_counted(float progress, double megabytes, string expected)
    {
        Bundles.DownloadMissingAssets(true, "toys.ab");
        // Stopped at once, the toys stay missing, so the box remains open while no download
        // interferes with the figures below.
        Bundles.StopDownloadMissingAssets(false);
        var box = Open()!;
        EventManager.ExecuteEvent(AssetBundleManager.DownloadMissingAssetsProgress, progress, (int)(megabytes * Megabyte));
        // 0.4 of 7.5 MB is 3.0, one full group of three begun. The half megabyte is a group of its
        // own, which counts when progress reaches 1 and not at 0.99, though the size already
        // rounds to 0.5. At 1 the start button is gone.
        Assert.Equal(expected, FormattableString.Invariant($"{box.downloadSize.Content} {box.downloadCount.Content} {box.downloadProgress.CurrValue:F2} {Buttons(box)}"));
        EventManager.ExecuteEvent(AssetBundleManager.DownloadMissingAssetsComplete, true);
        Assert.True(box.IsHiding);
    }

    [Fact]
    public void The_box_starts_pauses_and_tells_of_a_dead_line()
    {
        Bundles.DownloadMissingAssets(true, "toys.ab");
        var box = Open()!;
        Assert.Equal("pause", Buttons(box));
        box.OnPauseClick();
        // Pausing takes back the leave to use mobile data, and starting gives it again.
        Assert.False(GameManager.Instance!.CanDownloadAtCarrierData);
        Bundles.StopDownloadMissingAssets(false);
        box.OnStartClick();
        Assert.True(GameManager.Instance.CanDownloadAtCarrierData);
        Assert.Equal("start", Buttons(box));

        TimeManager.Instance!.IsConnectActive = false;
        EventManager.ExecuteEvent(GameManager.ResourceDownloadStatusChange);
        Assert.True(box.disconnectView.ActiveSelf && !box.downloadInfoView.ActiveSelf);
        // CanEscape does more than ask: the box is hiding after it.
        Assert.True(EscapeTraverse.CanEscape());
        Assert.True(box.IsHiding);
    }

    [Fact]
    public void A_full_disk_is_told_in_a_box_of_its_own()
    {
        // Where there is no such folder, as on other systems than Linux, the test passes without
        // checking anything.
        if (!Directory.Exists("/proc/self")) return;
        Bundles.DownloadMissingAssets(true, "toys.ab");
        var box = Open()!;
        Folders.Data = "/proc"; // has no room at all
        box.OnStartClick();
        Step(3);
        Assert.False(box.IsHiding);
        // Closed here so that the storage box found at the end must be a new one.
        Holder.GetInChildren<NotEnoughStorageBox>()!.OnClose();
        // A network error leaves the box open for another try; a disk error hides it and brings up
        // the storage box in its place.
        EventManager.ExecuteEvent(AssetBundleManager.DownloadMissingAssetsFailed, AssetDownloader.ErrorType.Network);
        Assert.False(box.IsHiding);
        EventManager.ExecuteEvent(AssetBundleManager.DownloadMissingAssetsFailed, AssetDownloader.ErrorType.Disk);
        Assert.True(box.IsHiding);
        Runner.Advance(1);
        Assert.NotNull(Holder.GetInChildren<NotEnoughStorageBox>());
    }

    [Fact]
    public void The_maps_entry_is_there_while_something_is_missing()
    {
        // The prefab is cloned into a row on the canvas, so the shared asset stays unchanged.
        var entry = Assets.Find<SceneObject>("MapButtons/DownloadStatus")!.Clone(new SceneObject("row", Canvas)).Get<VuzUIDownloadStatusBoxEntry>()!;
        var content = entry.GetContent()!;
        // With nothing missing, the entry exists but its content is hidden.
        Assert.False(content.Active);
        Bundles.DownloadMissingAssets(true, "toys.ab");
        Assert.True(content.Active && entry.connectStatus.ActiveSelf && !entry.disconnectStatus.ActiveSelf);
        content.Get<Button>()!.Click();
        Step(3);
        Assert.NotNull(Holder.GetInChildren<ResourcesDownloadBox>());
        Bundles.StopDownloadMissingAssets(false);
        // Being stopped changes the icon but doesn't hide the entry, as the toys are still
        // missing.
        EventManager.ExecuteEvent(AssetBundleManager.DownloadMissingAssetsStopped, false);
        Assert.True(content.Active && !entry.connectStatus.ActiveSelf && entry.disconnectStatus.ActiveSelf);
    }

    [Fact]
    public void A_locked_areas_mark_turns_until_its_art_is_there()
    {
        var mark = Assets.Find<SceneObject>("MapButtons/AreaLoading")!.Clone().Get<UIRotateLoading>()!;
        Step(15);
        // An angle of 270 is what a quarter turn in the negative direction leaves.
        Assert.Equal(270, mark.loadingView.LocalAngles.Z, 0.01);
        mark.InitAreaItem(new("Bedroom", WqJSONObject.CreateDict()));
        // Nothing was asked for in this test, so the event alone has to swap the turning picture
        // for the finished one.
        EventManager.ExecuteEvent(AssetBundleManager.DownloadMissingAssetsComplete, true);
        Assert.True(mark.finishedView.ActiveSelf && !mark.loadingView.ActiveSelf);
        var at = Camera.Main!.ToScreen(mark.Object.Position);
        // Beginning and end of the touch are fed in separate frames, so that the release is seen
        // after the press.
        Input.FeedTouch(0, TouchPhase.Began, at);
        Step();
        Input.FeedTouch(0, TouchPhase.Ended, at);
        Step(3);
        Assert.NotNull(Holder.GetInChildren<AreaResourcesReadyBox>());
    }

    /// <summary>
    /// Plays both the store and a running download. It answers within the call, so a test needs no
    /// waiting and sets Status, IsDone and PercentComplete to steer what the game sees.
    /// </summary>
    sealed class Packs : IAssetPackService, IAssetDownload
    {
        public AssetPackStatus Status;
        public bool IsDone { get; set; }
        public float PercentComplete { get; set; }
        public void GetState(string packName, Action<IReadOnlyList<AssetPackInfo>> answer) => answer([new(packName, Status)]);
        public void Download(string packName, Action<AssetPackInfo> changed) => changed(new(packName, Status));
        /// <summary>
        /// Without a location, even a completed pack can't be found on the device; the error test
        /// relies on that.
        /// </summary>
        public string? GetLocation(string packName) => null;
        /// <summary>
        /// The refusal is what turns WaitingForWifi into an error.
        /// </summary>
        public void AskForMobileData(Action<bool> allowed) => allowed(false);
        public IAssetDownload DownloadDependencies(string label) => this;
    }

    [Fact]
    public void A_panel_waits_for_a_pack_unless_it_is_there()
    {
        var (packs, gone) = (new Packs { PercentComplete = 0.349f }, 0);
        var panel = Assets.Find<SceneObject>("DownloadPanel")!.Get<DownloadPanel>()!;
        AssetPacks.Service = packs;
        var copy = panel.Spawn("toys", "toys", () => gone++);
        Step(2);
        // 0.349 is cut to 34, not rounded to 35.
        Assert.Equal(("34%", true, false), (copy.percentDownload.Content, copy.cancelBtn.ActiveSelf, copy.continueBtn.ActiveSelf));
        packs.IsDone = true;
        Step();
        // IsDone decides, as PercentComplete still says 0.349.
        Assert.Equal(("100%", false, true), (copy.percentDownload.Content, copy.cancelBtn.ActiveSelf, copy.continueBtn.ActiveSelf));
        copy.OnClickContinue();
        Step();
        // The variable still refers to the panel; comparing equal to null means that it has been
        // destroyed.
        Assert.True(copy == null && gone == 1);

        packs.Status = AssetPackStatus.Completed;
        // For a pack that is already there the panel shows no percentage and can be continued at
        // once. The callback may be null.
        copy = panel.Spawn("toys", "toys", null);
        Step(2);
        Assert.Equal(("", true), (copy.percentDownload.Content, copy.continueBtn.ActiveSelf));
    }

    [Theory]
    [InlineData(AssetPackStatus.Unknown, "is unavailable for this application")]
    [InlineData(AssetPackStatus.Completed, "cannot locate it on device")]
    [InlineData(AssetPackStatus.Failed, "Failed to retrieve the state")]
    [InlineData(AssetPackStatus.Canceled, "Cancelled asset pack download")]
    [InlineData(AssetPackStatus.WaitingForWifi, "Request to use mobile data was denied")]
    [InlineData(AssetPackStatus.Pending, "")]
    public void The_store_tells_why_a_pack_does_not_come(AssetPackStatus status, string error)
    {
        AssetPacks.Service = new Packs { Status = status };
        Bundles.DownloadRemoteAssetPack("toys");
        // Every text contains the empty one, so for Pending it is the count below that shows that
        // no error was logged.
        Assert.Contains(error, string.Concat(Errors));
        Assert.Equal(error == "" ? 0 : 1, Errors.Count);
    }
}
