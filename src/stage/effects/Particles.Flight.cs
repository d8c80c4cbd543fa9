using System.Numerics;

namespace Stage;

public sealed partial class Particles
{
    struct Particle
    {
        public Vector2 Start, Velocity;
        public float Age, Life, Size, Turn, Spin, Tumble, Heading;
        public int Look;
        public Color Tint;
    }

    /// <summary>Where the source is in the space of the particles: its place, and what a step to its right is there.</summary>
    readonly record struct Source(Vector2 Place, Vector2 Right)
    {
        public float Scale => Right.Length();
        public Vector2 Turned(Vector2 v) => new(v.X * Right.X - v.Y * Right.Y, v.X * Right.Y + v.Y * Right.X);
    }

    /// <summary>Their own, so that a game played with the same seed stays the same whatever its effects look like.</summary>
    static Random Dice = new(1);

    internal static void Reset() => Dice = new(1);

    Particle[] _all = [];
    int _count;
    Source _source, _sourceBefore;
    float _sourceSpeed, _step;
    bool _placed;

    static float Pick(Vector2 range) => range.X + (range.Y - range.X) * Dice.NextSingle();

    static float AngleOf(Vector2 v) => MathF.Atan2(v.Y, v.X);

    /// <summary>Those that don't stay behind live in the space of their source, in design pixels as well.</summary>
    Matrix4x4 Space => StayBehind ? SpaceAround : Matrix4x4.CreateScale(Pixel) * Object.World;

    void FollowSource(float seconds)
    {
        var now = new Source(default, Vector2.UnitX);
        if (StayBehind && Matrix4x4.Invert(SpaceAround, out var toSpace))
        {
            toSpace = Object.World * toSpace;
            now = new(new(toSpace.M41, toSpace.M42), new Vector2(toSpace.M11, toSpace.M12) * Pixel);
        }
        _sourceBefore = _placed ? _source : now;
        (_source, _placed, _step) = (now, true, seconds);
        _sourceSpeed = Vector2.Distance(now.Place, _sourceBefore.Place) / seconds;
    }

    /// <summary>A new one, born at a moment of this round that may lie a little back: a fast source leaves no gaps.</summary>
    void Add(float share, float born)
    {
        var (age, life) = (MathF.Max(0, _time - born), Pick(Life));
        if (age >= life) return;
        if (_count == _all.Length) Array.Resize(ref _all, Math.Max(16, _count * 2));
        var place = PlaceInArea(share);
        var heading = Outward && place != default ? AngleOf(place) : (Direction.X + (Direction.Y - Direction.X) * share) * MathF.PI / 180;
        _all[_count++] = new()
        {
            Start = Vector2.Lerp(_source.Place, _sourceBefore.Place, MathF.Min(age / _step, 1)) + _source.Turned(place),
            Velocity = _source.Turned(Turned(new(Pick(Speed), 0), heading)),
            Heading = heading + AngleOf(_source.Right),
            Age = age,
            Life = life,
            Size = Pick(Size) * StartSize * _source.Scale,
            Turn = Pick(Turn) * MathF.PI / 180,
            Spin = Pick(Spin) * MathF.PI / 180,
            Tumble = Pick(Tumble) * 2 * MathF.PI,
            Look = Dice.Next(Math.Max(1, Pictures.Count)),
            Tint = Tints.Count > 0 ? Tints[Dice.Next(Tints.Count)] : Color.White,
        };
    }

    Vector2 PlaceInArea(float share)
    {
        if (Area == default) return default;
        if (Round) return Turned(Vector2.UnitX, share * 2 * MathF.PI) * Area / 2 * (Rim ? 1 : MathF.Sqrt(Dice.NextSingle()));
        if (!Rim) return new((share - 0.5f) * Area.X, (Dice.NextSingle() - 0.5f) * Area.Y);
        // Along the edge, from the lower left to the right and around.
        var way = share * 2 * (Area.X + Area.Y);
        var (along, other) = way < Area.X + Area.Y ? (way, 1) : (way - Area.X - Area.Y, -1);
        var corner = -Area / 2 * other;
        return corner + other * (along < Area.X ? new Vector2(along, 0) : new(Area.X, along - Area.X));
    }

    /// <summary>All grow older. The order of the living stays, or they would jump before each other.</summary>
    void Age(float seconds)
    {
        var kept = 0;
        for (var i = 0; i < _count; i++)
        {
            ref var p = ref _all[i];
            p.Age += seconds;
            if (p.Age >= p.Life) continue;
            if (kept != i) _all[kept] = p;
            kept++;
        }
        _count = kept;
    }

    /// <summary>Where a particle has come to since it began, and how fast it is.</summary>
    (Vector2 Way, Vector2 Velocity) Flown(in Particle p, Vector2 gravity)
    {
        if (Drag <= 0) return (p.Velocity * p.Age + gravity * (p.Age * p.Age / 2), p.Velocity + gravity * p.Age);
        var left = MathF.Exp(-Drag * p.Age);
        var path = (1 - left) / Drag;
        return (p.Velocity * path + gravity * ((p.Age - path) / Drag), p.Velocity * left + gravity * path);
    }

    protected override void Draw(DrawList list)
    {
        if (_count == 0 || Pictures.Count == 0 || Color.A <= 0) return;
        var space = Space;
        var gravity = GravityIn(space);
        var (right, up) = (new Vector3(space.M11, space.M12, space.M13), new Vector3(space.M21, space.M22, space.M23));
        for (var i = 0; i < _count; i++)
        {
            ref readonly var p = ref _all[i];
            var part = p.Age / p.Life;
            var color = ColorAt(p, part);
            if (color.A <= 0) continue;

            var (way, velocity) = Flown(p, gravity);
            var at = p.Start + way;
            if (Swirl != 0) at = Turned(at, Swirl * MathF.PI / 180 * p.Age);
            var picture = Pictures[(p.Look + (int)(p.Age * PictureRate)) % Pictures.Count];
            var scale = p.Size / picture.Size.X * (Sizes.Any ? Sizes.Evaluate(part) : 1);

            var (place, packed) = (space.Translation + right * at.X + up * at.Y, list.Pack(color, Glow));
            var ends = Ahead && Length > 1 && picture.Border.X + picture.Border.Z > 0;
            var (across, upright) = Axes(p, velocity, scale, ends ? 1 : Length);
            var (along, aside) = (right * across.X + up * across.Y, right * upright.X + up * upright.Y);
            if (ends) list.AddLong(picture, place, along, aside, packed, Length);
            else list.Add(picture, place, along, aside, packed);
        }
    }

    /// <summary>Where a pixel of the picture leads to the right and upwards. It is turned and tumbles; then all of it is stretched along its way.</summary>
    (Vector2 Across, Vector2 Upright) Axes(in Particle p, Vector2 velocity, float scale, float length)
    {
        var (sin, cos) = MathF.SinCos(p.Turn + p.Spin * p.Age);
        var flat = p.Tumble == 0 ? 1 : MathF.Cos(p.Tumble * p.Age + p.Heading);
        var (across, upright) = (new Vector2(cos, sin) * scale, new Vector2(-sin, cos) * (scale * flat));
        if (!Ahead) return (across, upright);
        var heading = velocity.LengthSquared() > 1 ? AngleOf(velocity) : p.Heading;
        return (Turned(across with { X = across.X * length }, heading), Turned(upright with { X = upright.X * length }, heading));
    }

    /// <summary>Gravity pulls down the screen, however the source is turned.</summary>
    Vector2 GravityIn(in Matrix4x4 space)
    {
        if (StayBehind || Gravity == default) return Gravity * _source.Scale;
        return Turned(Gravity, -AngleOf(new(space.M11, space.M12)));
    }

    static Vector2 Turned(Vector2 v, float radians)
    {
        var (sin, cos) = MathF.SinCos(radians);
        return new(v.X * cos - v.Y * sin, v.X * sin + v.Y * cos);
    }

    Color ColorAt(in Particle p, float part)
    {
        var color = Color * p.Tint;
        if (Colors.Count > 0) color *= Color.Along(Colors, part);
        return Alphas.Any ? color.WithAlpha(color.A * Alphas.Evaluate(part)) : color;
    }
}
