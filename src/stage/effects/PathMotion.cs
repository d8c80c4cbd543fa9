using System.Numerics;

namespace Stage;

/// <summary>A way that is drawn once and flown to many places. Only its shape counts, not where or how long it was drawn.</summary>
[Authored]
public sealed class DrawnPath
{
    public string Name = "";

    /// <summary>It leads smoothly through these, from the first to the last.</summary>
    public List<Vector2> Points = [];
}

/// <summary>Lends its paths to every <see cref="PathMotion"/> for as long as it is there.</summary>
public sealed class DrawnPaths : Component
{
    static readonly List<DrawnPaths> All = [];

    public List<DrawnPath> Paths = [];

    protected override void OnEnable() => All.Add(this);
    protected override void OnDisable() => All.Remove(this);

    internal static DrawnPath? Find(string name)
    {
        foreach (var lender in All)
            if (lender.Paths.Find(p => p.Name == name) is { Points.Count: > 1 } found) return found;
        return null;
    }
}

/// <summary>
/// Moves its object along a named path, turned and stretched so that it ends exactly at the target. An unknown path leads there
/// straight.
/// </summary>
public sealed class PathMotion : Component
{
    public string Path = "";

    /// <summary>Where it ends, seen from where it begins, in the parent's space.</summary>
    public Vector3 To;

    /// <summary>Swings out to the other side.</summary>
    public bool Mirrored;

    /// <summary>Seconds for all of it.</summary>
    public float Time = 1;

    /// <summary>How far along it is, from 0 to 1 over time from 0 to 1; without keys evenly.</summary>
    public Curve Pace = new();

    /// <summary>Begins by itself.</summary>
    public bool AutoStart = true;

    public bool Playing { get; private set; }

    /// <summary>The path as it lies, and how far along it each point is.</summary>
    readonly List<(Vector2 Place, float Way)> _way = [];
    Vector3 _from;
    float _time;

    protected override void OnStart()
    {
        if (AutoStart && !Playing) Play();
    }

    /// <summary>Begins from where the object is now.</summary>
    public void Play()
    {
        (_from, _time, Playing) = (Object.LocalPosition, 0, true);
        _way.Clear();
        _way.Add(default);
        if (DrawnPaths.Find(Path) is { } path) Lay(path.Points);
        Add(new(To.X, To.Y));
    }

    /// <summary>Turns and stretches the path onto the way to the target.</summary>
    void Lay(List<Vector2> points)
    {
        const int steps = 12;
        var drawn = Number(points[^1] - points[0]);
        if (drawn == Complex.Zero) return;
        for (var i = 0; i < (points.Count - 1) * steps; i++)
        {
            var part = Number(Smooth(points, i / steps, i % steps / (float)steps) - points[0]) / drawn;
            if (Mirrored) part = Complex.Conjugate(part);
            part *= Number(new(To.X, To.Y));
            Add(new((float)part.Real, (float)part.Imaginary));
        }

        // Multiplying these numbers turns and stretches.
        static Complex Number(Vector2 v) => new(v.X, v.Y);
    }

    void Add(Vector2 place)
    {
        var (last, way) = _way[^1];
        if (place != last) _way.Add((place, way + Vector2.Distance(last, place)));
    }

    /// <summary>Between a point and the next, on a line that passes through all without a corner.</summary>
    static Vector2 Smooth(List<Vector2> points, int i, float t)
    {
        var (b, c) = (points[i], points[i + 1]);
        var a = i > 0 ? points[i - 1] : 2 * b - c;
        var d = i + 2 < points.Count ? points[i + 2] : 2 * c - b;
        return b + t / 2 * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
    }

    protected override void OnUpdate()
    {
        if (!Playing) return;
        _time += Clock.Delta;
        var part = Time > 0 ? MathF.Min(_time / Time, 1) : 1;
        Playing = part < 1;
        if (Playing && Pace.Any) part = Pace.Evaluate(part);
        Object.LocalPosition = _from + new Vector3(At(part), To.Z * part);
    }

    Vector2 At(float part)
    {
        var way = part * _way[^1].Way;
        var next = 1;
        while (next < _way.Count - 1 && _way[next].Way < way) next++;
        if (next == _way.Count) return Vector2.Zero;
        var (from, to) = (_way[next - 1], _way[next]);
        return Vector2.Lerp(from.Place, to.Place, (way - from.Way) / (to.Way - from.Way));
    }
}
