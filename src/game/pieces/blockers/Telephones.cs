/*
 * Shows telephones, of which the grid names one as current, and moves the ringing on.
 * RingNextTelephoneCmd silences the old one, lets the grid choose and starts the new one. Each
 * view asks the model whether it is current whenever it picks a resting pose, so no view stores
 * that answer.
 */
using WqKit;

namespace Brisklume;

/// <summary>Only one of them rings, and only that one can be hit.</summary>
public sealed class ElementTelephone : Element
{
    const string BeginsToRing = "strike_1", FallsSilent = "strike_2";
    const float RingDelay = 0.2f;

    static LevelController? Level => LevelController.current.Alive();

    bool IsCurrentTelephone => Board?.model.IsCurrentTelephone(element) == true;

    protected override void InitView()
    {
        base.InitView();
        // Only the current one has a pose that changes at the start. The handler unregisters
        // itself when it runs; recycling and destruction do it too, so that the event can't reach
        // a view no longer in use.
        if (IsCurrentTelephone) EventManager.RegisterEvent(LevelController.LEVEL_DOSTART_EVENT, ShowStillLevelBegin);
    }

    /// <summary>Nobody calls before the level has begun.</summary>
    void ShowStillLevelBegin()
    {
        StopWaiting();
        ShowStillAnim();
    }

    void StopWaiting() => EventManager.UnregisterEvent(LevelController.LEVEL_DOSTART_EVENT, ShowStillLevelBegin);

    public override void OnRecycled()
    {
        StopWaiting();
        base.OnRecycled();
    }

    protected override void OnDestroy() => StopWaiting();

    /// <summary>
    /// With no level, or in step None or Start, even the current one rests in "still_1".
    /// </summary>
    public override void ShowStillAnim() =>
        ShowAnim(IsCurrentTelephone && Level is { PlayStep: not (LevelPlayStep.None or LevelPlayStep.Start) } ? "still_2" : "still_1", true);

    /// <summary>It is its turn.</summary>
    public void BeginRing() => After(RingDelay, () => ShowAnim(BeginsToRing));

    public void RingOff() => ShowAnim(FallsSilent);

    protected override void OnAnimCompleteDelegate(TrackEntry entry)
    {
        // Both strikes play once, then the pose is chosen anew from the model.
        if (entry.Animation is BeginsToRing or FallsSilent) ShowStillAnim();
        else base.OnAnimCompleteDelegate(entry);
    }

    public override void OnHPChange()
    {
        base.OnHPChange();
        if (element!.isDead) SoundManager.PlaySoundTelephone(SoundManager.TelephoneSoundType.Clear, 0.05f);
    }

    public override void OnClick()
    {
        ShowAnim(IsCurrentTelephone ? "click" : "affected", setUpPose: false);
        if (IsCurrentTelephone) SoundManager.PlaySoundTelephone(SoundManager.TelephoneSoundType.Ring, 0);
    }
}

/// <summary>After every move the next telephone rings.</summary>
public sealed class RingNextTelephoneCmd : PieceCommand
{
    /// <summary>
    /// Outlasts the 0.2 before the ring, leaving 0.5 for the strike itself.
    /// </summary>
    float _left = 0.7f;

    public override void Start()
    {
        // Must come before NextTelephone, which changes telephoneCurrent; a dead one has nothing
        // to silence.
        if (_grid.telephoneCurrent?.Value is { isDead: false } last) (ViewOf(last) as ElementTelephone)?.RingOff();
        _grid.NextTelephone();
        (ViewOf(_grid.telephoneCurrent?.Value) as ElementTelephone)?.BeginRing();
    }

    public override void Update(float deltaTime)
    {
        if ((_left -= deltaTime) <= 0) Done();
    }
}
