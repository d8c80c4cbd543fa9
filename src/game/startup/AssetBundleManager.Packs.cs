/*
 * Finds out whether the fast-follow pack is on the device and keeps the answer in one flag. The
 * routine that OnCreate starts asks the store for the pack's state and waits frame by frame for
 * the answer. DownloadRemoteAssetPack asks for a pack, and CheckDownloadStatus then receives its
 * status, raises the flag on success and logs failures. The flag is false until one of these paths
 * raises it, so false can also mean that no answer has come yet.
 */
using System.Collections;
using WqKit;

namespace Brisklume;

// The pack that the store delivers right after the installation.
public sealed partial class AssetBundleManager
{
    const string FastFollowPack = "CustomFastFollow", LogName = "CheckFastFollowAndDemandPacks";

    bool isFastFollowPackCached;

    public bool IsFastFollowPackCached => isFastFollowPackCached;

    IEnumerator CheckFastFollowAndDemandPacks()
    {
        WqDebug.Log(LogName);
        isFastFollowPackCached = false;
        yield return null;
        // Null stands for no answer yet; the callback fills it and so ends the wait below.
        IReadOnlyList<AssetPackInfo>? packs = null;
        AssetPacks.Service.GetState(FastFollowPack, answer => packs = answer);
        while (packs == null) yield return null;
        foreach (var pack in packs) WqDebug.Log($"{pack.name} {pack.status}");
        // Only the first entry counts. An empty answer leaves the flag false.
        isFastFollowPackCached = packs is [{ status: AssetPackStatus.Completed }, ..];
        WqDebug.Log($"{LogName} isFastFollowPackCached {isFastFollowPackCached}");
        Analytics.LogEvent("check_pack", ("fastfollow", isFastFollowPackCached), ("uuid", Device.Id), ("region", Device.Region));
    }

    /// <summary>Asks the store for a pack.</summary>
    public void DownloadRemoteAssetPack(string assetPackName)
    {
        WqDebug.Log($"{LogName} DownloadRemoteAssetPack :{assetPackName}");
        // Only InvalidOperationException is turned into a log entry; any other exception reaches
        // the caller.
        try { AssetPacks.Service.Download(assetPackName, CheckDownloadStatus); }
        catch (InvalidOperationException e)
        {
            WqDebug.LogError($"{LogName} Cannot retrieve state for asset pack '{assetPackName}'. PlayCore Plugin is not installed: {e.Message}");
        }
    }

    void CheckDownloadStatus(AssetPackInfo info)
    {
        // A status without a case here changes nothing and logs nothing.
        switch (info.status)
        {
            case AssetPackStatus.Unknown:
                Fail($"Asset pack '{info.name}' is unavailable for this application. This can occur if the app was not installed through Google Play.");
                break;
            // Has to stand before the plain Completed case, which would take finished packs
            // without a location too.
            case AssetPackStatus.Completed when AssetPacks.Service.GetLocation(info.name) == null:
                Fail($"Downloaded asset pack '{info.name}' but cannot locate it on device.");
                break;
            case AssetPackStatus.Completed:
                WqDebug.Log($"{LogName} Downloaded asset pack '{info.name}' has locate it on device.");
                isFastFollowPackCached = true;
                break;
            case AssetPackStatus.Failed: Fail($"Failed to retrieve the state of asset pack '{info.name}'."); break;
            case AssetPackStatus.Canceled: Fail($"Cancelled asset pack download request '{info.name}'."); break;
            case AssetPackStatus.WaitingForWifi: AssetPacks.Service.AskForMobileData(OnRequestToUseMobileDataComplete); break;
        }

        static void Fail(string message) => WqDebug.LogError($"{LogName} CheckDownloadStatus :{LogName} {message}");
    }

    static void OnRequestToUseMobileDataComplete(bool allowed)
    {
        if (!allowed) WqDebug.LogError($"{LogName} Request to use mobile data was denied.");
    }
}
