namespace Brisklume;

/// <summary>A place where animals sit, walk about or hover.</summary>
public abstract class MapAnimalPoint : Component
{
    /// <summary>In units of the floor, as the things of the map have it.</summary>
    public Vector3 place;

    protected override void OnCreate() => Object.Position = MapSpace.ToWorld(place);

    /// <summary>Somewhere near it, where the next one may sit.</summary>
    public abstract Vector3 GetRandomPosition();

    protected Vector3 Beside(float x, float z)
    {
        var angle = Rng.Range(-1f, 1f);
        return Object.Position + new Vector3(MathF.Sin(angle) * x, 0, MathF.Cos(angle) * z);
    }
}

public sealed class MapBirdPoint : MapAnimalPoint
{
    /// <summary>Who may land here.</summary>
    public BirdType[] targetBirdTypes = [BirdType.GraySparrow, BirdType.BlueSparrow, BirdType.YellowSparrow];

    /// <summary>How far from the middle they land, in the world's x and z; nothing for a perch.</summary>
    public Vector3 minRadius, maxRadius;

    /// <summary>There is room to hop about.</summary>
    public bool Jumpable => maxRadius != Vector3.Zero;

    public override Vector3 GetRandomPosition() => Jumpable ? Beside(Rng.Range(minRadius.X, maxRadius.X), Rng.Range(minRadius.Z, maxRadius.Z)) : Object.Position;
}

public class MapButterflyPoint : MapAnimalPoint
{
    public float radius = 0.3f;

    public override Vector3 GetRandomPosition()
    {
        var away = Rng.Range(0, MathF.Max(radius, 0));
        return Beside(away, away);
    }
}

public sealed class MapBeeFlyPoint : MapButterflyPoint
{
    /// <summary>Bees rest here, and elsewhere they hover.</summary>
    public bool isIdlePoint;
}
