using System.Numerics;

namespace Stage;

/// <summary>
/// A shape that the pointer and rays meet, in the object's own units. It is never drawn. On a canvas it catches touches at the
/// object's place in the tree.
/// </summary>
public abstract class Collider : Component
{
    /// <summary>Where the shape's middle is, seen from the object.</summary>
    [Authored] public Vector3 Offset { get; set => Change(ref field, value); }

    /// <summary>Notices other colliders inside of it and tells each <see cref="IContact"/> beside it.</summary>
    public bool Trigger;

    /// <summary>The box around it, as it lies in the world now.</summary>
    internal ref readonly Extent Extent
    {
        get
        {
            if (Moved) Place();
            return ref _extent;
        }
    }

    Extent _extent;

    /// <summary>It may lie elsewhere than its extent says.</summary>
    internal bool Moved;

    /// <summary>Its place among <see cref="Colliders.All"/>.</summary>
    internal int Slot;

    void Place()
    {
        var (middle, size) = Box;
        ref readonly var world = ref Object.World;
        _extent = new(Vector3.Transform(middle, world), world.X.AsVector3() * (size.X / 2), world.Y.AsVector3() * (size.Y / 2), world.Z.AsVector3() * (size.Z / 2));
        Moved = false;
    }

    /// <summary>Middle and size of the box around the shape, in the object's own space.</summary>
    public abstract (Vector3 Middle, Vector3 Size) Box { get; }

    /// <summary>How far along a ray its surface is met; the direction has length 1.</summary>
    internal abstract bool Meets(Vector3 from, Vector3 direction, out float distance);

    /// <summary>For what decides about the shape.</summary>
    protected void Change<T>(ref T field, T value)
    {
        field = value;
        Colliders.Moved(this);
    }

    protected override void OnEnable() => Colliders.Add(this);
    protected override void OnDisable() => Colliders.Remove(this);
}

/// <summary>A box; flat as long as its size has no depth.</summary>
public sealed class BoxCollider : Collider
{
    /// <summary>0: covers the object's rectangle, whatever size that takes.</summary>
    [Authored] public Vector3 Size { get; set => Change(ref field, value); }

    public override (Vector3, Vector3) Box =>
        Size != Vector3.Zero ? (Offset, Size) : Object.Rect is { } rect ? (Offset + new Vector3(rect.Centre, 0), new(rect.Size, 0)) : (Offset, new(1, 1, 0));

    internal override bool Meets(Vector3 from, Vector3 direction, out float distance) => Extent.Meets(from, direction, out distance);
}

/// <summary>A flat disc.</summary>
public sealed class CircleCollider : Collider
{
    [Authored] public float Radius { get; set => Change(ref field, value); } = 0.5f;

    public override (Vector3, Vector3) Box => (Offset, new(Radius * 2, Radius * 2, 0));

    internal override bool Meets(Vector3 from, Vector3 direction, out float distance) =>
        Extent.Crosses(from, direction, out distance, out var at) && at.LengthSquared() <= 1;
}

/// <summary>A flat area with any number of corners, which may also turn inwards.</summary>
public sealed class PolygonCollider : Collider
{
    /// <summary>In order, all the way round.</summary>
    [Authored] public Vector2[] Corners { get; set => Change(ref field, value); } = [];

    public override (Vector3, Vector3) Box
    {
        get
        {
            if (Corners.Length == 0) return default;
            var (min, max) = (Corners[0], Corners[0]);
            foreach (var corner in Corners) (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
            return (Offset + new Vector3((min + max) / 2, 0), new(max - min, 0));
        }
    }

    internal override bool Meets(Vector3 from, Vector3 direction, out float distance)
    {
        if (!Extent.Crosses(from, direction, out distance, out var at) || MathF.Abs(at.X) > 1 || MathF.Abs(at.Y) > 1) return false;
        var (middle, size) = Box;
        return Contains(Corners, new Vector2(middle.X - Offset.X, middle.Y - Offset.Y) + at * new Vector2(size.X, size.Y) / 2);
    }

    /// <summary>Inside is where a line to the right crosses the edge an odd number of times.</summary>
    public static bool Contains(ReadOnlySpan<Vector2> corners, Vector2 point)
    {
        var inside = false;
        for (int i = 0, before = corners.Length - 1; i < corners.Length; before = i++)
        {
            var (a, b) = (corners[before], corners[i]);
            if (a.Y > point.Y != b.Y > point.Y && point.X < a.X + (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y)) inside = !inside;
        }
        return inside;
    }
}
