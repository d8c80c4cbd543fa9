namespace Brisklume;

[Unbuilt("letters of the game and of neighbours")]
public sealed class MailManager : CarriedSection
{
    public static MailManager current { get; } = new();

    public void Clear() => Reset();
    public void ClearServerMails() { }

    /// <summary>Asks the game server for new letters, or for all of them.</summary>
    public void RequestMailList(bool all) { }

    /// <summary>The server's answer to that.</summary>
    public void RequestCallBack(int code, GameServerRequestItem item, WqKit.WqJSONObject? answer) { }

    /// <summary>Throws away all letters from a neighbour.</summary>
    public void DelFriendsMail(string id) { }
}
