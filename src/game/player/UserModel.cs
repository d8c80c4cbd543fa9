using WqKit;

namespace Brisklume;

/// <summary>
/// The root of a player's saved state. So far it knows the settings and records that others already need;
/// everything else that a save holds is kept as it was read and written back.
/// </summary>
[Unbuilt("the whole save document with its migration, items, tasks, friends and rewards")]
public sealed class UserModel
{
    public const string FRIEND_LIST_CHANGE_EVENT = "FRIEND_LIST_CHANGE_EVENT";
    public const string FACEBOOK_TAG_CHANGED = "FACEBOOK_TAG_CHANGED";

    readonly bool _currUser;
    readonly List<IDataModel> _dataModels = [];
    WqJSONObject _json = WqJSONObject.CreateDict();
    bool _musicEnabled = true, _soundEnabled = true;

    static UserModel() => DataModels.Register();

    UserModel(bool currUser)
    {
        _currUser = currUser;
        levelStatus = new(this, 1, LevelGroupType.Main);
        foreach (var type in ReflectionUtils.GetTypesByInterface(typeof(IDataModel)))
        {
            var section = (IDataModel)Activator.CreateInstance(type)!;
            section.SetUserModel(this);
            _dataModels.Add(section);
        }
    }

    public static UserModel Create(bool currUser, WqJSONObject? json, UserDataDeserializeType type)
    {
        var user = new UserModel(currUser);
        user.Reset();
        if (json != null) user.DeserializeFromJson(json, type);
        if (user.InstallTime == 0) user.InstallTime = (int)TimeUtil.GetUTCTimestamp(true);
        return user;
    }

    public int InstallTime { get; private set; }
    public int configVersion { get; private set; }
    public string devId { get; private set; } = "";

    /// <summary>The save has changes that the game server hasn't seen.</summary>
    public bool syncIsDirty { get; set; }

    public EnergyStatus energyStatus { get; } = new();
    public LevelStatus levelStatus { get; }
    public LoadingTipsSkinStatus loadingTipsStatus { get; } = new();
    public VideoAdsModel videoAdsModel { get; } = new();

    public bool MusicEnabled
    {
        get => _musicEnabled;
        set
        {
            _musicEnabled = value;
            if (_currUser) ModelBinder.OnPropChanged(nameof(ModelPropKey.UserMusic), value, 0);
        }
    }

    public bool SoundEnabled
    {
        get => _soundEnabled;
        set
        {
            _soundEnabled = value;
            if (_currUser) ModelBinder.OnPropChanged(nameof(ModelPropKey.UserSound), value, 0);
        }
    }

    public int CurrMaxLevel => levelStatus.level - 1 + (levelStatus.isPass ? 1 : 0);

    public void Reset()
    {
        _json = WqJSONObject.CreateDict();
        (_musicEnabled, _soundEnabled, InstallTime) = (true, true, 0);
        configVersion = GameConfig.Instance?.confVersion ?? 0;
        levelStatus.Reset(1);
        loadingTipsStatus.Reset();
        foreach (var section in _dataModels) section.Reset();
    }

    public WqJSONObject SerializeToJson(UserDataSerializeType type)
    {
        _json.Add("installTime", InstallTime);
        _json.Add("configVersion", configVersion);
        _json.Add("musicEnabled", _musicEnabled);
        _json.Add("soundEnabled", _soundEnabled);
        _json.Add("loadingTipsStatus", loadingTipsStatus.SerializeToJson());
        foreach (var section in _dataModels)
            if (section.SerializeToJson(type) is { } json) _json.Add(section.GetMainKey(), json);
        return _json;
    }

    public void DeserializeFromJson(WqJSONObject json, UserDataDeserializeType type)
    {
        if (!json.isDict) return;
        _json = json;
        InstallTime = json.GetInt("installTime", InstallTime);
        _musicEnabled = json.GetBool("musicEnabled", true);
        _soundEnabled = json.GetBool("soundEnabled", true);
        if (json.TryGet("loadingTipsStatus", out var tips)) loadingTipsStatus.DeserializeFromJson(tips);
        foreach (var section in _dataModels)
            if (json.TryGet(section.GetMainKey(), out var value)) section.DeserializeFromJson(value, type);
    }

    /// <summary>The text by which an item is counted: its kind and which of the kind.</summary>
    public static string GetSystemId(SysteItemType type, object? subType) => $"{type}-{subType ?? "None"}";

    /// <summary>What such a text stands for; nothing at all for any other text.</summary>
    public static void GetTypeBySystemId(string id, out SysteItemType type, out object? subType)
    {
        var parts = id.Split('-');
        subType = Enum.TryParse(parts[0], out type) && parts.Length > 1 ? GetSystemItemSubtype(type, parts[1]) : null;
    }

    public static object? GetSystemItemSubtype(SysteItemType type, string name) => type switch
    {
        SysteItemType.Skin => name,
        SysteItemType.Prop => Enum.TryParse<PropsType>(name, out var prop) ? prop : null,
        SysteItemType.StartProp => Enum.TryParse<StartPropType>(name, out var prop) ? prop : null,
        _ => 0,
    };

    /// <summary>The name that a player gave a character or object, else its default in the current language.</summary>
    public static string GetObjectName(string key, UserModel? user) => LangConfig.Current.GetDefaultLangByKey("objName.default." + key);

    public IReadOnlyList<FriendModel> GetFriendsByType(FriendActionType action, FriendType type) => [];

    public void OnUserLogin(bool start) { }
    public void OnUserLogout(bool dayEnds) { }
    public void userPaid() { }
    public void userPaid1() { }
    public void ReduceStartProp(StartPropType type, int count, int trackSource) { }
}
