namespace WqKit;

/// <summary>
/// Plays short animations on one view of a UI element: when it is shown, hidden, pressed and released, and while it rests.
/// The element's template says which; only one plays at a time, and each begins from the pose that the view had at creation.
/// While the element is being shown or hidden it doesn't react to the pointer.
/// </summary>
public class UIElementEffect : Component
{
    /// <summary>The child that is animated when the template names none.</summary>
    public const string UIElementEffectDefaultEffectViewName = "Content";

    public SceneObject? effectView;

    /// <summary>Showing switches <see cref="activeChangeTarget"/> on, and having hidden switches it off.</summary>
    public bool activeChange;

    /// <summary>The view itself when not set.</summary>
    public SceneObject? activeChangeTarget;

    /// <summary>Seconds from the end of the show effect until it hides by itself; not above 0: never.</summary>
    public float autoHideTimeLength = -1;

    public UIElementEffectBaseAction? showAction, hideAction, downAction, upAction, breatheAction;

    /// <summary>Told whenever an effect ends, and whether it was interrupted. It may begin the next one.</summary>
    public Action<bool>? actionFinishCallback;

    Vector3 _scale, _position, _eulerAngles;
    UIElementEffectBaseAction? _currAction;

    /// <summary>The present effect has ended, and its listener is just being told.</summary>
    bool _ended;

    PointerListener? _listener;
    Control? _selectable;
    float _autoHideTimeLeft = -1;

    protected override void OnCreate()
    {
        if (effectView == null) effectView = Object.Find(UIElementEffectDefaultEffectViewName) ?? Object;
        if (activeChangeTarget == null) activeChangeTarget = effectView;
        (_scale, _position, _eulerAngles) = (effectView.LocalScale, effectView.LocalPosition, effectView.LocalAngles);
        _selectable = Get<Control>();
        if (_selectable != null) TryDefaultSelectedAction();
        if (activeChange) activeChangeTarget.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (_autoHideTimeLeft <= 0) return;
        _autoHideTimeLeft -= Clock.Delta;
        if (_autoHideTimeLeft <= 0) TriggerAction(hideAction);
    }

    /// <summary>Makes the element shrink under the pointer, unless its template says otherwise.</summary>
    public void TryDefaultSelectedAction()
    {
        if (downAction == null) downAction = Object.Add<UIElementEffectClickDownAction>();
        if (upAction == null) upAction = Object.Add<UIElementEffectClickUpAction>();
        if (hideAction == null)
        {
            var stable = Object.Add<UIElementEffectStableAction>();
            stable.delayTime = 1;
            hideAction = stable;
        }
        if (_listener != null) return;
        _listener = PointerListener.Of(Object);
        _listener.Down += OnDown;
        _listener.Up += OnUp;
    }

    // Each returns the length of the effect in seconds.
    public float ShowAnim() => TriggerAction(showAction);
    public float HideAnim() => TriggerAction(hideAction);
    public float ShowBreathe() => TriggerAction(breatheAction);

    public void OnDown(SceneObject go)
    {
        if (IsSelectable()) TriggerAction(downAction);
    }

    public void OnUp(SceneObject go)
    {
        if (IsSelectable()) TriggerAction(upAction);
    }

    public float TriggerAction(UIElementEffectBaseAction? action)
    {
        if (action == null) return 0;
        StopEffect();
        (_currAction, _ended) = (action, false);
        if (IsShowAction)
        {
            if (activeChange) activeChangeTarget.Alive()?.SetActive(true);
            SetSelectable(false);
        }
        else if (IsHideAction)
        {
            _autoHideTimeLeft = -1;
            SetSelectable(false);
        }
        return action.StartAction(effectView!, FinishAction);
    }

    /// <summary>Interrupts what plays and puts the view back.</summary>
    public void StopEffect()
    {
        if (_currAction is not null && !_ended)
        {
            _currAction.StopAction();
            ResetCurrAction(true);
        }
        if (effectView == null) return;
        (effectView.LocalScale, effectView.LocalAngles) = (_scale, _eulerAngles);
        // In a column or row the place isn't the element's own.
        if (effectView.Parent?.Get<Layout>() is null) effectView.LocalPosition = _position;
    }

    public void Reset()
    {
        StopEffect();
        _autoHideTimeLeft = -1;
        if (activeChange) activeChangeTarget.Alive()?.SetActive(false);
    }

    public void ResetCurrAction(bool interrupt)
    {
        if (IsShowAction)
        {
            SetSelectable(true);
            _autoHideTimeLeft = autoHideTimeLength;
        }
        else if (IsHideAction)
        {
            if (activeChange) activeChangeTarget.Alive()?.SetActive(false);
            SetSelectable(true);
        }
        _ended = true;
        actionFinishCallback.Tell(interrupt);
        if (_ended) _currAction = null;
    }

    /// <summary>An effect has come to its end. After showing and after a press the element begins to breathe.</summary>
    public void FinishAction()
    {
        var breathes = IsShowAction || IsUpAction;
        ResetCurrAction(false);
        if (breathes && _currAction is null) TriggerAction(breatheAction);
    }

    public void SetSelectable(bool value)
    {
        if (_listener != null) _listener.Enabled = value;
        if (_selectable != null) _selectable.Busy = !value;
    }

    public bool IsSelectable() => _listener is { Destroyed: false, Enabled: true };

    public bool IsShowAction => Plays(showAction);
    public bool IsHideAction => Plays(hideAction);
    public bool IsUpAction => Plays(upAction);
    public bool IsDownAction => Plays(downAction);
    public bool IsBreatheAction => Plays(breatheAction);

    bool Plays(UIElementEffectBaseAction? action) => _currAction is not null && ReferenceEquals(_currAction, action);

    public Vector3 EffectViewOriginalLocalPosition => _position;
    public Vector3 EffectViewCurrLocalPosition => effectView.Alive()?.LocalPosition ?? default;
}
