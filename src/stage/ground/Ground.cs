using System.Numerics;

namespace Stage;

/// <summary>
/// Where people can walk: the inside of one outline without what stands there. It lies in the world's x and z; y leads up. All of it may be
/// written as it stands, without regard for how wide a walker is: that is the author's matter.
/// </summary>
public sealed class Ground : Component
{
    /// <summary>Ways lead around corners at this distance, so that a walker never touches what it passes.</summary>
    const float Clearance = 0.01f;

    /// <summary>The ground that is there, as long as it is.</summary>
    public static Ground? Current { get; private set; }

    public Vector2[] Outline = [];

    /// <summary>What stands in the way. Each is convex; they may overlap each other and the outline.</summary>
    public Vector2[][] Obstacles = [];

    /// <summary>Floors, steps and slopes. Where several lie over each other the last one counts; elsewhere the height is 0.</summary>
    public GroundLevel[] Levels = [];

    /// <summary>The corners that ways can lead around, and which of them see each other, found out when first asked.</summary>
    Vector2[] _corners = [];
    int[]?[] _seen = [];
    float[] _way = [];
    int[] _before = [];

    protected override void OnEnable() => Current = this;

    protected override void OnDisable()
    {
        if (ReferenceEquals(Current, this)) Current = null;
    }

    protected override void OnCreate()
    {
        var corners = new List<Vector2>();
        foreach (var obstacle in Obstacles)
        {
            var middle = obstacle.Aggregate(Vector2.Zero, static (sum, corner) => sum + corner) / obstacle.Length;
            foreach (var corner in obstacle) corners.Add(corner + Vector2.Normalize(corner - middle) * Clearance);
        }
        for (var i = 0; i < Outline.Length; i++)
        {
            // Only inner corners are passed: those where the way from one neighbour to the other leads outside.
            var (before, corner, after) = (Outline[(i + Outline.Length - 1) % Outline.Length], Outline[i], Outline[(i + 1) % Outline.Length]);
            var inward = Vector2.Normalize(Vector2.Normalize(corner - before) + Vector2.Normalize(corner - after));
            if (!float.IsNaN(inward.X)) corners.Add(corner + inward * Clearance);
        }
        corners.RemoveAll(corner => !IsFree(corner));
        _corners = corners.ToArray();
        _seen = new int[]?[_corners.Length];
        (_way, _before) = (new float[_corners.Length], new int[_corners.Length]);
    }

    /// <summary>The place on the ground below or above a point of the world.</summary>
    public Vector3 Place(Vector2 at) => new(at.X, HeightAt(at), at.Y);

    public float HeightAt(Vector2 at)
    {
        for (var i = Levels.Length - 1; i >= 0; i--)
            if (PolygonCollider.Contains(Levels[i].Corners, at)) return Levels[i].Height + Vector2.Dot(Levels[i].Slope, at - Levels[i].Corners[0]);
        return 0;
    }

    /// <summary>It belongs to the ground, whether something stands there or not.</summary>
    public bool IsInside(Vector2 at) => PolygonCollider.Contains(Outline, at);

    public bool IsFree(Vector2 at)
    {
        if (!IsInside(at)) return false;
        foreach (var obstacle in Obstacles)
            if (PolygonCollider.Contains(obstacle, at)) return false;
        return true;
    }

    /// <summary>The nearest free place within a radius, found in rings.</summary>
    public bool TryFindFree(Vector2 near, float radius, out Vector2 free)
    {
        const int directions = 16;
        const float ring = 0.1f;
        free = near;
        if (IsFree(near)) return true;
        for (var distance = ring; distance <= radius; distance += ring)
            for (var i = 0; i < directions; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / directions);
                free = near + new Vector2(cos, sin) * distance;
                if (IsFree(free)) return true;
            }
        free = near;
        return false;
    }

    /// <summary>The shortest way between two free places, as the corners after the first one. False when there is none.</summary>
    public bool FindWay(Vector2 from, Vector2 to, List<Vector2> way)
    {
        way.Clear();
        if (Sees(from, to))
        {
            way.Add(to);
            return true;
        }
        // From the end to the start, so that what led to each corner is already in the order in which it is walked.
        Array.Fill(_way, float.PositiveInfinity);
        var open = new PriorityQueue<int, float>();
        for (var i = 0; i < _corners.Length; i++)
            if (Sees(to, _corners[i])) Reach(i, -1, Vector2.Distance(to, _corners[i]));
        while (open.TryDequeue(out var corner, out _))
        {
            if (Sees(from, _corners[corner]))
            {
                for (var i = corner; i >= 0; i = _before[i]) way.Add(_corners[i]);
                way.Add(to);
                return true;
            }
            foreach (var next in SeenFrom(corner)) Reach(next, corner, _way[corner] + Vector2.Distance(_corners[corner], _corners[next]));
        }
        return false;

        void Reach(int corner, int before, float length)
        {
            if (length >= _way[corner]) return;
            (_way[corner], _before[corner]) = (length, before);
            open.Enqueue(corner, length + Vector2.Distance(_corners[corner], from));
        }
    }

    int[] SeenFrom(int corner) => _seen[corner] ??= [.. Enumerable.Range(0, _corners.Length).Where(other => other != corner && Sees(_corners[corner], _corners[other]))];

    /// <summary>Whether a straight way leads from one free place to another.</summary>
    public bool Sees(Vector2 from, Vector2 to)
    {
        for (var i = 0; i < Outline.Length; i++)
            if (Cross(from, to, Outline[i], Outline[(i + 1) % Outline.Length])) return false;
        foreach (var obstacle in Obstacles)
            if (Crosses(from, to, obstacle)) return false;
        return true;
    }

    /// <summary>Both ends of each line lie on different sides of the other one.</summary>
    static bool Cross(Vector2 a, Vector2 b, Vector2 c, Vector2 d) => Side(a, b, c) * Side(a, b, d) < 0 && Side(c, d, a) * Side(c, d, b) < 0;

    static float Side(Vector2 a, Vector2 b, Vector2 p) => (b.X - a.X) * (p.Y - a.Y) - (b.Y - a.Y) * (p.X - a.X);

    /// <summary>Whether a line has a part inside of a convex shape.</summary>
    static bool Crosses(Vector2 from, Vector2 to, Vector2[] shape)
    {
        var turn = MathF.Sign(Side(shape[0], shape[1], shape[2]));
        var (enter, leave) = (0f, 1f);
        for (var i = 0; i < shape.Length; i++)
        {
            var (a, b) = (shape[i], shape[(i + 1) % shape.Length]);
            var (start, end) = (Side(a, b, from) * turn, Side(a, b, to) * turn);
            if (start <= 0 && end <= 0) return false;
            if (start < 0) enter = MathF.Max(enter, start / (start - end));
            else if (end < 0) leave = MathF.Min(leave, start / (start - end));
        }
        return leave - enter > 1e-5f;
    }
}

/// <summary>A floor or slope over some of the ground.</summary>
[Authored]
public sealed class GroundLevel
{
    public Vector2[] Corners = [];

    /// <summary>At its first corner, and by how much it rises from there with x and z.</summary>
    public float Height;
    public Vector2 Slope;
}
