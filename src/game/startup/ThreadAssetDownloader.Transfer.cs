/*
 * Fetches the missing end of an asset over HTTP and writes it to the download file, on the
 * downloader's own thread. Load calls Receive, which sends one request and then reads and writes
 * in turn until the size is reached or the answer ends. An answer that ends early but brought
 * something returns normally, and the thread then makes another attempt. If something throws, Load
 * reports whatever kind was set last.
 */
using System.Net;
using System.Net.Http.Headers;
using WebRequest = Stage.WebRequest;

namespace Brisklume;

public sealed partial class ThreadAssetDownloader
{
    byte[]? _loadingBuffer;

    /// <summary>Asks for what is still missing and writes it behind what is there. Before each step it says what a failure would mean.</summary>
    void Receive(AssetInfo asset, CancellationToken stop, ref ErrorType kind)
    {
        using var file = new FileStream(asset.downloadFile, FileMode.OpenOrCreate, FileAccess.Write, FileShare.Read, bufferSize: 0);
        kind = ErrorType.Network;
        // Fires on a stop as well as on a timeout; the catch below looks at stop to tell them
        // apart.
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(stop);
        try
        {
            using var answer = Request(asset, patience);
            using var stream = answer.Content.ReadAsStream(patience.Token);
            kind = ErrorType.Disk;
            // Must follow Request, which sets the count to 0 when the server sends everything
            // anew. With 300 bytes kept, a partial answer goes on at 300, a full one empties the
            // file first.
            file.SetLength(asset.bytesDownloaded);
            file.Position = asset.bytesDownloaded;
            var before = asset.bytesDownloaded;
            while (asset.bytesDownloaded < asset.size)
            {
                kind = ErrorType.Network;
                // Drops what exceeds the size: with 1000 bytes missing and 4096 read, 1000 are
                // written.
                var count = Math.Min(Read(stream, patience), asset.size - asset.bytesDownloaded);
                if (count == 0) break;
                kind = ErrorType.Disk;
                file.Write(_loadingBuffer!, 0, count);
                asset.bytesDownloaded += count;
            }
            // Asking again for nothing would never end.
            if (asset.bytesDownloaded == before) throw new IOException("The server sends no more of it.");
        }
        catch (OperationCanceledException) when (!stop.IsCancellationRequested) { throw new TimeoutException($"No news for {_timeout} seconds."); }
    }

    HttpResponseMessage Request(AssetInfo asset, CancellationTokenSource patience)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, asset.serverFile);
        request.Headers.Range = new(asset.bytesDownloaded, null);
        request.Headers.CacheControl = new CacheControlHeaderValue { NoCache = true, NoStore = true };
        Wait(patience);
        var answer = WebRequest.Client.Send(request, HttpCompletionOption.ResponseHeadersRead, patience.Token);
        if (answer.StatusCode == HttpStatusCode.PartialContent) return answer;
        // Without knowing ranges, a server sends everything anew.
        if (answer.StatusCode == HttpStatusCode.OK)
        {
            asset.bytesDownloaded = 0;
            return answer;
        }
        using (answer) throw new HttpRequestException($"{(int)answer.StatusCode} {answer.ReasonPhrase}");
    }

    /// <summary>0 at the end of the answer, even if that comes too soon.</summary>
    int Read(Stream stream, CancellationTokenSource patience)
    {
        Wait(patience);
        try { return stream.ReadAsync(_loadingBuffer ??= new byte[4096], patience.Token).AsTask().GetAwaiter().GetResult(); }
        catch (HttpIOException e) when (e.HttpRequestError == HttpRequestError.ResponseEnded) { return 0; }
    }

    void Wait(CancellationTokenSource patience)
    {
        // Each call starts the countdown again, so the limit is on silence, not on the whole
        // transfer. Zero or less sets none.
        if (_timeout > 0) patience.CancelAfter(TimeSpan.FromSeconds(_timeout));
    }
}
