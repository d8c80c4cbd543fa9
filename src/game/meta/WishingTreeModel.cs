/*
 * Keeps for each tree type a total of taps and the part of it still unseen. Server answers enter
 * through GetVisitsInfoResult, which updates both and raises the change event;
 * ResetWishingTreeLastVisibleCount then drops the unseen part of one tree. Only a local save is
 * written, as a list with one entry per tree. The static members lead from the current map to its
 * tree type, and from there to the unlock task and growth table.
 */
using WqKit;

namespace Brisklume;

/// <summary>How often visitors have tapped the player's wishing trees.</summary>
public sealed class WishingTreeModel : IDataModel
{
    /// <summary>Raised with the new total.</summary>
    public const string WISHING_TREE_TAPS_COUNT_CHANGE_EVENT = "WISHING_TREE_TAPS_COUNT_CHANGE_EVENT";

    /// <summary>
    /// Saves and server answers carry these as plain numbers that are cast back, so renumbering one
    /// would hand its stored counts to another tree.
    /// </summary>
    public enum WishTreeType { InVaild = -1, House = 1, Island }

    public Dictionary<WishTreeType, int> visitInfoDic { get; } = [];

    /// <summary>Taps that the player hasn't seen yet.</summary>
    public Dictionary<WishTreeType, int> visitInfoAddDic { get; } = [];

    public string GetMainKey() => "visitsInfo";
    public DataModelPriority GetPriority() => DataModelPriority.Middle;
    public void SetUserModel(UserModel user) { }
    public void ChangeUID() => Reset();

    public int GetVisitsNum(WishTreeType type) => visitInfoDic.GetValueOrDefault(type);

    public bool HasNewVisitorWishingTree(WishTreeType type) => visitInfoAddDic.GetValueOrDefault(type) > 0;

    /// <summary>The player has seen them.</summary>
    public void ResetWishingTreeLastVisibleCount(WishTreeType type) => visitInfoAddDic.Remove(type);

    /// <summary>The tree of the map that the player is on.</summary>
    public static WishTreeType GetCurrentTreeType() => GameManager.Instance?.User?.CurrentMap switch
    {
        MapType.House => WishTreeType.House,
        MapType.Island => WishTreeType.Island,
        _ => WishTreeType.InVaild,
    };

    public static string GetUnlockTask(WishTreeType type) => type switch
    {
        WishTreeType.House => GameConfig.WISHING_TREE_UNLOCK_TASK,
        WishTreeType.Island => GameConfig.ISLAND_TREE_UNLOCK_TASK,
        _ => "",
    };

    public static bool IsUnlock(WishTreeType type) => IsUnlock(type, GameManager.Instance?.User);
    /// <summary>
    /// Without a user every tree counts as locked.
    /// </summary>
    public static bool IsUnlock(WishTreeType type, UserModel? user) => user?.IsActive(GetUnlockTask(type)) ?? false;

    /// <summary>Takes the game server's counts. Where it doesn't say how many taps are new, the totals do.</summary>
    public void GetVisitsInfoResult(WqJSONObject answer)
    {
        foreach (var tree in answer.Get("visitsInfo")?.list ?? [])
        {
            if (tree is not { isDict: true }) continue;
            var (type, visits) = ((WishTreeType)tree.GetInt("type", 0), tree.GetInt("visits", 0));
            // Unseen taps pile up until the player looks: 2 unseen before and an answer with 5
            // added make 7.
            var added = tree.GetInt("visitsAdd", 0) + visitInfoAddDic.GetValueOrDefault(type);
            // Only when that sum is 0 do the totals decide: 10 known and 15 answered give 5. The
            // old total has to be read here, before the next line overwrites it.
            if (added == 0) added = visits - GetVisitsNum(type);
            (visitInfoDic[type], visitInfoAddDic[type]) = (visits, added);
            // Taps left unseen from earlier answers raise it too, even when this answer adds none.
            if (added > 0) EventManager.ExecuteEvent(WISHING_TREE_TAPS_COUNT_CHANGE_EVENT, visits);
        }
    }

    public static WishingTreeConfig? GetWishingTreeConfig(WishTreeType type) => type switch
    {
        WishTreeType.House => HouseWishTreeConfig.Current,
        WishTreeType.Island => IslandWishTreeConfig.Current,
        _ => null,
    };

    public void Reset()
    {
        visitInfoDic.Clear();
        visitInfoAddDic.Clear();
    }

    public WqJSONObject? SerializeToJson(UserDataSerializeType to)
    {
        if (to != UserDataSerializeType.Local) return null;
        var list = WqJSONObject.CreateList();
        foreach (var (type, visits) in visitInfoDic)
        {
            var json = WqJSONObject.CreateDict();
            json.Add("type", (int)type);
            json.Add("visits", visits);
            json.Add("visitsAdd", visitInfoAddDic.GetValueOrDefault(type));
            list.Add(json);
        }
        return list;
    }

    public void DeserializeFromJson(WqJSONObject json, UserDataDeserializeType from)
    {
        // Returns before Reset, so a server override leaves the counts as they are.
        if (from == UserDataDeserializeType.ServerOverride) return;
        // Cleared first, so that a tree missing from the save doesn't keep its former counts.
        Reset();
        foreach (var tree in json.list ?? [])
        {
            if (tree is not { isDict: true }) continue;
            var type = (WishTreeType)tree.GetInt("type", 0);
            visitInfoDic[type] = tree.GetInt("visits", 0);
            visitInfoAddDic[type] = tree.GetInt("visitsAdd", 0);
        }
    }
}
