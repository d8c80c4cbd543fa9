namespace Brisklume;

/// <summary>The level is won. What is left of it goes off as soon as the tip has gone.</summary>
public sealed class CongratulationTip : SlidingPanel
{
    protected override float DelayBefore => 0;
    protected override float WaitDelay => 0.7f;

    protected override void OnMovedOut() => PopupPanelManager.Current!.HideCongratulationTip(this);

    protected override void OnHideEffectDone()
    {
        base.OnHideEffectDone();
        LevelController.current?.OnHideCongratulationTip();
    }
}
