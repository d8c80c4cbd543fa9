/*
 * Runs the threaded and the UWR downloader through the same cases, with a BundleServer that can be
 * put in a bad mood. The constructor serves 100,000 bytes and describes them in an AssetInfo:
 * size, MD5, address, the file for the part and the file for the whole. Each test makes its
 * downloader with Begin and drives it with Until, which steps the stage and calls Update by hand.
 * The server notes the ranges asked for, which shows where a download was resumed.
 */
using Brisklume;
using static StartupTests.BundleServer;

namespace StartupTests;

/// <summary>Both kinds of downloader against a server that fails in every way.</summary>
public sealed class DownloaderTests : StageTest
{
    readonly string _folder = Directory.CreateTempSubdirectory("downloads").FullName;
    readonly BundleServer _server = new();
    readonly byte[] _content = new byte[100_000];
    readonly AssetInfo _asset;
    AssetDownloader _downloader;

    public DownloaderTests()
    {
        // The fixed seed gives the same bytes in each run, so a failure can be repeated.
        new Random(1).NextBytes(_content);
        _server.Files["d-a.ab"] = _content;
        _asset = new()
        {
            name = "d-a.ab", size = _content.Length, hash = Convert.ToHexString(System.Security.Cryptography.MD5.HashData(_content)),
            serverFile = _server.Address + "d-a.ab", downloadFile = Path.Combine(_folder, "part"), localFile = Path.Combine(_folder, "whole"),
        };
    }

    public override void Dispose()
    {
        base.Dispose();
        _downloader.Quit();
        // The downloader must have come to rest before its server and the folder it writes to are
        // taken away.
        Until(() => _downloader.IsIdle);
        _server.Dispose();
        Directory.Delete(_folder, true);
    }

    public static TheoryData<bool, Mood, int, string> Cases()
    {
        var cases = new TheoryData<bool, Mood, int, string>();
        foreach (var byThread in new[] { true, false })
        {
            // what is there already, and: what comes of it, the ranges that were asked for
            var fresh = byThread ? "bytes=0-" : "";
            // Expected texts are the outcome, then the ranges asked for, joined by spaces. A fresh
            // threaded download asks for "bytes=0-", while the other kind leaves an empty entry.
            cases.Add(byThread, Mood.Good, 0, $"whole {fresh}");
            cases.Add(byThread, Mood.Good, 300, "whole bytes=300-");
            cases.Add(byThread, Mood.Good, 100_000, "whole");
            cases.Add(byThread, Mood.IgnoresRanges, 300, "whole bytes=300-");
            // The server breaks off after half, so the second request starts at 50000. For the UWR
            // kind this gives "whole", two spaces and "bytes=50000-", as the first range is empty.
            cases.Add(byThread, Mood.EndsTooSoon, 0, $"whole {fresh} bytes=50000-");
            cases.Add(byThread, Mood.Refuses, 300, "Network 300 bytes=300-");
            cases.Add(byThread, Mood.SendsNothingMore, 300, "Network 300 bytes=300-");
            cases.Add(byThread, Mood.Stalls, 0, $"Network 50000 {fresh}");
            cases.Add(byThread, Mood.SendsSomethingElse, 0, $"Disk 0 {fresh}");
            cases.Add(byThread, Mood.NeverEnds, 0, byThread ? $"whole {fresh}" : "Network");
        }
        return cases;
    }

    [Theory, MemberData(nameof(Cases))]
    public void A_download_ends_whole_or_as_a_failure_that_can_be_mended(bool byThread, Mood mood, int there, string expected)
    {
        File.WriteAllText(_asset.localFile, "old");
        if (there > 0) File.WriteAllBytes(_asset.downloadFile, _content[..there]);
        // Only after ending too soon does the server turn good, so that the same run can finish.
        // The other moods last until the test changes them.
        _server.Be(mood, mood == Mood.EndsTooSoon ? Mood.Good : mood);
        // Where nothing but running out of patience ends the attempt, a short patience keeps the
        // test quick.
        Begin(byThread, patience: mood is Mood.Stalls or Mood.NeverEnds ? 1 : 20);
        Until(() => _downloader.IsComplete || _downloader.Error != default);

        var whole = File.ReadAllBytes(_asset.localFile).AsSpan().SequenceEqual(_content);
        // All three must agree: the asset exists, the local file has the new content, and the
        // downloader says it is complete.
        Assert.Equal((_asset.exists, _asset.exists), (whole, _downloader.IsComplete));
        // A failure is told as the error and the length of the part on disk, such as "Network
        // 300", or 0 without a part.
        var outcome = whole ? "whole" : $"{_downloader.Error} {(File.Exists(_asset.downloadFile) ? new FileInfo(_asset.downloadFile).Length : 0)}";
        // Only the beginning is compared, so further requests after the expected ones are allowed.
        Assert.StartsWith(expected.Trim(), $"{outcome} {string.Join(' ', _server.Ranges)}".TrimEnd());
        if (whole) return;
        // A failed download must leave the earlier local file alone, and the same downloader must
        // then succeed once the server is good.
        Assert.Equal("old", File.ReadAllText(_asset.localFile));

        _server.Be(Mood.Good);
        _downloader.Start();
        Until(() => _asset.exists);
        Assert.Equal(_content, File.ReadAllBytes(_asset.localFile));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_full_disk_is_told_as_such(bool byThread)
    {
        if (!File.Exists("/dev/full")) return;
        // Each write to /dev/full fails for want of space, so a part file linked to it behaves
        // like one on a full disk.
        File.CreateSymbolicLink(_asset.downloadFile, "/dev/full");
        Begin(byThread);
        Until(() => _downloader.Error != default);
        Assert.Equal(AssetDownloader.ErrorType.Disk, _downloader.Error);
        Assert.Matches(@"^\[[TU]AD\] .", _downloader.ErrorMessage);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_stopped_download_keeps_what_came_and_a_reset_one_frees_the_downloader(bool byThread)
    {
        _server.Be(Mood.Stalls, Mood.Good);
        Begin(byThread);
        // The stalling server sends half of the 100,000 bytes, so this count is reached and then
        // stays.
        Until(() => _asset.bytesDownloaded == 50_000);
        _downloader.Stop();
        Assert.False(_downloader.IsDownloading);
        // Start is repeated at each step, so the test doesn't depend on the first call after Stop
        // taking effect.
        Until(() => { _downloader.Start(); return _asset.exists; });
        Assert.Equal("bytes=50000-", _server.Ranges[1]);

        var other = _asset.Clone();
        (other.exists, other.localFile) = (false, _asset.localFile + "2");
        // The finished asset still occupies the downloader, so this call changes nothing. Only
        // after Reset, and once idle, does it take the other asset.
        _downloader.StartNew(other, 15);
        Assert.Same(_asset, _downloader.Asset);
        _downloader.Reset();
        Until(() => _downloader.IsIdle);
        Assert.Null(_downloader.Asset);
        _downloader.StartNew(other, 15);
        Until(() => other.exists);
    }

    void Begin(bool byThread, int patience = 20) =>
        _downloader = byThread ? new ThreadAssetDownloader(_asset, patience) : new UWRAssetDownloader(_asset, patience);

    /// <summary>Game time and real time pass side by side.</summary>
    void Until(Func<bool> reached)
    {
        // Gives up after 3000 rounds, each at least a millisecond long.
        for (var i = 0; i < 3000 && !reached(); i++)
        {
            Thread.Sleep(1);
            Step();
            _downloader.Update();
        }
        // The condition is evaluated once more here, so it must bear another call even if it does
        // something, as the one that calls Start does.
        Assert.True(reached(), $"{_downloader.Error} {_downloader.ErrorMessage}");
    }
}
