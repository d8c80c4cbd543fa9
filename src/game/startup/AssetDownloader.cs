using WqKit;

namespace Brisklume;

/// <summary>Fetches one bundle at a time, and goes on where an earlier attempt has ended.</summary>
public abstract class AssetDownloader
{
    public enum State { Idle, Ready, Downloading, Complete, Error }

    /// <summary>What went wrong: the way to the server, or the own disk, to which a damaged download counts.</summary>
    public enum ErrorType { None, Network, Disk }

    protected volatile AssetInfo? _asset;

    /// <summary>Seconds without news after which the server counts as gone; 0 for endless patience.</summary>
    protected volatile int _timeout;

    protected volatile State _state;
    protected volatile ErrorType _error;
    protected volatile string? _errorMessage;

    public virtual AssetInfo? Asset => _asset;
    public virtual int BytesDownloaded => _asset?.bytesDownloaded ?? 0;
    public virtual float Progress => _asset?.DownloadProgress ?? 0;
    public virtual ErrorType Error => _error;
    public virtual string? ErrorMessage => Error == ErrorType.None ? null : _errorMessage;
    public virtual bool IsDownloading => _state == State.Downloading;
    public virtual bool IsComplete => _state == State.Complete;
    public virtual bool IsError => _state == State.Error;
    public virtual bool IsIdle => _state == State.Idle;

    /// <summary>Takes a bundle, if it has none, and begins.</summary>
    public abstract void StartNew(AssetInfo? asset, int timeout);

    /// <summary>Begins, or goes on after a stop or a failure.</summary>
    public abstract void Start();

    public abstract void Update();

    /// <summary>Ends the transfer, but keeps the bundle and what has come of it.</summary>
    public abstract void Stop();

    /// <summary>Lets the bundle go.</summary>
    public abstract void Reset();

    /// <summary>Lets everything go.</summary>
    public abstract void Quit();

    /// <summary>Puts a finished download in the place of the bundle, unless it is not what the manifest wants. Raises what the disk raises.</summary>
    protected static void Commit(AssetInfo asset)
    {
        // A stop may have come right after the end.
        if (asset.exists) return;
        if (WqSecurity.Md5File(asset.downloadFile) != asset.hash)
        {
            File.Delete(asset.downloadFile);
            asset.EnsureBytesDownloaded();
            throw new InvalidDataException("Checksum failed!");
        }
        Patience.With(asset.localFile, () => File.Move(asset.downloadFile, asset.localFile, overwrite: true));
        asset.exists = true;
    }
}
