/*
 * Brings the SizeDelta of the target's UIRect evenly to SizeEnd. The start is read in Begin, so
 * runs of one action may start from different sizes.
 */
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
    UIRect? _trans;
    Vector2 _startSize;

    public Vector2 PreviousSize { get; set; }

    protected internal override void Begin()
    {
        base.Begin();
        _trans = Target.Alive()?.Rect;
        // Without a rectangle the start is zero, but Update then returns before using it.
        _startSize = PreviousSize = _trans?.SizeDelta ?? default;
    }

    public override void Update(float time)
    {
        // The target may go away during the run, so it is checked on each update.
        if (Target == null || _trans == null) return;
        _trans.SizeDelta = PreviousSize = _startSize + (action.SizeEnd - _startSize) * time;
    }
}
