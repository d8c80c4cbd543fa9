/*
 * Runs the manager's downloads against a local server and checks the order of files, what a stop
 * keeps, and how a run recovers from damage, refusals and stalls. Handlers write the manager's
 * events into one list as short words; Told joins and empties it, and UntilTold steps the stage
 * until a word turns up. Server moods set how requests are answered, and HangUp cuts stalled
 * connections so that the new mood takes effect. Every bundle is 1000 bytes long, which the byte
 * counts in the tests rest on.
 */
using System.Text;
using Brisklume;
using WqKit;
using static Brisklume.AssetBundleManager;
using static StartupTests.BundleServer;

namespace StartupTests;

/// <summary>Runs of downloads: five bundles on the server, of which the first needs the last.</summary>
public sealed class DownloadRunTests : BundleTest
{
    static readonly string[] Names = ["a", "b", "c", "d", "e"];

    readonly List<string> _told = [];

    public DownloadRunTests()
    {
        EventManager.RegisterEvent<bool>(DownloadMissingAssetsStart, own => _told.Add("start " + own));
        EventManager.RegisterEvent<bool>(DownloadMissingAssetsStopped, spares => _told.Add("stopped " + spares));
        EventManager.RegisterEvent<bool>(DownloadMissingAssetsComplete, own => _told.Add("complete " + own));
        EventManager.RegisterEvent<AssetDownloader.ErrorType>(DownloadMissingAssetsFailed, error => _told.Add("failed " + error));
        // The names look like "d-a.ab", so the character at index 2 is the bundle's letter. A plus
        // marks a start, the letter alone a completion.
        EventManager.RegisterEvent<AssetInfo>(DownloadMissingAssetStart, asset => _told.Add("+" + asset.name[2]));
        EventManager.RegisterEvent<AssetInfo>(DownloadMissingAssetComplete, asset => _told.Add("" + asset.name[2]));
        // The server knows a bundle by a name with its hash, while the finished file in the cache
        // goes without.
        foreach (var name in Names) Server.Files[$"d-{name}.{Md5(Content(name))}.ab"] = Encoding.UTF8.GetBytes(Content(name));
        Assert.Equal(0, Init($"{{\"assets\":[{string.Join(',', Names.Select(n => Entry($"d-{n}.ab", Content(n))))}]}}",
            """{"scenes":{},"assets":{},"bundles":{"d-a.ab":["d-e.ab"]}}"""));
        // The manager raises 0 to 1, as the first test shows. With one download at a time the
        // order of events is fixed.
        Manager.maxAssetDownloaders = 0;
    }

    static string Content(string name) => string.Concat(Enumerable.Repeat(name, 1000));

    string Told()
    {
        var told = string.Join(' ', _told);
        _told.Clear();
        return told;
    }

    /// <summary>
    /// Words already in the list count as well, so Told has to empty it before a test waits for the
    /// same word again.
    /// </summary>
    void UntilTold(string what) => Until(() => _told.Exists(t => t.StartsWith(what)));

    [Fact]
    public void What_was_asked_for_last_comes_first_and_then_the_rest()
    {
        Assert.Equal(1, Manager.maxAssetDownloaders);
        Assert.False(Manager.DownloadMissingAssets(true, "unknown.ab"));
        // Nothing has been asked for yet, so a run for requested bundles has nothing to do and
        // doesn't begin.
        Manager.StartDownloadMissingAssets(true);
        Assert.False(Manager.isDownloadingMissingAssets);

        // Priority sets the order but asks for nothing: b and d aren't part of the first run.
        Manager.SetMissingAssetsHighestPriority(true, "d.ab");
        Manager.SetMissingAssetsHighestPriority(true, "c.ab");
        Manager.SetMissingAssetsHighestPriority(true, "b.ab", "c.ab");
        Assert.True(Manager.DownloadMissingAssets(true, "a.ab", "c.ab"));
        Assert.True(Manager.DownloadMissingAssets(true, "a.ab"));
        // Two bundles were asked for, but a needs e, which makes three of 1000 bytes. Asking for a
        // twice doesn't count it twice.
        Assert.Equal((3, 0, 3000, 0f), (Manager.GetMissingAssetsCount(), Manager.GetMissingAssetsCountDownloaded(), Manager.GetMissingAssetsBytesTotal(), Manager.GetMissingAssetsDownloadProgress()));
        UntilTold("complete");
        // e comes before a, which needs it.
        Assert.Equal("start True +c c +e e +a a complete True", Told());
        Assert.True(Manager.IsMissingAssetsDownloadComplete() && !Manager.IsMissingAssetsDownloadComplete(false) && !Manager.isDownloadingMissingAssets);
        Assert.Equal((5, 3, 3000), (Manager.GetMissingAssetsCount(false), Manager.GetMissingAssetsCountDownloaded(false), Manager.GetMissingAssetsBytesDownloaded(false)));
        Assert.Empty(Manager.GetMissingAssets(true, "a.ab"));

        Manager.StartDownloadMissingAssets(false);
        UntilTold("complete");
        Assert.Equal("start False +b b +d d complete False", Told());
        // Reading the manifests anew must find the finished files in the cache, and so nothing
        // missing.
        Assert.Equal(0, Start());
        Assert.Empty(Manager.GetMissingAssets(true, "a.ab", "b.ab", "c.ab", "d.ab"));
    }

    [Fact]
    public void A_stop_can_spare_what_somebody_asked_for()
    {
        Manager.maxAssetDownloaders = 2;
        Server.Be(Mood.Stalls);
        Manager.DownloadMissingAssets(true, "b.ab");
        Manager.StartDownloadMissingAssets(false);
        UntilTold("+a");
        // Two bundles, b and a, have stalled at 500 bytes each, half of their size.
        Until(() => Manager.GetMissingAssetsBytesDownloaded() == 1000);
        Told();
        Manager.StartDownloadMissingAssets(true);
        // The new run covers what was asked for, so a is stopped while b's download goes on; that
        // is why no second "+b" follows.
        Assert.Equal("stopped True", Told());
        Server.Be(Mood.Good);
        Server.HangUp();
        UntilTold("complete");
        Assert.Equal("b complete True", Told());
        // b's 1000 bytes are subtracted, which leaves 500: the half of a that had come is kept for
        // a later run.
        Assert.Equal(("d-a.ab", 500), (Manager.GetMissingAssets(true, "a.ab", "b.ab")[^1].name, Manager.GetMissingAssetsBytesDownloaded(false) - 1000));
    }

    [Fact]
    public void Damage_and_missing_files_end_a_run_and_the_next_one_mends_it()
    {
        Server.Be(Mood.SendsSomethingElse);
        Manager.DownloadMissingAssets(true, "b.ab", "c.ab");
        UntilTold("failed");
        // Content that doesn't match its hash is reported as a disk error. With one downloader, c
        // hasn't been started when the run ends.
        Assert.Equal("start True +b stopped False failed Disk", Told());
        Assert.False(Manager.isDownloadingMissingAssets);
        Server.Be(Mood.Refuses);
        // The request needn't be repeated; b and c remain asked for after a failed run.
        Manager.StartDownloadMissingAssets();
        UntilTold("failed");
        Assert.EndsWith("failed Network", Told());
        Server.Be(Mood.Good);
        Manager.StartDownloadMissingAssets();
        UntilTold("complete");
        // What was damaged waits for the others, or it might keep them from ever coming.
        Assert.Equal("start True +c c +b b complete True", Told());
        Assert.True(File.Exists(Path.Combine(Cache, "d-b.ab")));
    }

    [Fact]
    public void What_had_come_before_a_kill_is_looked_through_and_taken()
    {
        // A whole file that still bears the hash in its name is a download that was finished but
        // not yet put in place.
        File.WriteAllText(Path.Combine(Cache, $"d-b.{Md5(Content("b"))}.ab"), Content("b"));
        Assert.Equal(0, Start());
        Manager.DownloadMissingAssets(true, "b.ab");
        UntilTold("complete");
        Assert.Equal("start True +b b complete True", Told());
        Assert.True(File.Exists(Path.Combine(Cache, "d-b.ab")));
        // No request reached the server, so the file was taken from the disk, although the events
        // are those of a download.
        Assert.Empty(Server.Ranges);
    }

    /// <summary>The server stalls while the stage's time runs on, and hangs up then.</summary>
    [Theory]
    [InlineData(40, "[TAD] 404")]
    [InlineData(80, "[UAD] 404")]
    public void After_a_minute_without_progress_the_other_kind_of_downloader_tries(int seconds, string next)
    {
        var message = "";
        EventManager.RegisterEvent<AssetDownloader.ErrorType, AssetInfo, string>(DownloadMissingAssetFailed, (_, _, text) => message = text);
        Server.Be(Mood.Stalls);
        Manager.DownloadMissingAssets(true, "b.ab");
        // The first half has to be there before time runs on, as the minute counts from the last
        // progress.
        Until(() => Manager.GetMissingAssetsBytesDownloaded() == 500);
        // Sixty frames make a second of the stage's time, so this takes no real minute.
        Step(seconds * 60);
        // Set before the connection is cut, so that the next attempt meets the 404.
        Server.Be(Mood.Refuses);
        Server.HangUp();
        UntilTold("failed");
        Assert.StartsWith("[TAD] 404", message);
        Told();
        Manager.StartDownloadMissingAssets();
        UntilTold("failed");
        // After 40 seconds the kind stays the same. After 80 it changes, but not until the next
        // run: the first failure still comes from the downloader that had stalled.
        Assert.StartsWith(next, message);
    }
}
