namespace Brisklume;

/// <summary>Part of an effect that is felt.</summary>
public sealed class ShakesCamera : Component
{
    /// <summary>One of <see cref="CameraShake.Shakes"/>.</summary>
    public int shake;

    /// <summary>Seconds after the effect began.</summary>
    public float delay;

    float _left;

    protected override void OnEnable() => _left = delay;

    protected override void OnUpdate()
    {
        if (_left < 0) return;
        _left -= Clock.Delta;
        if (_left < 0) CameraShake.Current.Alive()?.StartShake(shake);
    }
}
