using System.Numerics;

namespace Stage;

/// <summary>
/// Moves a content that is larger than the view: by dragging it, with the wheel, or by code. Released, it glides on; beyond its
/// ends it gives way softly and comes back. The view is the content's parent, which usually has a <see cref="ClipArea"/>.
/// </summary>
public sealed class ScrollView : Component, IDraggable, IWheelable
{
    const float KeptSpeed = 0.135f, WheelStep = 160, WheelTime = 0.12f, ReturnTime = 0.1f;

    /// <summary>Pixels a second, and pixels that the wheel has still to go: with less, nothing comes in place of what somebody aims at.</summary>
    const float Slow = 60, Near = 30;

    public SceneObject? Content;
    public bool Horizontal, Vertical = true;

    /// <summary>Raised with the new <see cref="Position"/> whenever the content has moved.</summary>
    public event Action<Vector2>? Scrolled;

    /// <summary>Pixels a second, while nobody holds the content.</summary>
    [Runtime] public Vector2 Speed;

    Vector2 _held, _heldAt, _wheelLeft, _last;
    bool _dragged, _settled = true;

    /// <summary>
    /// What part of the way the content has gone on both axes: from 0 at its left and lower end to 1 at its right and upper end.
    /// A content that fits into the view is at 0, 1.
    /// </summary>
    public Vector2 Position
    {
        get
        {
            var (low, high) = Room();
            return new(high.X > low.X ? (high.X - At.X) / (high.X - low.X) : 0, high.Y > low.Y ? (high.Y - At.Y) / (high.Y - low.Y) : 1);
        }
        set
        {
            var (low, high) = Room();
            Speed = _wheelLeft = default;
            MoveTo(high - (high - low) * value);
        }
    }

    Vector2 At => new(Content!.LocalPosition.X, Content.LocalPosition.Y);

    UIRect View => Content!.Parent!.Rect!;

    /// <summary>The lowest and the highest place that the content may have. It stays at its upper left while it fits into the view.</summary>
    (Vector2 Low, Vector2 High) Room()
    {
        if (Content?.Rect is not { } content || Content.Parent?.Rect is not { } view) return default;
        var scale = new Vector2(Content.LocalScale.X, Content.LocalScale.Y);
        var (atLeft, atRight) = (view.Min.X - content.Min.X * scale.X, view.Max.X - content.Max.X * scale.X);
        var (atBottom, atTop) = (view.Min.Y - content.Min.Y * scale.Y, view.Max.Y - content.Max.Y * scale.Y);
        return (new(Math.Min(atRight, atLeft), atTop), new(atLeft, Math.Max(atBottom, atTop)));
    }

    bool IDraggable.TakesDrag(PointerEvent e)
    {
        if (Content == null) return false;
        var way = Vector2.Abs(e.Position - e.Start);
        return Horizontal && way.X > Pointers.Slack && (Vertical || way.X >= way.Y) || Vertical && way.Y > Pointers.Slack && (Horizontal || way.Y >= way.X);
    }

    bool IDraggable.Stop(SceneObject pressed)
    {
        // What stands beside the content, as the button that closes a box, is always meant.
        var moved = (Speed.Length() > Slow || _wheelLeft.Length() > Near) && Content != null && pressed.IsBelow(Content);
        Speed = _wheelLeft = default;
        return moved;
    }

    void IDraggable.DragBegan(PointerEvent e)
    {
        _dragged = true;
        _settled = false;
        _wheelLeft = default;
        (_heldAt, _held) = (At, e.In(Content!.Parent!));
    }

    void IDraggable.Dragged(PointerEvent e)
    {
        if (!_dragged || Content == null) return;
        var to = _heldAt + e.In(Content.Parent!) - _held;
        var (low, high) = Room();
        var size = View.Size;
        MoveTo(new(GiveWay(to.X, low.X, high.X, size.X), GiveWay(to.Y, low.Y, high.Y, size.Y)));
    }

    void IDraggable.DragEnded(PointerEvent e) => _dragged = false;

    bool IWheelable.Wheel(float turns)
    {
        var (low, high) = Room();
        if (Vertical && high.Y > low.Y) _wheelLeft.Y -= turns * WheelStep;
        else if (Horizontal && high.X > low.X) _wheelLeft.X += turns * WheelStep;
        else return false;
        Speed = default;
        return true;
    }

    protected override void OnDisable()
    {
        _dragged = false;
        Speed = _wheelLeft = default;
    }

    protected override void OnLateUpdate()
    {
        if (Content == null || Content.Parent?.Rect is null) return;
        var time = Clock.UnscaledDelta;
        if (_dragged) Speed = Vector2.Lerp(Speed, (At - _last) / time, 0.4f);
        else Drift(time);
        _last = At;
    }

    void Drift(float time)
    {
        var at = At;
        var (low, high) = Room();
        var goal = Vector2.Clamp(at, low, high);
        if (_wheelLeft != default) Wheel(ref at, low, high, time);
        else if (_settled && Speed == default) at = goal;
        else
        {
            at.X = Glide(at.X, goal.X, ref Speed.X, time);
            at.Y = Glide(at.Y, goal.Y, ref Speed.Y, time);
            _settled = at == goal && Speed == default;
        }
        MoveTo(at);
    }

    void Wheel(ref Vector2 at, Vector2 low, Vector2 high, float time)
    {
        var step = _wheelLeft.LengthSquared() < 1 ? _wheelLeft : _wheelLeft * (1 - MathF.Exp(-time / WheelTime * 3));
        _wheelLeft -= step;
        var to = Vector2.Clamp(at + step, low, high);
        if (to == at) _wheelLeft = default;
        at = to;
    }

    /// <summary>Runs out while it has speed; beyond an end it is drawn back.</summary>
    static float Glide(float at, float goal, ref float speed, float time)
    {
        if (at != goal)
        {
            speed *= MathF.Exp(-time / ReturnTime * 2);
            at = goal + (at - goal) * MathF.Exp(-time / ReturnTime) + speed * time;
            if (MathF.Abs(at - goal) >= 0.5f || MathF.Abs(speed) >= 30) return at;
            speed = 0;
            return goal;
        }
        if (speed == 0) return at;
        speed *= MathF.Pow(KeptSpeed, time);
        if (MathF.Abs(speed) < 5) speed = 0;
        return at + speed * time;
    }

    /// <summary>Beyond the ends the content follows the finger less and less.</summary>
    static float GiveWay(float to, float low, float high, float size)
    {
        var beyond = to < low ? to - low : to > high ? to - high : 0;
        return beyond == 0 || size <= 0 ? to : to - beyond + MathF.Sign(beyond) * (1 - 1 / (MathF.Abs(beyond) * 0.55f / size + 1)) * size;
    }

    void MoveTo(Vector2 to)
    {
        if (Content == null) return;
        var at = At;
        if (!Horizontal) to.X = at.X;
        if (!Vertical) to.Y = at.Y;
        if (to == at) return;
        Content.LocalPosition = new(to, Content.LocalPosition.Z);
        Scrolled.Tell(Position);
    }
}
