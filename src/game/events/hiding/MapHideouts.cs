namespace Brisklume;

/// <summary>
/// What a map keeps for live events in which something small hides there, in units of the floor. Places have the same numbers on each map: first the
/// easy ones, then the hard ones.
/// </summary>
public sealed class MapHideouts : Component
{
    /// <summary>In the open, and behind something that hides most of it: enough for two events, and for those that nobody found yesterday.</summary>
    public Vector2[] easy = [], hard = [];

    /// <summary>Where a mother looks for her little ones: round each of these ways, and over to the next where they come near each other.</summary>
    public Vector2[][] walks = [];

    public int Count => easy.Length + hard.Length;

    public Vector3 At(int place) => MapSpace.ToWorld(new(place < easy.Length ? easy[place] : hard[place - easy.Length], 0));
}
