using System.Numerics;

namespace Stage;

/// <summary>A band that an object draws behind it as it moves. Widths and lengths are design pixels, on a canvas as in the world.</summary>
public sealed class Ribbon : Drawable
{
    /// <summary>Seconds until a piece of it is gone.</summary>
    public float Life = 0.4f;

    /// <summary>How wide it is at the object, and where it ends.</summary>
    public float StartWidth = 40, EndWidth;

    /// <summary>From the object to the end.</summary>
    public List<Color> Colors = [];

    /// <summary>Its upper edge lies on the left of the way; it is stretched over the whole length.</summary>
    public Picture? Picture;

    /// <summary>From 0, which covers what is behind, to 1, which only adds light to it.</summary>
    public float Glow;

    /// <summary>Whether it grows.</summary>
    [Runtime] public bool Emitting = true;

    /// <summary>Two places nearer to each other than this are one.</summary>
    const float Shortest = 3;

    readonly Strip _strip = new();
    Vector2[] _places = new Vector2[32];
    float[] _ages = new float[32];
    int _count;

    /// <summary>Forgets where the object was: after it was put somewhere else.</summary>
    public void Clear() => _count = 0;

    protected override void OnDisable() => Clear();

    protected override void OnLateUpdate()
    {
        var gone = 0;
        for (var i = 0; i < _count; i++)
            if ((_ages[i] += Clock.Delta) >= Life) gone = i + 1;
        // The oldest stand first. One that has just gone stays, so that the end glides instead of jumping.
        if (gone > 1) Forget(gone - 1);
        if (!Emitting || !Matrix4x4.Invert(SpaceAround, out var toSpace)) return;
        var place = Vector3.Transform(Object.World.Translation, toSpace);
        Follow(new(place.X, place.Y));
    }

    void Forget(int oldest)
    {
        _count -= oldest;
        Array.Copy(_places, oldest, _places, 0, _count);
        Array.Copy(_ages, oldest, _ages, 0, _count);
    }

    /// <summary>The newest place is always where the object is now.</summary>
    void Follow(Vector2 place)
    {
        if (_count < 2 || Vector2.DistanceSquared(_places[_count - 2], place) >= Shortest * Shortest)
        {
            if (_count == _places.Length)
            {
                Array.Resize(ref _places, _count * 2);
                Array.Resize(ref _ages, _count * 2);
            }
            _count++;
        }
        (_places[_count - 1], _ages[_count - 1]) = (place, 0);
    }

    protected override void Draw(DrawList list)
    {
        if (_count < 2 || Color.A <= 0) return;
        _strip.Clear();
        for (var i = _count - 1; i >= 0; i--)
        {
            var part = MathF.Min(_ages[i] / Life, 1);
            var place = _places[i];
            if (part >= 1 && i + 1 < _count)
            {
                var (newer, older) = (_ages[i + 1], _ages[i]);
                place = Vector2.Lerp(_places[i + 1], place, (Life - newer) / (older - newer));
            }
            var color = Colors.Count > 0 ? Color * Color.Along(Colors, part) : Color;
            _strip.Add(place, StartWidth + (EndWidth - StartWidth) * part, list.Pack(color, Glow));
        }
        _strip.Draw(list, SpaceAround, Picture ?? Picture.White);
    }
}
