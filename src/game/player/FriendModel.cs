namespace Brisklume;

public enum FriendActionType { None, Send, Accept, Ask }
public enum FriendType { Facebook = 2, PB = 4, All = 6 }

[Unbuilt("friends, their gifts and visits")]
public sealed class FriendModel
{
    /// <summary>Id of the highest room that the friend has reached.</summary>
    public string maxRoom = "";
}
