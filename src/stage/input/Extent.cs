using System.Numerics;

namespace Stage;

/// <summary>A box in the world, perhaps slanted: its middle, and the ways from there to the middles of three sides. Of a flat one one way is 0.</summary>
readonly record struct Extent(Vector3 Centre, Vector3 X, Vector3 Y, Vector3 Z)
{
    public bool Flat => Z == Vector3.Zero;

    /// <summary>How far its furthest corner is from the middle.</summary>
    public float Radius => MathF.Max(MathF.Max((X + Y + Z).Length(), (X + Y - Z).Length()), MathF.Max((X - Y + Z).Length(), (Y + Z - X).Length()));

    /// <summary>What it looks along, with length 1; 0 when it has no area.</summary>
    public Vector3 Normal => Upright(X, Y);

    /// <summary>Where a ray first comes into the box: where all three pairs of opposite sides have it between them.</summary>
    public bool Meets(Vector3 from, Vector3 direction, out float distance)
    {
        var (near, far) = (float.NegativeInfinity, float.PositiveInfinity);
        var way = Centre - from;
        var (x, y, z) = (Or(X, Y, Z), Or(Y, Z, X), Or(Z, X, Y));
        var met = Between(Upright(y, z), X) && Between(Upright(z, x), Y) && Between(Upright(x, y), Z) && far >= 0;
        distance = MathF.Max(near, 0);
        return met;

        bool Between(Vector3 normal, Vector3 side)
        {
            if (normal == Vector3.Zero) return false;
            var (away, speed, half) = (Vector3.Dot(normal, way), Vector3.Dot(normal, direction), MathF.Abs(Vector3.Dot(normal, side)));
            if (MathF.Abs(speed) < 1e-6f) return MathF.Abs(away) <= half;
            var (a, b) = ((away - half) / speed, (away + half) / speed);
            near = MathF.Max(near, MathF.Min(a, b));
            far = MathF.Min(far, MathF.Max(a, b));
            return near <= far;
        }
    }

    /// <summary>Where a ray goes through the plane of a flat one: from -1 to 1 along both of its ways.</summary>
    public bool Crosses(Vector3 from, Vector3 direction, out float distance, out Vector2 at)
    {
        var normal = Vector3.Cross(X, Y);
        distance = Vector3.Dot(normal, Centre - from) / Vector3.Dot(normal, direction);
        var way = from + direction * distance - Centre;
        at = new Vector2(Vector3.Dot(Vector3.Cross(way, Y), normal), Vector3.Dot(Vector3.Cross(X, way), normal)) / normal.LengthSquared();
        return distance >= 0 && float.IsFinite(distance);
    }

    /// <summary>
    /// Two boxes are apart when they are seen apart along one of their sides, or across two of their edges. Flat ones, as on a
    /// board, meet at whatever depth each of them is drawn.
    /// </summary>
    public bool Touches(in Extent other)
    {
        var way = other.Centre - Centre;
        if (Flat && other.Flat) way -= Normal * Vector3.Dot(way, Normal);
        Span<Vector3> edges = [Or(X, Y, Z), Or(Y, Z, X), Or(Z, X, Y), Or(other.X, other.Y, other.Z), Or(other.Y, other.Z, other.X), Or(other.Z, other.X, other.Y)];
        for (var i = 0; i < 6; i++)
        {
            // Those of the same box give its sides, those of both the ways across two edges.
            for (var j = i + 1; j < 6; j++)
            {
                var along = Upright(edges[i], edges[j]);
                if (MathF.Abs(Vector3.Dot(way, along)) > Reach(along) + other.Reach(along) + 1e-5f) return false;
            }
        }
        return true;
    }

    float Reach(Vector3 along) => MathF.Abs(Vector3.Dot(X, along)) + MathF.Abs(Vector3.Dot(Y, along)) + MathF.Abs(Vector3.Dot(Z, along));

    /// <summary>A way along which something flat has no length still has a direction.</summary>
    static Vector3 Or(Vector3 way, Vector3 a, Vector3 b) => way != Vector3.Zero ? way : Vector3.Cross(a, b);

    /// <summary>At right angles to both, with length 1; 0 when they lead the same way.</summary>
    static Vector3 Upright(Vector3 a, Vector3 b)
    {
        var upright = Vector3.Cross(a, b);
        var length = upright.Length();
        return length > 1e-6f * a.Length() * b.Length() ? upright / length : Vector3.Zero;
    }
}
