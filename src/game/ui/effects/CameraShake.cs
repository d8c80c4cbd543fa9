namespace Brisklume;

/// <summary>One way to shake: curves over seconds, and how far they go.</summary>
[Authored]
public sealed class CameraShakeData
{
    public string name = "";
    public Curve animX = new(), animY = new(), CameraSize = new();
    public float distanceX, distanceY, sizeOffset;

    /// <summary>Seconds until the last curve ends.</summary>
    public float Duration => MathF.Max(animX.End, MathF.Max(animY.End, CameraSize.End));
}

/// <summary>Shakes the main camera, one shake at a time. Whoever puts the camera elsewhere meanwhile is heeded.</summary>
public sealed class CameraShake : Component
{
    public static CameraShake? Current { get; private set; }

    public CameraShakeData[] Shakes = [];

    CameraShakeData? _shake;
    Camera? _camera;
    float _time;

    /// <summary>Where the camera would be without the shake, and where the shake has left it.</summary>
    (Vector3 Place, float Size) _rest, _shaken;

    protected override void OnStart() => Current = this;
    protected override void OnDisable() => Stop();

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Current, this)) Current = null;
    }

    public void StartShake(int index)
    {
        if (_shake != null || Camera.Main is not { } camera || index >= Shakes.Length) return;
        (_shake, _camera, _time) = (Shakes[index], camera, 0);
        _rest = _shaken = (camera.Object.LocalPosition, camera.Size);
    }

    protected override void OnUpdate()
    {
        if (_shake is not { } shake) return;
        _time += Clock.Delta;
        if (_time > shake.Duration) Stop();
        else Move(new(shake.animX.Evaluate(_time) * shake.distanceX, shake.animY.Evaluate(_time) * shake.distanceY, 0), shake.CameraSize.Evaluate(_time) * shake.sizeOffset);
    }

    void Stop()
    {
        if (_shake == null) return;
        Move(default, 0);
        _shake = null;
    }

    void Move(Vector3 way, float size)
    {
        if (_camera == null) return;
        var camera = _camera.Object;
        if (camera.LocalPosition != _shaken.Place) _rest.Place = camera.LocalPosition;
        if (_camera.Size != _shaken.Size) _rest.Size = _camera.Size;
        (camera.LocalPosition, _camera.Size) = _shaken = (_rest.Place + way, _rest.Size + size);
    }
}
