namespace Brisklume;

/// <summary>Asks before the game ends.</summary>
public sealed class GameQuitComfirmBox : PopupPanel
{
    public Button? btQuit, btContinue;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (btQuit != null) btQuit.Clicked += OnQuitClick;
        if (btContinue != null) btContinue.Clicked += OnContinueClick;
    }

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        Control.Focused = btContinue;
    }

    public void OnQuitClick() => GameManager.QuitGame();

    public void OnContinueClick() => PopupPanelManager.Current?.HideQuitGameConfirmBox(this, PopupPanelCloseType.Close);

    public override bool CanEscape()
    {
        if (!base.CanEscape()) return false;
        OnContinueClick();
        return true;
    }
}
