/*
 * Moves an object's local position along a cubic curve that starts where it stands. StartAction
 * makes a state; its Begin copies the curve and notes the start, and Update places the object for
 * a given progress. The state made by WqBezierTo first lets the base Begin run, then turns its
 * places into offsets, so one Update serves both.
 */
namespace WqKit;

/// <summary>Moves along a curve given in offsets. Whatever else moves the object meanwhile is kept and adds up.</summary>
public class WqBezierBy(float t, WqBezierConfig config) : WqFiniteTimeAction(t)
{
    public WqBezierConfig BezierConfig { get; set; } = config;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqBezierByState(this, target);

    public override WqFiniteTimeAction Reverse()
    {
        var (one, two, end) = BezierConfig;
        // Run backwards, the control points swap and all is measured from the old end: along X, 1,
        // 2 and 3 become -1, -2 and -3.
        return new WqBezierBy(Duration, new(two - end, one - end, -end));
    }
}

public class WqBezierByState(WqBezierBy action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    public WqBezierConfig BezierConfig { get; set; }
    public Vector3 StartPosition { get; set; }
    public Vector3 PreviousPosition { get; set; }

    protected internal override void Begin()
    {
        base.Begin();
        BezierConfig = action.BezierConfig;
        StartPosition = PreviousPosition = Target.Alive()?.LocalPosition ?? default;
    }

    public override void Update(float time)
    {
        if (Target == null) return;
        var (one, two, end) = BezierConfig;
        // What others added since the last update shifts the start: left at X 5 and found at 7,
        // the rest of the curve moves by 2.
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

public class WqBezierToState(WqBezierTo action, SceneObject? target) : WqBezierByState(action, target)
{
    protected internal override void Begin()
    {
        base.Begin();
        var (one, two, end) = BezierConfig;
        // Must follow the base call, which sets StartPosition.
        BezierConfig = new(one - StartPosition, two - StartPosition, end - StartPosition);
    }
}
