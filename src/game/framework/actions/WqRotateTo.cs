/*
 * Blends an object's rotation from the one it has at Begin to a fixed goal. Angles are turned into
 * a quaternion when the action is made, so whole turns are lost; WqRotateBy or WqRotateToTest can
 * make those.
 */
namespace WqKit;

/// <summary>Turns to a rotation, the shorter way round.</summary>
public class WqRotateTo(float duration, Quaternion toQuater) : WqFiniteTimeAction(duration)
{
    public Quaternion TargetQuaternion { get; set; } = toQuater;

    public WqRotateTo(float duration, Vector3 toAngle) : this(duration, Rotations.FromAngles(toAngle)) { }
    public WqRotateTo(float duration, float x, float y, float z) : this(duration, new Vector3(x, y, z)) { }

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqRotateToState(this, target);
    public override WqFiniteTimeAction Reverse() => throw new NotImplementedException();
}

public class WqRotateToState(WqRotateTo action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    readonly Quaternion _toAngle = action.TargetQuaternion;
    Quaternion _fromAngle;

    protected internal override void Begin()
    {
        base.Begin();
        // Read anew at each Begin: when repeated, it finds the object already at the goal and
        // stands still, unless something turned it away. The default is not written, as Update
        // skips a missing target.
        _fromAngle = Target.Alive()?.LocalRotation ?? default;
    }

    public override void Update(float time)
    {
        // The clamp holds the goal when an ease goes beyond 1.
        if (Target != null) Target.LocalRotation = Quaternion.Lerp(_fromAngle, _toAngle, Math.Clamp(time, 0, 1));
    }
}
