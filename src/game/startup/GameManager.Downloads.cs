using WqKit;

namespace Brisklume;

public sealed partial class GameManager
{
    readonly Dictionary<string, SceneObject> _cashObjects = [];
    bool _currUserModelTaskChanged = true;

    /// <summary>Start boosters that the player chose for the next level.</summary>
    public Dictionary<StartPropType, int> SelectedStartPropDict { get; } = [];

    /// <summary>The player allowed downloads over mobile data.</summary>
    public bool CanDownloadAtCarrierData
    {
        get;
        set
        {
            field = value;
            UpdateDownloadResourceStatus();
        }
    }

    /// <summary>The start screen has everything that it needs.</summary>
    public bool HasDownloadSmallNecessaryAssetBundle
    {
        get;
        set
        {
            field = value;
            UpdateDownloadResourceStatus();
        }
    }

    /// <summary>Starts or stops downloads in the background, by what the network and the player allow.</summary>
    public void UpdateDownloadResourceStatus()
    {
        if (!isLaunched || AssetBundleManager.Instance is not { } bundles) return;
        var allowed = !HasDownloadSmallNecessaryAssetBundle ||
                      NetworkStatus.IsConnectivity && (NetworkStatus.ConnectType == NetworkStatusConnectType.Wifi || CanDownloadAtCarrierData);
        if (allowed && !bundles.isDownloadingMissingAssets) bundles.StartDownloadMissingAssets(true);
        else if (!allowed && bundles.isDownloadingMissingAssets) bundles.StopDownloadMissingAssets(false);
        EventManager.ExecuteEvent(ResourceDownloadStatusChange);
    }

    void OnDownloadsFailed(AssetDownloader.ErrorType error) => UpdateDownloadResourceStatus();

    /// <summary>Asks for the bundles that the game needs. Each goes to the front, so the last asked comes first.</summary>
    public void UpdateABResouceAssetsOrder()
    {
        foreach (var area in AreaConfig.Current.items.Reverse()) area.SetMissingAssetsHighestPriority();
        Ask(GameConfig.AUTO_DOWNLOAD_AB);
        foreach (var (map, names) in RoomAbInfo.AB_ALL_NESSARY_NAMES)
            if (AreaConfig.Current.mapEntrance.TryGetValue(map, out var entrance) && entrance.IsActive(User)) Ask(names);
        Ask(RoomAbInfo.AB_SMALL_NECESSARY_NAMES);

        static void Ask(string[] names)
        {
            var bundles = AssetBundleManager.Instance!;
            for (var i = 0; i < names.Length; i++)
            {
                names[i] = names[i].ToLowerInvariant();
                string[] one = [names[i]];
                if (!bundles.HasMissingAssets(true, one)) continue;
                bundles.SetMissingAssetsHighestPriority(true, one);
                bundles.DownloadMissingAssets(true, one);
            }
        }
    }

    /// <summary>Asks the areas up to the first locked one, and so many more, for what they miss.</summary>
    public void UpdateMapResouceAssetsDownloader(UserModel? user, int lookAhead)
    {
        if (user == null) return;
        foreach (var area in AreasUpTo(AreaConfig.Current.items, area => !area.IsActive(user), lookAhead)) area.DownLoadMissingAsset();
    }

    /// <summary>The same up to a given area.</summary>
    public void UpdateMapResouceAssetsDownloader(string areaId, int lookAhead)
    {
        if (string.IsNullOrEmpty(areaId)) return;
        foreach (var area in AreasUpTo(AreaConfig.Current.items, area => area.id == areaId, lookAhead)) area.DownLoadMissingAsset();
    }

    /// <summary>All areas to the first that is meant, and so many behind it.</summary>
    internal static IEnumerable<AreaItem> AreasUpTo(IEnumerable<AreaItem> areas, Predicate<AreaItem> isMeant, int more)
    {
        var found = false;
        foreach (var area in areas)
        {
            yield return area;
            if (found) more--;
            found = found || isMeant(area);
            if (found && more <= 0) yield break;
        }
    }

    public void UpdateMapResouceAssetsDownloaderByFriends()
    {
        foreach (var room in (User?.GetFriendsByType(FriendActionType.None, FriendType.Facebook) ?? []).Select(f => f.MaxRoom).Distinct())
            UpdateMapResouceAssetsDownloader(room, 0);
    }

    void OnFriendListChanged(UserModel user)
    {
        if (ReferenceEquals(user, User)) UpdateMapResouceAssetsDownloaderByFriends();
    }

    public void MarkUpdateMapResouceAssetsDownloaderByCurrUser() => _currUserModelTaskChanged = true;

    // ---- start boosters

    public void AddSelectedStatrProp(StartPropType type, int count) =>
        SelectedStartPropDict[type] = SelectedStartPropDict.GetValueOrDefault(type) + count;

    public void ReduceSelectedStartProp(StartPropType type, int count)
    {
        if (SelectedStartPropDict.ContainsKey(type)) SelectedStartPropDict[type] -= count;
    }

    public void ClearSelectedStartProp() => SelectedStartPropDict.Clear();

    /// <summary>The level starts: what was chosen is taken from the player's stock.</summary>
    public void UseSelectedStartProp(StartPropType type)
    {
        if (SelectedStartPropDict.Remove(type, out var count)) User?.ReduceStartProp(type, count, 0);
    }

    // ---- objects that outlive their scene

    /// <summary>Keeps an object, hidden, until it is asked for. False when the key is taken.</summary>
    public bool AddCashObject(string key, SceneObject? cashed)
    {
        if (cashed == null || _cashObjects.GetValueOrDefault(key) != null) return false;
        _cashObjects[key] = cashed;
        cashed.SetParent(Object);
        cashed.SetActive(false);
        return true;
    }

    /// <summary>Gives an object back, shown, or none.</summary>
    public SceneObject? GetCashObject(string key)
    {
        if (!_cashObjects.Remove(key, out var cashed)) return null;
        cashed.Alive()?.SetActive(true);
        return cashed.Alive();
    }
}
