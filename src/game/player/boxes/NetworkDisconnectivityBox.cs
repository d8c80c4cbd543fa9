namespace Brisklume;

/// <summary>Says that what the player wanted needs the game server.</summary>
public sealed class NetworkDisconnectivityBox : PopupPanel
{
    public void OnClose() => PopupPanelManager.Current?.HideNetworkDisconnectivityBox(this);

    public override bool CanEscape() => EscapeBy(OnClose);
}
