using WqKit;

namespace Brisklume;

/// <summary>
/// Looks at the map. The player drags it with a finger or the arrow keys, and zooms with two fingers, the wheel, plus and minus. It glides
/// on, and gives way softly at the map's edge. Scenes and boxes lead it to places. The rig is turned; the camera below it moves in the plane
/// of the picture.
/// </summary>
public sealed class MapCamera : Component
{
    public const string DragStartEvent = "MapCameraDragStart", DragEndEvent = "MapCameraDragEnd", ScaleStartEvent = "MapCameraScaleStart",
        ScaleEndEvent = "MapCameraScaleEnd", OrthographicUpdateEvent = "OrthographicUpdate";

    public const float cameraDefaultOrthographicSize = 5.5f;

    /// <summary>Seconds for each unit by which an unhurried zoom changes.</summary>
    const float cameraOrthographicActionDefaultSpeed = 0.8f;

    /// <summary>Pixels that a finger may move before the map follows it.</summary>
    const float operationAgility = 5;

    /// <summary>Zoom for each pixel by which the wheel moves its two fingers.</summary>
    const float scaleMultiple = 0.01f;

    /// <summary>The soft edge as a part of what is shown, and the seconds in which the camera is pushed out of it.</summary>
    const float inchSideRate = 0.25f, inchSideTime = 0.3f;

    /// <summary>Seconds in which it comes to rest.</summary>
    const float inchAcceleratedTime = 0.8f;

    /// <summary>What the keys do in a second: half pictures on the way, and zoom.</summary>
    const float KeySpeed = 2, KeyZoom = 5;

    public Camera camera;

    readonly Queue<Move> _viewInfo = new();
    float _lastSize;
    Vector2 _moveSpeed, _brake, _touchedAt;
    bool _dragAction, _scaleAction;

    /// <summary>Those that went down on the map itself, not on something above it.</summary>
    readonly List<int> _fingers = [];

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

    /// <summary>A very wide window would see past the map.</summary>
    float Farthest
    {
        get
        {
            var (wide, high) = (viewSize.viewWidthMax - viewSize.viewWidthMin, viewSize.viewHeightMax - viewSize.viewHeightMin);
            return wide > 0 ? Math.Clamp(MathF.Min(wide / SceneRate, high) / 2, viewSize.Nearest, viewSize.Farthest) : viewSize.Farthest;
        }
    }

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

    /// <summary>Whether somebody who stands there is in the picture.</summary>
    public bool Sees(Vector3 feet) => Sees(feet, Place, camera.Size);

    /// <summary>Whether he will be as soon as the camera is where somebody leads it.</summary>
    public bool WillSee(Vector3 feet) => _viewInfo.Count == 0 ? Sees(feet) : _viewInfo.Last() is var last && Sees(feet, last.Target, last.Size > 0 ? last.Size : camera.Size);

    bool Sees(Vector3 feet, Vector3 place, float size)
    {
        var at = WorldToCameraPoint(feet) - place;
        return MathF.Abs(at.X) < size * SceneRate + 0.6f && MathF.Abs(at.Y + 1) < size + 1;
    }

    /// <summary>Without any time it is there at once.</summary>
    public void ViewPosition(Vector3 world, float time = -1) => MoveToLocalPosition(Place, WorldToCameraPoint(world), -1, -1, time);

    /// <summary>
    /// Shows all of something in the free part of the picture, from no nearer than a size. Of what is too large for that, it shows what lies round a point.
    /// </summary>
    public void ViewAll(in MapFrame what, MapCover cover, float nearest, float time, Vector2? round = null)
    {
        var pixel = (VuzEnvController.current.Alive()?.uiRoot.ScaleFactor ?? 1) / Screen.Height;
        var (above, below) = (cover.Above * pixel, cover.Below * pixel);
        var free = new Vector2(SceneRate, 1 - above - below) * 2;
        var size = Math.Clamp(SizeFor(what, free), nearest, MathF.Max(nearest, Farthest));
        var (half, at) = (free * size / 2, round ?? what.Middle);
        var middle = new Vector2(Middle(what.Min.X, what.Max.X, half.X, at.X), Middle(what.Min.Y, what.Max.Y, half.Y, at.Y) + (above - below) * size);
        MoveToLocalPosition(Place, new(middle, viewSize.cameraZ), -1, size, time);

        static float Middle(float min, float max, float half, float at) => max - min > 2 * half ? Math.Clamp(at, min + half, max - half) : (min + max) / 2;
    }

    /// <summary>Half the height of a picture in which it has some room around it.</summary>
    /// <param name="free">Width and height of the free part, for a size of 1.</param>
    static float SizeFor(in MapFrame what, Vector2 free)
    {
        const float room = 1.08f;
        return MathF.Max(what.Size.X / free.X, what.Size.Y / free.Y) * room;
    }

    /// <summary>Looks for a moment at all of something, as for a photo of this width to its height.</summary>
    public void Glance(in MapFrame what, float shape, Action then)
    {
        var (place, size) = (Place, camera.Size);
        camera.Size = SizeFor(what, new Vector2(shape, 1) * 2);
        Place = new(what.Middle, viewSize.cameraZ);
        then.Tell();
        (Place, camera.Size) = (place, size);
    }

    /// <summary>A way that leads beyond what is in view is cut in its middle.</summary>
    public void MoveToLocalPosition(Vector3 start, Vector3 end, float startSize, float endSize, float time)
    {
        FinishViewInfo();
        if (startSize > 0) camera.Size = startSize;
        var (x, y) = Edges(endSize > 0 ? endSize : camera.Size);
        end = new(x.Rest(end.X), y.Rest(end.Y), viewSize.cameraZ);
        if (time <= 0)
        {
            Place = end;
            SetOrthographicSize(endSize > 0 ? endSize : camera.Size);
            return;
        }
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
        FollowFingers();
        if (Clock.Delta is not (> 0 and var time)) return;
        if (_viewInfo.Count > 0)
        {
            Lead(time);
            if (_viewInfo.Count == 0) FinishViewInfo();
        }
        else if (!Operate(time)) Glide(time);
        FixCamera();
        if (_lastSize == camera.Size) return;
        _lastSize = camera.Size;
        EventManager.ExecuteEvent(OrthographicUpdateEvent);
    }

    void FollowFingers()
    {
        foreach (var touch in Input.Touches)
        {
            if (touch.Over && _fingers.Remove(touch.Finger) && touch.Phase == TouchPhase.Ended && Operable && !IsOperating) MapManager.Current.Alive()?.ShootingMap(touch.Position);
            if (!touch.Real || touch.Phase != TouchPhase.Began || _fingers.Contains(touch.Finger) || PointerHit.Find(touch.Position).OnCanvas) continue;
            _fingers.Add(touch.Finger);
            _touchedAt = touch.Position;
            ResetSpeed();
        }
    }

    /// <summary>Whether the player holds the map.</summary>
    bool Operate(float time)
    {
        var (fingers, wheel) = (0, 0f);
        Touch a = default, b = default;
        foreach (var touch in Input.Touches)
            if (!Operable) break;
            else if (!touch.Real) wheel += touch.Moved.X * MathF.Sign(touch.Position.X);
            else if (!touch.Over && _fingers.Contains(touch.Finger))
            {
                if (fingers == 0) a = touch;
                else if (fingers == 1) b = touch;
                fingers++;
            }

        var drags = fingers == 1 && (IsOperating || Vector2.Distance(a.Position, _touchedAt) > operationAgility);
        if (drags) Drag(a.Moved, time);
        else if (fingers > 1) Pinch(a, b);
        if (wheel != 0) Zoom(camera.Size - wheel * scaleMultiple, Input.Pointer);
        Tell(ref _dragAction, drags, DragStartEvent, DragEndEvent);
        Tell(ref _scaleAction, fingers > 1 || wheel != 0, ScaleStartEvent, ScaleEndEvent);
        return fingers > 0;
    }

    /// <summary>The mouse tells of itself more rarely than pictures are drawn, so only several steps together say how fast it is.</summary>
    void Drag(Vector2 moved, float time)
    {
        const float newest = 0.3f;
        var way = -moved * UnitsPerPixel;
        Pull(way);
        _moveSpeed = Vector2.Lerp(_moveSpeed, way / time, newest);
        _brake = Vector2.Abs(_moveSpeed) / inchAcceleratedTime;
    }

    /// <summary>The places that two fingers touch stay below them.</summary>
    void Pinch(in Touch a, in Touch b)
    {
        const float nearest = 20;
        var (fromA, fromB) = (a.Position - a.Moved, b.Position - b.Moved);
        var apart = MathF.Max(Vector2.Distance(a.Position, b.Position), nearest);
        Zoom(camera.Size * MathF.Max(Vector2.Distance(fromA, fromB), nearest) / apart, (fromA + fromB) / 2);
        Pull((a.Moved + b.Moved) / -2 * UnitsPerPixel);
        ResetSpeed();
    }

    float UnitsPerPixel => camera.Size * 2 / Math.Max(Screen.Height, 1);

    void Pull(Vector2 way)
    {
        var (x, y) = Edges(camera.Size);
        Place = new(x.Pull(Place.X, way.X), y.Pull(Place.Y, way.Y), Place.Z);
    }

    /// <summary>What lies at a point of the screen stays there.</summary>
    void Zoom(float size, Vector2 around)
    {
        var before = UnitsPerPixel;
        camera.Size = Math.Clamp(size, viewSize.Nearest, Farthest);
        var way = (around - new Vector2(Screen.Width, Screen.Height) / 2) * (before - UnitsPerPixel);
        var (x, y) = Edges(camera.Size);
        Place = new(x.Move(Place.X, way.X), y.Move(Place.Y, way.Y), Place.Z);
    }

    void Glide(float time)
    {
        var (right, up, nearer) = Operable ? (Held(Key.Left, Key.Right), Held(Key.Down, Key.Up), Held(Key.Minus, Key.Plus)) : (0, 0, 0);
        if (nearer != 0) Zoom(camera.Size - nearer * KeyZoom * time, new Vector2(Screen.Width, Screen.Height) / 2);
        var (x, y) = Edges(camera.Size);
        Place = new(Along(x, Place.X, right, ref _moveSpeed.X, ref _brake.X), Along(y, Place.Y, up, ref _moveSpeed.Y, ref _brake.Y), Place.Z);

        float Along(in MapCameraEdge edge, float at, int key, ref float speed, ref float brake)
        {
            if (key == 0) return edge.Glide(at, ref speed, brake, inchSideTime, time);
            at = edge.Drive(at, ref speed, key * KeySpeed * camera.Size, time);
            brake = MathF.Abs(speed) / inchAcceleratedTime;
            return at;
        }

        static int Held(Key less, Key more) => (Input.Held(more) ? 1 : 0) - (Input.Held(less) ? 1 : 0);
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

    public void ResetSpeed() => (_moveSpeed, _brake) = (default, default);

    (MapCameraEdge X, MapCameraEdge Y) Edges(float size)
    {
        var (wide, give) = (size * SceneRate, inchSideRate * size);
        return (MapCameraEdge.Between(viewSize.viewWidthMin + wide, viewSize.viewWidthMax - wide, give),
            MapCameraEdge.Between(viewSize.viewHeightMin + size, viewSize.viewHeightMax - size, give));
    }

    /// <summary>Scenes may come nearer or go farther than the player.</summary>
    void FixCamera()
    {
        if (Operable) camera.Size = Math.Clamp(camera.Size, viewSize.Nearest, Farthest);
        var (x, y) = Edges(camera.Size);
        Place = new(x.Fix(Place.X), y.Fix(Place.Y), viewSize.cameraZ);
    }
}
