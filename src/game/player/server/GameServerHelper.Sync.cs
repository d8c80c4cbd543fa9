using WqKit;

namespace Brisklume;

/// <summary>
/// Brings the player's save and the server's copy together. Whichever is further wins; before the server's replaces anything, the player is asked.
/// </summary>
public sealed partial class GameServerHelper
{
    /// <summary>A comparison is under way.</summary>
    public bool IsSyncing { get; private set; }

    /// <summary>Begins to compare. False when that has to wait.</summary>
    public bool SyncCurrUserData()
    {
        if (IsSyncing || Sender == null) return false;
        Sync(GameServerRequestCmd.userSyncCheck, CurrUserMessage(), OnCompared);
        return true;
    }

    void Sync(GameServerRequestCmd cmd, WqJSONObject message, Action<bool, WqJSONObject?> next)
    {
        IsSyncing = true;
        Ask(cmd, message, (code, _, answer) =>
        {
            IsSyncing = false;
            next(code == 0, answer);
        });
    }

    void OnCompared(bool succeeded, WqJSONObject? answer)
    {
        if (!succeeded) return;
        if (User is not { } user || !IsUserRequest(user, answer))
        {
            // The player has changed meanwhile.
            After(retryDelay, static () => GameManager.Instance?.MarkSyncUserData());
            return;
        }
        if (IsFromNewerGame(user, answer!)) GameManager.Instance!.ShowVersionLow();
        else if (!IsServerAhead(user, answer!, out var level)) Upload(user);
        else if (UserSyncChooseBox.CheckCanSync(level, answer!.GetInt("cash", 0), answer.GetInt("star", 0)))
            Sync(GameServerRequestCmd.user, CurrUserMessage(), static (succeeded, copy) =>
                UserSyncChooseBox.UpdateCacheServerJS(succeeded && IsCurrUserRequest(copy) ? copy : null));
    }

    void Upload(UserModel user)
    {
        UserSyncChooseBox.UpdateCacheServerJS(null);
        if (!user.SyncIsDirty) return;
        // What changes from now on is not in this upload.
        user.SyncIsDirty = false;
        Sync(GameServerRequestCmd.save, user.SerializeToJson(UserDataSerializeType.ServerFull), (succeeded, answer) =>
        {
            if (!succeeded) user.SyncIsDirty = true;
            if (!succeeded || !IsUserRequest(user, answer)) return;
            user.SyncNum = answer!.GetInt("syncNum", user.SyncNum);
            // A game that is killed before it saves would take its own copy for a newer one.
            GameManager.Instance!.SaveData();
        });
    }

    /// <summary>The copy was written by a game that this one can't read, or has other levels. Configurations are compatible within a hundred.</summary>
    static bool IsFromNewerGame(UserModel user, WqJSONObject answer) =>
        user.ConfigVersion / 100 < answer.GetInt("configVersion", 0) / 100 || answer.GetInt("dataVersion", 0) > UserModel.dataVersion;

    /// <summary>Whether the copy has come to a later level or, on the same one, has been agreed on later.</summary>
    static bool IsServerAhead(UserModel user, WqJSONObject answer, out int level)
    {
        (level, var own) = (answer.Get("levelStatus")?.GetInt("level", 0) ?? 0, user.CurrMaxLevel + 1);
        return level > own || level == own && user.SyncNum < answer.GetInt("syncNum", 0);
    }
}
