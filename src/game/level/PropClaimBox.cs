/*
 * Takes a PropClaimInfo when it opens, shows that booster through ShowProp, and closes with OK or
 * Close.
 */
namespace Brisklume;

/// <summary>Announces a booster that the player can use from now on.</summary>
public sealed class PropClaimBox : PropBox
{
    PropClaimInfo _info = new(0, 0, 0);

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        // Without fitting data the zeros remain, and ShowProp then fills in only the number. Hide
        // needs _info for its key.
        _info = popupPanelAnimInfo?.data as PropClaimInfo ?? new(0, 0, 0);
        ShowProp(_info.id, _info.type, _info.num);
    }

    public void OnClaim() => Hide(PopupPanelCloseType.OK);
    public void OnClose() => Hide(PopupPanelCloseType.Close);

    void Hide(PopupPanelCloseType close) => PopupPanelManager.Current?.HidePropClaimBox(this, _info, PopupPanelWayType.Normal, close);

    public override bool CanEscape() => EscapeBy(OnClose);
}
