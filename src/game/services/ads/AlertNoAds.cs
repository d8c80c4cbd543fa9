namespace Brisklume;

/// <summary>Tells that there is no film just now.</summary>
public sealed class AlertNoAds : PopupPanel
{
    public void OnClose()
    {
        if (!IsHiding) PopupPanelManager.Current?.HideNoVideoAdsBox(this);
    }

    public override void BoxOverlayClick() => OnClose();
    public override bool CanEscape() => EscapeBy(OnClose);
}
