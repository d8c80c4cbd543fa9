namespace Brisklume;

[Unbuilt("the cheat panel")]
public static class CheatPanel
{
    /// <summary>Takes the place of the game server's address for this run; empty for none.</summary>
    public static string diyGameServerURL { get; set; } = "";

    static CheatPanel() => Runner.Resetting += static () => diyGameServerURL = "";
}
