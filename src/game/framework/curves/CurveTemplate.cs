namespace WqKit;

/// <summary>
/// Plays one animation made of curves on one object: take it by name, say what moves (<see cref="target"/>), how
/// (<see cref="info"/>) and who wants to know, and set <see cref="isExecute"/>.
/// </summary>
public sealed class CurveTemplate : Component
{
    [Runtime] public SceneObject? target;

    /// <summary>Shares of the distance on each axis.</summary>
    public Curve animX = new(), animY = new(), animZ = new();

    /// <summary>In place of them: the way along the distance, and how far the path leaves it to the side.</summary>
    public Curve dir = new(), path = new();
    public Curve animScaleX = new(), animScaleY = new(), animRotationZ = new();

    public CurveTemplateInfo info = new();

    /// <summary>Called when it was stopped before its end, or when it has come to its end.</summary>
    public Action? interruptCallBack, endCallBack;

    public readonly List<FloatCallBack> progressCallBacks = [];

    Vector3 _originalPos, _originalScale;

    /// <summary>At a right angle to the distance.</summary>
    Vector3 _pathDir;

    float _timeCount, _lastTime;
    bool _isExecute;
    float _curveMaxDuration = -1;

    /// <summary>How far the callbacks were told, and how many passes of a loop were over then.</summary>
    float _lastProgress = -1, _lastPass;

    public bool isExecute
    {
        get => _isExecute;
        set
        {
            if (_isExecute == value) return;
            _isExecute = value;
            if (value) Begin();
            else End();
        }
    }

    /// <summary>Seconds from the start to the end of one pass.</summary>
    public float Length => Duration + info.delay;

    public float Duration => info.duration > 0 ? info.duration : CurveMaxDuration;

    public float CurveMaxDuration
    {
        get
        {
            if (_curveMaxDuration < 0) UpdateCurveMaxDuration();
            return _curveMaxDuration;
        }
    }

    public void UpdateCurveMaxDuration()
    {
        _curveMaxDuration = 0;
        foreach (var curve in (ReadOnlySpan<Curve>)[animX, animY, animZ, animScaleX, animScaleY, animRotationZ])
            _curveMaxDuration = MathF.Max(_curveMaxDuration, GetDuration(curve));
    }

    public static float GetDuration(Curve curve) => MathF.Max(0, curve.End);

    /// <summary>Passes since the delay was over.</summary>
    float Passes => Duration > 0 ? TimeCount(false) / Duration : 1;

    public float Progress => _isExecute ? Passes : 0;

    /// <summary>Seconds since the start, with or without the delay.</summary>
    public float TimeCount(bool withDelay) => withDelay ? _timeCount : MathF.Max(0, _timeCount - info.delay);

    public Vector3 GetOriginalScale() => _originalScale;

    /// <summary>Once a run has ended it may be another's, and move something else.</summary>
    public bool IsMoving(SceneObject? moved) => _isExecute && ReferenceEquals(target, moved);

    /// <summary>Ends the run before its time, unless it has already ended.</summary>
    public void StopMoving(SceneObject? moved)
    {
        if (IsMoving(moved)) isExecute = false;
    }

    public void Reset()
    {
        info.Reset();
        (interruptCallBack, endCallBack, target) = (null, null, null);
        progressCallBacks.Clear();
    }

    void Begin()
    {
        (_lastTime, _timeCount, _lastProgress, _lastPass) = (0, 0, -1, 0);
        if (target != null) (_originalPos, _originalScale) = (target.LocalPosition, target.LocalScale);
        _pathDir = info.path switch
        {
            0 => new(-info.distanceY, info.distanceX, 0),
            1 => new(-info.distanceZ, 0, info.distanceX),
            2 => new(0, -info.distanceZ, info.distanceY),
            _ => _pathDir,
        };
        Animation(0);
    }

    void End()
    {
        var interrupted = _timeCount < Length || Object == null || info.loop;
        (interrupted ? interruptCallBack : endCallBack).Tell();
        if (_isExecute || !info.autoDestroy) return;
        Reset();
        ObjectPool.PoolDestroy(Object);
    }

    protected override void OnUpdate()
    {
        if (!_isExecute) return;
        _timeCount += Clock.Delta * info.scale;
        Animation(_timeCount - info.delay);
    }

    /// <summary>Shows the pose for this many seconds after the delay, and ends the run when that is its end.</summary>
    public void Animation(float time)
    {
        if (target == null)
        {
            isExecute = false;
            return;
        }
        if (time < 0) return;
        var at = CurveTime(time, out var finished);
        Pose(target, at);
        _lastTime = at;
        TellProgress();
        if (!finished) return;
        // Sums of frame times round: an end that came by itself must never count as an interruption.
        _timeCount = MathF.Max(_timeCount, Length);
        isExecute = false;
    }

    float CurveTime(float time, out bool finished)
    {
        var length = Duration;
        finished = time >= length && !info.loop;
        if (finished) time = length;
        else if (time >= length) time = length > 0 ? time % length : 0;
        return info.duration > 0 ? time / length * CurveMaxDuration : time;
    }

    void Pose(SceneObject o, float at)
    {
        var (place, scale) = (o.LocalPosition, o.LocalScale);
        var distance = new Vector3(info.distanceX, info.distanceY, info.distanceZ);
        if (info.path >= 0)
        {
            var way = _pathDir * Value(path, at) * info.pathRate + distance * Value(dir, at);
            place = info.moveTo ? _originalPos + way : place + way;
        }
        else
        {
            if (animX.Any) place.X = (info.moveTo ? _originalPos.X : place.X) + Value(animX, at) * distance.X;
            if (animY.Any) place.Y = (info.moveTo ? _originalPos.Y : place.Y) + Value(animY, at) * distance.Y;
            if (animZ.Any) place.Z = (info.moveTo ? _originalPos.Z : place.Z) + Value(animZ, at) * distance.Z;
        }
        if (animScaleX.Any) scale.X = info.moveTo ? Value(animScaleX, at) * info.scaleX * _originalScale.X : scale.X + Value(animScaleX, at) * info.scaleX;
        if (animScaleY.Any) scale.Y = info.moveTo ? Value(animScaleY, at) * info.scaleY * _originalScale.Y : scale.Y + Value(animScaleY, at) * info.scaleY;
        if (animRotationZ.Any) o.LocalAngles = o.LocalAngles with { Z = animRotationZ.Evaluate(at) * info.rotationZ };
        (o.LocalPosition, o.LocalScale) = (place, scale);
    }

    /// <summary>What a curve says now or, for steps, how much it has changed since the last pose.</summary>
    float Value(Curve curve, float at) => info.moveTo ? curve.Evaluate(at) : curve.Evaluate(at) - curve.Evaluate(_lastTime);

    /// <summary>Calls back whoever waits for a part of the way that now lies behind. In a loop each is called once a pass.</summary>
    void TellProgress()
    {
        var progress = Passes;
        var pass = info.loop ? MathF.Floor(progress) : 0;
        progress -= pass;
        var newPass = pass > _lastPass;
        for (var i = 0; i < progressCallBacks.Count; i++)
        {
            var (value, call) = (progressCallBacks[i].floatValue, progressCallBacks[i].callBack);
            var due = newPass ? value is <= 1 && value > _lastProgress || value > -1 && value <= progress : value > _lastProgress && value <= progress;
            if (due) call.Tell();
        }
        (_lastProgress, _lastPass) = (progress, pass);
    }
}
