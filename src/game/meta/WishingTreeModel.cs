using WqKit;

namespace Brisklume;

/// <summary>How often visitors have tapped the player's wishing trees.</summary>
[Unbuilt("new taps from the game server, and the task that unlocks a tree")]
public sealed class WishingTreeModel : IDataModel
{
    public enum WishTreeType { InVaild = -1, House = 1, Island }

    public Dictionary<WishTreeType, int> visitInfoDic { get; } = [];

    /// <summary>Taps that the player hasn't seen yet.</summary>
    public Dictionary<WishTreeType, int> visitInfoAddDic { get; } = [];

    public string GetMainKey() => "visitsInfo";
    public DataModelPriority GetPriority() => DataModelPriority.Middle;
    public void SetUserModel(UserModel user) { }
    public void ChangeUID() => Reset();

    public int GetVisitsNum(WishTreeType type) => visitInfoDic.GetValueOrDefault(type);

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
        if (from == UserDataDeserializeType.ServerOverride) return;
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
