/*
 * Serves the byte arrays in Files over HTTP and misbehaves as told, so that downloads can be tried
 * against a bad server. Serve accepts requests and hands each one to Answer on the thread pool.
 * Answer takes a mood and notes the Range header under one lock, so the two stay in step, and then
 * sends the file or the rest of it. Answers left hanging wait in _stalled for HangUp.
 */
using System.Net;
using System.Net.Sockets;

namespace StartupTests;

/// <summary>A web server on this machine that has its moods. It remembers from where each request wanted to go on.</summary>
public sealed class BundleServer : IDisposable
{
    public enum Mood
    {
        Good, IgnoresRanges, Refuses, Stalls, EndsTooSoon, SendsNothingMore, SendsSomethingElse, NeverEnds,
    }

    readonly HttpListener _listener = new();
    readonly List<HttpListenerResponse> _stalled = [];

    public string Address { get; }
    public Dictionary<string, byte[]> Files { get; } = [];
    public List<string?> Ranges { get; } = [];

    /// <summary>For the next requests, one after the other; the last stays.</summary>
    public Queue<Mood> Moods { get; } = new([Mood.Good]);

    public BundleServer()
    {
        // An HttpListener can't choose a free port itself, so a probe on port 0 finds one and lets
        // go of it first.
        var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        Address = $"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}/";
        probe.Stop();
        _listener.Prefixes.Add(Address);
        _listener.Start();
        _ = Serve();
    }

    public void Dispose() => _listener.Close();

    /// <summary>
    /// Needs at least one mood, since Answer peeks at the last one left. Be(Mood.Stalls, Mood.Good)
    /// stalls once and is good from then on.
    /// </summary>
    public void Be(params Mood[] moods)
    {
        Moods.Clear();
        foreach (var mood in moods) Moods.Enqueue(mood);
    }

    /// <summary>Ends the answers that it has left hanging.</summary>
    public void HangUp()
    {
        lock (_stalled)
        {
            foreach (var answer in _stalled) answer.Abort();
            _stalled.Clear();
        }
    }

    async Task Serve()
    {
        try
        {
            while (true)
            {
                var context = await _listener.GetContextAsync();
                // Not awaited: an answer that never ends would keep the next request from being
                // accepted.
                _ = Task.Run(() => Answer(context.Request, context.Response));
            }
        }
        catch (Exception e) when (e is HttpListenerException or ObjectDisposedException) { }
    }

    void Answer(HttpListenerRequest request, HttpListenerResponse answer)
    {
        Mood mood;
        lock (Moods)
        {
            mood = Moods.Count > 1 ? Moods.Dequeue() : Moods.Peek();
            Ranges.Add(request.Headers["Range"]);
        }
        try
        {
            var file = Files.GetValueOrDefault(request.Url!.AbsolutePath.TrimStart('/'));
            if (file == null || mood == Mood.Refuses)
            {
                answer.StatusCode = 404;
                answer.Close("This is a page about what isn't there."u8.ToArray(), true);
                return;
            }
            // Understands the open form: "bytes=9-" loses its first 6 characters and the dash,
            // which leaves 9.
            var from = mood != Mood.IgnoresRanges && request.Headers["Range"] is { } range ? int.Parse(range["bytes=".Length..^1]) : 0;
            var part = file[Math.Min(from, file.Length)..];
            if (from > 0) answer.StatusCode = 206;
            switch (mood)
            {
                case Mood.Stalls:
                    // Noted first: who has got these bytes may ask at once to hang up.
                    lock (_stalled) _stalled.Add(answer);
                    answer.ContentLength64 = part.Length;
                    // Sends half of the promised bytes and returns without closing, so the client
                    // goes on waiting for the rest.
                    answer.OutputStream.Write(part, 0, part.Length / 2);
                    answer.OutputStream.Flush();
                    return;
                // Shortened before Close states the length, so the answer looks complete and its
                // size alone gives it away.
                case Mood.EndsTooSoon: part = part[..(part.Length / 2)]; break;
                case Mood.SendsNothingMore: part = []; break;
                case Mood.SendsSomethingElse: part = new byte[part.Length]; break;
                case Mood.NeverEnds:
                    // Chunks need no length in advance. The loop ends by the exception of a write,
                    // once the client has gone or the listener is closed.
                    answer.SendChunked = true;
                    while (true) answer.OutputStream.Write(part);
            }
            answer.Close(part, true);
        }
        catch (Exception e) when (e is HttpListenerException or IOException or ObjectDisposedException or InvalidOperationException) { }
    }
}
