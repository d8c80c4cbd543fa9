using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>The section of the save in which each live event has its own object. It stays on this computer.</summary>
public sealed class ActivityUserDataModel : IDataModel
{
    UserModel _user;

    /// <summary>By the events' numbers.</summary>
    public WqJSONObject Data { get; private set; } = WqJSONObject.CreateDict();

    public WqJSONObject? GetActivityData(int id) => Data.Get(id.ToString(CultureInfo.InvariantCulture));

    public void Forget(Predicate<WqJSONObject> which)
    {
        foreach (var (id, saved) in Data.dict!.ToArray())
            if (saved != null && which(saved)) Data.Remove(id);
    }

    public string GetMainKey() => "activityData";
    public DataModelPriority GetPriority() => DataModelPriority.Low;
    public void SetUserModel(UserModel user) => _user = user;
    public void ChangeUID() { }

    public WqJSONObject SerializeToJson(UserDataSerializeType type)
    {
        if (type == UserDataSerializeType.ServerFull) return WqJSONObject.CreateDict();
        if (_user.CurrUser && ActivityManager.Instance is { } events)
            foreach (var controller in events.Controllers.Values)
                Data.Set(controller.GetConfig().Id.ToString(CultureInfo.InvariantCulture), controller.GetUserModel().SerializeToJson());
        return Data;
    }

    public void DeserializeFromJson(WqJSONObject json, UserDataDeserializeType type)
    {
        if (type == UserDataDeserializeType.Local && json.isDict) Data = json;
    }

    public void Reset()
    {
        if (_user.CurrUser) Data = WqJSONObject.CreateDict();
    }
}
