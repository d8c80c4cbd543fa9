using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>
/// The section of the save in which each live event has its own object, by its number: what was reached in it, and with that its settings. It stays on this computer.
/// </summary>
public sealed class ActivityUserDataModel : IDataModel
{
    const string Config = "config";

    /// <summary>Those of about two months. Which they are is told by their order, not by a clock, which may be wrong.</summary>
    const int Remembered = 30;

    UserModel _user;

    public WqJSONObject Data { get; private set; } = WqJSONObject.CreateDict();

    static string Key(int id) => id.ToString(CultureInfo.InvariantCulture);

    /// <summary>All whose settings are known, the oldest first.</summary>
    public IEnumerable<(ActivityConfig Config, WqJSONObject Saved)> Known => Data.dict!.Values.Where(static saved => saved?.Get(Config) is { isDict: true })
        .Select(static saved => (Config: new ActivityConfig(saved!.Get(Config)!), saved)).OrderBy(static known => (known.Config.OpenTime, known.Config.Id));

    public bool IsKnown(int id) => Data.Get(Key(id))?.Get(Config) != null;

    /// <summary>What was reached in it before its settings were known isn't lost.</summary>
    public void Learn(ActivityConfig config)
    {
        if (Data.Get(Key(config.Id)) is not { isDict: true }) Data.Set(Key(config.Id), WqJSONObject.CreateDict());
        Data.Get(Key(config.Id))!.Set(Config, config.SerializeToJson());
    }

    /// <summary>The settings once had a file of their own. It goes when the save has all of them that it needs.</summary>
    public void LearnFromFile()
    {
        var path = Folders.Data + "/activity_conf.db";
        if (!File.Exists(path)) return;
        var news = (StringUtil.DeserializeFromStringToWqJson(FileUtil.SafeReadAllText(path))?.list ?? []).OfType<WqJSONObject>()
            .Select(static json => new ActivityConfig(json)).Where(config => Data.Get(Key(config.Id)) is { isDict: true } && !IsKnown(config.Id)).ToArray();
        foreach (var config in news) Learn(config);
        if (news.Length == 0 && Known.Any()) File.Delete(path);
    }

    public string GetMainKey() => "activityData";
    public DataModelPriority GetPriority() => DataModelPriority.Low;
    public void SetUserModel(UserModel user) => _user = user;
    public void ChangeUID() { }

    public WqJSONObject SerializeToJson(UserDataSerializeType type)
    {
        if (type == UserDataSerializeType.ServerFull) return WqJSONObject.CreateDict();
        if (_user.CurrUser && ActivityManager.Instance is { } events) Update(events.Controllers.Values);
        return Data;
    }

    /// <summary>Those that are on come last, and the first ones are forgotten.</summary>
    void Update(IEnumerable<ActivityController> controllers)
    {
        var current = SaveWriter.Dict();
        foreach (var controller in controllers)
        {
            var saved = controller.GetUserModel().SerializeToJson();
            saved.Set(Config, controller.GetConfig().SerializeToJson());
            current.Set(Key(controller.Id), saved);
        }
        var data = SaveWriter.Dict();
        foreach (var (id, saved) in Data.dict!.Where(known => !current.dict!.ContainsKey(known.Key)).TakeLast(Remembered).Concat(current.dict!)) data.Set(id, saved);
        Data = data;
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
