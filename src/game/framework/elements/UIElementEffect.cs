namespace WqKit;

/// <summary>
/// Plays short animations on one view of a UI element: when it is shown, hidden, pressed and released, and while it rests.
/// The element's template says which; only one plays at a time, and each begins from the size and turn that the view had at creation.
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

    bool _prepared;
    Vector3 _scale, _eulerAngles;

    /// <summary>Where the present effect found the view, and how far one before has left it from its place.</summary>
    Vector3 _start, _away;

    UIElementEffectBaseAction? _currAction;

    /// <summary>The present effect has ended, and its listener is just being told.</summary>
    bool _ended;

    PointerListener? _listener;
    Control? _selectable;

    /// <summary>The button's own answer to the pointer. It rests while an effect plays, or the two would fight over the view.</summary>
    PressMotion? _pressMotion;

    /// <summary>The pointer went down on the element, and the view may have shrunk.</summary>
    bool _pressed;

    float _autoHideTimeLeft = -1;

    protected override void OnCreate() => Prepare();

    /// <summary>Gets to know the view, which may be wanted before the element was ever active.</summary>
    void Prepare()
    {
        if (_prepared) return;
        _prepared = true;
        if (effectView == null) effectView = Object.Find(UIElementEffectDefaultEffectViewName) ?? Object;
        if (activeChangeTarget == null) activeChangeTarget = effectView;
        (_scale, _eulerAngles) = (effectView.LocalScale, effectView.LocalAngles);
        (_selectable, _pressMotion) = (Get<Control>(), effectView.Get<PressMotion>());
        if (_selectable != null) TryDefaultSelectedAction();
        if (activeChange) activeChangeTarget.SetActive(false);
    }

    /// <summary>Nobody will tell it of the pointer's release.</summary>
    protected override void OnDisable()
    {
        if (_pressed) StopEffect();
    }

    protected override void OnUpdate()
    {
        if (_autoHideTimeLeft <= 0) return;
        _autoHideTimeLeft -= Clock.Delta;
        if (_autoHideTimeLeft <= 0) TriggerAction(hideAction);
    }

    /// <summary>Makes the element shrink under the pointer, unless its template says otherwise or it does so by itself.</summary>
    public void TryDefaultSelectedAction()
    {
        Prepare();
        if (Get<PressMotion>() == null)
        {
            if (downAction == null) downAction = Object.Add<UIElementEffectClickDownAction>();
            if (upAction == null) upAction = Object.Add<UIElementEffectClickUpAction>();
        }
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
        if (!IsSelectable()) return;
        if (downAction == null) StopEffect();
        else TriggerAction(downAction);
        _pressed = true;
    }

    public void OnUp(SceneObject go)
    {
        if (IsSelectable()) Release();
    }

    void Release()
    {
        _pressed = false;
        TriggerAction(upAction == null ? breatheAction : upAction);
    }

    public float TriggerAction(UIElementEffectBaseAction? action)
    {
        if (action == null) return 0;
        Prepare();
        StopEffect();
        _pressMotion?.Enabled = false;
        (_currAction, _ended, _start) = (action, false, Place);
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
        _pressed = false;
        if (!_prepared || effectView == null) return;
        (effectView.LocalScale, effectView.LocalAngles) = (_scale * (_pressMotion?.Scale ?? 1), _eulerAngles);
        effectView.LocalPosition -= _away;
        _away = default;
    }

    Vector3 Away => _currAction is { Moves: true } && !_ended ? Place - _start : _away;

    Vector3 Place => effectView == null ? default : TransformUtil.GetAnchoredPosition(effectView);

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
        _away = Away;
        _pressMotion?.Enabled = true;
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

    /// <summary>Whether the pointer may press it. What is pressed just then grows back, since nobody will tell it of the release.</summary>
    public void SetSelectable(bool value)
    {
        Prepare();
        if (!value && _pressed) Release();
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

    public Vector3 EffectViewOriginalLocalPosition => EffectViewCurrLocalPosition - Away;
    public Vector3 EffectViewCurrLocalPosition => effectView.Alive()?.LocalPosition ?? default;
}
