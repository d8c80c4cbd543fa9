namespace WqKit;

/// <summary>
/// Where several fingers at once would do harm: only the first one reaches the interface until it is lifted, and an object that
/// has just been clicked isn't clicked again by mistake.
/// </summary>
public sealed class WqStandaloneInputModule : Component
{
    const int Nobody = int.MinValue;

    [Authored] bool _multiTouchEnabled = true;
    [Authored] float _singleClickInterval = 0.2f;

    int _lastFingerID = Nobody;
    SceneObject? _lastSingleClickObject;
    double _lastSingleClickTime;

    protected override void OnEnable() => (Pointers.Accepts, Pointers.MayClick) = (Accepts, MayClick);

    protected override void OnDisable()
    {
        if (ReferenceEquals(Pointers.Accepts?.Target, this)) (Pointers.Accepts, Pointers.MayClick) = (null, null);
        _lastFingerID = Nobody;
    }

    bool Accepts(Touch touch)
    {
        if (touch.Phase == TouchPhase.Began && _lastFingerID == Nobody) _lastFingerID = touch.Finger;
        var locked = touch.Finger == _lastFingerID;
        if (locked && touch.Over) _lastFingerID = Nobody;
        return _multiTouchEnabled || locked;
    }

    bool MayClick(SceneObject o)
    {
        if (!_multiTouchEnabled && o == _lastSingleClickObject && Clock.UnscaledTime - _lastSingleClickTime <= _singleClickInterval) return false;
        (_lastSingleClickObject, _lastSingleClickTime) = (o, Clock.UnscaledTime);
        return true;
    }
}
