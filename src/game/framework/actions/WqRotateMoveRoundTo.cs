namespace WqKit;

/// <summary>
/// Circles about a point while the distance from it changes to the end radius, and at last swings back a little. The object
/// slowly turns away from the centre. It runs by its own clock.
/// </summary>
public class WqRotateMoveRoundTo(float duration, float radius, float radiusOri, Vector3 center, float startAngle, float angleDuration)
    : WqFiniteTimeAction(duration)
{
    public float Radius { get; set; } = radius;
    public float RadiusOri { get; set; } = radiusOri;
    public Vector3 Center { get; set; } = center;
    public float StartAngle { get; set; } = startAngle;

    /// <summary>The angle to sweep, in degrees.</summary>
    public float AngleDuration { get; set; } = angleDuration;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqRotateMoveRoundToState(this, target);
    public override WqFiniteTimeAction Reverse() => throw new NotImplementedException();
}

public class WqRotateMoveRoundToState(WqRotateMoveRoundTo action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    /// <summary>The share of the time in which the radius reaches its end, and how fast it swings back after that.</summary>
    const float Approach = 0.85f, SwingBack = 1.5f;

    /// <summary>Degrees that the object may turn in one step.</summary>
    const float TurnPerStep = 0.3f;

    readonly float _fromAngle = action.StartAngle, _toAngle = action.AngleDuration;
    readonly float _radiusDis = action.RadiusOri - action.Radius;
    readonly Vector3 _center = action.Center;
    float _radiusOri;
    OwnClock _clock;

    protected internal override void Begin()
    {
        base.Begin();
        (_radiusOri, _clock) = (action.RadiusOri, new(Duration));
    }

    public override void Update(float time)
    {
        if (Target == null) return;
        var share = _clock.Share;
        _radiusOri += _radiusDis * _clock.Passing * (share < Approach ? -1 / Approach : SwingBack);
        Target.LocalPosition = WqRotateRoundToState.PointAt(_center, _radiusOri, share * _toAngle + _fromAngle);
        Target.Rotation = TurnTowards(Target.LocalRotation, WqRotateRoundToState.AwayFrom(_center, Target.LocalPosition));
        _clock.Advance();
    }

    static Quaternion TurnTowards(Quaternion current, Quaternion wanted)
    {
        var dot = MathF.Min(MathF.Abs(Quaternion.Dot(current, wanted)), 1);
        if (dot > 0.999999f) return wanted;
        var angle = 2 * MathF.Acos(dot) * 57.29578f;
        return angle == 0 ? wanted : Quaternion.Slerp(current, wanted, MathF.Min(1, TurnPerStep / angle));
    }
}
