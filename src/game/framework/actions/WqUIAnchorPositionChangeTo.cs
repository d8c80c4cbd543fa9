/*
 * Moves the target's UIRect in a straight line to PositionEnd. Begin takes the rectangle and its
 * position at that moment, and Update sets a point between that and the end. Without a target or a
 * rectangle Update does nothing.
 */
namespace WqKit;

/// <summary>Moves a rectangle on a canvas, seen from its anchors.</summary>
public class WqUIAnchorPositionChangeTo(float duration, Vector2 position) : WqFiniteTimeAction(duration)
{
    public Vector2 PositionEnd { get; } = position;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqUIAnchorPositionChangeToState(this, target);

    /// <summary>
    /// Callers must expect null: the action holds only its end, not where it began.
    /// </summary>
    public override WqFiniteTimeAction? Reverse()
    {
        WqDebug.LogError("not support");
        return null;
    }
}

public class WqUIAnchorPositionChangeToState(WqUIAnchorPositionChangeTo action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    UIRect? _trans;
    Vector2 _startPosition;

    public Vector2 PreviousPosition { get; set; }

    protected internal override void Begin()
    {
        base.Begin();
        _trans = Target.Alive()?.Rect;
        _startPosition = PreviousPosition = _trans?.At ?? default;
    }

    public override void Update(float time)
    {
        if (Target == null || _trans == null) return;
        // From 100 to 300, time 0.25 gives 150.
        _trans.At = PreviousPosition = _startPosition + (action.PositionEnd - _startPosition) * time;
    }
}
