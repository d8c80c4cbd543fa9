using System.Numerics;

namespace Stage;

/// <summary>Walks its object over the <see cref="Ground"/>, around whatever stands there. It turns nobody: who walks also looks where it likes.</summary>
public sealed class GroundAgent : Component
{
    /// <summary>Units per second.</summary>
    public float Speed = 1;

    readonly List<Vector2> _way = [];
    int _next;

    public bool IsWalking => _next < _way.Count;

    /// <summary>Where it walks now, with its speed; zero when it has arrived.</summary>
    public Vector3 Velocity { get; private set; }

    /// <summary>What is left of the way.</summary>
    public float RemainingDistance
    {
        get
        {
            var (length, at) = (0f, Here);
            for (var i = _next; i < _way.Count; at = _way[i++]) length += Vector2.Distance(at, _way[i]);
            return length;
        }
    }

    Vector2 Here => new(Object.Position.X, Object.Position.Z);

    /// <summary>Sets out for a place. What stands in something is left on the shortest way, and a place that can't be reached is gone to straight.</summary>
    public void WalkTo(Vector3 place)
    {
        const float reach = 3;
        var to = new Vector2(place.X, place.Z);
        _way.Clear();
        _next = 0;
        if (Ground.Current is { } ground && ground.TryFindFree(Here, reach, out var from) && ground.TryFindFree(to, reach, out var free) && ground.FindWay(from, free, _way))
        {
            if (from != Here) _way.Insert(0, from);
            if (free == to) return;
        }
        _way.Add(to);
    }

    /// <summary>Is on its way so far already that only this much is left.</summary>
    public void LeapAhead(float left)
    {
        for (var over = RemainingDistance - left; over > 0;)
        {
            var distance = Vector2.Distance(Here, _way[_next]);
            var at = distance <= over ? _way[_next++] : Here + (_way[_next] - Here) / distance * over;
            Object.Position = new(at.X, Ground.Current?.HeightAt(at) ?? Object.Position.Y, at.Y);
            over -= distance;
        }
    }

    public void Stop()
    {
        _way.Clear();
        (_next, Velocity) = (0, Vector3.Zero);
    }

    protected override void OnDisable() => Stop();

    protected override void OnUpdate()
    {
        if (!IsWalking) return;
        var (from, at, left) = (Object.Position, Here, Speed * Clock.Delta);
        while (IsWalking && left > 0)
        {
            var distance = Vector2.Distance(at, _way[_next]);
            if (distance <= left) at = _way[_next++];
            else at += (_way[_next] - at) / distance * left;
            left -= distance;
        }
        Object.Position = new(at.X, Ground.Current?.HeightAt(at) ?? from.Y, at.Y);
        Velocity = IsWalking ? (Object.Position - from) / Clock.Delta : Vector3.Zero;
    }
}
