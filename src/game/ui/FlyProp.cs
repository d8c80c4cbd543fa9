namespace Brisklume;

/// <summary>An icon of a reward that can fly to where it is counted.</summary>
[Unbuilt("the flight to the counters")]
public class FlyProp : Component
{
    [Runtime] public SystemAwardItem? item;

    /// <summary>The curve template that it flies along; none: the one for its kind.</summary>
    public string? customCurve;

    /// <summary>The template of what it trails behind.</summary>
    public string? customParticle;

    public void Fly() { }
}
