/*
 * Draws scoops at their resting places plus an offset that is worked out anew in each update. Show
 * colours them and must come first, as it records those places; Drop then starts a fall that
 * OnUpdate carries on until the scoop lands and shakes the cone. Callers watch IsFalling for the
 * end.
 */
namespace Brisklume;

/// <summary>A cone with its scoops on a canvas. The taller it is, the more it sways.</summary>
public sealed class IceCreamCone : Component
{
    const float Sway = 7, Beat = 1.9f, Gravity = 5200, Fall = 620, Kick = 13, Calm = 2.4f;

    /// <summary>From the lowest one.</summary>
    public Image[] scoops = [];

    /// <summary>Of those that are still to come.</summary>
    public Color toCome = Color.Clear;

    /// <summary>
    /// Recorded only once, because Move overwrites the positions and a later reading would include
    /// the sway.
    /// </summary>
    Vector2[]? _places;
    int _falling = -1;
    float _height, _speed, _shake;

    public bool IsFalling => _falling >= 0;

    public void Show(int count)
    {
        _places ??= [.. scoops.Select(static scoop => scoop.Object.Rect!.At)];
        for (var i = 0; i < scoops.Length; i++) scoops[i].Color = i < count ? Color.White : toCome;
        Move();
    }

    /// <summary>One more comes from above.</summary>
    public void Drop(int scoop) => (_falling, _height, _speed) = (scoop - 1, Fall, 0);

    protected override void OnUpdate()
    {
        // The floor matters for a frame longer than 1 / Calm, about 0.42 seconds, which would turn
        // the shake negative.
        _shake = MathF.Max(0, _shake - Calm * _shake * Clock.Delta);
        if (IsFalling)
        {
            _speed += Gravity * Clock.Delta;
            _height -= _speed * Clock.Delta;
            scoops[_falling].Color = Color.White;
            // Landing sets the shake to 1, which at first doubles the sway.
            if (_height <= 0) (_falling, _height, _shake) = (-1, 0, 1);
        }
        Move();
    }

    void Move()
    {
        if (_places == null) return;
        var (side, down) = (MathF.Sin((float)Clock.Time * Beat) * Sway * (1 + _shake), MathF.Max(0, MathF.Sin(_shake * 20)) * _shake * Kick);
        for (var i = 0; i < scoops.Length; i++)
        {
            // Squaring bends the cone instead of tilting it: halfway up, a scoop gets a quarter of
            // the top one's sway.
            var high = (i + 1f) / scoops.Length;
            scoops[i].Object.Rect!.At = _places[i] + new Vector2(side * high * high, i == _falling ? _height : -down * high);
        }
    }
}
