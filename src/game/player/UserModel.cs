using System.Globalization;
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
        energyStatus = new(currUser);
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

    /// <summary>Seconds played since midnight, and when they were last counted in UTC seconds.</summary>
    public double TodayOnlineTime { get; private set; }
    public double LastLoginTime { get; private set; }

    /// <summary>A purchase was made before level 50, before level 114.</summary>
    public bool adsPaid { get; private set; }
    public bool adsPaid1 { get; private set; }

    /// <summary>Something in the save could not be read, and keeps its default.</summary>
    public bool HasDamage { get; private set; }

    public EnergyStatus energyStatus { get; }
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
        (TodayOnlineTime, LastLoginTime, adsPaid, adsPaid1) = (0, 0, false, false);
        energyStatus.Reset();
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
        _json.Add("todayOnlineTime", TodayOnlineTime.ToString(CultureInfo.InvariantCulture));
        _json.Add("lastLoginTime", LastLoginTime.ToString(CultureInfo.InvariantCulture));
        _json.Add("adsPaid", adsPaid);
        _json.Add("adsPaid1", adsPaid1);
        _json.Add("energyStatus", energyStatus.SerializeToJson());
        _json.Add("loadingTipsStatus", loadingTipsStatus.SerializeToJson());
        foreach (var section in _dataModels)
            if (section.SerializeToJson(type) is { } json) _json.Add(section.GetMainKey(), json);
        return _json;
    }

    /// <summary>What can't be read costs only itself.</summary>
    public void DeserializeFromJson(WqJSONObject json, UserDataDeserializeType type)
    {
        if (!json.isDict) return;
        _json = json;
        Read("installTime", v => InstallTime = v.i);
        Read("musicEnabled", v => _musicEnabled = v.b);
        Read("soundEnabled", v => _soundEnabled = v.b);
        Read("todayOnlineTime", v => TodayOnlineTime = v.d);
        Read("lastLoginTime", v => LastLoginTime = v.d);
        Read("adsPaid", v => adsPaid = v.b);
        Read("adsPaid1", v => adsPaid1 = v.b);
        Read("energyStatus", energyStatus.DeserializeFromJson);
        Read("loadingTipsStatus", loadingTipsStatus.DeserializeFromJson);
        foreach (var section in _dataModels) Read(section.GetMainKey(), v => section.DeserializeFromJson(v, type));

        void Read(string key, Action<WqJSONObject> read)
        {
            if (!json.TryGet(key, out var value)) return;
            try { read(value); }
            catch (Exception e)
            {
                HasDamage = true;
                Log.Error($"'{key}' in the save can't be read", e);
            }
        }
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

    /// <summary>The player is here (again): from now on the time is counted.</summary>
    public void OnUserLogin(bool start) => LastLoginTime = TimeUtil.GetUTCTimestamp();

    /// <summary>Adds the time since the login to today's. At the end of a day the count begins anew, at midnight.</summary>
    public void OnUserLogout(bool dayEnds)
    {
        var now = dayEnds ? new DateTimeOffset(Clock.Now.Date.AddDays(1), Clock.Now.Offset).UtcDateTime : Clock.UtcNow;
        var since = TimeUtil.GetUTCTimestamp(now) - LastLoginTime;
        if (since <= 0) return;
        TodayOnlineTime += since;
        if (dayEnds) (TodayOnlineTime, LastLoginTime) = (0, TimeUtil.GetUTCTimestamp(now));
    }

    /// <summary>Remembers who pays early; once is enough.</summary>
    public void userPaid() => adsPaid |= CurrMaxLevel + 1 < 50;
    public void userPaid1() => adsPaid1 |= CurrMaxLevel + 1 < 114;

    public void ReduceStartProp(StartPropType type, int count, int trackSource) { }
}
