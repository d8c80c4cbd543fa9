namespace Brisklume;

/// <summary>Fades something in and out, and calls back once when a fade ends or is replaced.</summary>
public abstract class AlphaFade : Component
{
    public float fadeInTime = 0.3f, fadeOutTime = 0.1f;

    bool _action;
    float _targetAlpValue, _changeAplSpeed;
    double _endTime;
    Action? _actionCallBack;

    protected abstract float Alpha { get; set; }

    protected bool IsFadingTo(float alpha) => _action && MathF.Abs(_targetAlpValue - alpha) < 0.001f;

    public void ActionAnim(float targetAlpValue, Action? callback)
    {
        StopActionAnim();
        _actionCallBack = callback;
        _targetAlpValue = targetAlpValue;
        if (targetAlpValue == Alpha)
        {
            StopActionAnim();
            return;
        }
        _action = true;
        var length = targetAlpValue > Alpha ? fadeInTime : fadeOutTime;
        _changeAplSpeed = (targetAlpValue - Alpha) / MathF.Max(length, float.Epsilon);
        _endTime = Clock.Time + length;
    }

    protected override void OnUpdate()
    {
        if (!_action) return;
        if (Clock.Time < _endTime) Alpha += _changeAplSpeed * Clock.Delta;
        else
        {
            Alpha = _targetAlpValue;
            StopActionAnim();
        }
    }

    /// <summary>Ends the fade where it is. Its callback may begin another one.</summary>
    public void StopActionAnim()
    {
        _action = false;
        var callback = _actionCallBack;
        _actionCallBack = null;
        callback?.Invoke();
    }
}

/// <summary>Fades a whole part of the interface.</summary>
public sealed class CanvasGroupFade : AlphaFade
{
    public Group? canvasGroup;

    float _alpValue = 1;

    protected override float Alpha
    {
        get => canvasGroup!.Alpha;
        set => canvasGroup!.Alpha = value;
    }

    protected override void OnCreate()
    {
        canvasGroup ??= Object.GetOrAdd<Group>();
        _alpValue = canvasGroup.Alpha;
    }

    public void FadeInAnim(Action? callback)
    {
        if (IsFadingTo(_alpValue)) return;
        Alpha = 0;
        ActionAnim(_alpValue, callback);
    }

    public void FadeOutAnim(Action? callback)
    {
        if (!IsFadingTo(0)) ActionAnim(0, callback);
    }

    public void ResetAlpha() => Alpha = _alpValue;
}

/// <summary>Fades one picture; by itself whenever it appears.</summary>
public sealed class ImageFade : AlphaFade
{
    public Image? image;

    /// <summary>The alpha to fade to; below 0 it is that which the picture has at first.</summary>
    [Authored] float _alpValue = -1;

    public float AlpValue { set => _alpValue = value; }

    protected override float Alpha
    {
        get => image!.Color.A;
        set => image!.Color = image.Color.WithAlpha(value);
    }

    bool Ready => (image ??= Object.Get<Image>()) != null;

    protected override void OnStart()
    {
        if (!Ready) return;
        if (_alpValue < 0) _alpValue = Alpha;
        FadeInAnim(null, true);
    }

    protected override void OnEnable()
    {
        if (_alpValue >= 0) FadeInAnim(null, true);
    }

    public void FadeInAnim(Action? callback, bool reset)
    {
        if (!Ready || IsFadingTo(_alpValue)) return;
        if (reset) Alpha = 0;
        ActionAnim(_alpValue, callback);
    }

    /// <summary>False when it is fading out already, or there is nothing to fade.</summary>
    public bool FadeOutAnim(Action? callback)
    {
        if (!Ready || IsFadingTo(0)) return false;
        ActionAnim(0, callback);
        return true;
    }
}
