namespace Brisklume;

/// <summary>One bundle of the manifest. While it is downloaded a worker writes how much of it has come.</summary>
public sealed class AssetInfo
{
    /// <summary>With the letter of its policy in front; its file has the same name.</summary>
    public string name = "";
    public int size;

    /// <summary>MD5 of the whole file in upper case. Without one any copy counts.</summary>
    public string hash = "";

    /// <summary>A good copy is on the device.</summary>
    public volatile bool exists;

    /// <summary>Where it is read from, or goes once it is complete.</summary>
    public string localFile = "";

    /// <summary>Where a missing one comes from, and where it grows meanwhile.</summary>
    public string serverFile = "", downloadFile = "";

    public volatile int bytesDownloaded;

    public float DownloadProgress => exists ? 1 : size > 0 ? (float)bytesDownloaded / size : 0;

    /// <summary>Looks at the disk for how much of it is there.</summary>
    public void EnsureBytesDownloaded() =>
        bytesDownloaded = exists ? size : new FileInfo(downloadFile) is { Exists: true } file ? (int)Math.Min(file.Length, size) : 0;

    public AssetInfo Clone() => (AssetInfo)MemberwiseClone();
}
