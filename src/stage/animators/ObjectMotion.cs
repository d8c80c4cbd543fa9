using System.Numerics;

namespace Stage;

/// <summary>
/// How a state moves one object, by curves over seconds. All is relative to how the object rests, so that a layout or code may
/// still place it: distances are added, in design pixels, and sizes and colours multiplied.
/// </summary>
[Authored]
public sealed class ObjectMotion
{
    /// <summary>What moves; the animator's own object if nothing is said.</summary>
    public SceneObject? Of;

    public Curve X = new(), Y = new();

    /// <summary>In degrees.</summary>
    public Curve Turn = new();

    public Curve Scale = new(), ScaleX = new(), ScaleY = new();

    /// <summary>Fades all below it, too, when the object has a <see cref="Group"/>.</summary>
    public Curve Alpha = new();

    /// <summary>Goes through these in one round.</summary>
    public List<Color> Colors = [];

    /// <summary>What changes from one moment to the next.</summary>
    public List<ObjectLook> Looks = [];

    internal float End
    {
        get
        {
            var end = Looks.Count > 0 ? Looks[^1].At : 0;
            foreach (var curve in (ReadOnlySpan<Curve>)[X, Y, Turn, Scale, ScaleX, ScaleY, Alpha]) end = MathF.Max(end, curve.End);
            return end;
        }
    }

    internal ObjectPose At(float time, float round)
    {
        var scale = Factor(Scale, time);
        var color = Colors.Count > 0 ? Color.Along(Colors, round > 0 ? time / round : 1) : Color.White;
        var (active, picture) = ((bool?)null, (Picture?)null);
        foreach (var look in Looks)
            if (look.At <= time) (active, picture) = (look.Active ?? active, look.Picture ?? picture);
        return new(new(X.Evaluate(time), Y.Evaluate(time)), Turn.Evaluate(time), new Vector2(Factor(ScaleX, time), Factor(ScaleY, time)) * scale,
            color.WithAlpha(color.A * Factor(Alpha, time)), active, picture);
    }

    static float Factor(Curve curve, float time) => curve.Any ? curve.Evaluate(time) : 1;
}

/// <summary>From this moment on an object is there or not, or shows another picture. What isn't given stays.</summary>
[Authored]
public sealed class ObjectLook
{
    public float At;
    public bool? Active;
    public Picture? Picture;
}

/// <summary>How far an object is from how it rests.</summary>
readonly record struct ObjectPose(Vector2 Way, float Turn, Vector2 Scale, Color Tint, bool? Active, Picture? Picture)
{
    public static readonly ObjectPose Rest = new(default, 0, Vector2.One, Color.White, null, null);

    public static ObjectPose Lerp(in ObjectPose a, in ObjectPose b, float t) =>
        new(Vector2.Lerp(a.Way, b.Way, t), a.Turn + (b.Turn - a.Turn) * t, Vector2.Lerp(a.Scale, b.Scale, t), Color.Lerp(a.Tint, b.Tint, t), b.Active, b.Picture);
}
