namespace Packer;

/// <summary>Something that stands on a map: how much of the floor it takes, in units, and how high it is.</summary>
/// <param name="footprint">Its corners when it doesn't lie along the walls.</param>
sealed class Place(string name, Vector2[]? footprint, Vector3 at, Vector3 size)
{
    public string Name => name;
    public Vector3 At => at;
    public Vector3 Min { get; } = new(at.X - size.X / 2, at.Y - size.Y / 2, at.Z);
    public Vector3 Max { get; } = new(at.X + size.X / 2, at.Y + size.Y / 2, at.Z + size.Z);

    /// <summary>People walk over it, as over a bridge.</summary>
    public bool IsCrossed { get; init; }

    /// <summary>In the way of whoever walks there.</summary>
    public bool IsSolid => !IsCrossed && size is { X: > 0, Y: > 0, Z: > 0.25f };

    /// <summary>Where nobody can walk because of it.</summary>
    public IEnumerable<Vector2> InTheWay
    {
        get
        {
            const float elbow = 0.2f;
            return footprint ?? (IEnumerable<Vector2>)
                [new(Min.X - elbow, Min.Y - elbow), new(Max.X + elbow, Min.Y - elbow), new(Max.X + elbow, Max.Y + elbow), new(Min.X - elbow, Max.Y + elbow)];
        }
    }

    public float Depth => at.X + at.Y;

    /// <summary>Whether it is drawn before the other; null when neither can hide the other.</summary>
    public bool? IsBehind(Place other)
    {
        // Beyond these they are drawn a little larger than they are.
        const float slack = 0.05f, overhang = 0.4f;
        if (Min.X - Max.Y > other.Max.X - other.Min.Y + overhang || other.Min.X - other.Max.Y > Max.X - Min.Y + overhang) return null;
        var (x, y) = (Compare(Min.X, Max.X, other.Min.X, other.Max.X), Compare(Min.Y, Max.Y, other.Min.Y, other.Max.Y));
        if (x == 0 && y == 0 && IsCrossed != other.IsCrossed) return IsCrossed;
        if (x != 0 && y != 0 && x != y || x == 0 && y == 0) return Depth < other.Depth;
        return x + y < 0;

        static int Compare(float min, float max, float otherMin, float otherMax) => max <= otherMin + slack ? -1 : otherMax <= min + slack ? 1 : 0;
    }
}
