namespace Brisklume;

/// <summary>Tells that the disk has no room for what is to be downloaded.</summary>
public sealed class NotEnoughStorageBox : PopupPanel
{
    public void OnClose() => PopupPanelManager.Current?.HideNotEnoughStorageBox(this);

    public override bool CanEscape() => EscapeBy(OnClose);
}
