/*
 * Moves an object along a straight line with parabolic hops on top of it. Begin notes the start
 * and the offset, and Update works out the place from the progress. WqJumpTo shares all of this
 * and only replaces the offset by the way from the start to its goal.
 */
namespace WqKit;

/// <summary>Travels an offset in jumps of this height. Whatever else moves the object meanwhile is kept and adds up.</summary>
public class WqJumpBy(float duration, Vector3 position, float height, uint jumps) : WqFiniteTimeAction(duration)
{
    public Vector3 Position { get; set; } = position;
    public float Height { get; set; } = height;
    public uint Jumps { get; set; } = jumps;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqJumpByState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqJumpBy(Duration, -Position, Height, Jumps);
}

public class WqJumpByState(WqJumpBy action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    protected Vector3 Delta, StartPosition;

    /// <summary>Where the last step left the object.</summary>
    Vector3 _p;

    readonly float _height = action.Height;
    readonly uint _jumps = action.Jumps;

    protected internal override void Begin()
    {
        base.Begin();
        Delta = action.Position;
        StartPosition = _p = Target.Alive()?.LocalPosition ?? default;
    }

    public override void Update(float time)
    {
        if (Target == null) return;
        // The share of the present hop: with 2 jumps, progress 0.25 gives 0.5, the top, and
        // progress 1 gives 0, back on the line.
        var jump = _jumps * time % 1;
        // Shifts the line by what others moved since the last step: left at X 3 and found at 5,
        // the start moves by 2, and so does the landing place.
        StartPosition += Target.LocalPosition - _p;
        _p = StartPosition + Delta * time;
        // 4 * jump * (1 - jump) is 0 at both ends of a hop and 1 in the middle, so the peak is
        // exactly the height.
        _p.Y += _height * 4 * jump * (1 - jump);
        Target.LocalPosition = _p;
    }
}

/// <summary>Jumps to a place in the parent's space.</summary>
public class WqJumpTo(float duration, Vector3 position, float height, uint jumps) : WqJumpBy(duration, position, height, jumps)
{
    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqJumpToState(this, target);
}

public class WqJumpToState(WqJumpTo action, SceneObject? target) : WqJumpByState(action, target)
{
    protected internal override void Begin()
    {
        base.Begin();
        // Needs the StartPosition that the base Begin has just read.
        Delta = action.Position - StartPosition;
    }
}
