namespace Brisklume;

/// <summary>The art of another area has come: offers to load the map anew with it.</summary>
public sealed class AreaResourcesReadyBox : PopupPanel
{
    public void OnOk()
    {
        OnClose();
        GameManager.Instance?.GotoMapScene();
    }

    public void OnClose() => PopupPanelManager.Current?.HideAreaResourcesReadyBox(this);

    public override bool CanEscape() => EscapeBy(OnClose);
}
