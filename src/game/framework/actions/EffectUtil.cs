namespace WqKit;

/// <summary>
/// Where a flight may bend: how many degrees its control point turns away from the straight line (the maximum excluded), and
/// how far from the start it lies, as a share of the distance; below 0 it lies behind the start.
/// </summary>
public record struct BesizeControlConfig(int MinAngle, int MaxAngle, float MinDistRatio, float MaxDistRatio);

/// <summary>
/// Ready-made actions for effects that come up again and again. Their sizes are factors of the object's size as they are built. Their chance
/// is their own, so that a game plays the same whether anybody sees it or not.
/// </summary>
public static class EffectUtil
{
    /// <summary>A size to reach, as factors of the object's own, and the seconds that it takes.</summary>
    readonly record struct Squash(float Seconds, float X, float Y);

    static readonly Squash[] JellyPop =
        [new(0.2f, 1.1f, 1.05f), new(0.0833f, 0.95f, 0.85f), new(0.0833f, 1, 1.05f), new(0.125f, 0.95f, 0.95f), new(0.167f, 1, 1)];

    static readonly Squash[] Jelly =
        [new(0.2f, 1.03f, 1), new(0.0833f, 0.97f, 0.87f), new(0.0833f, 1, 1.03f), new(0.125f, 0.97f, 0.97f), new(0.167f, 1, 1)];

    static readonly Squash[] Notice =
    [
        new(0.36666667f, 1.0449501f, 0.95163697f), new(0.36666667f, 1, 1), new(0.4f, 1.0449501f, 0.95163697f), new(0.36666667f, 1, 1),
        new(0.2f, 1.0910101f, 0.88392866f), new(0.23333333f, 0.8890122f, 1.0892857f), new(0.16666667f, 1.1764706f, 0.79985124f),
        new(0.16666667f, 0.92119867f, 1.0721728f), new(0.2f, 1.0443951f, 0.93526787f), new(0.13333334f, 1, 1),
    ];

    static WqFiniteTimeAction[] Wobble(Vector3 scale, Squash[] steps, float timeScale = 1) =>
        Array.ConvertAll(steps, s => (WqFiniteTimeAction)new WqScaleTo(s.Seconds * timeScale, scale.X * s.X, scale.Y * s.Y, 1));

    static WqSequence Wobble(Vector3 scale, Squash[] steps, float timeScale, float delay, WqFiniteTimeAction? endAction) =>
        new([new WqDelayTime(delay), .. Wobble(scale, steps, timeScale), .. endAction == null ? Array.Empty<WqFiniteTimeAction>() : [endAction]]);

    /// <summary>Pops in from nothing. The object vanishes at once.</summary>
    public static WqSequence CreateJellyPopAction(SceneObject o, float delay, WqFiniteTimeAction? endAction = null)
    {
        var scale = o.LocalScale;
        o.LocalScale = Vector3.Zero;
        return Wobble(scale, JellyPop, 1, delay, endAction);
    }

    public static WqSequence CreateJellyAction(SceneObject o, float delay, float timeScale = 1, WqFiniteTimeAction? endAction = null) =>
        Wobble(o.LocalScale, Jelly, timeScale, delay, endAction);

    public static WqSequence CreateJellyPopOutAction(SceneObject o, float delay) => PopOut(delay, 0.1f);
    public static WqSequence CreateJellySlowPopOutAction(SceneObject o, float delay) => PopOut(delay, 0.3f);

    static WqSequence PopOut(float delay, float duration) => new(new WqDelayTime(delay), new WqScaleTo(duration, 0.1f, 0, 0));

    /// <summary>Swells one way and then the other, for ever.</summary>
    public static WqRepeatForever CreateBreatheEffect(SceneObject o, float scale1, float scale2, float duration)
    {
        var (x, y, z) = (o.LocalScale.X, o.LocalScale.Y, o.LocalScale.Z);
        return new(new WqScaleTo(duration, x * scale1, y * scale2, z), new WqScaleTo(duration, x * scale2, y * scale1, z));
    }

    /// <summary>Wobbles for ever, to be noticed.</summary>
    public static WqRepeatForever CreateNoticeAction(SceneObject o) => new(Wobble(o.LocalScale, Notice));

    // ---- flights

    /// <summary>Draws a control point on the left or right side of the way; both points are the same.</summary>
    public static void BesizeControlPos(Vector3 start, Vector3 end, BesizeControlConfig config, out Vector3 control1, out Vector3 control2, bool left)
    {
        var way = new Vector2(end.X - start.X, end.Y - start.Y);
        var turn = Rng.OfLooks.Next(config.MinAngle, config.MaxAngle);
        var ratio = config.MinDistRatio + Rng.OfLooks.NextSingle() * (config.MaxDistRatio - config.MinDistRatio);
        var straight = (int)WqMathHelper.ToDegrees(MathF.Atan2(way.Y, way.X));
        var angle = WqMathHelper.ToRadians(left ? straight + turn : straight - turn);
        var distance = way.Length() * Math.Clamp(ratio, -1, 1);
        control1 = control2 = new(start.X + distance * MathF.Cos(angle), start.Y + distance * MathF.Sin(angle), 0);
    }

    public static WqBezierTo CreateBesizeAction(SceneObject transform, Vector3 start, Vector3 end, float time, BesizeControlConfig config)
    {
        BesizeControlPos(start, end, config, out var control, out _, RandomSide());
        return Flight(transform, time, control, control, end);
    }

    /// <summary>A flight between places of the world for an object under this transform; both control points lie on the same side.</summary>
    public static WqBezierTo CreateBesizeAction(SceneObject transform, Vector3 start, Vector3 end, float time, BesizeControlConfig config1, BesizeControlConfig config2)
    {
        var left = RandomSide();
        BesizeControlPos(start, end, config1, out var control1, out _, left);
        BesizeControlPos(start, end, config2, out _, out var control2, left);
        return Flight(transform, time, control1, control2, end);
    }

    static bool RandomSide() => Rng.OfLooks.Next(2) > 0;

    static WqBezierTo Flight(SceneObject transform, float time, Vector3 control1, Vector3 control2, Vector3 end)
    {
        return new(time, new(Local(control1), Local(control2), Local(end)));
        Vector3 Local(Vector3 world) => transform.ToLocal(world) with { Z = 0 };
    }
}
