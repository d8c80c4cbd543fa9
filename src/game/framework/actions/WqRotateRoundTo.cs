namespace WqKit;

/// <summary>
/// Circles about a point of the parent's space, facing away from it, and sweeps this angle from the one it starts at.
/// It runs by its own clock.
/// </summary>
public class WqRotateRoundTo(float duration, float radius, Vector3 center, float startAngle, float angleDuration) : WqFiniteTimeAction(duration)
{
    public float Radius { get; set; } = radius;
    public Vector3 Center { get; set; } = center;
    public float StartAngle { get; set; } = startAngle;

    /// <summary>The angle to sweep, in degrees.</summary>
    public float AngleDuration { get; set; } = angleDuration;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqRotateRoundToState(this, target);
    public override WqFiniteTimeAction Reverse() => throw new NotImplementedException();
}

public class WqRotateRoundToState(WqRotateRoundTo action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    readonly float _radius = action.Radius, _fromAngle = action.StartAngle, _toAngle = action.AngleDuration;
    readonly Vector3 _center = action.Center;
    OwnClock _clock;

    protected internal override void Begin()
    {
        base.Begin();
        _clock = new(Duration);
    }

    public override void Update(float time)
    {
        if (Target == null) return;
        Target.LocalPosition = PointAt(_center, _radius, _clock.Share * _toAngle + _fromAngle);
        Target.LocalRotation = AwayFrom(_center, Target.LocalPosition);
        _clock.Advance();
    }

    internal static Vector3 PointAt(Vector3 center, float radius, float degrees)
    {
        var angle = WqMathHelper.ToRadians(degrees);
        return new(center.X + radius * WqMathHelper.Cos(angle), center.Y + radius * WqMathHelper.Sin(angle), 0);
    }

    internal static Quaternion AwayFrom(Vector3 center, Vector3 place) =>
        Rotations.AboutZ(WqMathHelper.ToDegrees(MathF.Atan2(place.Y - center.Y, place.X - center.X)));
}
