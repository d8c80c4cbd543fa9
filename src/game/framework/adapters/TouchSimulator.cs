/*
 * Turns the input's touches into began, moved, ended and long-pressed callbacks with positions in
 * the object's space. Each update first looks for a new touch on the collider and, if there is
 * none, follows the finger stored in _lastTouchIndex. RegisterEventHandler replaces all four
 * handlers at once; a null one is skipped.
 */
namespace WqKit;

/// <summary>
/// Follows one finger on the object's collider, in the object's own space. The finger that came last counts; one that slides
/// off the collider has ended.
/// </summary>
public sealed class TouchSimulator : Component
{
    [Authored] float _longPressMeasure = 0.6f;

    Action<Vector2>? _onTouchBegan, _onTouchMoved, _onTouchEnded, _onLongPressed;
    float _longPressTime;
    Vector2 _lastTouchPos;
    int _lastTouchIndex = None;

    const int None = -1;

    public void RegisterEventHandler(Action<Vector2>? began, Action<Vector2>? moved, Action<Vector2>? ended, Action<Vector2>? longPressed) =>
        (_onTouchBegan, _onTouchMoved, _onTouchEnded, _onLongPressed) = (began, moved, ended, longPressed);

    protected override void OnEnable() => _lastTouchIndex = None;

    protected override void OnUpdate() => DoTouchLogic();

    public bool ColliderTouched(Vector2 screen) => EventUtil.IsHit(Object, screen);

    /// <summary>
    /// Without a main camera the last position stays.
    /// </summary>
    public void SetTouchObjPos(Vector2 screen)
    {
        if (Camera.Main is { } camera && Object.ToLocal(camera.ToWorld(screen)) is var at) _lastTouchPos = new(at.X, at.Y);
    }

    /// <summary>Ends the touch, although the finger may still be there.</summary>
    public void CancelTouch()
    {
        // Cleared before the callback, so a finger still down is no longer followed and must touch
        // anew to count.
        Forget();
        _onTouchEnded?.Invoke(_lastTouchPos);
    }

    void Forget() => (_lastTouchIndex, _longPressTime) = (None, 0);

    void DoTouchLogic()
    {
        foreach (var touch in Input.Touches)
        {
            // A button or a box over the area takes the touch.
            if (touch.Phase != TouchPhase.Began || !ColliderTouched(touch.Position) || PointerHit.Find(touch.Position).OnCanvas) continue;
            Begin(touch);
            return;
        }
        foreach (var touch in Input.Touches)
        {
            if (touch.Finger != _lastTouchIndex) continue;
            // When the finger slides off, the position isn't updated: the ended callback gets the
            // last point on the collider.
            if (ColliderTouched(touch.Position)) Follow(touch);
            else CancelTouch();
            return;
        }
    }

    void Begin(in Touch touch)
    {
        // The former finger's end is told before its position is overwritten.
        if (_lastTouchIndex != None) _onTouchEnded?.Invoke(_lastTouchPos);
        _lastTouchIndex = touch.Finger;
        SetTouchObjPos(touch.Position);
        _longPressTime = 0;
        _onTouchBegan?.Invoke(_lastTouchPos);
    }

    void Follow(in Touch touch)
    {
        SetTouchObjPos(touch.Position);
        switch (touch.Phase)
        {
            case TouchPhase.Moved:
                _longPressTime = 0;
                _onTouchMoved?.Invoke(_lastTouchPos);
                break;
            // Fires once per rest: with 0.6 s and steps of 0.25 s the third step reaches 0.75, and
            // the guard then stops the count until a move or a new touch resets it.
            case TouchPhase.Stationary when _longPressTime < _longPressMeasure:
                _longPressTime += touch.DeltaTime;
                if (_longPressTime >= _longPressMeasure) _onLongPressed?.Invoke(_lastTouchPos);
                break;
            case TouchPhase.Ended or TouchPhase.Cancelled:
                CancelTouch();
                break;
        }
    }
}
