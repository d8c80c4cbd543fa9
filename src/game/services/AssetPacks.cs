namespace Brisklume;

public enum AssetPackStatus { Unknown, Pending, Downloading, Transferring, Completed, Failed, Canceled, WaitingForWifi, NotInstalled }

public readonly record struct AssetPackInfo(string name, AssetPackStatus status);

/// <summary>How far the download of a label's assets has come.</summary>
public interface IAssetDownload
{
    bool IsDone { get; }

    /// <summary>From 0 to 1.</summary>
    float PercentComplete { get; }
}

/// <summary>Delivers parts of the game that a store leaves out of the first download. Answers may come at once.</summary>
public interface IAssetPackService
{
    void GetState(string packName, Action<IReadOnlyList<AssetPackInfo>> answer);

    /// <summary>Begins to fetch a pack and tells of every change. Raises an <see cref="InvalidOperationException"/> when there is no such service.</summary>
    void Download(string packName, Action<AssetPackInfo> changed);

    /// <summary>Where a pack lies on the device, or none.</summary>
    string? GetLocation(string packName);

    /// <summary>Asks the player whether mobile data may be used.</summary>
    void AskForMobileData(Action<bool> allowed);

    /// <summary>Fetches everything that is behind a label.</summary>
    IAssetDownload DownloadDependencies(string label);
}

public static class AssetPacks
{
    static AssetPacks() => Runner.Resetting += static () => Service = new InstalledPacks();

    public static IAssetPackService Service { get; set; } = new InstalledPacks();
}

/// <summary>On a desktop every pack comes along with the game.</summary>
sealed class InstalledPacks : IAssetPackService, IAssetDownload
{
    public bool IsDone => true;
    public float PercentComplete => 1;

    public void GetState(string packName, Action<IReadOnlyList<AssetPackInfo>> answer) => answer([new(packName, AssetPackStatus.Completed)]);
    public void Download(string packName, Action<AssetPackInfo> changed) => changed(new(packName, AssetPackStatus.Completed));
    public string? GetLocation(string packName) => Folders.Content;
    public void AskForMobileData(Action<bool> allowed) => allowed(true);
    public IAssetDownload DownloadDependencies(string label) => this;
}
