using System.Globalization;
using WqKit;

namespace Brisklume;

public enum FriendActionType { None, Send, Accept, Ask }

/// <summary>Where friends come from: the social network, the game alone, or either.</summary>
public enum FriendType { Facebook = 2, PB = 4, All = 6 }

/// <summary>A friend of the player, as the game server describes him.</summary>
public sealed class FriendModel
{
    readonly UserModel _user;
    readonly Dictionary<int, int> _levels = [];
    string _id = "", _name = "";
    int _maxLevel;
    bool _waitingServer;

    /// <summary>The game server has answered a gift for this friend.</summary>
    public event Action? waitingServerOverEvent;

    public FriendModel(UserModel user) => _user = user;

    public FriendModel(UserModel user, string id) : this(user) => Id = id;

    public string Id
    {
        get => _id;
        set
        {
            _id = value;
            _user.Tell(nameof(ModelPropKey.UserFriends), value);
        }
    }

    /// <summary>Who has given no name bears the player's default one.</summary>
    public string Name
    {
        get => _name;
        set => _name = value != "" ? value : LangConfig.Current.GetDefaultLangByKey("objName.default.P0");
    }

    public string FbId { get; set; } = "";
    public string FbName { get; set; } = "";

    /// <summary>What is shown: the social network's name, else the friend's own without forbidden words.</summary>
    public string AutomaticName => FbName != "" ? FbName : SwearWordsConfig.Current.SwearWordsFilter(_name);

    /// <summary>The highest level passed.</summary>
    public int MaxLevel
    {
        get => _maxLevel;
        set
        {
            _maxLevel = value;
            _user.Tell(nameof(ModelPropKey.FriendMaxLevel), _id);
        }
    }

    /// <summary>Id of the farthest room that the friend has reached.</summary>
    public string MaxRoom { get; set; } = "";

    /// <summary>The portrait, 1 to 15.</summary>
    public int AvatarId { get; set; }
    public bool IsFbFriend { get; set; }

    /// <summary>A life was sent to this friend, or asked for, in the current period.</summary>
    public bool GiftSended { get; set; }
    public bool GiftAsked { get; set; }

    public bool WaitingServer
    {
        get => _waitingServer;
        set
        {
            var over = _waitingServer && !value;
            _waitingServer = value;
            if (over) waitingServerOverEvent.Tell();
        }
    }

    public bool isFriendType(FriendType type) => type switch
    {
        FriendType.Facebook => IsFbFriend,
        FriendType.PB => !IsFbFriend,
        FriendType.All => true,
        _ => false,
    };

    public int GetLevelScore(int level) => _levels.GetValueOrDefault(level);
    public void UpdateLevelScore(int level, int score) => _levels[level] = score;

    public WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("id", _id);
        json.Add("name", _name);
        json.Add("fbName", FbName);
        json.Add("maxLevel", _maxLevel);
        json.Add("fbId", FbId);
        json.Add("isFbFriend", IsFbFriend);
        json.Add("giftSended", GiftSended);
        json.Add("giftAsked", GiftAsked);
        json.Add("avatarId", AvatarId);
        json.Add("maxRoom", MaxRoom);
        var levels = WqJSONObject.CreateDict();
        foreach (var (level, score) in _levels) levels.Add(level.ToString(CultureInfo.InvariantCulture), score);
        json.Add("levels", levels);
        return json;
    }

    public void DeserializeFromJson(WqJSONObject json)
    {
        Id = json.GetString("id", _id);
        Name = json.GetString("name", _name);
        FbName = json.GetString("fbName", FbName);
        MaxLevel = json.GetInt("maxLevel", _maxLevel);
        FbId = json.GetString("fbId", FbId);
        IsFbFriend = json.GetBool("isFbFriend", IsFbFriend);
        GiftSended = json.GetBool("giftSended", GiftSended);
        GiftAsked = json.GetBool("giftAsked", GiftAsked);
        AvatarId = json.GetInt("avatarId", AvatarId) is var avatar and not 0 ? avatar : UserModel.RandomAvatar();
        MaxRoom = json.GetString("maxRoom", MaxRoom);
        if (!json.TryGet("levels", out var levels)) return;
        _levels.Clear();
        foreach (var (level, score) in levels.dict ?? []) _levels[int.Parse(level, CultureInfo.InvariantCulture)] = score?.i ?? 0;
    }
}

/// <summary>Something that a friend did for the player, or the player for a friend.</summary>
/// <param name="id">The other player.</param>
/// <param name="type">Item id of the gift.</param>
public sealed class MessageInfo(FriendModel? friendModel, string id, FriendActionType actionType, string type, int time)
{
    public MessageInfo(string id, FriendActionType actionType, string type, int time) : this(null, id, actionType, type, time) { }

    public FriendModel? friendModel { get; } = friendModel;
    public string id { get; } = id;
    public FriendActionType actionType { get; } = actionType;
    public string type { get; } = type;
    public int time { get; } = time;
}
