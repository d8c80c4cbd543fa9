namespace Brisklume;

/// <summary>A button that appears, and can be pressed, only a moment after the rest of its counter.</summary>
public sealed class UserInfoPlus : Component
{
    [Authored] float _hideTime = 0.5f, _fadeInTime = 0.25f;

    float _enableTime;

    protected override void OnEnable()
    {
        _enableTime = 0;
        Show(0);
    }

    protected override void OnUpdate()
    {
        if (_enableTime >= _hideTime + _fadeInTime) return;
        _enableTime += Clock.Delta;
        Show(Math.Clamp((_enableTime - _hideTime) / _fadeInTime, 0, 1));
    }

    void Show(float alpha)
    {
        var group = Object.GetOrAdd<Group>();
        (group.Alpha, group.Touchable) = (alpha, alpha >= 1);
    }
}
