namespace Brisklume;

/// <summary>A panel that comes down over the board, waits a moment and goes up again. A touch shortens the wait.</summary>
public abstract class SlidingPanel : PopupPanel
{
    /// <summary>So much of the wait a touch can save.</summary>
    protected const float DEFAULT_WAIT_DELAY = 0.8f;

    protected const float DownTime = 0.85f;
    const float UpTime = 0.5f, Beyond = 250;

    /// <summary>Somebody is in a hurry.</summary>
    bool isBgTouched;

    /// <summary>Seconds before it goes up; below 0 while nothing is counted.</summary>
    float _waitDelay = -1;

    /// <summary>Seconds before it comes down, and for which it then waits.</summary>
    protected abstract float DelayBefore { get; }
    protected abstract float WaitDelay { get; }

    /// <summary>On its way in or out.</summary>
    protected bool IsMoving { get; private set; }

    protected virtual void OnMovedIn() { }

    /// <summary>It begins to go, and it has gone.</summary>
    protected virtual void OnMoveOut() { }
    protected abstract void OnMovedOut();

    /// <summary>It moves by itself, and closes by itself.</summary>
    public override PopupEffectType GetEffectTypeByWayType(PopupPanelWayType way) => PopupEffectType.NONE;
    public override void BoxOverlayClick() => isBgTouched = true;

    protected override void PlayShowEffectSound() { }
    protected override void PlayHideEffectSound() { }

    protected override void OnCreate()
    {
        base.OnCreate();
        PointerListener.Of(mainContent!).Clicked += _ => isBgTouched = true;
    }

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        IsMoving = true;
        Slide("YunSlideDown", DownTime, DelayBefore, () =>
        {
            (_waitDelay, IsMoving) = (WaitDelay, false);
            OnMovedIn();
        });
    }

    void Slide(string curve, float seconds, float delay, Action done)
    {
        if (AssetUtility.CreateCurveTemplate(curve) is not { } slide)
        {
            done();
            return;
        }
        (slide.info.distanceY, slide.info.duration, slide.info.delay) = ((Object.Rect?.Height ?? 0) / 2 + Beyond, seconds, delay);
        slide.target = mainContent;
        slide.endCallBack += done;
        slide.isExecute = true;
    }

    protected override void OnUpdate()
    {
        if (_waitDelay <= 0) return;
        _waitDelay -= Clock.Delta;
        if (_waitDelay >= DEFAULT_WAIT_DELAY || _waitDelay > 0 && !isBgTouched) return;
        MoveOut();
    }

    protected void MoveOut()
    {
        (_waitDelay, IsMoving) = (-1, true);
        OnMoveOut();
        Slide("YunSlideUp", UpTime, 0, OnMovedOut);
    }
}
