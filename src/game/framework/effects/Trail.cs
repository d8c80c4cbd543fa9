using System.Collections;

namespace WqKit;

/// <summary>Where a trail may bend.</summary>
public sealed record TrailConfig(int MinAngle, int MaxAngle, float MinDistRatio, float MaxDistRatio);

/// <summary>Carries its object from one point to another on a bow, and turns a child the way it goes.</summary>
public sealed class Trail : Component
{
    const float ShowTime = 0.6f;

    /// <summary>How far the bow leaves the straight line at its middle.</summary>
    static readonly Vector3 Bend = Vector3.UnitY;

    /// <summary>The child.</summary>
    public SceneObject? trail;

    Vector3 _lastPos, _curPos;

    public static void CreateRender(SceneObject? parent, Vector3 start, Vector3 end, SceneObject o) => CreateRender(parent, start, end, 0, ShowTime, null, o);

    public static void CreateRender(SceneObject? parent, Vector3 start, Vector3 end, float delayTime, float showTime, TrailConfig? config, SceneObject o)
    {
        o.LocalPosition = start;
        o.SetParent(parent, keepWorld: false);
        o.GetOrAdd<Trail>().RunTo(start, end, delayTime, showTime, config);
    }

    /// <summary>Begins after a delay. At the end the object goes.</summary>
    public void RunTo(Vector3 start, Vector3 end, float delayTime, float showTime, TrailConfig? config = null)
    {
        StartRoutine(CurveAction(start, end, delayTime, showTime));
        Object.Destroy(delayTime + showTime);
    }

    IEnumerator CurveAction(Vector3 start, Vector3 end, float delayTime, float showTime)
    {
        yield return Wait.Seconds(delayTime);
        for (var began = Clock.Time; Clock.Time < began + showTime;)
        {
            var part = Math.Clamp((float)(Clock.Time - began) / showTime, 0, 1);
            Object.LocalPosition = interpolatePoint(start, end, part) + Bend * MathF.Sin(MathF.PI * part);
            yield return null;
        }
    }

    public static Vector3 interpolatePoint(Vector3 start, Vector3 end, float ratio) => start + (end - start) * ratio;

    protected override void OnUpdate()
    {
        if (trail == null) return;
        _curPos = trail.LocalPosition;
        var way = _curPos - _lastPos;
        if (way.LengthSquared() >= 1e-10f) trail.LocalAngles = new(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
        _lastPos = _curPos;
    }
}
