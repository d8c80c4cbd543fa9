namespace WqKit;

/// <summary>A beam that grows from its object to a target within some time, and then stays. It follows what it is aimed at.</summary>
public sealed class LaserRay : Component
{
    /// <summary>How far a beam reaches for each 1 of its length, in its own space.</summary>
    const float Reach = 0.6f / 1.12f;

    [Runtime] public Particles? render;

    /// <summary>Seconds until it has its full length.</summary>
    [Runtime] public float showTime;
    [Runtime] public float passTime;

    /// <summary>The full length.</summary>
    [Runtime] public float distance;
    [Runtime] public SceneObject? target;

    /// <summary>From 0 to 1 while it grows, and on from there.</summary>
    public float Progress { get => passTime / showTime; set => passTime = showTime * value; }

    /// <summary>Aims an object with a beam below it.</summary>
    /// <param name="end">Seen from the start.</param>
    public static SceneObject CreateRender(SceneObject? parent, Vector3 start, Vector3 end, float showTime, SceneObject o, SceneObject? target)
    {
        (o.LocalPosition, o.LocalAngles) = (start, new(0, 0, Towards(end)));
        o.SetParent(parent, keepWorld: false);
        var ray = o.GetOrAdd<LaserRay>();
        ray.RunTo(o.GetInChildren<Particles>(), showTime, LengthTo(end));
        ray.target = target;
        return o;
    }

    public void RunTo(Particles? render, float showTime, float distance)
    {
        (this.render, this.showTime, this.distance, passTime) = (render, showTime, distance, 0);
        if (render != null) render.Length = 0;
    }

    public void setTarget(SceneObject? o) => target = o;

    /// <summary>Degrees to turn what points upwards.</summary>
    public static float Towards(Vector3 way) => way.X == 0 && way.Y == 0 ? 0 : MathF.Atan2(-way.X, way.Y) * 180 / MathF.PI;

    static float LengthTo(Vector3 way) => new Vector2(way.X, way.Y).Length() / Reach;

    protected override void OnUpdate()
    {
        if (render == null) return;
        if (target != null)
        {
            var way = (Object.Parent?.ToLocal(target.Position) ?? target.Position) - Object.LocalPosition;
            Object.LocalAngles = new(0, 0, Towards(way));
            distance = LengthTo(way);
        }
        passTime += Clock.Delta;
        render.Length = MathF.Min(Progress, 1) * distance;
    }
}
