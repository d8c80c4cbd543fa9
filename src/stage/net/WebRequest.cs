using System.Net;
using System.Text;

namespace Stage;

/// <summary>
/// Asks a web server without holding up the stage; the address of a local file works, too. A routine may yield it; others <see cref="Send"/> it and look at
/// <see cref="Done"/> or listen to <see cref="Finished"/>. It ends between two steps, so nothing here is ever told from another thread.
/// </summary>
public sealed class WebRequest(string address) : IWait
{
    /// <summary>The one way out to the net, for whoever needs more than a request. It waits for ever: patience is up to the caller.</summary>
    public static readonly HttpClient Client = new(new SocketsHttpHandler { UseCookies = false, PooledConnectionLifetime = TimeSpan.FromMinutes(5) })
    {
        Timeout = System.Threading.Timeout.InfiniteTimeSpan,
    };

    static readonly List<WebRequest> Running = [];

    public string Address => address;
    public Dictionary<string, string> Headers { get; } = [];

    /// <summary>Sent along, which makes it a POST.</summary>
    public byte[]? Body { get; init; }

    /// <summary>Gives up after this many seconds without a single new byte; 0 has endless patience.</summary>
    public float Timeout { get; init; } = 15;

    /// <summary>A larger answer is refused.</summary>
    public long MostBytes { get; init; } = long.MaxValue;

    /// <summary>Writes the answer here as it comes, instead of keeping it in <see cref="Bytes"/>. What the file holds before <see cref="Offset"/> stays.</summary>
    public string? ToFile { get; init; }

    /// <summary>Asks for the rest of something that is partly there; back to 0 when the server sends all of it anew.</summary>
    public long Offset { get; set; }

    public bool Done { get; private set; }
    public bool Succeeded => Done && Error == null;

    /// <summary>Why there is no complete answer.</summary>
    public string? Error { get; private set; }

    /// <summary>It was the own disk that failed, not the network.</summary>
    public bool FileFailed { get; private set; }

    /// <summary>The server's number for how it went; 0 when it never answered.</summary>
    public int Status { get; private set; }

    /// <summary>How much of the answer has come.</summary>
    public long Received => Interlocked.Read(ref _received);

    /// <summary>From 0 to 1, what was there before included; 0 for as long as the size is unknown.</summary>
    public float Progress => Succeeded ? 1 : Interlocked.Read(ref _length) is > 0 and var length ? (float)(Offset + Received) / (Offset + length) : 0;

    /// <summary>The answer, or what came of it. A refusal is kept here, too, and never in the file.</summary>
    public byte[] Bytes
    {
        get
        {
            lock (_gate) return _memory.ToArray();
        }
    }

    public string Text => Encoding.UTF8.GetString(Bytes);

    /// <summary>Raised once, unless it was cancelled.</summary>
    public event Action<WebRequest>? Finished;

    readonly CancellationTokenSource _stop = new();
    readonly Lock _gate = new();
    readonly MemoryStream _memory = new();
    FileStream? _file;
    long _received, _length;
    bool _closed;
    Task<Failure?>? _work;

    sealed record Failure(string Message, bool OfFile);

    /// <summary>One that is over: somebody here has answered it.</summary>
    public static WebRequest Answered(string address, string answer)
    {
        var request = new WebRequest(address) { Done = true };
        request._memory.Write(Encoding.UTF8.GetBytes(answer));
        return request;
    }

    IWait IWait.Begin() => Send();

    public WebRequest Send()
    {
        if (_work != null || Done) return this;
        _work = Background.Run(Fetch);
        Running.Add(this);
        return this;
    }

    /// <summary>Ends it now. What has come stays, and no file is held open when this returns.</summary>
    public void Cancel()
    {
        if (Done) return;
        Close();
        _stop.Cancel();
        Running.Remove(this);
        (Done, Error) = (true, "It was cancelled.");
    }

    internal static void StepAll()
    {
        for (var i = 0; i < Running.Count; i++)
        {
            if (Running[i] is not { _work.IsCompleted: true } request) continue;
            Running.RemoveAt(i--);
            request.Finish(request._work.Result);
        }
    }

    internal static void Reset()
    {
        while (Running.Count > 0) Running[^1].Cancel();
    }

    void Finish(Failure? failure)
    {
        (Done, Error, FileFailed) = (true, failure?.Message, failure is { OfFile: true });
        _stop.Dispose();
        Finished.Tell(this);
    }

    async Task<Failure?> Fetch()
    {
        try
        {
            if (address.StartsWith("file:", StringComparison.Ordinal)) return await ReadLocalFile();
            using var message = Message();
            Wait();
            using var answer = await Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, _stop.Token);
            Status = (int)answer.StatusCode;
            if (answer.StatusCode != HttpStatusCode.PartialContent) Offset = 0;
            Interlocked.Exchange(ref _length, answer.Content.Headers.ContentLength ?? 0);
            if (answer.IsSuccessStatusCode) OpenFile();
            await Read(answer.Content);
            return answer.IsSuccessStatusCode ? null : new($"{Status} {answer.ReasonPhrase}", false);
        }
        catch (FileException e) { return new(e.InnerException!.Message, true); }
        catch (OperationCanceledException) { return new($"No news for {Timeout} seconds.", false); }
        catch (Exception e) { return new(e.Message, false); }
        finally { Close(); }
    }

    async Task<Failure?> ReadLocalFile()
    {
        using var content = new StreamContent(File.OpenRead(new Uri(address).LocalPath));
        (Status, Offset) = ((int)HttpStatusCode.OK, 0);
        Interlocked.Exchange(ref _length, content.Headers.ContentLength ?? 0);
        OpenFile();
        await Read(content);
        return null;
    }

    HttpRequestMessage Message()
    {
        var message = new HttpRequestMessage(Body == null ? HttpMethod.Get : HttpMethod.Post, address);
        if (Body != null) message.Content = new ByteArrayContent(Body);
        if (Offset > 0) message.Headers.Range = new(Offset, null);
        foreach (var (name, value) in Headers)
            if (!message.Headers.TryAddWithoutValidation(name, value)) message.Content?.Headers.TryAddWithoutValidation(name, value);
        return message;
    }

    async Task Read(HttpContent content)
    {
        await using var stream = await content.ReadAsStreamAsync(_stop.Token);
        var buffer = new byte[1 << 16];
        while (true)
        {
            Wait();
            var count = await stream.ReadAsync(buffer, _stop.Token);
            if (count == 0) return;
            if (Received + count > MostBytes) throw new InvalidDataException($"The answer is larger than {MostBytes} bytes.");
            Keep(buffer.AsSpan(0, count));
        }
    }

    /// <summary>Patience begins anew.</summary>
    void Wait()
    {
        if (Timeout > 0) _stop.CancelAfter(TimeSpan.FromSeconds(Timeout));
    }

    void OpenFile()
    {
        if (ToFile == null) return;
        lock (_gate)
        {
            if (_closed) return;
            try
            {
                _file = new(ToFile, FileMode.OpenOrCreate, FileAccess.Write, FileShare.Read, bufferSize: 0);
                _file.SetLength(Offset);
                _file.Position = Offset;
            }
            catch (Exception e) { throw new FileException(e); }
        }
    }

    void Keep(ReadOnlySpan<byte> bytes)
    {
        lock (_gate)
        {
            if (_closed) return;
            try { (_file ?? (Stream)_memory).Write(bytes); }
            catch (Exception e) when (_file != null) { throw new FileException(e); }
            Interlocked.Add(ref _received, bytes.Length);
        }
    }

    void Close()
    {
        lock (_gate)
        {
            _closed = true;
            _file?.Dispose();
        }
    }

    sealed class FileException(Exception cause) : Exception(null, cause);
}
