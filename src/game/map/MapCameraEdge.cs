namespace Brisklume;

/// <summary>How far the camera goes along one side of its picture: where it comes to rest, and how far beyond that it gives way to a hand.</summary>
readonly record struct MapCameraEdge(float Low, float High, float Give)
{
    /// <summary>How much of its full push the soft edge gains in a step, so that nothing jerks.</summary>
    const float Attack = 0.25f;

    /// <summary>The part of the soft edge that a hand gets through. Pulling on makes the way back no longer.</summary>
    const float Reach = 0.9f;

    /// <summary>A view that is wider than the map stands in its middle.</summary>
    public static MapCameraEdge Between(float min, float max, float give)
    {
        if (min > max) min = max = (min + max) / 2;
        give = MathF.Min(give, (max - min) / 2);
        return new(min + give, max - give, give);
    }

    public float Rest(float at) => Math.Clamp(at, Low, High);
    public float Fix(float at) => Math.Clamp(at, Low - Give, High + Give);

    /// <summary>Nothing but a hand brings it farther out than it is.</summary>
    public float Move(float at, float by) => Math.Clamp(at + by, MathF.Min(at, Low), MathF.Max(at, High));

    /// <summary>Follows a hand: exactly, and beyond the edge ever less. The same way back leads to the same place.</summary>
    public float Pull(float at, float by)
    {
        if (Give <= 0) return Low;
        var beyond = at - Rest(at);
        var hand = Rest(at) - MathF.Sign(beyond) * Give * MathF.Log(1 - MathF.Min(MathF.Abs(beyond) / Give, Reach)) + by;
        beyond = hand - Rest(hand);
        return Rest(hand) + MathF.Sign(beyond) * Give * (1 - MathF.Exp(-MathF.Abs(beyond) / Give));
    }

    /// <summary>Nobody holds it: it glides on until it rests, and comes back from beyond the edge.</summary>
    /// <param name="pushTime">Seconds in which it crosses the whole soft edge.</param>
    public float Glide(float at, ref float speed, float brake, float pushTime, float time)
    {
        var beyond = at - Rest(at);
        if (beyond == 0)
        {
            speed = MathF.Sign(speed) * MathF.Max(MathF.Abs(speed) - brake * time, 0);
            return Fix(at + speed * time);
        }
        var push = 2 * MathF.Sqrt(Give * MathF.Abs(beyond)) / pushTime;
        speed += (-MathF.Sign(beyond) * push - speed) * Attack;
        var next = Fix(at + speed * time);
        if (MathF.Sign(next - Rest(at)) == MathF.Sign(beyond)) return next;
        speed = 0;
        return Rest(at);
    }

    /// <summary>Driven by a key it gets faster softly, and slows down before the edge.</summary>
    public float Drive(float at, ref float speed, float wanted, float time)
    {
        const float gain = 0.15f, slowing = 8;
        var room = MathF.Max(wanted > 0 ? High - at : at - Low, 0) * slowing;
        speed = Math.Clamp(float.Lerp(speed, wanted, gain), -room, room);
        return at + speed * time;
    }
}
