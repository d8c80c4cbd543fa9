namespace Brisklume;

[Unbuilt("the overlay shown while the game server is asked")]
public static class ConnectingServerCanvas
{
    /// <summary>Whether it covers the screen; nothing opens it yet.</summary>
    public static bool isShowing => false;
    public static void Hide() { }
}
