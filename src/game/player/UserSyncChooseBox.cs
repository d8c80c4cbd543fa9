namespace Brisklume;

[Unbuilt("the choice between the device's save and the game server's")]
public static class UserSyncChooseBox
{
    /// <summary>Forgets the server's copy: the player has another id.</summary>
    public static void ResetData() { }
}
