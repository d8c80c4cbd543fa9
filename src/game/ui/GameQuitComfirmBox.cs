namespace Brisklume;

/// <summary>Asks before the game ends.</summary>
public sealed class GameQuitComfirmBox : PopupPanel
{
    public void OnQuitClick() => GameManager.QuitGame();

    public void OnContinueClick() => PopupPanelManager.Current?.HideQuitGameConfirmBox(this, PopupPanelCloseType.Close);

    public override bool CanEscape()
    {
        if (!base.CanEscape()) return false;
        OnContinueClick();
        return true;
    }
}
