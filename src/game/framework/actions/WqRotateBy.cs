/*
 * Turns an object by adding a share of three angles to those it had at Begin. Each Update starts
 * again from these stored angles and not from the last step, so rounding does not pile up, but
 * turns made by others meanwhile are overwritten. Reverse negates the angles.
 */
namespace WqKit;

/// <summary>Turns by these angles, in degrees about each axis.</summary>
public class WqRotateBy(float duration, float deltaAngleX, float deltaAngleY, float deltaAngleZ) : WqFiniteTimeAction(duration)
{
    public float AngleX { get; set; } = deltaAngleX;
    public float AngleY { get; set; } = deltaAngleY;
    public float AngleZ { get; set; } = deltaAngleZ;

    /// <summary>
    /// A single angle applies to all three axes, not to Z alone.
    /// </summary>
    public WqRotateBy(float duration, float deltaAngle) : this(duration, deltaAngle, deltaAngle, deltaAngle) { }

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqRotateByState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqRotateBy(Duration, -AngleX, -AngleY, -AngleZ);
}

public class WqRotateByState(WqRotateBy action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    public float AngleX { get; set; }
    public float AngleY { get; set; }
    public float AngleZ { get; set; }
    public float StartAngleX { get; set; }
    public float StartAngleY { get; set; }
    public float StartAngleZ { get; set; }

    protected internal override void Begin()
    {
        base.Begin();
        (AngleX, AngleY, AngleZ) = (action.AngleX, action.AngleY, action.AngleZ);
        var start = Target.Alive()?.LocalAngles ?? default;
        (StartAngleX, StartAngleY, StartAngleZ) = (start.X, start.Y, start.Z);
    }

    /// <summary>
    /// The sums are not wrapped here: a start of 350 and a turn of 90 give 395 at progress 0.5.
    /// Progress is not clamped either, so an ease may swing past the end.
    /// </summary>
    public override void Update(float time)
    {
        if (Target != null)
            Target.LocalAngles = new(StartAngleX + AngleX * time, StartAngleY + AngleY * time, StartAngleZ + AngleZ * time);
    }
}
