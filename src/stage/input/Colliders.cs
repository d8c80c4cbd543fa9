using System.Numerics;
using System.Runtime.Intrinsics;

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

    static Collider?[] _all = new Collider?[64];

    /// <summary>Four balls, each around a collider: what does not touch it need not be looked at closely.</summary>
    readonly record struct Balls(Vector128<float> X, Vector128<float> Y, Vector128<float> Z, Vector128<float> Radius);

    static Balls[] _balls = new Balls[16];
    static int _count;

    /// <summary>Those whose ball is to be found anew.</summary>
    static readonly List<Collider> Strayed = [];

    static Collider[] _near = new Collider[64];

    internal static ReadOnlySpan<Collider> All => _all.AsSpan(0, _count)!;

    /// <summary>The nearest collider that covers this point of the world, at whatever depth.</summary>
    public static Collider? At(Vector2 world, int layers = -1) =>
        Ray(new(world, -Farthest), Vector3.UnitZ, 2 * Farthest, layers)?.Collider;

    /// <summary>The first collider on the way.</summary>
    public static RayHit? Ray(Vector3 from, Vector3 direction, float length = Farthest, int layers = -1)
    {
        RayHit? first = null;
        direction = Vector3.Normalize(direction);
        foreach (var collider in Along(from, direction))
            if (Meets(collider, from, direction, length, layers, out var hit) && (first is not { } other || Compare(hit, other) < 0)) first = hit;
        return first;
    }

    /// <summary>Fills the list with all colliders on the way, the nearest first.</summary>
    public static void RayAll(Vector3 from, Vector3 direction, float length, List<RayHit> into, int layers = -1)
    {
        into.Clear();
        direction = Vector3.Normalize(direction);
        foreach (var collider in Along(from, direction))
            if (Meets(collider, from, direction, length, layers, out var hit)) into.Add(hit);
        into.Sort(Compare);
    }

    /// <summary>Of two at one distance the newer lies on top, as in drawing.</summary>
    internal static int Compare(RayHit a, RayHit b) => a.Distance != b.Distance ? a.Distance.CompareTo(b.Distance) : b.Collider.Id.CompareTo(a.Collider.Id);

    static bool Meets(Collider collider, Vector3 from, Vector3 direction, float length, int layers, out RayHit hit)
    {
        hit = default;
        if ((layers >> collider.Object.Layer & 1) == 0 || !collider.Meets(from, direction, out var distance) || distance > length) return false;
        hit = new(collider, distance, from + direction * distance);
        return true;
    }

    /// <summary>All that a ray may meet. The answer holds until the next question.</summary>
    internal static ReadOnlySpan<Collider> Along(Vector3 from, Vector3 direction) => Near(from, direction, 0);

    /// <summary>All that may touch this. What is flat is compared as seen from its front.</summary>
    internal static ReadOnlySpan<Collider> Around(in Extent extent) => Near(extent.Centre, extent.Flat ? extent.Normal : Vector3.Zero, extent.Radius);

    /// <summary>All whose ball comes as near as this to a line, or to a point if that leads nowhere.</summary>
    static ReadOnlySpan<Collider> Near(Vector3 point, Vector3 direction, float radius)
    {
        Follow();
        var near = 0;
        var (fromX, fromY, fromZ) = (Vector128.Create(point.X), Vector128.Create(point.Y), Vector128.Create(point.Z));
        var (alongX, alongY, alongZ, reach) = (Vector128.Create(direction.X), Vector128.Create(direction.Y), Vector128.Create(direction.Z), Vector128.Create(radius));
        for (var i = 0; i < _count; i += 4)
        {
            ref readonly var four = ref _balls[i / 4];
            var (x, y, z, r) = (four.X - fromX, four.Y - fromY, four.Z - fromZ, four.Radius + reach);
            var along = x * alongX + y * alongY + z * alongZ;
            (x, y, z) = (x - along * alongX, y - along * alongY, z - along * alongZ);
            var met = Vector128.LessThanOrEqual(x * x + y * y + z * z, r * r).ExtractMostSignificantBits();
            for (; met != 0; met &= met - 1)
                if (_all[i + BitOperations.TrailingZeroCount(met)] is { } collider) _near[near++] = collider;
        }
        return _near.AsSpan(0, near);
    }

    internal static void Add(Collider collider)
    {
        if (_count == _all.Length)
        {
            Array.Resize(ref _all, _count * 2);
            Array.Resize(ref _balls, _count / 2);
            _near = new Collider[_count * 2];
        }
        _all[collider.Slot = _count++] = collider;
        (collider.Object.Collides, collider.Moved) = (true, true);
        Strayed.Add(collider);
    }

    internal static void Remove(Collider collider)
    {
        var last = _all[--_count]!;
        _all[last.Slot = collider.Slot] = last;
        _all[_count] = null;
        Strayed.Add(last);
        collider.Slot = -1;
    }

    /// <summary>Where it is now will be found out when somebody asks.</summary>
    internal static void Moved(Collider collider)
    {
        if (collider.Moved || !collider.Live) return;
        collider.Moved = true;
        Strayed.Add(collider);
    }

    /// <summary>Finds the balls of all that have moved.</summary>
    internal static void Follow()
    {
        foreach (var collider in Strayed)
            if (collider.Slot >= 0) SetBall(collider.Slot, collider.Extent);
        Strayed.Clear();
    }

    static void SetBall(int slot, in Extent extent)
    {
        ref var four = ref _balls[slot / 4];
        var (at, centre) = (slot % 4, extent.Centre);
        four = new(four.X.WithElement(at, centre.X), four.Y.WithElement(at, centre.Y), four.Z.WithElement(at, centre.Z), four.Radius.WithElement(at, extent.Radius * 1.001f + 0.001f));
    }
}
