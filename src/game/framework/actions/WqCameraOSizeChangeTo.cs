namespace WqKit;

/// <summary>Zooms a camera. The object that it runs on need not be the camera's.</summary>
public class WqCameraOSizeChangeTo(float duration, float size, Camera camera) : WqFiniteTimeAction(duration)
{
    public float SizeEnd { get; } = size;
    internal Camera Camera => camera;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqCameraOSizeChangeToState(this, target);

    /// <summary>Towards the negated end size, not back to the start.</summary>
    public override WqFiniteTimeAction Reverse() => new WqCameraOSizeChangeTo(Duration, -SizeEnd, camera);
}

public class WqCameraOSizeChangeToState(WqCameraOSizeChangeTo action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    readonly Camera _camera = action.Camera;
    float _startSize;

    public float PreviousSize { get; set; }

    protected internal override void Begin()
    {
        base.Begin();
        _startSize = PreviousSize = _camera.Size;
    }

    public override void Update(float time)
    {
        if (Target == null || _camera == null) return;
        _camera.Size = PreviousSize = _startSize + (action.SizeEnd - _startSize) * time;
    }
}
