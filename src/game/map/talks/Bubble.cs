using WqKit;

namespace Brisklume;

/// <summary>A bubble on a canvas that follows something in the world. It comes after a delay, and goes after its time.</summary>
public abstract class Bubble : Component
{
    /// <summary>What is seen of it, and the box in that.</summary>
    public SceneObject content, box;

    /// <summary>One that has gone waits here for the next time.</summary>
    public bool isCache = true;

    /// <summary>Letters that are read in a second.</summary>
    public float readSpeed = 14;

    float _delayTime = -1, _showTime = -1, _stay;
    bool _usePadding, _pause, _leaves;
    BubblePlace _place;

    /// <summary>Counts all that have begun: who was here first stays where he is.</summary>
    static int _begun;
    int _turn;
    CurveTemplate? _motion;

    /// <summary>What it follows; nobody has it while there is none.</summary>
    [Runtime] public SceneObject? target;

    public bool IsActive
    {
        get => Object.ActiveSelf;
        set
        {
            if (Object.ActiveSelf == value) return;
            (_delayTime, _showTime, _pause) = (-1, -1, false);
            Object.SetActive(value);
            if (!value && !isCache) Object.Destroy();
        }
    }

    protected override void OnCreate() => _place = new(box.Rect!.At.Y - box.Rect.Height / 2);

    /// <summary>Comes for its target.</summary>
    protected void Begin(float delay, bool usePadding)
    {
        StopMotion();
        IsActive = true;
        (_delayTime, _usePadding, _leaves, _turn) = (delay, usePadding, false, ++_begun);
        content.SetActive(false);
        _place.Begin();
        if (delay <= 0) ShowAnim();
        Step(0);
    }

    /// <summary>Waits, and then shows itself again.</summary>
    protected void Again(float delay) => _delayTime = delay;

    /// <summary>Goes by itself after so many seconds; below 0 it stays.</summary>
    protected void StayFor(float seconds) => _showTime = _stay = seconds;

    /// <summary>The box gets as narrow as it can be without more lines.</summary>
    protected void FitTo(Text text)
    {
        const float minWidth = 200, maxWidth = 600;
        var size = text.Comfortable(maxWidth, narrow: true);
        box.Rect!.Resize(new Vector2(MathF.Max(MathF.Ceiling(size.X), minWidth), MathF.Ceiling(size.Y)) + new Vector2(72, 44));
    }

    protected virtual void ShowAnim() => Play("Dialog_in", null);

    protected virtual void HideAnim()
    {
        // What nobody sees has nothing to leave with.
        if (!content.ActiveSelf)
        {
            IsActive = false;
            return;
        }
        _leaves = true;
        Play("Dialog_out", () => IsActive = false);
    }

    public virtual void Stop()
    {
        if (IsActive && !_leaves) HideAnim();
    }

    /// <summary>Or what comes again would go when its last motion ends.</summary>
    void StopMotion()
    {
        _motion.Alive()?.StopMoving(content);
        _motion = null;
    }

    void Play(string curve, Action? then)
    {
        StopMotion();
        content.LocalScale = Vector3.One;
        if (AssetUtility.CreateCurveTemplate(curve) is not { } motion)
        {
            then?.Invoke();
            return;
        }
        _motion = motion;
        (motion.target, motion.endCallBack) = (content, then);
        motion.isExecute = true;
    }

    public void PauseOrResume(bool pause)
    {
        pause &= IsActive;
        if (_pause == pause) return;
        _pause = pause;
        // What has mostly been read isn't said again.
        if (pause || _delayTime > 0 || _showTime <= 0 || _showTime > _stay / 2) return;
        _showTime = -1;
        HideAnim();
    }

    /// <summary>After the camera has moved.</summary>
    protected override void OnLateUpdate() => Step(Clock.Delta);

    void Step(float seconds)
    {
        if (target.Alive() is not { Active: true })
        {
            IsActive = false;
            return;
        }
        if (_pause)
        {
            content.SetActive(false);
            return;
        }
        if (_delayTime > 0)
        {
            _delayTime -= seconds;
            content.SetActive(false);
            if (_delayTime > 0) return;
            ShowAnim();
        }
        content.SetActive(true);
        UpdateViews();
        if (_showTime <= 0) return;
        _showTime -= seconds;
        if (_showTime <= 0) HideAnim();
    }

    /// <summary>From the middle of the box to what it belongs to.</summary>
    protected Vector2 DirectionToTarget => End - (box.Rect!.At + box.Rect.Centre);

    /// <summary>Where the way to it ends, from its own place.</summary>
    protected Vector2 End => _place.End;

    protected virtual void UpdateViews()
    {
        if (BubbleExtension.bubbleParent.Alive() is not { Rect: not null } parent || Object.GetInParents<Canvas>()?.SeenBy is not { } eye) return;
        var at = eye.ToLocal(parent, eye.ToScreen(target!.Position));
        Object.LocalPosition = new(at, 0);
        // What somebody says to himself who isn't in sight is for nobody.
        if (!_usePadding && !BubblePlace.IsInSight(parent, at, eye)) content.SetActive(false);
        else box.Rect!.At = _place.Find(this, parent, box.Rect, at, eye);
    }

    /// <summary>Notes where the boxes are that were seen before this one.</summary>
    internal void FindEarlier(List<BubblePlace.Area> boxes)
    {
        boxes.Clear();
        foreach (var other in BubbleExtension.Bubbles)
            if (other != this && other._turn < _turn && other.Alive() is { IsActive: true } && other.content.ActiveSelf && other.box.Rect is { } rect)
                boxes.Add(new(other.Object.LocalPosition.AsVector2() + rect.At + rect.Min, other.Object.LocalPosition.AsVector2() + rect.At + rect.Max));
    }
}
