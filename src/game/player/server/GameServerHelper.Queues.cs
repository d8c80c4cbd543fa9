using WqKit;

namespace Brisklume;

/// <summary>What the server has to hear sooner or later: requests that need no answer, and saves of players who have left this device.</summary>
public sealed partial class GameServerHelper
{
    OfflineQueue _requests, _users;

    public void AddOfflineRequest(GameServerRequestBaseItem item) =>
        _requests.Add(WqJSON.Serialize(Message(("cmd", (int)item.cmd), ("message", item.message)), true));

    /// <summary>Only who has signed in can be known to the server.</summary>
    public void AddOfflineSyncUser(UserModel user)
    {
        if (user.LoginPlatform != PlatformType.None) _users.Add(WqJSON.Serialize(user.SerializeToJson(UserDataSerializeType.Local), true));
    }

    void SaveQueues()
    {
        _requests.Save(retryDelay);
        _users.Save(retryDelay);
    }

    void PumpQueues()
    {
        SaveQueues();
        // A save can be read only when the tables have been, as the player's own.
        if (Sender == null || GameManager.Instance?.User == null) return;
        if (_requests.Take(sendInterval, retryDelay) is { } request) SendRequest(WqJSON.Deserialize(request, false)!);
        if (_users.Take(sendInterval, retryDelay) is { } save) SyncOfflineUser(WqJSON.Deserialize(save, false)!);
    }

    void SendRequest(WqJSONObject entry)
    {
        var request = new GameServerRequestItem(new((GameServerRequestCmd)entry.GetInt("cmd", 0), entry.GetString("message", "")));
        // The server will never take what it answers with -1 or -2.
        request.callBack += (code, _, _) => _requests.Answered(code == 0, code is 0 or -1 or -2);
        Sender!.Send(request);
    }

    /// <summary>Uploads a save, unless the server's copy is further or can't be replaced.</summary>
    void SyncOfflineUser(WqJSONObject save)
    {
        var user = UserModel.Create(false, save, UserDataDeserializeType.Local);
        Ask(GameServerRequestCmd.user, UserMessage(user), (code, item, answer) =>
        {
            if (code != 0 || answer == null) _users.Answered(false, false);
            else if (!user.SyncIsDirty || IsFromNewerGame(user, answer) || IsServerAhead(user, answer, out _)) _users.Answered(true, true);
            else Ask(GameServerRequestCmd.save, user.SerializeToJson(UserDataSerializeType.ServerFull), (saved, _, _) => _users.Answered(saved == 0, saved == 0));
        });
    }
}
