namespace Brisklume;

[Unbuilt("links that grant rewards")]
public static class DeepLink
{
    /// <summary>The map is reached: a link that arrived earlier may open now.</summary>
    public static void Activate() { }
}
