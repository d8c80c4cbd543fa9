using WqKit;

namespace Brisklume;

/// <summary>The motion with which a box comes or goes.</summary>
public enum PopupEffectType { NONE, SLIDE_UP, SLIDE_DOWN, SLIDE_LEFT, SLIDE_RIGHT, FADE, JELLY, FLOAT, DIY }

/// <summary>
/// The base of every box: how it comes and goes, its sounds, the counters and the darkness that it wants around it, and
/// its answer to the back key.
/// </summary>
public abstract partial class PopupPanel : Component, IEscape
{
    const int animActionTag = 2000001;
    const float DoubleClickTime = 0.3f;
    const float JellyInTime = 0.85f, JellyOutTime = 0.45f, SlideInTime = 0.65f, SlideOutTime = 0.3f, FloatInTime = 1, FloatOutTime = 0.6f;

    /// <summary>The part that moves, scales and fades; the whole box when not set.</summary>
    public SceneObject? mainContent;

    /// <summary>Which counters the box wants to see.</summary>
    public UserInfoParams? userInfoParams;

    /// <summary>What the enter key presses.</summary>
    public Button? enterButton;

    bool _showing, _hiding;
    UIBoxOverlayInfo _uiBoxOverlayInfo;
    CanvasGroupFade _canvasGroupFade;
    CurveTemplate? _curve;
    readonly List<UIElementEffect> _uiEffects = [];
    Vector3 _originalPos, _originalScale;
    PopupPanelAnimInfo? _popupPanelAnimInfo;

    public delegate void OnDoneHandler();

    /// <summary>Raised when the box is all there, and when it has gone.</summary>
    public event OnDoneHandler? OnShowDone, OnHideDone;

    public bool IsShowing => _showing;
    public bool IsHiding => _hiding;
    public bool IsShowingOrHiding => _showing || _hiding;

    /// <summary>The request with which it was shown or hidden last.</summary>
    public PopupPanelAnimInfo? popupPanelAnimInfo => _popupPanelAnimInfo;
    public UIBoxOverlayInfo uiBoxOverlayInfo => _uiBoxOverlayInfo;

    protected override void OnCreate()
    {
        Object.Tag = EscapeTraverse.Tag;
        Object.Name = Object.Name.Replace("(Clone)", "");
        _uiBoxOverlayInfo = Object.GetOrAdd<UIBoxOverlayInfo>();
        _uiBoxOverlayInfo.BoxOverlayClick = () =>
        {
            if (_canvasGroupFade.canvasGroup!.Touchable) BoxOverlayClick();
        };
        mainContent ??= Object;
        UpdateOriginalPos();
        UpdateOriginalScale();
        _canvasGroupFade = mainContent.GetOrAdd<CanvasGroupFade>();
    }

    protected override void OnDestroy()
    {
        if (!GameManager.GameIsActive) return;
        SetUserInfo(false);
        StopAnim();
        _popupPanelAnimInfo = null;
    }

    /// <summary>Takes the content's present place or size as the designed one.</summary>
    public void UpdateOriginalPos() => _originalPos = TransformUtil.GetAnchoredPosition(mainContent!);
    public void UpdateOriginalScale() => _originalScale = mainContent!.LocalScale;

    /// <summary>Puts the content back to its designed place, and says where that is in a window of the present size.</summary>
    Vector3 GoHome()
    {
        TransformUtil.SetAnchoredPosition(mainContent!, _originalPos);
        return mainContent!.LocalPosition;
    }

    public void SetUserInfo(bool show)
    {
        if (UserInfo.Current is not { } bar || userInfoParams == null) return;
        if (show) bar.Show(userInfoParams);
        else bar.Hide(userInfoParams);
    }

    // ---- what a box may answer in its own way

    /// <summary>The plain answer swallows the key and leaves the box open.</summary>
    public virtual bool CanEscape() => !TutorManager.isTutorAct;

    /// <summary>The answer of most boxes: they close, unless a lesson is waiting for something else.</summary>
    protected static bool EscapeBy(Action close)
    {
        if (TutorManager.isTutorAct) return false;
        close();
        return true;
    }

    /// <summary>Nobody answers a question before it can be read, or against a lesson that waits for something else.</summary>
    public void Enter()
    {
        if (!IsShowingOrHiding && !TutorManager.isTutorAct) enterButton?.Click();
    }

    /// <summary>The player touched the darkness around the box.</summary>
    public virtual void BoxOverlayClick() { }

    public virtual PopupEffectType GetEffectTypeByWayType(PopupPanelWayType way) => way switch
    {
        PopupPanelWayType.Normal => PopupEffectType.JELLY,
        PopupPanelWayType.Recover => PopupEffectType.FADE,
        PopupPanelWayType.SLIDE_UP => PopupEffectType.SLIDE_UP,
        PopupPanelWayType.SLIDE_DOWN => PopupEffectType.SLIDE_DOWN,
        PopupPanelWayType.SLIDE_LEFT => PopupEffectType.SLIDE_LEFT,
        PopupPanelWayType.SLIDE_RIGHT => PopupEffectType.SLIDE_RIGHT,
        _ => PopupEffectType.NONE,
    };

    protected virtual void OnShowEffectStart()
    {
        _showing = true;
        Object.SetActive(true);
        PlayShowEffectSound();
        if (BlackBar.Current.Alive() is { IsShow: true } bar) bar.Hide();
        SetUserInfo(true);
        EventManager.ExecuteEvent(GameConfig.UI_VIEW_SHOW_START, Object.Name);
    }

    protected virtual void PlayShowEffectSound() => SoundManager.WindowOpen(1);

    protected virtual void OnShowEffectDone()
    {
        _showing = false;
        Tell(OnShowDone);
        EventManager.ExecuteEvent(GameConfig.UI_VIEW_SHOW_FINISHED, Object.Name);
    }

    protected virtual void OnHideEffectStart()
    {
        _hiding = true;
        PlayHideEffectSound();
        if (BlackBar.Current.Alive() is { IsShow: false } bar) bar.Show();
    }

    protected virtual void PlayHideEffectSound() => SoundManager.WindowClose(1);

    protected virtual void OnHideEffectDone()
    {
        _hiding = false;
        SetUserInfo(false);
        Object.SetActive(false);
        Tell(OnHideDone);
        // Who heard that may have opened it again.
        if (_showing) return;
        if (_popupPanelAnimInfo != null && UIManager.Instance?.GetCacheGameObject(_popupPanelAnimInfo.popupPanelType) != null)
        {
            StopAnim();
            _popupPanelAnimInfo = null;
        }
        else Object.Destroy();
    }

    static void Tell(OnDoneHandler? done)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(done)) new Action(listener).Tell();
    }

    /// <summary>How much further a box comes down from above.</summary>
    protected virtual float GetExtraYoffset() => 0;

    // ---- coming and going

    public void SetAnimInfo(PopupPanelAnimInfo info)
    {
        StopAnim();
        _popupPanelAnimInfo = info;
    }

    public void ShowPopupPanel(PopupPanelAnimInfo info)
    {
        SetAnimInfo(info);
        Object.SiblingIndex = int.MaxValue;
        info.InvokeOnLoadDone(this);
        OnShowEffectStart();
        // It may have found at once that there is nothing to show.
        if (_hiding) return;
        // It may have grown with what it shows, and its motion ends at the size that it has now.
        mainContent!.Get<FitParent>()?.FitAnew();
        UpdateOriginalScale();
        FindElementEffects();
        foreach (var effect in _uiEffects) effect.ShowAnim();
        var way = GetEffectTypeByWayType(info.wayType);
        IgnoreLastClick(way is PopupEffectType.JELLY or PopupEffectType.FADE);
        switch (way)
        {
            case PopupEffectType.JELLY: PlayCurve("popupJellyCurve_in", JellyInTime, OnShowEffectDone); break;
            case PopupEffectType.FLOAT: FloatDown(); break;
            case PopupEffectType.FADE: _canvasGroupFade.FadeInAnim(OnShowEffectDone); break;
            case PopupEffectType.NONE: OnShowEffectDone(); break;
            case PopupEffectType.DIY: break;
            case var slide: SlideIn(slide); break;
        }
    }

    /// <summary>A box that appears under the pointer isn't meant by the second half of a double click.</summary>
    void IgnoreLastClick(bool ignore)
    {
        _canvasGroupFade.canvasGroup!.Touchable = !ignore;
        if (ignore) After(DoubleClickTime, () => _canvasGroupFade.canvasGroup!.Touchable = true);
    }

    public void HidePopupPanel(PopupPanelAnimInfo info)
    {
        if (_hiding) return;
        Tracker.Track("Dialog", info.trackV1, 0, info.trackV3, info.trackV4);
        // It may have grown or shrunk with the window since it came.
        if (!_showing) UpdateOriginalScale();
        SetAnimInfo(info);
        // Who waited for it to be there may have closed it just now.
        if (_hiding) return;
        try
        {
            OnHideEffectStart();
            FindElementEffects();
            foreach (var effect in _uiEffects) effect.HideAnim();
        }
        catch (Exception e)
        {
            // It would lie over the game for good.
            Log.Error($"{Object.Name} closes", e);
        }
        switch (GetEffectTypeByWayType(info.wayType))
        {
            case PopupEffectType.JELLY: PlayCurve("popupJellyCurve_out", JellyOutTime, OnHideEffectDone); break;
            case PopupEffectType.FLOAT: PlayCurve("HotBalloonUp", FloatOutTime, OnHideEffectDone, Away.Y); break;
            case PopupEffectType.FADE: _canvasGroupFade.FadeOutAnim(OnHideEffectDone); break;
            case PopupEffectType.NONE: OnHideEffectDone(); break;
            case PopupEffectType.DIY: break;
            case var slide: SlideOut(slide); break;
        }
    }

    void FindElementEffects()
    {
        _uiEffects.Clear();
        Object.CollectInChildren(_uiEffects);
    }

    /// <summary>Comes down from the sky like a balloon.</summary>
    void FloatDown()
    {
        mainContent!.LocalPosition = GoHome() + new Vector3(0, Away.Y, 0);
        PlayCurve("HotBalloonDown", FloatInTime, OnShowEffectDone, -Away.Y);
    }

    void PlayCurve(string name, float duration, Action done, float distanceY = 0)
    {
        _curve = AssetUtility.CreateCurveTemplate(name);
        if (_curve == null)
        {
            done();
            return;
        }
        (_curve.info.duration, _curve.info.distanceY) = (duration, distanceY);
        _curve.target = mainContent;
        _curve.endCallBack += done;
        _curve.isExecute = true;
    }

    /// <summary>How far away a box is out of sight: by the size of the design, or of the canvas where the window shows more than that.</summary>
    Vector2 Away
    {
        get
        {
            var design = Camera.Main?.Get<CameraAdapter>() is { } adapter
                ? new Vector2(adapter.designWidth, adapter.designHeight)
                : new(Screen.DesignWidth, Screen.DesignHeight);
            return Vector2.Max(design, Object.Parent?.Rect?.Size ?? default);
        }
    }

    void SlideIn(PopupEffectType slide)
    {
        var size = Away;
        var (from, direction) = slide switch
        {
            PopupEffectType.SLIDE_UP => (new Vector3(0, -size.Y, 0), new Vector2(0, 1)),
            PopupEffectType.SLIDE_DOWN => (new Vector3(0, size.Y + GetExtraYoffset(), 0), new Vector2(0, -1)),
            PopupEffectType.SLIDE_LEFT => (new Vector3(size.X, 0, 0), new Vector2(-1, 0)),
            _ => (new Vector3(-size.X, 0, 0), new Vector2(1, 0)),
        };
        var home = GoHome();
        mainContent!.LocalPosition = home + from;
        ShowSideAnim(home, direction.X, direction.Y, SlideInTime);
    }

    /// <summary>Beyond its place, a little back, and home.</summary>
    void ShowSideAnim(Vector3 target, float x, float y, float time)
    {
        var beyond = Screen.Landscape ? new Vector3(x * Screen.DesignWidth / 1080, y * Screen.DesignHeight / 1920, 0) : new(x, y, 0);
        var t = time / 0.68f;
        mainContent!.RunAction(new WqSequence(
            new WqEaseIn(new WqMoveTo(0.5f * t, target + 100 * beyond), 2),
            new WqMoveTo(0.1f * t, target - 80 * beyond),
            new WqMoveTo(0.08f * t, target),
            new WqCallFunc(OnShowEffectDone)) { Tag = animActionTag });
    }

    void SlideOut(PopupEffectType slide)
    {
        var size = Away;
        var to = slide switch
        {
            PopupEffectType.SLIDE_UP => new Vector3(0, size.Y, 0),
            PopupEffectType.SLIDE_DOWN => new Vector3(0, -size.Y - GetExtraYoffset(), 0),
            PopupEffectType.SLIDE_LEFT => new Vector3(size.X, 0, 0),
            _ => new Vector3(-size.X, 0, 0),
        };
        mainContent!.RunAction(new WqSequence(
            new WqEaseIn(new WqMoveTo(SlideOutTime, GoHome() + to), 2), new WqCallFunc(OnHideEffectDone)) { Tag = animActionTag });
    }

    /// <summary>Ends whatever is running at once; a show or hide that was under way still counts as done.</summary>
    public void StopAnim()
    {
        _curve.Alive()?.StopMoving(mainContent);
        _curve = null;
        _canvasGroupFade.StopActionAnim();
        _canvasGroupFade.ResetAlpha();
        mainContent.StopAction(animActionTag);
        GoHome();
        mainContent!.LocalScale = _originalScale;
        foreach (var effect in _uiEffects) effect.Alive()?.StopEffect();
        _uiEffects.Clear();
        if (_showing) OnShowEffectDone();
        else if (_hiding) OnHideEffectDone();
    }
}
