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

/// <summary>
/// Finds out which colliders are inside of which triggers, once a step, before <see cref="Component.OnPhysics"/>. Whatever the
/// shape, the box around it counts.
/// </summary>
static class Contacts
{
    readonly record struct Pair(Collider Trigger, Collider Other);

    static List<Pair> _before = [], _now = [];

    /// <summary>Who is inside, and the step that last found it there.</summary>
    static readonly Dictionary<Pair, long> Inside = [];

    public static void Step()
    {
        Find();
        // Those who are told may switch colliders, but only the next step sees it.
        foreach (var pair in _now)
        {
            var known = Inside.ContainsKey(pair);
            Inside[pair] = Clock.Frame;
            Tell(pair, known ? static (c, o) => c.Stays(o) : static (c, o) => c.Entered(o));
        }
        foreach (var pair in _before)
            if (Inside.TryGetValue(pair, out var step) && step != Clock.Frame)
            {
                Inside.Remove(pair);
                Tell(pair, static (c, o) => c.Left(o));
            }
        (_before, _now) = (_now, _before);
        _now.Clear();
    }

    static void Find()
    {
        Colliders.Follow();
        foreach (var trigger in Colliders.All)
        {
            if (!trigger.Trigger) continue;
            foreach (var other in Colliders.Around(trigger.Extent))
                if (!other.Trigger && trigger.Extent.Touches(other.Extent)) _now.Add(new(trigger, other));
        }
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

    public static void Reset()
    {
        _before.Clear();
        _now.Clear();
        Inside.Clear();
    }
}
