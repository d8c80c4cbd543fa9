namespace WqKit;

/// <summary>Moves along a curve given in offsets. Whatever else moves the object meanwhile is kept and adds up.</summary>
public class WqBezierBy(float t, WqBezierConfig config) : WqFiniteTimeAction(t)
{
    public WqBezierConfig BezierConfig { get; set; } = config;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqBezierByState(this, target);

    public override WqFiniteTimeAction Reverse()
    {
        var (one, two, end) = BezierConfig;
        return new WqBezierBy(Duration, new(two - end, one - end, -end));
    }
}

public class WqBezierByState : WqFiniteTimeActionState
{
    public WqBezierConfig BezierConfig { get; set; }
    public Vector3 StartPosition { get; set; }
    public Vector3 PreviousPosition { get; set; }

    public WqBezierByState(WqBezierBy action, SceneObject? target) : base(action, target)
    {
        BezierConfig = action.BezierConfig;
        StartPosition = PreviousPosition = target.Alive()?.LocalPosition ?? default;
    }

    public override void Update(float time)
    {
        if (Target == null) return;
        var (one, two, end) = BezierConfig;
        StartPosition += Target.LocalPosition - PreviousPosition;
        Target.LocalPosition = PreviousPosition = StartPosition + new Vector3(
            WqSplineMath.CubicBezier(0, one.X, two.X, end.X, time),
            WqSplineMath.CubicBezier(0, one.Y, two.Y, end.Y, time),
            WqSplineMath.CubicBezier(0, one.Z, two.Z, end.Z, time));
    }
}

/// <summary>The same with the places themselves, in the parent's space.</summary>
public class WqBezierTo(float t, WqBezierConfig c) : WqBezierBy(t, c)
{
    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqBezierToState(this, target);
}

public class WqBezierToState : WqBezierByState
{
    public WqBezierToState(WqBezierTo action, SceneObject? target) : base(action, target)
    {
        var (one, two, end) = BezierConfig;
        BezierConfig = new(one - StartPosition, two - StartPosition, end - StartPosition);
    }
}
