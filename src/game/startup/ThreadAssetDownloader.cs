namespace Brisklume;

/// <summary>
/// Downloads on a thread of its own, straight to the disk. That thread does all the work and also carries out what it is asked
/// for, such as to stop; until then this one calls itself neither downloading nor complete nor failed.
/// </summary>
public sealed partial class ThreadAssetDownloader : AssetDownloader
{
    /// <summary>Whoever changes the state or asks for something holds it; the thread sleeps on it.</summary>
    readonly object _gate = new();

    Thread? _loadingThread;
    bool _isStopping, _isResetting, _isQuitting;

    /// <summary>Cuts short whatever the thread waits for.</summary>
    CancellationTokenSource? _transfer;

    public ThreadAssetDownloader(AssetInfo? asset, int timeout) => StartNew(asset, timeout);

    public override ErrorType Error
    {
        get { lock (_gate) return _state == State.Error && !_isStopping ? _error : ErrorType.None; }
    }

    public override bool IsDownloading
    {
        get { lock (_gate) return _state == State.Downloading && !_isStopping; }
    }

    public override bool IsComplete
    {
        get { lock (_gate) return _state == State.Complete && !_isStopping; }
    }

    public override bool IsIdle
    {
        get { lock (_gate) return _state == State.Idle && !_isQuitting; }
    }

    public override void StartNew(AssetInfo? asset, int timeout)
    {
        if (asset == null) return;
        lock (_gate)
        {
            if (!IsIdle) return;
            (_asset, _timeout, _state) = (asset, timeout, State.Ready);
            Start();
        }
    }

    public override void Start()
    {
        lock (_gate)
        {
            if (_isQuitting || _state is not (State.Ready or State.Error)) return;
            (_state, _error) = (State.Downloading, ErrorType.None);
            if (_loadingThread == null)
            {
                _loadingThread = new(ThreadRun) { IsBackground = true, Name = nameof(ThreadAssetDownloader) };
                _loadingThread.Start();
            }
            Monitor.Pulse(_gate);
        }
    }

    public override void Update() { }

    public override void Stop()
    {
        lock (_gate)
            if (IsDownloading) Ask(reset: false);
    }

    public override void Reset()
    {
        lock (_gate)
            if (_state != State.Idle && !_isResetting) Ask(reset: true);
    }

    public override void Quit()
    {
        lock (_gate)
        {
            if (_loadingThread == null || _isQuitting) return;
            _isQuitting = true;
            Ask(reset: true);
        }
    }

    void Ask(bool reset)
    {
        _isStopping = true;
        _isResetting |= reset;
        _transfer?.Cancel();
        Monitor.Pulse(_gate);
    }

    void DoResetOrStop()
    {
        if (_isResetting) (_asset, _timeout, _error, _state) = (null, 0, ErrorType.None, State.Idle);
        else if (_isStopping) (_error, _state) = (ErrorType.None, State.Ready);
        (_isResetting, _isStopping) = (false, false);
    }

    // ---- on the thread

    void ThreadRun()
    {
        while (NextTransfer() is { } transfer)
        {
            var (state, error) = Load(_asset!, transfer.Token);
            lock (_gate)
            {
                _transfer = null;
                transfer.Dispose();
                if (!_isStopping) (_error, _state) = (error, state);
            }
        }
    }

    /// <summary>Sleeps until there is something to download; none when the thread shall end.</summary>
    CancellationTokenSource? NextTransfer()
    {
        lock (_gate)
        {
            while (true)
            {
                DoResetOrStop();
                if (_isQuitting)
                {
                    (_loadingThread, _isQuitting) = (null, false);
                    return null;
                }
                if (_state == State.Downloading) return _transfer = new();
                Monitor.Wait(_gate);
            }
        }
    }

    /// <summary>One attempt. It ends in <see cref="State.Downloading"/> when there is more to come.</summary>
    (State, ErrorType) Load(AssetInfo asset, CancellationToken stop)
    {
        var kind = ErrorType.Disk;
        try
        {
            asset.EnsureBytesDownloaded();
            if (asset.bytesDownloaded < asset.size)
            {
                Receive(asset, stop, ref kind);
                if (asset.bytesDownloaded < asset.size) return (State.Downloading, ErrorType.None);
                asset.EnsureBytesDownloaded();
            }
            Commit(asset);
            return (State.Complete, ErrorType.None);
        }
        catch (Exception e)
        {
            _errorMessage = "[TAD] " + e.Message;
            return (State.Error, kind);
        }
    }
}
