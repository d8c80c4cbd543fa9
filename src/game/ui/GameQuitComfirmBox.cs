/*
 * The back key does what the continue button does, except during a lesson, when EscapeBy refuses
 * it.
 */
namespace Brisklume;

/// <summary>Asks before the game ends.</summary>
public sealed class GameQuitComfirmBox : PopupPanel
{
    public void OnQuitClick() => GameManager.QuitGame();

    public void OnContinueClick() => PopupPanelManager.Current?.HideQuitGameConfirmBox(this, PopupPanelCloseType.Close);

    public override bool CanEscape() => EscapeBy(OnContinueClick);
}
