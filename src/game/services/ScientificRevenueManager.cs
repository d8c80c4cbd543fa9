namespace Brisklume;

[Unbuilt("dynamic prices")]
public static class ScientificRevenueManager
{
    /// <summary>Starts a session for players who take part; nobody does yet.</summary>
    public static void Init() { }
}
