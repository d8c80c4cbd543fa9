namespace Brisklume;

/// <summary>Asks before a level is left in which moves were made.</summary>
public sealed class LevelQuit : PopupPanel
{
    public void OnContinueClick() => Hide(PopupPanelCloseType.Close);

    public void OnQuitClick()
    {
        if (IsHiding) return;
        if (TryShowToastBeforeQuit())
        {
            OnContinueClick();
            return;
        }
        LevelController.current.Alive()?.ComfirmQuitGame();
        Hide(PopupPanelCloseType.OK);
    }

    /// <summary>Some live events tell what will be lost, and then end the level themselves.</summary>
    static bool TryShowToastBeforeQuit()
    {
        if (LevelController.IsStreakAtStake)
        {
            LuckyStreakPomptAddFive.quitSource = LuckyStreakPomptAddFive.QuitSource.QuitWithMove;
            PopupPanelManager.Current?.ShowLuckyStreakPomptAddFive();
            return true;
        }
        if (ActivityManager.Instance?.GetIsShowAwardsInLevel(ActivityType.ToyCarEvent) != true) return false;
        ToyCarRacingLevelQuitConfirm.quitSource = ToyCarRacingLevelQuitConfirm.QuitSource.QuitWithMove;
        PopupPanelManager.Current?.ShowToyCarRacingLevelQuitConfirm();
        return true;
    }

    void Hide(PopupPanelCloseType close) => PopupPanelManager.Current?.HideQuitConfirmBox(this, close);

    public override bool CanEscape() => EscapeBy(OnContinueClick);
}
