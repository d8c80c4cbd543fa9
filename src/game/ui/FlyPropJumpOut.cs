/*
 * Puts a jump and a pause before the usual flight of a reward icon. Fly makes a copy in a holder
 * and hands it the item, target and callbacks; the copy's OnUpdate then goes from JumpOut through
 * StillBeforeFly to Flying, where the base class takes over. The icon itself stays in None and
 * doesn't move.
 */
namespace Brisklume;

/// <summary>First jumps to a place where it can be seen, and flies on after a while.</summary>
public sealed class FlyPropJumpOut : FlyProp
{
    public enum State { None, JumpOut, StillBeforeFly, Flying }

    public SceneObject? jumpOutTarget;
    public Vector3 jumpOutTargetScale = Vector3.One;

    /// <summary>Seconds.</summary>
    public float jumpOutTime = 0.6f, stillTimeBeforeFly = 1;

    /// <summary>How far it has come, and how much it has grown, over time from 0 to 1.</summary>
    public Curve _jumpCurve = new(), _scaleCurve = new();

    Action? _flyItemGenerateOver, _flyOver;
    Vector3 _posBeforeJump;
    State _state;
    float _stateTime;

    public override void Fly(Action? flyItemGenerateOver, Action? flyOver)
    {
        (_flyItemGenerateOver, _flyOver) = (flyItemGenerateOver, flyOver);
        Fly();
    }

    /// <summary>The copy does all that follows.</summary>
    public override void Fly()
    {
        if (FlyPropsManager.current is not { } manager) return;
        // The callbacks move to the copy and are cleared here, so a second Fly() can't call them
        // again.
        var copy = manager.CopyInHolder(this).Get<FlyPropJumpOut>()!;
        (copy.item, copy.jumpOutTarget) = (item, jumpOutTarget);
        (copy._flyItemGenerateOver, copy._flyOver, _flyItemGenerateOver, _flyOver) = (_flyItemGenerateOver, _flyOver, null, null);
        copy._posBeforeJump = copy.Object.Parent!.LocalPosition;
        copy.SetState(State.JumpOut);
    }

    void SetState(State state) => (_state, _stateTime) = (state, 0);

    protected override void OnUpdate()
    {
        _stateTime += Clock.Delta;
        if (_state == State.JumpOut) Jump();
        else if (_state == State.StillBeforeFly && _stateTime > stillTimeBeforeFly)
        {
            SetState(State.Flying);
            // The base version is needed here, as this class's own Fly would make another copy and
            // jump again.
            base.Fly(_flyItemGenerateOver, _flyOver);
        }
    }

    void Jump()
    {
        var holder = Object.Parent!;
        // With 0.6 seconds, 0.3 gives 0.5. A time of 0 or less ends the jump at once and avoids
        // the division.
        var part = jumpOutTime > 0 ? MathF.Min(_stateTime / jumpOutTime, 1) : 1;
        // Looked up in each update, so the jump follows a target that moves; if it is gone, the
        // icon goes back to its starting place.
        var target = jumpOutTarget.Alive() is { } place ? holder.Parent!.ToLocal(place.Position) : _posBeforeJump;
        holder.LocalPosition = _posBeforeJump + (target - _posBeforeJump) * _jumpCurve.Evaluate(part);
        holder.LocalScale = Vector3.One + (jumpOutTargetScale - Vector3.One) * _scaleCurve.Evaluate(part);
        if (part >= 1) SetState(State.StillBeforeFly);
    }
}
