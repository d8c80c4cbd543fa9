namespace WqKit;

/// <summary>Moves a rectangle on a canvas, seen from its anchors.</summary>
public class WqUIAnchorPositionChangeTo(float duration, Vector2 position) : WqFiniteTimeAction(duration)
{
    public Vector2 PositionEnd { get; } = position;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqUIAnchorPositionChangeToState(this, target);

    public override WqFiniteTimeAction? Reverse()
    {
        WqDebug.LogError("not support");
        return null;
    }
}

public class WqUIAnchorPositionChangeToState(WqUIAnchorPositionChangeTo action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    readonly UIRect? _trans = target.Alive()?.Rect;
    readonly Vector2 _startPosition = target.Alive()?.Rect?.At ?? default;

    public Vector2 PreviousPosition { get; set; } = target.Alive()?.Rect?.At ?? default;

    public override void Update(float time)
    {
        if (Target == null || _trans == null) return;
        _trans.At = PreviousPosition = _startPosition + (action.PositionEnd - _startPosition) * time;
    }
}
