using System.Numerics;

namespace Stage;

/// <summary>Several particles at the same moment.</summary>
[Authored]
public sealed class Burst
{
    /// <summary>Seconds after the start.</summary>
    public float At;

    public Vector2 Count = new(1);
}

/// <summary>
/// A source of many small pictures: sparks, drops, petals. All lengths are design pixels, on a canvas as in the world, and where
/// a member holds two numbers each particle takes one between them. It begins when its object becomes active.
/// </summary>
/// <remarks>Where a particle is follows from its age alone and is worked out when somebody looks, so without a window it costs next to nothing.</remarks>
public sealed partial class Particles : Drawable
{
    // ---- when they come

    /// <summary>Seconds from the start for which new ones come, and before which none do.</summary>
    public float Duration = 1, Delay;

    /// <summary>Begins again and again.</summary>
    public bool Loop;

    /// <summary>Is in full swing from the first moment, as if it had always been there. For those that loop.</summary>
    public bool Prewarmed;

    /// <summary>New ones in a second.</summary>
    public float Rate;

    /// <summary>Leaves one behind each time the source has moved this far.</summary>
    public float Spacing;

    public List<Burst> Bursts = [];

    // ---- where they begin

    /// <summary>The rectangle, or the ellipse in it, over which they spread; without any size a point, without a height a line.</summary>
    public Vector2 Area;
    public bool Round;

    /// <summary>Only along the edge of the area.</summary>
    public bool Rim;

    /// <summary>They stay where they are when the source moves on, instead of moving with it.</summary>
    public bool StayBehind;

    // ---- how they fly

    public Vector2 Life = new(1);
    public Vector2 Speed;

    /// <summary>Which way, in degrees from the right. Those of one burst share the directions evenly.</summary>
    public Vector2 Direction = new(0, 360);

    /// <summary>Away from the middle of the area instead; with a negative speed towards it.</summary>
    public bool Outward;

    public Vector2 Gravity;

    /// <summary>The share of speed that the air takes in a second, roughly.</summary>
    public float Drag;

    /// <summary>Degrees in a second about the source, for those that move with it.</summary>
    public float Swirl;

    // ---- how they look

    /// <summary>One at random, or in turn so many in a second.</summary>
    public List<Picture> Pictures = [];
    public float PictureRate;

    /// <summary>How wide.</summary>
    public Vector2 Size = new(20);

    /// <summary>In degrees, at first and in a second. Those that fly ahead are turned from the way they go.</summary>
    public Vector2 Turn, Spin;
    public bool Ahead;

    /// <summary>Tumbles about its own length, so many times in a second, as paper does.</summary>
    public Vector2 Tumble;

    /// <summary>Each takes one of these colours.</summary>
    public List<Color> Tints = [];

    /// <summary>The colours through which each goes in its life.</summary>
    public List<Color> Colors = [];

    /// <summary>Factors over the life from 0 to 1.</summary>
    public Curve Sizes = new(), Alphas = new();

    /// <summary>From 0, which covers what is behind, to 1, which only adds light to it.</summary>
    public float Glow;

    /// <summary>Stretches them along the way they go, or were sent. The left and right border of a picture keep their length.</summary>
    public float Length = 1;

    /// <summary>Multiplies the size of new ones.</summary>
    public float StartSize = 1;

    // ---- playing

    /// <summary>Whether new ones come while it plays.</summary>
    [Runtime] public bool Emitting = true;

    /// <summary>No more are coming and the last has gone.</summary>
    public bool Stopped => !_playing && _count == 0;

    /// <summary>How many there are now.</summary>
    public int Count => _count;

    bool _playing;

    /// <summary>Seconds since the delay of this round began.</summary>
    float _time;

    /// <summary>The part of the next particle that is already due.</summary>
    float _due;

    /// <summary>Begins anew. What already flies ends its way.</summary>
    public void Play()
    {
        (_playing, _time, _due, _placed) = (true, 0, 0, false);
        if (!Prewarmed || !Loop) return;
        for (var left = Delay + Duration + Life.Y; left > 0; left -= 1 / 20f) Advance(1 / 20f);
    }

    /// <summary>No new ones; those that fly may end their way.</summary>
    public void Stop() => _playing = false;

    /// <summary>Removes all at once, and forgets where the source was. New ones may still come.</summary>
    public void Clear() => (_count, _placed) = (0, false);

    protected override void OnEnable() => Play();

    protected override void OnDisable()
    {
        Stop();
        Clear();
    }

    protected override void OnUpdate() => Advance(Clock.Delta);

    /// <summary>Lets time pass.</summary>
    public void Advance(float seconds)
    {
        if (seconds <= 0) return;
        Age(seconds);
        if (!_playing) return;
        FollowSource(seconds);
        var (from, end) = (_time, Delay + Duration);
        _time += seconds;
        Emit(from, MathF.Min(_time, end));
        if (_time < end) return;
        _playing = Loop;
        if (!Loop) return;
        _time -= Duration;
        Emit(Delay, _time);
    }

    /// <summary>Brings what is due between two moments of this round.</summary>
    void Emit(float from, float to)
    {
        from = MathF.Max(from, Delay);
        if (!Emitting || to <= from) return;
        foreach (var burst in Bursts)
        {
            var at = Delay + burst.At;
            if (at < from || at >= to) continue;
            // Shared out evenly, but not too evenly, and never twice from the same place.
            var (count, first) = ((int)(Pick(burst.Count) + 0.5f), Dice.NextSingle());
            for (var i = 0; i < count; i++) Add((first + i + 0.5f * Dice.NextSingle()) / count % 1, at);
        }
        var rate = Rate + (Spacing > 0 ? _sourceSpeed / Spacing : 0);
        if (rate <= 0) return;
        for (var at = from + (1 - _due) / rate; at <= to; at += 1 / rate) Add(Dice.NextSingle(), at);
        _due = (_due + (to - from) * rate) % 1;
    }
}
