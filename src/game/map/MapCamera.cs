using WqKit;

namespace Brisklume;

/// <summary>
/// Looks at the map. The player drags it with one finger and zooms with two or with the wheel; it glides on, and gives way softly at the map's edge.
/// Scenes and boxes lead it to places. The rig is turned; the camera below it moves in the plane of the picture.
/// </summary>
public sealed class MapCamera : Component
{
    public const string DragStartEvent = "MapCameraDragStart", DragEndEvent = "MapCameraDragEnd", ScaleStartEvent = "MapCameraScaleStart",
        ScaleEndEvent = "MapCameraScaleEnd", OrthographicUpdateEvent = "OrthographicUpdate";

    public const float cameraDefaultOrthographicSize = 5.5f;

    /// <summary>Seconds for each unit by which an unhurried zoom changes.</summary>
    const float cameraOrthographicActionDefaultSpeed = 0.8f;

    /// <summary>Pixels that fingers may move within a frame before that counts.</summary>
    const float operationAgility = 5;

    /// <summary>Zoom for each pixel between two fingers.</summary>
    const float scaleMultiple = 0.01f;

    /// <summary>The soft edge as a part of what is shown, and the seconds in which the camera is pushed out of it.</summary>
    const float inchSideRate = 0.25f, inchSideTime = 0.3f;

    /// <summary>Seconds in which it comes to rest.</summary>
    const float inchAcceleratedTime = 0.8f;

    public Camera camera = null!;

    readonly Queue<Move> _viewInfo = new();
    float _lastSize;
    Vector3 _moveSpeed, _brake;
    bool _dragAction, _scaleAction;
    Vector2 _touchedAt;

    /// <summary>One step of a way that somebody else leads the camera.</summary>
    sealed record Move(Vector3 Target, float Size, float Length, Func<float, float>? Ease)
    {
        public Vector3 Start;
        public float StartSize, Time;
        public bool Done => Length <= 0 || Time >= Length;
    }

    public ViewSize viewSize { get; set; }

    /// <summary>The player may move it.</summary>
    public bool Operable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            (_dragAction, _scaleAction) = (false, false);
            ResetSpeed();
            Step();
        }
    } = true;

    public bool IsOperating => _dragAction || _scaleAction;

    float SceneRate => camera.Aspect;

    Vector3 Place
    {
        get => camera.Object.LocalPosition;
        set => camera.Object.LocalPosition = value;
    }

    /// <summary>From 0, seen from nearest. Signs on the map grow with it.</summary>
    public float CurrOrthographicSizePercent => Math.Clamp((camera.Size - viewSize.Nearest) / viewSize.Farthest, 0, 1);

    protected override void OnCreate()
    {
        camera = Object.GetInChildren<Camera>(true)!;
        camera.Far = 500;
        SetOrthographicSizeToDefault();
    }

    // ---- led by others

    public Vector3 WorldToCameraPoint(Vector3 world) => Object.ToLocal(world) with { Z = viewSize.cameraZ };

    public void ViewViewPoint(MapCameraViewPoint point)
    {
        const float time = 0.5f;
        MoveToLocalPosition(Place, point.TargetView, -1, point.cameraOrthographicSize, time);
    }

    /// <summary>Without any time it is there at once.</summary>
    public void ViewTarget(SceneObject target, float time = -1) => ViewPosition(target.Position, time);

    public void ViewPosition(Vector3 world, float time = -1) => MoveToLocalPosition(Place, WorldToCameraPoint(world), -1, -1, time);

    /// <summary>A way that leads beyond what is in view is cut in its middle.</summary>
    public void MoveToLocalPosition(Vector3 start, Vector3 end, float startSize, float endSize, float time)
    {
        FinishViewInfo();
        Place = end;
        if (startSize > 0) camera.Size = startSize;
        FixCamera();
        if (time <= 0)
        {
            if (endSize > 0) SetOrthographicSize(endSize);
            return;
        }
        end = Place;
        Place = start;
        FixCamera();
        start = Place;
        var way = end - start;
        var reach = camera.Size * MathF.Sqrt(SceneRate * SceneRate + 1);
        if (way.Length() > 2 * reach)
        {
            var part = way * (reach / way.Length());
            _viewInfo.Enqueue(new(start + part, endSize > 0 ? (camera.Size + endSize) / 2 : -1, time / 2, static t => 1 - MathF.Cos(t * MathF.PI / 2)));
            _viewInfo.Enqueue(new(end - part, -1, 0, null));
            _viewInfo.Enqueue(new(end, endSize, time / 2, static t => MathF.Sin(t * MathF.PI / 2)));
        }
        else _viewInfo.Enqueue(new(end, endSize, time, static t => (1 - MathF.Cos(t * MathF.PI)) / 2));
        Begin(_viewInfo.Peek());
    }

    public void FinishViewInfo()
    {
        _viewInfo.Clear();
        ResetSpeed();
    }

    /// <summary>A negative time: as long as it takes without hurry.</summary>
    public void SetOrthographicSizeByMoveToAction(float size, float time = -1) =>
        MoveToLocalPosition(Place, Place, camera.Size, size, time < 0 ? MathF.Abs(camera.Size - size) * cameraOrthographicActionDefaultSpeed : time);

    public void SetOrthographicSizeToDefaultByMoveToAction(float time = -1) => SetOrthographicSizeByMoveToAction(cameraDefaultOrthographicSize, time);

    public void SetOrthographicSize(float size)
    {
        camera.Size = size;
        FixCamera();
    }

    public void SetOrthographicSizeToDefault() => SetOrthographicSize(cameraDefaultOrthographicSize);

    // ---- each frame

    protected override void OnLateUpdate() => Step();

    void Step()
    {
        FixCamera();
        var (before, time) = (Place, Clock.Delta);
        if (time <= 0) return;
        var moved = true;
        if (_viewInfo.Count > 0)
        {
            Lead(time);
            Measure(before, time);
            if (_viewInfo.Count == 0) FinishViewInfo();
        }
        else
        {
            Operate();
            moved = IsOperating;
            if (moved) Measure(before, time);
        }

        var (lowX, highX, lowY, highY) = Limits;
        var pushed = SoftEdge(ref _moveSpeed.X, ref _brake.X, before.X - lowX, highX - before.X, moved);
        pushed |= SoftEdge(ref _moveSpeed.Y, ref _brake.Y, before.Y - lowY, highY - before.Y, moved);
        if (!moved && !pushed) _moveSpeed = new(Slowed(_moveSpeed.X, _brake.X * time), Slowed(_moveSpeed.Y, _brake.Y * time), 0);
        Place = before + _moveSpeed with { Z = 0 } * time;
        FixCamera();
        if (_lastSize == camera.Size) return;
        _lastSize = camera.Size;
        EventManager.ExecuteEvent(OrthographicUpdateEvent);
    }

    static float Slowed(float speed, float by) => speed > 0 ? MathF.Max(speed - MathF.Abs(by), 0) : MathF.Min(speed + MathF.Abs(by), 0);

    /// <summary>The nearer the edge, the slower it gets there; once let go it comes back out. Whether it does.</summary>
    bool SoftEdge(ref float speed, ref float brake, float fromLow, float fromHigh, bool moved)
    {
        var band = inchSideRate * camera.Size;
        var low = fromLow < band;
        if (!low && fromHigh >= band) return false;
        var (depth, inward) = low ? (fromLow, 1) : (fromHigh, -1);
        if (moved || speed * inward < 0)
        {
            speed *= Math.Max(depth, 0) / band;
            return false;
        }
        var push = 2 * band / (inchSideTime * inchSideTime);
        speed = inward * push * MathF.Sqrt(2 * (band - depth) / push);
        brake = -speed / inchAcceleratedTime;
        return true;
    }

    void Operate()
    {
        var (drags, scales) = (false, false);
        if (Operable && Input.Touches.Count == 1)
        {
            var touch = Input.Touches[0];
            if (touch.Phase == TouchPhase.Began) _touchedAt = touch.Position;
            drags = !touch.Over && (_dragAction || Vector2.Distance(touch.Position, _touchedAt) > operationAgility);
            if (drags) Place -= new Vector3(touch.Moved / Screen.Height * camera.Size * 2, 0);
            else if (touch.Phase == TouchPhase.Ended && !_dragAction) MapManager.Current.Alive()?.ShootingMap(touch.Position);
        }
        if (Operable && Input.Touches.Count == 2)
        {
            var (a, b) = (Input.Touches[0], Input.Touches[1]);
            var nearer = Vector2.Distance(a.Position - a.Moved, b.Position - b.Moved) - Vector2.Distance(a.Position, b.Position);
            scales = _scaleAction || MathF.Abs(nearer) > (a.Real ? operationAgility : 0);
            if (scales) Zoom(nearer * scaleMultiple, a.Real ? (a.Position + b.Position) / 2 : Input.Pointer);
        }
        Tell(ref _dragAction, drags, DragStartEvent, DragEndEvent);
        Tell(ref _scaleAction, scales, ScaleStartEvent, ScaleEndEvent);
    }

    /// <summary>What lies between the fingers, or under the mouse, stays there.</summary>
    void Zoom(float by, Vector2 around)
    {
        var before = camera.Size;
        camera.Size = Math.Clamp(before + by, viewSize.Nearest, viewSize.Farthest);
        Place += new Vector3((around * 2 - new Vector2(Screen.Width, Screen.Height)) / Screen.Height * (before - camera.Size), 0);
    }

    static void Tell(ref bool state, bool now, string start, string end)
    {
        if (state == now) return;
        state = now;
        EventManager.ExecuteEvent(now ? start : end);
    }

    void Begin(Move move) => (move.Start, move.StartSize, move.Time) = (Place, camera.Size, 0);

    /// <summary>What a step leaves of the frame is the next one's.</summary>
    void Lead(float time)
    {
        for (var left = time; left > 0 && _viewInfo.TryPeek(out var move);)
        {
            var needed = move.Length - move.Time;
            move.Time += time;
            var t = move.Length > 0 ? Math.Clamp(move.Time / move.Length, 0, 1) : 1;
            t = move.Ease?.Invoke(t) ?? t;
            Place = Vector3.Lerp(move.Start, move.Target, t);
            if (move.Size > 0) camera.Size = move.StartSize + (move.Size - move.StartSize) * t;
            left -= MathF.Max(needed, 0);
            if (!move.Done) return;
            _viewInfo.Dequeue();
            if (_viewInfo.TryPeek(out var next)) Begin(next);
        }
    }

    void Measure(Vector3 before, float time)
    {
        FixCamera();
        _moveSpeed = (Place - before) / time;
        _brake = -_moveSpeed / inchAcceleratedTime;
    }

    public void ResetSpeed() => (_moveSpeed, _brake) = (Vector3.Zero, Vector3.Zero);

    (float LowX, float HighX, float LowY, float HighY) Limits
    {
        get
        {
            var size = camera.Size;
            return (viewSize.viewWidthMin + size * SceneRate, viewSize.viewWidthMax - size * SceneRate, viewSize.viewHeightMin + size, viewSize.viewHeightMax - size);
        }
    }

    /// <summary>Scenes may come nearer or go farther than the player.</summary>
    void FixCamera()
    {
        if (Operable) camera.Size = Math.Clamp(camera.Size, viewSize.Nearest, viewSize.Farthest);
        var (lowX, highX, lowY, highY) = Limits;
        Place = new(Within(Place.X, lowX, highX), Within(Place.Y, lowY, highY), viewSize.cameraZ);

        // A view that is wider than the map stands in its middle.
        static float Within(float value, float low, float high) => low > high ? (low + high) / 2 : Math.Clamp(value, low, high);
    }
}
