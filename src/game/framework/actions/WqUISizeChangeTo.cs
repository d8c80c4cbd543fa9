namespace WqKit;

/// <summary>Changes the size of a rectangle on a canvas, beyond what its anchors span.</summary>
public class WqUISizeChangeTo(float duration, Vector2 size) : WqFiniteTimeAction(duration)
{
    public Vector2 SizeEnd { get; } = size;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqUISizeChangeToState(this, target);

    public override WqFiniteTimeAction? Reverse()
    {
        WqDebug.LogError("not support");
        return null;
    }
}

public class WqUISizeChangeToState(WqUISizeChangeTo action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    readonly UIRect? _trans = target.Alive()?.Rect;
    readonly Vector2 _startSize = target.Alive()?.Rect?.SizeDelta ?? default;

    public Vector2 PreviousSize { get; set; } = target.Alive()?.Rect?.SizeDelta ?? default;

    public override void Update(float time)
    {
        if (Target == null || _trans == null) return;
        _trans.SizeDelta = PreviousSize = _startSize + (action.SizeEnd - _startSize) * time;
    }
}
