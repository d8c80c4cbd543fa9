namespace Brisklume;

/// <summary>Warns that the special pieces of this level won't count for the balloon race.</summary>
public sealed class BalloonCollectPromptAddFive : ActivityQuitPrompt
{
    public Text textCountCollected;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        textCountCollected.Content = $"{ActivityManager.Find<BalloonActivityController>()?.PiecesInLevel ?? 0}";
    }

    protected override void Track(string action) => Tracker.Track("balloonKeepPlay", action, ActivityManager.Find<BalloonActivityController>()?.Id);
    protected override void Hide() => PopupPanelManager.Current?.HideBalloomPromptAddFive(this);
}
