namespace Brisklume;

/// <summary>Opens when the player reaches for a booster of which none is left.</summary>
public sealed class PropBuyBox : PropSaleBox
{
    protected override void GoOn()
    {
        if (_info.backType == typeof(LevelStart))
            PopupPanelManager.Current?.ShowStartBox(LevelStart.LevelId, PopupPanelWayType.Recover, ShowStartBoxReason.keepSameReason);
    }

    protected override void Hide(PopupPanelWayType way, PopupPanelCloseType close) => PopupPanelManager.Current?.HidePropBuyBox(this, _info, way, close);
}
