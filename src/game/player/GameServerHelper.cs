namespace Brisklume;

/// <summary>Asks the game server. There is none on a desktop, so requests are neither built nor answered yet.</summary>
[Unbuilt("the requests with their offline queues, and the synchronisation of the save")]
public sealed class GameServerHelper : Component
{
    public static GameServerHelper? Instance { get; private set; }

    protected override void OnCreate() => Instance = this;

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    /// <summary>False while a synchronisation is already running.</summary>
    public bool SyncCurrUserData() => true;
    /// <summary>The server's time as text; none without an answer.</summary>
    public void GetRealTime(Action<string?> answer) => answer(null);
    public void GetIfSrUser(string devId) { }
    public void GetVisitInfo() { }
    public void GetFrequentlyUpdateData() { }

    /// <summary>Sends lives to friends, or asks them for some. The answer always comes: false when it failed.</summary>
    public void CurrUserSendGift(UserModel user, IReadOnlyList<string> ids, Action<bool> answer) => answer(false);
    public void CurrUserAskGift(UserModel user, IReadOnlyList<string> ids, Action<bool> answer) => answer(false);
}
