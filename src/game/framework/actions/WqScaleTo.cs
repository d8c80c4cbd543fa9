/*
 * Changes an object's LocalScale in a straight line from what it is at Begin. WqScaleTo takes the
 * given values as the final LocalScale itself, while WqScaleBy multiplies the starting one: from
 * 2, a value of 3 ends at 3 with the first and at 6 with the second. Both share one Update and
 * differ in the Delta that Begin leaves for it.
 */
namespace WqKit;

/// <summary>Changes the size to these factors of the object's own.</summary>
public class WqScaleTo(float duration, float scaleX, float scaleY, float scaleZ) : WqFiniteTimeAction(duration)
{
    public float EndScaleX { get; set; } = scaleX;
    public float EndScaleY { get; set; } = scaleY;
    public float EndScaleZ { get; set; } = scaleZ;

    public WqScaleTo(float duration, float scale) : this(duration, scale, scale, scale) { }
    public WqScaleTo(float duration, Vector3 scale) : this(duration, scale.X, scale.Y, scale.Z) { }

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqScaleToState(this, target);
    public override WqFiniteTimeAction Reverse() => throw new NotImplementedException();
}

public class WqScaleToState(WqScaleTo action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    protected Vector3 StartScale, EndScale, Delta;

    protected internal override void Begin()
    {
        base.Begin();
        StartScale = Target.Alive()?.LocalScale ?? default;
        EndScale = new(action.EndScaleX, action.EndScaleY, action.EndScaleZ);
        Delta = EndScale - StartScale;
    }

    public override void Update(float time)
    {
        // Progress is not clamped, so an ease beyond 1 overshoots the final size for a while.
        if (Target != null) Target.LocalScale = StartScale + Delta * time;
    }
}

/// <summary>Multiplies the size by these factors.</summary>
public class WqScaleBy(float duration, float scaleX, float scaleY, float scaleZ) : WqScaleTo(duration, scaleX, scaleY, scaleZ)
{
    public WqScaleBy(float duration, float scale) : this(duration, scale, scale, scale) { }

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqScaleByState(this, target);
    /// <summary>
    /// The reverse divides by each factor, which therefore must not be 0: a factor of 4 takes 2 to
    /// 8, and its reverse of 0.25 takes 8 back to 2.
    /// </summary>
    public override WqFiniteTimeAction Reverse() => new WqScaleBy(Duration, 1 / EndScaleX, 1 / EndScaleY, 1 / EndScaleZ);
}

public class WqScaleByState(WqScaleBy action, SceneObject? target) : WqScaleToState(action, target)
{
    protected internal override void Begin()
    {
        base.Begin();
        // EndScale holds factors here, not a size, so the Delta from the base Begin is replaced.
        // With start 2 and factor 3 it is 2 * 3 - 2 = 4. Begun again, it multiplies the new size,
        // from 6 to 18.
        Delta = StartScale * EndScale - StartScale;
    }
}
