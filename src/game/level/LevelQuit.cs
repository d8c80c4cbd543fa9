namespace Brisklume;

/// <summary>Asks before a level is left in which moves were made.</summary>
public sealed class LevelQuit : PopupPanel
{
    public void OnContinueClick() => Hide(PopupPanelCloseType.Close);

    public void OnQuitClick()
    {
        if (IsHiding) return;
        if (ActivityQuitPrompt.TryShow(QuitSource.QuitWithMove))
        {
            OnContinueClick();
            return;
        }
        LevelController.current.Alive()?.ComfirmQuitGame();
        Hide(PopupPanelCloseType.OK);
    }

    void Hide(PopupPanelCloseType close) => PopupPanelManager.Current?.HideQuitConfirmBox(this, close);

    public override bool CanEscape() => EscapeBy(OnContinueClick);
}
