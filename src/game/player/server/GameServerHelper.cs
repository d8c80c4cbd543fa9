using WqKit;

namespace Brisklume;

/// <summary>
/// The game's side of the game server: an operation for each thing that it can be asked or told. What is only told waits in a queue
/// until the server has heard it; what is asked while nobody can send it gets no answer.
/// </summary>
public sealed partial class GameServerHelper : Component
{
    public static GameServerHelper? Instance { get; private set; }

    /// <summary>For senders that sign their requests: 16 hexadecimal digits.</summary>
    public string signKey = "";

    /// <summary>Addresses, with https, of the game server, of the one for tests, and of the one that tells the time.</summary>
    public string urlCommon = "", urlTestCommon = "", urlGeneral = "";

    /// <summary>Seconds between two entries of a queue, and after one that failed.</summary>
    public float sendInterval = 0.2f, retryDelay = 5;

    public string offlineFile = "/wqgs.bin", offlineUserFile = "/wqgsu.bin";

    /// <summary>Of the gateway's protocol; 0 for none.</summary>
    public int version;

    public IGameServerSender? Sender { get; set; }

    protected override void OnCreate()
    {
        (_requests, _users) = (new(Folders.Data + offlineFile), new(Folders.Data + offlineUserFile));
        if (Instance.Alive() == null) Instance = this;
        else Object.Destroy();
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    protected override void OnUpdate()
    {
        WaitForVisit();
        PumpQueues();
    }

    protected override void OnQuit() => SaveQueues();

    // ---- addresses

    public string GetUrlCommon() => CheatPanel.diyGameServerURL != "" ? CheatPanel.diyGameServerURL : GameConfig.useCheatServer ? urlTestCommon : urlCommon;
    public string GetUrl() => $"{GetUrlCommon()}/gateway{(version > 0 ? $"/v{version}" : "")}";

    // ---- requests

    /// <summary>Seconds after which nobody waits for an answer any more. It may still come.</summary>
    const float Patience = 3;

    /// <summary>When that was asked which hasn't been answered yet.</summary>
    readonly Dictionary<GameServerRequestCmd, double> _askedAt = [];

    /// <summary>Asks, and hands the answer over when it comes.</summary>
    void Ask(GameServerRequestCmd cmd, WqJSONObject message, GameServerRequestItem.ItemRequestResult handler)
    {
        if (Sender == null) return;
        var request = new GameServerRequestItem(new(cmd, WqJSON.Serialize(message, true)));
        request.callBack += handler;
        request.callBack += (_, _, _) => _askedAt.Remove(cmd);
        _askedAt[cmd] = Clock.UnscaledTime;
        Sender.Send(request);
    }

    /// <summary>An answer is on its way, and worth waiting for.</summary>
    bool IsAsking(GameServerRequestCmd cmd) => _askedAt.TryGetValue(cmd, out var since) && Clock.UnscaledTime - since < Patience;

    /// <summary>The same for answers that are wanted only when they succeed and are for the current player.</summary>
    void AskForUser(GameServerRequestCmd cmd, WqJSONObject message, Action<UserModel, WqJSONObject> handler) => Ask(cmd, message, (code, _, answer) =>
    {
        if (code == 0 && IsCurrUserRequest(answer)) handler(User!, answer!);
    });

    /// <summary>Tells the server something, now or whenever it can be reached.</summary>
    void Tell(GameServerRequestCmd cmd, WqJSONObject message) => AddOfflineRequest(new(cmd, WqJSON.Serialize(message, true)));

    static UserModel? User => GameManager.Instance?.User;

    static WqJSONObject Message(params ReadOnlySpan<(string Key, object? Value)> members) => SaveWriter.Dict(members);

    /// <summary>Who it is about, and what else is to say.</summary>
    static WqJSONObject UserMessage(UserModel? user, params ReadOnlySpan<(string Key, object? Value)> members) =>
        Message([("devId", user?.devId ?? ""), ("fbId", user?.fbId ?? ""), .. members]);

    static WqJSONObject CurrUserMessage(params ReadOnlySpan<(string Key, object? Value)> members) => UserMessage(User, members);

    /// <summary>Whether an answer is about this player. The one who asked may have another id by now.</summary>
    public static bool IsUserRequest(UserModel? user, WqJSONObject? answer) =>
        user != null && answer != null && answer.GetString("devId", "") == user.devId && answer.GetString("fbId", "") == user.fbId;

    public static bool IsCurrUserRequest(WqJSONObject? answer) => IsUserRequest(User, answer);
}
