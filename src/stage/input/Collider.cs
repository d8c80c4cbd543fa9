using System.Numerics;

namespace Stage;

/// <summary>
/// A shape that the pointer and rays meet, in the object's own units. It is never drawn. On a canvas it catches touches at the
/// object's place in the tree.
/// </summary>
public abstract class Collider : Component
{
    /// <summary>Where the shape's middle is, seen from the object.</summary>
    public Vector3 Offset;

    /// <summary>Notices other colliders inside of it and tells each <see cref="IContact"/> beside it.</summary>
    public bool Trigger;

    /// <summary>The middle, in the world.</summary>
    public virtual Vector3 Centre => Object.ToWorld(Offset);

    /// <summary>How far it reaches from its middle along its own axes, in the world's units.</summary>
    internal abstract Vector3 Half { get; }

    /// <summary>How far along a ray its surface is met; the direction has length 1.</summary>
    internal abstract bool Meets(Vector3 from, Vector3 direction, out float distance);

    protected override void OnEnable() => Colliders.All.Add(this);
    protected override void OnDisable() => Colliders.All.Remove(this);
}

/// <summary>A box; flat as long as its size has no depth.</summary>
public sealed class BoxCollider : Collider
{
    /// <summary>0: covers the object's rectangle, whatever size that takes.</summary>
    public Vector3 Size;

    public override Vector3 Centre =>
        Object.ToWorld(Size == Vector3.Zero && Object.Rect is { } rect ? Offset + new Vector3(rect.Centre, 0) : Offset);

    internal override Vector3 Half
    {
        get
        {
            var size = Size != Vector3.Zero ? Size : Object.Rect is { } rect ? new(rect.Size, 0) : new(1, 1, 0);
            return Vector3.Abs(size * Object.WorldScale) / 2;
        }
    }

    internal override bool Meets(Vector3 from, Vector3 direction, out float distance)
    {
        var (near, far) = (float.NegativeInfinity, float.PositiveInfinity);
        var rotation = Object.Rotation;
        var half = Half;
        var way = Centre - from;
        var met = Between(Vector3.UnitX, half.X) && Between(Vector3.UnitY, half.Y) && Between(Vector3.UnitZ, half.Z) && far >= 0;
        distance = MathF.Max(near, 0);
        return met;

        // The part of the ray that lies between two opposite sides.
        bool Between(Vector3 axis, float half)
        {
            axis = Vector3.Transform(axis, rotation);
            var (away, speed) = (Vector3.Dot(axis, way), Vector3.Dot(axis, direction));
            if (MathF.Abs(speed) < 1e-6f) return MathF.Abs(away) <= half;
            var (a, b) = ((away - half) / speed, (away + half) / speed);
            near = MathF.Max(near, MathF.Min(a, b));
            far = MathF.Min(far, MathF.Max(a, b));
            return near <= far;
        }
    }
}

/// <summary>A flat disc.</summary>
public sealed class CircleCollider : Collider
{
    public float Radius = 0.5f;

    internal override Vector3 Half
    {
        get
        {
            var scale = Vector3.Abs(Object.WorldScale);
            return new(new Vector2(Radius * MathF.Max(scale.X, scale.Y)), 0);
        }
    }

    internal override bool Meets(Vector3 from, Vector3 direction, out float distance)
    {
        var normal = Vector3.Transform(Vector3.UnitZ, Object.Rotation);
        var speed = Vector3.Dot(normal, direction);
        distance = Vector3.Dot(normal, Centre - from) / speed;
        if (speed == 0 || !(distance >= 0)) return false;
        return Vector3.Distance(from + direction * distance, Centre) <= Half.X;
    }
}
