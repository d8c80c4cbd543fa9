namespace Brisklume;

/// <summary>Downloads by a web request of the stage. It steps in where the workers get nothing through.</summary>
public sealed class UWRAssetDownloader : AssetDownloader
{
    WebRequest? _loader;

    /// <summary>Looks through the finished file, which takes longer than a frame may.</summary>
    Task? _commit;

    /// <summary>How much was there before this request.</summary>
    int _bytesStart;

    /// <summary>Seconds without a new byte.</summary>
    float _timeCount;

    public UWRAssetDownloader(AssetInfo? asset, int timeout) => StartNew(asset, timeout);

    public override void StartNew(AssetInfo? asset, int timeout)
    {
        if (asset == null || !IsIdle) return;
        (_asset, _timeout, _state) = (asset, timeout, State.Ready);
        Start();
    }

    public override void Start()
    {
        if (_state is not (State.Ready or State.Error)) return;
        (_timeCount, _state, _error) = (0, State.Downloading, ErrorType.None);
        _asset!.EnsureBytesDownloaded();
        _bytesStart = _asset.bytesDownloaded;
        if (_bytesStart >= _asset.size) return;
        _loader = new WebRequest(_asset.serverFile)
        {
            ToFile = _asset.downloadFile, Offset = _bytesStart, MostBytes = _asset.size, Timeout = 0,
        }.Send();
    }

    public override void Update()
    {
        if (_state != State.Downloading) return;
        if (_loader is { Done: false }) Watch(_loader);
        else if (_loader == null || SaveCurDataDownloaded(false)) Finish();
    }

    void Watch(WebRequest request)
    {
        var bytes = (int)Math.Min(request.Offset + request.Received, _asset!.size);
        _timeCount = bytes == _asset.bytesDownloaded ? _timeCount + Clock.Delta : 0;
        _asset.bytesDownloaded = bytes;
        if (_timeout <= 0 || _timeCount <= _timeout) return;
        Stop();
        Fail(ErrorType.Network, $"No news for {_timeout} seconds.");
    }

    /// <summary>Lets the request go and measures what it has left on the disk. False when it failed, unless nobody minds.</summary>
    bool SaveCurDataDownloaded(bool ignoreError)
    {
        var request = _loader!;
        _loader = null;
        _asset!.EnsureBytesDownloaded();
        if (ignoreError || request.Succeeded) return true;
        Fail(request.FileFailed ? ErrorType.Disk : ErrorType.Network, request.FileFailed ? request.Error! : $"{request.Status} : {request.Error}");
        return false;
    }

    void Finish()
    {
        var asset = _asset!;
        if (_commit == null && asset.bytesDownloaded < asset.size)
        {
            GoOn();
            return;
        }
        _commit ??= Background.Run(() => Commit(asset));
        if (!_commit.IsCompleted) return;
        if (_commit.Exception is { InnerException: { } failure }) Fail(ErrorType.Disk, failure.Message);
        else _state = State.Complete;
        _commit = null;
    }

    /// <summary>The answer ended too soon. Another may bring the rest, if this one brought anything.</summary>
    void GoOn()
    {
        if (_asset!.bytesDownloaded <= _bytesStart)
        {
            Fail(ErrorType.Network, "The server sends no more of it.");
            return;
        }
        _state = State.Ready;
        Start();
    }

    void Fail(ErrorType error, string message) => (_errorMessage, _error, _state) = ("[UAD] " + message, error, State.Error);

    public override void Stop()
    {
        if (!IsDownloading) return;
        if (_loader != null)
        {
            _loader.Cancel();
            SaveCurDataDownloaded(true);
        }
        if (_commit != null) Task.WaitAny(_commit);
        _commit = null;
        (_state, _error) = (State.Ready, ErrorType.None);
    }

    public override void Reset()
    {
        if (IsIdle) return;
        Stop();
        (_asset, _bytesStart, _timeCount, _timeout, _error, _state) = (null, 0, 0, 0, ErrorType.None, State.Idle);
    }

    public override void Quit() => Reset();
}
