namespace Brisklume;

/// <summary>Warns that the special pieces of this level won't count for the balloon race.</summary>
public sealed class BalloonCollectPromptAddFive : ActivityQuitPrompt
{
    public Text textCountCollected = null!;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        textCountCollected.Content = $"{ActivityManager.Instance?.GetController<BalloonActivityController>(ActivityType.DailyEvent_Balloon_A, false)?.PiecesInLevel ?? 0}";
    }

    protected override void Hide() => PopupPanelManager.Current?.HideBalloomPromptAddFive(this);
}
