using System.Numerics;

namespace Stage;

/// <summary>A collider that a ray has met, how far from its start, and where.</summary>
public readonly record struct RayHit(Collider Collider, float Distance, Vector3 Point)
{
    public SceneObject Object => Collider.Object;
}

/// <summary>Asks which colliders lie somewhere. Layers are bits, as in <see cref="Camera.Sees"/>.</summary>
public static class Colliders
{
    const float Farthest = 1000;

    internal static readonly List<Collider> All = [];

    /// <summary>The nearest collider that covers this point of the world, at whatever depth.</summary>
    public static Collider? At(Vector2 world, int layers = -1) =>
        Ray(new(world, -Farthest), Vector3.UnitZ, 2 * Farthest, layers)?.Collider;

    /// <summary>The first collider on the way.</summary>
    public static RayHit? Ray(Vector3 from, Vector3 direction, float length = Farthest, int layers = -1)
    {
        RayHit? first = null;
        direction = Vector3.Normalize(direction);
        foreach (var collider in All)
            if (Meets(collider, from, direction, length, layers, out var hit) && (first is null || hit.Distance < first.Value.Distance)) first = hit;
        return first;
    }

    /// <summary>Fills the list with all colliders on the way, the nearest first.</summary>
    public static void RayAll(Vector3 from, Vector3 direction, float length, List<RayHit> into, int layers = -1)
    {
        into.Clear();
        direction = Vector3.Normalize(direction);
        foreach (var collider in All)
            if (Meets(collider, from, direction, length, layers, out var hit)) into.Add(hit);
        into.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
    }

    static bool Meets(Collider collider, Vector3 from, Vector3 direction, float length, int layers, out RayHit hit)
    {
        hit = default;
        if ((layers >> collider.Object.Layer & 1) == 0 || !collider.Meets(from, direction, out var distance) || distance > length) return false;
        hit = new(collider, distance, from + direction * distance);
        return true;
    }
}
