using System.Numerics;

namespace Stage;

/// <summary>A component beside a trigger, told of the colliders that come into it. Triggers take no notice of each other.</summary>
public interface IContact
{
    bool Live { get; }
    void Entered(Collider other) { }

    /// <summary>In each step after the first.</summary>
    void Stays(Collider other) { }

    /// <summary>It went out, or was switched off or destroyed inside.</summary>
    void Left(Collider other) { }
}

/// <summary>Finds out which colliders are inside of which triggers, once a step, before <see cref="Component.OnPhysics"/>.</summary>
static class Contacts
{
    readonly record struct Pair(Collider Trigger, Collider Other);

    static List<Pair> _before = [], _now = [];
    static readonly HashSet<Pair> Known = [];

    public static void Step()
    {
        foreach (var trigger in Colliders.All)
        {
            if (!trigger.Trigger) continue;
            foreach (var other in Colliders.All)
                if (!other.Trigger && Touch(trigger, other)) _now.Add(new(trigger, other));
        }
        if (_before.Count == 0 && _now.Count == 0) return;
        // Those who are told may switch colliders, but only the next step sees it.
        foreach (var pair in _now) Tell(pair, Known.Add(pair) ? static (c, o) => c.Entered(o) : static (c, o) => c.Stays(o));
        foreach (var pair in _before)
            if (!_now.Contains(pair) && Known.Remove(pair)) Tell(pair, static (c, o) => c.Left(o));
        (_before, _now) = (_now, _before);
        _now.Clear();
    }

    static void Tell(Pair pair, Action<IContact, Collider> what)
    {
        if (pair.Trigger.Destroyed) return;
        var components = pair.Trigger.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not IContact { Live: true } contact) continue;
            try { what(contact, pair.Other); }
            catch (Exception e) { Log.Error($"{contact}", e); }
        }
    }

    /// <summary>
    /// Two boxes are apart when they are seen apart along one of their axes, or across two of them. A disc counts as its square.
    /// Flat things, as on a board, meet at whatever depth each of them is drawn.
    /// </summary>
    static bool Touch(Collider a, Collider b)
    {
        var way = b.Centre - a.Centre;
        var (halfA, halfB) = (a.Half, b.Half);
        if (halfA.Z == 0 && halfB.Z == 0)
        {
            var normal = Vector3.Transform(Vector3.UnitZ, a.Object.Rotation);
            way -= normal * Vector3.Dot(way, normal);
        }
        if (way.LengthSquared() > (halfA.Length() + halfB.Length()) * (halfA.Length() + halfB.Length())) return false;
        Span<Vector3> axes = stackalloc Vector3[6];
        Axes(a, axes[..3]);
        Axes(b, axes[3..]);
        foreach (var axis in axes)
            if (Apart(axis, axes)) return false;
        for (var i = 0; i < 3; i++)
            for (var j = 3; j < 6; j++)
                if (Apart(Vector3.Cross(axes[i], axes[j]), axes)) return false;
        return true;

        bool Apart(Vector3 along, Span<Vector3> all) =>
            MathF.Abs(Vector3.Dot(way, along)) > Reach(halfA, all[..3], along) + Reach(halfB, all[3..], along) + 1e-5f;
    }

    static void Axes(Collider collider, Span<Vector3> to)
    {
        var rotation = collider.Object.Rotation;
        to[0] = Vector3.Transform(Vector3.UnitX, rotation);
        to[1] = Vector3.Transform(Vector3.UnitY, rotation);
        to[2] = Vector3.Transform(Vector3.UnitZ, rotation);
    }

    static float Reach(Vector3 half, Span<Vector3> axes, Vector3 along) =>
        half.X * MathF.Abs(Vector3.Dot(axes[0], along)) + half.Y * MathF.Abs(Vector3.Dot(axes[1], along)) + half.Z * MathF.Abs(Vector3.Dot(axes[2], along));

    public static void Reset()
    {
        _before.Clear();
        _now.Clear();
        Known.Clear();
    }
}
