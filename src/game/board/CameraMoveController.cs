namespace Brisklume;

/// <summary>A flight over some points of a board in one go: faster and faster, evenly, and slower again.</summary>
sealed class CameraMoveController
{
    /// <summary>In units of the scene, so that flights look alike on boards of any size.</summary>
    const float Acceleration = 12, MaxSpeed = 10;

    readonly GridCameraPointConfig[] _points;

    /// <summary>How far along the way each point lies.</summary>
    readonly float[] _beginLengths;
    readonly float _easeTime, _totalTime;
    float _passTime;
    int _passed;

    /// <param name="wait">Seconds that the camera rests before.</param>
    public CameraMoveController(GridCameraPointConfig[] points, float scale, float wait)
    {
        (_points, _passTime) = (points, -wait);
        _beginLengths = new float[points.Length];
        for (var i = 1; i < points.Length; i++) _beginLengths[i] = _beginLengths[i - 1] + Vector2.Distance(points[i - 1].pos, points[i].pos) * scale;
        var length = _beginLengths[^1];
        _easeTime = MathF.Min(MathF.Sqrt(length / Acceleration), MaxSpeed / Acceleration);
        _totalTime = 2 * _easeTime + (length - Acceleration * _easeTime * _easeTime) / MaxSpeed;
    }

    public GridCameraPointConfig EndPoint => _points[^1];

    /// <summary>The point that comes next, and the last one at the end.</summary>
    public GridCameraPointConfig Target => _points[Math.Min(_passed + 1, _points.Length - 1)];

    public bool IsOver => _passTime >= _totalTime;

    /// <summary>Goes on for this long. Where the camera is then, in cells.</summary>
    public Vector2 UpdatePos(float deltaTime)
    {
        _passTime += deltaTime;
        if (IsOver)
        {
            _passed = _points.Length - 1;
            return EndPoint.pos;
        }
        var length = LengthAt(MathF.Max(_passTime, 0));
        while (_passed + 2 < _points.Length && _beginLengths[_passed + 1] <= length) _passed++;
        var (from, to) = (_beginLengths[_passed], _beginLengths[_passed + 1]);
        return to > from ? Vector2.Lerp(_points[_passed].pos, Target.pos, (length - from) / (to - from)) : Target.pos;
    }

    float LengthAt(float time)
    {
        if (time < _easeTime) return Acceleration * time * time / 2;
        var left = _totalTime - time;
        if (left < _easeTime) return _beginLengths[^1] - Acceleration * left * left / 2;
        return Acceleration * _easeTime * _easeTime / 2 + (time - _easeTime) * MaxSpeed;
    }
}
